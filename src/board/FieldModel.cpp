/*
 * Keeps a board's drawing, its own colours and its photo, and works out which colours are in
 * force. A colour is sought in three stages: the board's own, then the user's default where it
 * suits the drawing, then the drawing's. The setters judge colours by currentTexture, so the
 * drawing has to be set before them. A photo is held as bytes and becomes a picture when first
 * asked for; those bytes must be in place before ChangeFieldTexture is told PHOTO, or the board
 * falls back to the full pitch.
 */
#include "board/FieldModel.h"

#include "board/FieldDefinitions.h"
#include "board/FieldScale.h"
#include "board/FieldViewObjectTextures.h"
#include "board/UserDefinedDefaultSurfaceAndLineColor.h"
#include "engine/PictureReading.h"

namespace {

/// By number.
constexpr const char* NAMES[] = {"FULL_PITCH",
                                 "FOUNDATION_PITCH",
                                 "PITCH_THIRDS",
                                 "PITCH_QUARTERS",
                                 "PITCH_CHANNELS",
                                 "PITCH_BETWEEN_LINES",
                                 "QUARTERS_AND_THIRDS",
                                 "X1",
                                 "X2",
                                 "X3",
                                 "X4",
                                 "X5",
                                 "BRASTOLA",
                                 "QOIN",
                                 "EMPTY",
                                 "PHOTO",
                                 "GAA",
                                 "HANDBALL_PITCH",
                                 "RUGBY",
                                 "FIELDHOCKEY",
                                 "TENNIS",
                                 "VOLLEY",
                                 "FUT7",
                                 "TRIANGLE",
                                 "CIRCLE",
                                 "FLOORBALL",
                                 "LACROSSE",
                                 "BADMINTON",
                                 "NFL",
                                 "PITCH_QYN",
                                 "PITCH_NAG",
                                 "PITCH_HOR",
                                 "PITCH_14",
                                 "PITCH_ASSISTS",
                                 "LACROSSE_MEN",
                                 "LACROSSE_WOMEN",
                                 "BEACH_SOCCER",
                                 "FUTSAL_GRASS",
                                 "NETBALL",
                                 "INDOORHOCKEY",
                                 "RINKHOCKEY",
                                 "PICKLEBALL",
                                 "PADEL",
                                 "GAA_2025"};

/// What the user wants for new fields, as far as it suits the drawing.
FieldModel::SurfaceColors UsersColors(FieldModel::FieldTexture texture, bool primary)
{
    using UserDefault = UserDefinedDefaultSurfaceAndLineColor;
    // Drawings with fixed colours take none from the user, and a drawing without a court has no
    // second surface to colour.
    if (!FieldModel::FieldAllowChangeOfLineColors(texture) || !FieldViewObjectTextures::SurfaceOf(texture, primary))
        return nullptr;
    FieldModel::SurfaceColors users = UserDefault::GetSurfaceColor(primary);
    // Without a choice of its own, the court takes what the user chose for the first surface.
    if (!users)
        users = UserDefault::GetSurfaceColor(true);
    // Colours for stripes or areas only suit the surface that they were chosen on.
    return users && (users->IsSingleColor() || FieldModel::IsFieldTextureDefaultSurface(texture)) ? users : nullptr;
}

} // namespace

QString FieldModel::NameOf(FieldTexture texture)
{
    // NAMES must stay in the order of the enum's numbers. NONE, being 999, lies beyond its end and
    // gives a null string.
    const size_t index = static_cast<size_t>(texture);
    return index < std::size(NAMES) ? QString::fromLatin1(NAMES[index]) : QString();
}

void FieldModel::ChangeFieldTexture(FieldTexture texture)
{
    // The number belonged to the drawing that is now replaced. As saving keeps it, it must not
    // outlive that drawing.
    unknownTexture.reset();
    if (texture == FieldTexture::PHOTO && !fieldPhotoTextureBytes.isEmpty()) {
        currentTexture = texture;
        // A new object instead of a reset of the old one: other copies of the field may still
        // share that and its picture. Being unread, it makes the next fieldPhotoTexture read the
        // current bytes.
        m_Photo = std::make_shared<Photo>();
        return;
    }
    // A photo board without bytes would have nothing to show.
    if (texture == FieldTexture::PHOTO)
        texture = FieldTexture::FULL_PITCH;
    currentTexture = texture;
    m_Photo.reset();
    // Going back to PHOTO later needs the bytes to be set again.
    fieldPhotoTextureBytes.clear();
}

std::shared_ptr<Picture> FieldModel::fieldPhotoTexture() const
{
    constexpr int LONGER_SIDE = 2048; // fills the window
    if (!m_Photo)
        return nullptr;
    // Marked as read before the outcome is known, so bytes that cannot be read are tried once and
    // give null from then on. The mark lies in the shared object, which is why a const method can
    // set it and why copies profit from it.
    if (!std::exchange(m_Photo->isRead, true))
        m_Photo->picture = PictureReading::FromFileBytes(fieldPhotoTextureBytes, LONGER_SIDE);
    return m_Photo->picture;
}

Color FieldModel::GetCurrentLineColor() const
{
    return foregroundColor.value_or(GetDefaultLineColor(currentTexture, true));
}

FieldModel::SurfaceColors FieldModel::GetCurrentShaderColorSettings(bool primary, bool ignoreUserDefault) const
{
    if (!primary && !HasCourt(currentTexture))
        return nullptr;
    // The board's own first colours rank above the user's default for courts. A board with a red
    // first surface and no second colours has a red court, too.
    const SurfaceColors& own =
        !primary && secondaryBackgroundCustomColors ? secondaryBackgroundCustomColors : primaryBackgroundCustomColors;
    return own ? own : GetDefaultShaderColorSettings(currentTexture, primary, !ignoreUserDefault);
}

FieldModel::SurfaceColors FieldModel::GetPlayedColors(bool ignoreUserDefault) const
{
    // With a court the second surface is asked for, otherwise the first.
    return GetCurrentShaderColorSettings(!HasCourt(currentTexture), ignoreUserDefault);
}

QColor FieldModel::Ground() const
{
    const SurfaceColors colors = GetPlayedColors(false);
    return colors ? colors->GetMainColor().ToQt() : QColor(Qt::transparent);
}

float FieldModel::GetFieldBrightness(bool ignoreUserDefault) const
{
    const SurfaceColors colors = GetPlayedColors(ignoreUserDefault);
    // Without colours the field counts as white here, while Ground answers with transparent.
    return (colors ? colors->GetMainColor() : Color::White()).Brightness();
}

bool FieldModel::IsSurfaceSolidColorOrHasOnlyOneColor() const
{
    const SurfaceColors colors = GetPlayedColors(false);
    // Also true for a pattern whose colours are all equal, which IsSurfaceSolidColor does not
    // accept. Both take missing colours as a plain surface.
    return !colors || colors->isSolidColor || colors->MultipleColorsAreTheSame();
}

bool FieldModel::IsSurfaceSolidColor() const
{
    const SurfaceColors colors = GetPlayedColors(false);
    return !colors || colors->isSolidColor;
}

void FieldModel::SetBackgroundSurfaceColors(bool primary, SurfaceColors colors)
{
    // On a drawing with fixed colours the call clears what was stored instead of leaving it.
    if (!FieldAllowChangeOfLineColors(currentTexture))
        colors.reset();
    (primary ? primaryBackgroundCustomColors : secondaryBackgroundCustomColors) = std::move(colors);
}

void FieldModel::SetLineColor(std::optional<Color> color)
{
    foregroundColor = FieldAllowChangeOfLineColors(currentTexture) ? color : std::nullopt;
}

void FieldModel::SetBackgroundSurfacesColors(SurfaceColors primary, SurfaceColors secondary,
                                             std::optional<Color> lineColor)
{
    // Returns before the single setters are reached, as those would clear the stored colours of
    // such a drawing.
    if (!FieldAllowChangeOfLineColors(currentTexture))
        return;
    SetBackgroundSurfaceColors(true, std::move(primary));
    SetBackgroundSurfaceColors(false, std::move(secondary));
    SetLineColor(lineColor);
}

void FieldModel::TakeDefaultColors()
{
    // All or nothing: a single colour of the board's own, even just that of the lines, keeps the
    // user's defaults out. Where the user has none, the fields stay empty.
    if (!primaryBackgroundCustomColors && !secondaryBackgroundCustomColors && !foregroundColor)
        SetBackgroundSurfacesColors(UsersColors(currentTexture, true), UsersColors(currentTexture, false),
                                    UserDefinedDefaultSurfaceAndLineColor::GetLineColor());
}

bool FieldModel::HasDefaultColors() const
{
    // Compares the contents, since equal colours may lie in different objects. If one side is
    // missing, they are the same only when both are.
    const auto isSame = [](const SurfaceColors& a, const SurfaceColors& b) { return a && b ? *a == *b : a == b; };
    const auto isLike = [&](const FieldModel& field) {
        return isSame(primaryBackgroundCustomColors, field.primaryBackgroundCustomColors) &&
               isSame(secondaryBackgroundCustomColors, field.secondaryBackgroundCustomColors) &&
               foregroundColor == field.foregroundColor;
    };
    FieldModel plain;
    // Must precede TakeDefaultColors, because the drawing decides which of the user's colours
    // suit.
    plain.currentTexture = currentTexture;
    FieldModel colored = plain;
    colored.TakeDefaultColors();
    // The comparison is with the user's defaults of today. Colours taken from earlier defaults
    // count as the board's own once those have changed.
    return isLike(plain) || isLike(colored);
}

Vector2 FieldModel::GetFieldTextureDimension() const
{
    // Asking for the size reads the photo if that has not happened yet. Other drawings, and photos
    // that cannot be read, have no size.
    const std::shared_ptr<Picture> photo = currentTexture == FieldTexture::PHOTO ? fieldPhotoTexture() : nullptr;
    return photo ? Vector2{float(photo->Width()), float(photo->Height())} : Vector2();
}

bool FieldModel::IsNewPhotoBoard() const
{
    const Vector2 size = GetFieldTextureDimension();
    // The height is tested first to avoid dividing by zero. A photo of 1536 x 1024 is exactly 1.5
    // and counts as new; 1024 x 768, about 1.33, does not.
    return size.y > 0.0f && size.x / size.y >= 1.5f;
}

QByteArray FieldModel::GetPhotoTextureBytes() const
{
    if (currentTexture != FieldTexture::PHOTO)
        return {};
    // Existing bytes are returned as they are, without reading or encoding them again. Only a
    // picture that was set without bytes is encoded here.
    const std::shared_ptr<Picture> photo = fieldPhotoTextureBytes.isEmpty() ? fieldPhotoTexture() : nullptr;
    return photo ? photo->ToPng() : fieldPhotoTextureBytes;
}

void FieldModel::SetFieldPhotoTexture(std::shared_ptr<Picture> photo, bool encodeToPng)
{
    // Encoding comes before the picture is moved away below. Without encodeToPng the old bytes
    // stay, so the caller has to see to it that they match the new picture.
    if (encodeToPng)
        fieldPhotoTextureBytes = photo ? photo->ToPng() : QByteArray();
    // Counts as read, so the bytes never replace this picture. The drawing is not switched to
    // PHOTO here, and a later ChangeFieldTexture to PHOTO discards the picture and relies on the
    // bytes.
    m_Photo = std::make_shared<Photo>(Photo{std::move(photo), true});
}

QSize FieldModel::FieldPhotoSizeWithBarSpace()
{
    return FieldScale::isFieldScaleForNot43 ? QSize(1536, 1024) : QSize(1024, 682);
}

QSize FieldModel::FieldPhotoSizeFinalImage()
{
    // Shorter than FieldPhotoSizeWithBarSpace by the bar: 1024 - 968 = 56 rows in the large
    // format, 682 - 644 = 38 in the small one.
    return FieldScale::isFieldScaleForNot43 ? QSize(1536, 968) : QSize(1024, 644);
}

bool FieldModel::FieldAllowChangeOfLineColors(FieldTexture texture)
{
    switch (texture) {
    case FieldTexture::TENNIS:
    case FieldTexture::VOLLEY:
    case FieldTexture::BADMINTON:
    case FieldTexture::NFL:
    case FieldTexture::PICKLEBALL:
    case FieldTexture::PADEL:
        return false;
    // A new drawing can be recoloured unless it is listed above.
    default:
        return true;
    }
}

bool FieldModel::FieldHasGoal(FieldTexture texture)
{
    return FieldDefinitions::Of(texture).hasGoal;
}

Color FieldModel::GetDefaultLineColor(FieldTexture texture, bool includeUserDefinedColor)
{
    const std::optional<Color> users = UserDefinedDefaultSurfaceAndLineColor::GetLineColor();
    // The user's line colour is passed over on drawings with fixed colours, just as in
    // UsersColors.
    return includeUserDefinedColor && users && FieldAllowChangeOfLineColors(texture)
               ? *users
               : FieldDefinitions::Of(texture).defaultLineColor;
}

FieldModel::SurfaceColors FieldModel::GetDefaultShaderColorSettings(FieldTexture texture, bool primary,
                                                                    bool includeUserDefinedDefault)
{
    const auto* surface = FieldViewObjectTextures::SurfaceOf(texture, primary);
    if (!surface)
        return nullptr;
    // Comes before the drawing's own colours, so that the user's choice wins even on a SOLID
    // surface.
    if (SurfaceColors users = includeUserDefinedDefault ? UsersColors(texture, primary) : nullptr)
        return users;
    // The colour of a solid ground differs from drawing to drawing, so it comes from the
    // definition. Other surfaces bring their own colours.
    if (surface->surfaceType == FieldSurface::SOLID)
        return SURFACE_COLOR_SHADER::ConvertFromSolidColor(FieldDefinitions::Of(texture).defaultSolidBackgroundColor);
    return surface->surfaceShaderColor;
}

bool FieldModel::HasCourt(FieldTexture texture)
{
    return GetSurfaceTypeFromFieldTexture(texture, false) != FieldSurface::NONE;
}

bool FieldModel::IsFieldTextureDefaultSurface(FieldTexture texture)
{
    return FieldTexturesHaveSameSurfaces(FieldTexture::FULL_PITCH, texture);
}

bool FieldModel::FieldTexturesHaveSameSurfaces(FieldTexture a, FieldTexture b)
{
    // Both surfaces have to agree. In handball the full pitch has a court and EMPTY has none, so
    // they differ although the floor is the same.
    return GetSurfaceTypeFromFieldTexture(a, true) == GetSurfaceTypeFromFieldTexture(b, true) &&
           GetSurfaceTypeFromFieldTexture(a, false) == GetSurfaceTypeFromFieldTexture(b, false);
}

FieldModel::FieldSurface FieldModel::GetSurfaceTypeFromFieldTexture(FieldTexture texture, bool primary)
{
    const auto& definition = FieldDefinitions::Of(texture);
    return primary ? definition.backgroundSurface : definition.secondBackgroundSurface;
}
