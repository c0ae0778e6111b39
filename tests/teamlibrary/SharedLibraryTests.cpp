#include "board/TeamModelSort.h"
#include "engine/WallClock.h"
#include "shell/localisation/QuendaManager.h"
#include "teamlibrary/StoredTeamsManager.h"

#include <csignal>
#include <map>
#include <random>
#include <sys/wait.h>
#include <unistd.h>

namespace {

using Saved = StoredTeamsManager;

/// A window of the program, in a process of its own, that goes on with what it knows. It is told what to do by a line.
class LibraryWindow
{
public:
    LibraryWindow()
    {
        EXPECT_EQ(pipe(m_Orders) + pipe(m_Answers), 0);
        m_Process = fork();
        if (m_Process == 0)
            Serve();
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

    /// Answers with all saved teams: "A:3 B:1*" are one of three players, and one with which new projects begin.
    std::string Do(const QString& order)
    {
        const QByteArray line = order.toLatin1() + '\n';
        EXPECT_EQ(write(m_Orders[1], line.constData(), size_t(line.size())), line.size());
        std::string answer;
        for (char letter = 0; read(m_Answers[0], &letter, 1) == 1 && letter != '\n';)
            answer += letter;
        return answer;
    }

private:
    /// "PUT 60 A 3": a minute later, a team of three players. "FETCH 60 A 3 20": one that a server has had since 20.
    [[noreturn]] void Serve()
    {
        FILE* orders = fdopen(m_Orders[0], "r");
        for (char line[100]; std::fgets(line, sizeof line, orders);) {
            const QStringList words = QString::fromLatin1(line).trimmed().split(' ');
            WallClock::Fix(QDateTime::fromSecsSinceEpoch(2000000000 + words[1].toInt()));
            Saved::TakeInOthersTeams();
            const auto team = Saved::GetTeamModel(words.value(2));
            if (words[0] == "FETCH") {
                const auto fetched = TeamOf(words[2], words[3].toInt());
                fetched->savedDate = 2000000000 + words[4].toInt();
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
                               .arg(saved->m_PlayerModelList.size())
                               .arg(Saved::IsDefaultTeam(*saved, true) ? "*" : ""));
            all.sort();
            const QByteArray answer = all.join(' ').toLatin1() + '\n';
            if (write(m_Answers[1], answer.constData(), size_t(answer.size())) != answer.size())
                break;
        }
        _exit(0);
    }
    static std::shared_ptr<TeamModel> TeamOf(const QString& name, int players)
    {
        const auto team = std::make_shared<TeamModel>();
        team->m_TeamName = name;
        team->m_TeamLogoImageBin = "a small one, for speed";
        for (int i = 0; i < players; ++i)
            team->AddPlayerModel(std::make_shared<PlayerModel>());
        TeamModelSort::ResetOrder(*team);
        return team;
    }

    int m_Orders[2];
    int m_Answers[2];
    pid_t m_Process;
};

TEST(SharedLibrary, IsTheSameInAllWindowsWhoeverChangesIt)
{
    QuendaManager::Initialize(0);
    LibraryWindow windows[3];
    std::mt19937 random;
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
        windows[window].Do(done.last());
        QStringList expected;
        for (const auto& [team, count] : teams)
            expected.append(QStringLiteral("%1:%2%3").arg(team).arg(count).arg(team == starred ? "*" : ""));
        for (LibraryWindow& other : windows)
            ASSERT_EQ(other.Do(QStringLiteral("LIST %1").arg(time)), expected.join(' ').toStdString())
                << "in window " << &other - windows << " after "
                << done.mid(std::max<qsizetype>(0, done.size() - 9)).join(", ").toStdString();
    }
}

} // namespace
