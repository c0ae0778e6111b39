#include "shell/localisation/QuendaManager.h"

#include "engine/Assets.h"
#include "engine/Json.h"
#include "engine/Log.h"
#include "engine/Text.h"
#include "shell/localisation/QuendaSettings.h"

#include <QLocale>

#include <utility>

namespace {

/// Class and accessor of each numbered text, in the order of the numbers.
const std::pair<const char*, const char*> KEYS[] = {
#include "shell/localisation/QuendaKeys.inc"
};

QHash<QString, int> ReadKeys()
{
    QHash<QString, int> indexes;
    for (int i = 0; i < int(std::size(KEYS)); ++i)
        indexes.insert(QString(KEYS[i].first) + "." + KEYS[i].second, i);
    return indexes;
}

std::optional<Json> ReadAsset(const QString& path)
{
    const std::optional<QString> text = Assets::Text(path);
    std::optional<Json> json = text ? ReadJson(text->toUtf8()) : std::nullopt;
    if (!json || !json->is_object()) {
        Log::Error("No texts can be read from " + path);
        return std::nullopt;
    }
    return json;
}

std::optional<QStringList> LoadStringsFromFile(const QString& fileName)
{
    const std::optional<Json> json = ReadAsset(QuendaSettings::GetStringFileResourcesPath(fileName));
    if (!json)
        return std::nullopt;
    QStringList texts;
    for (const Json& text : json->value("localizedStrings", Json::array()))
        texts.append(text.is_string() ? text.get<QString>() : QString());
    return texts;
}

QHash<QString, QString> LoadOwnTexts(const QString& fileName)
{
    QHash<QString, QString> texts;
    if (const std::optional<Json> json = ReadAsset(QuendaSettings::GetOwnTextsResourcesPath(fileName)))
        for (const auto& [key, text] : json->items())
            if (text.is_string())
                texts.insert(QString::fromStdString(key), text.get<QString>());
    return texts;
}

} // namespace

void QuendaManager::InitializeEmpty()
{
    if (std::exchange(m_IsInitialized, true))
        return;
    ReadLanguageFile();
}

void QuendaManager::Initialize(int languageIndex)
{
    if (m_IsInitialized)
        return;
    InitializeEmpty();
    SetLanguage(languageIndex);
}

void QuendaManager::SetLanguage(int languageIndex)
{
    if (languageIndex < 0 || languageIndex >= m_AvailableLanguages.size())
        languageIndex = GetSystemLanguage();
    if (languageIndex != m_CurrentLanguageIndex)
        ChangeLanguage(languageIndex);
}

bool QuendaManager::SetLanguage(const QString& language)
{
    if (m_CurrentLanguageIndex >= 0 && language == GetCurrentLanguage())
        return false;
    const int index = int(m_AvailableLanguages.indexOf(language));
    ChangeLanguage(index >= 0 ? index : GetSystemLanguage());
    return true;
}

const QStringList& QuendaManager::availableLanguages()
{
    Initialize(-1);
    return m_AvailableLanguages;
}

QString QuendaManager::GetCurrentLanguage()
{
    return m_AvailableLanguages.value(m_CurrentLanguageIndex);
}

QString QuendaManager::GetCurrentLanguageCode()
{
    return m_LanguageFileNames.value(m_CurrentLanguageIndex);
}

QString QuendaManager::GetCurrentLanguageFilename()
{
    return GetCurrentLanguageCode();
}

int QuendaManager::GetCurrentLanguageIndex()
{
    return m_CurrentLanguageIndex;
}

bool QuendaManager::IsArabic()
{
    return GetCurrentLanguageFilename().compare(QLatin1String("ar"), Qt::CaseInsensitive) == 0;
}

int QuendaManager::FindDeviceLanguage(const QString& englishName)
{
    const QString name = Text::ToLower(englishName);
    for (int i = 0; i < m_LanguageEnglishNames.size() && !name.isEmpty(); ++i)
        if (Text::ToLower(m_LanguageEnglishNames[i]).contains(name))
            return i;
    return m_DefaultLanguageIndex;
}

QString QuendaManager::GetText(int index)
{
    return localizedStrings ? localizedStrings->value(index) : QString();
}

QString QuendaManager::GetOwnText(const QString& key)
{
    return GetPropertyValue(QStringLiteral("Own"), key);
}

QString QuendaManager::GetPropertyValue(const QString& className, const QString& propertyName)
{
    static const QHash<QString, int> INDEXES = ReadKeys();
    if (className == QLatin1String("Own")) {
        const auto text = m_OwnTexts.constFind(propertyName);
        if (text != m_OwnTexts.cend())
            return *text;
    } else {
        const int index = INDEXES.value(className + "." + propertyName, -1);
        if (localizedStrings && index >= 0 && index < localizedStrings->size())
            return localizedStrings->at(index);
    }
    Log::Info("Name: " + className + " - Property: " + propertyName);
    return QString();
}

void QuendaManager::ReadLanguageFile()
{
    const std::optional<Json> list = ReadAsset(QuendaSettings::LanguagesJsonResourcesPath());
    if (!list)
        return;
    for (const Json& language : list->value("languages", Json::array())) {
        m_AvailableLanguages.append(JsonMember(language, "language", QString()));
        m_LanguageFileNames.append(JsonMember(language, "file", QString()));
        m_LanguageEnglishNames.append(JsonMember(language, "englishName", QString()));
    }
    m_DefaultLanguageIndex = JsonMember(*list, "defaultLanguageIndex", 0);
}

void QuendaManager::ChangeLanguage(int languageIndex)
{
    std::optional<QStringList> texts = LoadStringsFromFile(m_LanguageFileNames.value(languageIndex));
    if (!texts && languageIndex != m_DefaultLanguageIndex) {
        languageIndex = m_DefaultLanguageIndex;
        texts = LoadStringsFromFile(m_LanguageFileNames.value(languageIndex));
    }
    m_CurrentLanguageIndex = languageIndex;
    localizedStrings = texts.value_or(QStringList());
    m_OwnTexts = LoadOwnTexts(GetCurrentLanguageFilename());
    OnLanguageSet();
}

int QuendaManager::GetSystemLanguage()
{
    const QLocale device(QLocale::system().uiLanguages().value(0));
    // A machine that names no language reports "C", a letter that many names contain.
    return FindDeviceLanguage(device.language() == QLocale::C ? QString()
                                                              : QLocale::languageToString(device.language()));
}
