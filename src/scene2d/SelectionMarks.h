#pragma once

#include "engine/Camera.h"
#include "engine/Renderer.h"
#include "engine/SceneObject.h"

/// Rings and frames around what is selected are there for the person at work: no picture of the board has them, though
/// they lie on the layer of what they mark.
namespace SelectionMarks {

inline bool AreSeenBy(const Camera& camera)
{
    constexpr int BOARD = Layers::Mask(Layers::DEFAULT);
    constexpr int WINDOW = Layers::Mask(Layers::WINDOW_ONLY);
    return (camera.Mask & (BOARD | WINDOW)) != BOARD; // without the board: what is dragged above it
}

/// Beside the renderer of such a frame.
class Frame : public Component
{
protected:
    void OnEnabled() override
    {
        m_Subscription = Camera::BeforeCulling.Subscribe(
            [this](const Camera* camera) { Object()->Find<Renderer>()->SetEnabled(AreSeenBy(*camera)); });
    }
    void OnDisabled() override { m_Subscription = {}; }

private:
    Subscription m_Subscription;
};

} // namespace SelectionMarks
