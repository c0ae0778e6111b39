#include "board/SportsPositions.h"
#include "engine/Camera.h"
#include "engine/Collider.h"
#include "engine/DrawList.h"
#include "engine/Screen.h"
#include "project/ProjectFixture.h"
#include "scene2d/FieldController.h"
#include "scene2d/ObjectGameObject.h"
#include "scene2d/cameras/BoardCameras.h"
#include "scene2d/cameras/PresetCameras.h"
#include "scene2d/ink/InkOverlay.h"

#include <QSize>

namespace {

using OBJECT_TYPE = ObjectModel::OBJECT_TYPE;

class CameraTests : public ProjectFixture
{
};

TEST_F(CameraTests, TheNextPresetIsOneOfThoseOffered)
{
    const std::pair<int, int> cases[] = {{0, 1}, {1, 3}, {3, 0}, {2, 3}, {4, 0}, {5, 0}};
    for (const auto& [before, after] : cases) {
        BoardCameras::ChangeCamera(before, true, false);
        BoardCameras::NextCamera();
        EXPECT_EQ(Current().m_Camera, (VDCamera{after, false, false})) << before;
    }
}

TEST_F(CameraTests, ObjectsFollowThePresetAndComeBack)
{
    const auto goal = AddItem(OBJECT_TYPE::GOAL_FRONT);
    const auto cone = AddItem(OBJECT_TYPE::CONE);
    const auto player = Player(Current(), 0);
    player->SetNormPosition({0.4f, 0.4f}, true);
    const auto looks = [&] {
        std::vector<Vector3> values;
        for (const ObjectView* view : std::initializer_list<ObjectView*>{goal.get(), cone.get(), player.get()}) {
            const SceneObject* object = view->m_AssociatedGameObject;
            values.push_back(object->LocalScale());
            values.push_back(object->Up());
            values.push_back(object->Right());
        }
        return values;
    };
    const std::vector<Vector3> before = looks();
    BoardCameras::ChangeCamera(1, true, true);
    const std::vector<Vector3> changed = looks();
    EXPECT_EQ(changed[0], before[0]) << "a goal keeps its size on the field";
    EXPECT_EQ(changed[3], before[3] * 0.72f);
    EXPECT_TRUE(cone->m_AssociatedGameObject->FindChild("perspective")->IsActive());
    const auto added = AddItem(OBJECT_TYPE::CONE);
    EXPECT_EQ(added->m_AssociatedGameObject->LocalScale(), changed[3]);
    BoardCameras::ChangeCamera(0, false, false);
    const std::vector<Vector3> after = looks();
    for (size_t i = 0; i < before.size(); ++i)
        EXPECT_LT(Vector3::Distance(after[i], before[i]), 1e-4f) << i;
}

TEST_F(CameraTests, InkStaysOnTheFieldWhoseSizeComesWithTheBoard)
{
    const auto strokeAt = [](Vector3 place) {
        DrawList().Fill(*Camera::Main());
        return Rays::Nearest({{place.x, place.y, -16}, {0, 0, 1}}).collider->Object()->Layer == Layers::INK;
    };
    const auto draw = [] { Current().m_InkOverlay->CreateStrokeFromSpacePoints({{6, -1}, {6, 1}}); };
    draw();
    BoardManager::SelectBoard(0);
    Current().m_FieldModel.currentTexture = FieldModel::FieldTexture::PHOTO;
    BoardManager::RefreshCurrentBoard();
    draw();
    for (const int board : {1, 2, 1}) {
        BoardManager::SelectBoard(board);
        EXPECT_TRUE(strokeAt({6, 0})) << board;
    }
}

TEST_F(CameraTests, BallsRiseTowardsATiltedCameraHoweverTheyAreTurned)
{
    const auto ball = AddItem(OBJECT_TYPE::BALL); // never turned
    const auto other = AddItem(OBJECT_TYPE::RUGBY_BALL);
    const auto facing = [](const ItemView& item) {
        return item.m_AssociatedGameObject->FindChild("perspective")->Up();
    };
    BoardCameras::ChangeCamera(1, true, false);
    EXPECT_LT(Vector3::Distance(facing(*other), facing(*ball)), 1e-4f);
    ObjectGameObject::Of(*other)->Rotate();
    EXPECT_LT(Vector3::Distance(facing(*other), facing(*ball)), 1e-4f);
}

TEST_F(CameraTests, ABoardWithAnUnknownPresetIsSeenFromAbove)
{
    Current().m_Camera.cameraIndex = 77;
    BoardManager::SelectBoard(1);
    EXPECT_EQ(Camera::Main()->Object()->Position(), SportsPositions::CamerasPositions43[0]);
    BoardManager::AddText("Press");
    EXPECT_EQ(Current().m_TextObjects.textList[0]->currentScale2D, 1.0f);
    BoardCameras::NextCamera();
    EXPECT_EQ(Current().m_Camera.cameraIndex, 1);
}

TEST_F(CameraTests, TheFieldFitsWindowsThatBecomeNarrower)
{
    for (const QSize first : {QSize(1024, 768), QSize(1920, 1080)}) {
        Screen::SetSize(first.width(), first.height());
        Scene2d::LayOut();
        for (const VDCamera& preset : {VDCamera{0, false, false}, VDCamera{0, true, false}, VDCamera{0, true, true},
                                       VDCamera{1, false, false}, VDCamera{3, true, true}}) {
            BoardCameras::ChangeCamera(preset.cameraIndex, preset.perspective, preset.reverse);
            EXPECT_FLOAT_EQ(Camera::Main()->FieldOfView, preset.GetFov())
                << first.width() << " " << preset.cameraIndex << preset.perspective << preset.reverse;
        }
        BoardCameras::ChangeCamera(0, false, false);
        Screen::SetSize(768, 1024);
        const Bounds field = BoardManager::Field2DCollider()->WorldBounds();
        EXPECT_GE(Camera::Main()->WorldToViewport(field.Min()).x, -1e-4f);
        EXPECT_LE(Camera::Main()->WorldToViewport(field.Max()).x, 1 + 1e-4f);

        BoardCameras::ChangeCamera(1, true, false); // from behind a goal: the other one comes into sight
        const Vector3 otherGoal = Camera::Main()->WorldToViewport({field.Max().x, field.center.y, field.center.z});
        ASSERT_LT(otherGoal.y, 1);
        EXPECT_LT(otherGoal.z, Camera::Main()->FarPlane);
    }
    Screen::SetSize(1024, 768);
}

TEST_F(CameraTests, AnImageShowsWhatStandsAboveTheBar)
{
    const float bar = Scene2d::BottomBarHeight();
    const float seen = float(Screen::Height()) - bar;
    for (const VDCamera& preset : {VDCamera{0, false, false}, VDCamera{3, false, false}, VDCamera{0, true, false}}) {
        BoardCameras::ChangeCamera(preset.cameraIndex, preset.perspective, preset.reverse);
        const Camera& main = *Camera::Main();
        const float minimum = preset.GetCurrentCameraMinimumAspectRatio();
        const Camera* camera = PresetCameras(preset).GetThumbCamera(true, 0, minimum + 0.2f);
        ASSERT_EQ(camera->Object()->Name, "ExportCamera");
        EXPECT_FLOAT_EQ(camera->Aspect(), minimum + 0.2f);
        // What lies on the upper edge and just above the bar is on the image's edges.
        Collider* ground = FieldController::GetFieldBackgroundCollider();
        const auto heightInImage = [&](float screenY) {
            const Vector2 place{float(Screen::Width()) / 2, screenY};
            return camera->WorldToViewport(ground->Hit(main.RayThrough(place)).point).y;
        };
        if (!preset.perspective) {
            EXPECT_NEAR(heightInImage(bar), 0, 1e-3f);
            EXPECT_NEAR(heightInImage(bar + seen), 1, 1e-3f);
        }
    }
}

TEST_F(CameraTests, ANarrowImageStillShowsTheBoardsWidth)
{
    const VDCamera preset = Current().m_Camera;
    const float minimum = preset.GetCurrentCameraMinimumAspectRatio();
    const auto widthAt = [&](float aspect) {
        const Camera* camera = PresetCameras(preset).GetThumbCamera(true, 0, aspect);
        EXPECT_FLOAT_EQ(camera->Aspect(), aspect);
        return camera->Aspect() * std::tan(camera->FieldOfView * Numbers::RADIANS / 2);
    };
    EXPECT_NEAR(widthAt(minimum), widthAt(minimum - 0.3f), 1e-4f);
    EXPECT_GT(widthAt(minimum + 0.3f), widthAt(minimum) + 0.1f);

    const Camera* upright = PresetCameras(preset).GetThumbCamera(true, 1, 1 / 1.6f);
    EXPECT_NEAR(upright->Aspect(), 1 / 1.6f, 1e-4f);
    EXPECT_LT(std::fabs(upright->Object()->Up().y), 1e-3f) << "lies on its side";
    EXPECT_EQ(BoardCameras::override2DFaceCamera, upright);
    BoardCameras::override2DFaceCamera = nullptr;
}

TEST_F(CameraTests, PredefinedCamerasStandInWhenFittedOnesAreOff)
{
    PresetCameras::USE_DYNAMIC_EXPORT_CAM = false;
    const std::pair<VDCamera, const char*> cases[] = {{{0, false, false}, "ThumbCamera"},
                                                      {{3, false, true}, "ThumbCamera2"},
                                                      {{1, true, false}, "Perspective1_43"},
                                                      {{3, true, true}, "Perspective2_43_inv"},
                                                      {{-5, false, false}, "ThumbCamera"}};
    for (const auto& [preset, name] : cases)
        EXPECT_EQ(PresetCameras(preset).GetThumbCamera(true, 0)->Object()->Name, name);
    EXPECT_EQ((PresetCameras({3, true, true}).GetThumbCamera(true, 1)->Object()->Name), "Perspective2_169_invVertical");
    // Whichever way a portrait camera lies, tokens stand upright in it.
    const auto player = Player(Current(), 0);
    player->SetNormPosition({0.4f, 0.4f}, true);
    for (const int preset : {0, 1, 3}) {
        BoardCameras::ChangeCamera(preset, false, false);
        const Camera* camera = PresetCameras(Current().m_Camera).GetThumbCamera(true, 1);
        EXPECT_NEAR(Vector3::Angle(player->m_AssociatedGameObject->Up(), camera->Object()->Up()), 0, 0.1f) << preset;
    }
    BoardCameras::override2DFaceCamera = nullptr;
    PresetCameras::USE_DYNAMIC_EXPORT_CAM.reset();
}

} // namespace
