#include "files/FileSaveManager.h"

#include "engine/XmlOutput.h"

void FileSaveManager::WriteColorAttribute(XmlOutput& xml, const QString& name, Color color)
{
    xml.Attribute(name, QStringLiteral("%1/%2/%3")
                            .arg(static_cast<int>(color.r * 255.0f))
                            .arg(static_cast<int>(color.g * 255.0f))
                            .arg(static_cast<int>(color.b * 255.0f)));
}
