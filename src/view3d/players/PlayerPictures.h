#pragma once

#include "teams/PlayerPreview.h"

class Texture;

/// What all players of a team wear.
struct PlayerKit
{
    QString model; ///< whose surface it is on
    TeamModel::JERSEY_STYLE jersey = TeamModel::JERSEY_STYLE::PLAIN;
    Color pattern;
    Color number; ///< and the pattern's second layer
    Color shirt;
    Color trim; ///< collar and hems
    Color shorts;
    Color socks;
    enum class Clothes
    {
        FOOTBALL,
        KEEPER, ///< long sleeves and gloves
        HALL,   ///< short socks and trainers
        ICE,    ///< long sleeves and trousers, gloves and skates, …
        INLINE, ///< … which may have wheels
        COACH   ///< a track suit
    };
    Clothes clothes = Clothes::FOOTBALL;
    std::optional<Color> bib;
    std::shared_ptr<Picture> badge;
    /// In place of the pattern: its left half is the shirt's front, its right half the back.
    std::shared_ptr<Picture> picture = {};

    bool operator==(const PlayerKit&) const = default;
};

/// All that is seen on a player with arms and legs, or on his shirt alone.
struct PlayerLook
{
    PlayerKit kit;
    int skinTone = 0; ///< PlayerModel::SkinTones
    int hair = 0;     ///< any number
    QString number;
    bool hasNumberInFront = true;
    QString name; ///< on the back

    bool operator==(const PlayerLook&) const = default;
};

/// For what is no person: buttons, triangles and panels show what tokens do on the board.
struct TokenPicture
{
    QString model;
    TokenPreview token;
    Color edge; ///< clear: nothing is seen but the token

    bool operator==(const TokenPicture&) const = default;
};

/// The pictures that the players in the 3D view are covered with. Whoever looks the same shares one.
namespace PlayerPictures {

std::shared_ptr<Texture> Of(const PlayerLook& look);
std::shared_ptr<Texture> Of(const TokenPicture& look);
/// What is worn now stays until the next call, so that nothing is painted again for whoever comes back.
void KeepWorn();

} // namespace PlayerPictures
