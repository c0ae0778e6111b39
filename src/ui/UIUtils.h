#pragma once

#include "engine/Screen.h"
#include "engine/Vectors.h"

#include <QString>

class Camera;

/// Measures of the interface, and small services that go with them.
class UIUtils
{
public:
    static constexpr int DEFAULT_WIDTH = 1024; ///< the reference screen
    static constexpr int DEFAULT_HEIGHT = 768;
    // Sizes in which cropped pictures are stored.
    static constexpr int DEFAULT_LOGO_WIDTH = 320;
    static constexpr int DEFAULT_LOGO_HEIGHT = 505;
    static constexpr int DEFAULT_PLAYER_PHOTO_WIDTH = 200;
    static constexpr int DEFAULT_PLAYER_PHOTO_HEIGHT = 256;
    static constexpr int DEFAULT_CUSTOM_PLAYER_IMAGE_WIDTH = 310;
    static constexpr int DEFAULT_CUSTOM_PLAYER_IMAGE_HEIGHT = 396;

    static constexpr float WIDE_RES_FIELD_SCALE = 1.05f; ///< of the field's ground on wide screens
    static constexpr float FIELD_BOTTOM_BAR_RELATIVE_YPOS = 0.832f;
    static constexpr float PLAYER_DRAGGING_ZINDEX = -27; ///< where an object is held above the interface
    static float PLAYER_DRAGGING_SCALE() { return 43.9f * static_cast<float>(Screen::Height()) / 800.0f; }

    /// Shows what is being dragged out of the interface, above it.
    static Camera* uiCamera();
    /// Width and height of what a camera shows at a depth of the world.
    static Vector2 CalculateBounds(float z, const Camera& camera);
    static Vector2 CalculateRelativePos(Vector3 coordinates, const Camera& camera);

    static bool AlmostEqual(double a, double b) { return a - b <= 0.01 && b - a <= 0.01; }

    static bool IsPointerOverUIObject();
    static bool IsPointerOverUIObjectPrecise(Vector2 screen);

    /// An address as it is meant: copied from a chat, it may bring blanks, and marks for the direction of writing.
    static QString Pasted(const QString& address);
    static bool IsValidEmail(const QString& inputEmail);

    /// Opens a web page or begins a mail in the system's own program. Addresses may come from anywhere, so any other
    /// kind is refused.
    static void ShowWebPage(const QString& url);
};
