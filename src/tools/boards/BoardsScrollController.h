#pragma once

#include "engine/Event.h"

#include <QAbstractListModel>
#include <QtQml/qqmlregistration.h>

#include <memory>

class BoardView;

/// One strip of the boards pop-up: the project's boards of one kind, and what can be done with each. Its rows are the
/// project's own list, without the hidden template; it keeps no copy. Whatever puts another board on show, or changes
/// the one that is, closes the pop-up first, so that the board goes on with the tool from before.
class BoardsScrollController : public QAbstractListModel
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the boards pop-up")

public:
    BoardsScrollController(bool isStatic, QObject* parent);

    void Reinitialize();                                            ///< the boards may be others now
    Q_INVOKABLE int SelectedItemIndex() const;                      ///< of the board on show; -1: it is not here
    Q_INVOKABLE void AddBoardButtonClicked();                       ///< at the end
    Q_INVOKABLE void ItemSelected(int row);                         ///< puts the board on show
    Q_INVOKABLE void ItemCopyBoardClicked(int row);                 ///< the copy goes to the end
    Q_INVOKABLE void ItemMirrorBoardClicked(int row);               ///< the board itself
    Q_INVOKABLE void ItemDeleteBoardClicked(int row);               ///< once the user has agreed
    Q_INVOKABLE void ItemRenameBoardClicked(int row);               ///< asks for the name
    Q_INVOKABLE void ItemsChangedPlace(int fromIndex, int toIndex); ///< a board was carried there

    int rowCount(const QModelIndex& parent = {}) const override { return parent.isValid() ? 0 : m_Count; }
    QHash<int, QByteArray> roleNames() const override;
    QVariant data(const QModelIndex& index, int role) const override;

private:
    enum Role
    {
        Name = Qt::UserRole,
        Thumbnail,
        IsShown
    };

    const std::vector<std::shared_ptr<BoardView>>& Boards() const; ///< with the template in front
    std::shared_ptr<BoardView> BoardAt(int row) const;             ///< none: there is no such row
    void Renew(const BoardView& board, Role role);

    const bool isStatic;
    int m_Count = 0;
    Subscription m_ThumbnailMade;
};
