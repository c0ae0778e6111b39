#pragma once

#include "engine/Color.h"
#include "engine/Component.h"

#include <vector>

class Camera;
class Material;
class Renderer;

/// The light over a selected object: every camera that shows the object draws it once more, in the colour of the
/// selection.
class MyHighlightEffect : public Component
{
public:
    std::vector<Handle<Renderer>> targetRenderers; ///< none: everything below the object
    float alphaCutOff = 0.5f;                      ///< what is less opaque stays dark: soft shadows
    Color highlightColor{1.0f, 0.92f, 0.2f, 0.45f};
    Color outlineColor{1.0f, 0.92f, 0.016f, 1.0f};

    void SetHighlighted(bool highlighted);

private:
    void Draw(const Camera& camera);

    std::vector<std::shared_ptr<Material>> m_Materials; ///< one for each renderer
    Subscription m_Subscription;                        ///< while highlighted
};
