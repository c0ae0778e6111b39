/*
 * Keeps the table of texts as JSON files. ReadCompleteJson() and WriteCompleteJson() carry the
 * whole table, in which an entry names its category by guid. The smaller files hold the list of
 * languages, or the texts of one language as a bare array in which a text is known by its position
 * alone. All writing goes through one helper, and no state is kept between calls.
 */
#include "shell/localisation/QuendaJsonHandler.h"

#include "engine/Json.h"
#include "shell/FileManagerSettings.h"
#include "shell/localisation/QuendaSettings.h"

#include <QDir>
#include <QFile>

#include <stdexcept>

namespace {

Json ToJson(const QStringList& texts)
{
    // Starting from an array gives "[]" for an empty list; a default Json would stay null.
    Json json = Json::array();
    for (const QString& text : texts)
        json.push_back(text);
    return json;
}

Json ToJson(const QList<QuendaJsonLanguage>& languages)
{
    Json json = Json::array();
    for (const QuendaJsonLanguage& language : languages)
        json.push_back(
            {{"language", language.language}, {"file", language.file}, {"englishName", language.englishName}});
    return json;
}

// Only the base folder is made here, so path has to lie directly in it or in a folder that exists.
void Write(const QString& path, const Json& json)
{
    QDir().mkpath(QuendaSettings::ResourcesBaseFolderFullPath());
    FileManagerSettings::SaveStringToFile(path, QString::fromUtf8(WriteJson(json, {.indentation = 4})));
}

} // namespace

QuendaJson QuendaJsonHandler::ReadCompleteJson()
{
    QuendaJson table;
    const QString path = QuendaSettings::CompleteJsonFullPath();
    if (!QFile::exists(path))
        return table;
    const std::optional<QString> text = FileManagerSettings::LoadStringFromFile(path);
    const std::optional<Json> json = text ? ReadJson(text->toUtf8()) : std::nullopt;
    // A damaged file must not pass for an empty table, which a later save could put in its place.
    if (!json || !json->is_object())
        throw std::runtime_error(path.toStdString() + " is no table of texts");
    table.defaultLanguageIndex = JsonMember(*json, "defaultLanguageIndex", 0);
    for (const Json& language : json->value("languages", Json::array()))
        table.languages.append({JsonMember(language, "language", QString()), JsonMember(language, "file", QString()),
                                JsonMember(language, "englishName", QString())});
    for (const Json& category : json->value("categories", Json::array()))
        table.categories.append({JsonMember(category, "guid", QString()), JsonMember(category, "order", 0),
                                 JsonMember(category, "categoryName", QString())});
    for (const Json& entry : json->value("entries", Json::array())) {
        QStringList texts;
        // A value that is no string still takes its place as a null text, or the texts after it
        // would move to the wrong language.
        for (const Json& text : entry.value("localizedStrings", Json::array()))
            texts.append(text.is_string() ? text.get<QString>() : QString());
        table.entries.append({JsonMember(entry, "categoryGuid", QString()), JsonMember(entry, "order", 0),
                              JsonMember(entry, "key", QString()), texts});
    }
    return table;
}

// fileOrder is not written, so it is 0 after the next reading.
void QuendaJsonHandler::WriteCompleteJson(const QuendaJson& quendaJson)
{
    Json categories = Json::array();
    for (const QuendaJsonCategory& category : quendaJson.categories)
        categories.push_back(
            {{"guid", category.guid}, {"order", category.order}, {"categoryName", category.categoryName}});
    Json entries = Json::array();
    for (const QuendaJsonEntry& entry : quendaJson.entries)
        entries.push_back({{"categoryGuid", entry.categoryGuid},
                           {"order", entry.order},
                           {"key", entry.key},
                           {"localizedStrings", ToJson(entry.localizedStrings)}});
    Write(QuendaSettings::CompleteJsonFullPath(), {{"defaultLanguageIndex", quendaJson.defaultLanguageIndex},
                                                   {"languages", ToJson(quendaJson.languages)},
                                                   {"categories", categories},
                                                   {"entries", entries}});
}

// QuendaManager::ReadLanguageFile() reads these same members. A language's place in the list is
// its index, and defaultLanguageIndex refers to that.
void QuendaJsonHandler::WriteLanguagesJson(const QList<QuendaJsonLanguage>& quendaLanguages, int defaultLanguageIndex)
{
    Write(QuendaSettings::LanguagesJsonFullPath(),
          {{"defaultLanguageIndex", defaultLanguageIndex}, {"languages", ToJson(quendaLanguages)}});
}

// QuendaManager finds a text by its position, so the strings have to be in the order of its KEYS.
void QuendaJsonHandler::WriteLocalizedStringsJson(const QStringList& strings, const QString& fileName)
{
    Json json;
    // Naming a member turns the null Json into an object.
    json["localizedStrings"] = ToJson(strings);
    Write(QuendaSettings::GetStringFileFullPath(fileName), json);
}

void QuendaJsonHandler::DeleteLocalizedStringFile(const QString& fileName)
{
    // A file that is not there does no harm: remove() then just returns false.
    QFile::remove(QuendaSettings::GetStringFileFullPath(fileName));
}
