#include "engine/Log.h"
#include "engine/SceneObject.h"
#include "engine/Storage.h"
#include "repository/LumoProfile.h"
#include "repository/TaxonomyManager.h"
#include "shell/FileManagerSettings.h"
#include "shell/ProgramRun.h"
#include "shell/RemoteSettingsWrapper.h"
#include "shell/localisation/QuendaManager.h"
#include "support/WebListener.h"

#include <gtest/gtest.h>

namespace {

struct TaxonomyManagerTests : testing::Test
{
    TaxonomyManager tags;
    QStringList log;
    const Subscription logged = Log::Written.Subscribe([this](const auto& message) { log << message.text; });

    TaxonomyManagerTests()
    {
        QuendaManager::Initialize(0);
        QuendaManager::SetLanguage(0);
    }

    /// "attack:0 press:1", each with its depth, in the order of the list.
    QString Tree() const
    {
        QStringList tree;
        for (const auto& tag : tags.defaultTaxonomies.m_Taxonomies)
            tree << QStringLiteral("%1:%2").arg(tag->textId).arg(tag->depth);
        return tree.join(' ');
    }
};

TEST_F(TaxonomyManagerTests, SpeakEveryLanguageWithTheSameNumbers)
{
    tags.RefreshIfNecessary();
    const QString english = Tree();
    const auto first = tags.defaultTaxonomies.m_Taxonomies;
    EXPECT_GT(first.size(), 50u);
    for (int language = 1; language < QuendaManager::availableLanguages().size(); ++language) {
        QuendaManager::SetLanguage(language);
        tags.RefreshIfNecessary();
        EXPECT_EQ(Tree(), english);
        ASSERT_EQ(tags.defaultTaxonomies.m_Taxonomies.size(), first.size());
        for (size_t i = 0; i < first.size(); ++i)
            EXPECT_EQ(tags.defaultTaxonomies.m_Taxonomies[i]->id, first[i]->id);
        EXPECT_NE(tags.defaultTaxonomies.m_RootElements[0]->tag, first[0]->tag);
    }
    EXPECT_EQ(log, QStringList());
}

TEST_F(TaxonomyManagerTests, TakeOnlyListsThatMakeATree)
{
    const struct
    {
        const char* list;
        const char* tree; ///< null: refused
        int version;
    } cases[] = {
        {"", "", 0},
        {"header\n", "", 0},
        {"header\r\n0;7;;v\r\n5;a;;Attack\r\n6;b;a;Press;high;more\r\n", "a:0 b:1", 7},
        {"header\n3;c;b;C\n2;b;a;B\n1;a; ;A", "c:2 b:1 a:0", 7},
        {"header\n0;new;;v\n1;a;;A\n1;b;;B\n2;a;;C\nx;d;;D\n3; ;;E\n4;f;\n\n", "a:0", 0},
        {"header\n1;a;;A\n2;b;none;B\n", nullptr, 0},
        {"header\n1;a;;A\n2;b;c;B\n3;c;b;C\n", nullptr, 0},
        {"header\n1;a;a;A\n", nullptr, 0},
    };
    for (const auto& [list, tree, version] : cases) {
        const QString before = Tree();
        EXPECT_EQ(tags.LoadFromCSV(list), tree != nullptr) << list;
        EXPECT_EQ(Tree(), tree ? QString(tree) : before) << list;
        EXPECT_EQ(tags.currentDefaultVersion, version) << list;
    }
}

TEST_F(TaxonomyManagerTests, FetchANewerList)
{
    WebListener listener;
    listener.answer = [](const auto& request) {
        return WebListener::Answer("200 OK", request.target.endsWith("_es.csv")
                                                 ? "id\n0;9;;v\n1;loop;loop;Bucle\n"
                                                 : "id\n0;9;;v\n1;new;;" + request.target);
    };
    RemoteSettingsWrapper::Values() = {{"FILTER_DOWNLOAD_URL", listener.Address("/tags/").toStdString()},
                                       {"FILTER_VERSION_0_EN", 9},
                                       {"FILTER_VERSION_0_PT", 9},
                                       {"FILTER_VERSION_0_ES", 9}};
    SceneObject* shell = SceneObject::Create("Shell");
    ProgramRun::Instance = shell->Add<Component>(); // carries the tasks
    const auto isStored = [] { return Storage::Read(FileManagerSettings::GetDefaultTaxonomiesFilePath()).has_value(); };

    tags.RefreshIfNecessary();
    EXPECT_TRUE(WebListener::StepUntil(isStored));
    EXPECT_EQ(Tree(), "new:0");
    EXPECT_EQ(tags.defaultTaxonomies.m_Taxonomies[0]->tag, "/tags/filters_0_en.csv");
    tags.CheckAndDownloadNewVersion();
    EXPECT_EQ(listener.requests.size(), 1u) << "it is the newest";

    // Its language is no longer spoken when it comes.
    QuendaManager::SetLanguage(1);
    tags.RefreshIfNecessary();
    QuendaManager::SetLanguage(2);
    tags.RefreshIfNecessary();
    const QString spanish = Tree();
    EXPECT_TRUE(WebListener::StepUntil([&] {
        QuendaManager::SetLanguage(1);
        const bool arrived = isStored();
        QuendaManager::SetLanguage(2);
        return arrived && !log.isEmpty(); // of the Spanish list, which is none
    }));
    EXPECT_EQ(Tree(), spanish);
    EXPECT_FALSE(isStored());
    QuendaManager::SetLanguage(1);
    tags.RefreshIfNecessary();
    EXPECT_EQ(Tree(), "new:0");

    shell->Destroy();
    RemoteSettingsWrapper::Values() = {};
}

TEST_F(TaxonomyManagerTests, FindTagsByWhatBoardsKeep)
{
    using Numbers = std::vector<int>;
    EXPECT_EQ(TaxonomyManager::ParseTaxonomyIndexesString(""), std::nullopt);
    EXPECT_EQ(TaxonomyManager::ParseTaxonomyIndexesString("3, x, 5 "), (Numbers{3, 5}));
    EXPECT_EQ(log, QStringList("Unable to parse taxonomy:  x"));

    tags.RefreshIfNecessary();
    tags.LoadFromCSV("header\n4;a;;A\n7;b;;B\n");
    TaxonomyManager::IndexesBySource missing;
    const auto found = tags.ConvertTaxonomyIndexesToTaxonomyList(*LumoProfile::Default(), {7, 99, 4, 99}, &missing);
    EXPECT_EQ(missing, (TaxonomyManager::IndexesBySource{{"lumo", {99}}}));
    EXPECT_EQ(TaxonomyManager::ConvertTaxonomyListToTaxonomyIndexes(found), (Numbers{4, 7}));
    EXPECT_EQ(TaxonomyManager::ConvertTaxonomyListToTaxonomyIndexesForProviders(found),
              (TaxonomyManager::IndexesBySource{{"lumo", {4, 7}}}));
    EXPECT_EQ(TaxonomyManager::ConvertTaxonomyListToTaxonomyIndexesForProviders({}), std::nullopt);
}

} // namespace
