#pragma once

#include "ui/DialogController.h"
#include "ui/widgets/TickList.h"

/// Lets a person tick boards, static and animated ones.
class BoardSelectionDialog : public DefaultDialogController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the dialog manager")
    Q_PROPERTY(TickList* staticBoards MEMBER staticBoards CONSTANT)
    Q_PROPERTY(TickList* animatedBoards MEMBER animatedBoards CONSTANT)

public:
    /// Hears of the ticked boards by their places in the two lists, when there are any.
    using BoardSelectionCallback =
        std::function<void(const std::vector<int>& selectedStatic, const std::vector<int>& selectedAnimated)>;

    TickList* const staticBoards = new TickList(this);
    TickList* const animatedBoards = new TickList(this);

    void StartDialog(const QStringList& staticBoardNames, const QStringList& animatedBoardNames,
                     BoardSelectionCallback callback);
    void OkButtonClicked() override;
    void CancelButtonClicked() override { EndDialog(); }

private:
    void EndDialog();

    BoardSelectionCallback selectionCallback;
};

namespace DialogController {
inline void OpenBoardSelectionDialog(const QStringList& staticBoardNames, const QStringList& animatedBoardNames,
                                     BoardSelectionDialog::BoardSelectionCallback callback)
{
    Open<BoardSelectionDialog>(staticBoardNames, animatedBoardNames, std::move(callback));
}
} // namespace DialogController
