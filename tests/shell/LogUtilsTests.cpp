#include "engine/Log.h"
#include "engine/WallClock.h"
#include "shell/FileManagerSettings.h"
#include "shell/LogUtils.h"

#include <QDir>

#include <gtest/gtest.h>

namespace {

TEST(LogUtilsTests, PutsTheTimeBeforeMessagesForTheConsole)
{
    QStringList lines;
    const Subscription written = Log::Written.Subscribe([&](const Log::Message& message) {
        EXPECT_EQ(message.type, Log::Type::INFO); // who forwards errors here must not hear of them again
        lines += message.text;
    });
    WallClock::Fix(QDateTime(QDate(2026, 5, 4), QTime(14, 5, 9)));
    LogUtils::Log("hidden", false);
    LogUtils::Log("one\ntwo", true);
    WallClock::Fix({});
    EXPECT_EQ(lines, QStringList("14:05:09: one\ntwo"));
}

TEST(LogUtilsTests, OpensTheFirstLogFileThatCanBeWritten)
{
    LogUtils::Flush(); // nothing is open
    LogUtils::Close();
    const QDir folder(FileManagerSettings::GetApplicationSettingsPath());
    folder.mkdir("log.txt"); // taken, as by another program
    LogUtils::InitWriter();
    LogUtils::Close();
    EXPECT_TRUE(folder.exists("log1.txt"));
    EXPECT_FALSE(folder.exists("log2.txt"));
}

} // namespace
