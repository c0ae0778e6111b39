#include "board/TeamModelSort.h"
#include "engine/FileTurn.h"
#include "engine/WallClock.h"
#include "shell/localisation/QuendaManager.h"
#include "teamlibrary/StoredTeamsManager.h"

#include <QDir>
#include <QTemporaryDir>

#include <csignal>
#include <map>
#include <optional>
#include <random>
#include <set>
#include <sys/wait.h>
#include <unistd.h>

namespace {

using Saved = StoredTeamsManager;

/// A window of the program, in a process of its own, that goes on with what it knows. It is told what to do by a line.
class LibraryWindow
{
public:
    /// With a home, it is one on another device.
    explicit LibraryWindow(const QString& home = QString())
    {
        EXPECT_EQ(pipe(m_Orders) + pipe(m_Answers), 0);
        m_Process = fork();
        if (m_Process == 0) {
            if (!home.isEmpty())
                qputenv("VELDRIN_HOME", home.toUtf8());
            Serve();
        }
        close(m_Answers[1]);
    }
    ~LibraryWindow()
    {
        kill(m_Process, SIGKILL);
        waitpid(m_Process, nullptr, 0);
        for (const int end : {m_Orders[0], m_Orders[1], m_Answers[0]})
            close(end);
    }
    LibraryWindow(const LibraryWindow&) = delete;

    /// Answers with all saved teams: "A:3 B:1*" are versions 3 and 1, and new projects begin with the latter.
    std::string Do(const QString& order)
    {
        Begin(order);
        return Answer();
    }
    void Begin(const QString& order)
    {
        const QByteArray line = order.toLatin1() + '\n';
        EXPECT_EQ(write(m_Orders[1], line.constData(), size_t(line.size())), line.size());
    }
    std::string Answer()
    {
        std::string answer;
        for (char letter = 0; read(m_Answers[0], &letter, 1) == 1 && letter != '\n';)
            answer += letter;
        return answer;
    }
    /// With the lists, or it has it.
    bool WaitsForItsTurn() const
    {
        const QFileInfoList files = QDir(QStringLiteral("/proc/%1/fd").arg(m_Process)).entryInfoList(QDir::Files);
        return std::ranges::any_of(files, [](const auto& file) { return file.symLinkTarget().endsWith("lists.lock"); });
    }

private:
    /// "PUT 60 A 3": a minute later, version 3 of a team. "FETCH 60 A 3 20": one that a server has had since 20.
    [[noreturn]] void Serve()
    {
        QuendaManager::Initialize(0);
        FILE* orders = fdopen(m_Orders[0], "r");
        for (char line[100]; std::fgets(line, sizeof line, orders);) {
            const QStringList words = QString::fromLatin1(line).trimmed().split(' ');
            WallClock::Fix(QDateTime::fromSecsSinceEpoch(2000000000 + words[1].toInt()));
            Saved::TakeInOthersTeams();
            const auto team = Saved::GetTeamModel(words.value(2));
            if (words[0] == "FETCH") {
                const auto fetched = TeamOf(words[2], words[3].toInt());
                fetched->savedDate = 2000000000 + words[4].toInt();
                fetched->m_TeamId = words[3].toInt() + 1;
                Saved::AddTeamsToStoredTeamsFile({fetched}, true);
            } else if (words[0] == "PUT" && team)
                Saved::CopyNewTeamModelAndOverwriteOld(*TeamOf(words[2], words[3].toInt()), team, false);
            else if (words[0] == "PUT")
                Saved::AddCopyOfTeamModel(*TeamOf(words[2], words[3].toInt()), words[2]);
            else if (words[0] == "DELETE" && team)
                Saved::RemoveTeamModel(team);
            else if (words[0] == "STAR")
                Saved::SetDefaultTeam(team, true);
            if (words[0] != "LIST")
                Saved::SaveFile();
            QStringList all;
            for (const auto& saved : Saved::TeamList())
                all.append(QStringLiteral("%1:%2%3")
                               .arg(Saved::NameOf(*saved))
                               .arg(saved->m_TeamName)
                               .arg(Saved::IsDefaultTeam(*saved, true) ? "*" : ""));
            all.sort();
            const QByteArray answer = all.join(' ').toLatin1() + '\n';
            if (write(m_Answers[1], answer.constData(), size_t(answer.size())) != answer.size())
                break;
        }
        _exit(0);
    }

    int m_Orders[2];
    int m_Answers[2];
    pid_t m_Process;

public:
    static std::shared_ptr<TeamModel> TeamOf(const QString& name, int version)
    {
        const auto team = std::make_shared<TeamModel>();
        team->m_TeamName = QString::number(version);
        team->m_TeamStoredName = name;
        team->m_TeamLogoImageBin = "a small one, for speed";
        team->AddPlayerModel(std::make_shared<PlayerModel>());
        TeamModelSort::ResetOrder(*team);
        return team;
    }
};

TEST(SharedLibrary, IsTheSameInAllWindowsWhoeverChangesIt)
{
    std::optional<LibraryWindow> windows[3];
    for (auto& window : windows)
        window.emplace();
    std::mt19937 random(qEnvironmentVariableIntValue("VELDRIN_SEED"));
    std::map<QString, int> teams;
    std::map<QString, std::pair<int, int>> sent; // players, and when
    QString starred;
    QStringList done;
    for (int time = 1; time <= 200; ++time) {
        const QString name(QChar('A' + int(random() % 5)));
        const std::string deed = std::array{"PUT", "PUT", "DELETE", "STAR", "FETCH"}[random() % 5];
        int players = 1 + int(random() % 5);
        if (deed == "PUT" && random() % 2 > 0)
            sent[name] = {players, time};
        const auto [playersThere, date] = sent.try_emplace(name, players, time).first->second;
        if (deed == "FETCH")
            players = playersThere;
        if (deed == "PUT" || deed == "FETCH")
            teams[name] = players;
        else if (deed == "DELETE")
            teams.erase(name);
        else
            starred = name;
        if (!teams.contains(starred))
            starred.clear();
        const size_t window = random() % 3;
        done.append(QStringLiteral("%1 %2 %3 %4 %5").arg(deed.c_str()).arg(time).arg(name).arg(players).arg(date));
        windows[window]->Do(done.last());
        if (random() % 4 == 0) { // one is closed and opened again
            const size_t other = random() % 3;
            windows[other].reset();
            const QString path = FileManagerSettings::GetApplicationSettingsPath() + "Teams_Sport0.dat";
            const int arrives = int(random() % 3); // meanwhile: nothing, or a sync leaves half of the file, or none
            if (const auto file = Storage::Read(path); file && arrives == 1)
                Storage::Write(path, file->left(file->size() / 2));
            else if (arrives == 2)
                QFile::remove(path);
            windows[other].emplace();
            done.last() += QStringLiteral(" (%1 starts anew, arrived: %2)").arg(other).arg(arrives);
        }
        QStringList expected;
        for (const auto& [team, count] : teams)
            expected.append(QStringLiteral("%1:%2%3").arg(team).arg(count).arg(team == starred ? "*" : ""));
        for (auto& other : windows)
            ASSERT_EQ(other->Do(QStringLiteral("LIST %1").arg(time)), expected.join(' ').toStdString())
                << "in window " << &other - windows << " after "
                << done.mid(std::max<qsizetype>(0, done.size() - 9)).join(", ").toStdString();
    }
}

/// A sync undoes it in the library's file, which the other window is about to copy for this device.
TEST(SharedLibrary, KeepsWhatOneWindowSavesWhileAnotherReads)
{
    const QString path = FileManagerSettings::GetApplicationSettingsPath() + "Teams_Sport0.dat";
    LibraryWindow reader;
    LibraryWindow later; // begins when all is over
    EXPECT_EQ(reader.Do("PUT 1 A 1"), "A:1");
    auto theirs = TeamsFile::Read(path).value();
    theirs.teams.push_back(LibraryWindow::TeamOf("B", 2));
    {
        const FileTurn turn;
        EXPECT_TRUE(TeamsFile::Write(path, theirs.teams, theirs.defaults));
        const QByteArray file = Storage::Read(path).value();
        const QDateTime time = QFileInfo(path).lastModified();
        reader.Begin("LIST 2");
        while (!reader.WaitsForItsTurn())
            usleep(1000);
        Saved::AddCopyOfTeamModel(*LibraryWindow::TeamOf("C", 3), "C");
        EXPECT_TRUE(Saved::SaveFile());
        Storage::Write(path, file);
        Storage::SetLastChange(path, time);
    }
    EXPECT_EQ(reader.Answer(), "A:1 B:2");
    EXPECT_EQ(later.Do("LIST 3"), "A:1 B:2 C:3");
}

/// Devices that share a folder: each has a copy of the file, and others' copies reach it late and in any order, or
/// never. What nobody has replaced or deleted with his own hands stays, and in the end all have the same.
TEST(SharedLibrary, LosesNothingWhereDevicesMissWhatOthersDid)
{
    std::mt19937 random(qEnvironmentVariableIntValue("VELDRIN_SEED"));
    const int rounds = std::max(4, qEnvironmentVariableIntValue("VELDRIN_SECONDS") * 4);
    for (int round = 0; round < rounds && !testing::Test::HasFailure(); ++round) {
        const QTemporaryDir folder;
        const QString homes[] = {folder.filePath("0"), folder.filePath("1"), folder.filePath("2")};
        for (const QString& home : homes)
            QDir().mkpath(home + "/data/Documents/Settings");
        std::optional<LibraryWindow> windows[3];
        for (size_t device = 0; device < 3; ++device)
            windows[device].emplace(homes[device]);
        std::vector<QByteArray> files; // as they were sent
        QDateTime arrival = QDateTime::currentDateTimeUtc();
        std::set<int> kept;
        QStringList done;
        const auto fileOf = [&homes](size_t device) {
            return homes[device] + "/data/Documents/Settings/Teams_Sport0.dat";
        };
        const auto send = [&](size_t device) {
            if (const auto file = Storage::Read(fileOf(device)); file && (files.empty() || files.back() != *file))
                files.push_back(*file);
        };
        const auto bring = [&](size_t device, const QByteArray& file) {
            Storage::Write(fileOf(device), file);
            Storage::SetLastChange(fileOf(device), arrival = arrival.addSecs(1));
        };
        const auto versions = [](const std::string& list) {
            std::map<QString, int> all;
            for (const QString& team : QString::fromStdString(list).split(' ', Qt::SkipEmptyParts))
                all[team.section(':', 0, 0)] = team.section(':', 1).remove('*').toInt();
            return all;
        };
        for (int step = 1; step <= 40; ++step) {
            const size_t device = random() % 3;
            if (!files.empty() && random() % 2 > 0) {
                const size_t age = random() % std::min<size_t>(files.size(), 5);
                bring(device, files[files.size() - 1 - age]);
                done.append(QStringLiteral("%1 gets file %2").arg(device).arg(files.size() - 1 - age));
            }
            const int time = step / 4 + int(device) * 3; // several in a second, and no two clocks agree
            const auto there = versions(windows[device]->Do(QStringLiteral("LIST %1").arg(time)));
            send(device);
            const QString name = QStringList{"A", "B", "A(1)"}[int(random() % 3)];
            const QString deed = QStringList{"PUT", "PUT", "PUT", "DELETE", "STAR", "FETCH"}[int(random() % 6)];
            if (const auto old = there.find(name); old != there.end() && deed != "STAR")
                kept.erase(old->second);
            if (deed == "PUT" || deed == "FETCH")
                kept.insert(step);
            done.append(QStringLiteral("%1 %2 %3 %4 %5").arg(deed).arg(time).arg(name).arg(step).arg(time));
            const std::string now = windows[device]->Do(done.last());
            done.last() = QStringLiteral("%1: %2 = %3").arg(device).arg(done.last(), now.c_str());
            send(device);
            if (random() % 6 == 0) {
                windows[device].reset();
                const QByteArray file = files[random() % files.size()];
                const int arrives = int(random() % 3); // meanwhile: nothing, an older library, or half of one
                if (arrives > 0)
                    bring(device, arrives == 1 ? file : file.left(file.size() / 2));
                windows[device].emplace(homes[device]);
                done.append(QStringLiteral("%1 starts anew, arrived: %2").arg(device).arg(arrives));
                const std::string list = windows[device]->Do(QStringLiteral("LIST %1").arg(time));
                if (arrives != 1) {
                    EXPECT_EQ(list, now) << done.join("\n").toStdString();
                }
                if (arrives == 2)
                    bring(device, file);
            }
        }
        std::string lists[3];
        for (int turn = 0; turn < 9; ++turn) {
            const size_t device = size_t(turn) % 3;
            lists[device] = windows[device]->Do("LIST 99");
            if (const auto file = Storage::Read(fileOf(device)))
                for (size_t other = 0; other < 3; ++other)
                    if (other != device)
                        bring(other, *file);
        }
        std::set<int> found;
        for (const auto& [name, version] : versions(lists[0]))
            found.insert(version);
        EXPECT_EQ(found, kept) << lists[0] << " after " << done.join("\n").toStdString();
        EXPECT_EQ(lists[0], lists[1]) << done.join("\n").toStdString();
        EXPECT_EQ(lists[0], lists[2]) << done.join("\n").toStdString();
    }
}

} // namespace
