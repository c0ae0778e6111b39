#include "scene2d/tokens/TokenRenderer.h"

#include "engine/TextDrawing.h"
#include "scene2d/BoardPictures.h"
#include "shell/QualityDefines.h"

namespace {

using NumberTextures = TokenRenderer::NumberTextures;

/// As large as the text's length allows, and no larger than a round token of the given size holds.
QFont NumberFont(const QString& text, int tokenSize)
{
    constexpr double WIDTH = 0.78; // of the token
    constexpr double REACH = 0.88; // from corner to corner
    const bool hasDigits = std::ranges::any_of(text, [](QChar c) { return c >= '0' && c <= '9'; });
    const int size = QualityDefines::GetPlayerNumberFontSize(!hasDigits, int(text.size()));
    const QSizeF ink = TextDrawing::Ink(text, TextDrawing::Font(size, true)).size();
    const double room =
        std::min(WIDTH * tokenSize / ink.width(), REACH * tokenSize / std::hypot(ink.width(), ink.height()));
    return TextDrawing::Font(int(size * std::min(1.0, room)), true);
}

NumberTextures DrawNumber(const QString& text)
{
    const int size = QualityDefines::GetPlayerNumberDimension();
    const auto makeTexture = [](std::shared_ptr<Picture> picture) {
        auto texture = std::make_shared<PictureTexture>(std::move(picture));
        texture->Anisotropy = QualityDefines::playerNumAniso;
        return texture;
    };
    const std::shared_ptr<Picture> number =
        TextDrawing::DrawMark(text, NumberFont(text, size), Color::White(), {size, size});
    return {makeTexture(number),
            makeTexture(TokenDrawings::OutlineOf(*number, int(QualityDefines::GetNumberShadowSize() / 2)))};
}

struct KnownLook
{
    TokenLook look;
    std::weak_ptr<Picture> picture;
    std::weak_ptr<Texture> texture;
};

/// With its picture, which is drawn when there is none.
std::pair<KnownLook&, std::shared_ptr<Picture>> Find(const TokenLook& look)
{
    static std::vector<KnownLook> known;
    const auto found = std::ranges::find(known, look, &KnownLook::look);
    if (found != known.end())
        if (std::shared_ptr<Picture> picture = found->picture.lock())
            return {*found, std::move(picture)};
    std::erase_if(known, [](const KnownLook& entry) { return entry.picture.expired(); });
    std::shared_ptr<Picture> picture = TokenDrawings::Draw(look);
    return {known.emplace_back(KnownLook{look, picture, {}}), std::move(picture)};
}

std::shared_ptr<Texture> TextureOf(const TokenLook& look)
{
    const auto& [known, picture] = Find(look);
    std::shared_ptr<Texture> texture = known.texture.lock();
    if (!texture)
        known.texture = texture = std::make_shared<PictureTexture>(picture);
    return texture;
}

} // namespace

std::shared_ptr<Picture> TokenRenderer::PictureOf(const TokenLook& look)
{
    return Find(look).second;
}

NumberTextures TokenRenderer::TexturesOf(const QString& text)
{
    static std::map<QString, std::pair<std::weak_ptr<Texture>, std::weak_ptr<Texture>>> known;
    if (text.isEmpty())
        return {};
    auto& entry = known[text];
    NumberTextures textures{entry.first.lock(), entry.second.lock()};
    if (!textures.number || !textures.outline) {
        std::erase_if(known, [&](const auto& other) { return other.first != text && other.second.first.expired(); });
        textures = DrawNumber(text);
        entry = {textures.number, textures.outline};
    }
    return textures;
}

void TokenRenderer::Rebuild()
{
    const Rect area = TokenDrawings::WithMargin(TokenDrawings::AreaOf(m_Look.shape));
    SetMesh(BoardPictures::QuadOver(area));

    // All in one renderer: then no part of another token can come between them.
    const auto body = std::make_shared<Material>(Shaders::UNLIT);
    body->SetMainTexture(TextureOf(m_Look));
    std::vector<std::shared_ptr<Material>> materials{body};
    Rect numberArea = TokenDrawings::NumberAreaOf(m_Look.shape, m_Number.offset);
    numberArea.y -= numberArea.height * (m_Number.stretch - 1) / 2;
    numberArea.height *= m_Number.stretch;
    const auto add = [&](const std::shared_ptr<Texture>& text, Color color) {
        const auto material = std::make_shared<Material>(Shaders::TRANSPARENT, body->Queue());
        material->SetMainTexture(text);
        material->SetMainColor(color);
        material->SetTextureScale({area.width / numberArea.width, area.height / numberArea.height});
        material->SetTextureOffset(
            {(area.x - numberArea.x) / numberArea.width, (area.y - numberArea.y) / numberArea.height});
        materials.push_back(material);
    };
    if (const NumberTextures textures = m_Number.isShown ? TexturesOf(m_Number.text) : NumberTextures();
        textures.number) {
        add(textures.outline, m_Number.outlineColor);
        add(textures.number, m_Number.color);
    }
    SetSharedMaterials(std::move(materials));
}
