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

    static const std::shared_ptr<TeamModel>& Home() { return BoardManager::m_CurrentTeam1Model; }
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
        {"XAYBZ", "A B X Z Y"},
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
        for (const auto* boards : {&BoardManager::m_BoardViewList, &BoardManager::m_AnimationBoardViewList})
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
    EXPECT_EQ(Names(), "X Y Z Player 4 Player 5");
    EXPECT_EQ(Ids(), (std::vector{before[0], before[1], before[2], before[4], before[5]}));
    EXPECT_EQ(Home()->m_PlayerModelList[3]->m_Number, "4");
    EXPECT_TRUE(Player(*Board(1), 3)->m_InField);
    EXPECT_TRUE(BoardManager::m_AnimationBoardViewList[1]->m_TeamView1.m_PlayerViewList[4]->m_AddedToAnimation);
    EXPECT_TRUE(BoardManager::m_CurrentFileEdited);
}

TEST_F(TeamApplying, TakesAllLooksButTheKindOf3dPlayers)
{
    Home()->Set3dModel(TeamModel::PLAYER_3D_MODEL::KID_MALE);
    const auto saved = Saved("ABC");
    Picture logo(4, 4);
    logo.SetPixel(1, 1, Color::White());
    saved->m_TeamLogoImageBin = logo.ToPng();
    StoredTeamsManager::ApplyTeamModelToCurrentTeamModel(Home(), saved, true);
    EXPECT_EQ(Home()->m_TeamName, "Saved");
    EXPECT_EQ(Home()->m_JerseyStyle, TeamModel::JERSEY_STYLE::CHESS);
    EXPECT_EQ(Home()->m_Appearance, TeamModel::APPEARANCE::Name);
    EXPECT_EQ(Home()->m_3dModel(), TeamModel::PLAYER_3D_MODEL::KID_MALE);
    const auto copy = TeamModel::CopyOf(*Home(), true, false, true);
    EXPECT_EQ(copy->GetTeamLogoSprite().picture->Bytes(), logo.Bytes()) << "the next copy wears the old one";
}

} // namespace
