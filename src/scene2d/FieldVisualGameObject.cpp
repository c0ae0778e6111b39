/*
 * Paints a field model into the materials of two renderers: the ground, as one flat colour or a
 * picture, and the lines or a photo over it. A refresh sets the field's transform first, then
 * paints ground and lines, and then fits the ground's picture by measuring both renderers in the
 * world. Both paint steps take their textures from one short list of recent ones. A preview goes
 * the same way, but sets a flag and refreshes the perspective goals as well.
 */
#include "scene2d/FieldVisualGameObject.h"

#include "board/BoardView.h"
#include "board/FieldDefinitions.h"
#include "board/FieldScale.h"
#include "board/OpenProject.h"
#include "board/SportsPositions.h"
#include "engine/SceneObject.h"
#include "engine/Screen.h"
#include "scene2d/BoardLooks.h"
#include "scene2d/FieldController.h"
#include "scene2d/FieldGoals.h"
#include "scene2d/Scene2d.h"
#include "scene2d/field/FieldGround.h"
#include "scene2d/field/FieldLines.h"
#include "shell/UserSettings.h"

#include <algorithm>

using FieldSurface = FieldModel::FieldSurface;
using FieldTexture = FieldModel::FieldTexture;

void FieldVisualGameObject::OnCreated()
{
    Keep(Screen::SizeChanged.Subscribe(&Scene2d::FollowWindow));
    // The new value is left aside because ShowWatermark reads the setting itself. With no board
    // open, the field counts as not being a photo.
    Keep(UserSettings::ShowWatermarkChanged.Subscribe([this](bool) {
        const auto& board = OpenProject::m_CurrentBoardView;
        ShowWatermark(board && board->m_FieldModel.currentTexture == FieldTexture::PHOTO);
    }));
}

void FieldVisualGameObject::RefreshFieldVisual(BoardView& board, bool ignoreUserDefault)
{
    // Cleared here and not in the overload below, which previews call too and which would undo
    // their flag.
    m_ShowsPreview = false;
    RefreshFieldVisual(board.m_FieldModel, ignoreUserDefault);
}

void FieldVisualGameObject::RefreshFieldVisual(FieldModel& field, bool ignoreUserDefault)
{
    SceneObject* core = FieldController::GetFieldCoreGameObject();
    if (field.currentTexture == FieldTexture::PHOTO)
        SportsPositions::SetFieldTransformForPhoto(core, !FieldScale::isFieldScaleForNot43);
    else
        SportsPositions::SetFieldTransform(core, !FieldScale::isFieldScaleForNot43);
    PaintGround(field, ignoreUserDefault);
    PaintLines(field, ignoreUserDefault);
    PlaceGround();
    ShowWatermark(field.currentTexture == FieldTexture::PHOTO);
    FieldGoals::Place(field.currentTexture);
    // Gets the model just painted, which in a preview need not be the open board's own.
    if (OpenProject::m_CurrentBoardView)
        OpenProject::m_CurrentBoardView->ChangeItemsColors(field);
}

void FieldVisualGameObject::PreviewFieldTextureAndColors(FieldModel& field, bool ignoreUserDefault)
{
    m_ShowsPreview = true;
    RefreshFieldVisual(field, ignoreUserDefault);
    BoardLooks::RefreshPespectiveGoals(field, ignoreUserDefault);
}

void FieldVisualGameObject::ShowWatermark(bool isPhoto)
{
    FieldController::GetFieldWatermarkGameObject()->SetActive(UserSettings::ShowWatermark() && !isPhoto);
}

// Tries the flat colours first and has a picture painted only when none applies: a photo's own
// background, white where colours are missing, then plain and solid surfaces.
void FieldVisualGameObject::PaintGround(FieldModel& field, bool ignoreUserDefault)
{
    const std::shared_ptr<Material> ground = primaryBackgroundRenderer->OwnMaterial();
    const auto fill = [&ground](Color color) {
        // A picture left from an earlier refresh would otherwise stay on the material, and
        // ColorAround would read its pixel instead of the colour.
        ground->SetMainTexture(nullptr);
        ground->SetMainColor(color);
    };
    const FieldTexture texture = field.currentTexture;
    if (texture == FieldTexture::PHOTO && field.fieldPhotoBGIsBlack)
        return fill(field.photoBGColor);

    const FieldModel::SurfaceColors primary = field.GetCurrentShaderColorSettings(true, ignoreUserDefault);
    const FieldModel::SurfaceColors played = field.GetPlayedColors(ignoreUserDefault);
    if (!primary || !played)
        return fill(Color::White());
    if (FieldGround::IsPlain(*primary, *played)) {
        // PaintLines draws white on such drawings whatever the model holds, so this brings the
        // model into line with what is seen.
        if (!FieldModel::FieldAllowChangeOfLineColors(texture))
            field.foregroundColor = Color::White();
        return fill(primary->GetMainColor());
    }
    if (FieldDefinitions::Of(texture).backgroundSurface == FieldSurface::SOLID)
        return fill(primary->GetMainColor());
    // An earlier fill may have left its colour here, which would tint the picture.
    ground->SetMainColor(Color::White());
    ground->SetMainTexture(TextureOf(FieldGround::Paint(texture, *primary, *played)));
}

// Relies on PaintGround leaving either a picture or a flat colour with the texture cleared. A null
// texture fails the cast and so ends at the main colour.
Color FieldVisualGameObject::ColorAround() const
{
    const std::shared_ptr<Material> ground = primaryBackgroundRenderer->OwnMaterial();
    const auto picture = std::dynamic_pointer_cast<PictureTexture>(ground->MainTexture());
    return picture ? picture->Source()->Pixel(0, 0) : ground->MainColor();
}

void FieldVisualGameObject::PaintLines(const FieldModel& field, bool ignoreUserDefault)
{
    const FieldTexture texture = field.currentTexture;
    // A photo field that has no photo does not count as one here and gets the lines of a full
    // pitch.
    const bool isPhoto = texture == FieldTexture::PHOTO && field.fieldPhotoTexture();
    Color color = Color::White();
    // The flag turns round on this call: here it says to ignore the user's colours, there to use
    // them.
    if (!isPhoto && FieldModel::FieldAllowChangeOfLineColors(texture))
        color = field.foregroundColor.value_or(FieldModel::GetDefaultLineColor(texture, !ignoreUserDefault));
    const std::shared_ptr<Picture> picture =
        isPhoto ? field.fieldPhotoTexture()
                : FieldLines::Draw(texture == FieldTexture::PHOTO ? FieldTexture::FULL_PITCH : texture,
                                   !(color == Color::White()));
    const std::shared_ptr<Material> lines = lineRenderer->OwnMaterial();
    lines->SetMainTexture(picture ? TextureOf(picture) : nullptr);
    lineRenderer->SetEnabled(picture != nullptr);
    lines->SetMainColor(color);
}

// Keeps the list with the latest used in front. Pictures are compared by pointer, so one drawn
// anew gets a new texture even if it looks the same.
std::shared_ptr<Texture> FieldVisualGameObject::TextureOf(const std::shared_ptr<Picture>& picture)
{
    constexpr size_t KEPT = 4; // two boards
    const auto known = std::ranges::find(m_RecentTextures, picture, &PictureTexture::Source);
    if (known != m_RecentTextures.end()) {
        // Moves the found entry to the front and the ones before it back by one: A B C D asked for
        // C becomes C A B D.
        std::rotate(m_RecentTextures.begin(), known, known + 1);
    } else {
        m_RecentTextures.insert(m_RecentTextures.begin(), std::make_shared<PictureTexture>(picture));
        // Drops the entry used longest ago. Without the minimum, a list shorter than KEPT would be
        // filled up with null textures, which the search above would then read.
        m_RecentTextures.resize(std::min(m_RecentTextures.size(), KEPT));
    }
    return m_RecentTextures.front();
}

// Maps a place u on the ground to u * scale + offset on the field. With a field from -10 to 10 and
// a ground from -30 to 30, the scale is 3 and the offset -1, so u = 1/3 gives 0 and u = 2/3 gives
// 1, the field's two edges.
void FieldVisualGameObject::PlaceGround()
{
    const Bounds field = lineRenderer->WorldBounds();
    const Bounds ground = primaryBackgroundRenderer->WorldBounds();
    const Vector2 scale{ground.extents.x / field.extents.x, ground.extents.y / field.extents.y};
    const std::shared_ptr<Material> material = primaryBackgroundRenderer->OwnMaterial();
    material->SetTextureScale(scale);
    material->SetTextureOffset(
        {(ground.Min().x - field.Min().x) / field.Size().x, (ground.Min().y - field.Min().y) / field.Size().y});
}

void FieldVisualGameObject::ShowLinesWithin(const Rect& part)
{
    constexpr float SIZE = Scene2d::FIELD_SIZE;
    auto mesh = std::make_shared<Mesh>();
    // Point and texture place come from the same u and v, so the remaining lines stay where they
    // were. The axes run against each other: u = 0 lies at +SIZE / 2, u = 1 at -SIZE / 2.
    const auto add = [&mesh](float u, float v) {
        mesh->Points.push_back({(0.5f - u) * SIZE, 0, (0.5f - v) * SIZE});
        mesh->TexturePlaces.push_back({u, v});
    };
    add(part.x, part.y);
    add(part.XMax(), part.y);
    add(part.XMax(), part.YMax());
    add(part.x, part.YMax());
    mesh->Indices = {0, 1, 2, 0, 2, 3};
    // No triangle uses these two corners. They keep the mesh's bounds at full size, from which
    // PlaceGround works out the ground's scale.
    add(0, 0); // the field is as large as ever
    add(1, 1);
    mesh->Changed();
    lineRenderer->SetMesh(mesh);
}
