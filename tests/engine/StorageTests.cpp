/*
 * Runs the storage functions, and the preferences kept in the data folder, against real files,
 * many of them in a temporary folder that lasts for one test. Two C library calls, fsync and
 * futimens, are replaced for the whole test program, so that a test can look at a file while its
 * folder is being flushed, or play a drive that refuses time stamps. The globals that steer them
 * are shared, so a test that changes one puts it back before it ends. The same goes for user
 * rights, resource limits and signal handling, which belong to the whole process.
 */
#include "engine/Preferences.h"
#include "engine/Storage.h"
#include "support/KillDuring.h"

#include <QDir>
#include <QFileInfo>
#include <QStandardPaths>
#include <QStorageInfo>
#include <QTemporaryDir>

#include <functional>
#include <set>
#include <sys/resource.h>
#include <sys/stat.h>
#include <sys/syscall.h>
#include <unistd.h>

namespace {

bool driveKeepsTimes = true; // some, as those of online services, don't
// Runs at each flush of a folder while it is set; an empty function switches it off.
std::function<void()> folderIsFlushed;

} // namespace

// In place of the system's
extern "C" int fsync(int file)
{
    struct stat status;
    // Flushing a file doesn't save its entry in the folder: POSIX systems need a flush of the
    // folder itself for that, so only folders count here. Calling an empty std::function would
    // throw, hence the test for it.
    if (folderIsFlushed && fstat(file, &status) == 0 && S_ISDIR(status.st_mode))
        folderIsFlushed();
    // The hook has run before the real flush. The system call is made directly, because calling
    // fsync here would end up in this function again.
    return static_cast<int>(syscall(SYS_fsync, file));
}

extern "C" int futimens(int file, const timespec* times) noexcept
{
    // Linux has no system call named futimens: utimensat with a null path sets the times of the
    // open file itself.
    if (driveKeepsTimes)
        return static_cast<int>(syscall(SYS_utimensat, file, nullptr, times, 0));
    errno = EOPNOTSUPP;
    return -1;
}

namespace {

// Each test gets a new fixture and so an empty folder of its own, which is deleted with its
// contents afterwards.
class StorageTest : public testing::Test
{
protected:
    // Only joins names and creates nothing, so a path below a folder that doesn't exist is
    // possible, such as missing/new.
    QString Path(const QString& name) const { return m_Folder.filePath(name); }
    QTemporaryDir m_Folder;
};

TEST_F(StorageTest, KeepsAllFoldersBelowTheHome)
{
    const QString home = qEnvironmentVariable("VELDRIN_HOME");
    std::set<QString> folders;
    for (const QString& folder : {Storage::DataFolder(), Storage::CacheFolder(), Storage::TemporaryFolder(),
                                  Storage::DocumentsFolder(), Storage::PicturesFolder(), Storage::VideosFolder()}) {
        EXPECT_TRUE(folder.startsWith(home + "/")) << folder.toStdString();
        EXPECT_TRUE(QFileInfo(folder).isDir());
        // insert tells whether the value was new, so two kinds of folder that share one path fail
        // here.
        EXPECT_TRUE(folders.insert(folder).second);
    }
    EXPECT_EQ(Storage::Join("a//b", "c"), "a//b/c");
    // Join adds a slash only where the first part doesn't end with one, and doesn't tidy up
    // doubled ones.
    EXPECT_EQ(Storage::Join("a//", "c"), "a//c");
}

// A child writes the file over and over and is killed at some moment: the file holds one whole version each time.
TEST_F(StorageTest, AKilledWriteLeavesAWholeFile)
{
    const QString path = Path("board");
    // A whole version has to be there before the first round, since a child may be killed before
    // it has written anything.
    ASSERT_TRUE(Storage::Write(path, QByteArray(100000, 'a')));
    Random random(11);
    for (int round = 0; round < 200; ++round) {
        KillDuring(random, [&path, i = round]() mutable {
            // Letter and length belong together: i = 27 gives 27 % 26 = 1, so 110000 times 'b'.
            // The lambda has its own i, which begins at the round and grows with each call, so
            // versions of different lengths follow each other.
            if (!Storage::Write(path, QByteArray(100000 + i % 26 * 10000, char('a' + i % 26))))
                _exit(1);
            ++i;
        });
        const std::optional<QByteArray> bytes = Storage::Read(path);
        ASSERT_TRUE(bytes && !bytes->isEmpty());
        // The first byte names the version, and the rest must agree with it: 'c' calls for 120000
        // bytes, all of them 'c'. A file that is cut off or mixed from two versions fails one of
        // the checks.
        const char version = bytes->front();
        ASSERT_EQ(bytes->size(), 100000 + (version - 'a') * 10000);
        ASSERT_EQ(bytes->count(version), bytes->size());
    }
}

TEST_F(StorageTest, AFailedWriteLeavesTheOldFile)
{
    ASSERT_TRUE(Storage::Write(Path("old"), "old"));
    EXPECT_FALSE(Storage::Write(Path("missing/new"), "new"));
    EXPECT_FALSE(Storage::Replace(Path("missing"), Path("old")));
    EXPECT_FALSE(Storage::Copy(Path("missing"), Path("old")));
    // None of the three failures above may have touched old, though two of them had it as their
    // target.
    EXPECT_EQ(Storage::Read(Path("old")), "old");
    EXPECT_FALSE(Storage::Read(Path("missing")));

    ASSERT_TRUE(QDir().mkpath(Path("folder")));
    // A file can't take the place of a folder. The source must survive the failure, or its
    // contents would be gone.
    EXPECT_FALSE(Storage::Replace(Path("old"), Path("folder")));
    EXPECT_EQ(Storage::Read(Path("old")), "old");
}

TEST_F(StorageTest, ReplacesFromAnyFileSystem)
{
    // On Linux /dev/shm is a file system of its own, and a plain rename can't move a file from one
    // file system to another. Where no folder can be made there, the near source is simply used
    // twice.
    QTemporaryDir elsewhere("/dev/shm/veldrin-XXXXXX");
    const QStringList sources = {Path("near"), elsewhere.isValid() ? elsewhere.filePath("far") : Path("near")};
    for (const QString& source : sources) {
        ASSERT_TRUE(Storage::Write(Path("target"), "old"));
        ASSERT_TRUE(Storage::Write(source, "new"));
        EXPECT_TRUE(Storage::Replace(source, Path("target")));
        EXPECT_EQ(Storage::Read(Path("target")), "new");
        EXPECT_FALSE(QFileInfo::exists(source));
    }
    EXPECT_EQ(QDir(m_Folder.path()).entryList(QDir::Files), QStringList("target"));
}

TEST_F(StorageTest, KnowsWhereNothingStays)
{
    const QString home = qEnvironmentVariable("VELDRIN_HOME"); // a temporary one
    const QString cache = QStandardPaths::writableLocation(QStandardPaths::GenericCacheLocation);
    const QString running = QStandardPaths::writableLocation(QStandardPaths::RuntimeLocation);
    // Each path goes with whether its file is bound to vanish. Neighbours differ: below the
    // runtime folder a Flatpak app's tmp is passing, while the mounts of gvfs and kio-fuse lead to
    // shares and aren't; within an app's folder cache is passing and data isn't.
    const std::pair<QString, bool> places[] = {
        {Path("Corner.pej2"), true},
        {cache + "/mail/Corner.pej2", true},
        {running + "/.flatpak/org.mail/tmp/Corner.pej2", true},
        {running + "/gvfs/smb-share:server=club/Corner.pej2", false},
        {running + "/kio-fuse-xyz/smb/club/Corner.pej2", false},
        {home + "/Corner.pej2", false},
        {QDir::homePath() + "/Downloads/Corner.pej2", false},
        {QDir::homePath() + "/Downloads/thunderbird.tmp/mail/Corner.pej2", true},
        {QDir::homePath() + "/.var/app/org.mail/cache/tmp/Corner.pej2", true},
        {QDir::homePath() + "/.var/app/org.mail/data/Corner.pej2", false},
        {QDir::tempPath() + "orary/Corner.pej2", false},
    };
    // The last place only begins like the temporary folder: /tmp must not match /tmporary.
    for (const auto& [path, isPassing] : places)
        EXPECT_EQ(Storage::IsPassing(path), isPassing) << path.toStdString();
}

TEST_F(StorageTest, KnowsWhatItMayNotWrite)
{
    EXPECT_TRUE(Storage::CanBeWritten(Path("new")));
    EXPECT_TRUE(Storage::CanBeWritten(Path("missing/new"))) << "a disk that comes back";
    const bool isAdministrator = getuid() == 0; // who may write anywhere
    // The superuser passes the permission checks, so the real and effective user change for a
    // moment. The saved one stays 0, which is what permits the way back below.
    if (isAdministrator && setresuid(65534, 65534, 0) != 0)
        GTEST_SKIP() << "there is no one else";
    // Kept, and checked only once the rights are restored.
    const bool isAllowed = Storage::CanBeWritten("/usr/new");
    if (isAdministrator && setresuid(0, 0, 0) != 0)
        FAIL() << "the other tests need this one's rights";
    EXPECT_FALSE(isAllowed);
}

TEST_F(StorageTest, WhatIsStoredOutlivesAStickThatIsPulledOutAtOnce)
{
    // The order matters: Replace uses up the file new, which is written just once and which Copy
    // needs too, so it comes last.
    const std::function<bool()> ways[] = {
        [this] { return Storage::Write(Path("plan"), "new"); },
        [this] { return Storage::Copy(Path("new"), Path("plan")); },
        [this] { return Storage::Replace(Path("new"), Path("plan")); },
    };
    ASSERT_TRUE(Storage::Write(Path("new"), "new"));
    for (const auto& store : ways) {
        ASSERT_TRUE(Storage::Write(Path("plan"), "old"));
        std::optional<QByteArray> onStick;
        // Notes what plan holds at the moment its folder is flushed. Without such a flush onStick
        // stays empty and the comparison fails.
        folderIsFlushed = [&] { onStick = Storage::Read(Path("plan")); };
        EXPECT_TRUE(store());
        // Removed before onStick goes out of scope, as the hook refers to it.
        folderIsFlushed = {};
        EXPECT_EQ(onStick, QByteArray("new"));
    }
}

TEST_F(StorageTest, CopiesKeepTheirTime)
{
    // The 250 milliseconds show that more than whole seconds survive the copy.
    const QDateTime time = QDateTime::fromString("2021-03-04T05:06:07.250Z", Qt::ISODateWithMs);
    ASSERT_TRUE(Storage::Write(Path("a"), QByteArray(3 << 20, 'x')));
    ASSERT_TRUE(Storage::SetLastChange(Path("a"), time));
    ASSERT_TRUE(Storage::Copy(Path("a"), Path("b")));
    EXPECT_EQ(QFileInfo(Path("b")).lastModified().toUTC(), time);
    EXPECT_EQ(Storage::Read(Path("b")), Storage::Read(Path("a")));
    EXPECT_FALSE(Storage::SetLastChange(Path("missing"), time));
    EXPECT_FALSE(QFileInfo::exists(Path("missing")));
    // From here on futimens fails. Setting a time then fails as well, but a copy still succeeds,
    // only without its time.
    driveKeepsTimes = false;
    EXPECT_FALSE(Storage::SetLastChange(Path("a"), time));
    EXPECT_TRUE(Storage::Copy(Path("a"), Path("c"))) << "a video, say, that took long to make";
    driveKeepsTimes = true;
}

TEST_F(StorageTest, WaitsForNoPipe)
{
    const QString pipe = Path("pipe");
    // Opening a pipe for reading normally blocks until someone opens it for writing. Nobody does
    // here, so a read that didn't refuse it would hang.
    ASSERT_EQ(mkfifo(qPrintable(pipe), 0600), 0);
    EXPECT_FALSE(Storage::Read(pipe));
    EXPECT_FALSE(Storage::Copy(pipe, Path("copy")));
}

TEST_F(StorageTest, ListsAndDeletesWithoutFollowingLinks)
{
    QDir().mkpath(Path("tree/.hidden/deep"));
    QDir().mkpath(Path("outside"));
    for (const char* name : {"tree/a.pej2", "tree/.hidden/deep/b.pej2", "tree/c.txt", "outside/d.pej2"})
        ASSERT_TRUE(Storage::Write(Path(name), "x"));
    ASSERT_TRUE(QFile::link(Path("outside"), Path("tree/link")));
    ASSERT_TRUE(QFile::link(Path("outside"), Path("link")));

    // Full paths in sorted order: hidden folders are searched, c.txt is left out for its ending,
    // and d.pej2 because it is reached only through the link.
    EXPECT_EQ(Storage::FilesBelow(Path("tree"), ".pej2"),
              QStringList({Path("tree/.hidden/deep/b.pej2"), Path("tree/a.pej2")}));
    EXPECT_TRUE(Storage::DeleteTree(Path("tree")));
    // A slash at the end makes a path name the folder behind the link, yet only the link itself
    // may go.
    EXPECT_TRUE(Storage::DeleteTree(Path("link/")));
    EXPECT_FALSE(QFileInfo::exists(Path("tree")));
    // exists would follow the link and answer for outside, so the link itself is asked for.
    EXPECT_FALSE(QFileInfo(Path("link")).isSymLink());
    EXPECT_TRUE(QFileInfo::exists(Path("outside/d.pej2")));
}

TEST(Preferences, ADamagedFileIsKeptBesideTheNewOne)
{
    const QString file = Storage::DataFolder() + "/preferences.json";
    ASSERT_TRUE(Storage::Write(file, "{\"language\": 3, "));
    // Nothing is taken from a broken file, not even the language that could still be made out: the
    // default comes back.
    EXPECT_EQ(Preferences::Int("language", -1), -1);
    Preferences::SetInt("count", 1);
    // The second write finds a good file and must not put it over the damaged one that was set
    // aside.
    Preferences::SetInt("count", 2);
    EXPECT_EQ(Storage::Read(file), "{\n \"count\": 2\n}");
    EXPECT_EQ(Storage::Read(file + ".unreadable"), "{\"language\": 3, ");
    EXPECT_EQ(QDir(Storage::DataFolder()).entryList({"preferences*"}, QDir::Files).size(), 2);
}

TEST(Preferences, LeaveWhatASecondWindowChanged)
{
    const QString file = Storage::DataFolder() + "/preferences.json";
    ASSERT_TRUE(Storage::Write(file, "{\"mine\": 1, \"theirs\": 1}"));
    EXPECT_EQ(Preferences::Int("theirs"), 1);
    ASSERT_TRUE(Storage::Write(file, "{\"mine\": 1, \"theirs\": 2}"));
    // The file changed after it was first read, as if by another process. Writing mine must keep
    // the 2 now on the disk, not bring back the 1 read earlier.
    Preferences::SetInt("mine", 3);
    EXPECT_EQ(Storage::Read(file), "{\n \"mine\": 3,\n \"theirs\": 2\n}");
}

TEST(Preferences, AreKeptByKind)
{
    Preferences::SetInt("count", 3);
    Preferences::SetFloat("size", 1.0f);
    Preferences::SetString("name", "João \"9\"");
    EXPECT_EQ(Preferences::Int("count"), 3);
    EXPECT_EQ(Preferences::Float("size"), 1.0f);
    EXPECT_EQ(Preferences::String("name"), "João \"9\"");
    // Values aren't converted between kinds: a whole 3 read as a float gives the default too.
    EXPECT_EQ(Preferences::Int("name", 7), 7);
    EXPECT_EQ(Preferences::Int("size", 7), 7);
    EXPECT_EQ(Preferences::Float("count", 7), 7);
    EXPECT_EQ(Preferences::String("missing", "none"), "none");
    Preferences::Delete("name");
    EXPECT_FALSE(Preferences::Has("name"));
    EXPECT_TRUE(Preferences::Has("count"));
    // On the disk already, and telling 1.0 from 1.
    EXPECT_EQ(Storage::Read(Storage::DataFolder() + "/preferences.json"), "{\n \"count\": 3,\n \"size\": 1.0\n}");
}

TEST_F(StorageTest, KeepsTheOldFileWhenTheDiskIsFull)
{
    const QString path = Path("settings");
    ASSERT_TRUE(Storage::Write(path, "old"));

    // No room for a single byte more.
    rlimit limit{};
    getrlimit(RLIMIT_FSIZE, &limit);
    // With a limit of 0 a write that would make a file grow fails, much as on a full disk. Only
    // the soft limit changes, because an ordinary process can't raise a lowered hard limit again.
    const rlimit none{0, limit.rlim_max};
    // Exceeding the limit also sends SIGXFSZ, which ends the process unless it is ignored.
    const auto before = signal(SIGXFSZ, SIG_IGN);
    setrlimit(RLIMIT_FSIZE, &none);
    const bool written = Storage::Write(path, "new");
    // Restored before anything is checked, since the limit would also hit a test report written to
    // a file.
    setrlimit(RLIMIT_FSIZE, &limit);
    signal(SIGXFSZ, before);

    EXPECT_FALSE(written);
    EXPECT_EQ(Storage::Read(path), QByteArray("old"));
}

} // namespace
