/*
 * Lays pictures from one texture over what a camera sees, as quads of a single mesh standing in
 * the world just in front of it. SetSheet has to come before Add, which divides by the sheet's
 * size. For each camera, Begin works out what one pixel measures in the world and empties the
 * mesh, Add appends a quad, and Draw hands the mesh over.
 */
#include "view3d/LabelSheet.h"

#include "engine/Camera.h"
#include "engine/SceneRenderer.h"

LabelSheet::LabelSheet(SceneObject* object)
{
    constexpr int OVER_EVERYTHING = 4000;
    m_Material = std::make_shared<Material>(Shaders::TRANSPARENT, OVER_EVERYTHING);
    m_Material->Set(QStringLiteral("_ZTest"), 8.0f);
    m_Renderer = object->Add<MeshRenderer>(m_Mesh, m_Material);
    m_Renderer->SetEnabled(false);
}

void LabelSheet::SetSheet(const QImage& sheet)
{
    const auto texture = std::make_shared<PictureTexture>(Picture::FromImage(sheet));
    texture->Mipmaps = false;
    texture->Filtering = Texture::Filter::BILINEAR;
    m_Material->SetMainTexture(texture);
    m_Size = {float(sheet.width()), float(sheet.height())};
}

void LabelSheet::Begin(const Camera& camera)
{
    constexpr float DEPTH = 10.0f; ///< in front of the haze
    const Vector2 half = camera.HalfView(DEPTH);
    // HalfView gives half of what is seen at DEPTH, so twice that by the pixel count is one pixel:
    // a half width of 8 with 1600 pixels makes 0.01 units.
    m_Right = camera.Object()->Right() * (2.0f * half.x / float(camera.PixelWidth()));
    m_Up = camera.Object()->Up() * (2.0f * half.y / float(camera.PixelHeight()));
    m_Origin = camera.ScreenToWorld({0, 0, DEPTH});
    m_Mesh->Clear();
}

void LabelSheet::Add(Vector2 corner, const Rect& part)
{
    // On whole pixels, so that letters stay as sharp as they were painted.
    const Vector3 origin = m_Origin + m_Right * std::round(corner.x) + m_Up * std::round(corner.y);
    const int first = int(m_Mesh->Points.size());
    for (const Vector2 side : {Vector2{0, 0}, Vector2{0, 1}, Vector2{1, 1}, Vector2{1, 0}}) {
        const Vector2 way{side.x * part.width, side.y * part.height};
        m_Mesh->Points.push_back(origin + m_Right * way.x + m_Up * way.y);
        m_Mesh->TexturePlaces.push_back({(part.x + way.x) / m_Size.x, (part.y + way.y) / m_Size.y});
    }
    // Counted from the points already there, so each quad refers to its own four corners.
    m_Mesh->Indices.insert(m_Mesh->Indices.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
}

void LabelSheet::Draw()
{
    m_Mesh->Changed();
    SceneRenderer::DrawOver(m_Renderer, m_Material);
}
