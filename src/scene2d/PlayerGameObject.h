#pragma once

#include "board/TeamModel.h"
#include "engine/Renderer.h"
#include "scene2d/ObjectGameObject.h"

class BallGameObject;
class CameraFacing;
class NameTagAppearanceSetup;
class Player2DAppearanceSetup;

/// The token of a player. There is one for each player of the project; every board that is shown binds it to its own
/// view of the player. Carries the shapes that a token can have and shows the one that the team wears, and the ball
/// that the player holds.
class PlayerGameObject : public ObjectGameObject
{
public:
    static constexpr Vector3 COLLIDER_ROUND_SIZE{1.116528f, 1.116397f, 0.0f};
    static constexpr Vector3 COLLIDER_ROUND_CENTER{0.002f, 0.0f, -0.1f};
    static constexpr Vector3 COLLIDER_PICTURE_SIZE{1.91f, 2.474093f, 0.0f}; ///< also of shirts
    static constexpr Vector3 COLLIDER_PICTURE_CENTER{0.0f, 0.2375f, -0.1f};
    static constexpr float NAME_TAG_REGULAR_Y = -0.9354932f;
    static constexpr float NAME_TAG_PICTURE_Y = -1.55f; ///< also of shirts

    float rotationSpeed = 900.0f;         ///< of the body marker, in degrees a second
    Handle<BallGameObject> possessedBall; ///< the ball that the player holds

    // ---- Parts of the token, set by its template
    std::vector<Handle<SceneObject>> possessionOutline; ///< one sprite below each shape
    Handle<Player2DAppearanceSetup> roundAppearance;
    Handle<Player2DAppearanceSetup> triangleAppearance;
    Handle<Player2DAppearanceSetup> shirtAppearance;
    Handle<Player2DAppearanceSetup> pictureAppearance;
    Handle<Player2DAppearanceSetup> customImageAppearance;
    Handle<NameTagAppearanceSetup> nameTagAppearance;
    Handle<CameraFacing> shirtFacing;
    Handle<CameraFacing> pictureFacing;
    Handle<CameraFacing> customFacing;
    Handle<CameraFacing> nameParent;
    Handle<CameraFacing> badgesRegular;
    Handle<CameraFacing> badgesPicture;
    Handle<Renderer> highlightRendererRound; ///< each shows with its shape
    Handle<Renderer> highlightRendererName;
    Handle<Renderer> highlightRendererTriangle;
    Handle<Renderer> highlightRendererShirt;
    Handle<Renderer> highlightRendererPicture;
    Handle<Renderer> highlightRendererCustom;

    TeamModel::APPEARANCE currentShowingAppearance = TeamModel::APPEARANCE::None;
    Vector3 roundScale{1, 1, 1}; ///< the scale asked for; picture-like shapes are drawn smaller
    bool hasGodfingerHighlight = false;
    Color lastHighlightColor = Color::White();
    bool hasPossessionHighlight = false;

    // ---- Looks
    /// Switches to the shape that the player's team wears.
    void UpdatePlayerRenderers(const PlayerModel& player);
    /// Colours and jersey of every shape and of the name tag.
    void UpdatePlayerVisualStyle(const PlayerModel& player);
    void UpdatePlayerBib(std::optional<Color> bib);
    void UpdatePlayerNumberTexture(std::shared_ptr<Texture> number, std::shared_ptr<Texture> shadow,
                                   std::optional<Vector2> offset);
    void NullifyNumberTextures();
    void UpdatePlayerNameTexture(std::shared_ptr<Texture> name);
    void ReleasePlayerNameTexture();
    std::shared_ptr<Texture> GetPlayerNameTexture() const;
    void RefreshNameTagAppearanceOnTop(bool onTop);
    void TogglePlayerNameObject(bool shown);
    /// Collider and name tag as the team's shape needs them.
    void RepositionObjects(const TeamModel& team);
    /// Whether picture-like parts turn to the camera: not while the token is dragged.
    void EnableFacing(bool enable);

    // ---- The marker of where the body points. Numbers::NONE stands for no angle.
    float SetBodyOrientationAngle(float angle, float previousAngle); ///< answers the angle shown
    void RefreshBodyAngleVisibility();
    void ShowBodyAngleRotation();
    void RemoveBodyAngleRotation();
    void RefreshBodyAngleRotation();

    // ---- Lights round the token
    void SetPossessionOutlineActive(bool active);
    void SetGodFingerOutlineActive(bool active, Color color = Color::White());
    void RefreshHighlightVisibility();

    // ---- The ball that the player holds, in the scene and in the board's model
    void SetPossessedBall(BallGameObject* ball);
    void ClearPossessedBall();
    QUuid GetPossessedBallGuid() const;
    void SetPossessedBallGuid(const QUuid& ball);
    void SetPossessedBallGuidOnFrame(int frame, const QUuid& ball);
    void SetPossessedBallFromPlayerView();
    static BallGameObject* FindBallWithGuid(const QUuid& ball);
    void UpdateBallPossessionToUserSetting();

    using ObjectGameObject::SetPosition;
    void SetObjectView(const std::shared_ptr<AnimatedObjectView>& view) override;
    void SetPosition(float x, float y, float z) override;
    void SetPosition(const AnimatedPlayerPlayBuffer& moment) override;
    void SetRotation(Vector3 eulerAngles) override;
    void MultiplyLocalScale(float factor) override;
    void SetLocalScale(Vector3 scale) override;
    void RemoveFromField() override;
    void Hide() override;
    void OnDroppedInField() override;
    void SetColor(Color color) override; ///< of the bib, on this board
    void NullColor() override;
    Color GetCurrentColor() const override;

    /// Makes the token's template.
    static void Build(SceneObject* root);

private:
    void SetBib(std::optional<Color> bib);

    Handle<Renderer> m_Disc;
    Handle<Renderer> m_Rim;
    Handle<Renderer> m_Number;
};
