#pragma once

#include "board/TeamModel.h"
#include "engine/Picture.h"

/// What a player's token looks like, but for number and name. All players of a team with the same look share a picture.
struct TokenLook
{
    TeamModel::APPEARANCE_GROUP shape = TeamModel::APPEARANCE_GROUP::ROUND;
    TeamModel::JERSEY_STYLE jersey = TeamModel::JERSEY_STYLE::PLAIN;
    Color color1;
    Color color2;
    Color color3;
    std::optional<Color> bib;
    std::shared_ptr<Picture> picture; ///< the player's photo, or the team's own picture

    bool operator==(const TokenLook&) const = default;
};

/// Draws the tokens of players, in every shape and jersey. Places are in units of the token, y up, from its foot.
namespace TokenDrawings {

/// What the shape covers. Pictures have a margin round it, for shadow and light.
Rect AreaOf(TeamModel::APPEARANCE_GROUP shape);
Rect WithMargin(const Rect& area);
/// The square for the number's picture. The offset is the user's, on pictures of their own.
Rect NumberAreaOf(TeamModel::APPEARANCE_GROUP shape, Vector2 offset);
/// Stands upright in tilted cameras, while the others lie on the field.
bool IsUpright(TeamModel::APPEARANCE_GROUP shape);
/// Height of the point about which the shape rises, from the player's place.
float FootOf(TeamModel::APPEARANCE_GROUP shape);

std::shared_ptr<Picture> Draw(const TokenLook& look);
/// A white ring of light round the shape.
std::shared_ptr<Picture> DrawLight(TeamModel::APPEARANCE_GROUP shape);
/// For players without a photo.
const std::shared_ptr<Picture>& PhotoPlaceHolder();

/// The pointer that shows where the body points, from the token's middle to the right: jersey and face of someone seen
/// from above, with an edge for every field.
struct MarkerPart
{
    float from;
    float to;
    float halfHeight;
    Color color;
};
std::array<MarkerPart, 4> Marker(Color jersey, Color skin);

/// A white text or shape in another colour.
QImage Tinted(const Picture& white, Color color);
QImage Tinted(QImage white, Color color);
/// White wherever the text's inside is at most so many pixels away, in either direction.
std::shared_ptr<Picture> OutlineOf(const Picture& text, int reach);

} // namespace TokenDrawings
