#pragma once

#include <QAbstractListModel>
#include <QImage>
#include <QtQml/qqmlregistration.h>

#include <functional>
#include <vector>

/// Things to choose any number of, each with a tick. TickListView shows it.
class TickList : public QAbstractListModel
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to its dialog")
    Q_PROPERTY(int count READ Count NOTIFY Renewed)
    Q_PROPERTY(bool allTicked READ AreAllTicked NOTIFY Ticking)
    Q_PROPERTY(bool anyTicked READ IsAnyTicked NOTIFY Ticking)
    Q_PROPERTY(bool canTickAll READ CanTickAll NOTIFY Renewed)

public:
    struct Row
    {
        QString text;
        QString icon; ///< may be empty
        bool isTicked = false;
        QImage picture = QImage();  ///< in the place of the icon
        QString detail = QString(); ///< below the text; may be empty
        bool isForAll = true;       ///< the tick for all ticks this one, too
    };
    /// Hears of each tick that a person sets or takes away, and may tick others.
    using OnTicked = std::function<void(TickList& list, int row, bool on)>;

    using QAbstractListModel::QAbstractListModel;

    void Set(std::vector<Row> rows, OnTicked onTicked = {});
    std::vector<int> Ticked() const; ///< in their order
    void Tick(int row, bool on);

    Q_INVOKABLE void Toggle(int row);
    Q_INVOKABLE void TickAll(bool on);

    int Count() const { return static_cast<int>(m_Rows.size()); }
    bool IsAnyTicked() const { return !Ticked().empty(); }
    bool AreAllTicked() const; ///< but for those that are ticked one by one
    bool CanTickAll() const;

    int rowCount(const QModelIndex&) const override { return Count(); }
    QHash<int, QByteArray> roleNames() const override;
    QVariant data(const QModelIndex& index, int role) const override;

Q_SIGNALS:
    void Renewed();
    void Ticking();

private:
    std::vector<Row> m_Rows;
    OnTicked m_OnTicked;
};
