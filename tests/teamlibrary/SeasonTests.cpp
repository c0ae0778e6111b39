#include "board/PlayerKind.h"
#include "board/TeamModelSort.h"
#include "board/WhoIsWho.h"
#include "board/files/FileOpenManager.h"
#include "board/files/FileSaveManager.h"
#include "engine/Csv.h"
#include "engine/MainLoop.h"
#include "engine/Random.h"
#include "engine/Storage.h"
#include "files/BoardImportManager.h"
#include "formations/FormationModel.h"
#include "project/ProjectFixture.h"
#include "project/ProjectTasks.h"
#include "shell/ProgramRun.h"
#include "teamlibrary/Answer.h"
#include "teamlibrary/StoredTeamsManager.h"
#include "teamlibrary/StoringTeams.h"
#include "ui/dialogs/TextInputDialog.h"

#include <QElapsedTimer>

#include <set>

namespace {

using LineupEnum = PlayerModel::LineupEnum;

/// A coach's weeks with one squad and one project: people come, go and change in the squad and in a table of it; there
/// is a match on a new board, and a drill from elsewhere. What he meant is noted beside it, by people's names.
class Season : public ProjectFixture
{
protected:
    void Play(unsigned seed)
    {
        m_Random = Random(seed);
        m_Log = QStringList(QStringLiteral("seed %1").arg(seed));
        Begin();
        for (int week = 1; week <= 38 && !HasFailure(); ++week) {
            m_Log << QStringLiteral("week %1").arg(week);
            WorkOnSquad();
            if (m_Random.Int(0, 2) == 0)
                WorkOnTable();
            PlayMatch();
            if (m_Random.Int(0, 2) == 0)
                m_Random.Int(0, 2) == 0 || m_Old.empty() ? ImportDrill() : ImportOldMatch();
            if (week % 5 == 0)
                KeepCopy();
        }
    }

private:
    /// A board as it was left: who stands where, with which signs, goals and cards.
    struct Match
    {
        std::shared_ptr<BoardView> board;
        std::map<QString, QString> people; ///< by name
        QStringList places;                ///< that are taken
    };
    struct OldProject
    {
        QString path;
        size_t board = 0;
        Match match;
    };

    // ---- What is there, as text
    static TeamModel& Home() { return *OpenProject::m_CurrentTeam1Model; }
    static QString TextOf(const PlayerModel& player)
    {
        return QStringLiteral("%1, %2, position %3, lineup %4, '%5'")
            .arg(player.m_Name(), player.m_Number)
            .arg(player.m_Position)
            .arg(int(player.m_Lineup))
            .arg(player.m_Notes);
    }
    static QString PlaceOf(const PlayerView& view)
    {
        if (view.m_Animated) // key frames say where
            return view.m_AddedToAnimation ? QStringLiteral("moves") : QString();
        const Vector2 place = view.NormPosition();
        return view.m_InField ? QStringLiteral("%1 %2").arg(place.x, 0, 'f', 2).arg(place.y, 0, 'f', 2) : QString();
    }
    static QString TextOf(const PlayerView& view) { return PlaceOf(view) + '|' + view.badges.SerializeBadges(); }
    static const std::vector<std::shared_ptr<PlayerView>>& On(const BoardView& board)
    {
        return board.m_TeamView1.m_PlayerViewList;
    }
    static Match Noted(const std::shared_ptr<BoardView>& board)
    {
        Match match{board, {}, {}};
        for (const auto& view : On(*board)) {
            if (!HasGivenName(*view->Player()))
                match.people[view->Player()->m_Name()] = TextOf(*view);
            if (!PlaceOf(*view).isEmpty())
                match.places << PlaceOf(*view);
        }
        match.places.sort();
        return match;
    }
    std::string Log() const { return m_Log.join('\n').toStdString(); }

    // ---- What should be
    void ExpectSquad(const TeamModel& team)
    {
        QStringList found, meant, numbers;
        for (const auto& player : team.m_PlayerModelList) {
            numbers << player->m_Number;
            if (!HasGivenName(*player))
                found << TextOf(*player);
        }
        for (const PlayerModel& player : m_Squad)
            meant << TextOf(player);
        found.sort();
        meant.sort();
        ASSERT_EQ(found.join('\n'), meant.join('\n')) << Log();
        ASSERT_EQ(numbers.removeDuplicates(), 0) << numbers.join(" ").toStdString() << '\n' << Log();
    }
    /// Everyone has what is his; whoever has taken the place of one who left has only that.
    void ExpectMatch(Match& match)
    {
        const Match now = Noted(match.board);
        ASSERT_EQ(now.places, match.places) << match.board->m_BoardName.toStdString() << '\n' << Log();
        for (const auto& view : On(*match.board)) {
            const QString name = view->Player()->m_Name();
            const PlayerBadges& badges = view->badges;
            if (const auto known = match.people.find(name); known != match.people.end()) {
                ASSERT_EQ(TextOf(*view), known->second)
                    << name.toStdString() << " on " << match.board->m_BoardName.toStdString() << '\n'
                    << Log();
            } else {
                ASSERT_EQ(badges.goalCount + badges.yellowCardCount + badges.redCardCount, 0)
                    << name.toStdString() << '\n'
                    << Log();
            }
        }
        match.people = now.people;
    }
    void ExpectAll()
    {
        ExpectSquad(Home());
        for (Match& match : m_Matches)
            if (!HasFatalFailure())
                ExpectMatch(match);
    }

    // ---- People
    /// No one's before, though most share a part of it with others.
    QString NewName()
    {
        static const QStringList FIRST{"Ann", "Ben", "Tom", "Cem", "Eva", "Leo", "Ida"};
        static const QStringList LAST{"Kle", "Sil", "Oma", "Wag", "Zak", "Nov", "Bru", "Fer", "Hal", "Dup", "Jon"};
        static const QStringList END{"berg", "ova", "rez", "ford", "dottir", "man", "ski", "quist", "oglu", "tein"};
        const int n = m_Names++;
        return FIRST[n % 7] + ' ' + LAST[n % 11] + END[n / 11 % 10];
    }
    QString FreeShirt()
    {
        QString number;
        const auto isWorn = [&number](const auto& player) { return player->m_Number == number; };
        do
            number = QString::number(m_Random.Int(1, 100));
        while (std::ranges::any_of(Home().m_PlayerModelList, isWorn) ||
               std::ranges::any_of(m_Squad, [&number](const auto& player) { return player.m_Number == number; }));
        return number;
    }
    PlayerModel& Anyone() { return m_Squad[size_t(m_Random.Int(0, int(m_Squad.size())))]; }
    /// A substitute for a starter, as the lineup has to stay whole.
    void Change(PlayerModel& player)
    {
        switch (m_Random.Int(0, 4)) {
        case 0:
            player.m_Number = FreeShirt();
            break;
        case 1:
            player.m_Notes = QStringLiteral("note %1").arg(m_Random.Int(0, 1000));
            break;
        case 2:
            std::swap(player.m_Number, Anyone().m_Number);
            break;
        default:
            if (PlayerModel& other = Anyone(); other.m_Position == player.m_Position)
                std::swap(player.m_Lineup, other.m_Lineup);
        }
    }

    // ---- What the coach does
    void Begin()
    {
        OpenProject::SetEdited(false);
        ProjectTasks::NewBoardFile();
        while (ProjectTasks::IsProjectBusy())
            MainLoop::StepFrame();
        m_Matches.clear();
        m_Old.clear();
        m_Squad.clear();
        m_Names = 0;
        for (const auto& player : Home().m_PlayerModelList)
            if (!HasGivenName(*player) || player->m_Name().startsWith("Player")) {
                player->SetName(NewName());
                m_Squad.push_back(*player);
            }
        Store();
    }
    static void Store()
    {
        StoringTeams::Store(OpenProject::m_CurrentTeam1Model, StoringTeams::Source::PROJECT, "Lions");
        while (Answer().endsWith('?'))
            ;
    }
    void WorkOnSquad()
    {
        Change(Anyone());
        for (const auto& player : Home().m_PlayerModelList)
            for (const PlayerModel& meant : m_Squad)
                if (meant.m_Name() == player->m_Name()) {
                    player->m_Number = meant.m_Number;
                    player->m_Notes = meant.m_Notes;
                    player->m_Lineup = meant.m_Lineup;
                }
        TeamModelSort::ResetOrder(Home());
        Store();
        ExpectSquad(*StoredTeamsManager::GetTeamModel("Lions"));
    }
    /// Exports it, works on it in a spreadsheet, imports it and loads the squad.
    void WorkOnTable()
    {
        if (HasFatalFailure())
            return;
        const QString path = Storage::Join(Storage::TemporaryFolder(), "Lions.csv");
        ASSERT_TRUE(StoredTeamsManager::SaveFileTeamCSV(path, *StoredTeamsManager::GetTeamModel("Lions")));
        QStringList heading;
        std::map<QString, QStringList> rows; // by name, so in another order
        for (Csv table(QString::fromUtf8(*Storage::Read(path)), ','); !table.IsAtEnd();)
            if (QStringList row = table.Read(); heading.isEmpty())
                heading = row;
            else
                rows[row[0]] = row;
        std::erase_if(rows, [](const auto& row) { return row.first.startsWith("Player "); }); // who had left

        for (int i = m_Random.Int(1, 4); i > 0; --i)
            Change(Anyone());
        if (m_Random.Int(0, 2) == 0) { // one comes for another, in his row or in a new one
            PlayerModel& player = Anyone();
            QStringList row = rows[player.m_Name()];
            rows.erase(player.m_Name());
            m_Log << player.m_Name() + " leaves";
            player.SetName(NewName());
            player.m_Notes.clear();
            if (m_Random.Int(0, 2) == 0) {
                row.last().clear();
                player.m_Number = FreeShirt();
            }
            m_Log << player.m_Name() + (row.last().isEmpty() ? " comes" : " comes in his row");
            rows[player.m_Name()] = row;
        }
        if (PlayerModel& player = Anyone(); !player.m_Notes.isEmpty()) {
            player.m_Notes.clear();
            m_Log << player.m_Name() + " has no note any more";
            for (const auto& own : Home().m_PlayerModelList)
                if (own->m_Name() == player.m_Name())
                    own->m_Notes.clear(); // or the project would keep its own
        }
        QString text = Csv::Write(heading) + '\n';
        for (auto& [name, row] : rows) {
            for (const PlayerModel& meant : m_Squad)
                if (meant.m_Name() == name) {
                    row[0] = name;
                    row[1] = meant.m_Number;
                    row[3] = QStringList{"1", "2", "0"}[int(meant.m_Lineup)];
                    row[7] = meant.m_Notes;
                }
            text += Csv::Write(row) + '\n';
        }
        Storage::Write(path, text.toUtf8());

        StoringTeams::Import(path);
        auto* name = DialogController::Get<TextInputDialog>();
        while (!name->IsShown())
            MainLoop::StepFrame();
        name->OkButtonClicked();
        while (Answer().endsWith('?'))
            ;
        const auto saved = StoredTeamsManager::GetTeamModel("Lions");
        ExpectSquad(*saved);
        StoredTeamsManager::ApplyTeamModelToCurrentTeamModel(OpenProject::m_CurrentTeam1Model, saved, true);
        ExpectAll();
    }
    void TakeUpFormation(const std::set<QString>& players)
    {
        const auto& formations = FormationModel::formationList();
        BoardManager::ApplyFormationToTeam(formations[size_t(m_Random.Int(0, int(formations.size())))], true);
        std::set<QString> found;
        float keeper = 1, first = 1;
        for (const auto& view : On(Current()))
            if (view->m_InField) {
                found.insert(view->Player()->m_Name());
                first = std::min(first, view->NormPosition().x);
                if (view->Player()->m_Position == 0)
                    keeper = view->NormPosition().x;
            }
        ASSERT_EQ(found, players) << Log();
        ASSERT_EQ(keeper, first) << "someone else stands in goal\n" << Log();
    }
    void PlayMatch()
    {
        if (HasFatalFailure())
            return;
        m_Random.Int(0, 2) == 0 ? BoardManager::SelectBoard(0) : BoardManager::SelectAnimationBoard(0);
        std::set<QString> playing;
        for (const PlayerModel& player : m_Squad)
            if (player.m_Lineup == LineupEnum::STARTER)
                playing.insert(player.m_Name());
        TakeUpFormation(playing);
        const auto& views = On(Current());
        const auto any = [&](bool isInField) {
            std::shared_ptr<PlayerView> view;
            do
                view = views[size_t(m_Random.Int(0, int(views.size())))];
            while (view->m_InField != isInField || HasGivenName(*view->Player()) || view->badges.outField);
            return view;
        };
        for (int i = m_Random.Int(0, 6); i > 0; --i)
            ++(m_Random.Int(0, 3) > 0 ? any(true)->badges.goalCount : any(true)->badges.yellowCardCount);
        for (int i = m_Random.Int(0, 3); i > 0; --i) {
            const auto off = any(true);
            const auto on = any(false);
            if (!AreOfSameKind(*off->Player(), *on->Player()))
                continue;
            on->SetNormPosition(off->NormPosition(), true);
            off->DropPlayerOutOfField(true);
            on->badges.inField = off->badges.outField = true;
            playing.erase(off->Player()->m_Name());
            playing.insert(on->Player()->m_Name());
        }
        TakeUpFormation(playing);
        m_Matches.push_back(Noted(OpenProject::m_CurrentBoardView));
        ExpectAll();
    }
    void KeepCopy()
    {
        const QString path = Storage::Join(Storage::TemporaryFolder(), QStringLiteral("%1.pej2").arg(m_Old.size()));
        ASSERT_TRUE(FileSaveManager::SaveBoards(path));
        const Match& match = m_Matches[size_t(m_Random.Int(0, int(m_Matches.size())))];
        const auto boards = OpenProject::Boards(false);
        m_Old.push_back({path, size_t(std::ranges::find(boards, match.board) - boards.begin()), match});
        OpenAgain(path);
    }
    void OpenAgain(const QString& path)
    {
        const auto before = OpenProject::Boards(false); // without hidden ones, as files have them
        ProjectTasks::OpenBoardFile(path, false, -1, QString(), {});
        while (ProjectTasks::IsProjectBusy())
            MainLoop::StepFrame();
        const auto after = OpenProject::Boards(false);
        ASSERT_EQ(after.size(), before.size()) << Log();
        for (Match& each : m_Matches)
            each.board = after[size_t(std::ranges::find(before, each.board) - before.begin())];
        ExpectAll();
    }
    void ImportOldMatch()
    {
        if (HasFatalFailure())
            return;
        const OldProject& old = m_Old[size_t(m_Random.Int(0, int(m_Old.size())))];
        const auto project = FileOpenManager::OpenBoardFile(old.path).project;
        const size_t still = project->boards.size();
        const auto board =
            old.board < still ? project->boards[old.board] : project->animatedBoards.at(old.board - still);
        m_Log << "old match " + board->m_BoardName;
        BoardImportManager::ImportBoard(board);
        Match match = old.match;
        match.board = board;
        m_Matches.push_back(match);
        ExpectAll();
    }
    /// Of another club, or with the sample squad: its striker is called like one's own goalkeeper.
    void ImportDrill()
    {
        if (HasFatalFailure())
            return;
        const bool hasNames = m_Random.Int(0, 2) == 0;
        m_Log << (hasNames ? "a drill with names" : "a drill");
        const auto team = TeamModel::GenerateDummyTeam(true);
        const auto board = std::make_shared<RegularBoardView>(team, TeamModel::GenerateDummyTeam(false));
        const auto& spots = FormationModel::formationList().front().spots;
        const auto keeper = std::ranges::find(m_Squad, 0, &PlayerModel::m_Position);
        for (size_t i = 0; i < spots.size(); ++i) {
            PlayerView& view = *On(*board)[i];
            if (i == 8)
                view.Player()->SetName(keeper->m_Name());
            else if (hasNames)
                view.Player()->SetName(NewName());
            view.SetNormPosition(spots[i].place, true);
            view.badges = {.isCaptain = i == 3, .goalCount = hasNames};
        }
        Match match = Noted(board);
        match.people.clear(); // none of them is in the squad
        const QString goal = PlaceOf(*On(*board)[0]);
        BoardImportManager::ImportBoard(board);
        for (const auto& view : On(*board))
            if (view->m_InField) {
                ASSERT_EQ(view->Player()->m_Position == 0, PlaceOf(*view) == goal) << Log();
            }
        m_Matches.push_back(match);
        ExpectAll();
    }

    Random m_Random;
    int m_Names = 0;
    std::vector<PlayerModel> m_Squad; ///< as the coach means it
    std::vector<Match> m_Matches;
    std::vector<OldProject> m_Old;
    QStringList m_Log;
};

TEST_F(Season, EndsAsTheCoachMeantIt)
{
    ProgramRun::Instance = SceneObject::Create("Main")->Add<Component>();
    const int seconds = qEnvironmentVariableIntValue("VELDRIN_SECONDS");
    const int first = qEnvironmentVariableIntValue("VELDRIN_SEED");
    QElapsedTimer time;
    time.start();
    for (int seed = first; (seed == first || time.elapsed() < 1000 * seconds) && !HasFailure(); ++seed)
        Play(unsigned(seed));
}

} // namespace
