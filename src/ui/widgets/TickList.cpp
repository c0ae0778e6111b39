#include "ui/widgets/TickList.h"

#include <algorithm>

namespace {

enum Role
{
    Label = Qt::UserRole,
    Sign,
    Picture,
    Detail,
    Tick
};

} // namespace

void TickList::Set(std::vector<Row> rows, OnTicked onTicked)
{
    beginResetModel();
    m_Rows = std::move(rows);
    m_OnTicked = std::move(onTicked);
    endResetModel();
    Q_EMIT Renewed();
    Q_EMIT Ticking();
}

std::vector<int> TickList::Ticked() const
{
    std::vector<int> ticked;
    for (int row = 0; row < Count(); ++row)
        if (m_Rows[row].isTicked)
            ticked.push_back(row);
    return ticked;
}

void TickList::Tick(int row, bool on)
{
    if (std::exchange(m_Rows.at(row).isTicked, on) == on)
        return;
    Q_EMIT dataChanged(index(row), index(row), {Role::Tick});
    Q_EMIT Ticking();
}

void TickList::Toggle(int row)
{
    const bool on = !m_Rows.at(row).isTicked;
    Tick(row, on);
    if (m_OnTicked)
        m_OnTicked(*this, row, on);
}

void TickList::TickAll(bool on)
{
    for (int row = 0; row < Count(); ++row)
        if (!on || m_Rows[row].isForAll)
            Tick(row, on);
}

bool TickList::CanTickAll() const
{
    return std::ranges::any_of(m_Rows, &Row::isForAll);
}

bool TickList::AreAllTicked() const
{
    return CanTickAll() && std::ranges::all_of(m_Rows, [](const Row& row) { return row.isTicked || !row.isForAll; });
}

QHash<int, QByteArray> TickList::roleNames() const
{
    return {{Label, "label"}, {Sign, "sign"}, {Picture, "picture"}, {Detail, "detail"}, {Role::Tick, "ticked"}};
}

QVariant TickList::data(const QModelIndex& index, int role) const
{
    const Row& row = m_Rows.at(index.row());
    switch (role) {
    case Label:
        return row.text;
    case Sign:
        return row.icon;
    case Picture:
        return row.picture;
    case Detail:
        return row.detail;
    case Role::Tick:
        return row.isTicked;
    default:
        return {};
    }
}
