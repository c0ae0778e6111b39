#pragma once

#include <QFile>
#include <QString>

#include <memory>

/// The program's diary: what each room has to say, with the time of day before it.
class LogUtils
{
public:
    /// Only messages marked for the console appear anywhere.
    static void Log(const QString& message, bool console);

    // ---- A log file, for whoever opens one. Nothing here fails towards its caller.
    static void InitWriter(); ///< the first of log.txt, log1.txt, … log99.txt that can be written
    static void Flush();
    static void Close();

private:
    inline static std::unique_ptr<QFile> logWriter;
};
