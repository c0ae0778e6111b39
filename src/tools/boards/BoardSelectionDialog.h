#pragma once

#include "ui/DialogController.h"
#include "ui/widgets/CustomToggle.h"
#include "ui/widgets/TickList.h"

class BoardView;

/// Lets a person tick boards, static and animated ones.
class BoardSelectionDialog : public DefaultDialogController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the dialog manager")
    Q_PROPERTY(TickList* staticBoards MEMBER staticBoards CONSTANT)
    Q_PROPERTY(TickList* animatedBoards MEMBER animatedBoards CONSTANT)
    Q_PROPERTY(CustomToggle* additionalToggle MEMBER additionalToggle CONSTANT)
    Q_PROPERTY(QString additionalLabel MEMBER additionalLabel NOTIFY Changed) ///< empty: no such toggle

public:
    /// Hears of the ticked boards by their places in the two lists, when there are any.
    using BoardSelectionCallback =
        std::function<void(const std::vector<int>& selectedStatic, const std::vector<int>& selectedAnimated)>;

    TickList* const staticBoards = new TickList(this);
    TickList* const animatedBoards = new TickList(this);
    CustomToggle* const additionalToggle = new CustomToggle(this);

    void StartDialog(const QStringList& staticBoardNames, const QStringList& animatedBoardNames,
                     BoardSelectionCallback callback);
    /// Also hears of the additional toggle.
    using ProjectBoardsCallback = std::function<void(std::vector<std::shared_ptr<BoardView>> boards, bool toggle)>;
    /// The open project's boards with their pictures.
    void StartDialog(ProjectBoardsCallback callback, const QString& additionalToggleOption);
    void OkButtonClicked() override;
    void CancelButtonClicked() override { EndDialog(); }

private:
    void EndDialog();

    BoardSelectionCallback selectionCallback;
    QString additionalLabel;
};

namespace DialogController {
inline void OpenBoardSelectionDialog(const QStringList& staticBoardNames, const QStringList& animatedBoardNames,
                                     BoardSelectionDialog::BoardSelectionCallback callback)
{
    Open<BoardSelectionDialog>(staticBoardNames, animatedBoardNames, std::move(callback));
}
inline void OpenBoardSelectionDialog(BoardSelectionDialog::ProjectBoardsCallback callback, const QString& option)
{
    Open<BoardSelectionDialog>(std::move(callback), option);
}
} // namespace DialogController
