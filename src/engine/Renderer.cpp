/*
 * Turns pictures, point lists and texts into the meshes and materials that get drawn. Materials
 * stay shared until a renderer first alters one; from then on it uses its own copy. Sprites and
 * texts keep a single quad whose corners are moved, while a line builds its strip at once in its
 * setters. Text setters mostly just mark the quad as out of date, and CurrentMesh() draws the
 * picture when it is next asked for.
 */
#include "engine/Renderer.h"

#include "engine/Scene.h"
#include "engine/TextDrawing.h"

namespace {

/// Board texts are drawn with this many texture pixels a font pixel, so that they stay crisp on dense screens.
constexpr int TEXT_DENSITY = 3;

/// Replaces a quad's corners, keeping its texture places.
void SetCorners(Mesh& mesh, const Rect& rect)
{
    // Goes round from the corner at x, y. The texture places stay as they were, so this order has
    // to match theirs.
    mesh.Points = {{rect.x, rect.y}, {rect.XMax(), rect.y}, {rect.XMax(), rect.YMax()}, {rect.x, rect.YMax()}};
    mesh.Changed();
}

} // namespace

Bounds Renderer::WorldBounds()
{
    const Bounds local = LocalBounds();
    const Matrix4& toWorld = Object()->ToWorld();
    const auto reach = [&](int row) {
        return std::fabs(toWorld(row, 0)) * local.extents.x + std::fabs(toWorld(row, 1)) * local.extents.y +
               std::fabs(toWorld(row, 2)) * local.extents.z;
    };
    return {toWorld.Point(local.center), {reach(0), reach(1), reach(2)}};
}

void Renderer::SetSharedMaterials(std::vector<std::shared_ptr<Material>> materials)
{
    m_Materials = std::move(materials);
    // New materials count as shared again, so the next OwnMaterial() makes a fresh copy.
    m_Own.assign(m_Materials.size(), false);
    Scene::MarkChanged();
}

std::shared_ptr<Material> Renderer::OwnMaterial(int index)
{
    if (index < 0 || index >= int(m_Materials.size()) || !m_Materials[index])
        return nullptr;
    if (!m_Own[index]) {
        m_Own[index] = true;
        // The copy takes the shared one's place in the list, so SharedMaterial() returns the copy
        // from now on.
        m_Materials[index] = m_Materials[index]->Copy();
    }
    return m_Materials[index];
}

MeshRenderer::MeshRenderer(std::shared_ptr<Mesh> mesh, std::shared_ptr<Material> material) : m_Mesh(std::move(mesh))
{
    SetSharedMaterial(std::move(material));
}

void MeshRenderer::SetMesh(std::shared_ptr<Mesh> mesh)
{
    m_Mesh = std::move(mesh);
    Scene::MarkChanged();
}

SpriteRenderer::SpriteRenderer() : m_Mesh(Mesh::QuadXY(0, 0))
{
    SetSharedMaterial(std::make_shared<Material>(Shaders::TRANSPARENT, 3000));
}

void SpriteRenderer::SetSprite(Sprite sprite)
{
    // Compared before m_Sprite is replaced. Sprites cut from the same picture keep the texture and
    // only move the section shown.
    if (sprite.picture != m_Sprite.picture)
        OwnMaterial()->SetMainTexture(sprite.picture ? std::make_shared<PictureTexture>(sprite.picture) : nullptr);
    m_Sprite = std::move(sprite);
    const Rect& part = m_Sprite.rect;
    // A part of 64 x 32 pixels at 32 pixels per unit becomes 2 x 1 units; with the pivot at 0.5,
    // 0.5 its quad starts at -1, -0.5. Without a picture the quad shrinks to nothing.
    const Vector2 size = m_Sprite.picture ? part.Size() / m_Sprite.pixelsPerUnit : Vector2();
    SetCorners(*m_Mesh, {-m_Sprite.pivot.x * size.x, -m_Sprite.pivot.y * size.y, size.x, size.y});
    if (m_Sprite.picture) {
        const float width = float(m_Sprite.picture->Width());
        const float height = float(m_Sprite.picture->Height());
        // As fractions of the picture: a part 64 wide at x = 64 in a picture 256 wide gives scale
        // 0.25 and offset 0.25.
        OwnMaterial()->SetTextureScale({part.width / width, part.height / height});
        OwnMaterial()->SetTextureOffset({part.x / width, part.y / height});
    }
}

void LineRenderer::SetPoints(std::vector<Vector3> points)
{
    if (points == m_Points)
        return;
    m_Points = std::move(points);
    Rebuild();
}

void LineRenderer::SetWidths(float start, float end)
{
    m_StartWidth = start;
    m_EndWidth = end;
    Rebuild();
}

void LineRenderer::SetColors(Color start, Color end)
{
    m_StartColor = start;
    m_EndColor = end;
    Rebuild();
}

// Makes two mesh points per line point and two triangles per section. Without any length the mesh
// stays empty, which also keeps the division by length from meeting zero.
void LineRenderer::Rebuild()
{
    m_Mesh->Clear();
    float length = 0.0f;
    for (size_t i = 1; i < m_Points.size(); ++i)
        length += Vector3::Distance(m_Points[i - 1], m_Points[i]);
    float way = 0.0f;
    for (size_t i = 0; length > 0.0f && i < m_Points.size(); ++i) {
        const Vector3 before = m_Points[i > 0 ? i - 1 : i];
        const Vector3 here = m_Points[i];
        const Vector3 after = m_Points[std::min(i + 1, m_Points.size() - 1)];
        way += Vector3::Distance(before, here);
        const Vector2 in = (here - before).XY().Normalized();
        const Vector2 out = (after - here).XY().Normalized();
        // Corners reach as far out as the edges meet, but sharp ones not for ever.
        const Vector2 along = (in + out).Normalized();
        // The cosine of half the turn. At a right angle it is 0.71, so the half width grows by
        // 1.41; from a turn of 120 degrees on, the floor of 0.5 holds it at twice the width.
        const float cosine = std::max(0.5f, Vector2::Dot(along, i > 0 ? in : out));
        const float t = way / length;
        const Vector2 side = Vector2{-along.y, along.x} * (Numbers::Mix(m_StartWidth, m_EndWidth, t) / 2.0f / cosine);
        m_Mesh->Points.insert(m_Mesh->Points.end(), {here + side, here - side});
        m_Mesh->TexturePlaces.insert(m_Mesh->TexturePlaces.end(), {{t, 1}, {t, 0}});
        m_Mesh->Colors.insert(m_Mesh->Colors.end(), 2, Color::Mix(m_StartColor, m_EndColor, t));
        // For the second point next is 2, which gives the triangles 0 1 2 and 2 1 3.
        if (const int next = int(i) * 2; i > 0)
            m_Mesh->Indices.insert(m_Mesh->Indices.end(), {next - 2, next - 1, next, next, next - 1, next + 1});
    }
    m_Mesh->Changed();
}

TextRenderer::TextRenderer() : m_Mesh(Mesh::QuadXY(0, 0))
{
    SetSharedMaterial(std::make_shared<Material>(Shaders::UNLIT));
}

void TextRenderer::SetText(const QString& text)
{
    Change(m_Text, text);
}

void TextRenderer::SetFontSize(int pixels)
{
    Change(m_FontSize, std::max(1, pixels));
}

void TextRenderer::SetColor(Color color)
{
    // With emoji the colour is part of the picture, which must be drawn again. Otherwise the
    // picture is white and tinting the material is enough.
    if (m_HasEmoji)
        return Change(m_Color, color);
    m_Color = color;
    OwnMaterial()->SetMainColor(color);
}

void TextRenderer::SetAnchor(Anchor anchor)
{
    Change(m_Anchor, anchor);
}

void TextRenderer::SetPixelSize(float units)
{
    Change(m_PixelSize, units);
}

template <class T>
void TextRenderer::Change(T& value, const T& newValue)
{
    if (value == newValue)
        return;
    value = newValue;
    m_Valid = false;
    Scene::MarkChanged();
}

std::shared_ptr<Mesh> TextRenderer::CurrentMesh()
{
    // Several changes between two pictures cost one rebuild. Asking for the bounds comes through
    // here too.
    if (!m_Valid) {
        m_Valid = true;
        Rebuild();
    }
    return m_Mesh;
}

void TextRenderer::Rebuild()
{
    const bool isLeft = m_Anchor == Anchor::UPPER_LEFT || m_Anchor == Anchor::MIDDLE_LEFT;
    const bool isRight = m_Anchor == Anchor::MIDDLE_RIGHT;
    const bool isUpper = m_Anchor == Anchor::UPPER_LEFT || m_Anchor == Anchor::UPPER_CENTER;
    const Qt::Alignment alignment = isLeft ? Qt::AlignLeft : isRight ? Qt::AlignRight : Qt::AlignHCenter;
    const QFont font = TextDrawing::Font(m_FontSize);
    const QSizeF size = TextDrawing::Size(m_Text, font);
    const QRectF drawn = TextDrawing::Reach(m_Text, font, alignment);
    if (!m_Text.isEmpty()) {
        const bool hadEmoji = std::exchange(m_HasEmoji, TextDrawing::HasColors(m_Text, font));
        const Color drawn = m_HasEmoji ? m_Color.WithAlpha(1.0f) : Color::White();
        OwnMaterial()->SetMainTexture(
            std::make_shared<PictureTexture>(TextDrawing::Draw(m_Text, font, drawn, alignment, TEXT_DENSITY)));
        // Also needed when the last emoji has just gone, as the material is then still white and
        // has to get the text's colour back.
        if (hadEmoji || m_HasEmoji)
            OwnMaterial()->SetMainColor(m_HasEmoji ? Color::White().WithAlpha(m_Color.a) : m_Color);
    }
    // The picture reaches further than the text's lines where letters lean out.
    const double left = drawn.left() - (isLeft ? 0.0 : isRight ? size.width() : size.width() / 2);
    // Picture y runs down, the object's y runs up. Centred text 20 high, drawn from -2 to 22, gets
    // its top at 2 + 10 = 12 and its bottom at 12 - 24 = -12 font pixels.
    const double top = -drawn.top() + (isUpper ? 0.0 : size.height() / 2);
    SetCorners(*m_Mesh, {float(left) * m_PixelSize, float(top - drawn.height()) * m_PixelSize,
                         float(drawn.width()) * m_PixelSize, float(drawn.height()) * m_PixelSize});
}
