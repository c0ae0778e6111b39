#pragma once

#include <QString>

/// What the program knows of the device and of itself.
namespace Machine {

int MemoryMegabytes(); ///< 0 when the system does not say
inline QString Version()
{
    return QStringLiteral(VELDRIN_VERSION);
}

} // namespace Machine
