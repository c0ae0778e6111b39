#include "teams/roster/RosterRows.h"

void RosterRows::Set(std::vector<std::shared_ptr<PlayerModel>> players)
{
    beginResetModel();
    for (RosterScrollItem* row : std::exchange(m_Rows, {}))
        row->deleteLater(); // looks may still ask it
    for (auto& player : players)
        m_Rows.push_back(new RosterScrollItem(std::move(player), this));
    endResetModel();
    Q_EMIT Counted();
}

void RosterRows::AddNewPlayer()
{
    beginInsertRows({}, Count(), Count());
    m_Rows.push_back(new RosterScrollItem(Count() + 1, this));
    endInsertRows();
    Q_EMIT Counted();
}

void RosterRows::Remove(int index)
{
    beginRemoveRows({}, index, index);
    At(index)->deleteLater();
    m_Rows.erase(m_Rows.begin() + index);
    endRemoveRows();
    Q_EMIT Counted();
}

void RosterRows::Sort(const std::vector<int>& order)
{
    const std::vector<RosterScrollItem*> before = m_Rows;
    for (size_t i = 0; i < order.size(); ++i)
        m_Rows[i] = before.at(order[i]);
    Q_EMIT dataChanged(index(0), index(Count() - 1));
}
