/*
 * Sets up the board's cameras, ground, field and helper objects, and fits them to the window.
 * Build has to come first, because the other steps find the objects it made by name, by tag or as
 * the main camera. LayOut then decides whether the window counts as 4:3 and keeps that in
 * FieldScale::isFieldScaleForNot43, which the scale ratio and the bottom bar's height depend on.
 * It ends with FollowWindow, which can be repeated for a new window size without deciding the
 * shape again. The collider over the bottom bar is derived last, from the main camera as it then
 * stands.
 */
#include "scene2d/Scene2d.h"

#include "board/FieldScale.h"
#include "board/OpenProject.h"
#include "board/SportsPositions.h"
#include "board/VDCamera.h"
#include "engine/Camera.h"
#include "engine/Collider.h"
#include "engine/Renderer.h"
#include "engine/Scene.h"
#include "engine/Screen.h"
#include "scene2d/BoardPictures.h"
#include "scene2d/FieldController.h"
#include "scene2d/FieldGoals.h"
#include "scene2d/FieldVisualGameObject.h"
#include "scene2d/ShownViews.h"
#include "scene2d/cameras/BoardCameras.h"
#include "scene2d/cameras/ImageCameras.h"
#include "scene2d/items/ItemTemplates.h"
#include "shell/UserSettings.h"

namespace {

/// Field placements are measured from here.
constexpr Vector3 VIEW_PLACE{-61.458f, -120.11f, 0.0f};

constexpr float GROUND_SIZE = 400.0f; ///< more than upright pictures of tilted cameras show
constexpr Vector3 GROUND_CENTER{0.0f, 1.0f, 0.01f};
constexpr float GROUND_DEPTH = 1.0f; ///< export cameras see as far as its back
// One before the lines' queue, so that the ground is painted first and the lines and watermark
// come over it.
constexpr int GROUND_QUEUE = 1994;
constexpr int LINES_QUEUE = 1995;

constexpr float GUI_CAMERA_Z = -50.0f; ///< in front of all that is dragged out of the interface
constexpr float BAR_Z = -0.5f;         ///< in front of all board objects
constexpr float CONTROL_POINT_Z = -0.3f;
constexpr float WINDOW_HEIGHT = 768.0f; ///< that measures in pixels are meant for

SceneObject* AddObject(const char* name, SceneObject* parent, Vector3 position = {})
{
    SceneObject* object = SceneObject::Create(QString::fromLatin1(name), parent);
    object->SetPosition(position);
    return object;
}

// Two cameras share the view. The main one leaves out the layers GUI and DRAGGED; its child sees
// DRAGGED alone, on a transparent background, and moves along with it.
void BuildMainCamera(SceneObject* view)
{
    Camera* camera = AddObject("Main Camera", view)->Add<Camera>();
    camera->ClearColor = Color::FromBytes(24, 28, 26);
    camera->Mask = ~(Layers::Mask(Layers::GUI) | Layers::Mask(Layers::DRAGGED));
    Camera::SetMain(camera);
    Camera* above = AddObject("Drag Camera", camera->Object())->Add<Camera>();
    above->ClearColor = Color::Clear();
    above->Mask = Layers::Mask(Layers::DRAGGED);
}

/// What is dragged out of the interface: one unit is a pixel from the middle of the screen.
void BuildGuiCamera(SceneObject* container)
{
    SceneObject* object = AddObject("Gui Camera", container, {0, 0, GUI_CAMERA_Z});
    Camera* camera = object->Add<Camera>();
    camera->Orthographic = true;
    // Half the height in pixels makes one unit a pixel: a window 768 high gives 384, thus 768
    // units from bottom to top. FollowWindow sets it again for a new size.
    camera->HalfHeight = float(Screen::Height() / 2);
    camera->ClearColor = Color::Clear();
    camera->Mask = Layers::Mask(Layers::GUI);
    SceneObject* colliders = AddObject("UIColliders", object);
    // SetupButtonsColliders finds this object by the path "UIColliders/MainMenuCollider", so both
    // names have to stay. The collider gets its place and size there.
    SceneObject* menu = AddObject("MainMenuCollider", colliders);
    menu->Tag = QStringLiteral("MainMenuCollider");
    menu->Add<BoxCollider>();
}

/// The field with its ground; the field visual paints them.
void BuildField(SceneObject* view)
{
    auto* visual = view->Add<FieldVisualGameObject>();
    SceneObject* ground = AddObject("BackGround", view, GROUND_CENTER);
    visual->primaryBackgroundRenderer = ground->Add<MeshRenderer>(
        Mesh::QuadXY(GROUND_SIZE, GROUND_SIZE), std::make_shared<Material>(Shaders::UNLIT, GROUND_QUEUE));
    // The centre is moved back by half the depth, so the box begins at the ground's own plane and
    // reaches 1 unit behind it.
    ground->Add<BoxCollider>(Vector3(0, 0, GROUND_DEPTH / 2), Vector3(GROUND_SIZE, GROUND_SIZE, GROUND_DEPTH));

    SceneObject* field = AddObject("Campo", view);
    field->Tag = QStringLiteral("FieldView");
    // Turns the face-up quad towards the camera. The field's own z axis thereby runs up and down
    // the screen, which PlaceWatermark has to allow for.
    field->SetLocalEuler({90, 180, 0});
    visual->lineRenderer =
        field->Add<MeshRenderer>(BoardPictures::FaceUpQuad({Scene2d::FIELD_SIZE, Scene2d::FIELD_SIZE}),
                                 std::make_shared<Material>(Shaders::TRANSPARENT, LINES_QUEUE));
    SportsPositions::SetFieldColliderBounds(*field->Add<BoxCollider>());
    FieldGoals::Build(field);

    TextRenderer* mark = AddObject("Watermark", field)->Add<TextRenderer>();
    mark->SetText(QStringLiteral("VELDRIN"));
    mark->SetFontSize(24);
    mark->SetPixelSize(0.015f);
    mark->SetAnchor(TextRenderer::Anchor::MIDDLE_RIGHT);
    mark->SetColor({1, 1, 1, 0.3f});
    mark->OwnMaterial()->SetQueue(LINES_QUEUE);
    mark->Object()->SetActive(UserSettings::ShowWatermark()); // read before there was anything to hide
}

/// Shows where a curve that is being drawn bends.
void BuildCurveControlPoint(SceneObject* view)
{
    const std::shared_ptr<Material> material = std::make_shared<Material>(Shaders::TRANSPARENT, 3000); // over the ink
    material->SetMainTexture(BoardPictures::Disc());
    SceneObject* point = AddObject("CurveControlPoint", view, {0, 0, CONTROL_POINT_Z});
    point->Layer = Layers::WINDOW_ONLY;
    // Starts switched off. The layer WINDOW_ONLY sets it apart from the board's own objects, and
    // its z of -0.3 keeps it behind the bar's plane at -0.5.
    point->Add<MeshRenderer>(Mesh::QuadXY(0.4f, 0.4f), material)->SetEnabled(false);
}

/// Below the field's right corner, upright and undistorted.
void PlaceWatermark(const SceneObject& field)
{
    // The mark is a child of the field and takes on its turn and scale. Place and upright position
    // are therefore set anew from the field's world bounds, which must be final by now.
    SceneObject* mark = FieldController::GetFieldWatermarkGameObject();
    const Bounds area = field.Find<BoxCollider>()->WorldBounds();
    const Vector3 scale = field.WorldScale();
    mark->SetPosition({area.Max().x - 0.45f, area.Min().y + 0.4f, 0});
    mark->SetEuler({});
    // Cancels the field's scale, with y and z swapped because the field is turned by 90 degrees
    // about x. A field scale of 2, 1, 4 gives 0.5, 0.25, 1. No part of the field's scale may be
    // zero.
    mark->SetLocalScale({1 / scale.x, 1 / scale.z, 1 / scale.y});
}

} // namespace

void Scene2d::Build()
{
    ShownViews::Start();
    ItemTemplates::Register();
    SceneObject* container = AddObject("2dViewContainer", nullptr);
    SceneObject* view = AddObject("2dView", container, VIEW_PLACE);
    BuildMainCamera(view);
    AddObject("ObjectsParent", view);
    BuildField(view);
    BuildCurveControlPoint(view);
    ImageCameras::Build(AddObject("Cameras", view));
    // Hangs on the container and not on the view, since FollowWindow looks it up as
    // "2dViewContainer/Gui Camera".
    BuildGuiCamera(container);
}

void Scene2d::LayOut()
{
    constexpr float USUAL_SHAPE = 1024.0f / 768.0f;
    const float shape = float(Screen::Width()) / float(Screen::Height());
    // The tolerance takes in small deviations: 1280 x 960 is 1.333 and counts as 4:3, while 1280 x
    // 1024 is 1.25 and does not.
    const bool is43 = std::fabs(double(shape) - double(USUAL_SHAPE)) <= 0.01;
    // Has to be set before FollowWindow below, which reads it for the scale ratio and, through
    // BottomBarHeight, for the bar.
    FieldScale::isFieldScaleForNot43 = !is43;

    SceneObject* field = FieldController::GetFieldCoreGameObject();
    SportsPositions::SetFieldTransform(field, is43);
    // Follows SetFieldTransform because it reads the field's bounds and scale.
    PlaceWatermark(*field);

    const VDCamera preset; // boards bring their own
    Camera* camera = Camera::Main();
    camera->Object()->SetPosition(preset.GetPosition());
    camera->FieldOfView = preset.GetFov();
    camera->FarPlane = preset.GetFar();
    ImageCameras::Place(is43);
    FollowWindow();
}

void Scene2d::FollowWindow()
{
    // A window 768 high in 4:3 gives 1. One of 1920 x 1080 gives 1080 / 768 * 1.05, about 1.477.
    FieldScale::scaleRatio =
        float(Screen::Height()) / WINDOW_HEIGHT * (FieldScale::isFieldScaleForNot43 ? 1.05f : 1.0f);
    Scene::Find(QStringLiteral("2dViewContainer/Gui Camera"))->Find<Camera>()->HalfHeight = float(Screen::Height() / 2);
    if (OpenProject::m_CurrentBoardView)
        BoardCameras::FitCameraToWindow();
    // Comes after the camera has been fitted, as the collider is measured with rays through that
    // camera.
    SetupButtonsColliders();
}

float Scene2d::BottomBarHeight()
{
    // 768 pixels of height give 100 in 4:3 and 90 otherwise; 1080 pixels in a wide window give
    // about 126.6.
    return (FieldScale::isFieldScaleForNot43 ? 90.0f : 100.0f) / WINDOW_HEIGHT * float(Screen::Height());
}

void Scene2d::SetupButtonsColliders()
{
    const float height = BottomBarHeight();
    std::optional<Bounds> bar;
    const float width = float(Screen::Width());
    for (const Vector2 corner : {Vector2{0, 0}, Vector2{width, 0}, Vector2{0, height}, Vector2{width, height}}) {
        const Ray ray = Camera::Main()->RayThrough(corner);
        // Follows the ray to the plane z = BAR_Z. From a camera at z = -16 with a direction z of 1
        // that is 15.5 units along. The ray must not run parallel to the plane.
        const Vector3 place = ray.At((BAR_Z - ray.origin.z) / ray.direction.z);
        // The first corner starts the bounds with no size. Starting from a default box instead
        // could draw the origin into them.
        if (!bar)
            bar = Bounds{place, {}};
        bar->Encapsulate(place);
    }
    SceneObject* menu = Scene::Find(QStringLiteral("UIColliders/MainMenuCollider"));
    // The corners share one z, so the box is flat. Under a tilted camera they need not form a
    // rectangle, and the box then encloses them.
    menu->SetPosition(bar->center);
    menu->Find<BoxCollider>()->Size = bar->Size();
}
