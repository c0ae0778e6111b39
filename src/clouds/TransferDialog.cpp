#include "clouds/TransferDialog.h"

#include "shell/ProgramRun.h"
#include "shell/localisation/QuendaText.h"
#include "ui/dialogs/ConfirmationDialog.h"

#include <QScopeGuard>

#include <cmath>

TransferDialog::TransferDialog(int count) : m_Count(count)
{
    DialogController::OpenConfirmationDialog(
        ConfirmationDialog::progress, QuendaText::Activities::WAIT(),
        [isCancelled = m_IsCancelled](ConfirmationDialog::DialogResult::Value) { *isCancelled = true; });
}

TransferDialog::~TransferDialog()
{
    if (!IsCancelled()) // then it is closed, and another question may be open
        DialogController::CloseConfirmationDialog();
}

std::function<void(float)> TransferDialog::Progress(const QString& name)
{
    const QString text = QStringLiteral("%1/%2\n%3\n").arg(m_Number + 1).arg(m_Count).arg(name);
    if (!IsCancelled())
        DialogController::Get<ConfirmationDialog>()->UpdateText(text + QStringLiteral("0%"));
    return [text, isCancelled = std::weak_ptr(m_IsCancelled)](float progress) {
        if (const auto open = isCancelled.lock(); open && !*open && progress > 0.0f)
            DialogController::Get<ConfirmationDialog>()->UpdateText(
                text + QStringLiteral("%1%").arg(std::lround(100.0f * progress)));
    };
}

Task TransferDialog::Run(Task transfer)
{
    ++m_Number;
    const TaskHandle running = ProgramRun::Instance->StartTask(std::move(transfer));
    const auto end = qScopeGuard([&running] { running.End(); });
    const auto isOver = [this, &running] { return IsCancelled() || !running.IsRunning(); };
    if (!isOver())
        co_await Wait::Until(isOver);
}
