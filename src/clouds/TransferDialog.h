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
    /// To be told after each transfer whether it was answered. One may break off alone; true once the next one does not
    /// even reach the other side: nor would the others.
    bool IsCutOff(bool isAnswered);

private:
    const int m_Count;
    int m_Number = 0;
    bool m_WasAnswered = true;
    std::shared_ptr<bool> m_HasMoved = std::make_shared<bool>(false); ///< the last one got somewhere
    const std::shared_ptr<bool> m_IsCancelled = std::make_shared<bool>(false);
};
