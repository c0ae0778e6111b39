#pragma once

#include <QString>

/// What the program knows of the device and of itself.
namespace Machine {

int MemoryMegabytes(); ///< 0 when the system does not say
/// The same in each run, for all its programs, and for no other device. Empty when the system does not say.
QString Identifier();
inline QString Version()
{
    return QStringLiteral(VELDRIN_VERSION);
}

} // namespace Machine
