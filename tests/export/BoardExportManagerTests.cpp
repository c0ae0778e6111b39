#include "animation2d/AnimatedBoardManager.h"
#include "animation2d/BoardPlayback.h"
#include "animation3d/AnimatedBoard3DManager.h"
#include "board/AnimatedBoardView.h"
#include "board/FieldScale.h"
#include "engine/Camera.h"
#include "engine/Clock.h"
#include "engine/MainLoop.h"
#include "engine/Screen.h"
#include "export/BoardExportManager.h"
#include "export/ExportDialog.h"
#include "export/LentCamera.h"
#include "export/MailProgram.h"
#include "mainscreen/MainButtons.h"
#include "project/ProjectFixture.h"
#include "scene2d/PlayerGameObject.h"
#include "scene2d/cameras/BoardCameras.h"
#include "shell/ProgramRun.h"
#include "shell/localisation/QuendaText.h"
#include "ui/ActivityIndicator.h"
#include "ui/dialogs/ConfirmationDialog.h"

#include <QCoreApplication>
#include <QDir>
#include <QTemporaryDir>

namespace {

class ExportTests : public ProjectFixture
{
};

TEST_F(ExportTests, NamesSuitFiles)
{
    EXPECT_EQ(BoardExportManager::BestNameForFile(QStringLiteral("Saída  de\tbola/2\\3")), "Saida_de_bola-2-3");
    EXPECT_EQ(BoardExportManager::BestNameForFile(QStringLiteral("التمرين الأول")), "التمرين_الأول");
}

TEST_F(ExportTests, VideosHaveTheShapeOfTheFieldUnlessAPresetHasOne)
{
    FieldScale::isFieldScaleForNot43 = true;
    EXPECT_FLOAT_EQ(*BoardExportManager::GetExportVideoAspectRatio(false, nullptr), 16.0f / 9.0f);
    EXPECT_FLOAT_EQ(*BoardExportManager::GetExportVideoAspectRatio(true, nullptr), 9.0f / 16.0f);
    BoardExportManager::Preset preset{};
    EXPECT_FALSE(BoardExportManager::GetExportVideoAspectRatio(false, &preset)) << "as the camera sees it";
    preset.landscapeVideoResolution.ratio = 1.0f;
    preset.portraitVideoResolution.ratio = -1.0f;
    EXPECT_EQ(BoardExportManager::GetExportVideoAspectRatio(false, &preset), 1.0f);
    EXPECT_FLOAT_EQ(*BoardExportManager::GetExportVideoAspectRatio(true, &preset),
                    1.0f / Current().m_Camera.GetCurrentCameraMinimumAspectRatio());
}

TEST_F(ExportTests, TheDialogSaysWhatAVideoWaitsFor)
{
    const auto note = [] { return DialogController::Get<ExportDialog>()->property("videoNote").toString(); };
    EXPECT_EQ(note(), QuendaManager::GetOwnText("videoNeedsMoves"));
    BoardManager::SelectAnimationBoard(0);
    EXPECT_EQ(note(), "");
    Player(Current(), 3)->SetNormPosition({0.25f, 0.5f}, true);
    AnimatedBoardManager::NextFrame(true);
    Player(Current(), 3)->SetNormPosition({0.75f, 0.5f}, true);
    MainButtons::Instance()->Open3D();
    MainLoop::StepFrame();
    EXPECT_EQ(note(), QuendaText::VDMessenges::EXPORT_3D_TIP());
    AnimatedBoard3DManager::instance()->PlayFrameInterval(0, 1);
    MainLoop::StepFrame();
    for (const bool isPaused : {false, true}) {
        AnimatedBoard3DManager::instance()->SetPaused(isPaused);
        EXPECT_EQ(note(), QuendaManager::GetOwnText("videoNeedsStop"));
    }
    AnimatedBoard3DManager::instance()->StopAnimation();
    EXPECT_EQ(note(), QuendaText::VDMessenges::EXPORT_3D_TIP());
    MainButtons::Instance()->Close3D();
}

TEST_F(ExportTests, UprightOnesAreUprightAlsoInTheShapeOfTheWindow)
{
    const BoardExportManager::Preset screen{};
    for (const QSize window : {QSize(1024, 768), QSize(1600, 900), QSize(768, 1366)}) {
        Screen::SetSize(window.width(), window.height());
        for (const float ratio : {*BoardExportManager::GetExportVideoAspectRatio(true, &screen),
                                  *BoardExportManager::GetExportImageAspectRatio({false, true, &screen})}) {
            EXPECT_LT(ratio, 1.0f) << window.width();
            EXPECT_NEAR(ratio,
                        double(std::min(window.width(), window.height())) / std::max(window.width(), window.height()),
                        0.1f);
        }
    }
}

TEST_F(ExportTests, PlayersFaceTheSameWayInUprightPicturesAndAfterwards)
{
    const std::shared_ptr<PlayerView> player = Player(Current(), 0);
    player->SetNormPosition({0.4f, 0.4f}, true);
    player->m_ShowPlayerBodyOrientation = true;
    PlayerGameObject* token = PlayerGameObject::Of(*player);
    const SceneObject* marker = token->Object()->FindChild(QStringLiteral("Orientation"));
    for (const VDCamera& preset : {VDCamera{0, false, false}, {1, false, false}, {3, false, false}, {1, true, false}}) {
        BoardCameras::ChangeCamera(preset.cameraIndex, preset.perspective, preset.reverse);
        token->SetBodyOrientationAngle(30, Numbers::NONE); // as in the middle of a move
        const Vector3 ahead = marker->Right();
        for (const bool isVertical : {false, true}) {
            {
                const LentCamera camera(false, isVertical, {});
                EXPECT_LT(Vector3::Distance(marker->Right(), ahead), 1e-4f) << preset.cameraIndex << isVertical;
            }
            EXPECT_LT(Vector3::Distance(marker->Right(), ahead), 1e-4f) << preset.cameraIndex << isVertical;
        }
    }
}

TEST_F(ExportTests, NothingIsLeftOfAVideoThatFails)
{
    Camera* camera = SceneObject::Create(QStringLiteral("Record camera"))->Add<Camera>();
    const QTemporaryDir home;
    const QString folder = home.filePath(QStringLiteral("video"));
    ASSERT_TRUE(BoardExportManager::ExportAnim_StartVideo({9, 5}, folder, {camera}));
    EXPECT_TRUE(BoardExportManager::ExportAnim_AddCurrentFrame(0));
    EXPECT_EQ(QImage(folder + "/0.png").size(), QSize(8, 4)) << "films need even sides";
    ASSERT_TRUE(QDir(folder).mkdir(QStringLiteral("1000.png"))); // in the way
    EXPECT_FALSE(BoardExportManager::ExportAnim_AddCurrentFrame(1000));
    EXPECT_FALSE(QFile::exists(folder + "/0.png"));
    EXPECT_TRUE(QFile::exists(folder + "/1000.png")) << "what others put there stays";
    EXPECT_FALSE(Clock::IsRecording());

    QFile file(home.filePath(QStringLiteral("file")));
    ASSERT_TRUE(file.open(QIODevice::WriteOnly));
    EXPECT_FALSE(BoardExportManager::ExportAnim_StartVideo({8, 4}, file.fileName(), {camera}));
}

TEST_F(ExportTests, NothingIsLeftOfAVideoThatIsCanceled)
{
    ProgramRun::Instance = SceneObject::Create("Program")->Add<Component>(); // carries the tasks
    BoardManager::SelectAnimationBoard(0);
    AnimatedBoardManager::NextFrame(true);
    const QTemporaryDir home;
    const QString folder = home.filePath(QStringLiteral("video"));
    BoardPlayback::PlayExport(OpenProject::GetCurrentBoardAsAnimated(), 24, {.path = folder});
    EXPECT_TRUE(ActivityIndicator::IsShown());
    while (!QFile::exists(folder + "/0.png"))
        MainLoop::StepFrame();
    EXPECT_TRUE(Clock::IsRecording());
    EXPECT_TRUE(ActivityIndicator::Cancel());
    EXPECT_FALSE(QFile::exists(folder));
    EXPECT_FALSE(Clock::IsRecording());
    EXPECT_FALSE(ActivityIndicator::IsShown());
    EXPECT_FALSE(ActivityIndicator::Cancel());
}

Task TooLarge()
{
    const BoardExportManager::Running running;
    co_await Wait::NextFrame();
    throw std::bad_alloc();
}

TEST_F(ExportTests, ALackOfMemoryIsTold)
{
    const TaskHandle export_ = SceneObject::Create("Program")->Add<Component>()->StartTask(TooLarge());
    while (export_.IsRunning())
        MainLoop::StepFrame();
    EXPECT_TRUE(DialogController::Get<ConfirmationDialog>()->IsShown());
    EXPECT_FALSE(BoardExportManager::IsBusy());
}

TEST_F(ExportTests, AMissingMailProgramIsTold)
{
    const QTemporaryDir folder;
    QFile program(folder.filePath("xdg-email"));
    ASSERT_TRUE(program.open(QIODevice::WriteOnly));
    program.write("#!/bin/sh\nexit 3\n"); // as where none is set up
    program.close();
    ASSERT_TRUE(program.setPermissions(QFile::ReadOwner | QFile::ExeOwner));
    qputenv("PATH", folder.path().toLocal8Bit() + ':' + qgetenv("PATH"));
    MailProgram::Send(folder.filePath("drill.pej2"));
    while (!DialogController::Get<ConfirmationDialog>()->IsShown())
        QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
}

} // namespace
