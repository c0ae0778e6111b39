#pragma once

#include "engine/Task.h"

#include <QString>

#include <functional>
#include <memory>

/// Stands over a run of transfers, from its making to its end, and says how far it is. Cancel ends the transfer under
/// way at once.
class TransferDialog
{
public:
    explicit TransferDialog(int count);
    ~TransferDialog();
    TransferDialog(const TransferDialog&) = delete;
    TransferDialog& operator=(const TransferDialog&) = delete;

    bool IsCancelled() const { return *m_IsCancelled; }
    /// Names the next transfer, and gives what it reports its progress to (0..1); that may outlive the dialog.
    std::function<void(float progress)> Progress(const QString& name);
    /// Runs the next transfer to its end, whether or not it calls anyone back.
    Task Run(Task transfer);

private:
    const int m_Count;
    int m_Number = 0;
    const std::shared_ptr<bool> m_IsCancelled = std::make_shared<bool>(false);
};
