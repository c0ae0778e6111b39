/*
 * Holds the user's settings, reads them from UserSettings.xml and writes them back, merged with
 * what other windows have written there. LoadSettingsFromFile has to run first: it records the
 * baselines for m_Shared and sets m_WasRead, without which nothing is saved. The reading and
 * writing methods meet only in the attribute names, so a setting that is to last needs a line in
 * both. A few values are kept in Preferences instead, and several getters add a default or the
 * device's factor to the stored value.
 */
#include "shell/UserSettings.h"

#include "engine/FileTurn.h"
#include "engine/Guid.h"
#include "engine/Preferences.h"
#include "engine/Storage.h"
#include "engine/Text.h"
#include "engine/XmlOutput.h"
#include "shell/ColorAttribute.h"
#include "shell/Deployment.h"
#include "shell/DeviceSize.h"
#include "shell/FileManagerSettings.h"
#include "shell/FileNames.h"
#include "shell/GoogleAnalyticsHelper.h"
#include "shell/LogUtils.h"
#include "shell/RemoteSettingsWrapper.h"
#include "shell/Sports.h"
#include "shell/localisation/QuendaManager.h"

#include <QBuffer>
#include <QFile>
#include <QXmlStreamReader>

#include <algorithm>
#include <stdexcept>

namespace {

using Names = FileNames;

/// Of the online service: where the file and the deployment have them.
constexpr struct
{
    // The table is indexed by endpoint number, as in ENDPOINT_NAMES[SERVER], so its entries have
    // to keep the order of those numbers.
    QLatin1String attribute;
    const char* deployment;
} ENDPOINT_NAMES[] = {{QLatin1String("lumoServer"), "/online/postServer"},
                      {QLatin1String("lumoSignal"), "/online/signal"},
                      {QLatin1String("lumoProjects"), "/online/projects"},
                      {QLatin1String("lumoServerFTPLogin"), "/online/ftpAccount"},
                      {QLatin1String("lumoServerFTPPWD"), "/online/ftpPassword"}};

// The %1 is the index of the pen: pen 0 has c0r, c0g and c0b.
constexpr const char* PEN_COLOR_ATTRIBUTES[] = {"c%1r", "c%1g", "c%1b"};

constexpr QLatin1String SCREEN_SIZE_KEY{"SCREEN_SIZE"};

// ---- Values in the file

std::optional<bool> Parse(const QString& text, bool)
{
    // Case and surrounding spaces do not matter, but "1" or "yes" is no value.
    const QString word = Text::ToLower(text.trimmed());
    if (word == QLatin1String("true"))
        return true;
    return word == QLatin1String("false") ? std::optional(false) : std::nullopt;
}

// The unnamed second parameter only selects the overload for the type that Take is to fill.
std::optional<int> Parse(const QString& text, int)
{
    return Text::ToInt(text);
}

std::optional<float> Parse(QString text, float)
{
    // A decimal comma is accepted, so "1,5" reads as 1.5.
    return Text::ToFloat(text.replace(QLatin1Char(','), QLatin1Char('.')));
}

std::optional<QUuid> Parse(const QString& text, const QUuid&)
{
    return Guid::FromText(text);
}

std::optional<QString> Parse(const QString& text, const QString&)
{
    // Text cannot be bad, so taking a QString does not throw, even when it is empty.
    return text;
}

/// A missing attribute leaves the value as it is, a bad one throws.
template <class T>
bool Take(const QXmlStreamAttributes& attributes, const QString& name, T& value)
{
    if (!attributes.hasAttribute(name))
        return false;
    const std::optional<T> parsed = Parse(attributes.value(name).toString(), value);
    if (!parsed)
        throw std::invalid_argument("The setting \"" + name.toStdString() + "\" has no proper value");
    // Assigned only after parsing has succeeded, so a throw leaves this value untouched. What was
    // taken before it stays changed.
    value = *parsed;
    return true;
}

// Leaves the optional empty when the attribute is missing. SplitLineup() depends on that to tell
// "not chosen" from false.
template <class T>
void Take(const QXmlStreamAttributes& attributes, const QString& name, std::optional<T>& value)
{
    if (T present{}; Take(attributes, name, present))
        value = std::move(present);
}

/// A bad one stands for false or 0.
template <class T>
void TakeLeniently(const QXmlStreamAttributes& attributes, const QString& name, T& value)
{
    // A bad value replaces the present one instead of leaving it. For the animation speed curve
    // that means 0, which is smooth, and not -1, which asks the remote settings.
    if (attributes.hasAttribute(name))
        value = Parse(attributes.value(name).toString(), value).value_or(T());
}

/// One at which hardly anything could be seen, or nothing else, counts as none.
void TakeScale(const QXmlStreamAttributes& attributes, const QString& name, float& value)
{
    // Out of range is ignored, so 0.05 leaves the value as it was, but text that is no number
    // still throws through Take.
    if (float scale = 0.0f; Take(attributes, name, scale) && scale >= 0.1f && scale <= 10.0f)
        value = scale;
}

float DeviceScale()
{
    return DeviceSize::IsSmallDevice() ? DeviceSize::SMALL_DEVICE_SCALER : 1.0f;
}

} // namespace

// ---- Reading

void UserSettings::LoadSettingsFromFile()
{
    const QString path = GetFilePath();
    LogUtils::Log(QStringLiteral("Settings path: ") + path, true);
    std::optional<QByteArray> file;
    // Without a file the optional stays empty, which tells m_Shared that there was none.
    if (QFile::exists(path)) {
        QFile::setPermissions(path, QFile::ReadOwner | QFile::WriteOwner); // older ones were for all to read
        // Of a damaged file, what stands before the damage is still read.
        const bool isWhole = FileManagerSettings::LoadXmlFile(path, file.emplace());
        // What was read before the error stays in effect. The flag makes the next save put the old
        // file aside before a new one takes its place.
        try {
            ReadFile(*file, isWhole);
        } catch (const std::exception& error) {
            m_KeepOldFile = true;
            LogUtils::Log(QStringLiteral("The settings were not read to their end: ") + QString::fromUtf8(error.what()),
                          true);
        }
    }
    // The order counts here. Write() must run after the reading, so that it gives what this run
    // would write without a change, and before a new guid is made, so that the guid counts as a
    // change of our own. Saving is refused until m_WasRead is set.
    m_WasRead = true;
    m_Shared.Begin(file, Write());
    // Also the case when the file has no guid, or when reading stopped before it.
    if (m_UserGuid.isNull()) {
        GuidIsNew = true;
        m_UserGuid = Guid::New();
        SaveSettingsToFile();
    }
}

void UserSettings::ReadFile(const QByteArray& bytes, bool isWhole)
{
    QXmlStreamReader xml(bytes);
    while (!xml.atEnd()) {
        if (xml.readNext() != QXmlStreamReader::StartElement)
            continue;
        // A bad value throws out of the loop, so after one in Appearence the Animation element
        // that Write() puts behind it is not read.
        if (xml.name() == QLatin1String("Appearence"))
            ReadAppearence(xml.attributes());
        else if (xml.name() == QLatin1String("Animation"))
            ReadAnimation(xml.attributes());
    }
    // Checked last, so that the elements before the damage have already been taken. The exception
    // leads the caller to keep the old file.
    if (!isWhole || xml.hasError())
        throw std::runtime_error("the file is damaged, or belongs to another installation");
}

void UserSettings::ReadAppearence(const QXmlStreamAttributes& attributes)
{
    // The order of these lines matters when a value is bad: those above it have been taken, those
    // below are skipped.
    Take(attributes, ENDPOINT_NAMES[SERVER].attribute, m_Endpoints[SERVER]);
    Take(attributes, QStringLiteral("lumoToken"), m_LumoUserToken);
    TakeLeniently(attributes, Names::USER_SETTINGS_GOAL_PERSPECTIVE_3D, m_HidePerspectiveGoals);
    TakeLeniently(attributes, Names::USER_SETTINGS_BALL_DASHED, m_DashedPathForBalls);
    TakeLeniently(attributes, Names::USER_SETTINGS_NAMETAG_ON_TOP, m_NameTagOnTop);
    TakeLeniently(attributes, Names::USER_SETTINGS_ANIMATION_SPEED_CURVE, m_AnimSpeedCurve);
    TakeLeniently(attributes, QStringLiteral("lumoValidated"), m_LumoUserAccountValidated);
    for (int i = SIGNAL; i < ENDPOINTS; ++i)
        Take(attributes, ENDPOINT_NAMES[i].attribute, m_Endpoints[i]);
    Take(attributes, QStringLiteral("lumoAccount"), m_LumoUserAccount);
    Take(attributes, QStringLiteral("guid"), m_UserGuid);
    Take(attributes, QStringLiteral("playersize"), m_PlayerSize);
    // GetPurePlayerScale() uses this as an index with at(), which throws out of range. A number
    // beyond the presets becomes the last one, a negative one the first.
    m_PlayerSize = std::clamp(m_PlayerSize, 0, static_cast<int>(m_PlayerSizeScale.size()) - 1);
    Take(attributes, QStringLiteral("splitlineup"), m_SplitLineup);
    Take(attributes, QStringLiteral("uistatenum"), m_uiStateNum);
    for (size_t i = 0; i < customColors.size(); ++i)
        customColors[i] = ColorAttribute::ReadColorAttribute(attributes, QStringLiteral("customColor%1").arg(i));
    for (size_t i = 0; i < customStadiumColors.size(); ++i)
        customStadiumColors[i] =
            ColorAttribute::ReadColorAttribute(attributes, QStringLiteral("customStadiumColor%1").arg(i));
    Take(attributes, QStringLiteral("rainbowStadiumColor"), rainbowStadiumColor);
    QString account;
    // Goes through ChangeUserAccount so that the analytics key is set too. A blank account is
    // passed over.
    if (Take(attributes, QStringLiteral("account"), account) && !account.trimmed().isEmpty())
        ChangeUserAccount(account);
    // An index past the end, as from a build with more languages, counts as none chosen. With 10
    // languages 9 is the last that holds, and 10 becomes -1.
    if (Take(attributes, QStringLiteral("lang"), m_SettingsLanguage) &&
        m_SettingsLanguage >= QuendaManager::availableLanguages().size())
        m_SettingsLanguage = -1;
    // SetPerformance3D checks the range, so a level outside 0 to 5 leaves the present one.
    if (int level = 0; Take(attributes, QStringLiteral("perf3d"), level))
        SetPerformance3D(level);
    Take(attributes, QStringLiteral("tutorial3d"), m_Tutorial3d);
    Take(attributes, Names::USER_SETTINGS_SHOW_HOME_NAME_3D, m_ShowHomeTeamName3D);
    Take(attributes, Names::USER_SETTINGS_SHOW_HOME_NUMBER_3D, m_ShowHomeTeamNumber3D);
    Take(attributes, Names::USER_SETTINGS_SHOW_AWAY_NAME_3D, m_ShowAwayTeamName3D);
    Take(attributes, Names::USER_SETTINGS_SHOW_AWAY_NUMBER_3D, m_ShowAwayTeamNumber3D);
    TakeScale(attributes, Names::USER_SETTINGS_PLAYER_SCALE_3D, m_PlayerScale3D);
    TakeScale(attributes, Names::USER_SETTINGS_PLAYER_SCALE, m_PlayerScale);
    // Own sizes count only as a pair. With one attribute alone, neither is read and lockedScale
    // stays as it was.
    if (attributes.hasAttribute(Names::USER_SETTINGS_ITEM_SCALE) &&
        attributes.hasAttribute(Names::USER_SETTINGS_TEAM2_SCALE)) {
        TakeScale(attributes, Names::USER_SETTINGS_ITEM_SCALE, itemScale);
        TakeScale(attributes, Names::USER_SETTINGS_TEAM2_SCALE, team2Scale);
        lockedScale = false;
    }
    ReadPenColors(attributes);
}

// Sets a pen only when all three of its parts are there and lie between 0 and 255, so no pen gets
// half a colour. A missing part skips just that pen, while a bad one ends the reading of this pen
// and all later ones. Unlike Take it does not throw, so the rest of the file is still read.
void UserSettings::ReadPenColors(const QXmlStreamAttributes& attributes)
{
    for (size_t i = 0; i < m_PenColors.size(); ++i) {
        float parts[std::size(PEN_COLOR_ATTRIBUTES)];
        size_t found = 0;
        for (const char* attribute : PEN_COLOR_ATTRIBUTES) {
            const QString name = QString::fromLatin1(attribute).arg(i);
            if (!attributes.hasAttribute(name))
                continue;
            const std::optional<float> value = Text::ToFloat(attributes.value(name).toString());
            if (!value || *value < 0.0f || *value > 255.0f)
                return;
            // Missing parts are not counted, so a pen with only red and blue ends with found at 2
            // and is left alone.
            parts[found++] = *value;
        }
        if (found == std::size(parts))
            m_PenColors[i] = {parts[0], parts[1], parts[2]};
    }
}

void UserSettings::ReadAnimation(const QXmlStreamAttributes& attributes)
{
    Take(attributes, QStringLiteral("showballinkpath"), m_ShowInkPathBall);
    // Goes through the setter so that listeners to ShowWatermarkChanged hear of the value read.
    // Without the attribute nothing is announced.
    if (bool show = true; Take(attributes, QStringLiteral("showWatermark"), show))
        SetShowWatermark(show);
    Take(attributes, QStringLiteral("showballinkteam1"), m_ShowInkTeam1);
    Take(attributes, QStringLiteral("showballinkteam2"), m_ShowInkTeam2);
    Take(attributes, QStringLiteral("askbeforedeletingframe"), m_AskBeforeRemoveFrame);
    Take(attributes, QStringLiteral("ballpossession"), defineBallPossession);
    Take(attributes, QStringLiteral("showStand3D"), m_StadiumStand);
    Take(attributes, Names::USER_SETTINGS_REALISTIC_EYE_3D, m_Realistic3D);
    Take(attributes, Names::USER_SETTINGS_APPLY_COLORS_3D, m_ApplyColors3D);
    Take(attributes, QStringLiteral("collapsedWindow"), m_CollapsedWindow); // shown when there are buttons to collapse
    Take(attributes, QStringLiteral("useDifferentAppearenceForGoalkeeper"), useDifferentAppearenceForGoalkeeper);
}

// ---- Writing

void UserSettings::SaveSettingsToFile()
{
    const QString path = GetFilePath();
    // Before the reading, the members hold only defaults, and saving them would replace the user's
    // file.
    if (!m_WasRead) {
        LogUtils::Log(QStringLiteral("The settings are not saved, as they were never read"), true);
        return;
    }
    // The unreadable file has to be out of the way before a new one is written, or what it still
    // holds would be lost. On failure the flag stays set, so the next save tries again.
    if (m_KeepOldFile && !Storage::KeepUnreadable(path)) {
        LogUtils::Log(QStringLiteral("The settings are not saved, as the old ones could not be put aside"), true);
        SavingFailed();
        return;
    }
    // Lives until the function returns, and so spans reading, merging and writing. These belong
    // together: what another window wrote in between would be overwritten unseen.
    const FileTurn turn;
    std::optional<QByteArray> file;
    // emplace() has already filled the optional when loading fails, so it has to be emptied again.
    // Without a file, Merge returns our own settings unchanged.
    if (!m_KeepOldFile && !FileManagerSettings::LoadXmlFile(path, file.emplace()))
        file.reset();
    if (!FileManagerSettings::SaveXmlFile(path, m_Shared.Merge(Write(), file), Storage::Readers::OWNER)) {
        LogUtils::Log(QStringLiteral("The settings could not be saved"), true);
        SavingFailed();
        return;
    }
    // Both change only after a successful write. After a failure the next save still merges
    // against the old baselines and counts the same changes as ours.
    m_KeepOldFile = false;
    m_Shared.Accept();
}

// Builds the whole text in memory, as it serves both for saving and as the baseline that
// LoadSettingsFromFile hands to m_Shared. Merge takes each difference between two of these texts
// for a change made here, so unchanged settings have to give the same values each time.
QByteArray UserSettings::Write()
{
    QBuffer bytes;
    bytes.open(QIODevice::WriteOnly);
    XmlOutput xml(&bytes);
    xml.Start(QStringLiteral("Settings"));
    xml.Start(QStringLiteral("Appearence"));
    WriteAppearence(xml);
    xml.End();
    xml.Start(QStringLiteral("Animation"));
    WriteAnimation(xml);
    xml.End();
    xml.Finish();
    return bytes.data();
}

void UserSettings::WriteAppearence(XmlOutput& xml)
{
    xml.Attribute(QStringLiteral("guid"), UserGuid());
    xml.Attribute(QStringLiteral("splitlineup"), SplitLineup());
    xml.Attribute(QStringLiteral("playersize"), m_PlayerSize);
    xml.Attribute(QStringLiteral("perf3d"), m_3DPerformance);
    xml.Attribute(QStringLiteral("tutorial3d"), m_Tutorial3d);
    xml.Attribute(Names::USER_SETTINGS_SHOW_HOME_NAME_3D, m_ShowHomeTeamName3D);
    xml.Attribute(Names::USER_SETTINGS_SHOW_HOME_NUMBER_3D, m_ShowHomeTeamNumber3D);
    xml.Attribute(Names::USER_SETTINGS_SHOW_AWAY_NAME_3D, m_ShowAwayTeamName3D);
    xml.Attribute(Names::USER_SETTINGS_SHOW_AWAY_NUMBER_3D, m_ShowAwayTeamNumber3D);
    xml.Attribute(Names::USER_SETTINGS_PLAYER_SCALE_3D, m_PlayerScale3D);
    // Without a scale of its own the attribute is left out, and after the next start the preset
    // from "playersize" holds.
    if (m_PlayerScale > 0.0f)
        xml.Attribute(Names::USER_SETTINGS_PLAYER_SCALE, m_PlayerScale);
    // While the scales are locked, neither this nor the one for team 2 is written, so the next
    // reading finds no pair.
    if (!lockedScale && itemScale > 0.0f)
        xml.Attribute(Names::USER_SETTINGS_ITEM_SCALE, itemScale);
    if (!lockedScale && team2Scale > 0.0f)
        xml.Attribute(Names::USER_SETTINGS_TEAM2_SCALE, team2Scale);
    for (size_t i = 0; i < customColors.size(); ++i)
        if (customColors[i])
            ColorAttribute::WriteColorAttribute(xml, QStringLiteral("customColor%1").arg(i), *customColors[i]);
    for (size_t i = 0; i < customStadiumColors.size(); ++i)
        if (customStadiumColors[i])
            ColorAttribute::WriteColorAttribute(xml, QStringLiteral("customStadiumColor%1").arg(i),
                                                *customStadiumColors[i]);
    xml.Attribute(QStringLiteral("rainbowStadiumColor"), rainbowStadiumColor);
    xml.Attribute(QStringLiteral("uistatenum"), m_uiStateNum);
    xml.Attribute(QStringLiteral("account"), m_UserEmail);
    // The server decides for all endpoints: once it is set, each is written with what GetEndpoint
    // gives, and without it none is.
    if (m_Endpoints[SERVER])
        for (int i = SERVER; i < ENDPOINTS; ++i)
            xml.Attribute(ENDPOINT_NAMES[i].attribute, GetEndpoint(i));
    xml.Attribute(QStringLiteral("lumoAccount"), LumoUserAccount());
    // After a logout the attribute is missing here but present in the baseline. Merge takes that
    // for a removal of our own and drops the token from the file.
    if (m_LumoUserToken)
        xml.Attribute(QStringLiteral("lumoToken"), *m_LumoUserToken);
    xml.Attribute(QStringLiteral("lumoValidated"), m_LumoUserAccountValidated);
    for (size_t i = 0; i < m_PenColors.size(); ++i) {
        const float parts[] = {m_PenColors[i].r, m_PenColors[i].g, m_PenColors[i].b};
        for (size_t part = 0; part < std::size(parts); ++part)
            xml.Attribute(QString::fromLatin1(PEN_COLOR_ATTRIBUTES[part]).arg(i), Text::FromFloatExactly(parts[part]));
    }
    // Before a language is spoken, the one that was read is still the one chosen.
    const int spoken = QuendaManager::GetCurrentLanguageIndex();
    // With -1 no language was chosen, so none is written even while one is spoken.
    if (m_SettingsLanguage != -1)
        xml.Attribute(QStringLiteral("lang"), spoken >= 0 ? spoken : m_SettingsLanguage);
    xml.Attribute(Names::USER_SETTINGS_GOAL_PERSPECTIVE_3D, m_HidePerspectiveGoals);
    xml.Attribute(Names::USER_SETTINGS_BALL_DASHED, m_DashedPathForBalls);
    xml.Attribute(Names::USER_SETTINGS_NAMETAG_ON_TOP, m_NameTagOnTop);
    xml.Attribute(Names::USER_SETTINGS_ANIMATION_SPEED_CURVE, m_AnimSpeedCurve);
}

void UserSettings::WriteAnimation(XmlOutput& xml)
{
    xml.Attribute(QStringLiteral("showballinkpath"), m_ShowInkPathBall);
    xml.Attribute(QStringLiteral("showWatermark"), m_UserShowWatermark);
    xml.Attribute(QStringLiteral("showStand3D"), m_StadiumStand);
    xml.Attribute(Names::USER_SETTINGS_REALISTIC_EYE_3D, m_Realistic3D);
    xml.Attribute(Names::USER_SETTINGS_APPLY_COLORS_3D, m_ApplyColors3D);
    xml.Attribute(QStringLiteral("collapsedWindow"), m_CollapsedWindow);
    xml.Attribute(QStringLiteral("ballpossession"), defineBallPossession);
    xml.Attribute(QStringLiteral("showballinkteam1"), m_ShowInkTeam1);
    xml.Attribute(QStringLiteral("showballinkteam2"), m_ShowInkTeam2);
    xml.Attribute(QStringLiteral("askbeforedeletingframe"), m_AskBeforeRemoveFrame);
    xml.Attribute(QStringLiteral("useDifferentAppearenceForGoalkeeper"), useDifferentAppearenceForGoalkeeper);
}

QString UserSettings::GetFilePath()
{
    return FileManagerSettings::GetApplicationSettingsPath() + QStringLiteral("UserSettings.xml");
}

// ---- This installation and its user

QString UserSettings::UserGuid()
{
    return Guid::ToText(m_UserGuid);
}

void UserSettings::ChangeUserAccount(const QString& email)
{
    m_UserEmail = email;
    GoogleAnalyticsHelper::SetCustomKey(QStringLiteral("email"), email);
}

// ---- Sizes on the 2D board

float UserSettings::GetPurePlayerScale()
{
    // A negative scale means that none was set, and the preset stands in.
    return m_PlayerScale >= 0.0f ? m_PlayerScale : m_PlayerSizeScale.at(m_PlayerSize);
}

float UserSettings::PlayerScale()
{
    return GetPurePlayerScale() * DeviceScale();
}

float UserSettings::Team2Scale()
{
    // PlayerScale() already contains the device's factor, so each branch applies it exactly once.
    // A negative scale means as large as the players.
    return team2Scale < 0.0f ? PlayerScale() : team2Scale * DeviceScale();
}

float UserSettings::ItemScale()
{
    return itemScale < 0.0f ? PlayerScale() : itemScale * DeviceScale();
}

void UserSettings::ChangePlayerSize(float value, bool scaleForAll, float newTeam2Scale, float newItemScale)
{
    // With value 1.2, -1 for team 2 and 0.8 for items, the wanted sizes are 1.2, 1.2 and 0.8, each
    // times the device's factor.
    const auto orPlayers = [&](float scale) { return DeviceScale() * (scale > 0.0f ? scale : value); };
    const ObjectScales wanted{orPlayers(value), orPlayers(newTeam2Scale), orPlayers(newItemScale)};
    // Has to come before the members are set, since the getters supply the old sizes here. Whoever
    // is called by this still reads the old ones from them.
    ObjectScalesChange({PlayerScale(), Team2Scale(), ItemScale()}, wanted);
    m_PlayerScale = value;
    itemScale = newItemScale;
    team2Scale = newTeam2Scale;
    lockedScale = scaleForAll;
    const auto& presets = m_PlayerSizeScale;
    // Picks the nearest preset, with the midpoints as borders, which needs presets in rising
    // order. Were they 1, 2 and 3, then 1.5 would give place 0, 2.5 place 1 and 2.6 place 2.
    m_PlayerSize = value <= (presets[0] + presets[1]) / 2.0f ? 0 : value <= (presets[1] + presets[2]) / 2.0f ? 1 : 2;
}

// ---- What has an effect or a default beyond its value

bool UserSettings::AnimationCurveSpeedIsSmooth()
{
    // -1 stands for no choice, and the remote settings decide. If they lack the key too, the 0
    // makes it smooth.
    return (m_AnimSpeedCurve == -1 ? RemoteSettingsWrapper::GetInt("ANIMATION_CURVE_DEFAULT", 0) : m_AnimSpeedCurve) ==
           0;
}

void UserSettings::SetShowWatermark(bool show)
{
    // Stored before the event, so a listener that asks for the setting gets the new value.
    m_UserShowWatermark = show;
    ShowWatermarkChanged(show);
}

bool UserSettings::SplitLineup()
{
    // With no choice made, SOCCER has it on and the other sports have it off.
    return m_SplitLineup.value_or(Sports::m_CurrentSport == Sports::SPORTID::SOCCER);
}

void UserSettings::SetPerformance3D(int level)
{
    // Ignored rather than clamped: a 6 does not become 5 but leaves the level as it is.
    if (level >= 0 && level <= 5)
        m_3DPerformance = level;
}

void UserSettings::SetCollapsedWindow(bool collapsed)
{
    m_CollapsedWindow = collapsed;
    CollapsedWindowChanged(collapsed);
}

UserSettings::SCREEN_SIZE UserSettings::screenSize()
{
    // Kept in Preferences and not in the XML file, so the merging does not touch it. A missing
    // value gives 1, and a stored 7 is held to 2, which keeps the cast within 0 to 2.
    return static_cast<SCREEN_SIZE>(std::clamp(Preferences::Int(SCREEN_SIZE_KEY, 1), 0, 2));
}

void UserSettings::SetScreenSize(SCREEN_SIZE size)
{
    Preferences::SetInt(SCREEN_SIZE_KEY, static_cast<int>(size));
}

bool UserSettings::SampleProjectsCopied()
{
    return Preferences::Int(QStringLiteral("SamplesCopied")) != 0;
}

void UserSettings::SetSampleProjectsCopied(bool copied)
{
    Preferences::SetInt(QStringLiteral("SamplesCopied"), copied);
}

// ---- The online service

QString UserSettings::DefaultEndpoint(int endpoint)
{
    return Deployment::Text(ENDPOINT_NAMES[endpoint].deployment);
}

void UserSettings::LogoutLumo()
{
    // The account falls back to the user's own address instead of being emptied.
    m_LumoUserAccount = m_UserEmail;
    m_LumoUserToken.reset();
    m_LumoUserAccountValidated = false;
}

void UserSettings::ResetLumo()
{
    // Empties the server's entry too, so the next save writes no endpoints, and Merge drops those
    // that this run had written before.
    m_Endpoints = {};
    LogoutLumo();
}
