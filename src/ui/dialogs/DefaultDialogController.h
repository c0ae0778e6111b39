#pragma once

#include "board/BoardManager.h"
#include "engine/SceneObject.h"

#include <QObject>
#include <QtQml/qqmlregistration.h>

/// Every dialog's state and operations; its look is the QML file of the same name, which gets it as `dialog`. One scene
/// object each, below the dialog manager, made when it is first opened and kept. Only the manager shows and hides it.
///
/// A dialog has `StartDialog(…)`, which the manager calls after showing it, and `EndDialog(…)`, which closes it through
/// the manager first and then tells whoever opened it.
class DefaultDialogController : public QObject, public Component
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the dialog manager")
    Q_PROPERTY(bool isShown READ IsShown NOTIFY ShownChanged)
    Q_PROPERTY(bool isOnTop READ IsOnTop NOTIFY ShownChanged)
    Q_PROPERTY(int level MEMBER level NOTIFY ShownChanged)

public:
    /// Editing mode of the board when the dialog was opened, back when it closes.
    BoardManager::BOARDMANAGER_STATE previousState = BoardManager::BOARDMANAGER_STATE::MOVE_MODE;

    int level = 0; ///< on the stack; the look stands that high

    bool IsShown() const { return Object()->IsActiveInScene(); }
    bool IsOnTop() const;

    // What the OK and Cancel buttons and the Escape key do to the dialog on top.
    Q_INVOKABLE virtual void OkButtonClicked() {}
    Q_INVOKABLE virtual void CancelButtonClicked() {}
    /// False for tools that stand beside the 3D view and let one go on working in it.
    virtual bool NeedsSmokescreen() const { return true; }

Q_SIGNALS:
    void Changed(); ///< what the look shows
    void ShownChanged();
};
