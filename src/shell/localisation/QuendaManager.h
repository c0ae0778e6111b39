#pragma once

#include "engine/Event.h"
#include "shell/Sports.h"

#include <QHash>
#include <QString>
#include <QStringList>

#include <functional>
#include <optional>
#include <span>
#include <vector>

/// Knows the languages that the program speaks, and holds the texts of the one that is spoken now. The texts live in
/// assets/Quenda: the list of languages, and for each language a file of numbered texts, read through QuendaText, and
/// one of texts that are called by name only ("own_en.json"). Where a sport has another word for a thing, "sports.json"
/// has the texts with it: a basketball court is no field. Dates and numbers follow the language, too.
class QuendaManager
{
public:
    /// A language's texts are there. Whoever shows a text shows it anew.
    inline static Event<> OnLanguageSet;
    /// None until the first language is set.
    inline static std::optional<QStringList> localizedStrings;

    QuendaManager() = delete;

    /// Reads the list of languages and speaks none yet. Initialisation happens once in a run.
    static void InitializeEmpty();
    static void Initialize(int languageIndex);

    /// By position in the list; any position outside it means the device's language.
    static void SetLanguage(int languageIndex);
    /// By display name; a name that no language has means the device's language. False when it is spoken already.
    static bool SetLanguage(const QString& language);

    static const QStringList& availableLanguages(); ///< display names
    static QString GetCurrentLanguage();            ///< display name
    static QString GetCurrentLanguageCode();        ///< "en"
    static QString GetCurrentLanguageFilename();    ///< the same as the code
    static int GetCurrentLanguageIndex();           ///< -1 until a language is set
    static bool IsArabic();
    /// The language whose English name contains that of the device's language, else the default one.
    static int FindDeviceLanguage(const QString& englishName);

    /// Empty when no language is set or its file ends before the index.
    static QString GetText(int index);
    /// A text without a number, by its name in "own_en.json". Empty, and noted in the log, when there is none.
    static QString GetOwnText(const QString& key);
    static QString SportText(Sports::SPORTID sport); ///< "ice hockey"
    /// A text chosen in data instead of code: by the class in QuendaText and the accessor's name, "QuendaText" for
    /// those directly in it, "Own" for those without a number. Empty, and noted in the log, when there is none.
    static QString GetPropertyValue(const QString& className, const QString& propertyName);
    /// What is asked for in each language, the spoken one first: for what people may have written in another.
    static std::vector<QStringList> InAllLanguages(const std::function<QStringList()>& texts);

    struct Key
    {
        const char* className;
        const char* propertyName;
    };
    /// Of the numbered texts, in the order of their numbers.
    static std::span<const Key> GetKeys();
    static QStringList GetOwnKeys();

private:
    static void ReadLanguageFile();
    static void ChangeLanguage(int languageIndex);
    static bool ReadTexts(int languageIndex); ///< False when there are none: then all stays
    static void UseSportsWords();
    static int GetSystemLanguage();

    inline static int currentLanguageIndex = -1;
    inline static int defaultLanguageIndex = 0;
    inline static QStringList languageNames;
    inline static QStringList languageFileNames;
    inline static QStringList languageEnglishNames;
    inline static QHash<QString, QString> ownTexts;
    inline static bool isInitialized = false;
};
