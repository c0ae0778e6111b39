#pragma once

#include <QLocale>
#include <QStringView>

#include <array>

/// Labels in six languages that need no file. One language is chosen: at first the device's. The program itself speaks
/// by QuendaText.
class TextTable
{
public:
#define LABEL(name, ...) name,
    enum LabelsIndex : int
    {
#include "debug/TextTable.inc"
    };
#undef LABEL
    static constexpr int LAST_TXT = ERROR_CONNECT_TO_SERVER + 1; ///< how many there are
    static constexpr int EXPORT_SIZE_SMALL = USERSETTINGS_PLAYERSIZE_SMALL;
    static constexpr int EXPORT_SIZE_MEDIUM = USERSETTINGS_PLAYERSIZE_MEDIUM;
    static constexpr int EXPORT_SIZE_LARGE = USERSETTINGS_PLAYERSIZE_BIG;

    // Languages, in the order of the columns of the list.
    static constexpr int ENUS_LANGUAGE = 0;
    static constexpr int PTBR_LANGUAGE = 1;
    static constexpr int PTPT_LANGUAGE = 2;
    static constexpr int ITIT_LANGUAGE = 3;
    static constexpr int DEDE_LANGUAGE = 4;
    static constexpr int ESES_LANGUAGE = 5;
    static constexpr std::array<QStringView, 6> m_LanguageNames{
        u"English", u"Português (Br)", u"Português (Pt)", u"Lingua Italiana", u"Deutsch", u"Español"};
    static int LanguageFor(QLocale::Language language); ///< English for those that there are no texts in

    TextTable(); ///< fills the table; nothing else has to be kept
    static void ChangeLanguage(int a_Language);

    using Texts = std::array<QStringView, LAST_TXT>;
    static const Texts* Labels()
    {
        return current_Labels;
    } ///< none before the first TextTable
    static int Language()
    {
        return current_Language;
    }

private:
    inline static std::array<Texts, 6> s_Labels;
    inline static const Texts* current_Labels = nullptr;
    inline static int current_Language = ENUS_LANGUAGE;
};
