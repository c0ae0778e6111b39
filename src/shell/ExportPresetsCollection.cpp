#include "shell/ExportPresetsCollection.h"

#include "shell/RemoteSettingsWrapper.h"

namespace {

using Preset = ExportPresetsCollection::PresetExportQualityDefines;
using Resolution = ExportPresetsCollection::ResolutionDefine;

Resolution Size(float width, float height)
{
    return {width / height, Vector2{width, height}};
}

Preset RepositoryPreset()
{
    const auto value = [](const char* key, float fallback) { return RemoteSettingsWrapper::GetFloat(key, fallback); };
    const float videoWidth = value("REPOSITORY_VIDEO_WIDTH", 1600.0f);
    const float videoHeight = value("REPOSITORY_VIDEO_HEIGHT", 900.0f);
    const float imageWidth = value("REPOSITORY_IMG_WIDTH", 1600.0f);
    const float imageHeight = value("REPOSITORY_IMG_HEIGHT", 900.0f);
    const float document = value("REPOSITORY_DOCUMENT_WIDTHORHEIGHT", 1440.0f);
    return {ExportPresetsCollection::ExportPresetEnum::REPOSITORY,
            Size(videoWidth, videoHeight),
            Size(videoHeight, videoWidth),
            Size(imageWidth, imageHeight),
            Size(imageHeight, imageWidth),
            Resolution{16.0f / 9.0f, Vector2{document, document}}};
}

} // namespace

const std::vector<Preset>& ExportPresetsCollection::presets()
{
    using enum ExportPresetEnum;
    const Resolution fitLandscape{-1.0f, Vector2{1920, 1080}};
    const Resolution fitPortrait{-1.0f, Vector2{1080, 1920}};
    static const std::vector<Preset> s_Presets{
        {IG, Size(1600, 900), Size(1080, 1920), Size(1600, 900), Size(1080, 1920), {}},
        {IG_SQUARE, Size(1080, 1080), Size(1080, 1920), Size(1080, 1080), Size(1080, 1920), {}},
        {TWITTER, Size(1600, 900), Size(900, 1600), Size(1600, 900), Size(900, 1600), {}},
        {FACEBOOK, Size(1600, 900), Size(1080, 1920), Size(1600, 900), Size(1080, 1920), {}},
        RepositoryPreset(),
        {SCREEN, {}, {}, {}, {}, {}},
        {AR43, Size(1600, 1200), Size(1200, 1600), Size(1600, 1200), Size(1200, 1600), {}},
        {AR1610, Size(1920, 1200), Size(1200, 1920), Size(1920, 1200), Size(1200, 1920), {}},
        {AR169, Size(1920, 1080), Size(1080, 1920), Size(1920, 1080), Size(1080, 1920), {}},
        {FIT, fitLandscape, fitPortrait, fitLandscape, fitPortrait, {}},
    };
    return s_Presets;
}

const Preset* ExportPresetsCollection::GetQualityPresetById(ExportPresetEnum id)
{
    for (const Preset& preset : presets())
        if (preset.presetId == id)
            return &preset;
    return nullptr;
}
