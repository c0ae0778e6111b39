#include "engine/Log.h"
#include "engine/Storage.h"
#include "shell/localisation/QuendaExporter.h"
#include "shell/localisation/QuendaJsonHandler.h"
#include "shell/localisation/QuendaSettings.h"
#include "shell/localisation/QuendaStringFileWriter.h"
#include "shell/localisation/QuendaText.h"
#include "shell/localisation/QuendaTextWriter.h"

#include <QCoreApplication>
#include <QDir>
#include <QTemporaryDir>

#include <gtest/gtest.h>

namespace {

class QuendaAuthoring : public testing::Test
{
protected:
    QuendaAuthoring() { QuendaSettings::DataFolder = m_Folder.path(); }

    static std::optional<QuendaJson> Import(const QByteArray& csv)
    {
        QDir().mkpath(QuendaSettings::ImportFolderFullPath());
        Storage::Write(QuendaSettings::ImportFileFullPath(), csv);
        return QuendaExporter::ImportFullCsv();
    }

    QTemporaryDir m_Folder;
    QStringList m_Errors;
    Subscription m_Log = Log::Written.Subscribe([this](const Log::Message& message) {
        if (message.type == Log::Type::ERROR)
            m_Errors.append(message.text);
    });
};

TEST_F(QuendaAuthoring, TextsSurviveTheSpreadsheet)
{
    const QStringList texts{"plain", "a,b", "say \"hi\"", "\"hi\", he said", "two\nlines, \"both\"", "\"", "5\" pipe"};
    QuendaJson table;
    table.languages = {{"English", "en", "English"}, {"Español", "es", "Spanish"}};
    table.categories = {{"b", 1, "Second"}, {"a", 0, "QuendaText"}};
    for (int i = 0; i < texts.size(); ++i)
        table.entries.append({i < 5 ? "a" : "b", i, QStringLiteral("KEY_%1").arg(i), {texts[i], "x"}});
    QuendaExporter::ExportFullCsv(table);
    const QByteArray csv = *Storage::Read(QuendaSettings::ExportFileFullPath());
    EXPECT_TRUE(csv.startsWith("\xEF\xBB\xBFkeys, English, Español")) << csv.toStdString();
    EXPECT_TRUE(csv.contains("KEY_0,plain,x")) << csv.toStdString();
    EXPECT_TRUE(csv.contains("KEY_2,\"say \"\"hi\"\"\",x")) << csv.toStdString();

    const std::optional<QuendaJson> read = Import(csv);
    ASSERT_TRUE(read);
    ASSERT_EQ(read->entries.size(), texts.size());
    for (int i = 0; i < texts.size(); ++i)
        EXPECT_EQ(read->entries[i].localizedStrings, (QStringList{texts[i], "x"}));
    EXPECT_EQ(read->categories.last().categoryName, "Second");
    EXPECT_EQ(read->entries.last().categoryGuid, read->categories.last().guid);
    EXPECT_EQ(m_Errors, QStringList());
}

TEST_F(QuendaAuthoring, ReadsCarelessSpreadsheets)
{
    const std::optional<QuendaJson> table = Import("keys,English, Español\n"
                                                   "FIRST,one\n"
                                                   ":Group\n"
                                                   "SECOND,,dos\n"
                                                   ":General Strings,,\n"
                                                   "THIRD,three,tres,more\n"
                                                   ":My Group\n"
                                                   "OPEN,\"never closed,x\n"
                                                   "LAST,l,l\n");
    ASSERT_TRUE(table);
    QStringList names;
    for (const QuendaJsonCategory& category : table->categories)
        names.append(category.categoryName);
    EXPECT_EQ(names, (QStringList{"QuendaText", "Group", "Category2"}));
    EXPECT_EQ(table->languages.last().language, "Español");
    const QList<QStringList> texts{{"one", " "}, {" ", "dos"}, {"three", "tres"}, {QString(), " "}, {"l", "l"}};
    ASSERT_EQ(table->entries.size(), texts.size());
    for (int i = 0; i < texts.size(); ++i)
        EXPECT_EQ(table->entries[i].localizedStrings, texts[i]);
    EXPECT_EQ(table->entries[2].categoryGuid, table->categories[0].guid);
    EXPECT_EQ(table->entries[2].order, 1) << "a category that is taken up again goes on counting";
    EXPECT_EQ(m_Errors.size(), 2);

    EXPECT_FALSE(Import(""));
    EXPECT_FALSE(Import("keys\n"));
    QFile::remove(QuendaSettings::ImportFileFullPath());
    EXPECT_FALSE(QuendaExporter::ImportFullCsv());
    EXPECT_EQ(m_Errors.size(), 5);
}

TEST_F(QuendaAuthoring, WritesPlainFilesForEachLanguage)
{
    EXPECT_FALSE(QuendaStringFileWriter::GetLanguagesInFile());
    QList<QStringList> texts{{"one", "", "three"}, {"um", "dois", ""}};
    QuendaStringFileWriter::SaveStringFiles({"English", "Português"}, {"en", "pt"}, texts);
    EXPECT_EQ(QuendaStringFileWriter::GetLanguagesInFile(),
              (QList<QStringList>{{"English", "en"}, {"Português", "pt"}}));
    EXPECT_EQ(QuendaStringFileWriter::ReadStringsFromAllFiles({"pt", "en"}),
              (QList<QStringList>{{"um", "dois", " "}, {"one", " ", "three"}}));
}

TEST_F(QuendaAuthoring, NumbersAccessorsAcrossGroups)
{
    const QString source =
        QuendaTextWriter::BuildString({{"", {"A", "", "B"}, {"a", "", "b"}}, {"Group", {"C", "D"}, {"c", "d"}}});
    EXPECT_TRUE(source.endsWith("class QuendaText\n{\npublic:\n"
                                "\t/// a\n\tstatic QString A()\n\t\t{ return QuendaManager::GetText(0); }\n"
                                "\t/// b\n\tstatic QString B()\n\t\t{ return QuendaManager::GetText(1); }\n"
                                "\n\t/// C, D\n\tstruct Group\n\t{\n"
                                "\t\t/// c\n\t\tstatic QString C()\n\t\t\t{ return QuendaManager::GetText(2); }\n"
                                "\t\t/// d\n\t\tstatic QString D()\n\t\t\t{ return QuendaManager::GetText(3); }\n"
                                "\t};\n};"))
        << source.toStdString();
}

TEST_F(QuendaAuthoring, ADamagedTableIsNotTakenForAnEmptyOne)
{
    EXPECT_TRUE(QuendaJsonHandler::ReadCompleteJson().entries.isEmpty());
    QDir().mkpath(QuendaSettings::ResourcesBaseFolderFullPath());
    Storage::Write(QuendaSettings::CompleteJsonFullPath(), R"({"defaultLanguageIndex": 0 "entries": []})");
    EXPECT_THROW(QuendaJsonHandler::ReadCompleteJson(), std::exception);
}

// Someone changed a text in one place only: run `veldrin-texts write` in the folder of the sources.
TEST_F(QuendaAuthoring, TheProgramSpeaksAsTheTableSays)
{
    QDir().mkpath(QuendaSettings::DataFolder + "/Resources");
    const QString assets = QDir(QCoreApplication::applicationDirPath()).filePath("../../../assets/Quenda");
    ASSERT_TRUE(QFile::link(assets, QuendaSettings::ResourcesBaseFolderFullPath()));
    const QuendaJson table = QuendaJsonHandler::ReadCompleteJson();
    QuendaManager::InitializeEmpty();
    ASSERT_EQ(table.languages.size(), QuendaManager::availableLanguages().size());
    ASSERT_EQ(table.entries.size(), 605);
    for (int language = 0; language < table.languages.size(); ++language) {
        QuendaManager::SetLanguage(language);
        for (int i = 0; i < table.entries.size(); ++i) {
            EXPECT_EQ(QuendaManager::GetText(i), table.entries[i].localizedStrings.value(language));
            EXPECT_EQ(QuendaManager::GetKeys()[i].propertyName, table.entries[i].key);
        }
    }
}

} // namespace
