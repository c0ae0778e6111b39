#pragma once

#include "engine/Vectors.h"

#include <optional>
#include <vector>

/// Sizes of exported pictures and videos that suit where they are going.
class ExportPresetsCollection
{
public:
    enum class ExportPresetEnum
    {
        DEFAULT = 0, ///< no preset: the user's export settings
        IG = 1,
        IG_SQUARE = 2,
        TWITTER = 3,
        FACEBOOK = 4,
        REPOSITORY = 5,
        SCREEN = 6,
        AR43 = 7,
        AR1610 = 8,
        AR169 = 9,
        FIT = 10
    };
    /// Without values, the exporter decides.
    struct ResolutionDefine
    {
        std::optional<float> ratio; ///< width by height; -1: the least that holds the field
        std::optional<Vector2> resolution;
    };
    struct PresetExportQualityDefines
    {
        ExportPresetEnum presetId;
        ResolutionDefine landscapeVideoResolution;
        ResolutionDefine portraitVideoResolution;
        ResolutionDefine landscapeImageResolution;
        ResolutionDefine portraitImageResolution;
        std::optional<ResolutionDefine> documentPDFResolution;
    };

    /// In the order in which they are offered. Remote values hold as they are at the first call.
    static const std::vector<PresetExportQualityDefines>& presets();
    static const PresetExportQualityDefines* GetQualityPresetById(ExportPresetEnum id);
};
