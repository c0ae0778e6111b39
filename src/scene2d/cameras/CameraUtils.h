#pragma once

#include "engine/Geometry.h"

#include <array>
#include <optional>

class Camera;
class Collider;

/// Fits a camera for images to the part of the board that another camera shows above the window's bottom bar.
class CameraUtils
{
public:
    /// What a screen rectangle covers of a plane: its middle and the middles of its edges.
    struct ScreenBounds
    {
        Vector3 center;
        Vector3 top;
        Vector3 bottom;
        Vector3 left;
        Vector3 right;
    };

    /// The part of the window's picture that no bar hides.
    static Rect SeenInWindow(const Camera& window);
    /// False, with the target as it was, when the plane does not fill the picture. An expanded aspect counts only
    /// beside a target aspect. `rotateCamera`: 0 upright, 1 turned to the right, others to the left.
    static bool PositionCameraRemovingUIBar(const Camera& reference, Camera& target, Collider& plane,
                                            std::optional<float> targetAspectRatio,
                                            std::optional<float> expandedAspectRatio, int rotateCamera,
                                            float minAspectRatioToFitContent);
    static std::optional<ScreenBounds> GetScreenBoundsOnWorldSpace(const Camera& camera, Collider& plane,
                                                                   const Rect& screen);
    /// Lets top and bottom touch the picture's edges. The camera keeps its direction.
    static void FocusCameraOnPlane(const ScreenBounds& bounds, Camera& camera);
    /// For a camera that looks straight down on a picture, of which a part has to be seen: it moves there, and shows as
    /// little beside the picture as can be, evenly.
    static void FocusCameraOnPicture(const Bounds& picture, const Bounds& part, Camera& camera);
    /// For a tilted one: all of the picture, in the middle. The camera keeps its direction.
    static void CenterPicture(const Bounds& picture, Camera& camera);
    /// As far as the plane's box reaches.
    static void RecalcultateFarPlaneForCamera(Camera& camera, const Collider& plane);
    /// For upright pictures: the camera shows the same, lying on its side.
    static void RotateCamera90Degrees(Camera& camera, bool right);
};
