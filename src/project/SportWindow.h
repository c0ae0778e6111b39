#pragma once

#include "shell/Sports.h"

/// The program's windows for other sports. One that is open already comes to the front. Users are told where it fails.
class SportWindow
{
public:
    static void Open(Sports::SPORTID sport);
    static void OpenWith(const QString& project); ///< for the project's own sport

    /// In place of a real one: scripts start no programs.
    inline static void (*StandIn)(const QStringList& arguments) = nullptr;
};
