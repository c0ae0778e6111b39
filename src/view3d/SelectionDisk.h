#pragma once

#include "engine/Color.h"
#include "engine/Component.h"

class MeshRenderer;

/// On the ground round whoever is chosen in the 3D view, a ring in his team's colour; below a thing, a pale disk. There
/// is one for all cameras.
class SelectionDisk : public Component
{
public:
    static constexpr float DEFAULT_SIZE = 1.75f;

    void SetTarget(SceneObject* target); ///< none: hidden
    void FadeOut() { Fade(FADED); }      ///< while an animation plays
    void FadeIn() { Fade(1.0f); }

protected:
    void OnCreated() override;

private:
    static constexpr float FADED = 0.5f;
    void Fade(float alpha);
    Task FadeTo(float alpha);
    void Paint();

    MeshRenderer* m_Inside = nullptr;
    MeshRenderer* m_Rim = nullptr;
    Color m_Color;
    float m_Alpha = 1.0f;
};
