#pragma once

#include "engine/Texture.h"
#include "shell/ExportPresetsCollection.h"

#include <QSize>

/// How good things look, on the screen and in exports, and how the 3D animation moves. The choices are the device's, so
/// they lie in the preferences and not in the user's settings.
class QualityDefines
{
public:
    using ExportPresetsCollection = ::ExportPresetsCollection;
    using Preset = ExportPresetsCollection::PresetExportQualityDefines;

    static constexpr int MEMORY_THRESHOLD = 300; ///< megabytes; with less, edges are not smoothed by default

    // ---- On the screen
    enum class ShadowQuality
    {
        Disable = 0,
        HardOnly = 1,
        All = 2
    };
    struct QualitySettingsStruct
    {
        int antialiasing; ///< samples a pixel; 0 none, 1 as many as the program likes
        ShadowQuality shadow;
        int targetFPS;
        bool inkTouchIncreased;
        float lodBias;
    };
    /// Once, when the window has its full size: the user's choices, or the defaults.
    static void SetStartupQuality();
    static QualitySettingsStruct GetDefaultQuality();
    static const QualitySettingsStruct& GetCurrentQuality() { return m_Quality; }
    /// -1 leaves a number as it is.
    static void ApplyQualities(int antialias, ShadowQuality shadow, int maxFps, bool inkTouchIncreased,
                               bool saveToPrefs, float lodBias);
    static void ResetQualities();
    static bool GetIncreasedInkTouch(); ///< strokes are easier to hit than they are wide
    /// Percent of the window's width and height with which the board is drawn: 60 to 100.
    static int GetResolution();
    static void SetResolution(int percent);

    // ---- Exports. A preset that has a value for it comes before the user's choice.
    struct ExportQualitySettingsStruct
    {
        int antialiasing;
        int horizontalVideoSize2D_Height;
        int horizontalVideoSize3D_Height;
        int verticalVideoSize_Height;
        int documentImageDimensions_HeightOrWidth;
        int imageSize_Height;
        int jpegQuality;
        int img360Quality; ///< 0 to 2
        int videoFps;
    };
    static int GetExportAntiAlias();
    static int GetJPEGQuality();
    static int GetImg360Size();
    static int GetVideoExportFPS();
    /// What shows videos shows none that are higher; upright ones have a width of that.
    static constexpr int LARGEST_VIDEO = 2160;
    static constexpr int LARGEST_UPRIGHT_VIDEO = LARGEST_VIDEO * 4 / 3;
    static int GetHorizontalVideoExportSizeHeight(const Preset* preset = nullptr);
    static int GetHorizontalVideoExportSizeHeight3D();
    static QSize GetVerticalVideoExportSize(const Preset* preset = nullptr);
    static int GetBestResForDocument(const Preset* preset = nullptr);
    static int GetHeightForScreenShot(const Preset* preset = nullptr);
    static int GetHeightForVerticalScreenShot(const Preset* preset = nullptr);
    static QSize GetRecordAndMultiBoardDocumentSize();
    static QSize GetRegularDocumentSize() { return {2048, 1536}; }

    static ExportQualitySettingsStruct GetDefaultExportQuality();
    static ExportQualitySettingsStruct GetCurrentExportQuality();
    /// A value that is out of range is forgotten, and its default holds again.
    static void SaveExportQualitySettings(const ExportQualitySettingsStruct& newValues);
    static void ResetExportQualitySettings() { SaveExportQualitySettings(GetDefaultExportQuality()); }

    // ---- The 3D animation, for each sport
    struct Animation3DSettings
    {
        float minFrameTime;
        int playerMaxSpeed;
        int ballMaxSpeed;
        int gravityAcc;
        int maxHeight;
    };
    static const Animation3DSettings& Animations3DSettings() { return m_Animation3DSetttings; }
    static Animation3DSettings GetDefaultAnimation3DSettings() { return {1.0f, 48, 100, 10, 4}; }
    static Animation3DSettings GetCurrentAnimation3DSettings(); ///< as stored
    static void SaveAnimation3DSettings(const Animation3DSettings& settings);
    static void SetAnimation3DInitialValues() { m_Animation3DSetttings = GetCurrentAnimation3DSettings(); }

    // ---- Textures made while the program runs
    static constexpr int defaultMedResAnisoLevel = 2;
    static constexpr int defaultHiResAnisoLevel = 3;
    static constexpr int defaultItemAnisoLevel = 4;
    static constexpr int playerNumAniso = 9;
    static constexpr Texture::Filter defaultMedResFilterMode = Texture::Filter::BILINEAR;
    static constexpr Texture::Filter defaultHiResFilterMode = Texture::Filter::BILINEAR;
    static constexpr Texture::Filter defaultitemFilterMode = Texture::Filter::TRILINEAR;
    static constexpr int PLAYER_PHOTO_JPEG_QUALITY = 80;
    static constexpr int PLAYER_NAME_TEXTURE_WIDTH = 256;
    static constexpr int PLAYER_NAME_TEXTURE_HEIGHT = 64;
    static int GetPlayerNumberDimension();
    static int GetPlayerNumberFontSize(bool isPositionAppearance, int numOfChars);
    static float GetNumberShadowSize();

private:
    inline static QualitySettingsStruct m_Quality{};
    inline static Animation3DSettings m_Animation3DSetttings{};
};
