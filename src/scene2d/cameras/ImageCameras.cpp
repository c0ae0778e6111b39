/*
 * Creates the cameras that draw pictures and puts them where the tables in SportsPositions and the
 * height of the bottom bar want them. Build makes disabled cameras under one parent, and Place
 * finds them again by name, so Build has to come first. Both walk the list from Views, in which
 * one name can occur more than once. Place works in three passes that rest on each other: the
 * presets, then the two cameras over the field, then the upright cameras, which copy their twins.
 */
#include "scene2d/cameras/ImageCameras.h"

#include "board/SportsPositions.h"
#include "engine/Camera.h"
#include "engine/Collider.h"
#include "engine/Screen.h"
#include "scene2d/FieldController.h"
#include "scene2d/Scene2d.h"
#include "scene2d/cameras/PresetCameras.h"

namespace {

using Positions = SportsPositions;

constexpr float SHAPE = 256.0f / 160.0f; ///< of a thumbnail

/// The views of one kind of field on one window shape, preset by preset.
struct View
{
    // References into the static tables, so a View copies none of them. The same preset index is
    // used for all five.
    const Positions::Names& names;
    const Positions::Vectors& positions;
    const Positions::Vectors& rotations;
    const Positions::Floats& angles;
    const Positions::Floats& reaches;
};

/// Names that several views share belong to the first one.
std::vector<View> Views(bool is43)
{
    const auto& above = Positions::CamerasRotation;
    const auto& tilted = Positions::CamerasRotationPerspective;
    const auto& reversed = Positions::CamerasRotationPerspectiveInv;
    const auto& far = Positions::CameraFarPerspective;
    const auto& farReversed = Positions::CameraFarPerspectiveInv;
    // Only the first entry depends on is43; the others are the same for both window shapes.
    return {
        {Positions::CameraThumbs, is43 ? Positions::CamerasPositions43 : Positions::CamerasPositions169, above,
         is43 ? Positions::CameraFov43 : Positions::CameraFov169, far},
        {Positions::CameraThumbs43Perspective, Positions::CamerasPositions43Perspective, tilted,
         Positions::CameraFov43Perspective, far},
        {Positions::CameraThumbs43PerspectiveInv, Positions::CamerasPositions43PerspectiveInv, reversed,
         Positions::CameraFov43PerspectiveInv, farReversed},
        {Positions::CameraThumbs169Perspective, Positions::CamerasPositions169Perspective, tilted,
         Positions::CameraFov169Perspective, far},
        {Positions::CameraThumbs169PerspectiveInv, Positions::CamerasPositions169PerspectiveInv, reversed,
         Positions::CameraFov169PerspectiveInv, farReversed},
        {Positions::PhotoCameraThumbs43, Positions::PhotoCamerasPositions43, above, Positions::CameraFov43, far},
        {Positions::PhotoCameraThumbs169, Positions::PhotoCamerasPositions169, above, Positions::CameraFov169, far},
        {Positions::PhotoCameraThumbs43Perspective, Positions::PhotoCamerasPositions43Perspective, tilted,
         Positions::CameraFov43Perspective, far},
        {Positions::PhotoCameraThumbs43PerspectiveInv, Positions::PhotoCamerasPositions43PerspectiveInv, reversed,
         Positions::CameraFov43PerspectiveInv, farReversed},
        {Positions::PhotoCameraThumbs169Perspective, Positions::PhotoCamerasPositions169Perspective, tilted,
         Positions::CameraFov169Perspective, far},
        {Positions::PhotoCameraThumbs169PerspectiveInv, Positions::PhotoCamerasPositions169PerspectiveInv, reversed,
         Positions::CameraFov169PerspectiveInv, farReversed},
    };
}

/// Upright pictures, and the view that each turns.
constexpr const char* UPRIGHT[][2] = {
    {"ThumbCameraVertical", "ThumbCamera"},
    {"ThumbCamera1Vertical", "ThumbCamera1"},
    {"ThumbCamera2Vertical", "ThumbCamera2"},
    {"Perspective1_169Vertical", "Perspective1_169"},
    {"Perspective1_169_invVertical", "Perspective1_169_inv"},
    {"Perspective2_169Vertical", "Perspective2_169"},
    {"Perspective2_169_invVertical", "Perspective2_169_inv"},
};

Camera* Find(const char* name)
{
    // Looks under the fixed scene path that PresetCameras uses, so the parent given to Build must
    // be the object at the end of that path.
    return PresetCameras::GetCameraByName(QString::fromLatin1(name));
}

void Add(SceneObject* parent, const QString& name)
{
    Camera* camera = SceneObject::Create(name, parent)->Add<Camera>();
    camera->SetEnabled(false); // draws when a picture is wanted
    camera->Mask = ~(Layers::Mask(Layers::GUI) | Layers::Mask(Layers::WINDOW_ONLY));
}

/// The two cameras from above that fit the area for objects into the picture.
void PlaceOverField(Camera& camera, bool is43)
{
    const Vector3 center = FieldController::GetInFieldCoreGameObjectCollider()->WorldBounds().center;
    camera.Object()->SetPosition({center.x, center.y, is43 ? -13.6f : -13.95f});
    camera.Object()->SetEuler({});
    camera.FieldOfView = 60.0f;
}

/// As the preset has it on a window, without the part below the bar.
void PlaceByPreset(Camera& camera, const View& view, int preset)
{
    const float bar = Scene2d::BottomBarHeight() / float(Screen::Height());
    const float half = std::tan(view.angles[preset] * Numbers::RADIANS / 2);
    SceneObject* object = camera.Object();
    object->SetEuler(view.rotations[preset]);
    // Forward is held at 0.1 or more, so that a view almost level with the field neither divides
    // by zero nor gives a negative distance.
    const float distance = -view.positions[preset].z / std::max(0.1f, object->Forward().z); // to the field
    // The part above the bar has its middle higher than the window's, by the bar's share of half
    // the picture's height. That height is taken where the line of sight meets the field.
    object->SetPosition(view.positions[preset] + object->Up() * (distance * half * bar));
    // With 60 degrees and a bar of 0.1, half is 0.577; times 0.9 it is 0.520, which gives about
    // 54.9 degrees.
    camera.FieldOfView = 2 * std::atan(half * (1 - bar)) * Numbers::DEGREES;
}

} // namespace

void ImageCameras::Build(SceneObject* parent)
{
    Add(parent, QStringLiteral("ExportCamera"));
    // The names don't depend on the argument, so either value would do here. The check for a child
    // keeps a shared name down to one camera.
    for (const View& view : Views(true))
        for (const char* name : view.names)
            if (!parent->FindChild(QString::fromLatin1(name)))
                Add(parent, QString::fromLatin1(name));
    for (const auto& pair : UPRIGHT)
        Add(parent, QString::fromLatin1(pair[0]));
}

void ImageCameras::Place(bool is43)
{
    const std::vector<View> views = Views(is43);
    for (auto view = views.rbegin(); view != views.rend(); ++view) // the first one to name a camera has the last word
        for (int preset = Positions::PRESETS - 1; preset >= 0; --preset) {
            Camera* camera = Find(view->names[preset]);
            PlaceByPreset(*camera, *view, preset);
            camera->FarPlane = view->reaches[preset];
        }
    // Has to follow the presets, which place these two cameras as well. The far plane isn't
    // touched here and stays as the table has it.
    for (const char* name : {"ThumbCamera", "PhotoThumbCamera"})
        PlaceOverField(*Find(name), is43);
    // Twins must have their final place by now, since position, rotation, angle and far plane all
    // derive from them.
    for (const auto& [name, twinName] : UPRIGHT) {
        const Camera* twin = Find(twinName);
        Camera* camera = Find(name);
        camera->Object()->SetPosition(twin->Object()->Position());
        camera->Object()->SetRotation(twin->Object()->Rotation());
        // The view of the whole field is turned; the others look along it already, and leave out what is beside it.
        const bool turned = twinName == QLatin1StringView("ThumbCamera");
        if (turned)
            camera->Object()->Rotate({0, 0, -90});
        const float room = turned ? 1.0f : 1.15f;
        // An upright picture is as high as its twin is wide, so the tangent of the half angle
        // grows by 1.6. From 60 degrees, 0.577 becomes 0.924, or about 85.5 degrees.
        camera->FieldOfView =
            2 * std::atan(std::tan(twin->FieldOfView * Numbers::RADIANS / 2) * SHAPE * room) * Numbers::DEGREES;
        camera->FarPlane = twin->FarPlane * 2; // more is seen above
    }
}
