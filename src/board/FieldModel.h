#pragma once

#include "board/SurfaceColors.h"
#include "engine/Geometry.h"

#include <QByteArray>
#include <QColor>
#include <QSize>

#include <optional>

class Picture;

/// Which field a board shows and in which colours. Painting it is the 2D scene's task.
class FieldModel
{
public:
    /// The field drawings, stored by number. Sports share them.
    enum class FieldTexture
    {
        FULL_PITCH = 0,
        FOUNDATION_PITCH = 1,
        PITCH_THIRDS = 2,
        PITCH_QUARTERS = 3,
        PITCH_CHANNELS = 4,
        PITCH_BETWEEN_LINES = 5,
        QUARTERS_AND_THIRDS = 6,
        X1 = 7,
        X2 = 8,
        X3 = 9,
        X4 = 10,
        X5 = 11,
        BRASTOLA = 12,
        QOIN = 13,
        EMPTY = 14,
        PHOTO = 15,
        GAA = 16,
        HANDBALL_PITCH = 17,
        RUGBY = 18,
        FIELDHOCKEY = 19,
        TENNIS = 20,
        VOLLEY = 21,
        FUT7 = 22,
        TRIANGLE = 23,
        CIRCLE = 24,
        FLOORBALL = 25,
        LACROSSE = 26,
        BADMINTON = 27,
        NFL = 28,
        PITCH_QYN = 29,
        PITCH_NAG = 30,
        PITCH_HOR = 31,
        PITCH_14 = 32,
        PITCH_ASSISTS = 33,
        LACROSSE_MEN = 34,
        LACROSSE_WOMEN = 35,
        BEACH_SOCCER = 36,
        FUTSAL_GRASS = 37,
        NETBALL = 38,
        INDOORHOCKEY = 39,
        RINKHOCKEY = 40,
        PICKLEBALL = 41,
        PADEL = 42,
        GAA_2025 = 43,
        NONE = 999
    };
    enum class FieldSurface
    {
        GRASS = 0,
        SOLID = 1,
        NOISE = 2,
        WOOD_BROWN = 3,
        WOOD_BLUE = 4,
        ICE = 5,
        BASKET_COURT_SECOND_BG = 6,
        FUTSAL_COURT_SECOND_BG = 7,
        NONE = 998,
        UNKNOWN = 999
    };
    using SurfaceColors = std::shared_ptr<SURFACE_COLOR_SHADER>; ///< none: the default
    static QString NameOf(FieldTexture texture);                 ///< "FULL_PITCH"

    FieldTexture currentTexture = FieldTexture::FULL_PITCH;
    /// The number of a newer version's drawing, which the full pitch stands for. Saving keeps it.
    std::optional<int> unknownTexture;
    bool includeGoals = true;          ///< wanted by the user; drawn where the drawing has goals
    bool isNewPhotoColider = true;     ///< older photo boards have a narrower field area
    QByteArray fieldPhotoTextureBytes; ///< the photo as PNG or JPEG
    bool fieldPhotoBGIsBlack = true;   ///< photoBGColor lies under a photo instead of the surfaces
    Color photoBGColor = Color::Black();
    SurfaceColors primaryBackgroundCustomColors;
    SurfaceColors secondaryBackgroundCustomColors;
    std::optional<Color> foregroundColor; ///< of the lines

    void ChangeFieldTexture(FieldTexture texture);

    // ---- Colours of this board: its own, else the user's defaults, else the drawing's
    Color GetCurrentLineColor() const;
    /// The second surface is the court, in the colours of the first while it has none of its own.
    SurfaceColors GetCurrentShaderColorSettings(bool primary, bool ignoreUserDefault) const;
    /// Of the ground that is played on: the court, or else the whole.
    SurfaceColors GetPlayedColors(bool ignoreUserDefault) const;
    QColor Ground() const; ///< its colour there; transparent when it has none of its own
    float GetFieldBrightness(bool ignoreUserDefault) const;
    bool IsSurfaceSolidColorOrHasOnlyOneColor() const;
    bool IsSurfaceSolidColor() const;
    /// The setters leave drawings with fixed colours alone.
    void SetBackgroundSurfaceColors(bool primary, SurfaceColors colors);
    void SetLineColor(std::optional<Color> color);
    void SetBackgroundSurfacesColors(SurfaceColors primary, SurfaceColors secondary, std::optional<Color> lineColor);
    /// Where it has none of its own, the user's defaults become that: on other devices these are unknown.
    void TakeDefaultColors();
    bool HasDefaultColors() const; ///< none of its own, or what it took of them

    // ---- Goals
    bool fieldHasGoal() const { return FieldHasGoal(currentTexture); }

    // ---- Photo
    /// None when there is none, or none that can be read. Made of the bytes when someone first wants to see it.
    std::shared_ptr<Picture> fieldPhotoTexture() const;
    Vector2 GetFieldTextureDimension() const;
    bool IsNewPhotoBoard() const;
    QByteArray GetPhotoTextureBytes() const;
    void SetFieldPhotoTexture(std::shared_ptr<Picture> photo, bool encodeToPng);
    static QSize FieldPhotoSizeWithBarSpace(); ///< with the space under the bottom bar
    static QSize FieldPhotoSizeFinalImage();   ///< what is seen of it

    // ---- Drawings of the current sport
    static bool FieldAllowChangeOfLineColors(FieldTexture texture);
    static bool FieldHasGoal(FieldTexture texture);
    static Color GetDefaultLineColor(FieldTexture texture, bool includeUserDefinedColor);
    static SurfaceColors GetDefaultShaderColorSettings(FieldTexture texture, bool primary,
                                                       bool includeUserDefinedDefault);
    static bool HasCourt(FieldTexture texture); ///< and so two surfaces
    static bool IsFieldTextureDefaultSurface(FieldTexture texture);
    static bool FieldTexturesHaveSameSurfaces(FieldTexture a, FieldTexture b);
    static FieldSurface GetSurfaceTypeFromFieldTexture(FieldTexture texture, bool primary);

private:
    struct Photo
    {
        std::shared_ptr<Picture> picture;
        bool isRead = false;
    };
    std::shared_ptr<Photo> m_Photo; ///< copies of the field share it, so that it is read once
};
