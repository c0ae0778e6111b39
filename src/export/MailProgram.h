#pragma once

#include <QString>

/// Begins mails with a file attached in the system's own program.
class MailProgram
{
public:
    static bool IsThere();
    static void Send(const QString& file); ///< tells the user where there is none after all

    /// In place of a real one: scripts start no programs.
    inline static void (*StandIn)(const QString& file) = nullptr;
};
