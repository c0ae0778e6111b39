#pragma once

#include "engine/Renderer.h"

#include <array>
#include <deque>

/// The ribbon behind an object that moves: widest and brightest at the object, gone where the object was too long ago.
/// Stands on an object of its own and lies in its plane.
class CustomTrail : public Component
{
public:
    explicit CustomTrail(SceneObject* target) : m_Target(target) {}

    float lifeTime = 1.0f;                   ///< of each place on the way, in game seconds
    std::array<float, 2> widths{0.5f, 0.0f}; ///< at the object and at the end
    bool disableTrail = false;               ///< once it has run out, it goes

    /// The colour's own alpha does not count.
    void SetColor(Color baseColor, float alphaMultiplier);
    /// At the object and at the end.
    static std::array<Color, 2> GetTrailColors(Color baseColor, float alphaMultiplier);
    void Clear() { m_Points.clear(); }
    const SceneObject* Target() const { return m_Target; }

protected:
    void OnCreated() override;
    void OnLateFrame() override;

private:
    struct Point
    {
        double timeCreated;
        Vector3 position;
    };
    void Follow();
    void Rebuild();

    Handle<SceneObject> m_Target;
    std::array<Color, 2> colors = GetTrailColors(Color::White(), 1.0f);
    std::deque<Point> m_Points; ///< newest first; the first one stays with the object
    double m_Time = 0.0;        ///< since it began: to the last digit the same in every playback
    std::shared_ptr<Mesh> m_Mesh = std::make_shared<Mesh>();
    Handle<MeshRenderer> m_Renderer;
};
