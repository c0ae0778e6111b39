#include "tools/effects/EffectRows.h"

#include "board/OpenProject.h"
#include "shell/localisation/QuendaText.h"
#include "tools/effects/PlayerSelectionScroll.h"

namespace {

enum Role
{
    Targets = Qt::UserRole,
    Swatch,
    Shown,
    Start,
    End,
    Seconds
};

/// Names with their tokens, which the balls have none of. Who has left the teams is not among them.
QVariantList Describe(const std::vector<QUuid>& targets)
{
    QVariantList entries;
    for (const QUuid& target : targets)
        if (target == TrailView::BALLS_GUID)
            entries.append(QVariantMap{{"name", QuendaText::BALLS()}});
        else if (const std::shared_ptr<PlayerModel> player = OpenProject::GetPlayerModelByGuid(target))
            entries.append(QVariantMap{{"name", player->m_Name()},
                                       {"token", QVariant::fromValue(PlayerSelectionScroll::TokenOf(*player))}});
    return entries;
}

} // namespace

void EffectRows::Set(std::vector<Row> rows)
{
    beginResetModel();
    m_Rows = std::move(rows);
    endResetModel();
    Q_EMIT Renewed();
}

void EffectRows::Add(Row row)
{
    beginInsertRows({}, Count(), Count());
    m_Rows.push_back(std::move(row));
    endInsertRows();
    Q_EMIT Renewed();
}

void EffectRows::Delete(int row)
{
    beginRemoveRows({}, row, row);
    m_Rows.erase(m_Rows.begin() + row);
    endRemoveRows();
    Q_EMIT Renewed();
}

// Each tells of no more than has changed: a slider must stay under the finger.

void EffectRows::SetTargets(int row, std::vector<QUuid> targets)
{
    m_Rows.at(row).targets = std::move(targets);
    Q_EMIT dataChanged(index(row), index(row), {Targets});
}

void EffectRows::SetColor(int row, Color color)
{
    m_Rows.at(row).color = color;
    Q_EMIT dataChanged(index(row), index(row), {Swatch});
}

void EffectRows::SetVisible(int row, bool isVisible)
{
    m_Rows.at(row).isVisible = isVisible;
    Q_EMIT dataChanged(index(row), index(row), {Shown});
}

void EffectRows::SetFrames(int row, int startIndex, int endIndex)
{
    m_Rows.at(row).startIndex = startIndex;
    m_Rows.at(row).endIndex = endIndex;
    Q_EMIT dataChanged(index(row), index(row), {Start, End});
}

void EffectRows::SetDuration(int row, float duration)
{
    m_Rows.at(row).duration = duration;
    Q_EMIT dataChanged(index(row), index(row), {Seconds});
}

QHash<int, QByteArray> EffectRows::roleNames() const
{
    return {{Targets, "targets"}, {Swatch, "swatch"}, {Shown, "shown"},
            {Start, "start"},     {End, "end"},       {Seconds, "seconds"}};
}

QVariant EffectRows::data(const QModelIndex& index, int role) const
{
    const Row& row = m_Rows.at(index.row());
    switch (role) {
    case Targets:
        return Describe(row.targets);
    case Swatch:
        return row.color.WithAlpha(1.0f).ToQt();
    case Shown:
        return row.isVisible;
    case Start:
        return row.startIndex;
    case End:
        return row.endIndex;
    case Seconds:
        return TrailView{{}, true, {}, row.duration}.GetDurationValue();
    default:
        return {};
    }
}
