#include "export/MailProgram.h"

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
        StandIn(file);
    else
        QProcess::startDetached(
            Program(), {QStringLiteral("--subject"), QStringLiteral("Veldrin"), QStringLiteral("--attach"), file});
}
