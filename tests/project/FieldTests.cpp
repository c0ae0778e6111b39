#include "board/FieldDefinitions.h"
#include "board/FieldViewObjectTextures.h"
#include "board/UserDefinedDefaultSurfaceAndLineColor.h"
#include "engine/Picture.h"
#include "scene2d/field/FieldLines.h"
#include "shell/Sports.h"

#include <gtest/gtest.h>

namespace {

using FieldTexture = FieldModel::FieldTexture;

SURFACE_COLOR_SHADER Stripes()
{
    return {false, false, Color::White(), {Color::White(), Color::Black()}};
}

TEST(Fields, LinesFollowTheRealMeasures)
{
    // A soccer field fills 96 % of the area's width; its lines lie where they do in life.
    const Rect area = FieldLines::FieldArea(FieldTexture::FULL_PITCH);
    EXPECT_NEAR(area.width, 0.865 * 0.96, 1e-4);
    EXPECT_NEAR(area.width * FieldLines::WIDTH / (area.height * FieldLines::HEIGHT), 105.0 / 68, 1e-3);
    const auto lines = FieldLines::Draw(FieldTexture::FULL_PITCH);
    const auto alpha = [&](float x, float y) { // in metres from the lower left corner
        return lines->Sample(area.x + area.width * x / 105, area.y + area.height * y / 68).a;
    };
    EXPECT_GT(alpha(52.5f, 10), 0.9f) << "halfway line";
    EXPECT_GT(alpha(11, 34), 0.9f) << "penalty spot";
    EXPECT_GT(alpha(16.5f, 50), 0.9f) << "penalty area";
    EXPECT_GT(alpha(20.15f, 34), 0.9f) << "penalty arc";
    EXPECT_LT(alpha(30, 20), 0.1f) << "open grass";
    EXPECT_EQ(FieldLines::Draw(FieldTexture::FULL_PITCH), lines) << "drawn once";
}

TEST(Fields, EveryDrawingOfEverySportHasSomethingToShow)
{
    for (int i = 0; i < 44; ++i) {
        const auto texture = static_cast<FieldTexture>(i);
        const bool bare = texture == FieldTexture::EMPTY || texture == FieldTexture::PHOTO;
        EXPECT_EQ(FieldLines::Draw(texture) == nullptr, bare) << i;
        EXPECT_TRUE(FieldModel::GetDefaultShaderColorSettings(texture, true, false)) << i;
    }
    EXPECT_EQ(FieldModel::GetSurfaceTypeFromFieldTexture(FieldTexture(77), true), FieldModel::FieldSurface::GRASS);
}

TEST(Fields, NoLinesAreLostOnARink)
{
    Sports::m_CurrentSport = Sports::SPORTID::INLINE_HOCKEY;
    const auto lines = [](FieldTexture texture) { return FieldModel::GetDefaultLineColor(texture, false); };
    for (const FieldTexture white : {FieldTexture::CIRCLE, FieldTexture::X5, FieldTexture::RINKHOCKEY})
        EXPECT_LT(lines(white).Brightness(), 0.3f) << int(white);
    EXPECT_EQ(lines(FieldTexture::FULL_PITCH), Color::White()) << "or its red and blue would turn dark";
}

TEST(Fields, DrawingsWithFixedColorsKeepThem)
{
    FieldModel field;
    field.ChangeFieldTexture(FieldTexture::TENNIS);
    field.SetBackgroundSurfaceColors(true, SURFACE_COLOR_SHADER::ConvertFromSolidColor(Color::Black()));
    field.SetLineColor(Color::Black());
    EXPECT_FALSE(field.primaryBackgroundCustomColors);
    EXPECT_FALSE(field.foregroundColor);
    EXPECT_TRUE(field.IsSurfaceSolidColor());
}

TEST(Fields, UsersDefaultColors)
{
    using Defaults = UserDefinedDefaultSurfaceAndLineColor;
    Defaults::Modify(std::make_shared<SURFACE_COLOR_SHADER>(Stripes()), nullptr, Color{1, 0, 0, 0.5f});
    Defaults::Load();
    EXPECT_EQ(Defaults::GetLineColor(), (Color{1, 0, 0, 1}));
    const auto colors = [](FieldTexture texture) {
        return *FieldModel::GetDefaultShaderColorSettings(texture, true, true);
    };
    EXPECT_EQ(colors(FieldTexture::FULL_PITCH), Stripes());
    EXPECT_NE(colors(FieldTexture::HANDBALL_PITCH), Stripes()) << "stripes only suit the same surface";
    EXPECT_EQ(FieldModel::GetDefaultLineColor(FieldTexture::PADEL, true), Color::White());
    Defaults::Modify(SURFACE_COLOR_SHADER::ConvertFromSolidColor(Color::Black()), nullptr, {});
    EXPECT_EQ(colors(FieldTexture::HANDBALL_PITCH).GetMainColor(), Color::Black());
    Defaults::Reset();
    Defaults::Load();
    EXPECT_FALSE(Defaults::HasUserDefinedDefaultSurfaceAndLineColor());
}

TEST(Fields, CourtsInHallsHaveColorsOfTheirOwn)
{
    Sports::m_CurrentSport = Sports::SPORTID::BASKETBALL;
    using Defaults = UserDefinedDefaultSurfaceAndLineColor;
    const auto plain = [](Color color) { return SURFACE_COLOR_SHADER::ConvertFromSolidColor(color); };
    FieldModel field;
    const auto court = [&field] { return field.GetCurrentShaderColorSettings(false, false)->GetMainColor(); };

    Defaults::Modify(plain(Color::White()), nullptr, {});
    EXPECT_EQ(court(), Color::White()) << "stored before there were two";
    Defaults::Modify(nullptr, plain({0, 0, 1}), {});
    EXPECT_EQ(court(), (Color{0, 0, 1}));
    field.primaryBackgroundCustomColors = plain(Color::White());
    EXPECT_EQ(court(), Color::White()) << "and so was this board";
    EXPECT_GT(field.GetFieldBrightness(false), 0.8f);
    field.secondaryBackgroundCustomColors = plain(Color::Black());
    EXPECT_EQ(court(), Color::Black());
    EXPECT_LT(field.GetFieldBrightness(false), 0.1f) << "where players stand";

    field.ChangeFieldTexture(FieldTexture::EMPTY);
    EXPECT_FALSE(field.GetCurrentShaderColorSettings(false, false));
    EXPECT_GT(field.GetFieldBrightness(false), 0.8f);
}

TEST(Fields, PhotoFields)
{
    FieldModel field;
    field.ChangeFieldTexture(FieldTexture::PHOTO);
    EXPECT_EQ(field.currentTexture, FieldTexture::FULL_PITCH);
    field.fieldPhotoTextureBytes = Picture(150, 100).ToPng();
    field.ChangeFieldTexture(FieldTexture::PHOTO);
    const FieldModel copy = field;
    EXPECT_TRUE(field.IsNewPhotoBoard());
    EXPECT_EQ(copy.fieldPhotoTexture(), field.fieldPhotoTexture()) << "read once for all boards";
    field.fieldPhotoTextureBytes = "damaged";
    field.ChangeFieldTexture(FieldTexture::PHOTO);
    EXPECT_EQ(field.GetPhotoTextureBytes(), "damaged") << "another program may still read it";
    field.ChangeFieldTexture(FieldTexture::EMPTY);
    EXPECT_TRUE(field.fieldPhotoTextureBytes.isEmpty());
}

} // namespace
