#pragma once

#include "board/Trails.h"

#include <QAbstractListModel>
#include <QtQml/qqmlregistration.h>

/// The rows of an effect's dialog: whom each is about, and how it looks. One row serves all effects, none of which uses
/// all of it. EffectList.qml shows them.
class EffectRows : public QAbstractListModel
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to its dialog")
    Q_PROPERTY(int count READ Count NOTIFY Renewed)

public:
    struct Row
    {
        std::vector<QUuid> targets; ///< players in their order, who may have left the teams, or the balls
        Color color;
        bool isVisible = true;
        int startIndex = 0; ///< key frames, from 0
        int endIndex = -1;  ///< -1: to the end
        float duration = TrailView().duration;

        bool operator==(const Row&) const = default;
    };

    using QAbstractListModel::QAbstractListModel;

    const std::vector<Row>& All() const { return m_Rows; }
    int Count() const { return static_cast<int>(m_Rows.size()); }
    void Set(std::vector<Row> rows);
    void Add(Row row);
    void Delete(int row);

    void SetTargets(int row, std::vector<QUuid> targets);
    void SetColor(int row, Color color);
    void SetVisible(int row, bool isVisible);
    void SetFrames(int row, int startIndex, int endIndex);
    void SetDuration(int row, float duration);

    int rowCount(const QModelIndex&) const override { return Count(); }
    QHash<int, QByteArray> roleNames() const override;
    QVariant data(const QModelIndex& index, int role) const override;

Q_SIGNALS:
    void Renewed();

private:
    std::vector<Row> m_Rows;
};
