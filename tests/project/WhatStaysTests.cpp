#include "animation2d/AnimatedBoardManager.h"
#include "board/AnimatedBoardView.h"
#include "board/YoutubeVideoList.h"
#include "board/files/FileOpenManager.h"
#include "board/files/FileSaveManager.h"
#include "engine/Camera.h"
#include "engine/Storage.h"
#include "project/ProjectFixture.h"
#include "scene2d/cameras/BoardCameras.h"
#include "shell/FileManagerSettings.h"
#include "shell/FileNames.h"

#include <QTemporaryDir>

namespace {

using OBJECT_TYPE = ObjectModel::OBJECT_TYPE;
using OneBoard = std::shared_ptr<BoardView>;

/// What a coach made of a board is still there after all that can be done to it.
class WhatStays : public ProjectFixture
{
protected:
    static OneBoard Animated(const OneBoard& board)
    {
        return AnimatedBoardManager::CreateAnimatedBoardFromStaticBoard(board);
    }
    static OneBoard Copied(const OneBoard& board)
    {
        if (const auto animated = std::dynamic_pointer_cast<AnimatedBoardView>(board))
            return AnimatedBoardManager::CloneAnimatedBoard(*animated, true);
        return BoardManager::CreateBoardViewFromBoardView(*board, true, true, true, true, true, true);
    }
    static OneBoard Mirrored(const OneBoard& board)
    {
        if (const auto animated = std::dynamic_pointer_cast<AnimatedBoardView>(board))
            return AnimatedBoardManager::MirrorAnimatedBoard(animated, true, false);
        return BoardManager::MirroredBoardView(board, true, false);
    }
    OneBoard Reopened(const OneBoard& board)
    {
        const QTemporaryDir folder;
        const QString file = folder.filePath("a.pej2");
        EXPECT_TRUE(FileSaveManager::SaveBoards(file));
        auto opened = FileOpenManager::OpenBoardFile(file);
        EXPECT_TRUE(opened.project && !opened.project->hasUnknownContent);
        const bool isAnimated = board->m_BoardType == BoardView::BOARD_TYPE::ANIMATION;
        m_Opened = std::move(opened.project);
        return isAnimated ? OneBoard(m_Opened->animatedBoards.back()) : OneBoard(m_Opened->boards.back());
    }
    static std::shared_ptr<TextView> AddText(float angle)
    {
        TextView::TextProperties words;
        words.text = "press";
        const auto text = Current().m_TextObjects.AddNewText(std::make_shared<ObjectModel>(OBJECT_TYPE::TEXT),
                                                             Current(), words, false);
        text->SetNormPosition({0.3f, 0.5f}, true);
        text->TurnTo(angle);
        return text;
    }
    /// As 3D and files have it.
    static float AngleOf(const AnimatedObjectView& view)
    {
        return view.m_FrameList.empty() ? view.m_Angle : view.m_FrameList.front()->m_Angle;
    }

private:
    std::optional<ReadProject> m_Opened;
};

TEST_F(WhatStays, LocksVideosAnglesAndPoses)
{
    const auto player = Player(Current(), 0);
    player->SetNormPosition({0.2f, 0.5f}, true);
    player->TurnTo(30); // in 3D, as none of these is for the marker
    player->m_IsLocked = true;
    Player(Current(), 1)->m_IsLocked = true; // and off the field
    AddText(100);
    const auto coach = AddItem(OBJECT_TYPE::COACH_BLACK);
    coach->TurnTo(200);
    coach->poseIndex = 3;
    Current().m_VideoList = std::make_shared<YoutubeVideoList>();
    Current().m_VideoList->list.push_back({"abc", "Corner", "", 0});

    OneBoard board = OpenProject::m_CurrentBoardView;
    const struct
    {
        const char* what;
        std::function<OneBoard(const OneBoard&)> happens;
        bool isMirror = false;
    } cases[] = {
        {"copied", Copied},
        {"opened", [this](const OneBoard& shown) { return Reopened(shown); }},
        {"mirrored", Mirrored, true},
        {"mirrored back", Mirrored, true},
        {"animated", Animated},
        {"copied as an animation", Copied},
        {"opened as an animation", [this](const OneBoard& shown) { return Reopened(shown); }},
        {"mirrored as an animation", Mirrored, true},
    };
    bool isMirrored = false;
    for (const auto& [what, happens, isMirror] : cases) {
        const OneBoard after = happens(board);
        SCOPED_TRACE(what);
        isMirrored ^= isMirror;
        EXPECT_TRUE(Player(*after, 0)->m_IsLocked);
        EXPECT_FALSE(Player(*after, 2)->m_IsLocked);
        const bool isAnimated = Player(*after, 0)->m_Animated;
        EXPECT_TRUE(Player(*after, 1)->m_IsLocked);
        EXPECT_EQ(AngleOf(*Player(*after, 0)), isMirrored ? 210 : 30);
        ASSERT_EQ(after->m_TextObjects.textList.size(), 1u);
        EXPECT_EQ(AngleOf(*after->m_TextObjects.textList[0]), 100) << "it can still be read";
        EXPECT_EQ(after->m_TextObjects.textList[0]->properties.angle2d, 2);
        ASSERT_EQ(after->m_TrainningItems.m_ObjectList.size(), 1u);
        EXPECT_EQ(AngleOf(*after->m_TrainningItems.m_ObjectList[0]), isMirrored ? 20 : 200);
        EXPECT_EQ(after->m_VideoList->list.size(), 1u);
        if (isAnimated) {
            EXPECT_EQ(Player(*after, 0)->m_FrameList.at(0)->m_BodyOrientation, BodyOrientation::FreeAngle);
        } else {
            EXPECT_EQ(after->m_TrainningItems.m_ObjectList[0]->poseIndex, 3);
        }
        if (what == std::string("animated"))
            board = after;
    }
}

TEST_F(WhatStays, HowWhoeverComesOnLaterFacesIfHeIsThereBefore)
{
    BoardManager::SelectAnimationBoard(0);
    OpenProject::GetCurrentBoardAsAnimated()->NextFrame(true);
    for (const TeamView* team : {&Current().m_TeamView1, &Current().m_TeamView2}) {
        team->m_PlayerViewList[0]->SetNormPosition({0.2f, 0.5f}, true);
        team->m_PlayerViewList[0]->m_ShowPlayerBodyOrientation = true;
    }
    const OneBoard opened = Reopened(OpenProject::m_CurrentBoardView);
    EXPECT_EQ(AngleOf(*opened->m_TeamView1.m_PlayerViewList[0]), 90);
    EXPECT_EQ(AngleOf(*opened->m_TeamView2.m_PlayerViewList[0]), 270);
}

TEST_F(WhatStays, FilesHoldLocksOfPlayersOnlyWhereThereIsOne)
{
    const QTemporaryDir folder;
    const auto saved = [&folder] {
        QByteArray plain;
        EXPECT_TRUE(FileSaveManager::SaveBoards(folder.filePath("a.pej2")));
        EXPECT_TRUE(FileManagerSettings::LoadXmlFile(folder.filePath("a.pej2"), plain));
        return plain;
    };
    Player(Current(), 0)->SetNormPosition({0.2f, 0.5f}, true);
    EXPECT_FALSE(saved().contains(FileNames::OBJECT_VIEW_LOCKED.latin1())) << "older versions would open a copy";
    Player(Current(), 0)->m_IsLocked = true;
    EXPECT_TRUE(saved().contains(FileNames::OBJECT_VIEW_LOCKED.latin1()));
}

TEST_F(WhatStays, NamesThatACoachGave)
{
    for (const char* given : {"Board A", "BOARD 2B", "Boards 3", "BOARD", "BOARD2", "Press"}) {
        BoardManager::SelectBoard(0);
        Current().m_BoardName = given;
        EXPECT_EQ(Animated(OpenProject::m_CurrentBoardView)->m_BoardName, given);
    }
    for (const char* given : {"BOARD 7", "Board 12", "BOARD 1234"}) {
        BoardManager::SelectBoard(0);
        Current().m_BoardName = given;
        EXPECT_TRUE(Animated(OpenProject::m_CurrentBoardView)->m_BoardName.startsWith("ANIMATION ")) << given;
    }
}

TEST_F(WhatStays, AMirroredHalfStaysInView)
{
    const std::pair<int, int> presets[] = {{0, 0}, {1, 3}, {2, 3}, {3, 1}, {4, 1}, {5, 5}};
    for (const bool isAnimated : {false, true})
        for (const auto& [preset, mirrored] : presets)
            for (const auto& [isTilted, isReverse] : {std::pair(false, false), {true, false}, {true, true}}) {
                SCOPED_TRACE(testing::Message() << preset << isTilted << isReverse << (isAnimated ? " animated" : ""));
                isAnimated ? BoardManager::SelectAnimationBoard(0) : BoardManager::SelectBoard(0);
                BoardCameras::ChangeCamera(preset, isTilted, isReverse);
                const bool isRight = preset == 3 || preset == 4;
                const auto player = Player(Current(), 0);
                player->SetNormPosition({isRight ? 0.75f : 0.25f, 0.5f}, true);
                const auto text = AddText(90);
                Current().m_Board3DCameraInfo = {30, 40, 50, {1, 2, 3}};
                const OneBoard board = Mirrored(OpenProject::m_CurrentBoardView);
                isAnimated ? void(BoardManager::SelectAnimationBoard(board)) : void(BoardManager::SelectBoard(board));
                EXPECT_EQ(board->m_Camera, (VDCamera{mirrored, isTilted, isReverse}));
                EXPECT_FLOAT_EQ(board->m_Board3DCameraInfo->yaw, 210);
                EXPECT_EQ(board->m_Board3DCameraInfo->panOffset, Vector3(-1, 2, -3));
                EXPECT_EQ(text->properties.angle2d, 2);
                const Vector3 seen = Camera::Main()->WorldToViewport(player->m_AssociatedGameObject->Position());
                EXPECT_TRUE(seen.x > 0 && seen.x < 1 && seen.y > 0 && seen.y < 1) << seen.x << ' ' << seen.y;
            }
}

TEST_F(WhatStays, TheAngleOfAGoalInTheMirror)
{
    for (const auto& [before, after] : {std::pair(180, 0), {170, 10}, {150, 30}, {91, 89}}) {
        const auto goal = AddItem(OBJECT_TYPE::GOAL_LEFT);
        goal->TurnTo(float(before));
        goal->MirrorHorizontally(Current());
        EXPECT_EQ(goal->m_Angle, after) << before;
        const float step = float(goal->rotation()) * 45.0f + ObjectModel::RestAngle(OBJECT_TYPE::GOAL_LEFT);
        EXPECT_LE(std::fabs(std::remainder(goal->m_Angle - step, 360.0f)), 22.5f) << "as near on the 2D board";
    }
}

TEST_F(WhatStays, CopiesStandInTheKeyFramesOfTheirSource)
{
    BoardManager::SelectAnimationBoard(0);
    AnimatedBoardView& board = *OpenProject::GetCurrentBoardAsAnimated();
    board.NextFrame(true);
    board.NextFrame(true);
    board.SelectFrame(1);
    const auto cone = AddItem(OBJECT_TYPE::CONE);
    const auto copy = board.m_TrainningItems.CopyItem(*cone, board, Vector3(1, 0));
    ASSERT_EQ(copy->m_FrameList.size(), 3u);
    EXPECT_FALSE(copy->m_FrameList[0]->m_InField);
    EXPECT_TRUE(copy->m_FrameList[1]->m_InField && copy->m_FrameList[2]->m_InField);
}

TEST_F(WhatStays, MirroredTextsGoAlongTheirPaths)
{
    BoardManager::SelectAnimationBoard(0);
    const auto board = OpenProject::GetCurrentBoardAsAnimated();
    const auto text = AddText(0);
    text->SetMovable(true);
    board->NextFrame(true);
    text->SetNormPosition({0.6f, 0.2f}, true);
    ASSERT_TRUE(text->m_FrameList[0]->Moves());
    for (const bool alsoVertically : {true, false}) {
        AnimatedBoardManager::MirrorAnimatedBoard(board, alsoVertically, false);
        const InkSpace space = board->InkRectangle();
        const Stroke& path = *text->m_FrameList[0]->m_AnimationStroke;
        for (const auto& [frame, end] : {std::pair(0, path.GetPoint(0)), {1, path.GetLastPoint()}})
            EXPECT_LT(
                Vector2::Distance(space.GetPointInWorldSpace(end).XY(), text->m_FrameList[frame]->m_Position.XY()),
                0.01f)
                << frame;
    }
}

TEST_F(WhatStays, NothingOfATextThatIsGone)
{
    BoardManager::SelectAnimationBoard(0);
    const auto board = OpenProject::GetCurrentBoardAsAnimated();
    const auto text = AddText(0);
    text->SetMovable(true);
    board->NextFrame(true);
    text->SetNormPosition({0.6f, 0.2f}, true);
    ASSERT_FALSE(board->m_Ink->Strokes.empty());
    board->m_TextObjects.RemoveText(text);
    EXPECT_TRUE(board->m_Ink->Strokes.empty());
}

} // namespace
