#pragma once

#include "board/ObjectModel.h"
#include "engine/SceneObject.h"

#include <map>
#include <memory>
#include <vector>

class AnimatedObjectView;
class ItemView;
class PlayerModel;
class PlayerView;
class TeamModel;
class TeamView;
class TextView;

/// Knows which scene object shows which board object, and makes them: one for each player, shared by all boards, one
/// for each item and text.
class GameObjectManager
{
public:
    static constexpr float PLAYER_HIDDEN_Z = 100.0f; ///< where objects wait that are not on the field

    /// Path of a kind's template: "Models/conePrefab".
    static QString TemplateOf(ObjectModel::OBJECT_TYPE type);
    /// The parent of all board objects.
    static SceneObject* ObjectsParent();

    // ---- Players
    static void CreateGameObjectsFromTeamModels(const TeamModel& team1, const TeamModel& team2);
    /// For the teams of a newly set project: objects are used again, place by place.
    static void ResetGameObjectsFromTeamModels(const TeamModel& team1, const TeamModel& team2);
    /// The player's object, made when there is none.
    static SceneObject* CreateGameObjectForNewPlayerModel(const std::shared_ptr<PlayerModel>& player);
    static void RemoveGameObjectOfPlayerModel(const ObjectModel* player);

    // ---- Items and texts, made out of sight
    static SceneObject* AddItemGameObject(ItemView& item);
    static SceneObject* AddTextGameObject(TextView& text);

    // ---- Look-ups
    static SceneObject* GetGameObjectFromPlayerModel(const ObjectModel* model);
    /// The view that the model's object shows now.
    static std::shared_ptr<AnimatedObjectView> GetAssociatedObjectView(const ObjectModel* model);

    // ---- Visibility and size
    static void ShowGameObject(SceneObject* object, bool show, bool forceUpdateVisibility);
    static bool IsGameObjectVisible(const SceneObject* object);
    static void UpdateObjectScale(SceneObject* object, float factor);
    /// By the user's size for players or items.
    static void UpdateObjectScale(SceneObject* object, bool isItemView, bool isTeam2Player);

    // ---- Looks
    static void SetupNumberNamePlayerGameObject(const PlayerModel& player);
    static void UpdateTeamVisuals(TeamView& team, bool changedJersey, bool changedColors, bool changedAppearance,
                                  bool changedNameTagBGVisibility, bool changedGKApp, bool forceAppearanceRefresh);

private:
    inline static std::vector<Handle<SceneObject>> m_Team1GameObjects; ///< in the order of the team's players
    inline static std::vector<Handle<SceneObject>> m_Team2GameObjects;
    inline static std::map<const ObjectModel*, Handle<SceneObject>> m_ObjectModelToObject;
};
