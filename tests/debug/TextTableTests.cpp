/*
 * Checks the table of labels and the choice of its language. Language and labels are shared by the
 * whole program, and constructing a TextTable sets them from the device's settings, so the tests
 * construct one merely for that effect. The order of the calls therefore matters.
 */
#include "debug/TextTable.h"

#include <gtest/gtest.h>

namespace {

QString Text(TextTable::LabelsIndex label)
{
    return TextTable::Labels()->at(size_t(label)).toString();
}

TEST(TextTable, SpeaksTheDevicesLanguageUntilAnotherIsChosen)
{
    // A language other than the device's, so that the change made by the constructor shows. There
    // are no labels yet.
    TextTable::ChangeLanguage(TextTable::ITIT_LANGUAGE);
    EXPECT_EQ(TextTable::Language(), TextTable::ITIT_LANGUAGE);
    EXPECT_FALSE(TextTable::Labels());
    for (const char* const setting : {"LC_ALL", "LANGUAGE"})
        qputenv(setting, "de_DE.UTF-8");
    TextTable();
    EXPECT_EQ(TextTable::Language(), TextTable::DEDE_LANGUAGE);
    ASSERT_TRUE(TextTable::Labels());

    // In the order of the language numbers, from 0 to 5.
    const char* const OPEN[] = {"Open Project",  "Abrir Projeto", "Abrir Projecto",
                                "Apri progetto", "Öffne Projekt", "Abrir el proyecto"};
    for (int language = 0; language < 6; ++language) {
        TextTable::ChangeLanguage(language);
        // 6 and -1 lie just outside the range, and the language must stay as it was.
        TextTable::ChangeLanguage(6);
        TextTable::ChangeLanguage(-1);
        EXPECT_EQ(TextTable::Language(), language);
        EXPECT_EQ(Text(TextTable::OPEN_PR_LABEL), OPEN[language]);
        for (const QStringView text : *TextTable::Labels())
            EXPECT_FALSE(text.isEmpty());
    }
    TextTable();
    EXPECT_EQ(TextTable::Language(), TextTable::DEDE_LANGUAGE) << "a new one begins anew";
}

TEST(TextTable, KnowsFiveLanguagesOfDevicesAndItsPlaces)
{
    EXPECT_EQ(TextTable::LanguageFor(QLocale::Portuguese), TextTable::PTBR_LANGUAGE);
    EXPECT_EQ(TextTable::LanguageFor(QLocale::German), TextTable::DEDE_LANGUAGE);
    // French has no table, so English takes its place.
    EXPECT_EQ(TextTable::LanguageFor(QLocale::French), TextTable::ENUS_LANGUAGE);
    // These numbers pin the places of labels: one added or removed before them shifts all that
    // follow.
    EXPECT_EQ(TextTable::LAST_TXT, 434);
    EXPECT_EQ(TextTable::EXPORT_SIZE_SMALL, 134);
    TextTable();
    TextTable::ChangeLanguage(TextTable::ENUS_LANGUAGE);
    EXPECT_EQ(TextTable::Labels()->at(TextTable::EXPORT_SIZE_LARGE), u"Large");
}

} // namespace
