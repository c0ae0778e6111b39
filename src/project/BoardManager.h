#pragma once

#include "engine/Event.h"
#include "engine/Geometry.h"
#include "engine/Handle.h"

#include <QString>

#include <memory>
#include <vector>

class BoardView;
class Collider;
class FieldVisualGameObject;
class FormationModel;
class PlayerModel;
class TaxonomyManager;
class TeamModel;

/// What can be done with the open project and the board on show. Everything is static and lives from start-up to the
/// end of the program. What the project holds and which board is on show, OpenProject knows.
class BoardManager
{
public:
    /// Fills the static state and makes the first project. Once, when the field objects exist.
    BoardManager();
    /// Lets go of the project, before scene and graphics card go.
    static void Release();

    inline static std::shared_ptr<TaxonomyManager> m_TaxonomyManager;

    inline static Bounds m_LastColliderBounds; ///< of the field when the 3D view was opened
    static Collider* Field2DCollider();

    // ---- Scene
    inline static Handle<FieldVisualGameObject> m_FieldManagerGameObject;

    // ---- Board lists
    static void CreateEmptyInitialProject();
    static int AddBoardView(std::shared_ptr<BoardView> board);
    static int AddAnimationBoardView(std::shared_ptr<BoardView> board);
    static int AddBlankBoard(); ///< in the colors that the user wants for new ones
    static std::shared_ptr<BoardView> CreateBoardViewFromBoardView(const BoardView& source, bool copyTeam1,
                                                                   bool copyTeam2, bool copyItems, bool copyInk,
                                                                   bool copyText, bool generateName);
    static QString GetBoardCopyName(const BoardView& board, const std::vector<std::shared_ptr<BoardView>>& list);
    static std::shared_ptr<BoardView> MirroredBoardView(std::shared_ptr<BoardView> board, bool mirrorVertically,
                                                        bool createCopy);
    static void DuplicateBoardAndSelect(const std::shared_ptr<BoardView>& board);
    static void MirrorBoardAndSelect(const std::shared_ptr<BoardView>& board, bool duplicate);
    static void SwapBoardViews(int fromIndex, int toIndex, bool isAnimated);
    static void MoveBoardView(int fromIndex, int toIndex, bool isAnimated);
    static void DeleteBoard(std::shared_ptr<BoardView> board);
    static void DeleteAnimationBoard(std::shared_ptr<BoardView> board);

    // ---- Which board is on show
    static bool SelectBoard(int index); ///< 0 adds a fresh board and shows that
    static bool SelectBoard(const std::shared_ptr<BoardView>& board);
    static bool SelectAnimationBoard(int index, int frame = 0); ///< always false
    static bool SelectAnimationBoard(const std::shared_ptr<BoardView>& board, int frame = 0);
    static void RefreshCurrentBoard();
    static void SelectBoardUpdateGameObjects(const std::shared_ptr<BoardView>& previous);
    static void HideGameObjects(const std::shared_ptr<BoardView>& board);
    static void ShowGameObjects(const std::shared_ptr<BoardView>& board);
    static void UpdateEffects(); ///< someone has set other lines or highlights: in whichever view is on show
    static void UpdateConnectors();
    static void UpdateFinger();

    // ---- Players across boards
    static void AddNewPlayerModelToProject(std::shared_ptr<PlayerModel> player, TeamModel& team, bool firstTeam);
    static void RemovePlayerFromAllBoards(std::shared_ptr<PlayerModel> player, bool firstTeam);
    static bool IsOnAnyField(const PlayerModel& player, bool firstTeam);
    /// Exchanges the places of two players of one team. What happened to them in the match goes with them.
    static void ReplacePlayers(const std::vector<std::shared_ptr<PlayerModel>>& players, bool allBoards,
                               bool isHomeTeam);
    static void FastMode_AddPlayer(float x, float y);
    static void TextMode_AddText(float x, float y);
    static void AddText(const QString& text);
    static void ApplyTeamToBoard(const BoardView& source, bool team1);
    /// Who gets no place in it leaves the field.
    static void ApplyFormationToTeam(const FormationModel& formation, bool isHomeTeam);
    static void ApplyInkToBoard(const BoardView& source);

private:
    static void TakeFieldArea();
    inline static Subscription m_ObjectScales; ///< what the user changes them to
};
