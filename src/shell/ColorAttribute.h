#pragma once

#include "engine/Color.h"

#include <QString>

#include <optional>

class QXmlStreamAttributes;
class XmlOutput;

/// A colour as the settings and project files have it: three whole numbers "254/236/3", without alpha.
class ColorAttribute
{
public:
    /// What is no number counts as 0. None when there are fewer than three.
    static std::optional<Color> ReadColorAttribute(const QXmlStreamAttributes& attributes, const QString& name);
    static void WriteColorAttribute(XmlOutput& xml, const QString& name, Color color); ///< rounded down
};
