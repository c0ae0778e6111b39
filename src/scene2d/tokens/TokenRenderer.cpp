#include "scene2d/tokens/TokenRenderer.h"

#include "engine/Scene.h"
#include "scene2d/BoardPictures.h"

namespace {

std::shared_ptr<Texture> TextureOf(const TokenLook& look)
{
    static std::vector<std::pair<TokenLook, std::weak_ptr<Texture>>> known;
    std::erase_if(known, [](const auto& entry) { return entry.second.expired(); });
    const auto found = std::ranges::find(known, look, [](const auto& entry) { return entry.first; });
    if (found != known.end())
        return found->second.lock();
    std::shared_ptr<Texture> texture = std::make_shared<PictureTexture>(TokenDrawings::Draw(look));
    known.emplace_back(look, texture);
    return texture;
}

} // namespace

void TokenRenderer::SetLook(const TokenLook& look)
{
    if (m_Look == look)
        return;
    m_Look = look;
    m_Valid = false;
    Scene::MarkChanged();
}

void TokenRenderer::SetNumber(const TokenNumber& number)
{
    if (m_Number == number)
        return;
    m_Number = number;
    m_Valid = false;
    Scene::MarkChanged();
}

std::shared_ptr<Mesh> TokenRenderer::CurrentMesh()
{
    if (!m_Valid)
        Rebuild();
    return MeshRenderer::CurrentMesh();
}

void TokenRenderer::Rebuild()
{
    m_Valid = true;
    const Rect area = TokenDrawings::WithMargin(TokenDrawings::AreaOf(m_Look.shape));
    SetMesh(BoardPictures::QuadOver(area));

    // All in one renderer: then no part of another token can come between them.
    const auto body = std::make_shared<Material>(Shaders::UNLIT);
    body->SetMainTexture(TextureOf(m_Look));
    std::vector<std::shared_ptr<Material>> materials{body};
    const Rect numberArea = TokenDrawings::NumberAreaOf(m_Look.shape, m_Number.offset);
    const auto add = [&](const std::shared_ptr<Texture>& text, Color color) {
        const auto material = std::make_shared<Material>(Shaders::TRANSPARENT, body->Queue());
        material->SetMainTexture(text);
        material->SetMainColor(color);
        material->SetTextureScale({area.width / numberArea.width, area.height / numberArea.height});
        material->SetTextureOffset(
            {(area.x - numberArea.x) / numberArea.width, (area.y - numberArea.y) / numberArea.height});
        materials.push_back(material);
    };
    if (m_Number.isShown && m_Number.text) {
        add(m_Number.outline, m_Number.outlineColor);
        add(m_Number.text, m_Number.color);
    }
    SetSharedMaterials(std::move(materials));
}
