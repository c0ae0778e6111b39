#include "tools/boards/BoardsScrollController.h"

#include "animation2d/AnimatedBoardManager.h"
#include "board/AnimatedBoardView.h"
#include "board/OpenProject.h"
#include "engine/Picture.h"
#include "engine/Text.h"
#include "mainscreen/UIMaster.h"
#include "project/BoardManager.h"
#include "shell/GoogleAnalyticsHelper.h"
#include "shell/RemoteSettingsWrapper.h"
#include "shell/localisation/QuendaText.h"
#include "ui/dialogs/ConfirmationDialog.h"
#include "ui/dialogs/TextInputDialog.h"

#include <QPainter>

#include <algorithm>

namespace {

/// As all boxes of the interface have them.
QImage WithRoundCorners(const QImage& picture)
{
    const qreal radius = picture.width() / 29.0;
    QImage rounded(picture.size(), QImage::Format_ARGB32_Premultiplied);
    rounded.fill(Qt::transparent);
    QPainter painter(&rounded);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(Qt::NoPen);
    painter.setBrush(picture);
    painter.drawRoundedRect(picture.rect(), radius, radius);
    return rounded;
}

} // namespace

BoardsScrollController::BoardsScrollController(bool isStatic, QObject* parent)
    : QAbstractListModel(parent), isStatic(isStatic),
      m_ThumbnailMade(BoardView::ThumbnailMade.Subscribe([this](BoardView& board) { Renew(board, Thumbnail); }))
{
}

const std::vector<std::shared_ptr<BoardView>>& BoardsScrollController::Boards() const
{
    return isStatic ? OpenProject::m_BoardViewList : OpenProject::m_AnimationBoardViewList;
}

std::shared_ptr<BoardView> BoardsScrollController::BoardAt(int row) const
{
    return row >= 0 && row + 1 < static_cast<int>(Boards().size()) ? Boards()[row + 1] : nullptr;
}

int BoardsScrollController::SelectedItemIndex() const
{
    return (isStatic ? OpenProject::m_CurrentBoardIndex : OpenProject::m_CurrentAnimationBoardIndex) - 1;
}

// ---- What the strip shows

void BoardsScrollController::Reinitialize()
{
    const int count = std::max(0, static_cast<int>(Boards().size()) - 1);
    if (count != m_Count) {
        beginResetModel();
        m_Count = count;
        endResetModel();
    } else if (count > 0) { // the strip stays where it was scrolled to
        Q_EMIT dataChanged(index(0), index(count - 1));
    }
}

void BoardsScrollController::Renew(const BoardView& board, Role role)
{
    for (int row = 0; row < m_Count; ++row)
        if (BoardAt(row).get() == &board)
            Q_EMIT dataChanged(index(row), index(row), {role});
}

QHash<int, QByteArray> BoardsScrollController::roleNames() const
{
    return {{Name, "name"}, {Thumbnail, "thumbnail"}, {IsShown, "isShown"}};
}

QVariant BoardsScrollController::data(const QModelIndex& index, int role) const
{
    const std::shared_ptr<BoardView> board = BoardAt(index.row());
    if (!board)
        return {};
    switch (role) {
    case Name:
        return board->m_BoardName;
    case Thumbnail:
        return board->m_ThumbnailImage ? WithRoundCorners(board->m_ThumbnailImage->ToImage()) : QImage();
    case IsShown:
        return board == OpenProject::m_CurrentBoardView;
    default:
        return {};
    }
}

// ---- What can be done

void BoardsScrollController::AddBoardButtonClicked()
{
    PopUpController::ClosePopUp();
    if (isStatic)
        BoardManager::SelectBoard(0);
    else
        BoardManager::SelectAnimationBoard(0);
    GoogleAnalyticsHelper::LogEvent(isStatic ? QStringLiteral("NewBoard") : QStringLiteral("NewAnimationBoard"));
    UIMaster::Reinitialize();
}

void BoardsScrollController::ItemSelected(int row)
{
    PopUpController::ClosePopUp();
    if (isStatic)
        BoardManager::SelectBoard(BoardAt(row));
    else
        BoardManager::SelectAnimationBoard(BoardAt(row));
}

void BoardsScrollController::ItemCopyBoardClicked(int row)
{
    const std::shared_ptr<BoardView> board = BoardAt(row);
    if (!board)
        return;
    PopUpController::ClosePopUp();
    if (const auto animated = std::dynamic_pointer_cast<AnimatedBoardView>(board))
        BoardManager::SelectAnimationBoard(AnimatedBoardManager::CloneAnimatedBoard(*animated, true));
    else
        BoardManager::DuplicateBoardAndSelect(board);
    UIMaster::Reinitialize();
}

void BoardsScrollController::ItemMirrorBoardClicked(int row)
{
    const std::shared_ptr<BoardView> board = BoardAt(row);
    if (!board)
        return;
    PopUpController::ClosePopUp();
    if (const auto animated = std::dynamic_pointer_cast<AnimatedBoardView>(board)) {
        const bool vertically = RemoteSettingsWrapper::GetBool(QStringLiteral("MIRROR_ALSO_VERTICALLY"), true);
        BoardManager::SelectAnimationBoard(AnimatedBoardManager::MirrorAnimatedBoard(animated, vertically, false));
        OpenProject::SetEdited(true);
    } else {
        BoardManager::MirrorBoardAndSelect(board, false);
    }
}

void BoardsScrollController::ItemDeleteBoardClicked(int row)
{
    const auto answered = [this, toDelete = std::weak_ptr(BoardAt(row))](bool yes) {
        PopUpController::ClosePopUp();
        const std::shared_ptr<BoardView> board = toDelete.lock();
        if (!board || !yes)
            return;
        if (isStatic)
            BoardManager::DeleteBoard(board);
        else
            BoardManager::DeleteAnimationBoard(board);
        UIMaster::Reinitialize();
    };
    DialogController::Ask(QuendaText::Confirmation::DELETE_BOARD_TEXT(), answered);
}

void BoardsScrollController::ItemRenameBoardClicked(int row)
{
    const std::shared_ptr<BoardView> renamed = BoardAt(row);
    if (!renamed)
        return;
    const auto answered = [this, toRename = std::weak_ptr(renamed)](TextInputDialog::DialogResult result,
                                                                    const QString& name) {
        const std::shared_ptr<BoardView> board = toRename.lock();
        if (!board || result != TextInputDialog::ok || board->m_BoardName == Text::ToUpper(name))
            return;
        board->m_BoardName = Text::ToUpper(name);
        OpenProject::SetEdited(true);
        Renew(*board, Name);
    };
    DialogController::OpenTextInputDialog(QuendaText::RENAME_BOARD_LABEL(), renamed->m_BoardName, false, answered, {},
                                          TextInputDialog::Owner::PROJECT);
}

void BoardsScrollController::ItemsChangedPlace(int fromIndex, int toIndex)
{
    if (fromIndex == toIndex || !BoardAt(fromIndex) || !BoardAt(toIndex))
        return;
    beginMoveRows({}, fromIndex, fromIndex, {}, toIndex > fromIndex ? toIndex + 1 : toIndex);
    BoardManager::MoveBoardView(fromIndex + 1, toIndex + 1, !isStatic);
    endMoveRows();
}
