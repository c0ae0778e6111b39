/*
 * Draws a ring over an object's renderers after a camera has drawn its picture. Switching the
 * highlight on subscribes Draw to the cameras, and switching it off drops that subscription. Draw
 * collects the renderers anew each time and pairs them by index with a pool of materials, which
 * grows as needed until the next switch empties it.
 */
#include "scene2d/MyHighlightEffect.h"

#include "engine/Camera.h"
#include "engine/Renderer.h"
#include "engine/Scene.h"
#include "engine/SceneRenderer.h"
#include "scene2d/SelectionMarks.h"

#include <algorithm>

void MyHighlightEffect::SetHighlighted(bool highlighted)
{
    m_Materials.clear();
    m_Subscription =
        highlighted ? Camera::AfterDrawing.Subscribe([this](Camera* camera) { Draw(*camera); }) : Subscription();
    Scene::MarkChanged();
}

void MyHighlightEffect::Draw(const Camera& camera)
{
    if (!IsActiveAndEnabled() || !(camera.Mask & Layers::Mask(Object()->Layer)) || !SelectionMarks::AreSeenBy(camera))
        return;
    std::vector<Renderer*> renderers(targetRenderers.begin(), targetRenderers.end());
    if (renderers.empty())
        renderers = Object()->FindAllBelow<Renderer>(true);
    if (topRenderer)
        renderers.push_back(topRenderer.Get());
    while (m_Materials.size() < renderers.size())
        m_Materials.push_back(std::make_shared<Material>(Shaders::HIGHLIGHT));
    constexpr float WIDTH = 3.0f; // in units of the interface, on pictures of any size
    const Rect picture = camera.PixelRect();
    // The smaller ratio counts: a picture of 2048 by 1536 gives 3 * 2 = 6 pixels, one of 2048 by
    // 768 gives 3 * 1 = 3.
    const float width = WIDTH * std::min(picture.width / 1024.0f, picture.height / 768.0f);
    for (size_t i = 0; i < renderers.size(); ++i) {
        const std::shared_ptr<Material> shown = renderers[i] ? renderers[i]->SharedMaterial() : nullptr;
        if (!shown || !renderers[i]->IsActiveAndEnabled())
            continue;
        Material& material = *m_Materials[i];
        material.SetMainTexture(shown->MainTexture());
        material.SetTextureScale(shown->TextureScale());
        material.SetTextureOffset(shown->TextureOffset());
        material.Set(QStringLiteral("_Offset"), shown->Float(QStringLiteral("_Offset")));
        material.Set(QStringLiteral("_CutOff"), alphaCutOff);
        material.SetMainColor(highlightColor);
        material.Set(QStringLiteral("_OutlineColor"), outlineColor);
        // The top renderer comes last in the list and gets no outline, so it is filled with the
        // highlight colour but adds no ring of its own.
        material.Set(QStringLiteral("_OutlineWidth"), renderers[i] == topRenderer.Get() ? 0.0f : width);
        SceneRenderer::DrawOver(renderers[i], m_Materials[i]);
    }
}
