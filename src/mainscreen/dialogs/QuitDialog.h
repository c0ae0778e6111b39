#pragma once

#include "ui/dialogs/ConfirmationDialog.h"

/// The question before the program ends. Whatever else is asked or under way then lies below it, and goes on after
/// Cancel.
class QuitDialog : public ConfirmationDialog
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the dialog manager")
};
