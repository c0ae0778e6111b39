/*
 * Compiles the labels of six languages into the program and chooses one by the first language of
 * the system's user interface.
 */
#include "debug/TextTable.h"

namespace {

// The place of a text in its row is the number of its language, so this order must match the
// language constants.
#define LABEL(name, enUs, ptBr, ptPt, itIt, deDe, esEs) {u"" enUs, u"" ptBr, u"" ptPt, u"" itIt, u"" deDe, u"" esEs},
constexpr QStringView LABELS[TextTable::LAST_TXT][6] = {
#include "debug/TextTable.inc"
};
#undef LABEL

} // namespace

int TextTable::LanguageFor(QLocale::Language language)
{
    switch (language) {
    case QLocale::German:
        return DEDE_LANGUAGE;
    case QLocale::Italian:
        return ITIT_LANGUAGE;
    case QLocale::Portuguese:
        return PTBR_LANGUAGE;
    case QLocale::Spanish:
        return ESES_LANGUAGE;
    default:
        return ENUS_LANGUAGE;
    }
}

TextTable::TextTable()
{
    // Swaps the two indices, so that one pointer selects a whole language.
    for (size_t language = 0; language < s_Labels.size(); ++language)
        for (size_t label = 0; label < LAST_TXT; ++label)
            s_Labels[language][label] = LABELS[label][language];
    // Must come first: ChangeLanguage moves the pointer only if it is already set.
    current_Labels = &s_Labels[ENUS_LANGUAGE];
    ChangeLanguage(LanguageFor(QLocale(QLocale::system().uiLanguages().value(0)).language()));
}

void TextTable::ChangeLanguage(int a_Language)
{
    if (a_Language < 0 || a_Language >= int(s_Labels.size()))
        return;
    if (current_Labels)
        current_Labels = &s_Labels[size_t(a_Language)];
    current_Language = a_Language;
}
