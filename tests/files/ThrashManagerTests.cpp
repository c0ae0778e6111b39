#include "engine/Storage.h"
#include "engine/WallClock.h"
#include "files/ThrashManager.h"
#include "repository/RepositoryUtils.h"
#include "shell/FileManagerSettings.h"
#include "shell/RemoteSettingsWrapper.h"

#include <QDir>
#include <QFile>
#include <QFileInfo>

#include <algorithm>
#include <gtest/gtest.h>
#include <set>
#include <thread>

namespace {

using ENTRY_TYPE = ThrashManager::ENTRY_TYPE;

QString Project(const QString& path)
{
    return FileManagerSettings::GetApplicationProjectsPath() + path;
}

void Make(const QString& path, const QByteArray& content)
{
    QDir().mkpath(QFileInfo(Project(path)).path());
    ASSERT_TRUE(Storage::Write(Project(path), content));
}

QByteArray Content(const QString& path)
{
    return Storage::Read(Project(path)).value_or("none");
}

std::pair<int, int> Restore(const std::vector<ThrashManager::Entry>& entries)
{
    int tried = -1, restored = -1;
    ThrashManager::instance().RestoreEntries(entries, tried, restored);
    return {tried, restored};
}

} // namespace

TEST(ThrashManager, GivesBackAWholeFolderAsItWas)
{
    ThrashManager& trash = ThrashManager::instance();
    Make("Drills/Warm up.pej2", "a");
    Make("Drills/Week 1/50%20.pej2", "b");
    Make("Drills/Week 1/photo.jpg", "c");
    const QDateTime changed = QDateTime::fromSecsSinceEpoch(1700000000);
    ASSERT_TRUE(Storage::SetLastChange(Project("Drills/Warm up.pej2"), changed));

    ASSERT_TRUE(trash.DeleteFolder(Project("Drills")));
    EXPECT_FALSE(QFileInfo::exists(Project("Drills")));
    const auto entries = trash.GetEntries();
    ASSERT_EQ(entries.size(), 4u);
    EXPECT_EQ(entries[0].entryType, ENTRY_TYPE::FOLDER);
    EXPECT_EQ(entries[0].path, "Drills");

    EXPECT_EQ(Restore({entries[0], entries[1]}), std::pair(3, 3)) << "one that was chosen twice counts once";
    EXPECT_EQ(Content("Drills/Warm up.pej2"), "a");
    EXPECT_EQ(Content("Drills/Week 1/50%20.pej2"), "b");
    EXPECT_EQ(Content("Drills/Week 1/photo.jpg"), "c");
    EXPECT_EQ(QFileInfo(Project("Drills/Warm up.pej2")).lastModified(), changed);
    EXPECT_TRUE(trash.GetEntries().empty());

    ASSERT_TRUE(QDir().mkpath(Project("Empty/Inside")));
    EXPECT_TRUE(trash.DeleteFolder(Project("Empty")));
    EXPECT_FALSE(QFileInfo::exists(Project("Empty")));
    EXPECT_TRUE(trash.GetEntries().empty());
}

TEST(ThrashManager, WhatArrivesInAFolderWhileThatIsDeletedIsNotLost)
{
    for (int i = 0; i < 300; ++i)
        Make(QStringLiteral("Shared/%1.pej2").arg(1000 + i), "a");
    bool hasArrived = false; // not where the folder was gone before
    std::thread otherDevice([&hasArrived] {
        while (QFileInfo::exists(Project("Shared/1000.pej2")))
            std::this_thread::yield();
        QFile arriving(Project("Shared/Arrived.pej2"));
        hasArrived = arriving.open(QIODevice::WriteOnly);
    });
    const bool isDeleted = ThrashManager::instance().DeleteFolder(Project("Shared"));
    otherDevice.join();
    EXPECT_EQ(isDeleted, !hasArrived);
    EXPECT_EQ(QFileInfo::exists(Project("Shared/Arrived.pej2")), hasArrived);
    EXPECT_TRUE(ThrashManager::instance().DeleteFolder(Project("Shared")));
    EXPECT_FALSE(QFileInfo::exists(Project("Shared")));
    Restore(ThrashManager::instance().GetEntries());
}

TEST(ThrashManager, PutsNothingInThePlaceOfAProjectOfTheSameName)
{
    ThrashManager& trash = ThrashManager::instance();
    Make("Cup/Game.pej2", "last week's");
    ASSERT_TRUE(trash.DeleteFolder(Project("Cup")));
    Make("Cup/Game.pej2", "yesterday's");
    ASSERT_TRUE(trash.KeepCopy(Project("Cup/Game.pej2")));
    Make("Cup/Game.pej2", "today's");
    EXPECT_EQ(Restore(trash.GetEntries()), std::pair(2, 2));
    EXPECT_EQ(Content("Cup/Game.pej2"), "today's");
    EXPECT_EQ(std::set({Content("Cup/Game(1).pej2"), Content("Cup/Game(2).pej2")}),
              std::set<QByteArray>({"last week's", "yesterday's"}));
    EXPECT_TRUE(trash.GetEntries().empty());
}

TEST(ThrashManager, LeavesWhatCannotBeMovedWhereItWas)
{
    ThrashManager& trash = ThrashManager::instance();
    Make("Week.pej2", "a");
    ASSERT_TRUE(trash.DeleteFile(Project("Week.pej2")));
    // A file lies where its folder would.
    ASSERT_TRUE(Storage::Write(FileManagerSettings::GetApplicationThrashPath() + "Cup", "a file"));
    Make("Cup/Final.pej2", "b");
    EXPECT_FALSE(trash.DeleteFolder(Project("Cup")));
    EXPECT_EQ(Content("Cup/Final.pej2"), "b");
    // Nor can it come back where a file lies in the way of its folder; it can later.
    Make("Way/Home.pej2", "c");
    ASSERT_TRUE(trash.DeleteFolder(Project("Way")));
    Make("Way", "a file");
    const auto entries = trash.GetEntries();
    const auto home = std::ranges::find(entries, QString("Way/Home.pej2"), &ThrashManager::Entry::path);
    ASSERT_NE(home, entries.end());
    EXPECT_EQ(Restore({*home}), std::pair(1, 0));
    ASSERT_TRUE(QFile::remove(Project("Way")));
    EXPECT_EQ(Restore({*home}), std::pair(1, 1));
    EXPECT_EQ(Content("Way/Home.pej2"), "c");
}

TEST(ThrashManager, SharesItsListWithOtherWindows)
{
    ThrashManager& trash = ThrashManager::instance();
    const QString folder = FileManagerSettings::GetApplicationThrashPath();
    Make("Mine.pej2", "a");
    ASSERT_TRUE(trash.DeleteFile(Project("Mine.pej2")));
    // Another sport's window deletes one, too.
    QByteArray list = Storage::Read(folder + "fileThrash.json").value_or("");
    list.insert(list.lastIndexOf(']'), ",{\"path\":\"Theirs.pej2\",\"deleteUnitTimeInSeconds\":" +
                                           QByteArray::number(WallClock::EpochSeconds()) + '}');
    ASSERT_TRUE(Storage::Write(folder + "Theirs.pej2", "b"));
    ASSERT_TRUE(Storage::Write(folder + "fileThrash.json", list));
    EXPECT_EQ(trash.GetEntries().size(), 2u);
    Make("Later.pej2", "c");
    ASSERT_TRUE(trash.DeleteFile(Project("Later.pej2")));
    EXPECT_EQ(Restore(trash.GetEntries()), std::pair(3, 3));
    EXPECT_EQ(Content("Theirs.pej2"), "b");
}

TEST(ThrashManager, NothingInItTakesTheOthersPlace)
{
    ThrashManager& trash = ThrashManager::instance();
    for (const char* content : {"first", "second", "third"}) {
        Make("Cup/Corner.pej2", content);
        Make("Cup/photo", content); // without an ending
        ASSERT_TRUE(trash.DeleteFolder(Project("Cup")));
    }
    Make("Cup/Corner(3).pej2", "another");
    const auto entries = trash.GetEntries();
    EXPECT_EQ(std::ranges::count(entries, ENTRY_TYPE::FOLDER, &ThrashManager::Entry::entryType), 3);
    EXPECT_EQ(Restore(entries), std::pair(6, 6));
    EXPECT_EQ(Content("Cup/Corner.pej2"), "third") << "the newest keeps its name";
    EXPECT_EQ(Content("Cup/Corner(1).pej2"), "first");
    EXPECT_EQ(Content("Cup/Corner(2).pej2"), "second");
    EXPECT_EQ(Content("Cup/Corner(3).pej2"), "another");
    EXPECT_EQ(Content("Cup/photo"), "third");
    EXPECT_EQ(Content("Cup/photo(1)"), "first");
    EXPECT_TRUE(trash.GetEntries().empty());
}

TEST(ThrashManager, ListsWhatLiesThereAndGivesItBackThoughNoIndexCanBeWritten)
{
    const QString folder = FileManagerSettings::GetApplicationThrashPath();
    ThrashManager& trash = ThrashManager::instance();
    for (const char* index : {"fileThrash.json", "folderThrash.json"}) { // a full disk
        QFile::remove(folder + index);
        ASSERT_TRUE(QDir().mkpath(folder + index + "/in the way"));
    }
    Make("Drills/Corner.pej2", "a");
    ASSERT_TRUE(trash.DeleteFolder(Project("Drills")));
    ASSERT_TRUE(Storage::Write(folder + "stray.txt", "b"));
    const auto entries = trash.GetEntries();
    ASSERT_EQ(entries.size(), 1u);
    EXPECT_EQ(entries[0].path, "Drills/Corner.pej2");
    EXPECT_NEAR(entries[0].deleteUnitTimeInSeconds, WallClock::EpochSeconds(), 60);
    EXPECT_EQ(Restore(entries), std::pair(1, 1));
    EXPECT_EQ(Content("Drills/Corner.pej2"), "a");
    EXPECT_TRUE(trash.GetEntries().empty());
}

TEST(ThrashManager, WhatLooksExpiredGoesAWeekAfterTheStartThatFoundItSo)
{
    RemoteSettingsWrapper::Values()["TRASH_CLEAN_NOT_BOOL"] = true; // else every other start tidies
    struct Case
    {
        const char* what;
        std::vector<int> starts; ///< days after it was deleted, by the clock of that start
        bool isKept;
    };
    const Case cases[] = {
        {"thirty days", {1, 30, 30}, true},
        {"a clock that was ahead once", {31, 2, 9, 30}, true},
        {"ahead twice", {40, 2, 400, 3}, true},
        {"first found so", {31, 37}, true},
        {"a week later", {31, 38}, false},
        {"years ahead once, then really so", {4000, 31, 37}, true},
        {"and a week after that", {4000, 31, 38}, false},
    };
    const QDateTime deleted(QDate(2026, 3, 1), QTime(12, 0), Qt::UTC);
    for (const Case& c : cases) {
        WallClock::Fix(deleted);
        Make("Corner.pej2", "a");
        ASSERT_TRUE(ThrashManager().DeleteFile(Project("Corner.pej2")));
        for (const int day : c.starts) {
            WallClock::Fix(deleted.addDays(day));
            ThrashManager();
        }
        const auto entries = ThrashManager().GetEntries();
        EXPECT_EQ(!entries.empty(), c.isKept) << c.what;
        Restore(entries);
    }
    WallClock::Fix({});
}
