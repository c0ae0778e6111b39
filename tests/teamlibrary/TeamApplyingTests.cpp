#include "board/AnimatedBoardView.h"
#include "board/TeamModelSort.h"
#include "engine/Picture.h"
#include "project/ProjectFixture.h"
#include "teamlibrary/StoredTeamsManager.h"

namespace {

using Players = std::vector<std::shared_ptr<PlayerModel>>;

/// A project whose first team has the players A, B, C, and saved teams to take its place.
class TeamApplying : public ProjectFixture
{
protected:
    TeamApplying()
    {
        const Players players = Home()->m_PlayerModelList;
        for (size_t i = 3; i < players.size(); ++i)
            BoardManager::RemovePlayerFromAllBoards(players[i], true);
        for (int i = 0; i < 3; ++i)
            Home()->m_PlayerModelList[i]->SetName(QString(QChar('A' + i)));
    }

    static const std::shared_ptr<TeamModel>& Home() { return OpenProject::m_CurrentTeam1Model; }
    /// One letter for each player. Those of the project are the same people.
    static std::shared_ptr<TeamModel> Saved(const QString& names)
    {
        const auto team = std::make_shared<TeamModel>();
        team->Initialize("Saved", Color::Black(), Color::White(), Color::White(), TeamModel::JERSEY_STYLE::CHESS,
                         TeamModel::APPEARANCE::Name);
        for (const QChar name : names) {
            const auto player = std::make_shared<PlayerModel>();
            player->Initialize(QString::number(name.unicode()).right(2), name, team);
            for (const auto& own : Home()->m_PlayerModelList)
                if (own->m_Name() == name)
                    player->m_InternalPlayerId = own->m_InternalPlayerId;
            team->AddPlayerModel(player);
        }
        TeamModelSort::ResetOrder(*team);
        return team;
    }
    static void Apply(const QString& names)
    {
        StoredTeamsManager::ApplyTeamModelToCurrentTeamModel(Home(), Saved(names), true);
    }
    static QString Names()
    {
        QStringList names;
        for (const auto& player : Home()->m_PlayerModelList)
            names.append(player->m_Name());
        return names.join(' ');
    }
    static std::vector<QUuid> Ids()
    {
        std::vector<QUuid> ids;
        for (const auto& player : Home()->m_PlayerModelList)
            ids.push_back(player->m_UniqueId);
        return ids;
    }
};

TEST_F(TeamApplying, EveryoneComesOnce)
{
    const std::pair<const char*, const char*> cases[] = {
        {"ABC", "A B C"},
        {"CAB", "A B C"},
        {"XBY", "X B Y"},
        {"XYZ", "X Y Z"},
        {"XAYBZ", "A B X Y Z"},
        {"XYZCBA", "A B C X Y Z"},
        {"XCAYZVW", "A X C Y Z V W"},
    };
    for (const auto& [saved, result] : cases) {
        const std::vector<QUuid> before = Ids();
        Apply(saved);
        EXPECT_EQ(Names(), result) << saved;
        std::vector<QUuid> after = Ids();
        after.resize(before.size());
        EXPECT_EQ(after, before) << "lines and trails know them by these";
        for (const auto* boards : {&OpenProject::m_BoardViewList, &OpenProject::m_AnimationBoardViewList})
            for (const auto& board : *boards)
                EXPECT_EQ(board->m_TeamView1.m_PlayerViewList.size(), Home()->m_PlayerModelList.size());
        Apply("ABC");
        EXPECT_EQ(Names(), "A B C") << "whoever stood nowhere has left";
    }
}

TEST_F(TeamApplying, WhoIsOnAFieldStaysThere)
{
    Apply("ABCDEF");
    Home()->m_TeamSorting = TeamModel::SORTING::name_reverse;
    TeamModelSort::ResetOrder(*Home());
    Player(*Board(1), 4)->SetNormPosition({0.2f, 0.3f}, true);
    BoardManager::SelectAnimationBoard(1);
    Player(Current(), 5)->SetNormPosition({0.4f, 0.3f}, true);
    BoardManager::SelectBoard(1);
    const std::vector<QUuid> before = Ids();

    Apply("XYZ");
    EXPECT_EQ(Names(), "Z X Y") << "those on a field come first";
    EXPECT_EQ(Ids(), (std::vector{before[0], before[4], before[5]}));
    Apply("V");
    EXPECT_EQ(Names(), "V Player 2");
    EXPECT_EQ(Ids(), (std::vector{before[4], before[5]}));
    EXPECT_EQ(Home()->m_PlayerModelList[1]->m_Number, "2");
    EXPECT_TRUE(Player(*Board(1), 0)->m_InField);
    EXPECT_TRUE(OpenProject::m_AnimationBoardViewList[1]->m_TeamView1.m_PlayerViewList[1]->m_AddedToAnimation);
    EXPECT_TRUE(OpenProject::m_CurrentFileEdited);
}

TEST_F(TeamApplying, OnAFieldNextSeasonsSquadStandsWhereItPlays)
{
    struct Person
    {
        const char* number;
        int position;
        PlayerModel::LineupEnum lineup;
        bool operator==(const Person&) const = default;
    };
    const auto take = [](PlayerModel& player, const Person& person) {
        player.m_Number = person.number;
        player.m_Position = person.position;
        player.m_Lineup = person.lineup;
    };
    constexpr auto STARTER = PlayerModel::LineupEnum::STARTER;
    constexpr auto SUBS = PlayerModel::LineupEnum::SUBS;
    constexpr auto NONE = PlayerModel::LineupEnum::NONE;
    constexpr Person BEFORE[] = {{"1", 0, STARTER}, {"2", 2, STARTER}, {"", 5, STARTER}};
    const struct
    {
        const char* what;
        Person saved[3]; ///< X, Y and Z, all of them new
        const char* names;
    } cases[] = {
        {"by number", {{"", 5, STARTER}, {"2", 2, STARTER}, {"1", 0, STARTER}}, "Z Y X"},
        {"by number, where no one starts", {{"", 5, NONE}, {"2", 2, NONE}, {"1", 0, NONE}}, "Z Y X"},
        {"a starter before the two, who is hurt", {{"2", 2, NONE}, {"", 3, STARTER}, {"1", 0, STARTER}}, "Z Y X"},
        {"a substitute's number", {{"1", 2, SUBS}, {"2", 2, SUBS}, {"", 5, SUBS}}, "X Y Z"},
        {"goalkeepers with other numbers", {{"5", 2, STARTER}, {"9", 5, STARTER}, {"12", 0, STARTER}}, "Z X Y"},
        {"a club's list, by names", {{"19", 5, STARTER}, {"12", 0, STARTER}, {"4", 2, STARTER}}, "Y Z X"},
        {"a goalkeeper's number", {{"2", 0, STARTER}, {"1", 2, STARTER}, {"", 5, STARTER}}, "X Y Z"},
        {"coaches and second goalkeepers last", {{"7", 10, NONE}, {"12", 0, NONE}, {"5", 2, NONE}}, "Y Z X"},
        {"without anything in common", {{"", -1, NONE}, {"", -1, NONE}, {"", -1, NONE}}, "X Y Z"},
    };
    for (int i : {0, 1, 2})
        Player(*Board(1), i)->SetNormPosition({0.2f, 0.3f}, true);
    for (const auto& [what, people, names] : cases) {
        Apply("ABC");
        const auto saved = Saved("XYZ");
        for (int i : {0, 1, 2}) {
            take(*Home()->m_PlayerModelList[i], BEFORE[i]);
            take(*saved->m_PlayerModelList[i], people[i]);
        }
        StoredTeamsManager::ApplyTeamModelToCurrentTeamModel(Home(), saved, true);
        EXPECT_EQ(Names(), names) << what;
    }
}

TEST_F(TeamApplying, OnAFieldStartersStandWhereStartersStood)
{
    using enum PlayerModel::LineupEnum;
    const struct
    {
        PlayerModel::LineupEnum before[3], saved[3];
        const char* names;
    } cases[] = {
        {{SUBS, STARTER, STARTER}, {STARTER, SUBS, STARTER}, "Y X Z"},
        {{STARTER, NONE, NONE}, {NONE, SUBS, STARTER}, "Z Y X"},
        {{NONE, NONE, STARTER}, {SUBS, STARTER, STARTER}, "Z X Y"},
    };
    for (int i : {0, 1, 2})
        Player(*Board(1), i)->SetNormPosition({0.2f, 0.3f}, true);
    for (const auto& [before, lineups, names] : cases) {
        Apply("ABC");
        const auto saved = Saved("XYZ");
        for (int i : {0, 1, 2}) {
            Home()->m_PlayerModelList[i]->m_Lineup = before[i];
            saved->m_PlayerModelList[i]->m_Lineup = lineups[i];
        }
        StoredTeamsManager::ApplyTeamModelToCurrentTeamModel(Home(), saved, true);
        EXPECT_EQ(Names(), names);
    }
}

TEST_F(TeamApplying, WhoHasLeftTakesNobodysPlaceNorNumber)
{
    for (int i : {0, 1, 2})
        Player(*Board(1), i)->SetNormPosition({0.2f, 0.3f}, true);
    const auto saved = Saved("BC");
    saved->m_PlayerModelList[0]->m_Number = "3";
    StoredTeamsManager::ApplyTeamModelToCurrentTeamModel(Home(), saved, true);
    EXPECT_EQ(Names(), "Player 4 B C");
}

TEST_F(TeamApplying, GoalsAndCardsStayWithThePerson)
{
    const struct
    {
        const char* what;
        QString name, number; ///< of whoever scored
        QString savedName, savedNumber;
        bool isSame; ///< person, by his id
        bool staysHis;
    } cases[] = {
        {"himself, in another shirt", "Ann", "7", "Ann", "9", true, true},
        {"typed by someone else", "Ann", "7", "ann", "9", false, true},
        {"next season's seven", "Ann", "7", "Ben", "7", false, false},
        {"anyone else", "Ann", "7", "Ben", "9", false, false},
        {"whose name was not known yet", "Player 7", "7", "Ben", "7", false, true},
        {"the seven of a squad without names", "Ann", "7", "Player 7", "7", false, false},
        {"herself, with her whole name", "Ann", "7", "A. Adeyemi", "7", true, true},
        {"himself, with the name in his passport", "Mike Silva", "7", "Michael Silva", "7", true, true},
        {"herself, spelled right", "Ana", "7", "Anna", "7", true, true},
        {"himself, in other letters", "Yusuf", "7", "يوسف", "7", true, true},
        {"who was typed over her name in a copy of the team", "Ann", "7", "Ben", "7", true, false},
    };
    for (const auto& test : cases) {
        SCOPED_TRACE(test.what);
        Apply("A");
        PlayerModel& player = *Home()->m_PlayerModelList[0];
        player.SetName(test.name);
        player.m_Number = test.number;
        player.m_Notes = "fast";
        BoardManager::SelectAnimationBoard(1);
        for (const auto& board : {Board(1), OpenProject::m_CurrentBoardView}) {
            Player(*board, 0)->SetNormPosition({0.2f, 0.3f}, true);
            Player(*board, 0)->badges = {.goalCount = 2, .yellowCardCount = 1};
        }
        const auto saved = Saved("X");
        PlayerModel& other = *saved->m_PlayerModelList[0];
        other.SetName(test.savedName);
        other.m_Number = test.savedNumber;
        if (test.isSame)
            other.m_InternalPlayerId = player.m_InternalPlayerId;
        StoredTeamsManager::ApplyTeamModelToCurrentTeamModel(Home(), saved, true);
        EXPECT_EQ(player.m_Name(), test.savedName);
        EXPECT_EQ(player.m_Notes, test.staysHis ? "fast" : "") << "the saved team tells nothing of him";
        for (const auto& board : {Board(1), OpenProject::m_CurrentBoardView})
            EXPECT_EQ(Player(*board, 0)->badges.HasBadges(), test.staysHis);
        BoardManager::SelectBoard(1);
    }
}

/// As in another squad that began as a copy of this one.
TEST_F(TeamApplying, WhoeverWasTypedInAnotherRowIsKnown)
{
    Home()->m_PlayerModelList[1]->SetName("Ann Klein");
    Home()->m_PlayerModelList[2]->SetName("Ben Klein");
    Home()->m_PlayerModelList[1]->m_Notes = "fast";
    const auto saved = TeamModel::CopyOf(*Home(), true, false, true);
    saved->m_PlayerModelList[1]->SetName("Dee Klein");
    saved->m_PlayerModelList[1]->m_Notes.clear();
    saved->m_PlayerModelList[2]->SetName("Ann Klein");
    saved->m_PlayerModelList[2]->m_Notes = "slow";
    EXPECT_EQ(StoredTeamsManager::KnownOnlyIn(*Home(), *saved), QStringList({"Ann Klein", "Ben Klein"}));
    saved->m_PlayerModelList[2]->m_Notes.clear();
    EXPECT_EQ(StoredTeamsManager::KnownOnlyIn(*Home(), *saved), QStringList("Ben Klein"));
    StoredTeamsManager::ApplyTeamModelToCurrentTeamModel(Home(), saved, true);
    EXPECT_EQ(Names(), "A Ann Klein Dee Klein");
    EXPECT_EQ(Home()->m_PlayerModelList[1]->m_Notes, "fast");
    EXPECT_EQ(Home()->m_PlayerModelList[2]->m_Notes, "");
}

TEST_F(TeamApplying, NamesThatNoSavedTeamHasAreTold)
{
    const auto names = [](const QString& name) {
        Home()->m_PlayerModelList[0]->SetName(name);
        return StoredTeamsManager::KnownOnlyIn(*Home(), *StoredTeamsManager::GetTeamModel("Saved"));
    };
    Home()->m_PlayerModelList[0]->SetName("Ann");
    const auto saved = StoredTeamsManager::AddCopyOfTeamModel(*Home(), "Saved");
    saved->m_PlayerModelList[0]->SetName("Ann Adeyemi");
    for (const char* given : {"Ann", "b", "Player 5", "Jogador 12", "Coach", "Técnico", ""})
        EXPECT_EQ(names(given), QStringList()) << given;
    for (const char* own : {"Ana", "Player", "Ana 5"})
        EXPECT_EQ(names(own), QStringList(own)) << own;
}

TEST_F(TeamApplying, NotesAndGoalsThatOnlyTheProjectHasAreTold)
{
    const struct
    {
        const char* what;
        QString notes, savedNotes, otherNotes; ///< here, in the team that is loaded, and in another saved one
        int goals;
        const char* loaded;
        bool isLost;
    } cases[] = {
        {"the same", "fast", "fast", "", 2, "ABC", false},
        {"no others", "fast", "", "", 2, "ABC", false},
        {"older ones", "fast", "slow", "", 0, "ABC", true},
        {"in another team, too", "fast", "slow", "fast", 0, "ABC", false},
        {"nothing here", "", "slow", "", 0, "ABC", false},
        {"of one who leaves", "fast", "", "", 0, "BC", true},
        {"of one who leaves, known elsewhere", "fast", "", "fast", 0, "BC", false},
        {"goals of one who leaves", "", "", "", 1, "BC", true},
        {"nothing of one who leaves", "", "", "", 0, "BC", false},
    };
    const auto other = StoredTeamsManager::AddCopyOfTeamModel(*Saved("ABC"), "Other");
    for (const auto& test : cases) {
        Home()->m_PlayerModelList[0]->m_Notes = test.notes;
        Player(*Board(1), 0)->badges = {.goalCount = test.goals};
        other->m_PlayerModelList[0]->m_Notes = test.otherNotes;
        const auto saved = Saved(test.loaded);
        if (saved->m_PlayerModelList.size() == 3)
            saved->m_PlayerModelList[0]->m_Notes = test.savedNotes;
        EXPECT_EQ(StoredTeamsManager::KnownOnlyIn(*Home(), *saved), test.isLost ? QStringList("A") : QStringList())
            << test.what;
    }
}

TEST_F(TeamApplying, MeasuresThatOnlyTheProjectHasAreTold)
{
    const auto saved = Saved("ABC");
    for (const auto measure : {&PlayerModel::m_Age, &PlayerModel::m_Weight, &PlayerModel::m_Height}) {
        PlayerModel& own = *Home()->m_PlayerModelList[0];
        PlayerModel& other = *saved->m_PlayerModelList[0];
        own.*measure = "60";
        EXPECT_EQ(StoredTeamsManager::KnownOnlyIn(*Home(), *saved), QStringList()) << "he keeps it";
        other.*measure = "62";
        EXPECT_EQ(StoredTeamsManager::KnownOnlyIn(*Home(), *saved), QStringList("A"));
        own.*measure = "";
        EXPECT_EQ(StoredTeamsManager::KnownOnlyIn(*Home(), *saved), QStringList());
    }
}

TEST_F(TeamApplying, TakesAllLooksButTheKindOf3dPlayers)
{
    Home()->Set3dModel(TeamModel::PLAYER_3D_MODEL::KID_MALE);
    const auto saved = Saved("ABC");
    Picture logo(4, 4);
    logo.SetPixel(1, 1, Color::White());
    saved->m_TeamLogoImageBin = logo.ToPng();
    saved->m_TeamSorting = TeamModel::SORTING::number;
    Home()->use2dColorsIn3d = false;
    StoredTeamsManager::ApplyTeamModelToCurrentTeamModel(Home(), saved, true);
    EXPECT_EQ(Home()->m_TeamName, "Saved");
    EXPECT_EQ(Home()->m_JerseyStyle, TeamModel::JERSEY_STYLE::CHESS);
    EXPECT_EQ(Home()->m_Appearance, TeamModel::APPEARANCE::Name);
    EXPECT_EQ(Home()->m_3dModel(), TeamModel::PLAYER_3D_MODEL::KID_MALE);
    EXPECT_EQ(Home()->m_TeamSorting, TeamModel::SORTING::number);
    EXPECT_TRUE(Home()->use2dColorsIn3d);
    const auto copy = TeamModel::CopyOf(*Home(), true, false, true);
    EXPECT_EQ(copy->GetTeamLogoSprite().picture->Bytes(), logo.Bytes()) << "the next copy wears the old one";
}

} // namespace
