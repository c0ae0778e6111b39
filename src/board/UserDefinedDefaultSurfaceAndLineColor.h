#pragma once

#include "board/FieldModel.h"

/// The colours that the user wants for new fields of the current sport, kept in the preferences.
class UserDefinedDefaultSurfaceAndLineColor
{
public:
    static void Load();
    /// Keeps and stores what is given; what is not given stays as it is.
    static void Modify(FieldModel::SurfaceColors primary, FieldModel::SurfaceColors secondary,
                       std::optional<Color> lineColor);
    static void Reset();

    static bool HasUserDefinedDefaultSurfaceAndLineColor();
    static FieldModel::SurfaceColors GetSurfaceColor(bool primary) { return primary ? m_Primary : m_Secondary; }
    static std::optional<Color> GetLineColor() { return m_LineColor; }
    static QString USER_DEFINED_PRE_KEY();

private:
    inline static FieldModel::SurfaceColors m_Primary;
    inline static FieldModel::SurfaceColors m_Secondary;
    inline static std::optional<Color> m_LineColor;
};
