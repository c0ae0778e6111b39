#include "animation2d/AnimatedBoardManager.h"
#include "animation3d/AnimatedBoard3DManager.h"
#include "board/AnimatedBoardView.h"
#include "engine/Camera.h"
#include "engine/Clock.h"
#include "engine/MainLoop.h"
#include "engine/Storage.h"
#include "mainscreen/UIMaster.h"
#include "project/ProjectFixture.h"
#include "shell/ProgramRun.h"
#include "shell/QualityDefines.h"
#include "shell/localisation/QuendaText.h"
#include "ui/dialogs/ConfirmationDialog.h"
#include "view3d/Board3DManager.h"
#include "view3d/TBOrbit.h"
#include "view3d/input/FollowTap.h"
#include "view3d/menu/ThreeDUI.h"

#include <QDir>
#include <QTemporaryDir>

namespace {

using Playback = AnimatedBoard3DManager;

constexpr int FPS = 16;

/// A player takes two steps, which is done within the second that a key frame has at least.
class VideosIn3D : public ProjectFixture
{
protected:
    VideosIn3D()
    {
        Clock::SetFixedStep(true);
        auto quality = QualityDefines::GetDefaultExportQuality();
        quality.videoFps = FPS;
        quality.horizontalVideoSize3D_Height = 6;
        QualityDefines::SaveExportQualitySettings(quality);
        QualityDefines::SetAnimation3DInitialValues();
        ProgramRun::Instance = SceneObject::Create("Program")->Add<Component>(); // carries the tasks
        BoardManager::SelectAnimationBoard(0);
        Player(Current(), 3)->SetNormPosition({0.5f, 0.5f}, true);
        AnimatedBoardManager::NextFrame(true);
        Player(Current(), 3)->SetNormPosition({0.52f, 0.5f}, true);
        MainButtons::Instance()->Open3D();
        OpenProject::SetEdited(false);
    }

    static void Start(const QString& path) { ProgramRun::Instance->StartTask(Playback::RecordVideo(path)); }
    static void Finish()
    {
        while (Playback::isExportingVideo)
            MainLoop::StepFrame();
    }
    /// Takes the message away.
    static bool WasToldOf(const QString& result)
    {
        auto* const message = DialogController::Get<ConfirmationDialog>();
        const bool wasTold = message->IsShown() && message->property("dialogText").toString() == result;
        if (message->IsShown())
            message->OkButtonClicked();
        return wasTold;
    }

    const QTemporaryDir home;
};

TEST_F(VideosIn3D, APictureIsItsShareOfASecondAtEverySpeed)
{
    for (const float speed : {1.0f, 0.5f}) {
        Playback::instance()->SetSpeed(speed);
        const QString folder = home.filePath(QString::number(double(speed)));
        Start(folder);
        Finish();
        EXPECT_TRUE(WasToldOf(QuendaText::Export::VIDEO_SUCCESS_TEXT()));
        std::vector<int> times;
        for (const QFileInfo& file : QDir(folder).entryInfoList(QDir::Files))
            times.push_back(file.completeBaseName().toInt());
        std::ranges::sort(times);
        // Before, the move, the rest on its last key frame that belongs to it, and after.
        const int seconds = 1 + int(1 / speed) + 1 + 1;
        ASSERT_EQ(times.size(), size_t(seconds * FPS)) << speed;
        for (size_t i = 0; i < times.size(); ++i)
            ASSERT_EQ(times[i], int(i) * 1000 / FPS) << speed;
    }
    EXPECT_EQ(Playback::currentFrame, 1);
    EXPECT_FALSE(OpenProject::m_CurrentFileEdited);
}

TEST_F(VideosIn3D, TheSmallMapMakesNoWayForToolsThatPicturesDoNotShow)
{
    ThreeDUI& overlay = *ThreeDUI::Instance();
    overlay.OpenCameraOverview();
    const QRectF inWindow = overlay.Overview();
    const Camera* const map = Board3DManager::PictureCameras().back();
    const Rect inPicture = map->Viewport;
    SceneObject* const player = Board3DManager::instance()->GetGameObjectFromObjectView(Player(Current(), 3).get());
    Board3DManager::CurrentCameraGameObject()->Find<FollowTap>()->SetTarget(player, false);
    ASSERT_NE(overlay.Overview(), inWindow) << "his actions push it aside";
    Board3DManager::PictureCameras();
    EXPECT_EQ(map->Viewport, inPicture);
    overlay.CloseCameraOverview();
}

TEST_F(VideosIn3D, WhateverEndsAVideoLeavesAllAsItWas)
{
    const QString file = home.filePath(QStringLiteral("old.mp4"));
    ASSERT_TRUE(Storage::Write(file, "old"));
    struct Case
    {
        const char* name;
        QString path;
        void (*end)();
        bool isTold;
    };
    const Case cases[] = {
        {"no such folder", file + "/new.mp4", [] {}, true},
        {"enough of it", file, [] { EXPECT_TRUE(ActivityIndicator::Cancel()); }, false},
        {"left", file, [] { MainButtons::Instance()->Close3D(); }, false},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        Start(c.path);
        EXPECT_FALSE(UIMaster::Instance()->property("barsShown").toBool());
        for (int i = 0; i < 2 * FPS && Playback::isExportingVideo; ++i)
            MainLoop::StepFrame();
        EXPECT_NE(Playback::isExportingVideo, c.isTold);
        c.end();
        EXPECT_FALSE(Playback::isExportingVideo);
        EXPECT_FALSE(Playback::isPlaying);
        EXPECT_FALSE(Clock::IsRecording());
        EXPECT_FALSE(ActivityIndicator::IsShown());
        EXPECT_TRUE(UIMaster::Instance()->property("barsShown").toBool());
        EXPECT_FALSE(Board3DManager::GetCurrentTBOrbit()->gestures.Pause);
        EXPECT_EQ(OpenProject::GetCurrentBoardAsAnimated()->m_CurrentFrame, 1);
        EXPECT_EQ(WasToldOf(QuendaText::Export::VIDEO_FAILED_TEXT()), c.isTold);
        EXPECT_EQ(Storage::Read(file), QByteArray("old"));
        EXPECT_EQ(QDir(home.path()).entryList(QDir::AllEntries | QDir::NoDotAndDotDot).size(), 1);
    }
}

} // namespace
