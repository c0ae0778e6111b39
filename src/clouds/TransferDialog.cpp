#include "clouds/TransferDialog.h"

#include "shell/ProgramRun.h"
#include "shell/localisation/QuendaText.h"
#include "ui/dialogs/ConfirmationDialog.h"

#include <QScopeGuard>

#include <cmath>

namespace {

/// What was open before is read first: then it comes with the next step.
void Show(const QString& text, const std::shared_ptr<bool>& isOver)
{
    auto* dialog = DialogController::Get<ConfirmationDialog>();
    if (*isOver)
        return;
    if (dialog->IsShown() && dialog->IsProgress())
        dialog->UpdateText(text);
    else
        DialogController::OpenConfirmationDialog(ConfirmationDialog::progress, text,
                                                 [isOver](ConfirmationDialog::DialogResult::Value) { *isOver = true; });
}

} // namespace

TransferDialog::TransferDialog(int count) : m_Count(count)
{
    Show(QuendaText::Activities::WAIT(), m_IsCancelled);
}

TransferDialog::~TransferDialog()
{
    if (!IsCancelled() && DialogController::Get<ConfirmationDialog>()->IsProgress()) // else another may be open
        DialogController::CloseConfirmationDialog();
    *m_IsCancelled = true;
}

std::function<void(float)> TransferDialog::Progress(const QString& name)
{
    const QString text = QStringLiteral("%1/%2\n%3\n").arg(m_Number + 1).arg(m_Count).arg(name);
    Show(text + QStringLiteral("0%"), m_IsCancelled);
    m_HasMoved = std::make_shared<bool>(false);
    return [text, isCancelled = m_IsCancelled, hasMoved = m_HasMoved](float progress) {
        if (progress <= 0.0f)
            return;
        *hasMoved = true;
        Show(text + QStringLiteral("%1%").arg(std::lround(100.0f * progress)), isCancelled);
    };
}

bool TransferDialog::IsCutOff(bool isAnswered)
{
    return !std::exchange(m_WasAnswered, isAnswered) && !isAnswered && !*m_HasMoved;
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
