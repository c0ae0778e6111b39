#pragma once

#include "board/EditingMode.h"
#include "board/FieldArea.h"
#include "board/OpenProject.h"
#include "engine/Handle.h"
#include "engine/Task.h"
#include "shell/Sports.h"

#include <QString>

#include <functional>
#include <map>
#include <memory>
#include <vector>

class AnimatedBoardView;
class AnimatedObjectView;
class BoardView;
class BoxCollider;
class Camera;
class CameraNavigation;
class Collider;
class FieldModel;
class FieldVisualGameObject;
class FormationModel;
class ObjectView;
class Picture;
class PlayerModel;
class PlayerView;
class QUuid;
class RenderTarget;
class SceneObject;
class SelectableObjectBehaviour;
class Taxonomies;
class TaxonomyManager;
class TeamModel;
class TeamView;

/// What can be done with the open project and the board on show. Everything is static and lives from start-up to the
/// end of the program. Whoever needs only the sport, the field, the project's data or the editing mode includes that
/// alone.
class BoardManager : public Sports, public FieldArea, public OpenProject, public EditingMode
{
public:
    enum class APPLY_SCALE_TO
    {
        all = 0,
        team1 = 1,
        items = 2,
        team2 = 3
    };

    /// Fills the static state and makes the first project. Once, when the field objects exist.
    BoardManager();
    /// Lets go of the project, before scene and graphics card go.
    static void Release();

    inline static std::shared_ptr<TaxonomyManager> m_TaxonomyManager;

    // ---- The project as a whole. Each goes on over some frames, and says what has failed.
    using BoardManagerFileOpened = std::function<void(bool success)>;
    using ProjectSavedCallback = std::function<void(bool success)>;
    static void NewBoardFile();
    /// An id of -1 and an empty bundle leave those that the file has.
    static void OpenBoardFile(const QString& path, bool deleteIfFailed, int lumoId, const QString& lumoBundleId,
                              BoardManagerFileOpened callback);
    /// Of a copy that was put aside: it counts as edited and has no path. The callback hears whether all of it was
    /// read.
    static void OpenBoardAndSelect(const QString& path, bool animation, int boardIndex, bool silent,
                                   BoardManagerFileOpened callback);
    static void SaveBoardFile(ProjectSavedCallback callback);
    static void SaveAsBoardFile(const QString& filename, bool setAsCurrentBoardFile,
                                ProjectSavedCallback callback = {});
    static void ShowFileInTitle();
    /// For what else needs the project to itself over some frames.
    static void StartProjectTask(Task task);
    static bool IsProjectBusy() { return m_ProjectTask.IsRunning(); } ///< with one of these

    // ---- Editing mode
    static bool ChangeMode(BOARDMANAGER_STATE newMode) { return SetMode({newMode, false}); }
    /// When a drag, a pop-up or a dialog begins, and back to the mode from before when it ends.
    static bool ChangeModeMeanwhile(BOARDMANAGER_STATE newMode) { return SetMode({newMode, true}); }
    static void DialogShown(bool opened);

    // ---- Activity indicator: stays until the last of several overlapping tasks hides it
    static void ShowActivity(bool show);
    static void ShowActivity(bool show, const QString& label, bool ignore3DGestures = false);
    static bool ShowingActivity() { return act_visible; }
    static void ForceHideActivity();
    static void RefreshActivity();
    static void UpdateActivityLabel(const QString& label);
    inline static int act_refcount = 0;

    inline static Bounds m_LastColliderBounds; ///< of the field when the 3D view was opened
    static Collider* Field2DCollider();

    // ---- Scene
    inline static Handle<FieldVisualGameObject> m_FieldManagerGameObject;
    static Camera* mainCamera();

    // ---- Board lists
    static void CreateEmptyInitialProject();
    static int AddBoardView(std::shared_ptr<BoardView> board);
    static int AddAnimationBoardView(std::shared_ptr<BoardView> board);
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
    static bool IsCurrentBoardAnimated();
    static std::shared_ptr<AnimatedBoardView> GetCurrentBoardAsAnimated(); ///< none for a static board
    static bool SelectBoard(int index);                                    ///< 0 adds a fresh board and shows that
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
    /// Exchanges the places of two players of one team.
    static void ReplacePlayers(const std::vector<std::shared_ptr<PlayerModel>>& players, bool allBoards,
                               bool isHomeTeam);
    static void FastMode_AddPlayer(float x, float y);
    static void TextMode_AddText(float x, float y);
    static void AddText(const QString& text);
    static void ApplyTeamToBoard(const BoardView& source, bool team1);
    /// Who gets no place in it leaves the field.
    static void ApplyFormationToTeam(const FormationModel& formation, bool isHomeTeam);
    static void ApplyInkToBoard(const BoardView& source);
    static Taxonomies GetProjectAggregatedTaxonomiesList();

    // ---- How players and objects are drawn
    static void UpdatePlayerShowNumber();
    static void UpdatePlayerShowName();
    static void ShowPlayerNames();
    static void HidePlayerNames();
    static void UpdateObjectsScale(float oldScale, float newScale, APPLY_SCALE_TO applyTo);
    static void UpdateObjectsScaleForNewCamera(float oldScale, float newScale, Vector3 playerRotation,
                                               Vector3 objectRotation, bool isPerspective);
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

    // ---- Camera presets
    inline static Handle<Camera> override2DFaceCamera; ///< faced instead of the main one, for portrait exports
    inline static std::shared_ptr<CameraNavigation> m_CameraNavigation;
    static void ChangeCamera(int cameraIndex, bool perspective, bool reverse);
    static void NextCamera();
    /// Widens the view where the window is too narrow for the field.
    static void FitCameraToWindow();
    static int ValidateCameraIndex(int index);
    static bool IsCurrentCameraForPhotoThumb();

    // ---- Dragging
    inline static Handle<SceneObject> m_DraggingObject;
    inline static Handle<SelectableObjectBehaviour> m_DraggingSelectableObjectReference;
    inline static std::shared_ptr<ObjectView> m_DraggingObjectView;
    inline static Vector2 m_DraggingObjectInitialDeltaFromCenter;
    inline static Vector3 m_MultipleObjectsTotalDrag;
    inline static bool m_DraggingObjectOnUI = false; ///< pulled out of the interface and drawn above it
    inline static BOARDMANAGER_STATE m_DraggingStateBefore = BOARDMANAGER_STATE::MOVE_MODE;
    static void DragObject(SceneObject* object, float x, float y, float z, bool fromUI);
    static Vector3 MoveObject(float x, float y); ///< how far the object moved
    static Vector3 DesiredDeltaToApplyToMovingObject(float x, float y);
    static bool DraggingOverCollider(BoxCollider& collider);
    static void DefaultFinishDrag();
    static void DropPlayer(float x, float y, bool inField, std::shared_ptr<AnimatedObjectView> overrideView = {});

    // ---- Thumbnails and board pictures
    static constexpr int THUMB_WIDTH = 256;
    static constexpr int THUMB_HEIGHT = 160;
    static constexpr int BOARD_IMAGE_WIDTH = 512;
    static constexpr int BOARD_IMAGE_HEIGHT = 320;
    inline static std::shared_ptr<RenderTarget> m_ThumbnailRenderTexture;
    inline static bool holdThumb = false; ///< while all thumbnails are made, no project may be opened
    /// At once, also for a board that is not on show.
    static void GenerateThumbnail(const std::shared_ptr<BoardView>& board);
    /// Of the boards that have none or may have changed since, one a frame, while nobody touches the board.
    static void MakeMissingThumbnails();
    /// After a change that all boards show: of the one on show at once, of the others in the same way.
    static void RenewThumbnails();
    /// For developers: a picture named after the board, in the working folder.
    static void SaveThumbToFile(const std::shared_ptr<BoardView>& board, const QString& suffix);
    /// Of all boards, templates included, one a frame; then the given one is put on show.
    static void GenerateAllThumbnailsAndSelectBoard(const std::shared_ptr<BoardView>& board);
    /// At once. Whoever draws many boards should do so on one target: that costs more to make than a board to draw.
    static std::shared_ptr<Picture> DrawBoardImage(const std::shared_ptr<BoardView>& board,
                                                   const std::shared_ptr<RenderTarget>& target,
                                                   bool returnToOriginalBoard = true);
    /// -1 for width or height: the default size. Unless it is to return, the board stays in the scene.
    static Task GenerateBoardImage(std::shared_ptr<BoardView> board, int width, int height,
                                   std::function<void(std::shared_ptr<Picture>)> callback, bool returnToOriginalBoard);

private:
    static Task NewProject();
    static Task OpenProjectFile(QString path, bool deleteIfFailed, int lumoId, QString lumoBundleId,
                                BoardManagerFileOpened callback);
    static Task OpenProjectAndSelect(QString path, bool animation, int boardIndex, bool silent,
                                     BoardManagerFileOpened callback);
    static Task SaveProject(QString path, bool setAsCurrentBoardFile, ProjectSavedCallback callback);
    inline static TaskHandle m_ProjectTask;
    inline static TaskHandle m_ThumbnailTask;
    static bool SetMode(const BoardManagerModeChangedArgs& change);
    static Task GenerateAllThumbnails(std::shared_ptr<BoardView> boardToSelect);
    static void TakeFieldArea();
    static std::shared_ptr<TeamModel> MakeInitialTeam(bool first);
    static void CountActivity(bool show, const QString& label, bool ignore3DGestures);

    inline static Subscription m_ObjectScales; ///< what the user changes them to
    inline static bool act_visible = false;
    inline static QString lastText;
};
