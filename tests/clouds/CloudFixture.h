#pragma once

#include "clouds/DropboxDialog.h"
#include "clouds/MemoryDrive.h"
#include "engine/WebRequest.h"
#include "project/ProjectFixture.h"
#include "shell/FileManagerSettings.h"
#include "shell/ProgramRun.h"
#include "support/SmallProject.h"
#include "support/WebListener.h"

#include <QDesktopServices>
#include <QDir>
#include <QFileInfo>
#include <QUrl>

/// Goes where the program leads the coach, redirections included.
class Browser : public QObject
{
    Q_OBJECT

public:
    Browser() { QDesktopServices::setUrlHandler(QStringLiteral("http"), this, "Open"); }
    ~Browser() override { QDesktopServices::unsetUrlHandler(QStringLiteral("http")); }
    Q_INVOKABLE void Open(const QUrl& address)
    {
        page = std::make_unique<WebRequest>(QString::fromUtf8(address.toEncoded()));
        page->Send();
    }
    std::unique_ptr<WebRequest> page;
};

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
    static QByteArray Project(const QByteArray& text) { return SmallProject(text); }
    static DropboxDialog& Plan() { return *DialogController::Get<DropboxDialog>(); }

    inline static const QDateTime NOON = QDateTime(QDate(2024, 3, 1), QTime(12, 0), Qt::UTC);
    MemoryAccount account;
};
