#pragma once

#include "teams/roster/RosterScrollItem.h"

#include <QAbstractListModel>

/// The players in the roster editor, in the order in which it lists them.
class RosterRows : public QAbstractListModel
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the roster editor")
    Q_PROPERTY(int count READ Count NOTIFY Counted)

public:
    using QAbstractListModel::QAbstractListModel;

    void Set(std::vector<std::shared_ptr<PlayerModel>> players);
    void AddNewPlayer();
    void Remove(int index);
    void Sort(const std::vector<int>& order); ///< places of the rows as they are now

    int Count() const { return static_cast<int>(m_Rows.size()); }
    const std::vector<RosterScrollItem*>& Rows() const { return m_Rows; }
    RosterScrollItem* At(int index) const { return m_Rows.at(index); }

    int rowCount(const QModelIndex&) const override { return Count(); }
    QHash<int, QByteArray> roleNames() const override { return {{Qt::UserRole, "player"}}; }
    QVariant data(const QModelIndex& index, int) const override { return QVariant::fromValue(At(index.row())); }

Q_SIGNALS:
    void Counted();

private:
    std::vector<RosterScrollItem*> m_Rows; ///< children of this
};
