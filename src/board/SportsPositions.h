#pragma once

#include "engine/Vectors.h"
#include "shell/Sports.h"

#include <QStringList>

#include <array>

class BoxCollider;
class SceneObject;

/// What belongs to a sport or to a camera preset and never changes: playing positions, the field's collider and place,
/// and the tables of the six presets of the 2D camera. VDCamera says which table holds when.
class SportsPositions
{
public:
    // ---- Playing positions. The last one of each sport is the coach.
    static QStringList SPORTS_POSITIONS(Sports::SPORTID sport);   ///< names in the current language
    static int PositionRank(Sports::SPORTID sport, int position); ///< lower ranks are listed first
    static int COACH_POSITION_FOR_SPORT(Sports::SPORTID sport);
    static bool HasGoalkeepers(Sports::SPORTID sport);
    static bool IsGoalkeeper(int position); ///< in the sport that is played

    // ---- The field object and its collider, whose y is the height axis
    static constexpr Vector3 SOCCER_COLLIDER_CENTER{0.0f, 0.0f, -0.29f};
    static constexpr Vector3 SOCCER_COLLIDER_SIZE{8.65f, 0.0f, 9.45f};
    static constexpr Vector3 PHOTO_COLLIDER_CENTER{0.0f, 0.0f, -0.29f};
    static constexpr Vector3 PHOTO_COLLIDER_SIZE{10.05f, 0.0f, 9.45f};
    static void SetFieldColliderBounds(BoxCollider& collider);
    static void SetPhotoFieldColliderBounds(BoxCollider& collider, bool newPhotoCollider);
    static void SetFieldTransform(SceneObject* field, bool is43);
    static void SetFieldTransformForPhoto(SceneObject* field, bool is43);

    // ---- Camera presets, by index 0 to 5. Offered are 0, 1 and 3; older boards may carry the others.
    static constexpr int PRESETS = 6;
    using Vectors = std::array<Vector3, PRESETS>;
    using Floats = std::array<float, PRESETS>;
    using Ints = std::array<int, PRESETS>;
    using Names = std::array<const char*, PRESETS>;

    static constexpr std::array<int, 3> CameraIndexes{0, 1, 3};
    static const Ints CameraMapOldIndexes;

    // Perspective: the tilted view; Inv: from the other side. 43 and 169: the window's shape. Photo: photo fields.
    static const Vectors CamerasPositions43;
    static const Vectors CamerasPositions169;
    static const Vectors CamerasPositions43Perspective;
    static const Vectors CamerasPositions43PerspectiveInv;
    static const Vectors CamerasPositions169Perspective;
    static const Vectors CamerasPositions169PerspectiveInv;
    static const Vectors PhotoCamerasPositions43;
    static const Vectors PhotoCamerasPositions169;
    static const Vectors PhotoCamerasPositions43Perspective;
    static const Vectors PhotoCamerasPositions43PerspectiveInv;
    static const Vectors PhotoCamerasPositions169Perspective;
    static const Vectors PhotoCamerasPositions169PerspectiveInv;

    static const Vectors CamerasRotation;
    static const Vectors CamerasRotationPerspective;
    static const Vectors CamerasRotationPerspectiveInv;
    static const Floats CameraFov43;
    static const Floats CameraFov169;
    static const Floats CameraFov43Perspective;
    static const Floats CameraFov43PerspectiveInv;
    static const Floats CameraFov169Perspective;
    static const Floats CameraFov169PerspectiveInv;
    static const Floats CameraFar; ///< preset 0 would hide the board: the main camera takes CameraFarPerspective
    static const Floats CameraFarPerspective;
    static const Floats CameraFarPerspectiveInv;

    /// Width over height below which a preset no longer shows the whole board.
    static const Floats CameraMinimumAspectratio;
    static const Floats CameraMinimumAspectratioPerspective;
    static const Floats CameraMinimumAspectratioPerspectiveInv;
    static const Floats CameraMinimumAspectratio169;
    static const Floats CameraMinimumAspectratioPerspective169;
    static const Floats CameraMinimumAspectratioPerspectiveInv169;
    static const Floats CameraMinimumAspectratioPhoto;
    static const Floats CameraMinimumAspectratioPhotoPerspective;
    static const Floats CameraMinimumAspectratioPhotoPerspectiveInv;
    static const Floats CameraMinimumAspectratioPhoto169;
    static const Floats CameraMinimumAspectratioPhotoPerspective169;
    static const Floats CameraMinimumAspectratioPhotoPerspectiveInv169;

    // How board objects follow a preset.
    static const Floats CameraObjectScales;
    static const Vectors CameraPlayerRotation;
    static const Vectors CameraPlayerRotationInv;
    static const Vectors CameraObjectsRotation;
    static const Vectors CameraObjectsRotationInv;
    static const Vectors CameraObjectsRotationXAxis; ///< of items turned about their own x axis
    static const Vectors CameraObjectsRotationInvXAxis;
    static const Vectors CameraTextRotation;
    static const Ints CameraVerticalRotation; ///< which way upright pictures are turned
    static const Ints CameraTextAngle;        ///< steps of 45 degrees for items and texts
    static const Ints CameraTextAnglePerspective;
    static const Ints CameraTextAnglePerspectiveInv;

    /// Names of the scene cameras that draw images and thumbnails.
    static const Names CameraThumbs;
    static const Names PhotoCameraThumbs43;
    static const Names PhotoCameraThumbs169;
    static const Names CameraThumbs43Perspective;
    static const Names CameraThumbs43PerspectiveInv;
    static const Names CameraThumbs169Perspective;
    static const Names CameraThumbs169PerspectiveInv;
    static const Names PhotoCameraThumbs43Perspective;
    static const Names PhotoCameraThumbs43PerspectiveInv;
    static const Names PhotoCameraThumbs169Perspective;
    static const Names PhotoCameraThumbs169PerspectiveInv;
};
