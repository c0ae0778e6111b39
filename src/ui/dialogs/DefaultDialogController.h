#pragma once

#include "ui/Overlay.h"

#include <functional>

/// Every dialog's state and operations. Its look gets it as `dialog`.
///
/// A dialog has `StartDialog(…)`, which the manager calls after showing it, and `EndDialog(…)`, which closes it through
/// the manager first and then tells whoever opened it.
class DefaultDialogController : public Overlay
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the dialog manager")
    Q_PROPERTY(bool isOnTop READ IsOnTop NOTIFY ShownChanged)

public:
    bool IsOnTop() const;

    // What the OK and Cancel buttons do to the dialog on top.
    Q_INVOKABLE virtual void OkButtonClicked() {}
    Q_INVOKABLE virtual void CancelButtonClicked() {}
    /// The key is hit by mistake, too: where people write, it goes through DialogController::Leave.
    virtual void EscapePressed() { CancelButtonClicked(); }
    /// Something was typed or chosen here that only OK brings to the project: as unsaved as changes on the board.
    virtual bool HasOwnChanges() const { return false; }
    /// Brings it there before this returns, as the project is saved next.
    virtual void ApplyOwnChanges() { OkButtonClicked(); }
    /// Brings it there, though the dialog stays open, and gives what takes it back again. Empty: it can't.
    virtual std::function<void()> LendOwnChanges() { return {}; }
    /// Something was chosen here that only OK sends, to a server. The project does not hold it.
    virtual bool HasUnsentChanges() const { return false; }
    /// False for tools that stand beside the 3D view and let one go on working in it.
    virtual bool NeedsSmokescreen() const { return true; }
    /// False for what shows its effect on the board: the smokescreen is clear then.
    virtual bool DimsBoard() const { return true; }
};
