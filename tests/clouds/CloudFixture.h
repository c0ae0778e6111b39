#pragma once

#include "clouds/DropboxDialog.h"
#include "clouds/MemoryDrive.h"
#include "engine/WebRequest.h"
#include "project/ProjectFixture.h"
#include "shell/FileManagerSettings.h"
#include "shell/ProgramRun.h"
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
    /// The smallest whole project, with a text to tell it by.
    static QByteArray Project(const QByteArray& text)
    {
        const QByteArray team = R"(<Team id="1" name="" logo=""><Color r="1" g="1" b="1"/><Color r="1" g="1" b="1"/>)"
                                R"(<Color r="1" g="1" b="1"/><Players/></Team>)";
        return R"(<?xml version="1.0" encoding="utf-8"?><Board sport="0" filename=")" + text + R"("><Models>)" + team +
               team + "</Models></Board>";
    }
    static DropboxDialog& Plan() { return *DialogController::Get<DropboxDialog>(); }

    inline static const QDateTime NOON = QDateTime(QDate(2024, 3, 1), QTime(12, 0), Qt::UTC);
    MemoryAccount account;
};
