// The pictures that GameObjectManager puts on the tokens.

#include "board/TeamModel.h"
#include "engine/TextDrawing.h"
#include "scene2d/GameObjectManager.h"
#include "scene2d/PlayerGameObject.h"

namespace {

constexpr int NUMBER_SIZE = 128;
constexpr int NUMBER_FONT_SIZE = 66;

/// Players with the same number share its picture.
std::shared_ptr<Texture> NumberTexture(const QString& number)
{
    static std::map<QString, std::weak_ptr<Texture>> known;
    std::shared_ptr<Texture> texture = known[number].lock();
    if (!texture) {
        const QFont font = TextDrawing::Font(NUMBER_FONT_SIZE, true);
        texture = std::make_shared<PictureTexture>(
            TextDrawing::DrawCentered(number, font, Color::White(), NUMBER_SIZE, NUMBER_SIZE));
        known[number] = texture;
    }
    return texture;
}

} // namespace

void GameObjectManager::UpdatePlayerNumberTextures(const PlayerModel& player)
{
    if (PlayerGameObject* token = TokenOf(player))
        token->UpdatePlayerNumberTexture(NumberTexture(player.m_Number), nullptr, {});
}

void GameObjectManager::UpdatePlayerNameTexture(PlayerModel& player)
{
    player.displayName = player.m_Name();
}

void GameObjectManager::UpdateTeamPreviewSprite(TeamModel& team)
{
    team.ResetTeamPreviewSprite();
}
