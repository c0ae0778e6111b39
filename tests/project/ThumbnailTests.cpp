#include "board/AnimatedBoardView.h"
#include "engine/MainLoop.h"
#include "engine/Picture.h"
#include "project/BoardThumbnails.h"
#include "project/ProjectFixture.h"
#include "shell/ProgramRun.h"
#include "ui/ActivityCount.h"

#include <QDir>
#include <QTemporaryDir>

namespace {

class ThumbnailTests : public ProjectFixture
{
protected:
    ThumbnailTests() { ProgramRun::Instance = shell; }

    Component* shell = SceneObject::Create("Main")->Add<Component>(); ///< long tasks run on it
};

TEST_F(ThumbnailTests, ABoardThatIsNotOnShowLeavesTheOneThatIs)
{
    BoardManager::SelectAnimationBoard(1);
    auto& shown = *OpenProject::GetCurrentBoardAsAnimated();
    shown.AddFrameFromFile(std::make_shared<AnimatedBoardFrameModel>());
    shown.SetNumberOfFramesFromFile(2);
    shown.SelectFrame(1);
    Board(1)->m_Camera = {3, true, false};
    Board(1)->m_ThumbnailImage.reset();
    Board(1)->UpdateThumbnail();
    ASSERT_TRUE(Board(1)->m_ThumbnailImage);
    EXPECT_EQ(Board(1)->m_ThumbnailImage->Width(), 256);
    EXPECT_EQ(Board(1)->m_ThumbnailImage->Height(), 160);
    EXPECT_EQ(&Current(), &shown);
    EXPECT_EQ(shown.m_CurrentFrame, 1);
    EXPECT_EQ(OpenProject::lastGlobalCamera, shown.m_Camera);
}

TEST_F(ThumbnailTests, AllAreMadeBeforeABoardIsShown)
{
    for (const auto* boards : {&OpenProject::m_BoardViewList, &OpenProject::m_AnimationBoardViewList})
        for (const auto& board : *boards)
            board->m_ThumbnailImage.reset();
    const auto last = OpenProject::m_AnimationBoardViewList[1];
    BoardThumbnails::GenerateAllThumbnailsAndSelectBoard(last);
    EXPECT_TRUE(BoardThumbnails::holdThumb);
    EXPECT_TRUE(ActivityCount::ShowingActivity());
    for (int i = 0; i < 10 && BoardThumbnails::holdThumb; ++i)
        MainLoop::StepFrame();
    EXPECT_FALSE(BoardThumbnails::holdThumb);
    EXPECT_FALSE(ActivityCount::ShowingActivity());
    EXPECT_EQ(OpenProject::m_CurrentBoardView, last);
    for (const auto* boards : {&OpenProject::m_BoardViewList, &OpenProject::m_AnimationBoardViewList})
        for (const auto& board : *boards)
            EXPECT_TRUE(board->m_ThumbnailImage) << qPrintable(board->m_BoardName);
}

TEST_F(ThumbnailTests, ImagesHaveTheSizeAskedForOrTheUsual)
{
    struct Case
    {
        int width;
        int height;
        int expectedWidth;
        int expectedHeight;
        bool returns;
    };
    for (const Case& c : {Case{-1, 600, 512, 320, true}, Case{300, 200, 300, 200, true}, Case{64, 64, 64, 64, false}}) {
        std::shared_ptr<Picture> image;
        shell->StartTask(BoardThumbnails::GenerateBoardImage(
            OpenProject::m_AnimationBoardViewList[1], c.width, c.height,
            [&image](std::shared_ptr<Picture> made) { image = std::move(made); }, c.returns));
        for (int i = 0; i < 3 && !image; ++i)
            MainLoop::StepFrame();
        ASSERT_TRUE(image);
        EXPECT_EQ(image->Width(), c.expectedWidth);
        EXPECT_EQ(image->Height(), c.expectedHeight);
        EXPECT_EQ(OpenProject::m_CurrentBoardView == Board(1), c.returns);
    }
}

TEST_F(ThumbnailTests, GoToAFileWhateverTheBoardIsCalled)
{
    const QTemporaryDir folder;
    const QString before = QDir::currentPath();
    QDir::setCurrent(folder.path());
    Board(1)->m_BoardName = "../4/4/2";
    BoardThumbnails::SaveThumbToFile(Board(1), " A");
    QDir::setCurrent(before);
    EXPECT_EQ(QDir(folder.path()).entryList(QDir::Files | QDir::Hidden), QStringList(".._4_4_2 A.png"));
}

} // namespace
