#include "board/AnimatedBoardView.h"
#include "board/CurrentAnimation.h"
#include "board/FieldArea.h"
#include "board/OpenProject.h"
#include "board/ink/InkDefines.h"
#include "shell/Sports.h"
#include "shell/UserSettings.h"

#include <QScopedValueRollback>

#include <gtest/gtest.h>

namespace {

using enum BodyOrientation;
using OBJECT_TYPE = ObjectModel::OBJECT_TYPE;

/// An animated board of three key frames on a field of 20 by 10 units.
class AnimatedObjectTests : public testing::Test
{
protected:
    AnimatedObjectTests()
    {
        FieldArea::m_InkBounds = FieldArea::m_DrawingInkBounds = {{0, 0, 0}, {10, 5, 0}};
        OpenProject::m_CurrentBoardView = board;
        board->SetNumberOfFramesFromFile(3);
        board->OnSelected();
        board->SetCurrentFrame(0);
    }
    ~AnimatedObjectTests() override { OpenProject::m_CurrentBoardView.reset(); }

    /// Stands at these places, with a straight path wherever two differ.
    AnimatedObjectView& Put(AnimatedObjectView& view, const std::vector<Vector3>& places)
    {
        for (const Vector3 place : places)
            view.AddFrameFromFile(place, 0, true, nullptr, *board);
        for (size_t i = 1; i < places.size(); ++i)
            if (!(places[i - 1] == places[i]))
                view.m_FrameList[i - 1]->m_AnimationStroke = board->m_Ink->CreateStroke(
                    FieldArea::InkRectangle().GetPointsInStrokeSpace({places[i - 1], places[i]}));
        return view;
    }
    PlayerView& Player(int index, bool firstTeam = true) const
    {
        return *board->TeamViewOf(firstTeam).m_PlayerViewList.at(index);
    }
    AnimatedObjectView& Add(OBJECT_TYPE type, const std::vector<Vector3>& places)
    {
        return Put(*board->m_TrainningItems.AddNewItem(std::make_shared<ObjectModel>(type)), places);
    }

    std::shared_ptr<AnimatedBoardView> board =
        std::make_shared<AnimatedBoardView>(OpenProject::m_CurrentTeam1Model = TeamModel::GenerateDummyTeam(true),
                                            OpenProject::m_CurrentTeam2Model = TeamModel::GenerateDummyTeam(false));
};

TEST_F(AnimatedObjectTests, EffectsStayWithTheirKeyFrames)
{
    using Ranges = std::vector<std::pair<int, int>>;
    const Ranges ranges{{0, 0}, {1, 1}, {0, 2}, {2, 2}, {1, -1}, {2, -1}, {0, -1}};
    for (const auto& [start, end] : ranges) {
        for (Connectors* lines : {&board->m_Connectors, &board->m_VoronoiHightlights}) {
            const auto line = lines->AddNewConnector();
            line->startIndex = start;
            line->endIndex = end;
        }
        const auto light = board->m_Godfingers.AddGodfinger();
        light->startIndex = start;
        light->endIndex = end;
    }
    while (board->m_BoardFrames.size() < 3)
        board->m_BoardFrames.push_back(std::make_shared<AnimatedBoardFrameModel>());
    const auto expect = [this](const Ranges& expected) {
        const auto found = [](const auto& effects) {
            Ranges found;
            for (const auto& effect : effects)
                found.emplace_back(effect->startIndex, effect->endIndex);
            return found;
        };
        EXPECT_EQ(found(board->m_Connectors.connectors), expected);
        EXPECT_EQ(found(board->m_VoronoiHightlights.connectors), expected);
        EXPECT_EQ(found(board->m_Godfingers.godfingerList), expected);
    };
    board->AddNewFrame(1);
    expect({{0, 0}, {1, 2}, {0, 3}, {3, 3}, {1, -1}, {3, -1}, {0, -1}});
    board->DeleteFrame(1);
    expect(ranges);
    board->AddNewFrame(0);
    expect({{0, 1}, {2, 2}, {0, 3}, {3, 3}, {2, -1}, {3, -1}, {0, -1}});
    board->DeleteFrame(0);
    expect(ranges);
    board->DeleteFrame(2);
    expect({{0, 0}, {1, 1}, {0, 1}, {1, -1}, {2, -1}, {0, -1}}); // one waits for the next key frame
    board->DeleteFrame(0);
    expect({{0, 0}, {0, 0}, {0, -1}, {1, -1}, {0, -1}});
}

/// A run or a pass that a hand drew, with a pen that changes afterwards.
TEST_F(AnimatedObjectTests, KeepDrawnPathsWhateverHappensRoundThem)
{
    const Color red{1, 0, 0, 1}, blue{0, 0, 1, 1};
    AnimatedBoardView::Pen pen;
    const Subscription subscription = AnimatedBoardView::PenWanted.Subscribe([&pen](auto& asked) { asked = pen; });
    const std::vector<Vector3> straight{{0, 0}, {4, 0}}, curve{{0, 0}, {2, 2}, {4, 0}};
    using Decorations = StrokeFinishing::Decorations;
    const struct
    {
        const char* what;
        OBJECT_TYPE type;
        std::vector<Vector3> places;
        Decorations decorations;
        QUuid mark;
    } cases[] = {
        {"a curved run", OBJECT_TYPE::PLAYER, curve, {}, {}},
        {"a straight one", OBJECT_TYPE::PLAYER, straight, {}, {}},
        {"a wavy one", OBJECT_TYPE::PLAYER, straight, {.Sine = true}, InkDefines::STROKE_SINE},
        {"a screen", OBJECT_TYPE::PLAYER, straight, {.Screen = true}, InkDefines::STROKE_SCREEN},
        {"a double pass", OBJECT_TYPE::BALL, curve, {.DoubleLine = true}, InkDefines::DOUBLE_LINE},
        {"a coach's way", OBJECT_TYPE::COACH_BLACK, curve, {}, {}},
        {"a text's", OBJECT_TYPE::TEXT, curve, {}, {}},
    };
    const InkSpace space = FieldArea::InkRectangle();
    while (board->m_BoardFrames.size() < 3)
        board->m_BoardFrames.push_back(std::make_shared<AnimatedBoardFrameModel>());
    for (const auto& test : cases) {
        SCOPED_TRACE(test.what);
        const std::vector<Vector3> standing(3, Vector3());
        AnimatedObjectView& object =
            test.type == OBJECT_TYPE::PLAYER ? Put(Player(int(&test - cases)), standing)
            : test.type == OBJECT_TYPE::TEXT
                ? Put(*board->m_TextObjects.AddNewText(std::make_shared<ObjectModel>(test.type)), standing)
                : Add(test.type, standing);
        object.m_NotMovable = false;
        pen = {.Attributes = {.m_Color = red}, .Decorations = test.decorations};
        const auto line = board->m_Ink->CreateStroke(space.GetPointsInStrokeSpace(test.places));
        line->DrawingAttributes = pen.Attributes;
        board->SetCurrentFrame(0);
        ASSERT_TRUE(object.OnStrokeStartedOver(line));
        object.m_FrameList[0]->m_IsFlying = true;
        object.m_FrameList[0]->m_3DAnimationAction = AnimationAction::ACTION_TYPE(1);
        pen = {.Attributes = {.m_Color = blue}, .Decorations = {}};
        const auto expect = [&](int frame, Vector3 start, Vector3 end, const char* after) {
            SCOPED_TRACE(after);
            const AnimatedPlayerFrameModel& move = *object.m_FrameList[size_t(frame)];
            ASSERT_TRUE(move.Moves());
            const std::vector<Vector3> places = space.GetPointsInWorldSpace(move.m_AnimationStroke->m_Points);
            ASSERT_EQ(places.size(), test.places.size());
            EXPECT_NEAR(Vector2::Distance(places.front().XY(), start.XY()), 0, 1e-3);
            EXPECT_NEAR(Vector2::Distance(places.back().XY(), end.XY()), 0, 1e-3);
            EXPECT_EQ(places.size() == 3, places[1].y > 1);
            EXPECT_EQ(move.m_AnimationStroke->DrawingAttributes->m_Color, red);
            EXPECT_TRUE(test.mark.isNull() || move.m_AnimationStroke->ExtendedProperties.DoesPropertyExist(test.mark));
            EXPECT_TRUE(move.m_UserInkPath);
            EXPECT_TRUE(move.m_IsFlying);
            EXPECT_EQ(move.m_3DAnimationAction, AnimationAction::ACTION_TYPE(1));
        };
        for (const auto& [added, deleted] : {std::pair(0, 0), {0, 1}, {1, 1}, {1, 2}}) {
            board->AddNewFrame(added);
            expect(added == 0 ? 1 : 0, {0, 0}, {4, 0}, "+");
            board->DeleteFrame(deleted);
            expect(0, {0, 0}, {4, 0}, "the bin");
        }
        board->SetCurrentFrame(0);
        object.DropPlayerInField(true, 0.1f, 0, true);
        expect(0, {0.1f, 0}, {4, 0}, "a press that slips");
        board->SetCurrentFrame(1);
        object.DropPlayerInField(true, 4.5f, 0.1f, true);
        object.m_FrameList[0]->m_IsFlying = true; // where nothing can fly, or the coach was asked
        expect(0, {0.1f, 0}, {4.5f, 0.1f}, "another end");

        board->SetCurrentFrame(0);
        board->DeleteStroke(object.m_FrameList[0]->m_AnimationStroke);
        EXPECT_FALSE(object.m_FrameList[0]->m_UserInkPath) << "erased";
        object.DropPlayerOutOfField(true);
    }
    EXPECT_TRUE(board->m_Ink->Strokes.empty());
}

/// Nobody drew it: it follows from where he stands, and took the pen of its time.
TEST_F(AnimatedObjectTests, KeepThePenOfTheirStraightRuns)
{
    const DrawingAttributes red{.m_Color = Color(1, 0, 0), .Width = 7}, blue{.m_Color = Color(0, 0, 1), .Width = 3};
    AnimatedBoardView::Pen pen{.Attributes = red, .Decorations = {}};
    const Subscription subscription = AnimatedBoardView::PenWanted.Subscribe([&pen](auto& asked) { asked = pen; });
    while (board->m_BoardFrames.size() < 3)
        board->m_BoardFrames.push_back(std::make_shared<AnimatedBoardFrameModel>());
    AnimatedObjectView& runner = Put(Player(0), std::vector<Vector3>(3));
    const auto move = [&](int frame, float x) {
        board->SetCurrentFrame(frame);
        runner.DropPlayerInField(true, x, 0, true);
    };
    const auto expect = [&runner](int frame, const DrawingAttributes& pen, const char* after) {
        const AnimatedPlayerFrameModel& run = *runner.m_FrameList.at(size_t(frame));
        ASSERT_TRUE(run.Moves()) << after;
        EXPECT_EQ(run.m_AnimationStroke->DrawingAttributes->m_Color, pen.m_Color) << after;
        EXPECT_EQ(run.m_AnimationStroke->DrawingAttributes->Width, pen.Width) << after;
    };
    move(1, 4);
    expect(0, red, "new");
    pen.Attributes = blue;
    move(1, 5);
    expect(0, red, "another end");
    move(0, 1);
    expect(0, red, "another start");
    move(2, 8);
    expect(1, blue, "a new one takes the pen of now");
    expect(0, red, "whatever comes after it");
    board->DeleteFrame(1);
    expect(0, red, "one in place of two");
    board->DeleteFrame(1);
    EXPECT_FALSE(runner.m_FrameList[0]->Moves()) << "there is nowhere to go";
}

TEST_F(AnimatedObjectTests, FaceWhereTheyGoOrAsTheirSideDoes)
{
    PlayerView& runner = Player(0);
    Put(runner, {{0, 0}, {3, 0}, {3, 2}});
    EXPECT_EQ(runner.GetBodyRotationForFrame(0), Numbers::NONE) << "not asked for";
    runner.m_ShowPlayerBodyOrientation = true;
    EXPECT_NEAR(runner.GetPathAngleForFrame(0), 0, 1e-4);
    EXPECT_NEAR(runner.GetPathAngleForFrame(1), -90, 1e-4);
    EXPECT_NEAR(runner.GetPathAngleForFrame(2), -90, 1e-4) << "as he arrived";
    EXPECT_EQ(runner.GetBodyRotationForFrame(3), Numbers::NONE);
    for (const auto& [orientation, angle] :
         {std::pair(Front, 0), {Back, 180}, {RightFoot, -90}, {LeftFoot, 90}, {FreeAngle, 0}}) {
        runner.m_FrameList[0]->m_BodyOrientation = orientation;
        EXPECT_NEAR(runner.GetBodyRotationForFrame(0), angle, 1e-4);
    }

    for (const bool first : {true, false}) {
        PlayerView& standing = Player(1, first);
        Put(standing, {{0, 0}, {0, 0}, {0, 0}});
        standing.m_ShowPlayerBodyOrientation = true;
        EXPECT_EQ(standing.GetBodyRotationForFrame(0), first ? 0 : 180);
        standing.m_FrameList[0]->m_Angle = standing.GetDefaultPlayerAngle(false);
        standing.MirrorHorizontally(*board);
        EXPECT_EQ(standing.GetBodyRotationForFrame(0), first ? 180 : 0) << "and so does his mirrored side";
        standing.MirrorHorizontally(*board);
        standing.m_FrameList[0]->m_BodyOrientation = FreeAngle;
        standing.m_FrameList[0]->m_Angle = 30;
        EXPECT_EQ(standing.GetBodyRotationForFrame(0), -60);
        standing.ResetBodyOrientatinCurrentForCurrentFrame(true);
        EXPECT_EQ(standing.m_FrameList[0]->m_Angle, first ? 90 : 270);
    }
}

TEST_F(AnimatedObjectTests, TurnTheMarkerWhenThePathOfTheShownKeyFrameChanges)
{
    PlayerView& runner = Player(0);
    Put(runner, {{0, 0}, {3, 0}, {3, 0}});
    runner.m_ShowPlayerBodyOrientation = true;
    std::vector<float> told;
    const Subscription subscription = AnimatedObjectView::BodyTurned.Subscribe(
        [&told](AnimatedObjectView&, float angle) { told.push_back(std::round(angle)); });
    runner.m_FrameList[0]->m_AnimationStroke->SetPoint(1, {0.5f, 1});
    EXPECT_NEAR(runner.GetPathAngleForFrame(0), 90, 1e-4) << "whoever asks";
    board->SetCurrentFrame(1);
    runner.DropPlayerInField(true, 0, 3, true);
    ASSERT_FALSE(told.empty());
    EXPECT_EQ(told.back(), 0) << "he stands from there on";
    board->SetCurrentFrame(0);
    runner.RefreshCurrentBodyOrientation(false);
    EXPECT_EQ(told.back(), -90);
}

TEST_F(AnimatedObjectTests, AskWhetherABallFliesOnlyWhenNobodyCarriesIt)
{
    AnimatedObjectView& ball = Add(OBJECT_TYPE::BALL, {{0, 0}, {4, 0}, {4.1f, 0}});
    EXPECT_TRUE(ball.MayBeAerial(0));
    EXPECT_FALSE(ball.MayBeAerial(1)) << "hardly moves";
    EXPECT_FALSE(ball.MayBeAerial(2)) << "the last key frame has no move";
    EXPECT_FALSE(ball.MayBeAerial(-1));
    EXPECT_FALSE(Add(OBJECT_TYPE::TENNIS_BALL, {{0, 0}, {4, 0}}).MayBeAerial(0));

    Add(OBJECT_TYPE::CONE, {{0, 0}, {4, 0}, {4, 0}});
    Put(Player(0), {{0, 1}, {-5, 0}, {-5, 0}});
    EXPECT_TRUE(ball.MayBeAerial(0)) << "he stays behind, and a cone carries nothing";
    AnimatedObjectView& coach = Add(OBJECT_TYPE::COACH_BLACK, {{0, 0.5f}, {4, 0.5f}, {4, 0.5f}});
    EXPECT_FALSE(ball.MayBeAerial(0));
    EXPECT_EQ(ball.m_FrameList[0]->potentialyPossessedBy.lock().get(), &coach);

    Player(0).m_FrameList[0]->m_PossessedBallId = ball.m_ObjectModel->m_UniqueId;
    EXPECT_FALSE(ball.MayBeAerial(0)) << "the user's setting leaves balls free";
    const QScopedValueRollback possession(UserSettings::defineBallPossession, true);
    EXPECT_TRUE(ball.MayBeAerial(0)) << "who holds it is nearer than any other";

    OpenProject::SetEdited(false);
    board->SetCurrentFrame(1);
    ball.SetAerialCallback(true, true);
    EXPECT_TRUE(ball.m_FrameList[0]->m_IsFlying);
    EXPECT_FALSE(ball.m_FrameList[1]->m_IsFlying);
    EXPECT_TRUE(OpenProject::m_CurrentFileEdited);
}

TEST_F(AnimatedObjectTests, APassFliesByItselfOnlyWhereTheGroundEndsTheRally)
{
    for (const auto& [sport, flies] : {std::pair(Sports::SPORTID::SOCCER, false), {Sports::SPORTID::VOLLEY, true}}) {
        const QScopedValueRollback played(Sports::m_CurrentSport, sport);
        AnimatedObjectView& ball = Add(OBJECT_TYPE::BALL, {{0, 0}, {0, 0}, {0, 0}});
        board->SetCurrentFrame(1);
        ball.DropPlayerInField(true, 5, 0, true);
        EXPECT_EQ(ball.m_FrameList[0]->m_IsFlying, flies);
        ball.SetAerialCallback(false, true);
        ball.DropPlayerInField(true, 6, 1, true);
        EXPECT_FALSE(ball.m_FrameList[0]->m_IsFlying) << "the coach has said so";
        board->SetCurrentFrame(0);
        const InkSpace space = FieldArea::InkRectangle();
        ball.OnStrokeStartedOver(board->m_Ink->CreateStroke(space.GetPointsInStrokeSpace({{0, 0}, {2, 3}, {6, 1}})));
        EXPECT_FALSE(ball.m_FrameList[0]->m_IsFlying);
    }
}

TEST_F(AnimatedObjectTests, StayInTheAirWhenTheirWaitBeforeIsMoved)
{
    for (const int shown : {0, 1}) {
        AnimatedObjectView& ball = Add(OBJECT_TYPE::BALL, {{0, 0}, {0, 0}, {4, 0}});
        ball.m_FrameList[0]->m_IsFlying = ball.m_FrameList[1]->m_IsFlying = true;
        board->SetCurrentFrame(shown);
        ball.DropPlayerInField(true, 0, 3, true);
        EXPECT_TRUE(ball.m_FrameList[1]->Flies()) << shown;
        EXPECT_EQ(ball.m_FrameList[0]->Flies(), shown == 1) << "who waits doesn't fly";
    }
}

TEST_F(AnimatedObjectTests, GoWithTheOnlyKeyFrameThatHasThem)
{
    while (board->m_BoardFrames.size() < 3)
        board->m_BoardFrames.push_back(std::make_shared<AnimatedBoardFrameModel>());
    PlayerView& player = Player(0);
    AnimatedObjectView& ball = Add(OBJECT_TYPE::BALL, {{0, 0}, {0, 0}, {4, 0}});
    AnimatedObjectView& cone = Add(OBJECT_TYPE::CONE, {{1, 1}, {1, 1}, {1, 1}});
    AnimatedObjectView& text = Put(*board->m_TextObjects.AddNewText(std::make_shared<ObjectModel>(OBJECT_TYPE::TEXT)),
                                   {{2, 2}, {2, 2}, {2, 2}});
    Put(player, {{3, 3}, {3, 3}, {3, 3}});
    ball.m_FrameList[1]->m_IsFlying = true;
    for (AnimatedObjectView* late : std::initializer_list<AnimatedObjectView*>{&cone, &text, &player})
        late->m_FrameList[0]->m_InField = late->m_FrameList[1]->m_InField = false;
    board->DeleteFrame(2);
    EXPECT_FALSE(player.IsPlaced());
    EXPECT_EQ(board->m_TrainningItems.m_ObjectList.size(), 1u);
    EXPECT_TRUE(board->m_TextObjects.textList.empty());
    EXPECT_FALSE(ball.m_FrameList[1]->m_IsFlying) << "its way is gone, too";
}

TEST_F(AnimatedObjectTests, KeepTheirHolderAsLongAsHeIsThere)
{
    while (board->m_BoardFrames.size() < 3)
        board->m_BoardFrames.push_back(std::make_shared<AnimatedBoardFrameModel>());
    AnimatedObjectView& ball = Add(OBJECT_TYPE::BALL, {{0, 0}, {4, 0}, {4, 0}});
    const QUuid id = ball.m_ObjectModel->m_UniqueId;
    PlayerView& dribbler = Player(0);
    PlayerView& mate = Player(1);
    PlayerView& far = Player(2);
    Put(dribbler, {{0, 0.5f}, {4, 0.5f}, {4, 0.5f}});
    Put(mate, {{0, 3}, {0, 3}, {0, 3}});
    Put(far, {{9, 3}, {9, 3}, {5, 3}});
    const auto hold = [&](std::vector<PlayerView*> holders) {
        for (int i = 0; i < int(holders.size()); ++i) {
            board->ReleaseBall(id, i);
            if (holders[size_t(i)])
                holders[size_t(i)]->m_FrameList[size_t(i)]->m_PossessedBallId = id;
        }
    };
    const auto holders = [&] {
        std::vector<PlayerView*> holders(ball.m_FrameList.size());
        for (size_t i = 0; i < holders.size(); ++i)
            for (const auto& player : board->m_TeamView1.m_PlayerViewList)
                if (i < player->m_FrameList.size() && player->m_FrameList[i]->m_PossessedBallId == id)
                    holders[i] = player.get();
        return holders;
    };
    using Holders = std::vector<PlayerView*>;

    hold({&dribbler, &dribbler, &dribbler});
    for (const int added : {0, 1, 2}) {
        board->AddNewFrame(added);
        EXPECT_EQ(holders(), Holders(4, &dribbler)) << added;
        board->DeleteFrame(added);
    }

    // He passes where he dribbled: whoever has the ball then keeps it as long as he stays with it.
    board->SetCurrentFrame(1);
    hold({&dribbler, &mate, &dribbler});
    ball.DropPlayerInField(true, 0, 2.5f, true);
    EXPECT_EQ(holders(), (Holders{&dribbler, &mate, &mate}));
    hold({&dribbler, &far, &mate});
    ball.DropPlayerInField(true, 9, 2.5f, true);
    EXPECT_EQ(holders(), (Holders{&dribbler, &far, nullptr})) << "who runs on alone";

    // The one who has it goes elsewhere, and what nobody moves keeps its holder.
    hold({&dribbler, nullptr, &dribbler});
    dribbler.DropPlayerInField(true, 4, -3, true);
    EXPECT_EQ(holders(), (Holders{&dribbler, nullptr, nullptr}));
    hold({&dribbler, nullptr, &far});
    dribbler.DropPlayerInField(true, 4, 3, true);
    EXPECT_EQ(holders(), (Holders{&dribbler, nullptr, &far}));

    // A pass that is erased was never received.
    ball.m_FrameList[2]->m_Position = {5, 2.5f};
    ball.CreateStrokeToNextFrame(*board, 1);
    ball.m_FrameList[1]->m_UserInkPath = true;
    hold({&dribbler, nullptr, &far});
    board->DeleteStroke(ball.m_FrameList[1]->m_AnimationStroke);
    EXPECT_EQ(holders(), (Holders{&dribbler, nullptr, nullptr}));

    hold({&dribbler, &mate, &far});
    ball.DropPlayerOutOfField(true);
    EXPECT_EQ(holders(), (Holders{&dribbler, nullptr, nullptr})) << "gone from there on";
}

TEST_F(AnimatedObjectTests, ComeBackForAllThatFollows)
{
    for (const OBJECT_TYPE type : {OBJECT_TYPE::BALL, OBJECT_TYPE::CONE}) {
        AnimatedObjectView& item = Add(type, {{0, 0}, {0, 0}, {0, 0}});
        board->SetCurrentFrame(1);
        item.DropPlayerOutOfField(true);
        EXPECT_FALSE(item.m_FrameList[2]->m_InField);
        item.DropPlayerInField(true, 0, 0, true);
        EXPECT_TRUE(item.m_FrameList[2]->m_InField);
    }
}

TEST_F(AnimatedObjectTests, AreThereInANewKeyFrameAsInTheOneThatItIsPutBefore)
{
    while (board->m_BoardFrames.size() < 3)
        board->m_BoardFrames.push_back(std::make_shared<AnimatedBoardFrameModel>());
    using Presence = std::vector<bool>;
    const std::vector<Vector3> places(3, {2, 1});
    const struct
    {
        Presence before;
        int added;
        Presence after;
    } cases[] = {
        {{false, true, true}, 1, {false, true, true, true}},    {{false, false, true}, 2, {false, false, true, true}},
        {{false, false, true}, 1, {false, false, false, true}}, {{true, false, false}, 1, {true, false, false, false}},
        {{false, true, false}, 1, {false, true, true, false}},
    };
    PlayerView& player = Player(0);
    Put(player, places);
    AnimatedObjectView& ball = Add(OBJECT_TYPE::BALL, places);
    for (const auto& test : cases) {
        const auto presence = [](const AnimatedObjectView& object) {
            Presence presence;
            for (const auto& frame : object.m_FrameList)
                presence.push_back(frame->m_InField);
            return presence;
        };
        for (size_t i = 0; i < 3; ++i) {
            player.m_FrameList[i]->m_InField = ball.m_FrameList[i]->m_InField = test.before[i];
            player.m_FrameList[i]->m_PossessedBallId = test.before[i] ? ball.m_ObjectModel->m_UniqueId : QUuid();
        }
        board->AddNewFrame(test.added);
        for (const AnimatedObjectView* object : {static_cast<AnimatedObjectView*>(&player), &ball})
            EXPECT_EQ(presence(*object), test.after) << test.added;
        for (size_t i = 0; i < 4; ++i) {
            EXPECT_EQ(player.m_FrameList[i]->m_PossessedBallId.isNull(), !test.after[i]) << "with his ball";
            EXPECT_TRUE(!test.after[i] || player.m_FrameList[i]->m_Position == places[0]);
        }
        board->DeleteFrame(test.added);
        EXPECT_EQ(presence(player), test.before);
    }
}

TEST_F(AnimatedObjectTests, WhatIsPinnedHasOnePlaceWhereverItWasFirstPut)
{
    AnimatedObjectView& cone = *board->m_TrainningItems.AddNewItem(std::make_shared<ObjectModel>(OBJECT_TYPE::CONE));
    board->SetCurrentFrame(1);
    cone.DropPlayerInField(true, 1, 1, true);
    cone.DropPlayerInField(true, 5, 3, true);
    EXPECT_FALSE(cone.m_FrameList[0]->m_InField);
    for (const int frame : {1, 2})
        EXPECT_EQ(cone.m_FrameList[frame]->m_Position.XY(), Vector2(5, 3)) << frame;
}

TEST_F(AnimatedObjectTests, FindWhoCarriesTheBallThroughAllKeyFrames)
{
    const auto carriers = [](const AnimatedObjectView& ball) {
        std::vector<const void*> carriers;
        for (const auto& frame : ball.m_FrameList)
            carriers.push_back(frame->potentialyPossessedBy.lock().get());
        return carriers;
    };
    const float reach = UserSettings::PlayerScale() * AnimatedObjectView::PLAYER_DISTANCE_POSSESSION;
    AnimatedObjectView& ball = Add(OBJECT_TYPE::BALL, {{0, 0}, {4, 0}, {8, 0}});
    PlayerView& dribbler = Player(0);
    Put(dribbler, {{0, 0.9f * reach}, {4, 0.9f * reach}, {4, 1}});
    Put(Player(1), {{8, 0}, {8, 0}, {8, 0}});
    ball.EstimatePossessionByPlayerOnAllFrames();
    EXPECT_EQ(carriers(ball), (std::vector<const void*>{&dribbler, nullptr, nullptr})) << "then he passes it on";
    dribbler.m_FrameList[1]->m_Position.y = 1.1f * reach;
    ball.EstimatePossessionByPlayerOnAllFrames();
    EXPECT_EQ(carriers(ball), (std::vector<const void*>(3)));
}

} // namespace
