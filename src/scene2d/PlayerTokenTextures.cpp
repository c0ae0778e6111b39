// The pictures that GameObjectManager puts on the tokens, and those of whole teams.

#include "board/TeamView.h"
#include "engine/MainLoop.h"
#include "engine/Text.h"
#include "engine/TextDrawing.h"
#include "scene2d/GameObjectManager.h"
#include "scene2d/PlayerGameObject.h"
#include "scene2d/tokens/NameTagRenderer.h"
#include "scene2d/tokens/TokenRenderer.h"
#include "shell/QualityDefines.h"

namespace {

/// Of name tags.
constexpr int TAG_FONT_SIZE = 48;
constexpr int LONG_NAME_FONT_SIZE = 42; ///< names that only fit in smaller letters than this are shortened
constexpr float TAG_ROOM = 0.95f * QualityDefines::PLAYER_NAME_TEXTURE_WIDTH;

// A team's own picture is read only for the CUSTOM shape. The two picture shapes fall back to the
// round token, so the preview shows jersey and colours of the field player or the goalkeeper. The
// sprite's rect takes in the whole picture.
std::shared_ptr<Sprite> PreviewOf(TeamModel& team, bool isGoalkeeper)
{
    TokenLook look;
    look.shape = TeamModel::GroupOf(team.m_Appearance);
    if (look.shape == TeamModel::APPEARANCE_GROUP::PICTURE || look.shape == TeamModel::APPEARANCE_GROUP::ROUND_PICTURE)
        look.shape = TeamModel::APPEARANCE_GROUP::ROUND; // it stands for all players
    look.jersey = isGoalkeeper ? team.m_GKJerseyStyle : team.m_JerseyStyle;
    look.color1 = isGoalkeeper ? team.m_GKColor1 : team.m_Color1;
    look.color2 = isGoalkeeper ? team.m_GKColor2 : team.m_Color2;
    look.color3 = isGoalkeeper ? team.m_GKColor3 : team.m_Color3;
    if (look.shape == TeamModel::APPEARANCE_GROUP::CUSTOM)
        look.picture =
            isGoalkeeper ? team.m_TeamCustomAppearancePlayerTextureGK() : team.m_TeamCustomAppearancePlayerTexture();

    auto sprite = std::make_shared<Sprite>();
    sprite->picture = TokenRenderer::PictureOf(look);
    sprite->rect = {0, 0, float(sprite->picture->Width()), float(sprite->picture->Height())};
    return sprite;
}

} // namespace

// The appearance decides before the player's own number: position appearances give the
// abbreviation, XO appearances a letter, and what remains gives the number without blanks at its
// ends. A player whose team is gone is treated as having appearance None.
QString GameObjectManager::NumberOn(const PlayerModel& player)
{
    const std::shared_ptr<TeamModel> team = player.m_TeamModel.lock();
    const TeamModel::APPEARANCE appearance = team ? team->m_Appearance : TeamModel::APPEARANCE::None;
    if (TeamModel::IsPositionAppearance(appearance))
        return PlayerModel::GetPositionAbbreviation(player.m_Position);
    if (TeamModel::IsXOAppearance(appearance))
        return TeamModel::IsX(appearance) ? QStringLiteral("X") : QStringLiteral("O");
    return player.m_Number.trimmed();
}

TokenRenderer::NumberTextures GameObjectManager::GetPlayerNumberTextures(const PlayerModel& player)
{
    return TokenRenderer::TexturesOf(NumberOn(player));
}

void GameObjectManager::UpdatePlayerNumberTextures(const PlayerModel& player)
{
    PlayerGameObject* token = TokenOf(player);
    if (!token)
        return;
    const std::shared_ptr<TeamModel> team = player.m_TeamModel.lock();
    const bool isGoalkeeper = PlayerGameObject::HasGoalkeeperLook(player);
    // Without a team, or where the team answers no offset for this look, the number gets offset
    // zero.
    const std::optional<Vector2> offset = team ? team->GetAppearanceNumberOffset(isGoalkeeper) : std::nullopt;
    token->UpdatePlayerNumberTexture(NumberOn(player), offset.value_or(Vector2()));
}

void GameObjectManager::UpdateTeamNumberTextures(const TeamView& team)
{
    for (const auto& player : team.m_PlayerViewList)
        UpdatePlayerNumberTextures(*player->Player());
}

// Besides answering the text, this sets displayName to the name it settles on, so a call changes
// the player. Number 10 gives "10-" before the name when both are shown, and plain "10" when the
// name is not.
QString GameObjectManager::NameTagOf(PlayerModel& player)
{
    player.displayName = player.m_Name();
    const std::shared_ptr<TeamModel> team = player.m_TeamModel.lock();
    const bool showsName = team && team->CanShowPlayerName();
    const bool showsNumber = team && team->CanShowPlayerNumberOnTag() && !player.m_Number.isEmpty();
    const QString number = showsNumber ? player.m_Number + (showsName ? QStringLiteral("-") : QString()) : QString();
    QString text = number;
    // Full, short and shortest name are tried in this order, measured in capitals and with the
    // number in front. The first that fits at size 42 ends the search. If none fits, the shortest
    // stays, and DrawNameTag has to make it smaller.
    if (showsName)
        for (const QString& name : {player.m_Name(), player.GetShortName(), player.GetShortestName()}) {
            player.displayName = name;
            text = number + Text::ToUpper(name);
            if (TextDrawing::Width(text, TextDrawing::Font(LONG_NAME_FONT_SIZE, true)) <= TAG_ROOM)
                break;
        }
    return text;
}

std::shared_ptr<Picture> GameObjectManager::DrawNameTag(const QString& text)
{
    constexpr int SMALLEST_FONT_SIZE = 20;
    constexpr float SMALL_LETTERS_ROOM = 0.98f * QualityDefines::PLAYER_NAME_TEXTURE_WIDTH;
    int fontSize = TAG_FONT_SIZE;
    // Takes fontSize by reference, so the loops below measure at the size they have just set.
    const auto isWider = [&](float room) { return TextDrawing::Width(text, TextDrawing::Font(fontSize, true)) > room; };
    // What capitals have above or below them, as in "NUÑEZ" and "GONÇALVES", has to keep off the tag's border, too.
    const auto isHigher = [&] {
        return TextDrawing::Ink(text, TextDrawing::Font(fontSize, true)).height() > NameTagRenderer::ROOM;
    };
    // Text within 95% of the width keeps size 48. Wider text drops at least one step and then has
    // 98% to fill, so text that takes 96% at 48 ends at 46 as far as its width goes.
    if (isWider(TAG_ROOM))
        do
            fontSize -= 2;
        while (fontSize > SMALLEST_FONT_SIZE && isWider(SMALL_LETTERS_ROOM));
    // Height comes after width because smaller letters also get narrower, so the width reached
    // above still holds. At size 20 both loops give up; text that is still too wide there is left
    // to Shortened.
    while (fontSize > SMALLEST_FONT_SIZE && isHigher())
        fontSize -= 2;
    const QFont font = TextDrawing::Font(fontSize, true);
    return TextDrawing::DrawMark(
        TextDrawing::Shortened(text, font, SMALL_LETTERS_ROOM), font, Color::White(),
        {QualityDefines::PLAYER_NAME_TEXTURE_WIDTH, QualityDefines::PLAYER_NAME_TEXTURE_HEIGHT});
}

std::shared_ptr<PictureTexture> GameObjectManager::GetPlayerNameTexture(PlayerModel& player)
{
    const QString text = NameTagOf(player);
    const std::shared_ptr<TeamModel> team = player.m_TeamModel.lock();
    // Null is answered only if the team shows no names and there is no number either. Where names
    // are shown, an empty name still gets a texture, a blank one.
    if (text.isEmpty() && !(team && team->CanShowPlayerName()))
        return nullptr;
    auto texture = std::make_shared<PictureTexture>(DrawNameTag(text));
    texture->Anisotropy = QualityDefines::playerNumAniso;
    return texture;
}

void GameObjectManager::UpdatePlayerNameTexture(PlayerModel& player)
{
    // Without a token nothing is drawn, and displayName stays as it was, since NameTagOf is not
    // reached. A null texture is handed on to the token as well.
    if (PlayerGameObject* token = TokenOf(player))
        token->UpdatePlayerNameTexture(GetPlayerNameTexture(player));
}

void GameObjectManager::UpdateTeamPreviewSprite(TeamModel& team)
{
    // The callback may run later, so it holds the team weakly and does nothing if the team is gone
    // by then. It reads colours and jersey when it runs, not when it is requested. The team has to
    // be owned by a shared_ptr, or the lock gives null.
    MainLoop::AfterFirstPicture([shared = team.weak_from_this()] {
        const std::shared_ptr<TeamModel> team = shared.lock();
        if (!team)
            return;
        team->m_TeamPreviewSprite = PreviewOf(*team, false);
        team->m_GoalkeeperPreviewSprite = PreviewOf(*team, true);
    });
}
