#include "engine/Camera.h"
#include "engine/MainLoop.h"
#include "engine/Screen.h"
#include "mainscreen/MainButtons.h"
#include "project/ProjectFixture.h"
#include "shell/ProgramRun.h"
#include "view3d/Board3DManager.h"
#include "view3d/TBOrbit.h"
#include "view3d/dialogs/Tutorial3D.h"
#include "view3d/menu/ThreeDUI.h"

namespace {

TEST(RectResizer, KeepsShapeAndBoundary)
{
    const RectResizer limits{{0, 0, 1000, 500}, 100};
    const QRectF rect(600, 100, 200, 100);
    const struct
    {
        const char* what;
        QRectF expected;
        QRectF got;
    } CASES[] = {
        {"inwards", {650, 125, 150, 75}, limits.Resized(rect, {50, 5}, RectResizer::TopLeft)},
        {"upright leads", {600, 100, 300, 150}, limits.Resized(rect, {10, 50}, RectResizer::BottomRight)},
        {"too small", {600, 150, 100, 50}, limits.Resized(rect, {-900, 0}, RectResizer::TopRight)},
        {"beyond the side", {600, 0, 400, 200}, limits.Resized(rect, {900, 0}, RectResizer::TopRight)},
        {"beyond the lower edge", {0, 100, 800, 400}, limits.Resized(rect, {-900, 900}, RectResizer::BottomLeft)},
        {"dragged out", {800, 0, 200, 100}, limits.Dragged(rect, {900, -900})},
    };
    for (const auto& [what, expected, got] : CASES)
        EXPECT_EQ(got, expected) << what;
}

class OverviewTests : public ProjectFixture
{
protected:
    OverviewTests()
    {
        ProgramRun::Instance = SceneObject::Create("Run")->Add<Component>();
        MainButtons::Instance()->Initialize();
    }
    static void Open()
    {
        MainButtons::Instance()->Open3D();
        MainLoop::StepFrame();
    }
};

TEST_F(OverviewTests, PicturesHaveTheMapWhereTheWindowHasIt)
{
    const std::shared_ptr<PlayerView> player = Player(Current(), 3);
    player->SetNormPosition({0.25f, 0.75f}, true);
    Open();
    EXPECT_EQ(Board3DManager::PictureCameras().size(), 1u);

    ThreeDUI& overlay = *ThreeDUI::Instance();
    overlay.OpenCameraOverview();
    const QRectF first = overlay.Overview();
    EXPECT_NEAR(first.width(), 0.25 * 1024, 1);
    overlay.BeginMove();
    overlay.Drag({-300, 200});
    overlay.BeginMove();
    overlay.Resize({100, 0}, RectResizer::BottomRight);
    const QRectF map = overlay.OverviewMap();
    EXPECT_NEAR(overlay.Overview().x(), first.x() - 300, 0.01);
    EXPECT_NEAR(overlay.Overview().width(), first.width() + 100, 0.01);

    const std::vector<Camera*> cameras = Board3DManager::PictureCameras();
    ASSERT_EQ(cameras.size(), 3u) << "the scene, the frame, the map";
    Camera* const camera = cameras.back();
    camera->SetTarget(std::make_shared<RenderTarget>(2048, 1536));
    camera->Render();
    const SceneObject* body = Board3DManager::instance()->GetGameObjectFromObjectView(player.get());
    const Vector3 place = camera->WorldToScreen(body->Position());
    EXPECT_NEAR(place.x / 2, map.x() + 0.26 * map.width(), 0.02 * map.width());
    EXPECT_NEAR(768 - place.y / 2, map.y() + 0.74 * map.height(), 0.02 * map.height());
    camera->SetTarget(nullptr);

    MainButtons::Instance()->Close3D();
    Open();
    EXPECT_TRUE(overlay.isOverviewEnabled);
    EXPECT_EQ(overlay.OverviewMap(), map) << "until the program ends";
}

TEST_F(OverviewTests, TheTutorialComesOnceAndHoldsTheCamera)
{
    UserSettings::m_Tutorial3d = false;
    Open();
    const auto* tutorial = DialogController::Get<Tutorial3D>();
    ASSERT_TRUE(DialogController::IsCurrentDialog(tutorial));
    const bool& isHeld = Board3DManager::GetCurrentTBOrbit()->gestures.Pause;
    EXPECT_TRUE(isHeld);
    DialogController::CancelButtonClicked();
    EXPECT_FALSE(tutorial->IsShown() || isHeld);

    MainButtons::Instance()->Close3D();
    Open();
    EXPECT_FALSE(DialogController::IsDialogOpen());
}

} // namespace
