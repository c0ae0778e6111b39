#pragma once

#include "engine/Component.h"
#include "view3d/eightbit/PixelPictures.h"

class Camera;
class Material;
class Mesh;

/// What is seen of a player in eight-bit mode: a small picture, turned to the camera, of the side that he shows it. Its
/// pixels are the camera's. It stands on a scene object of its own below the player, and is as large for everyone.
class PixelObject : public Component
{
public:
    void SetColors(const PixelColors& colors);
    void Show(const PixelPictures::Moment& moment);
    const PixelPictures::Moment& Shown() const { return m_Moment; }

    /// How he is turned, to the right of where the camera looks: 0 to 360 degrees. Cameras ask for it by themselves.
    float angleFromCamera = 0.0f;
    void LookAtCamera(const Camera& camera);
    Vector3 Top() const { return m_Top; } ///< over his head, for the last camera

protected:
    void OnCreated() override;

private:
    PixelColors m_Colors;
    PixelPictures::Moment m_Moment;
    std::shared_ptr<Mesh> m_Mesh;
    std::shared_ptr<Material> m_Material;
    int m_Size = 0; ///< pixels of the sheet's pictures
    Vector3 m_Top;
};
