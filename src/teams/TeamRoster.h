#pragma once

#include "board/PlayerBadges.h"
#include "teams/PlayerPreview.h"

#include <QAbstractListModel>

class TeamView;

/// The players of one team as the strip shows them: in the team's order, each with his token, his badges, and whether
/// he is on the field of the board on show.
class TeamRoster : public QAbstractListModel
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the strips")

public:
    TeamRoster(bool isHomeTeam, QObject* parent) : QAbstractListModel(parent), isHome(isHomeTeam) {}

    /// Brings the rows up to date; once a frame while they are seen.
    void Follow();
    void RenewLooks() { m_Looks.reset(); }
    void Clear();

    std::shared_ptr<PlayerView> PlayerAt(int row) const;
    Q_INVOKABLE static QImage IconOf(int badge);

    int rowCount(const QModelIndex& parent = {}) const override;
    QHash<int, QByteArray> roleNames() const override;
    QVariant data(const QModelIndex& index, int role) const override;

private:
    enum Role
    {
        Token = Qt::UserRole,
        Name,
        IsInField,
        LeftBadges, ///< PlayerBadges::BadgesEnum
        RightBadges,
        Goals,
        OwnGoals
    };
    /// What a row shows, as far as it is the player's own.
    struct Tile
    {
        std::shared_ptr<PlayerView> view;
        QString name;
        QString number;
        int position = -1;
        std::shared_ptr<Picture> photo;
        std::optional<Color> bib;
        PlayerBadges badges;
        bool isInField = false;

        static Tile Of(const std::shared_ptr<PlayerView>& view);
        bool operator==(const Tile&) const = default;
    };

    const bool isHome;
    std::vector<Tile> m_Tiles;
    /// What the team's players wear.
    struct Looks
    {
        TokenPreview player;
        TokenPreview goalkeeper;
        bool hasGoalkeeperLook = false;

        bool operator==(const Looks&) const = default;
    };
    std::optional<Looks> m_Looks; ///< none: they are to be drawn anew
};
