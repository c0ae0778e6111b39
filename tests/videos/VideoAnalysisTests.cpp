#include "engine/Storage.h"
#include "files/FileDialog.h"
#include "mainscreen/MenuButtons.h"
#include "mainscreen/UIMaster.h"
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
    OpenProject::m_CurrentBoardFile = folder.filePath("Corner \"short\" $(x).pej2");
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
    DialogController::CancelButtonClicked();
    MenuButtons::VideoAnalysisButtonClicked();
    EXPECT_TRUE(DialogController::Get<FileDialog>()->IsShown()) << "what it finds would go with the temporary folder";
    DialogController::CancelButtonClicked();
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
    OpenProject::m_CurrentBoardFile.clear();
}

TEST_F(VideoAnalysisTests, AProjectsVideosGoWithItAndNoneAreLost)
{
    const QTemporaryDir elsewhere;
    for (const QString& folder : {FileManagerSettings::GetApplicationProjectsPath(), elsewhere.path() + '/'}) {
        const auto videos = [&folder](const char* project) {
            return Storage::Read(folder + project + "_videos.xml").value_or("none");
        };
        Storage::Write(folder + "Corner_videos.xml", "a match");
        VideoAnalysis::ProjectIsMoved(folder + "Corner.pej2", folder + "Session.pej2");
        EXPECT_EQ(videos("Corner"), "none");
        VideoAnalysis::ProjectIsCopied(folder + "Session.pej2", folder + "Copy.pej2");
        EXPECT_EQ(videos("Copy"), "a match");
        VideoAnalysis::ProjectIsCopied({}, folder + "Session.pej2"); // a new one takes its name
        EXPECT_EQ(videos("Session"), "none");
        const QStringList trash = Storage::FilesBelow(FileManagerSettings::GetApplicationThrashPath(), "_videos.xml");
        ASSERT_EQ(trash.size(), 1);
        EXPECT_EQ(Storage::Read(trash[0]), "a match");
        QFile::remove(trash[0]);
    }
}

} // namespace
