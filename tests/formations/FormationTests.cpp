#include "board/AnimatedBoardView.h"
#include "board/CurrentAnimation.h"
#include "formations/FormationModel.h"
#include "formations/QuickFormationController.h"
#include "input/InputFixture.h"
#include "scene2d/BallGameObject.h"
#include "scene2d/PlayerGameObject.h"
#include "scene2d/field/FieldLines.h"
#include "shell/Sports.h"
#include "shell/UserSettings.h"

namespace {

using LineupEnum = PlayerModel::LineupEnum;
using SPORTID = Sports::SPORTID;

/// What a player of the first team is: playing position and lineup.
using Entry = std::pair<int, LineupEnum>;
constexpr LineupEnum STARTER = LineupEnum::STARTER;
constexpr LineupEnum SUBS = LineupEnum::SUBS;
constexpr LineupEnum NONE = LineupEnum::NONE;

class TakingUpAFormation : public BoardSceneFixture
{
protected:
    ~TakingUpAFormation() override { Sports::m_CurrentSport = SPORTID::SOCCER; }

    /// Who stands on each spot afterwards, by his place in the team; -1: no one.
    std::vector<int> Apply(const std::vector<Entry>& entries, const std::vector<int>& spots,
                           const std::vector<int>& playing)
    {
        auto& players = board->m_TeamView1.m_PlayerViewList;
        players.assign(all.begin(), all.begin() + long(entries.size()));
        for (size_t i = 0; i < entries.size(); ++i) {
            std::tie(players[i]->Player()->m_Position, players[i]->Player()->m_Lineup) = entries[i];
            players[i]->DropPlayerOutOfField(true);
        }
        for (const int player : playing)
            players[size_t(player)]->SetNormPosition({0.5f, 0.9f}, true);
        FormationModel formation;
        for (size_t i = 0; i < spots.size(); ++i)
            formation.spots.push_back({{0.1f + 0.2f * float(i), 0.3f}, spots[i]});
        BoardManager::ApplyFormationToTeam(formation, true);

        std::vector<int> chosen;
        for (const FormationModel::Spot& spot : formation.spots) {
            const auto stands = std::ranges::find_if(players, [&spot](const auto& player) {
                return player->m_InField && Vector2::Distance(player->NormPosition(), spot.place) < 1e-4f;
            });
            chosen.push_back(stands == players.end() ? -1 : int(stands - players.begin()));
        }
        return chosen;
    }

    /// Pixels of a color in the first formation's picture.
    static int CountInPicture(Color color)
    {
        auto* popUp = PopUpController::Get<QuickFormationController>();
        popUp->OpenPopUp(true);
        const auto picture = popUp->property("pictures").toList().at(0).value<QImage>();
        int count = 0;
        for (int y = 0; y < picture.height(); ++y)
            for (int x = 0; x < picture.width(); ++x)
                count += picture.pixel(x, y) == color.ToQt().rgb();
        return count;
    }

private:
    const std::vector<std::shared_ptr<PlayerView>> all = board->m_TeamView1.m_PlayerViewList;
};

TEST_F(TakingUpAFormation, EachSpotGetsWhoeverSuitsItBest)
{
    const struct
    {
        const char* what;
        std::vector<Entry> players;
        std::vector<int> spots;
        std::vector<int> chosen;
        SPORTID sport = SPORTID::SOCCER;
        std::vector<int> playing = {}; ///< before it
    } cases[] = {
        {"the position counts first", {{5, STARTER}, {1, STARTER}, {0, STARTER}}, {0, 1, 5}, {2, 1, 0}},
        {"then the next one, then any starter", {{2, STARTER}, {5, STARTER}, {9, STARTER}}, {1, 4, 3}, {0, 2, 1}},
        {"a starter before a substitute", {{1, SUBS}, {5, STARTER}}, {1}, {1}},
        {"a substitute before the others", {{1, NONE}, {1, SUBS}}, {1}, {1}},
        {"only goalkeepers play in goal", {{1, STARTER}, {0, SUBS}, {0, STARTER}}, {0, 2, 3}, {2, 0, -1}},
        {"no position: wherever someone is missing", {{-1, NONE}, {-1, NONE}, {5, NONE}}, {0, 1, 5}, {0, 1, 2}},
        {"the coach never plays", {{10, STARTER}, {10, SUBS}, {9, SUBS}}, {9, 5}, {2, -1}},
        {"rugby: any position helps out", {{12, STARTER}, {0, STARTER}}, {0, 1}, {1, 0}, SPORTID::RUGBY},
        {"basketball has no goalkeeper", {{0, STARTER}, {0, STARTER}}, {0, 4}, {0, 1}, SPORTID::BASKETBALL},
        {"the third center back stays back", {{8, STARTER}, {1, STARTER}}, {3, 3}, {1, 0}},
        {"futsal: a pivot by either name", {{7, STARTER}, {4, STARTER}}, {2, 3}, {1, 0}, SPORTID::FUTSAL},
        {"society: the forward leads", {{8, STARTER}, {5, STARTER}}, {2, 4}, {0, 1}, SPORTID::SOCIETY_SOCCER},
        {"society: he plays before the midfielder",
         {{3, STARTER}, {4, STARTER}, {5, STARTER}},
         {1, 3, 4},
         {1, 0, 2},
         SPORTID::SOCIETY_SOCCER},
        {"whoever came on stays on", {{5, STARTER}, {4, SUBS}, {1, STARTER}}, {1, 5}, {2, 1}, SPORTID::SOCCER, {1, 2}},
        {"others fill the gaps", {{5, STARTER}, {0, STARTER}, {1, SUBS}}, {0, 1, 5}, {1, 2, 0}, SPORTID::SOCCER, {2}},
        {"the goal waits for a goalkeeper", {{-1, STARTER}, {0, SUBS}}, {0, 1}, {1, 0}, SPORTID::SOCCER, {0}},
        {"unless all who play would stay", {{-1, STARTER}, {0, STARTER}}, {0}, {0}, SPORTID::SOCCER, {0}},
    };
    for (const auto& test : cases) {
        Sports::m_CurrentSport = test.sport;
        EXPECT_EQ(Apply(test.players, test.spots, test.playing), test.chosen) << test.what;
    }
}

/// Also where the board shows no more than half a field.
TEST_F(TakingUpAFormation, ItsPictureShowsEveryone)
{
    const auto colored = [this](FieldModel::FieldTexture drawing) {
        board->m_FieldModel.currentTexture = drawing;
        return CountInPicture(OpenProject::m_CurrentTeam1Model->m_Color1);
    };
    const int all = colored(FieldModel::FieldTexture::FULL_PITCH);
    EXPECT_GT(all, 1000);
    EXPECT_NEAR(colored(FieldModel::FieldTexture::X1), all, 0.02 * all);
}

TEST_F(TakingUpAFormation, ItsPictureHasTheColorThatTheTokensHaveMostOf)
{
    using JERSEY_STYLE = TeamModel::JERSEY_STYLE;
    TeamModel& team = *OpenProject::m_CurrentTeam1Model;
    const Color pattern = team.m_Color1 = {1, 0, 0};
    const Color cloth = team.m_Color3 = {1, 1, 0};
    for (const auto& [style, color] : {std::pair{JERSEY_STYLE::PLAIN, cloth},
                                       {JERSEY_STYLE::VSTRIPED, pattern},
                                       {JERSEY_STYLE::SPFC, cloth},
                                       {JERSEY_STYLE::AJAX, pattern}}) {
        team.m_JerseyStyle = style;
        EXPECT_GT(CountInPicture(color), 1000) << int(style);
        EXPECT_EQ(CountInPicture(Color::Black()) > 1000, color == cloth) << "a dark rim round bright ones";
    }
}

/// As in a club's list, which has everyone by name.
TEST_F(TakingUpAFormation, TheListsOrderDoesNotCount)
{
    const auto& players = board->m_TeamView1.m_PlayerViewList;
    const char* const numbers[] = {"9", "1", "5"};
    for (size_t i = 0; i < 3; ++i)
        players[i]->Player()->m_Number = numbers[i];
    EXPECT_EQ(Apply({{-1, NONE}, {-1, NONE}, {-1, NONE}}, {0, 1, 5}, {}), (std::vector{1, 2, 0}));
}

TEST_F(TakingUpAFormation, NoOneComesFromTheBenchBecauseTokensShowPositions)
{
    Sports::m_CurrentSport = SPORTID::BASKETBALL;
    board->m_TeamView1.m_TeamModel->m_Appearance = TeamModel::APPEARANCE::Position;
    EXPECT_EQ(Apply({{0, SUBS}, {3, STARTER}}, {0}, {}), std::vector{1});
}

/// Their positions are in no formation: they were added to the list after the forwards.
TEST_F(TakingUpAFormation, BacksWingersAndMidfieldersPlayWhereTheyBelong)
{
    const struct
    {
        int position;
        Vector2 from, to; ///< where he may stand in a 4-3-3
    } squad[] = {
        {9, {0.35f, 0.7f}, {0.45f, 1}},    {8, {0.25f, 0.25f}, {0.35f, 0.75f}}, {7, {0.1f, 0}, {0.25f, 0.3f}},
        {6, {0.1f, 0.7f}, {0.25f, 1}},     {0, {0, 0.4f}, {0.1f, 0.6f}},        {1, {0.1f, 0.3f}, {0.25f, 0.7f}},
        {1, {0.1f, 0.3f}, {0.25f, 0.7f}},  {3, {0.2f, 0.4f}, {0.3f, 0.6f}},     {8, {0.25f, 0.25f}, {0.35f, 0.75f}},
        {5, {0.35f, 0.4f}, {0.45f, 0.6f}}, {9, {0.35f, 0}, {0.45f, 0.3f}}};
    const auto& players = board->m_TeamView1.m_PlayerViewList;
    for (size_t i = 0; i < players.size(); ++i) {
        players[i]->Player()->m_Lineup = i < std::size(squad) ? STARTER : SUBS;
        players[i]->Player()->m_Position = i < std::size(squad) ? squad[i].position : 2;
    }
    const auto& formations = FormationModel::formationList();
    const auto formation = std::ranges::find(formations, QStringLiteral("4-3-3"), &FormationModel::formationName);
    ASSERT_NE(formation, formations.end());
    BoardManager::ApplyFormationToTeam(*formation, true);
    for (size_t i = 0; i < std::size(squad); ++i) {
        const Vector2 place = players[i]->NormPosition();
        EXPECT_TRUE(players[i]->m_InField && place.x > squad[i].from.x && place.x < squad[i].to.x &&
                    place.y > squad[i].from.y && place.y < squad[i].to.y)
            << "position " << squad[i].position << " at " << place.x << ", " << place.y;
    }
}

TEST_F(TakingUpAFormation, NoOneComesBackWhoWasSentOffOrHurt)
{
    const auto& players = board->m_TeamView1.m_PlayerViewList;
    players[0]->badges.redCardCount = 1;
    players[1]->badges.isHurt = true;
    players[3]->badges.yellowCardCount = 2;
    const std::vector<Entry> team = {{1, STARTER}, {1, STARTER}, {5, SUBS}, {1, STARTER}};
    EXPECT_EQ(Apply(team, {1, 2, 3}, {}), (std::vector{2, -1, -1}));
    EXPECT_EQ(Apply(team, {1, 2, 3}, {0}), (std::vector{0, 2, -1})) << "still plays on the coach's board";
}

TEST_F(TakingUpAFormation, TheOthersLeaveAndTheSecondTeamPlaysTheOtherWay)
{
    auto& away = board->m_TeamView2.m_PlayerViewList;
    away[7]->SetNormPosition({0.5f, 0.5f}, true);
    OpenProject::SetEdited(false);
    BoardManager::ApplyFormationToTeam({{}, {{{0.2f, 0.3f}, 0}}}, false);
    EXPECT_FALSE(away[7]->m_InField);
    ASSERT_TRUE(away[0]->m_InField);
    EXPECT_NEAR(away[0]->NormPosition().x, 0.8f, 1e-5f);
    EXPECT_NEAR(away[0]->NormPosition().y, 0.7f, 1e-5f);
    EXPECT_TRUE(OpenProject::m_CurrentFileEdited);
}

class FormationsOf : public BoardSceneFixture, public testing::WithParamInterface<int>
{
protected:
    ~FormationsOf() override { Sports::m_CurrentSport = SPORTID::SOCCER; }

    const float token = PlayerGameObject::COLLIDER_ROUND_SIZE.y / FieldArea::m_ColliderWidth;
    const float shape = FieldArea::m_ColliderHeight / FieldArea::m_ColliderWidth;

    bool Covers(Vector2 a, Vector2 b) const { return std::hypot(a.x - b.x, (a.y - b.y) * shape) < token; }
};

TEST_P(FormationsOf, FillTheFieldAndCoverNoOne)
{
    const auto sport = static_cast<SPORTID>(GetParam());
    Sports::m_CurrentSport = sport;
    const std::vector<FormationModel>& formations = FormationModel::formationList();
    EXPECT_GE(formations.size(), sport == SPORTID::SOCCER ? 6u : 2u);
    for (const FormationModel& formation : formations) {
        EXPECT_EQ(formation.spots.size(), size_t(Sports::PlayersOnField())) << formation.formationName.toStdString();
        for (const FormationModel& opponent : formations)
            for (size_t i = 0; i < formation.spots.size(); ++i) {
                const Vector2 place = formation.spots[i].place;
                EXPECT_TRUE(sport != SPORTID::SOCCER || place.x + token / 2 < 0.5f) << "not in its own half";
                for (size_t j = 0; j < opponent.spots.size(); ++j) {
                    EXPECT_FALSE(i < j && &formation == &opponent && Covers(place, opponent.spots[j].place))
                        << formation.formationName.toStdString() << ": " << i << " and " << j;
                    EXPECT_FALSE(Covers(place, FormationModel::PlaceOf(opponent.spots[j], false)))
                        << formation.formationName.toStdString() << " against " << opponent.formationName.toStdString();
                }
            }
    }
}

TEST_P(FormationsOf, StandInSightOnHalfAField)
{
    Sports::m_CurrentSport = static_cast<SPORTID>(GetParam());
    for (const FormationModel& formation : FormationModel::formationList())
        for (const int half : {1, 3})
            for (const bool isHome : {true, false}) {
                board->m_Camera.cameraIndex = half;
                BoardManager::ApplyFormationToTeam(formation, isHome);
                int seen = 0, all = 0;
                for (const auto& player : board->TeamViewOf(isHome).m_PlayerViewList) {
                    all += player->m_InField;
                    seen += player->m_InField && (player->NormPosition().x < 0.5f) == (half == 1);
                    player->DropPlayerOutOfField(true); // or the others would make room for them
                }
                EXPECT_GE(seen, all - 1) << formation.formationName.toStdString() << " in half " << half;
            }
}

/// There is room for both teams on half a field, on a third and round a box, too.
TEST_P(FormationsOf, StandOnThePartOfAFieldThatIsDrawn)
{
    Sports::m_CurrentSport = static_cast<SPORTID>(GetParam());
    using enum FieldModel::FieldTexture;
    for (const FieldModel::FieldTexture drawing : {X1, X2, X3})
        for (const FormationModel& formation : FormationModel::formationList()) {
            board->m_FieldModel.currentTexture = drawing;
            std::vector<Vector2> places;
            for (const bool isHome : {true, false}) {
                BoardManager::ApplyFormationToTeam(formation, isHome);
                for (const auto& player : board->TeamViewOf(isHome).m_PlayerViewList)
                    if (player->m_InField)
                        places.push_back(player->NormPosition());
            }
            const Vector2 field = FieldLines::ShareOfArea(drawing);
            for (size_t i = 0; i < places.size(); ++i) {
                EXPECT_TRUE(std::fabs(places[i].x - 0.5f) < field.x / 2 && std::fabs(places[i].y - 0.5f) < field.y / 2)
                    << formation.formationName.toStdString() << " on " << int(drawing) << ": " << i << " at "
                    << places[i].x << ", " << places[i].y;
                for (size_t j = 0; j < i; ++j)
                    EXPECT_FALSE(Covers(places[i], places[j]))
                        << formation.formationName.toStdString() << " on " << int(drawing) << ": " << i << " and " << j;
            }
            for (const bool isHome : {true, false})
                for (const auto& player : board->TeamViewOf(isHome).m_PlayerViewList)
                    player->DropPlayerOutOfField(true);
        }
}

INSTANTIATE_TEST_SUITE_P(EverySport, FormationsOf, testing::Range(0, static_cast<int>(SPORTID::NUM_OF_SPORTS)));

/// The first team stands on an animated board, its second player with a ball and a run.
class MovingTeam : public InputFixture
{
protected:
    MovingTeam()
    {
        UserSettings::defineBallPossession = true;
        animation = std::make_shared<AnimatedBoardView>(team1, team2);
        OpenProject::m_CurrentBoardView = animation;
        CurrentAnimation::AnimatedBoardSelected(animation);
        BoardManager::ShowGameObjects(animation);
        runner = animation->m_TeamView1.m_PlayerViewList[1];
        runner->SetNormPosition({0.3f, 0.5f}, true);
        item = animation->m_TrainningItems.AddNewItem(std::make_shared<ObjectModel>(ObjectModel::OBJECT_TYPE::BALL));
        item->SetNormPosition({0.3f, 0.5f}, true);
        PlayerGameObject::Of(*runner)->SetPossessedBall(dynamic_cast<BallGameObject*>(ObjectGameObject::Of(*item)));
        animation->AddNewFrame();
        animation->SelectFrame(1);
        runner->SetNormPosition({0.8f, 0.5f}, true);
        animation->SelectFrame(0);
    }
    ~MovingTeam() override { UserSettings::defineBallPossession = false; }

    std::shared_ptr<AnimatedBoardView> animation;
    std::shared_ptr<PlayerView> runner;
    std::shared_ptr<ItemView> item;
};

TEST_F(MovingTeam, KeepsItsBallAndLaterRuns)
{
    BoardManager::ApplyFormationToTeam({{}, {{{0.2f, 0.3f}, runner->Player()->m_Position}}}, true);
    EXPECT_EQ(runner->NormPosition(), (Vector2{0.2f, 0.3f}));
    EXPECT_EQ(item->NormPosition(), runner->NormPosition());
    EXPECT_EQ(PlayerGameObject::Of(*runner)->GetPossessedBallGuid(), item->m_ObjectModel->m_UniqueId);
    EXPECT_TRUE(runner->m_FrameList[0]->Moves());
    animation->SelectFrame(1);
    EXPECT_NEAR(PlayerGameObject::Of(*runner)->Object()->Position().x,
                FieldArea::m_ColliderX + 0.8f * FieldArea::m_ColliderWidth, 1e-3f);
}

TEST_F(MovingTeam, ABallStaysWhenItsPlayerLeaves)
{
    BoardManager::ApplyFormationToTeam({{}, {{{0.2f, 0.3f}, 0}}}, true);
    EXPECT_FALSE(runner->m_InField);
    EXPECT_TRUE(item->m_InField);
    EXPECT_EQ(item->NormPosition(), (Vector2{0.3f, 0.5f}));
    animation->SelectFrame(1);
    EXPECT_TRUE(item->m_InField);
}

} // namespace
