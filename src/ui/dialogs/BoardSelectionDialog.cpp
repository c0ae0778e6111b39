/*
 * Fills two tick lists with board names and, on OK, gives the caller the ticked places of each,
 * static ones first. The callback is held from StartDialog to EndDialog; cancelling drops it
 * uncalled.
 */
#include "ui/dialogs/BoardSelectionDialog.h"

#include "shell/localisation/QuendaText.h"
#include "ui/dialogs/ConfirmationDialog.h"

namespace {

std::vector<TickList::Row> Rows(const QStringList& names)
{
    std::vector<TickList::Row> rows;
    for (const QString& name : names)
        rows.push_back({name, QString()});
    return rows;
}

} // namespace

void BoardSelectionDialog::StartDialog(const QStringList& staticBoardNames, const QStringList& animatedBoardNames,
                                       BoardSelectionCallback callback)
{
    selectionCallback = std::move(callback);
    staticBoards->Set(Rows(staticBoardNames));
    animatedBoards->Set(Rows(animatedBoardNames));
}

void BoardSelectionDialog::OkButtonClicked()
{
    const std::vector<int> selectedStatic = staticBoards->Ticked();
    const std::vector<int> selectedAnimated = animatedBoards->Ticked();
    // A tick in either list is enough. With none in both, the dialog stays open and keeps its
    // callback for the next try.
    if (selectedStatic.empty() && selectedAnimated.empty())
        return DialogController::OpenConfirmationDialog(ConfirmationDialog::ok,
                                                        QuendaText::Confirmation::NO_ITEM_SELECTED_TEXT());
    // EndDialog empties the member, so the call below needs a copy of its own.
    const BoardSelectionCallback callback = selectionCallback;
    EndDialog();
    callback(selectedStatic, selectedAnimated);
}

void BoardSelectionDialog::EndDialog()
{
    selectionCallback = {}; // it may keep a whole project
    DialogController::Close<BoardSelectionDialog>();
}
