#pragma once

#include "engine/Color.h"

#include <QString>

class XmlOutput;

/// Writes project files. Not there yet, but for values that other files have in the same form.
class FileSaveManager
{
public:
    /// Three whole numbers "254/236/3", rounded down, without alpha.
    static void WriteColorAttribute(XmlOutput& xml, const QString& name, Color color);
};
