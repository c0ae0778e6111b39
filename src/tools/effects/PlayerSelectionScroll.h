#pragma once

#include "teams/PlayerPreview.h"

#include <QAbstractListModel>
#include <QtQml/qqmlregistration.h>

#include <functional>
#include <vector>

/// Players to choose from in a dialog, each with his token and a tick. PlayerList.qml shows it.
class PlayerSelectionScroll : public QAbstractListModel
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to its dialog")
    Q_PROPERTY(int count READ GetPlayerCount NOTIFY Changed)
    Q_PROPERTY(int selectedCount READ GetSelectedCount NOTIFY Changed)
    Q_PROPERTY(bool anySelected READ IsAnySelected NOTIFY Changed)
    Q_PROPERTY(bool allSelected READ AreAllSelected NOTIFY Changed)

public:
    using Players = std::vector<std::shared_ptr<PlayerModel>>;

    using QAbstractListModel::QAbstractListModel;

    int maxSelected = -1; ///< ticks that a person may set; -1: any number
    /// When set, a tap hands over the player and leaves his tick alone.
    std::function<void(const std::shared_ptr<PlayerModel>&)> OnPicked;

    void BuildScroll(const Players& players); ///< in place of those before; nobody is ticked
    void ClearScroll() { BuildScroll({}); }
    Players GetPlayers() const;
    Players GetSelectedPlayers() const; ///< in the list's order
    int GetSelectedCount() const { return static_cast<int>(GetSelectedPlayers().size()); }
    bool IsAnySelected() const { return GetSelectedCount() > 0; }
    bool AreAllSelected() const { return !m_Rows.empty() && GetSelectedCount() == GetPlayerCount(); }
    int GetPlayerCount() const { return static_cast<int>(m_Rows.size()); }
    /// Wherever he stands in the list. Neither this nor the next one heeds the limit.
    void SetPlayerSelected(const PlayerModel& player, bool selected);
    Q_INVOKABLE void SelectAll(bool selected);
    Q_INVOKABLE void OnItemClicked(int row);
    /// What stands in the place of his tick, such as his number in a line.
    void SetMark(int row, const QString& mark);

    // ---- For lists whose order matters
    void AddNewItem(const std::shared_ptr<PlayerModel>& player);
    void RemoveSelectedItems();
    void MoveSelectedItemsUp(); ///< by one place; neighbours move as a block
    void MoveSelectedItemsDown();

    int rowCount(const QModelIndex&) const override { return GetPlayerCount(); }
    QHash<int, QByteArray> roleNames() const override;
    QVariant data(const QModelIndex& index, int role) const override;

    /// As all lists show a player: with his number, or the position where the board has that. His name stands beside.
    static TokenPreview TokenOf(PlayerModel& player);

Q_SIGNALS:
    void Changed();

private:
    struct Row
    {
        std::shared_ptr<PlayerModel> player;
        bool isSelected = false;
        QString mark;
    };

    void Select(int row, bool selected);
    void Swap(int row); ///< with the next one
    void RowChanged(int row);

    std::vector<Row> m_Rows;
};
