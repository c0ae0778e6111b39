#include "engine/Assets.h"
#include "engine/Json.h"
#include "engine/Log.h"
#include "shell/Sports.h"
#include "shell/localisation/QuendaExtensionMethods.h"
#include "shell/localisation/QuendaSettings.h"
#include "shell/localisation/QuendaText.h"

#include <QLocale>
#include <QRegularExpression>

#include <gtest/gtest.h>
#include <set>

namespace {

TEST(QuendaManager, SpeaksNoLanguageUntilOneIsSet)
{
    QuendaManager::InitializeEmpty();
    EXPECT_EQ(QuendaManager::availableLanguages().size(), 4);
    EXPECT_FALSE(QuendaManager::localizedStrings);
    EXPECT_EQ(QuendaManager::GetCurrentLanguageIndex(), -1);
    EXPECT_EQ(QuendaText::OK_LABEL(), "");
    QuendaManager::Initialize(1);
    EXPECT_FALSE(QuendaManager::localizedStrings);
}

TEST(QuendaManager, AskingForTheLanguagesFirstSpeaksTheDevicesOne)
{
    EXPECT_FALSE(QuendaManager::availableLanguages().isEmpty());
    EXPECT_TRUE(QuendaManager::localizedStrings);
}

TEST(QuendaManager, TellsOfAChangeOnlyWhenTextsWereLoaded)
{
    QuendaManager::Initialize(0);
    const int device = QuendaManager::FindDeviceLanguage("nothing that is spoken");
    int changes = 0;
    QString seen;
    const Subscription subscription = QuendaManager::OnLanguageSet.Subscribe([&] {
        ++changes;
        seen = QuendaText::SAVE_LABEL();
    });

    QuendaManager::SetLanguage(0);
    EXPECT_FALSE(QuendaManager::SetLanguage("English"));
    EXPECT_EQ(changes, 0);

    EXPECT_TRUE(QuendaManager::SetLanguage("Português"));
    EXPECT_EQ(seen, "Salvar");
    EXPECT_EQ(QuendaManager::GetCurrentLanguageCode(), "pt");
    EXPECT_EQ(changes, 1);

    // A name that no language has loads the device's language, even when that is spoken already.
    EXPECT_TRUE(QuendaManager::SetLanguage("Klingon"));
    EXPECT_TRUE(QuendaManager::SetLanguage("Klingon"));
    EXPECT_EQ(changes, 3);
    EXPECT_EQ(device, 0);
}

TEST(QuendaManager, MatchesTheDevicesLanguageByItsEnglishName)
{
    QuendaManager::InitializeEmpty();
    EXPECT_EQ(QuendaManager::FindDeviceLanguage("Portuguese"), 1);
    EXPECT_EQ(QuendaManager::FindDeviceLanguage("ARABIC"), 3);
    EXPECT_EQ(QuendaManager::FindDeviceLanguage("Finnish"), 0);
    EXPECT_EQ(QuendaManager::FindDeviceLanguage(""), 0);
}

TEST(QuendaManager, NamesThingsAsTheSportDoes)
{
    struct
    {
        Sports::SPORTID sport;
        const char* language;
        const char* field;
        const char* half;
        const char* goals;
        const char* ball;
    } const cases[] = {
        {Sports::SPORTID::SOCCER, "Português", "Campo", "Meio campo", "Mostrar traves", "Bola"},
        {Sports::SPORTID::BASKETBALL, "Português", "Quadra", "Meia quadra", "Mostrar cestas", "Bola"},
        {Sports::SPORTID::FUTSAL, "Español", "Pista", "Media pista", "Mostrar porterías", "Balón"},
        {Sports::SPORTID::ICE_HOCKEY, "English", "Rink", "Half rink", "Show goals", "Puck"},
        {Sports::SPORTID::INLINE_HOCKEY, "العربية", "الملعب", "نصف ملعب", "إظهار المرميين", "قرص"},
        {Sports::SPORTID::BASKETBALL, "العربية", "الملعب", "نصف ملعب", "إظهار السلتين", "كرة"},
    };
    QuendaManager::Initialize(0);
    for (const auto& wanted : cases) {
        Sports::m_CurrentSport = wanted.sport;
        QuendaManager::SetLanguage("none, so that the next is read anew");
        QuendaManager::SetLanguage(wanted.language);
        EXPECT_EQ(QuendaText::FIELD_LABEL(), wanted.field);
        EXPECT_EQ(QuendaManager::GetOwnText("drawing_X1"), wanted.half);
        EXPECT_EQ(QuendaText::DialogLabels::FIELD_INCLUDE_GOALS(), wanted.goals);
        EXPECT_EQ(QuendaManager::GetOwnText("item_BALL"), wanted.ball);
    }
}

// Other balls than the sport's own are only named as items.
TEST(QuendaManager, NoTextOfIceHockeySpeaksOfABall)
{
    Sports::m_CurrentSport = Sports::SPORTID::ICE_HOCKEY;
    QuendaManager::Initialize(0);
    const QRegularExpression ball("\\bballs?\\b", QRegularExpression::CaseInsensitiveOption);
    for (const QuendaManager::Key& key : QuendaManager::GetKeys())
        EXPECT_FALSE(QuendaManager::GetPropertyValue(key.className, key.propertyName).contains(ball))
            << key.propertyName;
    for (const QString& key : QuendaManager::GetOwnKeys())
        EXPECT_FALSE(!key.startsWith("item_") && QuendaManager::GetOwnText(key).contains(ball)) << key.toStdString();
}

// Each name must be that of a text, or a coach would go on reading the other one.
TEST(QuendaManager, KnowsTheTextsThatSportsHaveWordsFor)
{
    QuendaManager::Initialize(0);
    QStringList keys;
    for (const QuendaManager::Key& key : QuendaManager::GetKeys())
        keys.append(QString(key.className) + "." + key.propertyName);
    for (const QString& key : QuendaManager::GetOwnKeys())
        keys.append("Own." + key);
    const Json words = *ReadJson(Assets::Text(QuendaSettings::SportsWordsResourcesPath())->toUtf8());
    for (const auto& [sports, texts] : words.items()) {
        for (const QString& sport : QString::fromStdString(sports).split(' '))
            EXPECT_TRUE(Sports::SportFromName(sport)) << sport.toStdString();
        for (const auto& [key, languages] : texts.items())
            EXPECT_TRUE(keys.contains(QString::fromStdString(key))) << key;
    }
}

TEST(QuendaManager, DatesAndNumbersFollowTheLanguage)
{
    QuendaManager::Initialize(0);
    for (const auto& [language, date] : {std::pair("English", "12/24/26"), std::pair("Português", "24/12/2026"),
                                         std::pair("Español", "24/12/26"), std::pair("العربية", "24‏/12‏/2026")}) {
        QuendaManager::SetLanguage(language);
        EXPECT_EQ(QLocale().toString(QDate(2026, 12, 24), QLocale::ShortFormat), date);
    }
}

// The numbers are fixed: files in use elsewhere and every accessor hang on them.
TEST(QuendaText, KeepsItsNumbers)
{
    QuendaManager::Initialize(0);
    const QStringList& texts = *QuendaManager::localizedStrings;
    const std::pair<QString, int> places[] = {{QuendaText::PLAYER_LABEL(), 0},
                                              {QuendaText::EMAIL_LABEL(), 22},
                                              {QuendaText::ACTIONS_LABEL(), 101},
                                              {QuendaText::SETTINGS_3DNAME_SIZE(), 156},
                                              {QuendaText::Confirmation::OPEN_FILE_FAIL_NEWER(), 183},
                                              {QuendaText::FileDialog::NEW_FOLDER_LABEL(), 230},
                                              {QuendaText::ShowInk::NAME_TAG_ON_TOP(), 244},
                                              {QuendaText::Export::TEAM_SUCCESS_TEXT(), 276},
                                              {QuendaText::Import::TEAM_SUCCESS_TEXT(), 281},
                                              {QuendaText::VDMessenges::EXPORT_3D_TIP(), 287},
                                              {QuendaText::SportsPositions::POSITIONS_COACH(), 335},
                                              {QuendaText::Repositories::ONE_DRIVE_LANG(), 494},
                                              {QuendaText::DialogLabels::TRASH_RESTORED(), 572},
                                              {QuendaText::RepositoryErrors::REPOSITORY_NOT_FOUND(), 602},
                                              {QuendaText::Additional::CONTACT_LINK(), 604}};
    for (const auto& [text, index] : places)
        EXPECT_EQ(text, texts.value(index)) << index;
    EXPECT_NE(texts[276], texts[281]);
}

TEST(QuendaText, IsCompleteInEveryLanguage)
{
    QuendaManager::InitializeEmpty();
    std::optional<QStringList> ownKeys;
    for (const QString& language : QuendaManager::availableLanguages()) {
        QuendaManager::SetLanguage(language);
        SCOPED_TRACE(language.toStdString());
        ASSERT_EQ(QuendaManager::localizedStrings->size(), 605);
        int index = 0;
        for (const QuendaManager::Key& key : QuendaManager::GetKeys()) {
            const QString text = QuendaManager::GetText(index++);
            if (QString(key.propertyName).contains("LINK_VIDEO") || key.propertyName == QString("CONTACT_LINK"))
                continue; // there may be no such page yet
            EXPECT_EQ(text.trimmed().isEmpty(), QString(key.propertyName).startsWith("UNUSED_")) << key.propertyName;
        }
        QStringList own = QuendaManager::GetOwnKeys();
        own.sort();
        EXPECT_EQ(own, ownKeys.value_or(own)) << "all own_<code>.json hold the same keys";
        ownKeys = own;
        // What is put together or read by the program.
        EXPECT_EQ(QuendaText::Repositories::DATE_FORMAT().size(), 10);
        EXPECT_TRUE(
            QuendaText::FILE_DEFINES::TAXONOMY_LIST_FILE().endsWith("_" + QuendaManager::GetCurrentLanguageCode()));
        EXPECT_TRUE(QuendaText::FileManagerSettings::PDF_FORMATS().endsWith(" | *.pdf"));
    }
}

TEST(QuendaManager, FindsTextsByNameInTheirOwnGroupOnly)
{
    QuendaManager::InitializeEmpty();
    QStringList noted;
    const Subscription subscription =
        Log::Written.Subscribe([&](const Log::Message& message) { noted.append(message.text); });
    EXPECT_EQ(QuendaManager::GetPropertyValue("QuendaText", "PLAYER_LABEL"), "");
    QuendaManager::SetLanguage(0);
    EXPECT_EQ(QuendaManager::GetPropertyValue("QuendaText", "PLAYER_LABEL"), "Player");
    EXPECT_EQ(QuendaManager::GetPropertyValue("Import", "TEAM_SUCCESS_TEXT"), QuendaText::Import::TEAM_SUCCESS_TEXT());
    EXPECT_EQ(QuendaManager::GetPropertyValue("Confirmation", "PLAYER_LABEL"), "");
    EXPECT_EQ(noted, (QStringList{"Name: QuendaText - Property: PLAYER_LABEL",
                                  "Name: Confirmation - Property: PLAYER_LABEL"}));
}

TEST(QuendaExtensionMethods, PutsTextsTogether)
{
    EXPECT_EQ(QuendaExtensionMethods::QuendaAppend("Wait", "..."), "Wait...");
    EXPECT_EQ(QuendaExtensionMethods::QuendaPrepend("a", "b"), "ba");
    EXPECT_TRUE(QuendaExtensionMethods::QuendaAppend("", QString()).isNull());
    EXPECT_EQ(QuendaExtensionMethods::QuendaPrepend("a", ""), "a");
    EXPECT_EQ(QuendaExtensionMethods::QuendaConcatArray({"a", "b"}), "a, b");
    QList<int> list{1, 2, 3};
    QuendaExtensionMethods::QuendaSwap(list, 0, 3);
    QuendaExtensionMethods::QuendaSwap(list, -1, 1);
    EXPECT_EQ(list, (QList<int>{1, 2, 3}));
    QuendaExtensionMethods::QuendaSwap(list, 0, 2);
    EXPECT_EQ(list, (QList<int>{3, 2, 1}));
}

} // namespace
