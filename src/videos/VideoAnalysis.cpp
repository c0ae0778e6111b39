#include "videos/VideoAnalysis.h"

#include "board/OpenProject.h"
#include "engine/Log.h"
#include "engine/Screen.h"
#include "engine/Storage.h"
#include "files/ThrashManager.h"
#include "shell/FileManagerSettings.h"
#include "shell/UserSettings.h"
#include "shell/localisation/QuendaManager.h"
#include "ui/Activity.h"
#include "ui/dialogs/ConfirmationDialog.h"

#include <QFileInfo>
#include <QLocale>
#include <QProcess>

namespace {

QString ListOf(const QString& project)
{
    const QFileInfo file(project);
    return project.isEmpty() ? QString()
                             : file.path() + QLatin1Char('/') + file.completeBaseName() + QStringLiteral("_videos.xml");
}

/// False when it is still in the way.
bool MakeRoomFor(const QString& list)
{
    ThrashManager& trash = ThrashManager::instance(); // which takes only copies of what lies elsewhere
    return !QFileInfo::exists(list) || trash.DeleteFile(list) || (trash.KeepCopy(list) && QFile::remove(list));
}

/// As that program calls it.
QString LanguageWord()
{
    switch (QLocale::system().language()) {
    case QLocale::Chinese:
        return QStringLiteral("chi");
    case QLocale::Portuguese:
        return QStringLiteral("Portuguese");
    case QLocale::Spanish:
        return QStringLiteral("Spanish");
    case QLocale::Swedish:
        return QStringLiteral("svSWE");
    default:
        return QStringLiteral("English");
    }
}

} // namespace

QString VideoAnalysis::Program()
{
    return Storage::Join(FileManagerSettings::GetApplicationPath(), QStringLiteral("videoAnalysis.exe"));
}

bool VideoAnalysis::IsThere()
{
    return QFileInfo(Program()).isExecutable();
}

void VideoAnalysis::RunVideoAnalysis()
{
    const QFileInfo project(OpenProject::m_CurrentBoardFile);
    const QString name = project.completeBaseName();
    if (name.isEmpty())
        return;
    const QStringList arguments{project.path(),
                                name,
                                FileManagerSettings::GetWindowsRootPath() + QStringLiteral("/Data/Videos"),
                                QString::number(Screen::Width()),
                                QString::number(Screen::Height()),
                                LanguageWord(),
                                UserSettings::UserGuid()};
    Log::Info(arguments.join(QLatin1Char(' ')));

    auto* const process = new QProcess; // goes by itself: it may outlive this program, which would end it otherwise
    process->setStandardInputFile(QProcess::nullDevice());
    process->setStandardOutputFile(QProcess::nullDevice());
    process->setStandardErrorFile(QProcess::nullDevice());
    process->start(Program(), arguments);
    if (!process->waitForStarted()) {
        Log::Error(QStringLiteral("Unable to run videoAnalysis: ") + process->errorString());
        delete process;
        return DialogController::OpenConfirmationDialog(
            ConfirmationDialog::ok, QuendaManager::GetOwnText(QStringLiteral("videoAnalysisNotStarted")));
    }
    auto activity = std::make_shared<Activity>(QuendaManager::GetOwnText(QStringLiteral("videoAnalysis")));
    QObject::connect(process, &QProcess::finished, process, [process, activity]() mutable {
        activity.reset();
        process->deleteLater();
    });
}

void VideoAnalysis::ProjectIsCopied(const QString& from, const QString& to)
{
    const QString list = ListOf(from);
    if (list.compare(ListOf(to), Qt::CaseInsensitive) == 0)
        return;
    const bool hasList = QFileInfo::exists(list);
    if ((hasList || from.isEmpty()) && MakeRoomFor(ListOf(to)) && hasList)
        Storage::Copy(list, ListOf(to));
}

void VideoAnalysis::ProjectIsMoved(const QString& from, const QString& to)
{
    const QString list = ListOf(from);
    const bool isSameName = list.compare(ListOf(to), Qt::CaseInsensitive) == 0; // which may be the same file
    if (QFileInfo::exists(list) && (isSameName || MakeRoomFor(ListOf(to))))
        Storage::Replace(list, ListOf(to));
}
