#pragma once

#include "board/TeamModel.h"
#include "board/View3DStadium.h"
#include "engine/Collider.h"
#include "engine/Component.h"

#include <QSize>
#include <QUuid>

#include <array>
#include <map>
#include <vector>

class AnimatedBoard3DManager;
class AnimatedObjectView;
class BoardView;
struct BoardView3DCameraInfo;
class Camera;
class ConnectorViewer;
class GodfingerViewer;
class ItemView;
class NameTags;
class ObjectView;
class PlayerOverview;
class PlayerView;
class TBOrbit;
class TextView;
class View3D;

/// The current board in 3D: players, items and texts on the field of a stadium, seen by cameras that the coach leads.
/// It stands on the scene object "3dViewContainer", which is hidden while the board is shown in 2D. Nothing of it is
/// made before the view first opens; the players and items are built anew with each visit.
class Board3DManager : public Component
{
public:
    static Board3DManager* instance(); ///< none before the view first opens
    static bool IsShown();             ///< the 3D view takes the board's place

    // ---- Coming and going
    static void Open();          ///< shows the container, making it if need be
    static void Close();         ///< hides it
    void Startup(bool refresh);  ///< builds the scene of the current board; a refresh leaves the camera where it is
    static void LetGoOfObject(); ///< that a finger drags
    void Cleanup(bool exit);     ///< takes it down; the camera's place goes into the board
    void UpdatePlayerModels();   ///< builds it again in place, after another choice of models

    // ---- What stands in the scene
    struct Entry
    {
        Handle<SceneObject> object;
        std::shared_ptr<AnimatedObjectView> view; ///< of a player, an item or a text
    };
    const std::vector<Entry>& view3DItems() const { return m_Entries; } ///< in the order in which they were built
    SceneObject* GetGameObjectFromObjectView(const ObjectView* view) const;
    void ShowEffects(); ///< the board's lines and highlights; its zones are there by themselves
    inline static std::map<QUuid, Handle<SceneObject>> playerHash; ///< by the player model's id
    inline static std::map<QUuid, Handle<SceneObject>> ballsHash;  ///< by the ball model's id
    /// What the player's body is: his own model where the team has grown-ups or children, else the team's.
    static TeamModel::PLAYER_3D_MODEL EffectiveModel(const PlayerView& player);
    /// For coaches, who are dressed like nobody's team: the model, and the scale of its template.
    static TeamModel::PLAYER_3D_MODEL GetCoachModel(TeamModel::PLAYER_3D_MODEL teamModel, Vector3& defaultScale);

    // ---- Places. On a full pitch one unit is one metre; y is up, the middle of the field is the origin.
    inline static Handle<BoxCollider> fieldCollider;
    inline static float fieldHeight = 0.0f; ///< its top
    /// Where the board shows it. Tokens float before the board, balls farther than others, so they lie a little farther
    /// out than they are stored.
    static Vector3 Convert2DPoint(Vector3 point2d, bool isPlayer, bool isBall);
    static Vector3 Convert3DPointTo2D(Vector3 point3d, bool isPlayer, bool isBall);

    /// How far a hand has raised it. Whoever has still the height of his kind was never raised, and stands on the
    /// ground.
    static float RaisedHeight(const ObjectView& view);

    // ---- Sizes
    static float GetCurrentPitchScaleMultiplier(); ///< small fields make everyone on them larger, or smaller
    static Vector3 GetDefaulModelScale(TeamModel::PLAYER_3D_MODEL model, float newScale);
    void SetObjectsScale(float newScale, bool excludeGoals, bool refreshBallPaths);
    void FloorObject(SceneObject* object); ///< its lowest point lies on the field

    // ---- Cameras
    inline static Handle<SceneObject> camerasParent; ///< one child for each cell of the camera pop-up, and more
    static SceneObject* CurrentCameraGameObject();
    static TBOrbit* GetCurrentTBOrbit();
    static void Set3dNavigationEnabled(bool enabled); ///< whether fingers and mouse lead the camera
    void SetCameraFromBoardView(const BoardView& board);
    void SaveCameraOnBoardView(BoardView& board); ///< the view that the coach leads, also while he has another one
    /// What exports of the view show, drawn one over the other into the same picture.
    static std::vector<Camera*> PictureCameras();
    /// Exports have the window's shape; in eight-bit mode, that view's own size.
    static QSize PictureSize(int height);

    // ---- Eight-bit mode: the same board as a game of the eighties. It ends with the visit.
    inline static bool inEightBitMode = false;
    static bool OffersEightBitMode(); ///< for moves of soccer and futsal, by players with legs
    void SetEightBitMode(bool active);
    /// Shows the whole field from one of CameraPopUpController's positions.
    static void SetEightBitCamera(int position);
    static Camera* GetEightBitModeCamera(); ///< none before it is needed

    // ---- Looks
    SceneObject* Ground() const { return m_Ground; }           ///< places below it are those of the 2D board
    View3D* view3D() const { return m_View3D; }                ///< stadium and ground
    static std::vector<Color> ColorsOf(const TeamModel& team); ///< three, as worn in 3D
    void SetTeamTexture(const std::vector<Color>& colors, TeamModel::JERSEY_STYLE style, const TeamModel& team);
    void RefreshColors(); ///< of both teams, with the names and numbers that are wanted
    void RefreshPitchColors();
    void SetupFog();
    void RefreshStandsVisibilty();
    void SetStadiumColors(Color color1, Color color2, Color color3, bool rainbow);
    void ResetStadiumColors();
    static std::array<Color, 3> DefaultStadiumColors();
    void RefreshCustomStands();
    View3DStadium::STADIUM_MODEL GetCurrentStadium() const;
    Task ChangeStadium(View3DStadium::STADIUM_MODEL stadium);

    // ---- Name tags
    float nameSizeMultiplier = 1.0f;
    static bool IsPlayerNamesActive();
    static bool ShallShowNumberTag(bool team1);
    static bool Player3DModelHasVisibleNumber(TeamModel::PLAYER_3D_MODEL model);

    // ---- The selection
    void ClearSelectionTap();
    void UpdateEyeCameraButton(bool targetSelected);
    void OnEyeCameraPressed();

protected:
    void OnEnabled() override { Startup(false); }
    void OnLateFrame() override;
    void OnDisabled() override;

private:
    /// One for each direction that the camera pop-up offers.
    static void BuildCameras(SceneObject* parent, SceneObject* target);
    BoardView3DCameraInfo FirstView(const TBOrbit& orbit) const; ///< of a board that was never seen in 3D
    std::vector<Vector3> PlacesToShow() const;                   ///< there
    Camera* PictureCamera();
    void SwitchToEightBitCamera(bool active);
    TBOrbit* OwnOrbit() const;
    void Instantiate3DView();
    void Create3dPlayers(const std::vector<std::shared_ptr<PlayerView>>& players);
    void Create3dObjects(const std::vector<std::shared_ptr<ItemView>>& items);
    void Create3dTextObjects(const std::vector<std::shared_ptr<TextView>>& texts);
    SceneObject* CreateCoach(const ItemView& coach);
    /// Puts it where the board has it.
    void Add(SceneObject* object, const std::shared_ptr<AnimatedObjectView>& view);
    static void ShowPicture(const SceneObject& object, ItemView& item);
    void RefreshStadiumColors(); ///< the user's, or the default ones
    void LayBoardOnGround();
    static Vector3 ScaleOf(const AnimatedObjectView& view, float newScale, bool excludeGoals);

    bool m_IsBuilt = false;
    std::vector<Entry> m_Entries;
    // They stand from the first visit on.
    Handle<SceneObject> m_Ground;
    Handle<SceneObject> m_PlayersContainer;
    Handle<SceneObject> m_ItemsContainer;
    View3D* m_View3D = nullptr;
    AnimatedBoard3DManager* m_Animation = nullptr;
    ConnectorViewer* m_ConnectorViewer = nullptr;
    GodfingerViewer* m_GodfingerViewer = nullptr;
    NameTags* m_NameTags = nullptr;
    PlayerOverview* m_Overview = nullptr;
    Handle<Camera> m_PictureCamera;
    Handle<SceneObject> m_LastCamera; ///< from before eight-bit mode
};
