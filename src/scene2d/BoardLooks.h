#pragma once

#include "engine/Vectors.h"

#include <memory>

class AnimatedObjectView;
class BoardView;
class FieldModel;
class PlayerModel;
class PlayerView;
class TeamView;

/// How players and objects are drawn on the 2D board, as the user's sizes and the camera preset want it.
class BoardLooks
{
public:
    enum class APPLY_SCALE_TO
    {
        all = 0,
        team1 = 1,
        items = 2,
        team2 = 3
    };

    static void UpdatePlayerShowNumber();
    static void UpdatePlayerShowName();
    static void ShowPlayerNames();
    static void HidePlayerNames();
    static void UpdateObjectsScale(float oldScale, float newScale, APPLY_SCALE_TO applyTo);
    static void UpdateObjectsScaleForNewCamera(float oldScale, float newScale, Vector3 playerRotation,
                                               Vector3 objectRotation, bool isPerspective, bool isSameCamera);
    static void RotateObjects(Vector3 playerRotation, Vector3 objectRotation, Vector3 textRotation, bool rotateText);
    /// Size and direction of an object on the board, as the current camera preset has it.
    static void SuitToCamera(const AnimatedObjectView& view);
    static void RefreshPlayer2DRotationsForBoard(BoardView& board);
    static void RefreshPlayer2DRotationsForCurrentBoard();
    static void RefreshPespectiveGoals(const FieldModel& field, bool ignoreUserDefault);
    static void ShowGameObjectsFromTeamView(TeamView& team);
    static void SetPlayersPossessedBalls(TeamView& team);
    static void ResetTeamObjects(bool isHomeTeam);
    static void UpdatePlayerGameObject(const std::shared_ptr<PlayerModel>& player, bool changedName, bool changedNumber,
                                       bool changedBib, const std::shared_ptr<PlayerView>& view);
};
