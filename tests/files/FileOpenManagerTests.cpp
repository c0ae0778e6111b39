#include "engine/Storage.h"
#include "files/FileOpenManager.h"
#include "files/FileSaveManager.h"
#include "project/ProjectFixture.h"
#include "shell/FileManagerSettings.h"

#include <QRegularExpression>
#include <QTemporaryDir>

namespace {

class FileOpenManagerTests : public ProjectFixture
{
protected:
    QTemporaryDir m_Folder;
    const QString m_File = m_Folder.filePath("a.pej2");

    /// The open project's file as text.
    QString Saved()
    {
        EXPECT_TRUE(FileSaveManager::SaveBoards(m_File));
        QByteArray plain;
        EXPECT_TRUE(FileManagerSettings::LoadXmlFile(m_File, plain));
        return QString::fromUtf8(plain);
    }
    FileOpenManager::Result Open(const QString& text)
    {
        Storage::Write(m_File, text.toUtf8());
        return FileOpenManager::OpenBoardFile(m_File);
    }
};

TEST_F(FileOpenManagerTests, ABrokenFileGivesWhatCameBeforeTheBreak)
{
    AddItem(ObjectModel::OBJECT_TYPE::CONE);
    BoardManager::DuplicateBoardAndSelect(Board(1));
    const QString whole = Saved();
    const qsizetype secondBoard = whole.lastIndexOf("<BoardView");
    ASSERT_GT(secondBoard, whole.indexOf("<BoardView"));
    const auto opened = Open(whole.left(secondBoard + 200));
    ASSERT_TRUE(opened.project);
    EXPECT_TRUE(opened.project->recovered);
    ASSERT_EQ(opened.project->boards.size(), 1u);
    EXPECT_EQ(opened.project->boards[0]->m_TrainningItems.m_ObjectList.size(), 1u);

    EXPECT_FALSE(Open(whole.left(whole.indexOf("</Models>"))).project) << "without both teams there is no project";
    EXPECT_FALSE(Open("").project);
    EXPECT_FALSE(Open("<Settings a=\"1\"/>").project);
}

TEST_F(FileOpenManagerTests, OthersWriteTheSameInOtherWays)
{
    const QString whole = Saved();
    const struct
    {
        const char* how;
        QString text;
        bool hasNewerVersion, hasUnknownContent;
    } cases[] = {
        {"indented", QString(whole).replace("><", ">\n  <"), false, false},
        {"something unknown", QString(whole).replace("<BoardList>", "<Future a=\"1\"><b/></Future><Other/><BoardList>"),
         false, true},
        {"newer", QString(whole).replace(QRegularExpression("modernVersion=\"[^\"]*\""), "modernVersion=\"99.0.0\""),
         true, false},
    };
    for (const auto& [how, text, hasNewerVersion, hasUnknownContent] : cases) {
        SCOPED_TRACE(how);
        ASSERT_NE(text, whole);
        const auto opened = Open(text);
        ASSERT_TRUE(opened.project);
        EXPECT_EQ(opened.project->boards.size(), 1u);
        EXPECT_FALSE(opened.project->recovered);
        EXPECT_EQ(opened.hasNewerVersion, hasNewerVersion);
        EXPECT_EQ(opened.project->hasUnknownContent, hasUnknownContent);
    }
}

TEST_F(FileOpenManagerTests, ReadingAFileLeavesTheOpenProjectAlone)
{
    BoardManager::m_CurrentProjectLumoId = 7;
    BoardManager::SetCurrentProjectStadium(View3DStadium::STADIUM_MODEL(2));
    const QString whole = Saved();
    BoardManager::m_CurrentProjectLumoId = 3;
    BoardManager::SetCurrentProjectStadium(View3DStadium::GetDefaultStadium());
    const auto stadium = BoardManager::m_CurrentProjectStadium();
    const auto board = BoardManager::m_CurrentBoardView;
    const auto opened = Open(whole);
    ASSERT_TRUE(opened.project);
    EXPECT_EQ(opened.project->lumoId, 7);
    EXPECT_EQ(BoardManager::m_CurrentProjectLumoId, 3);
    EXPECT_EQ(BoardManager::m_CurrentProjectStadium(), stadium);
    EXPECT_EQ(BoardManager::m_CurrentBoardView, board);
}

TEST_F(FileOpenManagerTests, WhatIsSavedCanBeOpened)
{
    Current().m_BoardName = QString::fromUtf8("a\x01 <b> & \"c\"\n\uFFFF");
    ASSERT_TRUE(FileSaveManager::SaveBoards(m_File));
    const auto opened = FileOpenManager::OpenBoardFile(m_File);
    ASSERT_TRUE(opened.project && !opened.project->recovered);
    EXPECT_TRUE(opened.project->boards.at(0)->m_BoardName.startsWith("a"));
    EXPECT_TRUE(opened.project->boards[0]->m_BoardName.contains("<b> & \"c\""));

    EXPECT_FALSE(FileSaveManager::SaveBoards(m_Folder.filePath("none/a.pej2")));
}

} // namespace
