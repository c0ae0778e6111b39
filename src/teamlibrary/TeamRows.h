#pragma once

#include "teamlibrary/StoredTeamsManager.h"

#include <QAbstractListModel>

/// Saved teams as a list shows them: only the rows in sight are made, and only their logos decoded.
class TeamRows : public QAbstractListModel
{
public:
    using Teams = StoredTeamsManager::Teams;

    using QAbstractListModel::QAbstractListModel;

    const Teams& All() const { return m_Teams; }
    void Set(Teams teams);                    ///< sorts them by name; the same ones stay where they are scrolled to
    int PlaceOf(const TeamModel* team) const; ///< -1: it is not among them

    int rowCount(const QModelIndex&) const override { return static_cast<int>(m_Teams.size()); }
    QHash<int, QByteArray> roleNames() const override;
    QVariant data(const QModelIndex& index, int role) const override;

private:
    enum Role
    {
        Name = Qt::UserRole,
        Players, ///< how many, in words
        Token,
        Logo,
        IsHome, ///< new projects begin with it
        IsOpponent
    };

    Teams m_Teams;
};
