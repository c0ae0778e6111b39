#include "shell/QualityDefines.h"

#include "engine/Clock.h"
#include "engine/DrawList.h"
#include "engine/Machine.h"
#include "engine/Preferences.h"
#include "engine/Scene.h"
#include "engine/SceneView.h"
#include "shell/DeviceSize.h"
#include "shell/RemoteSettingsWrapper.h"
#include "shell/Sports.h"

#include <utility>

namespace {

constexpr QLatin1String ANTIALIASING("quality_antialiasing");
constexpr QLatin1String SHADOW("quality_shadow");
constexpr QLatin1String MAX_FPS("quality_maxFps");
constexpr QLatin1String INK_TOUCH("quality_inkTouchIncreased");
constexpr QLatin1String RESOLUTION("SETTINGS_FULL_SCREEN_PERCENT");

constexpr QLatin1String EXPORT_ANTIALIASING("export_antialiasing");
constexpr QLatin1String EXPORT_VIDEO_2D("export_horizontalVideoSize2D_Height");
constexpr QLatin1String EXPORT_VIDEO_3D("export_horizontalVideoSize3D_Height");
constexpr QLatin1String EXPORT_VIDEO_VERTICAL("export_verticalVideoSize_Height");
constexpr QLatin1String EXPORT_DOCUMENT("export_documentImageDimensions_HeightOrWidth");
constexpr QLatin1String EXPORT_IMAGE("export_imageSize_Height");
constexpr QLatin1String EXPORT_JPEG("export_jpegQuality");
constexpr QLatin1String EXPORT_360("export_img360");
constexpr QLatin1String EXPORT_FPS("export_videoFPS");

constexpr int LARGEST = 16384; ///< in pixels: what graphics cards draw at most
constexpr int LEAST_JPEG = 11;
constexpr int LEAST_FPS = 16;
constexpr int MOST_FPS = 60;

/// Of the sport that is played.
QString SportKey(const char* key)
{
    return QLatin1String(key) + QString::number(int(Sports::m_CurrentSport));
}

int VideoHeight(QLatin1String key, int fallback, int largest)
{
    return std::min(Preferences::Int(key, fallback, 1, LARGEST), largest);
}

/// Only what differs from the default is stored, so that a better default reaches everyone else.
void Store(const QString& key, int value, int fallback, bool valid)
{
    if (valid && value != fallback)
        Preferences::SetInt(key, value);
    else
        Preferences::Delete(key);
}

} // namespace

// ---- On the screen

void QualityDefines::SetStartupQuality()
{
    SetAnimation3DInitialValues();
    const QualitySettingsStruct standard = GetDefaultQuality();
    ApplyQualities(standard.antialiasing, standard.shadow, standard.targetFPS, standard.inkTouchIncreased, false,
                   standard.lodBias);
    const int antialias = Preferences::Int(ANTIALIASING, -1, 0, 8);
    const int shadow = Preferences::Int(SHADOW, -1, 0, int(ShadowQuality::All));
    const int maxFps = Preferences::Int(MAX_FPS, -1);
    if (antialias != -1 && shadow != -1 && maxFps != -1)
        ApplyQualities(antialias, ShadowQuality(shadow), maxFps, GetIncreasedInkTouch(), false, standard.lodBias);

    SceneView::Resolution = float(GetResolution()) / 100.0f;
}

int QualityDefines::GetResolution()
{
    return Preferences::Int(RESOLUTION, 100, 60, 100);
}

void QualityDefines::SetResolution(int percent)
{
    Preferences::SetInt(RESOLUTION, percent);
    SceneView::Resolution = float(GetResolution()) / 100.0f;
    Scene::MarkChanged();
}

QualityDefines::QualitySettingsStruct QualityDefines::GetDefaultQuality()
{
    return {Machine::MemoryMegabytes() >= MEMORY_THRESHOLD ? 1 : 0, ShadowQuality::All, 30, true,
            RemoteSettingsWrapper::GetFloat(QStringLiteral("QUALITY_DEFAULT_LOD_BIAS"), 2.0f)};
}

void QualityDefines::ApplyQualities(int antialias, ShadowQuality shadow, int maxFps, bool inkTouchIncreased,
                                    bool saveToPrefs, float lodBias)
{
    if (saveToPrefs) {
        Preferences::SetInt(ANTIALIASING, antialias);
        Preferences::SetInt(SHADOW, int(shadow));
        Preferences::SetInt(MAX_FPS, maxFps);
        Preferences::SetInt(INK_TOUCH, inkTouchIncreased ? 1 : 0);
    }
    m_Quality.inkTouchIncreased = inkTouchIncreased;
    m_Quality.shadow = shadow;
    if (const bool shadows = shadow != ShadowQuality::Disable; std::exchange(DrawList::Shadows, shadows) != shadows)
        Scene::MarkChanged();
    if (lodBias > 0.0f)
        m_Quality.lodBias = lodBias;
    if (maxFps > 0) { // an empty field means 0, at which the program would stand still
        Clock::SetTargetFrameRate(maxFps);
        m_Quality.targetFPS = Clock::TargetFrameRate();
    }
    if (antialias != -1) {
        m_Quality.antialiasing = antialias;
        SceneView::Samples = antialias == 0 ? 1 : antialias == 1 ? 4 : antialias;
        Scene::MarkChanged();
    }
}

void QualityDefines::ResetQualities()
{
    for (const QLatin1String key : {ANTIALIASING, SHADOW, MAX_FPS, INK_TOUCH})
        Preferences::Delete(key);
    const QualitySettingsStruct standard = GetDefaultQuality();
    ApplyQualities(standard.antialiasing, standard.shadow, standard.targetFPS, standard.inkTouchIncreased, false,
                   standard.lodBias);
}

bool QualityDefines::GetIncreasedInkTouch()
{
    return Preferences::Int(INK_TOUCH, -1) != 0;
}

// ---- Exports

int QualityDefines::GetExportAntiAlias()
{
    return std::max(Preferences::Int(EXPORT_ANTIALIASING, GetDefaultExportQuality().antialiasing, 0, 8), 1);
}

int QualityDefines::GetJPEGQuality()
{
    return Preferences::Int(EXPORT_JPEG, GetDefaultExportQuality().jpegQuality, LEAST_JPEG, 100);
}

int QualityDefines::GetImg360Size()
{
    return Preferences::Int(EXPORT_360, GetDefaultExportQuality().img360Quality, 0, 2);
}

int QualityDefines::GetVideoExportFPS()
{
    return Preferences::Int(EXPORT_FPS, GetDefaultExportQuality().videoFps, LEAST_FPS, MOST_FPS);
}

int QualityDefines::GetHorizontalVideoExportSizeHeight(const Preset* preset)
{
    if (preset && preset->landscapeVideoResolution.resolution)
        return int(preset->landscapeVideoResolution.resolution->y);
    return VideoHeight(EXPORT_VIDEO_2D, GetDefaultExportQuality().horizontalVideoSize2D_Height, LARGEST_VIDEO);
}

int QualityDefines::GetHorizontalVideoExportSizeHeight3D()
{
    return VideoHeight(EXPORT_VIDEO_3D, GetDefaultExportQuality().horizontalVideoSize3D_Height, LARGEST_VIDEO);
}

QSize QualityDefines::GetVerticalVideoExportSize(const Preset* preset)
{
    if (preset && preset->portraitVideoResolution.resolution) {
        const Vector2 size = *preset->portraitVideoResolution.resolution;
        return {int(size.x), int(size.y)};
    }
    const int height =
        VideoHeight(EXPORT_VIDEO_VERTICAL, GetDefaultExportQuality().verticalVideoSize_Height, LARGEST_UPRIGHT_VIDEO);
    return {height * 3 / 4, height};
}

int QualityDefines::GetBestResForDocument(const Preset* preset)
{
    if (preset && preset->documentPDFResolution && preset->documentPDFResolution->resolution)
        return int(preset->documentPDFResolution->resolution->x);
    return Preferences::Int(EXPORT_DOCUMENT, GetDefaultExportQuality().documentImageDimensions_HeightOrWidth, 1,
                            LARGEST);
}

int QualityDefines::GetHeightForScreenShot(const Preset* preset)
{
    if (preset && preset->landscapeImageResolution.resolution)
        return int(preset->landscapeImageResolution.resolution->y);
    return Preferences::Int(EXPORT_IMAGE, GetDefaultExportQuality().imageSize_Height, 1, LARGEST);
}

int QualityDefines::GetHeightForVerticalScreenShot(const Preset* preset)
{
    if (preset && preset->portraitImageResolution.resolution)
        return int(preset->portraitImageResolution.resolution->y);
    return GetHeightForScreenShot();
}

QSize QualityDefines::GetRecordAndMultiBoardDocumentSize()
{
    const int height = GetBestResForDocument();
    return {height * 3 / 4, height};
}

QualityDefines::ExportQualitySettingsStruct QualityDefines::GetDefaultExportQuality()
{
    return {DeviceSize::isTablet() ? 2 : 1, 576, 576, 1024, 1080, 1080, 80, 0, 24};
}

QualityDefines::ExportQualitySettingsStruct QualityDefines::GetCurrentExportQuality()
{
    return {GetExportAntiAlias(),
            GetHorizontalVideoExportSizeHeight(),
            GetHorizontalVideoExportSizeHeight3D(),
            GetVerticalVideoExportSize().height(),
            GetBestResForDocument(),
            GetHeightForScreenShot(),
            GetJPEGQuality(),
            GetImg360Size(),
            GetVideoExportFPS()};
}

void QualityDefines::SaveExportQualitySettings(const ExportQualitySettingsStruct& newValues)
{
    const ExportQualitySettingsStruct standard = GetDefaultExportQuality();
    Store(EXPORT_ANTIALIASING, newValues.antialiasing, standard.antialiasing, newValues.antialiasing != -1);
    const auto storeSize = [&](const QString& key, int ExportQualitySettingsStruct::*size) {
        Store(key, newValues.*size, standard.*size, newValues.*size >= 1 && newValues.*size <= LARGEST);
    };
    storeSize(EXPORT_DOCUMENT, &ExportQualitySettingsStruct::documentImageDimensions_HeightOrWidth);
    storeSize(EXPORT_IMAGE, &ExportQualitySettingsStruct::imageSize_Height);
    storeSize(EXPORT_VIDEO_2D, &ExportQualitySettingsStruct::horizontalVideoSize2D_Height);
    storeSize(EXPORT_VIDEO_3D, &ExportQualitySettingsStruct::horizontalVideoSize3D_Height);
    storeSize(EXPORT_VIDEO_VERTICAL, &ExportQualitySettingsStruct::verticalVideoSize_Height);
    Store(EXPORT_JPEG, newValues.jpegQuality, standard.jpegQuality,
          newValues.jpegQuality >= LEAST_JPEG && newValues.jpegQuality <= 100);
    Store(EXPORT_360, newValues.img360Quality, standard.img360Quality,
          newValues.img360Quality >= 0 && newValues.img360Quality <= 2);

    if (newValues.videoFps >= LEAST_FPS && newValues.videoFps <= MOST_FPS)
        Preferences::SetInt(EXPORT_FPS, newValues.videoFps);
    else
        Preferences::Delete(EXPORT_FPS);
}

// ---- The 3D animation

QualityDefines::Animation3DSettings QualityDefines::GetCurrentAnimation3DSettings()
{
    // Tuned anew for these two sports once: older choices no longer fit.
    const Sports::SPORTID sport = Sports::m_CurrentSport;
    const bool tuned = sport == Sports::SPORTID::SOCCER || sport == Sports::SPORTID::FUTSAL;
    if (tuned && Preferences::Int(SportKey("3D_SETTINGS_ALREADY_RESET_20251")) == 0) {
        for (const char* key : {"anim3d_ballMaxSpeed", "anim3d_maxHeight", "anim3d_playerMaxSpeed"})
            Preferences::Delete(SportKey(key));
        Preferences::SetInt(SportKey("3D_SETTINGS_ALREADY_RESET_20251"), 1);
    }
    const auto number = [](const char* key, int fallback) {
        return Preferences::Int(SportKey(key), fallback, 0, 1'000'000);
    };
    const Animation3DSettings standard = GetDefaultAnimation3DSettings();
    const float minFrameTime = Preferences::Float(SportKey("anim3d_minFrameTime"), -1.0f);
    return {minFrameTime < 0.0f ? standard.minFrameTime : minFrameTime,
            number("anim3d_playerMaxSpeed", standard.playerMaxSpeed),
            number("anim3d_ballMaxSpeed", standard.ballMaxSpeed),
            number("anim3d_quality_gravityAcc", standard.gravityAcc), number("anim3d_maxHeight", standard.maxHeight)};
}

void QualityDefines::SaveAnimation3DSettings(const Animation3DSettings& settings)
{
    m_Animation3DSetttings = settings;
    Preferences::SetFloat(SportKey("anim3d_minFrameTime"), settings.minFrameTime);
    Preferences::SetInt(SportKey("anim3d_playerMaxSpeed"), settings.playerMaxSpeed);
    Preferences::SetInt(SportKey("anim3d_ballMaxSpeed"), settings.ballMaxSpeed);
    Preferences::SetInt(SportKey("anim3d_quality_gravityAcc"), settings.gravityAcc);
    Preferences::SetInt(SportKey("anim3d_maxHeight"), settings.maxHeight);
}

// ---- Textures

int QualityDefines::GetPlayerNumberDimension()
{
    return DeviceSize::isTablet() ? 512 : 256;
}

int QualityDefines::GetPlayerNumberFontSize(bool isPositionAppearance, int numOfChars)
{
    const int size = 130 + (isPositionAppearance ? 0 : 10) + (numOfChars < 3 ? 15 : 0);
    return DeviceSize::isTablet() ? 2 * size : size;
}

float QualityDefines::GetNumberShadowSize()
{
    return DeviceSize::isTablet() ? 16.0f : 8.0f;
}
