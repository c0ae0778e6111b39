#pragma once

#include "scene2d/tokens/TokenDrawings.h"

#include <QQuickPaintedItem>

class PlayerView;

/// What a token shows in lists and dialogs. Numbers and names are shown where the appearance has room for them.
struct TokenPreview
{
    Q_GADGET

public:
    TeamModel::APPEARANCE appearance = TeamModel::APPEARANCE::Name_Number;
    TeamModel::JERSEY_STYLE jerseyStyle = TeamModel::JERSEY_STYLE::PLAIN;
    Color color1;
    Color color2 = Color::White(); ///< also of number and name
    Color color3;
    std::optional<Color> bib;         ///< only the board shows it over a photo
    std::shared_ptr<Picture> picture; ///< the player's photo, or the team's own picture
    QString number;                   ///< or the letters in its place
    QString name;                     ///< as on the name tag, so with the number where that belongs there
    Vector2 numberOffset;             ///< on the team's own pictures
    bool hideNameTagBackground = false;
    std::optional<float> bodyAngle; ///< in degrees, 0 right, 90 down. Round tokens show it in place of the name tag
    Color skinColor = Color::White();

    /// As the board shows him.
    static TokenPreview Of(PlayerModel& player);
    static TokenPreview Of(const PlayerView& view); ///< with the bib that he wears on that board
    /// A player without a name of his own.
    static TokenPreview Of(TeamModel& team, bool goalkeeper = false);
    /// Number and name that stand for any.
    void SetSampleTexts();

    TokenLook Look() const;
    /// What it is drawn with. While someone keeps that, it need not be drawn for others.
    using Parts = std::vector<std::shared_ptr<void>>;
    /// The picture in the given box: the token is as large as fits, with room below for a name tag.
    Parts Draw(QPainter& painter, const QRectF& box, bool hasTagRoom) const;

    bool operator==(const TokenPreview&) const = default;
};

/// A player's token in the interface, drawn as on the board.
class PlayerPreview : public QQuickPaintedItem
{
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(TokenPreview token READ Token WRITE SetToken NOTIFY tokenChanged)
    /// Room for a name tag, though there may be none: so tokens in a list are of one size.
    Q_PROPERTY(bool hasTagRoom MEMBER m_HasTagRoom NOTIFY tokenChanged)

public:
    explicit PlayerPreview(QQuickItem* parent = nullptr);

    const TokenPreview& Token() const { return m_Token; }
    void SetToken(const TokenPreview& token);
    void paint(QPainter* painter) override;

Q_SIGNALS:
    void tokenChanged();

private:
    TokenPreview m_Token;
    TokenPreview::Parts m_Parts;
    bool m_HasTagRoom = false;
};
