#pragma once

#include "engine/Color.h"
#include "engine/Component.h"

#include <vector>

class Camera;
class Material;
class Renderer;

/// The ring around a selected object, wherever the window shows the object. What is selected keeps its own colours:
/// they tell teams and equipment apart.
class MyHighlightEffect : public Component
{
public:
    std::vector<Handle<Renderer>> targetRenderers; ///< none: everything below the object
    Handle<Renderer> topRenderer;                  ///< the ring passes below what this one shows
    float alphaCutOff = 0.5f;                      ///< what is less opaque lies outside: soft shadows
    Color highlightColor{1.0f, 0.92f, 0.016f, 1.0f};
    Color outlineColor = Color::Black(); ///< around the ring, so that it shows on light ground as well

    void SetHighlighted(bool highlighted);

private:
    void Draw(const Camera& camera);

    std::vector<std::shared_ptr<Material>> m_Materials; ///< one for each renderer
    Subscription m_Subscription;                        ///< while highlighted
};
