#pragma once

#include "board/ObjectView.h"
#include "engine/Color.h"
#include "engine/SceneObject.h"
#include "scene2d/tokens/TokenRenderer.h"

#include <functional>
#include <map>
#include <memory>
#include <vector>

class AnimatedObjectView;
class ItemView;
class PlayerGameObject;
class PlayerModel;
class PlayerView;
class TeamModel;
class TeamView;
class TextView;

/// Knows which scene object shows which board object, and makes them: one token for each player, shared by all boards,
/// one object for each item and text. Sizes, hides and shows them, and keeps the tokens in their team's looks.
class GameObjectManager
{
public:
    static constexpr float PLAYER_HIDDEN_Z = ObjectView::HIDDEN_Z; ///< where objects wait that are not on the field

    /// Path of a kind's template: "Models/conePrefab".
    static QString TemplateOf(ObjectModel::OBJECT_TYPE type);
    /// The parent of all board objects.
    static SceneObject* ObjectsParent();

    // ---- Players
    inline static std::vector<Handle<SceneObject>> m_Team1GameObjects; ///< in the order of the team's players
    inline static std::vector<Handle<SceneObject>> m_Team2GameObjects;
    static void CreateGameObjectsFromTeamModels(TeamModel& team1, TeamModel& team2)
    {
        ResetGameObjectsFromTeamModels(team1, team2);
    }
    /// For the teams of a newly set project. Tokens that are there are used again, place by place.
    static void ResetGameObjectsFromTeamModels(TeamModel& team1, TeamModel& team2);
    /// The player's token, made when there is none.
    static SceneObject* CreateGameObjectForNewPlayerModel(const std::shared_ptr<PlayerModel>& player);
    static void RemoveGameObjectOfPlayerModel(const ObjectModel* player);

    // ---- Items and texts, made out of sight. Their views destroy them.
    inline static std::vector<Handle<SceneObject>> m_ItemsGameObjects; ///< in order of creation, destroyed ones too
    inline static std::vector<Handle<SceneObject>> m_TextGameObjects;
    static SceneObject* AddItemGameObject(ItemView& item); ///< none for an unknown kind
    static SceneObject* AddTextGameObject(TextView& text);

    // ---- Look-ups
    static SceneObject* GetGameObjectFromPlayerModel(const ObjectModel* model);
    /// The view that the model's object shows now.
    static std::shared_ptr<AnimatedObjectView> GetAssociatedObjectView(const ObjectModel* model);

    // ---- Visibility and size
    /// An object is visible when its collider is enabled. Showing also picks the flat or the tilted look.
    static bool IsGameObjectVisible(const SceneObject* object);
    static void ShowGameObject(SceneObject* object, bool show, bool forceUpdateVisibility);
    /// Items have a flat look and, where it matters, one for tilted cameras. Tokens fit themselves to the camera.
    static void ShowLookFor(bool perspective, const SceneObject* object);
    static void ShowPlayerName(const PlayerView& player);
    static void HidePlayerName(const PlayerView& player);
    static void UpdateObjectScale(SceneObject* object, float factor);
    /// By the user's size for players or items.
    static void UpdateObjectScale(SceneObject* object, bool isItemView, bool isTeam2Player);

    // ---- Looks of the tokens
    /// White on dark colours, black on bright ones.
    static Color GetOutterColor(Color color2);
    static Color GetOutterColor(const TeamModel& team);
    static void ResetPlayerVisuals(PlayerModel& player);
    static void ResetTeamVisuals(TeamView& team);
    static void UpdateTeamVisuals(TeamView& team, bool changedJersey, bool changedColors, bool changedAppearance,
                                  bool changedNameTagBGVisibility, bool changedGKApp, bool forceAppearanceRefresh);
    static void UpdateTeamColorsAndJersey(TeamView& team);
    static void UpdateTeamAppearance(TeamView& team);
    static void UpdatePlayerJerseyAndColors(const PlayerModel& player);
    static void UpdatePlayerAppearance(PlayerModel& player, bool mayChangeNameNumber, bool forceAppearanceRefresh);
    static void SetupNumberNamePlayerGameObject(const PlayerModel& player);
    /// Without a view: as the board on show has it.
    static void UpdatePlayerBib(const PlayerModel& player, const PlayerView* view);
    static void UpdatePlayerTextures(PlayerModel& player, bool changedName, bool changedNumber, bool changedBib,
                                     const PlayerView* view);
    static void RefreshPlayerNameTagsAlwaysOnTop(bool onTop);
    static void UpdateBallPossessionToUserSetting();

    // ---- Pictures on the tokens: numbers, names, and what the team screens show of a team
    /// What stands on the token: the number, or the letters in its place.
    static QString NumberOn(const PlayerModel& player);
    /// What stands below it, as short as need be. Nothing where the team shows neither name nor number there.
    static QString NameTagOf(PlayerModel& player);
    static std::shared_ptr<Picture> DrawNameTag(const QString& text); ///< in white
    /// None for players without one.
    static TokenRenderer::NumberTextures GetPlayerNumberTextures(const PlayerModel& player);
    static void UpdatePlayerNumberTextures(const PlayerModel& player);
    static void UpdateTeamNumberTextures(const TeamView& team);
    /// White letters as the team's name tags have them. None where they show nothing.
    static std::shared_ptr<PictureTexture> GetPlayerNameTexture(PlayerModel& player);
    static void UpdatePlayerNameTexture(PlayerModel& player);
    static void UpdateTeamPreviewSprite(TeamModel& team);

private:
    static PlayerGameObject* TokenOf(const ObjectModel& player);
    /// From a template, out of sight.
    static SceneObject* Instantiate(const QString& path);
    static SceneObject* InstantiatePlayerObject(PlayerModel& player, bool isHomeTeam);
    static void ResetGameObjectsFromTeamModel(TeamModel& team, bool isHomeTeam);
    static void RefreshTeamLook(TeamModel& team);
    static void ForEachToken(const std::function<void(PlayerGameObject&)>& action);

    inline static std::map<const ObjectModel*, Handle<SceneObject>> m_ObjectModelToObject;
};
