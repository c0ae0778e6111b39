#include "engine/Storage.h"
#include "mainscreen/UIMaster.h"
#include "project/BoardManager.h"
#include "project/BoardSceneFixture.h"
#include "shell/FileManagerSettings.h"
#include "ui/DialogController.h"
#include "videos/VideoAnalysis.h"

#include <QDir>
#include <QFile>
#include <QTemporaryDir>

namespace {

using VideoAnalysisTests = BoardSceneFixture;

TEST_F(VideoAnalysisTests, HandTheProjectOverAsItIsNamedAndRestMeanwhile)
{
    const QTemporaryDir folder;
    const QString told = folder.filePath("told");
    BoardManager::m_CurrentBoardFile = folder.filePath("Corner \"short\" $(x).pej2");
    EXPECT_FALSE(VideoAnalysis::IsThere());
    VideoAnalysis::RunVideoAnalysis();
    EXPECT_FALSE(UIMaster::Instance()->property("blocked").toBool()) << "there is nothing to wait for";
    EXPECT_TRUE(DialogController::IsDialogOpen()) << "it says so";

    QDir().mkpath(FileManagerSettings::GetApplicationPath());
    // Says what it was told, then waits for leave to end.
    Storage::Write(VideoAnalysis::Program(), "#!/bin/sh\nprintf '%s\\n' \"$@\" > '" + told.toUtf8() + ".new'\nmv '" +
                                                 told.toUtf8() + ".new' '" + told.toUtf8() + "'\nwhile [ -e '" +
                                                 told.toUtf8() + "' ]; do sleep 0.01; done\n");
    QFile::setPermissions(VideoAnalysis::Program(), QFile::ReadOwner | QFile::WriteOwner | QFile::ExeOwner);
    ASSERT_TRUE(VideoAnalysis::IsThere());
    VideoAnalysis::RunVideoAnalysis();
    while (!QFile::exists(told))
        QCoreApplication::processEvents();
    EXPECT_TRUE(UIMaster::Instance()->property("blocked").toBool());
    QFile file(told);
    ASSERT_TRUE(file.open(QIODevice::ReadOnly));
    const QList<QByteArray> arguments = file.readAll().split('\n');
    ASSERT_EQ(arguments.size(), 8) << "seven, each with an end";
    EXPECT_EQ(arguments[0], folder.path().toUtf8());
    EXPECT_EQ(arguments[1], "Corner \"short\" $(x)");
    EXPECT_TRUE(arguments[2].endsWith("/Data/Videos"));
    QFile::remove(told);
    while (UIMaster::Instance()->property("blocked").toBool())
        QCoreApplication::processEvents();
    QFile::remove(VideoAnalysis::Program());
    BoardManager::m_CurrentBoardFile.clear();
}

} // namespace
