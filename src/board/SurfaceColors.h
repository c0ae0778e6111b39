#pragma once

#include "engine/Color.h"

#include <memory>
#include <vector>

/// The colours of one surface of a field: one colour, or one for each stripe or area of the surface's picture.
struct SURFACE_COLOR_SHADER
{
    bool flatShader = false; ///< colour only, without the surface's texture
    bool isSolidColor = false;
    Color textureColorBlend = Color::White();
    std::vector<Color> multipleTextureColorBlend; ///< empty: a single colour

    static std::shared_ptr<SURFACE_COLOR_SHADER> ConvertFromSolidColor(Color color);
    std::shared_ptr<SURFACE_COLOR_SHADER> Clone() const { return std::make_shared<SURFACE_COLOR_SHADER>(*this); }
    std::shared_ptr<SURFACE_COLOR_SHADER> CloneAndConvertToMultipleColors() const;
    std::shared_ptr<SURFACE_COLOR_SHADER> CloneAndCovertToSingleColor() const;

    Color GetMainColor() const { return IsSingleColor() ? textureColorBlend : multipleTextureColorBlend.front(); }
    std::vector<Color> BlendColors() const; ///< at least one
    bool IsSingleColor() const { return multipleTextureColorBlend.empty(); }
    bool MultipleColorsAreTheSame() const; ///< the first two; false for a single colour

    /// The JSON text that files and preferences hold.
    QString Serialize() const;
    /// None for any error.
    static std::shared_ptr<SURFACE_COLOR_SHADER> Deserialize(const QString& json);

    bool operator==(const SURFACE_COLOR_SHADER&) const = default;
};
