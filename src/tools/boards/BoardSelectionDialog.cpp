#include "tools/boards/BoardSelectionDialog.h"

#include "board/BoardView.h"
#include "board/OpenProject.h"
#include "engine/Picture.h"
#include "project/BoardThumbnails.h"
#include "shell/localisation/QuendaText.h"
#include "ui/dialogs/ConfirmationDialog.h"

#include <ranges>

namespace {

std::vector<TickList::Row> Rows(const QStringList& names)
{
    std::vector<TickList::Row> rows;
    for (const QString& name : names)
        rows.push_back({name, QString()});
    return rows;
}

using Boards = std::vector<std::shared_ptr<BoardView>>;

std::vector<TickList::Row> Rows(const Boards& boards)
{
    std::vector<TickList::Row> rows;
    for (size_t i = 1; i < boards.size(); ++i) // the first is the template
        rows.push_back({boards[i]->m_BoardName, QString(), false, boards[i]->m_ThumbnailImage->ToImage()});
    return rows;
}

} // namespace

void BoardSelectionDialog::StartDialog(const QStringList& staticBoardNames, const QStringList& animatedBoardNames,
                                       BoardSelectionCallback callback)
{
    selectionCallback = std::move(callback);
    additionalLabel.clear();
    staticBoards->Set(Rows(staticBoardNames));
    animatedBoards->Set(Rows(animatedBoardNames));
    Q_EMIT Changed();
}

void BoardSelectionDialog::StartDialog(ProjectBoardsCallback callback, const QString& additionalToggleOption)
{
    const Boards& still = OpenProject::m_BoardViewList;
    const Boards& moving = OpenProject::m_AnimationBoardViewList;
    for (const Boards* boards : {&still, &moving})
        for (const auto& board : *boards | std::views::drop(1))
            if (!board->m_ThumbnailImage || board->m_IsThumbnailOld || board == OpenProject::m_CurrentBoardView)
                BoardThumbnails::GenerateThumbnail(board);
    selectionCallback = [this, callback = std::move(callback)](const std::vector<int>& selectedStatic,
                                                               const std::vector<int>& selectedAnimated) {
        Boards selected;
        for (const int row : selectedStatic)
            selected.push_back(OpenProject::m_BoardViewList[size_t(row) + 1]);
        for (const int row : selectedAnimated)
            selected.push_back(OpenProject::m_AnimationBoardViewList[size_t(row) + 1]);
        callback(std::move(selected), !additionalLabel.isEmpty() && additionalToggle->IsActive());
    };
    additionalLabel = additionalToggleOption;
    staticBoards->Set(Rows(still));
    animatedBoards->Set(Rows(moving));
    Q_EMIT Changed();
}

void BoardSelectionDialog::OkButtonClicked()
{
    const std::vector<int> selectedStatic = staticBoards->Ticked();
    const std::vector<int> selectedAnimated = animatedBoards->Ticked();
    if (selectedStatic.empty() && selectedAnimated.empty())
        return DialogController::OpenConfirmationDialog(ConfirmationDialog::ok,
                                                        QuendaText::Confirmation::NO_ITEM_SELECTED_TEXT());
    const BoardSelectionCallback callback = selectionCallback;
    EndDialog();
    callback(selectedStatic, selectedAnimated);
}

void BoardSelectionDialog::EndDialog()
{
    selectionCallback = {}; // it may keep a whole project
    DialogController::Close<BoardSelectionDialog>();
}
