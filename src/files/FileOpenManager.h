#pragma once

#include "engine/Color.h"

#include <QString>

#include <optional>

class QXmlStreamAttributes;

/// Reads project files. Not there yet, but for values that other files have in the same form.
class FileOpenManager
{
public:
    /// Three whole numbers "254/236/3"; what is no number counts as 0. None when there are fewer.
    static std::optional<Color> ReadColorAttribute(const QXmlStreamAttributes& attributes, const QString& name);
};
