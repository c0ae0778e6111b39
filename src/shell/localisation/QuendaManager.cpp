/*
 * Holds the texts of the language in use and hands them out by number or by name. Numbered texts
 * lie in a list that runs parallel to KEYS, the others in a hash under their own names.
 * InitializeEmpty() reads the list of languages; choosing one by index or name then leads through
 * ChangeLanguage() to ReadTexts(), which also lays the words of the current sport over the texts.
 * InAllLanguages() exchanges the same members for a while and puts them back.
 */
#include "shell/localisation/QuendaManager.h"

#include "engine/Assets.h"
#include "engine/Json.h"
#include "engine/Log.h"
#include "engine/Text.h"
#include "shell/localisation/QuendaSettings.h"

#include <QLocale>

#include <map>
#include <tuple>
#include <utility>

namespace {

// The position in this list is the number of the text, and so its position in each language's
// file. Reordering one without the other would put wrong texts under the names.
const QuendaManager::Key KEYS[] = {
#include "shell/localisation/QuendaKeys.inc"
};

QHash<QString, int> ReadKeys()
{
    QHash<QString, int> indexes;
    for (int i = 0; i < int(std::size(KEYS)); ++i)
        indexes.insert(QString(KEYS[i].className) + "." + KEYS[i].propertyName, i);
    return indexes;
}

/// Of a numbered text, "DialogLabels.FIELD_COLORS_LABEL"; -1 for others.
int IndexOf(const QString& key)
{
    static const QHash<QString, int> INDEXES = ReadKeys();
    return INDEXES.value(key, -1);
}

std::optional<Json> ReadAsset(const QString& path)
{
    const std::optional<QString> text = Assets::Text(path);
    std::optional<Json> json = text ? ReadJson(text->toUtf8()) : std::nullopt;
    // A missing file, broken JSON and JSON that is no object all end here, so callers can use the
    // result as an object.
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
    // A value that is no string still uses up its number, so the texts after it keep theirs.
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

/// The chosen language as it is written where the machine is, if it is spoken there.
QLocale LocaleOf(const QString& code)
{
    // "de" on a machine in Austria gives Austrian German, with the dates and numbers usual there;
    // "sv" on one in Japan finds no match and stays plain Swedish.
    const QLocale::Language language = QLocale(code).language();
    const QLocale::Territory region = QLocale::system().territory();
    if (region != QLocale::AnyTerritory && !QLocale::matchingLocales(language, QLocale::AnyScript, region).isEmpty())
        return QLocale(language, region);
    // The Arabic texts have their numbers in the digits of this region.
    return language == QLocale::Arabic ? QLocale(language, QLocale::UnitedArabEmirates) : QLocale(code);
}

} // namespace

void QuendaManager::InitializeEmpty()
{
    // exchange() sets the flag and returns the old one, so the files are read on the first call
    // only, even if that fails.
    if (std::exchange(isInitialized, true))
        return;
    ReadLanguageFile();
    ownTexts = LoadOwnTexts(languageFileNames.value(defaultLanguageIndex)); // looks bind to these keys from the start
}

// Does nothing after InitializeEmpty() either, as both use one flag; the language is then chosen
// through SetLanguage().
void QuendaManager::Initialize(int languageIndex)
{
    if (isInitialized)
        return;
    InitializeEmpty();
    SetLanguage(languageIndex);
}

void QuendaManager::SetLanguage(int languageIndex)
{
    // An index out of range, such as -1, stands for the device's language.
    if (languageIndex < 0 || languageIndex >= languageNames.size())
        languageIndex = GetSystemLanguage();
    if (languageIndex != currentLanguageIndex)
        ChangeLanguage(languageIndex);
}

bool QuendaManager::SetLanguage(const QString& language)
{
    // Before a language is chosen GetCurrentLanguage() is empty; without the check of the index,
    // an empty name would count as the current language.
    if (currentLanguageIndex >= 0 && language == GetCurrentLanguage())
        return false;
    const int index = int(languageNames.indexOf(language));
    // An unknown name leads to the device's language, and the result is true all the same.
    ChangeLanguage(index >= 0 ? index : GetSystemLanguage());
    return true;
}

const QStringList& QuendaManager::availableLanguages()
{
    Initialize(-1);
    return languageNames;
}

QString QuendaManager::GetCurrentLanguage()
{
    return languageNames.value(currentLanguageIndex);
}

QString QuendaManager::GetCurrentLanguageCode()
{
    return languageFileNames.value(currentLanguageIndex);
}

QString QuendaManager::GetCurrentLanguageFilename()
{
    return GetCurrentLanguageCode();
}

int QuendaManager::GetCurrentLanguageIndex()
{
    return currentLanguageIndex;
}

bool QuendaManager::IsArabic()
{
    return GetCurrentLanguageFilename().compare(QLatin1String("ar"), Qt::CaseInsensitive) == 0;
}

int QuendaManager::FindDeviceLanguage(const QString& englishName)
{
    const QString name = Text::ToLower(englishName);
    // A part of the name is enough and the first hit wins: "chinese" finds "Chinese (Simplified)".
    // Any name contains the empty text, so an empty one skips the loop and takes the default.
    for (int i = 0; i < languageEnglishNames.size() && !name.isEmpty(); ++i)
        if (Text::ToLower(languageEnglishNames[i]).contains(name))
            return i;
    return defaultLanguageIndex;
}

// Null when no texts are loaded or the number is out of range; unlike GetPropertyValue(), it logs
// nothing.
QString QuendaManager::GetText(int index)
{
    return localizedStrings ? localizedStrings->value(index) : QString();
}

QString QuendaManager::GetOwnText(const QString& key)
{
    return GetPropertyValue(QStringLiteral("Own"), key);
}

QString QuendaManager::SportText(Sports::SPORTID sport)
{
    return GetOwnText(QStringLiteral("sport_") + Sports::OptionName(sport));
}

QString QuendaManager::GetPropertyValue(const QString& className, const QString& propertyName)
{
    if (className == QLatin1String("Own")) {
        const auto text = ownTexts.constFind(propertyName);
        if (text != ownTexts.cend())
            return *text;
    } else {
        const int index = IndexOf(className + "." + propertyName);
        if (localizedStrings && index >= 0 && index < localizedStrings->size())
            return localizedStrings->at(index);
    }
    Log::Info("Name: " + className + " - Property: " + propertyName);
    return QString();
}

// Calls texts() once per readable language, with the members switched to that language, so the
// function has to look its texts up inside the call. The current language comes first: with three
// languages and index 1 in use, the order is 1, 0, 2. Neither the default locale nor
// OnLanguageSet() is touched.
std::vector<QStringList> QuendaManager::InAllLanguages(const std::function<QStringList()>& texts)
{
    using Language = std::tuple<int, std::optional<QStringList>, QHash<QString, QString>>;
    // The sport is part of the key because ReadTexts() mixes its words into the texts.
    static std::map<std::pair<int, Sports::SPORTID>, Language> LANGUAGES; // whoever asks once asks again
    std::vector<QStringList> all{texts()};
    const Language spoken(currentLanguageIndex, localizedStrings, ownTexts);
    for (int i = 0; i < languageNames.size(); ++i) {
        if (i == std::get<0>(spoken))
            continue;
        const auto [language, isNew] = LANGUAGES.try_emplace({i, Sports::m_CurrentSport});
        // When reading fails, the new entry keeps no strings. The language is then left out below,
        // and later calls don't try it again.
        if (isNew && ReadTexts(i))
            language->second = Language(currentLanguageIndex, localizedStrings, ownTexts);
        std::tie(currentLanguageIndex, localizedStrings, ownTexts) = language->second;
        if (localizedStrings)
            all.push_back(texts());
    }
    std::tie(currentLanguageIndex, localizedStrings, ownTexts) = spoken;
    return all;
}

std::span<const QuendaManager::Key> QuendaManager::GetKeys()
{
    return KEYS;
}

QStringList QuendaManager::GetOwnKeys()
{
    return ownTexts.keys();
}

void QuendaManager::ReadLanguageFile()
{
    const std::optional<Json> list = ReadAsset(QuendaSettings::LanguagesJsonResourcesPath());
    if (!list)
        return;
    // The three lists grow together, so one index fits them all. A second run would double them.
    for (const Json& language : list->value("languages", Json::array())) {
        languageNames.append(JsonMember(language, "language", QString()));
        languageFileNames.append(JsonMember(language, "file", QString()));
        languageEnglishNames.append(JsonMember(language, "englishName", QString()));
    }
    defaultLanguageIndex = JsonMember(*list, "defaultLanguageIndex", 0);
}

bool QuendaManager::ReadTexts(int languageIndex)
{
    // Read before anything is changed, so that a failure leaves the former language whole.
    const std::optional<QStringList> texts = LoadStringsFromFile(languageFileNames.value(languageIndex));
    if (!texts)
        return false;
    // The index has to be set first, as the file name below and the sport's words depend on it.
    // UseSportsWords() comes last because it overwrites what was loaded.
    currentLanguageIndex = languageIndex;
    localizedStrings = texts;
    ownTexts = LoadOwnTexts(GetCurrentLanguageFilename());
    UseSportsWords();
    return true;
}

void QuendaManager::ChangeLanguage(int languageIndex)
{
    // When the default language fails too, an empty list stands in, so that lookups by number give
    // null texts.
    if (!ReadTexts(languageIndex) && !ReadTexts(defaultLanguageIndex)) {
        currentLanguageIndex = defaultLanguageIndex;
        localizedStrings = QStringList();
    }
    // Set before OnLanguageSet(), so that what is formatted from there on follows the new
    // language.
    QLocale::setDefault(LocaleOf(GetCurrentLanguageCode()));
    OnLanguageSet();
}

// The file maps names of sports, separated by spaces, to keys, and each key to texts by language
// code. Without a text for the current language, the loaded one stays. Where several groups name
// the sport, a later one overwrites an earlier one.
void QuendaManager::UseSportsWords()
{
    const std::optional<Json> words = ReadAsset(QuendaSettings::SportsWordsResourcesPath());
    if (!words)
        return;
    for (const auto& [sports, texts] : words->items()) {
        // Split into whole names, as a plain search would also find a sport whose name is part of
        // another's.
        if (!QString::fromStdString(sports).split(QLatin1Char(' ')).contains(Sports::NameOf(Sports::m_CurrentSport)))
            continue;
        for (const auto& [name, languages] : texts.items()) {
            const QString text = JsonMember(languages, GetCurrentLanguageCode().toUtf8().constData(), QString());
            const QString key = QString::fromStdString(name);
            if (text.isEmpty())
                continue;
            // A key in KEYS replaces the numbered text in place. Otherwise the part before the
            // first dot is dropped: "Own.title" is stored as "title", the form in which
            // GetPropertyValue() looks it up.
            if (const int index = IndexOf(key); index >= 0 && index < localizedStrings->size())
                (*localizedStrings)[index] = text;
            else
                ownTexts[key.section(QLatin1Char('.'), 1)] = text;
        }
    }
}

int QuendaManager::GetSystemLanguage()
{
    // The first language of the user's interface counts, not the region's formats. "de-AT" becomes
    // "German", which is then searched for in the English names.
    const QLocale device(QLocale::system().uiLanguages().value(0));
    // A machine that names no language reports "C", a letter that many names contain.
    return FindDeviceLanguage(device.language() == QLocale::C ? QString()
                                                              : QLocale::languageToString(device.language()));
}
