#include "scene2d/tokens/NameTagRenderer.h"

#include "board/ExtensionMethods.h"
#include "scene2d/items/ItemPen.h"
#include "scene2d/tokens/TokenDrawings.h"

namespace {

constexpr Vector2 SIZE{1.96f, 0.4f};
constexpr double HEIGHT = 0.34;  ///< of the tag itself
constexpr double PADDING = 0.09; ///< between name and edge
constexpr double TAG_BORDER = 0.03;
constexpr int OUTLINE = 4;              ///< in pixels of the name's picture
constexpr double PIXELS_PER_UNIT = 140; ///< of that picture

/// Columns of a picture from the first to the last that is not empty.
int InkWidth(const Picture& text)
{
    int first = text.Width();
    int last = -1;
    for (int y = 0; y < text.Height(); ++y)
        for (int x = 0; x < text.Width(); ++x)
            if (text.Bytes()[(size_t(y) * text.Width() + x) * 4 + 3]) {
                first = std::min(first, x);
                last = std::max(last, x);
            }
    return std::max(0, last - first + 1);
}

/// Emoji in a name stay as they are.
QImage Lettered(const Picture& name, Color color)
{
    const QImage white = name.ToImage().convertToFormat(QImage::Format_ARGB32_Premultiplied);
    QImage letters = TokenDrawings::Tinted(white, color);
    for (int y = 0; y < white.height(); ++y) {
        const auto* const from = reinterpret_cast<const QRgb*>(white.constScanLine(y));
        auto* const to = reinterpret_cast<QRgb*>(letters.scanLine(y));
        for (int x = 0; x < white.width(); ++x)
            if (qRed(from[x]) != qAlpha(from[x]) || qBlue(from[x]) != qAlpha(from[x]))
                to[x] = from[x];
    }
    return letters;
}

} // namespace

void NameTagRenderer::Rebuild()
{
    constexpr float ALWAYS = 8.0f;
    constexpr float ABOVE_GROUND = 1.0f; // in tilted views the tag hangs down into the field
    if (!m_Name) {
        SetMesh(nullptr);
        SetSharedMaterials({});
        return;
    }
    SetMesh(Mesh::QuadXY(SIZE.x + 2 * ItemPen::MARGIN, SIZE.y + 2 * ItemPen::MARGIN));
    const auto material = std::make_shared<Material>(Shaders::UNLIT, m_OnTop ? 2001 : 2000);
    material->SetMainTexture(std::make_shared<PictureTexture>(Draw(m_Look, *m_Name->Source())));
    material->Set(QStringLiteral("_Offset"), ABOVE_GROUND);
    if (m_OnTop)
        material->Set(QStringLiteral("_ZTest"), ALWAYS);
    SetSharedMaterial(material);
}

std::shared_ptr<Picture> NameTagRenderer::Draw(const NameTagLook& tagLook, const Picture& name)
{
    const double width = InkWidth(name) / PIXELS_PER_UNIT;
    const QSizeF size = QSizeF(name.Width(), name.Height()) / PIXELS_PER_UNIT;
    const QRectF place(-size.width() / 2, -size.height() / 2, size.width(), size.height());
    ItemPen pen(SIZE);
    QPainter& painter = pen.Painter();
    if (tagLook.hasBackground) {
        const QRectF tag(-width / 2 - PADDING, -HEIGHT / 2, width + 2 * PADDING, HEIGHT);
        painter.setPen(QPen(tagLook.border.ToQt(), TAG_BORDER));
        painter.setBrush(ExtensionMethods::MadeReadable(tagLook.background, tagLook.text).ToQt());
        painter.drawRoundedRect(tag, HEIGHT / 2, HEIGHT / 2);
    }
    if (!tagLook.hasBackground)
        painter.drawImage(place, TokenDrawings::Tinted(*TokenDrawings::OutlineOf(name, OUTLINE), tagLook.outline));
    painter.drawImage(place, Lettered(name, tagLook.text));
    return pen.Finish();
}
