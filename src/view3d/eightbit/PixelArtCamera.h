#pragma once

#include "view3d/Camera3D.h"

#include <QSize>

class PostEffect;

/// Sees the field as games of the eighties did: from above at a slant, without perspective, in large pixels. It turns
/// round the field, and goes along with its target as far as the field reaches. One finger turns the view; two, the
/// wheel and the arrow keys move and zoom it.
class PixelArtCamera : public Camera3D
{
public:
    static constexpr float PITCH = 40.0f; ///< degrees that it looks down
    static constexpr int ROWS = 500;      ///< of pixels; in a window about so many, as each fills some of the screen's
    static constexpr int SHADES = 6;      ///< of red, green and blue
    static QSize PictureSize();           ///< in the window's shape, with an even width

    Handle<SceneObject> defaultTarget; ///< the field

    float Yaw() const { return rotation; }
    void SetAngle(float angle); ///< at once
    int PixelsPerUnit() const;
    void ResetPPU(); ///< to the whole field, as it is seen from here
    void SetNewTarget(SceneObject* newTarget, bool resetPanning, SceneObject* referenceCamera,
                      bool ignoreCamera) override;
    void SingleTap() override;

protected:
    void OnCreated() override;
    void OnEnabled() override { ResetPPU(); }
    void OnFrame() override;
    void OnLateFrame() override { Apply(); }

private:
    float DefaultPPU() const;
    void Turn(float movement);
    void Pan(Vector2 movement);             ///< in pixels of the screen: the ground follows
    void Zoom(float factor, Vector2 place); ///< what is seen there stays there
    void ReadArrowKeys();
    void Apply();
    Vector3 Base() const; ///< the target's place on the ground
    Vector3 WithinField(Vector3 middle) const;

    PostEffect* m_Picture = nullptr;
    Vector3 pan; ///< from the target to what lies in the middle of the picture
    Vector3 m_Middle;
    float rotation = 0.0f;
    float idealYaw = 0.0f;
    float ppuFloat = 6.0f; ///< counts in whole pixels
    bool m_IsHeld = false;
};
