#include "shell/LogUtils.h"

#include "engine/Log.h"
#include "engine/WallClock.h"
#include "shell/FileManagerSettings.h"

void LogUtils::Log(const QString& message, bool console)
{
    // A plain line: whoever forwards errors from the log to here would hear an error again, and so on.
    if (console)
        ::Log::Info(WallClock::Local().toString(QStringLiteral("HH:mm:ss")) + QStringLiteral(": ") + message);
}

void LogUtils::InitWriter()
{
    for (int i = 0; i < 100 && !logWriter; ++i) {
        const QString number = i > 0 ? QString::number(i) : QString();
        auto file = std::make_unique<QFile>(FileManagerSettings::GetApplicationSettingsPath() +
                                            QStringLiteral("log%1.txt").arg(number));
        if (file->open(QIODevice::WriteOnly))
            logWriter = std::move(file);
        else
            ::Log::Info(file->errorString());
    }
}

void LogUtils::Flush()
{
    if (logWriter)
        logWriter->flush();
}

void LogUtils::Close()
{
    logWriter.reset();
}
