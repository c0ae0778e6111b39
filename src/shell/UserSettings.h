#pragma once

#include "engine/Color.h"
#include "engine/Event.h"
#include "shell/SharedSettings.h"

#include <QString>
#include <QUuid>

#include <array>
#include <optional>

class QXmlStreamAttributes;
class XmlOutput;

/// What the user prefers, for the whole run. Read once at the start; whoever changes something saves it. Plain values
/// are fields, what has an effect or a default beyond its value is an operation.
class UserSettings
{
public:
    enum class SCREEN_SIZE
    {
        FULL = 0,
        WINDOW_90 = 1, ///< per cent
        WINDOW_80 = 2
    };

    static void LoadSettingsFromFile();
    /// Does nothing before the file has been read. A file that was not understood is kept beside the new one.
    /// What another window has changed in the file meanwhile stays.
    static void SaveSettingsToFile();
    inline static Event<> SavingFailed;
    static QString GetFilePath();

    // ---- This installation and its user
    inline static QUuid m_UserGuid;
    static QString UserGuid();
    inline static bool GuidIsNew = false; ///< made in this run
    static QString UserAccount() { return m_UserEmail; }
    static void ChangeUserAccount(const QString& email);
    inline static int m_SettingsLanguage = -1; ///< -1: the device's

    // ---- Sizes on the 2D board, as drawn: larger on small devices
    static float PlayerScale();
    static float Team2Scale();
    static float ItemScale();
    // ... and as chosen. Below 0: as the players of the first team, for those the preset.
    static constexpr std::array<float, 3> m_PlayerSizeScale{0.5f, 1.0f, 1.56f};
    inline static int m_PlayerSize = 1; ///< the preset
    inline static float m_PlayerScale = -1.0f;
    inline static float team2Scale = -1.0f;
    inline static float itemScale = -1.0f;
    inline static bool lockedScale = true; ///< one for all
    static float GetPurePlayerScale();
    static float GetPlayerScaleMin() { return m_PlayerSizeScale.front(); }
    static float GetPlayerScaleDelta() { return m_PlayerSizeScale.back() - m_PlayerSizeScale.front(); }
    static void ChangePlayerSize(float value, bool scaleForAll, float team2Scale, float itemScale);
    struct ObjectScales
    {
        float players;
        float team2;
        float items;
    };
    inline static Event<ObjectScales, ObjectScales> ObjectScalesChange; ///< as drawn: from which to which

    // ---- The 2D board and its animations
    inline static bool useDifferentAppearenceForGoalkeeper = true;
    inline static bool m_NameTagOnTop = false;
    inline static bool m_DashedPathForBalls = false;
    inline static bool defineBallPossession = false;
    inline static bool m_ShowInkPathBall = false; ///< the paths of an animation: of balls
    inline static bool m_ShowInkTeam1 = false;
    inline static bool m_ShowInkTeam2 = false;
    static constexpr bool DefaultShowInkPath = false;
    inline static int m_NumberOfInkPathFramesToShowPrevious = 2; ///< key frames around the one on show
    inline static int m_NumberOfInkPathFramesToShowAfter = 0;
    inline static bool m_AskBeforeRemoveFrame = true;
    inline static int m_AnimSpeedCurve = -1; ///< 0 smooth, else uniform; -1 not chosen
    static bool AnimationCurveSpeedIsSmooth();
    static bool ShowWatermark() { return m_UserShowWatermark; }
    static void SetShowWatermark(bool show);
    inline static Event<bool> ShowWatermarkChanged;
    static constexpr bool HidePerspectiveGoals = false; ///< whatever the file says
    static bool SplitLineup();                          ///< for soccer until the file says otherwise

    // ---- The 3D view
    static constexpr bool Realistic3D = true; ///< whatever the file says
    static int Performance3D() { return m_3DPerformance; }
    static void SetPerformance3D(int level); ///< 0 to 5, others are ignored
    inline static bool m_Tutorial3d = false; ///< has been shown
    inline static bool m_ShowHomeTeamName3D = false;
    inline static bool m_ShowHomeTeamNumber3D = false;
    inline static bool m_ShowAwayTeamName3D = false;
    inline static bool m_ShowAwayTeamNumber3D = false;
    inline static bool m_ApplyColors3D = false; ///< the field's own
    inline static float m_PlayerScale3D = 1.0f;
    inline static bool m_Enable3DRemoteStands = true;
    inline static bool m_StadiumStand = true;
    inline static std::array<std::optional<Color>, 3> customStadiumColors;
    inline static bool rainbowStadiumColor = false;

    // ---- The interface
    static bool CollapsedWindow() { return m_CollapsedWindow; }
    static void SetCollapsedWindow(bool collapsed); ///< the main buttons as a side menu
    inline static Event<bool> CollapsedWindowChanged;
    inline static int m_uiStateNum = 0;
    inline static std::array<std::optional<Color>, 4> customColors; ///< of the colour picker
    static Color GetColor(int pen) { return m_PenColors.at(pen); }  ///< from 0 to 255, alpha 1
    static void SetColor(int pen, Color color) { m_PenColors.at(pen) = color; }
    static void ResetColors() { m_PenColors = m_DefaultPenColors; }
    static SCREEN_SIZE screenSize();
    static void SetScreenSize(SCREEN_SIZE size);
    static bool SampleProjectsCopied();
    static void SetSampleProjectsCopied(bool copied);

    // ---- The online service. Its addresses and upload account are the deployment's unless the file has others.
    static QString LumoServerAddress() { return GetEndpoint(SERVER); }
    static QString LumoServerSignal() { return GetEndpoint(SIGNAL); }
    static QString LumoProjectsURL() { return GetEndpoint(PROJECTS); }
    static QString LumoServerFTPLogin() { return GetEndpoint(FTP_LOGIN); }
    static QString LumoServerFTPPWD() { return GetEndpoint(FTP_PASSWORD); }
    static bool IsDefaultProjectsURL() { return GetEndpoint(PROJECTS) == DefaultEndpoint(PROJECTS); }
    static bool IsDefaultFTPLogin() { return GetEndpoint(FTP_LOGIN) == DefaultEndpoint(FTP_LOGIN); }
    static bool IsDefaultFTPPWD() { return GetEndpoint(FTP_PASSWORD) == DefaultEndpoint(FTP_PASSWORD); }
    /// The user's e-mail address unless another account was stored.
    static QString LumoUserAccount() { return m_LumoUserAccount.value_or(m_UserEmail); }
    static void SetLumoUserAccount(const QString& account) { m_LumoUserAccount = account; }
    inline static std::optional<QString> m_LumoUserToken{QString()};
    inline static bool m_LumoUserAccountValidated = false; ///< signed in
    static void LogoutLumo();
    static void ResetLumo();

private:
    /// Texts of the online service that the file may have, in the order in which it has them.
    enum Endpoint
    {
        SERVER,
        SIGNAL,
        PROJECTS,
        FTP_LOGIN,
        FTP_PASSWORD,
        ENDPOINTS
    };
    static QString DefaultEndpoint(int endpoint);
    static QString GetEndpoint(int endpoint) { return m_Endpoints.at(endpoint).value_or(DefaultEndpoint(endpoint)); }

    // Each throws at the first value that is none, and leaves what it has read so far.
    static void ReadFile(const QByteArray& bytes, bool isWhole);
    static void ReadAppearence(const QXmlStreamAttributes& attributes);
    static void ReadPenColors(const QXmlStreamAttributes& attributes);
    static void ReadAnimation(const QXmlStreamAttributes& attributes);
    static QByteArray Write();
    static void WriteAppearence(XmlOutput& xml);
    static void WriteAnimation(XmlOutput& xml);

    static constexpr std::array<Color, 4> m_DefaultPenColors{
        {{254.0f, 236.0f, 3.0f}, {52.0f, 55.0f, 172.0f}, {179.0f, 55.0f, 43.0f}, {0.0f, 0.0f, 0.0f}}};

    inline static SharedSettings m_Shared;
    inline static bool m_WasRead = false;     ///< or there was no file
    inline static bool m_KeepOldFile = false; ///< as not all of it was understood
    inline static QString m_UserEmail;
    inline static std::optional<bool> m_SplitLineup;
    inline static std::array<Color, 4> m_PenColors = m_DefaultPenColors;
    inline static bool m_UserShowWatermark = true;
    inline static bool m_CollapsedWindow = false;
    inline static int m_3DPerformance = 3;
    inline static bool m_Realistic3D = false; // these two only pass through
    inline static bool m_HidePerspectiveGoals = false;
    inline static std::array<std::optional<QString>, ENDPOINTS> m_Endpoints;
    inline static std::optional<QString> m_LumoUserAccount;
};
