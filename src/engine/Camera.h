#pragma once

#include "engine/Component.h"
#include "engine/Daylight.h"
#include "engine/Event.h"
#include "engine/Geometry.h"
#include "engine/SceneObject.h"
#include "engine/Texture.h"

#include <memory>
#include <optional>
#include <vector>

/// Looks along its object's +z and draws what it sees: into the window's board view, or into a target of its own.
/// Screen points are physical pixels from the lower left corner, with the depth along the view as z.
class Camera : public Component
{
public:
    enum class Clear
    {
        SKY,
        COLOR,
        DEPTH,
        NOTHING
    };

    bool Orthographic = false;
    float FieldOfView = 60.0f; ///< vertical, in degrees
    float HalfHeight = 5.0f;   ///< of an orthographic view, in world units
    float NearPlane = 0.3f;
    float FarPlane = 1000.0f;
    Rect Viewport{0, 0, 1, 1}; ///< part of the target
    Clear ClearMode = Clear::COLOR;
    Color ClearColor = Color::Black();
    int Mask = Layers::ALL;
    float Depth = 0.0f; ///< cameras with less are drawn first
    /// One of several that see all round from the same place. So that their pictures fit together, haze, details and
    /// what faces the camera go by the way to the eye.
    bool Panoramic = false;

    /// The camera that shows the board in the window; the 3D view puts its own in place.
    static Camera* Main();
    static void SetMain(Camera* camera);

    /// None: the window.
    const std::shared_ptr<RenderTarget>& Target() const { return m_Target; }
    void SetTarget(std::shared_ptr<RenderTarget> target);
    int PixelWidth() const;
    int PixelHeight() const;
    Rect PixelRect() const; ///< the viewport on the target
    /// Width by height; follows the target until set, and again after a reset.
    float Aspect() const;
    void SetAspect(std::optional<float> aspect) { m_Aspect = aspect; }
    /// None on the board: there, colours are seen as they are. Cameras of one place share it.
    const std::shared_ptr<const Daylight>& Light() const { return m_Light; }
    void SetLight(std::shared_ptr<const Daylight> light);
    void CopySettings(const Camera& other); ///< all but the place and the target

    Ray RayThrough(Vector2 screen) const;
    /// A negative depth gives the mirrored point behind the camera.
    Vector3 ScreenToWorld(Vector3 screenAndDepth) const;
    Vector3 WorldToScreen(Vector3 world) const;
    Vector3 WorldToViewport(Vector3 world) const;   ///< 0..1, with depth
    Vector2 HalfView(float depth) const;            ///< half of what is seen at a depth, in world units
    Quaternion RotationFacing(Vector3 world) const; ///< of what stands there and is turned to the camera
    Matrix4 ViewMatrix() const;
    Matrix4 ProjectionMatrix() const;

    /// The camera as it stands, for the many questions of one picture.
    class View
    {
    public:
        explicit View(const Camera& camera);
        bool Sees(const Bounds& bounds) const; ///< or it is only just out of the picture
        Vector3 ToScreen(Vector3 world) const; ///< as WorldToScreen()
        /// Along which distances to that place count. In a part of a panorama that is the way there.
        Vector3 LineOfSight(Vector3 world) const { return m_IsPanoramic ? (world - m_Eye).Normalized() : m_Forward; }
        float Depth(Vector3 world) const { return Vector3::Dot(LineOfSight(world), world - m_Eye); }
        /// How many pixels high a world unit is there.
        float ScaleAt(Vector3 world) const
        {
            return m_Pixels.height / (2.0f * HalfAt(std::max(m_Near, Depth(world))).y);
        }
        float Near() const { return m_Near; }

    private:
        Vector2 HalfAt(float depth) const { return m_NearHalf + m_Slope * (depth - m_Near); }

        bool m_IsPanoramic;
        Vector3 m_Eye, m_Right, m_Up, m_Forward;
        Rect m_Pixels;
        float m_Near;
        float m_Far;
        Vector2 m_NearHalf;
        Vector2 m_Slope; ///< of the planes that bound the view
        Vector2 m_Reach; ///< from the middle of a ball to such a plane, for each unit of its radius
    };

    /// Draws now, at any moment of a step, also when disabled. Several cameras may draw into one target in turn.
    void Render();
    struct Cost
    {
        int triangles = 0;
        int calls = 0; ///< of the graphics card
    };
    Cost LastPicture;

    /// Run for every camera and every picture; meanwhile Target() is what the picture is drawn into. Turn what faces
    /// the camera in the first one; in the second, SceneRenderer::DrawOver() adds to the picture.
    inline static Event<Camera*> BeforeCulling;
    inline static Event<Camera*> AfterDrawing;

    /// The vertical angle that shows the same width at another aspect.
    static float AngleForAspect(float verticalDegrees, float aspect, float otherAspect);

protected:
    void OnEnabled() override { s_Enabled.push_back(this); }
    void OnDisabled() override { std::erase(s_Enabled, this); }

private:
    friend class SceneRenderer;

    inline static Handle<Camera> s_Main;
    inline static std::vector<Camera*> s_Enabled; ///< those whose objects are shown
    std::shared_ptr<RenderTarget> m_Target;
    std::shared_ptr<const Daylight> m_Light;
    std::optional<float> m_Aspect;
};
