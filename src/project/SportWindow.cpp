#include "project/SportWindow.h"

#include "shell/Deployment.h"
#include "shell/localisation/QuendaManager.h"
#include "ui/dialogs/ConfirmationDialog.h"

#include <QCoreApplication>
#include <QProcess>

namespace {

void StartProgram(const QStringList& arguments)
{
    if (SportWindow::StandIn)
        return SportWindow::StandIn(arguments);
    const QStringList all = Deployment::FileOption(QCoreApplication::arguments()) + arguments;
    if (!QProcess::startDetached(QCoreApplication::applicationFilePath(), all))
        DialogController::Say(QuendaManager::GetOwnText(QStringLiteral("noOtherWindow")));
}

} // namespace

void SportWindow::Open(Sports::SPORTID sport)
{
    StartProgram({QStringLiteral("--sport"), Sports::OptionName(sport)});
}

void SportWindow::OpenWith(const QString& project)
{
    StartProgram({project});
}
