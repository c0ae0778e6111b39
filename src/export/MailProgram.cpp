#include "export/MailProgram.h"

#include "shell/localisation/QuendaManager.h"
#include "ui/dialogs/ConfirmationDialog.h"

#include <QProcess>
#include <QStandardPaths>

namespace {

QString Program()
{
    return QStandardPaths::findExecutable(QStringLiteral("xdg-email"));
}

} // namespace

bool MailProgram::IsThere()
{
    return StandIn || !Program().isEmpty();
}

void MailProgram::Send(const QString& file)
{
    if (StandIn)
        return StandIn(file);
    auto* program = new QProcess; // without an owner, who would take it along when the program ends
    program->setStandardInputFile(QProcess::nullDevice());
    program->setStandardOutputFile(QProcess::nullDevice());
    program->setStandardErrorFile(QProcess::nullDevice());
    const auto end = [program](bool isFine) {
        if (!isFine) // nobody has set one up
            DialogController::Say(QuendaManager::GetOwnText(QStringLiteral("noMailProgram")));
        program->deleteLater();
    };
    QObject::connect(program, &QProcess::finished, program, [end](int code, QProcess::ExitStatus status) {
        end(code == 0 && status == QProcess::NormalExit);
    });
    QObject::connect(program, &QProcess::errorOccurred, program, [end](QProcess::ProcessError error) {
        if (error == QProcess::FailedToStart)
            end(false);
    });
    program->start(Program(),
                   {QStringLiteral("--subject"), QStringLiteral("Veldrin"), QStringLiteral("--attach"), file});
}
