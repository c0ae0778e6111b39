#pragma once

#include "clouds/DropboxDialog.h"
#include "clouds/MemoryDrive.h"
#include "project/ProjectFixture.h"
#include "shell/FileManagerSettings.h"
#include "shell/ProgramRun.h"
#include "support/WebListener.h"

#include <QDir>
#include <QFileInfo>

/// The program's projects folder, and a drive.
class CloudFixture : public ProjectFixture
{
protected:
    CloudFixture()
    {
        ProgramRun::Instance = SceneObject::Create(QStringLiteral("Shell"))->Add<Component>();
        ProgramRun::initFinished = true;
    }

    static QString Place(const QString& path) { return FileManagerSettings::GetApplicationProjectsPath() + path; }
    static QByteArray Content(const QString& path) { return Storage::Read(Place(path)).value_or("none"); }
    static void Make(const QString& path, const QByteArray& content, const QDateTime& changed)
    {
        QDir().mkpath(QFileInfo(Place(path)).path());
        ASSERT_TRUE(Storage::Write(Place(path), content));
        ASSERT_TRUE(Storage::SetLastChange(Place(path), changed));
    }
    static DropboxDialog& Plan() { return *DialogController::Get<DropboxDialog>(); }

    inline static const QDateTime NOON = QDateTime(QDate(2024, 3, 1), QTime(12, 0), Qt::UTC);
    MemoryAccount account;
};
