#include "board/UserDefinedDefaultSurfaceAndLineColor.h"

#include "engine/Preferences.h"
#include "shell/Sports.h"

namespace {

QString Key(const char* what)
{
    return UserDefinedDefaultSurfaceAndLineColor::USER_DEFINED_PRE_KEY() + what;
}

constexpr const char* PRIMARY = "PRIMARY";
constexpr const char* SECONDARY = "SECONDARY";
constexpr const char* LINECOLOR = "LINECOLOR";

} // namespace

QString UserDefinedDefaultSurfaceAndLineColor::USER_DEFINED_PRE_KEY()
{
    return "USER_DEFINED_DEFAULT_COLORS_" + Sports::NameOf(Sports::m_CurrentSport) + '_';
}

void UserDefinedDefaultSurfaceAndLineColor::Load()
{
    m_Primary = SURFACE_COLOR_SHADER::Deserialize(Preferences::String(Key(PRIMARY)));
    m_Secondary = SURFACE_COLOR_SHADER::Deserialize(Preferences::String(Key(SECONDARY)));
    m_LineColor = Color::FromHex(Preferences::String(Key(LINECOLOR)));
}

void UserDefinedDefaultSurfaceAndLineColor::Modify(FieldModel::SurfaceColors primary,
                                                   FieldModel::SurfaceColors secondary, std::optional<Color> lineColor)
{
    if (primary) {
        Preferences::SetString(Key(PRIMARY), primary->Serialize());
        m_Primary = std::move(primary);
    }
    if (secondary) {
        Preferences::SetString(Key(SECONDARY), secondary->Serialize());
        m_Secondary = std::move(secondary);
    }
    if (lineColor) {
        Preferences::SetString(Key(LINECOLOR), '#' + lineColor->ToHex());
        m_LineColor = lineColor;
    }
}

void UserDefinedDefaultSurfaceAndLineColor::Reset()
{
    for (const char* what : {PRIMARY, SECONDARY, LINECOLOR})
        Preferences::Delete(Key(what));
    m_Primary.reset();
    m_Secondary.reset();
    m_LineColor.reset();
}

bool UserDefinedDefaultSurfaceAndLineColor::HasUserDefinedDefaultSurfaceAndLineColor()
{
    return m_Primary || m_Secondary || m_LineColor;
}
