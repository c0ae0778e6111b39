#include "animation2d/AnimatedBoardManager.h"
#include "board/AnimatedBoardView.h"
#include "board/CurrentAnimation.h"
#include "engine/Collider.h"
#include "input/InputFixture.h"
#include "playerdetails/PlayerDetailsPopUp.h"
#include "scene2d/ObjectGameObject.h"
#include "scene2d/ink/InkSelectableObject.h"
#include "shell/UserSettings.h"

#include <QScopedValueRollback>

namespace {

constexpr float NEAR = 0.02f;

/// A finger on an animated board with a player in its middle, and a ball.
class Animation : public InputFixture
{
protected:
    Animation()
    {
        FieldArea::m_InkBounds = FieldArea::m_DrawingInkBounds = BoardManager::Field2DCollider()->WorldBounds();
        ProgramRun::Instance = SceneObject::Create(QStringLiteral("Program"))->Add<Component>(); // carries the tasks
        animation = std::make_shared<AnimatedBoardView>(team1, team2);
        OpenProject::m_CurrentBoardView = animation;
        CurrentAnimation::AnimatedBoardSelected(animation);
        BoardManager::ShowGameObjects(animation);
        player = animation->m_TeamView1.m_PlayerViewList[0];
        player->SetNormPosition({0.5f, 0.5f}, true);
        ball = animation->m_TrainningItems.AddNewItem(std::make_shared<ObjectModel>(ObjectModel::OBJECT_TYPE::BALL));
        ball->SetNormPosition({0.5f, 0.2f}, true);
    }
    ~Animation() override { AnimatedBoardManager::Stop(); }

    static Vector2 PlaceOf(const ObjectView& view) { return view.m_AssociatedGameObject->Position().XY(); }
    void DragTo(const ObjectView& view, Vector2 place)
    {
        const Vector2 from = ScreenAt(Vector3(PlaceOf(view)));
        const Vector2 to = ScreenAt(Vector3(place));
        Drag({from, Vector2::Mix(from, to, 0.5f), to});
        Frames(2);
    }
    void Draw(const std::vector<Vector2>& places)
    {
        EditingMode::ChangeMode(MODE::INK);
        std::vector<Vector2> screen;
        for (const Vector2 place : places)
            screen.push_back(ScreenAt(Vector3(place)));
        Drag(screen);
        Frames(7); // the next press is none of a double click
        EditingMode::ChangeMode(MODE::MOVE_MODE);
    }
    size_t Shown() const
    {
        return size_t(std::ranges::count_if(animation->m_InkOverlay->StrokeGameObjects(),
                                            [](const auto& object) { return object->m_InkGameObject() != nullptr; }));
    }

    std::shared_ptr<AnimatedBoardView> animation;
    std::shared_ptr<PlayerView> player;
    std::shared_ptr<ItemView> ball;
};

TEST_F(Animation, KeyFramesKeepPlacesPathsAndTheirOwnInk)
{
    const Vector2 start = PlaceOf(*player);
    AnimatedBoardManager::NextFrame(true);
    DragTo(*player, start + Vector2(3, 0));
    ASSERT_TRUE(player->m_FrameList[0]->Moves());
    EXPECT_NEAR(player->m_FrameList[0]->m_AssociatedStrokeLength, 3, NEAR);
    Draw({{-4, -2}, {-4, -1}, {-4, 0}}); // on the second key frame only
    EXPECT_EQ(Shown(), 3u) << "the way here, its arrow head, and the line";
    AnimatedBoardManager::NextFrame(true);
    EXPECT_EQ(animation->m_BoardFrames[2]->m_StrokeList.size(), 1u) << "begins with the same ink";
    DragTo(*player, start + Vector2(3, 2));

    AnimatedBoardManager::SelectFrame(0);
    EXPECT_NEAR(Vector2::Distance(PlaceOf(*player), start), 0, NEAR);
    EXPECT_EQ(Shown(), 2u);
    AnimatedBoardManager::SelectFrame(1);
    EXPECT_NEAR(Vector2::Distance(PlaceOf(*player), start + Vector2(3, 0)), 0, NEAR);
    EXPECT_EQ(Shown(), 5u);

    OpenProject::SetEdited(false);
    AnimatedBoardManager::DeleteCurrentFrame();
    EXPECT_TRUE(OpenProject::m_CurrentFileEdited);
    EXPECT_EQ(animation->m_NumberOfFrames, 2);
    EXPECT_NEAR(player->m_FrameList[0]->m_AssociatedStrokeLength, Vector2(3, 2).Length(), NEAR);
    EXPECT_EQ(animation->m_Ink->Strokes.size(), 3u) << "one path with its head, one line";
}

TEST_F(Animation, ALineFromAPlayerBecomesHisRunAndErasingItKeepsHimThere)
{
    const Vector2 start = PlaceOf(*player);
    Draw({start, start + Vector2(1, 1), start + Vector2(2, 0)});
    ASSERT_EQ(animation->m_NumberOfFrames, 2) << "there must be somewhere to go";
    EXPECT_TRUE(player->m_FrameList[0]->m_UserInkPath);
    EXPECT_NEAR(Vector2::Distance(player->m_FrameList[1]->m_Position.XY(), start + Vector2(2, 0)), 0, NEAR);
    EXPECT_TRUE(animation->m_BoardFrames[0]->m_StrokeList.empty());

    animation->DeleteStroke(player->m_FrameList[0]->m_AnimationStrokeEndSymbol);
    EXPECT_FALSE(player->m_FrameList[0]->Moves());
    EXPECT_EQ(player->m_FrameList[1]->m_Position.XY(), start);
    EXPECT_TRUE(animation->m_Ink->Strokes.empty());

    // A dot sends him nowhere.
    animation->StrokesAdded({animation->m_Ink->CreateStroke(FieldArea::InkRectangle().GetPointsInStrokeSpace(
                                {Vector3(start), Vector3(start + Vector2(0.1f, 0))}))},
                            player);
    EXPECT_FALSE(player->m_FrameList[0]->Moves());
    EXPECT_EQ(animation->m_BoardFrames[0]->m_StrokeList.size(), 1u);
}

TEST_F(Animation, AHeldBallGoesBesideThePlayer)
{
    const QScopedValueRollback possession(UserSettings::defineBallPossession, true);
    const Vector2 start = PlaceOf(*player);
    player->m_FrameList[0]->m_PossessedBallId = ball->m_ObjectModel->m_UniqueId;
    const Vector2 offset = PlaceOf(*ball) - start;
    Draw({start, start + Vector2(1, 1), start + Vector2(2, 0)});
    EXPECT_NEAR(Vector2::Distance(ball->m_FrameList[1]->m_Position.XY(), start + Vector2(2, 0) + offset), 0, NEAR);
    EXPECT_EQ(player->m_FrameList[1]->m_PossessedBallId, ball->m_ObjectModel->m_UniqueId);
    animation->DeleteStroke(player->m_FrameList[0]->m_AnimationStroke);
    EXPECT_FALSE(player->m_FrameList[0]->Moves() || ball->m_FrameList[0]->Moves());
}

TEST_F(Animation, CopiesOfALineGoWithItButNotTheOtherWayRound)
{
    Draw({{-4, -2}, {-4, -1}, {-4, 0}});
    AnimatedBoardManager::NextFrame(true);
    AnimatedBoardManager::NextFrame(true);
    const auto count = [this](int frame) { return animation->m_BoardFrames[size_t(frame)]->m_StrokeList.size(); };
    animation->DeleteStroke(animation->m_BoardFrames[2]->m_StrokeList[0]);
    EXPECT_EQ(count(0) + count(1) + count(2), 2u);
    AnimatedBoardManager::SelectFrame(0);
    animation->DeleteStroke(animation->m_BoardFrames[0]->m_StrokeList[0]);
    EXPECT_TRUE(animation->m_Ink->Strokes.empty());
}

TEST_F(Animation, ALineBelowARunCanBeErased)
{
    const Vector2 start = PlaceOf(*player);
    Draw({start + Vector2(1, 0), start + Vector2(3, 0)});
    AnimatedBoardManager::NextFrame(true);
    DragTo(*player, start + Vector2(4, 0));
    for (const int frame : {1, 0}) {
        AnimatedBoardManager::SelectFrame(frame);
        ASSERT_EQ(animation->m_BoardFrames[size_t(frame)]->m_StrokeList.size(), 1u);
        EditingMode::ChangeMode(MODE::INK_ERASE);
        Tap(ScreenAt(Vector3(start + Vector2(2, 0))));
        EXPECT_TRUE(animation->m_BoardFrames[size_t(frame)]->m_StrokeList.empty()) << frame;
        EXPECT_TRUE(player->m_FrameList[0]->Moves());
    }
}

TEST_F(Animation, ObjectsSnapToWhereTheyWereAndComeAndGo)
{
    const Vector2 start = PlaceOf(*player);
    AnimatedBoardManager::NextFrame(true);
    DragTo(*player, start + Vector2(3, 0));
    DragTo(*player, start + Vector2(0.1f, 0));
    EXPECT_NEAR(Vector2::Distance(PlaceOf(*player), start), 0, NEAR);
    EXPECT_FALSE(player->m_FrameList[0]->Moves());

    DragTo(*player, start + Vector2(3, 0));
    player->DropPlayerOutOfField(true);
    EXPECT_TRUE(player->m_AddedToAnimation);
    EXPECT_TRUE(animation->m_Ink->Strokes.empty());
    AnimatedBoardManager::SelectFrame(0);
    player->DropPlayerOutOfField(true);
    EXPECT_FALSE(player->m_AddedToAnimation);
}

TEST_F(Animation, AnOlderPathLeavesTheSelectionWithItsPlayer)
{
    AnimatedBoardManager::NextFrame(true);
    DragTo(*player, PlaceOf(*player) + Vector2(3, 0));
    AnimatedBoardManager::NextFrame(true); // where the way is still seen, for as long as he is there
    const std::shared_ptr<Stroke> path = player->m_FrameList[0]->m_AnimationStroke;
    ToolbarController::OpenItemToolbar(
        {animation->m_InkOverlay->GetAssociatedStrokeGameObject(path)->inkSelectableObject(),
         ObjectGameObject::Of(*player)},
        true);
    ASSERT_EQ(Selected().size(), 2u);
    ToolbarController::Instance()->deleteButton->OnClick();
    EXPECT_TRUE(Selected().empty());
    EXPECT_EQ(player->m_FrameList[0]->m_AnimationStroke, path);
    EXPECT_TRUE(player->m_FrameList[1]->m_InField);
    EXPECT_FALSE(player->m_FrameList[2]->m_InField);
}

TEST_F(Animation, WhatIsDraggedOffALaterKeyFrameIsSelectedNoMore)
{
    const auto text =
        animation->m_TextObjects.AddNewText(std::make_shared<ObjectModel>(ObjectModel::OBJECT_TYPE::TEXT), *animation,
                                            TextView::TextProperties::ForCurrentBoard(), false);
    text->SetText("Press");
    text->SetNormPosition({0.2f, 0.5f}, true);
    AnimatedBoardManager::NextFrame(true);
    const float above = BoardManager::Field2DCollider()->WorldBounds().Max().y + 3;
    for (const std::shared_ptr<AnimatedObjectView>& object : {std::shared_ptr<AnimatedObjectView>(ball), {text}}) {
        ToolbarController::PressedOnObject(object, true, true);
        ASSERT_TRUE(ToolbarController::IsEditingThisObject(object));
        DragTo(*object, {PlaceOf(*object).x, above});
        EXPECT_FALSE(object->m_InField);
        EXPECT_TRUE(object->m_FrameList[0]->m_InField) << "where its looks would change unseen";
        EXPECT_FALSE(ToolbarController::HasToolbarOpened());
    }
}

TEST_F(Animation, AFingerHoldsNoOneWhomAnotherHandHasTakenAway)
{
    AnimatedBoardManager::NextFrame(true);
    player->DropPlayerOutOfField(true);
    for (const bool moves : {false, true}) {
        AnimatedBoardManager::PreviousFrame();
        const Vector2 place = ScreenAt(*player);
        Touch(Phase::BEGAN, place);
        Frames(9); // now the board knows
        AnimatedBoardManager::NextFrame(false);
        Frames(moves ? 0 : 15);
        EXPECT_FALSE(PlayerDetailsPopUp::IsOpened());
        for (const float way : {30.0f, 60.0f})
            Touch(Phase::MOVED, place + Vector2(moves ? way : 0, 0));
        Touch(Phase::ENDED, place + Vector2(moves ? 60 : 0, 0));
        EXPECT_FALSE(player->m_FrameList[1]->m_InField);
    }
}

TEST_F(Animation, APinnedTextStaysWhereItIsShown)
{
    const auto text =
        animation->m_TextObjects.AddNewText(std::make_shared<ObjectModel>(ObjectModel::OBJECT_TYPE::TEXT), *animation,
                                            TextView::TextProperties::ForCurrentBoard(), false);
    text->SetNormPosition({0.2f, 0.2f}, true);
    text->SetMovable(true);
    AnimatedBoardManager::NextFrame(true);
    text->SetNormPosition({0.6f, 0.6f}, true);
    ASSERT_TRUE(text->m_FrameList[0]->Moves());
    const Vector2 place = PlaceOf(*text);
    text->SetMovable(false);
    EXPECT_TRUE(animation->m_Ink->Strokes.empty()) << "no path leads anywhere";
    AnimatedBoardManager::SelectFrame(0);
    EXPECT_EQ(PlaceOf(*text), place);
}

TEST_F(Animation, PlaysDrawsAndLeavesNoTrace)
{
    const Vector2 start = PlaceOf(*player);
    AnimatedBoardManager::NextFrame(true);
    DragTo(*player, start + Vector2(3, 0));
    AnimatedBoardManager::SelectFrame(0);
    OpenProject::SetEdited(false);
    const StrokeList ink = animation->m_Ink->Strokes;

    int ends = 0;
    AnimatedBoardManager::PlayPause([&ends] { ++ends; });
    float before = start.x;
    for (int i = 0; i < 10; ++i) {
        Frames();
        EXPECT_GT(PlaceOf(*player).x, before);
        EXPECT_NEAR(PlaceOf(*player).y, start.y, NEAR);
        before = PlaceOf(*player).x;
    }
    EXPECT_EQ(Shown(), 0u) << "paths are hidden meanwhile";
    AnimatedBoardManager::PlayPause(nullptr);
    before = PlaceOf(*player).x;
    const Vector2 finger = ScreenAt(Vector3(PlaceOf(*player))); // draws, whatever it is on
    EditingMode::ChangeMode(MODE::MOVE_MODE);
    Drag({finger, finger + Vector2(50, 0), finger + Vector2(50, 50)});
    EXPECT_EQ(animation->m_DiscardStrokes.size(), 1u);
    EXPECT_EQ(PlaceOf(*player).x, before);
    AnimatedBoardManager::PlayPause(nullptr);
    Frames(60);
    EXPECT_EQ(ends, 1);
    EXPECT_FALSE(animation->m_Playing);
    EXPECT_NEAR(Vector2::Distance(PlaceOf(*player), start + Vector2(3, 0)), 0, NEAR);
    EXPECT_EQ(animation->m_CurrentFrame, 1);
    EXPECT_EQ(animation->m_Ink->Strokes, ink);
    EXPECT_FALSE(OpenProject::m_CurrentFileEdited);

    AnimatedBoardManager::PlayPause(); // from the beginning
    AnimatedBoardManager::PlayPause();
    AnimatedBoardManager::SetFrameDuringPlay(0);
    Frames(5);
    EXPECT_TRUE(AnimatedBoardManager::IsPaused());
    AnimatedBoardManager::Stop();
    AnimatedBoardManager::PlayPause();
    Frames(3);
    EXPECT_TRUE(AnimatedBoardManager::IsPlaying());
    EXPECT_EQ(ends, 1);
}

TEST_F(Animation, ALineGoesWithThePlaybackThatItIsDrawnOver)
{
    const Vector2 start = PlaceOf(*player);
    AnimatedBoardManager::NextFrame(true);
    DragTo(*player, start + Vector2(1, 0));
    const StrokeList ink = animation->m_Ink->Strokes;
    using Mode = InkCollector::CollectorModeEnum;
    for (const Mode mode : {Mode::Free, Mode::CurveWithControlPoint}) {
        InkCollector::ChangeMode({.CollectorMode = mode, .Decorations = {.Arrow = true}});
        AnimatedBoardManager::PlayPause([] { EditingMode::ChangeMode(MODE::MOVE_MODE); });
        Frames(2);
        const Vector2 finger = ScreenAt(Vector3(PlaceOf(*player)));
        Touch(Phase::BEGAN, finger);
        Touch(Phase::MOVED, finger + Vector2(60, 30));
        if (mode == Mode::CurveWithControlPoint)
            Touch(Phase::ENDED, finger + Vector2(60, 30)); // now it waits for its bend
        Frames(60);
        EXPECT_FALSE(animation->m_Playing);
        if (mode == Mode::Free) {
            Touch(Phase::MOVED, finger + Vector2(90, 0));
            Touch(Phase::ENDED, finger + Vector2(90, 0));
        }
        Frames(7);
        EXPECT_EQ(animation->m_Ink->Strokes, ink);
        EXPECT_EQ(animation->m_NumberOfFrames, 2);
        EXPECT_EQ(InkCollector::Active(), nullptr);
    }
    InkCollector::ChangeMode({});
}

TEST_F(Animation, CopiesAndMirroredBoardsKeepTheirPaths)
{
    const Vector2 start = PlaceOf(*player);
    Draw({start, start + Vector2(1, 1), start + Vector2(2, 0)});
    Draw({{-4, -2}, {-4, -1}, {-4, 0}});
    const auto copy = AnimatedBoardManager::MirrorAnimatedBoard(animation, false, true);
    const auto& frames = copy->m_TeamView1.m_PlayerViewList[0]->m_FrameList;
    ASSERT_EQ(frames.size(), 2u);
    EXPECT_TRUE(frames[0]->m_UserInkPath);
    const StrokeList& strokes = copy->m_Ink->Strokes;
    EXPECT_NE(std::ranges::find(strokes, frames[0]->m_AnimationStroke), strokes.end());
    EXPECT_NE(std::ranges::find(strokes, copy->m_BoardFrames[0]->m_StrokeList.at(0)), strokes.end());
    const Vector2 end =
        FieldArea::InkRectangle().GetPointInWorldSpace(frames[0]->m_AnimationStroke->GetLastPoint()).XY();
    EXPECT_NEAR(Vector2::Distance(end, frames[1]->m_Position.XY()), 0, NEAR);
    EXPECT_EQ(player->m_FrameList[1]->m_Position.XY().x > 0, frames[1]->m_Position.x < 0);
}

} // namespace
