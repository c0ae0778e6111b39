#pragma once

#include "board/TeamModel.h"
#include "scene2d/ObjectGameObject.h"

class BallGameObject;
class CameraFacing;
class MeshRenderer;
class NameTagRenderer;
class PictureTexture;
class PlayerObjectBadges;
class PlayerView;
struct TokenLook;
class TokenRenderer;

/// The token of a player. There is one for each player of the project; every board that is shown binds it to its own
/// view of the player. Wears what the player's team wears, and carries the ball that the player holds.
class PlayerGameObject : public ObjectGameObject
{
public:
    static constexpr Vector3 COLLIDER_ROUND_SIZE{1.116528f, 1.116397f, 0.0f};
    static constexpr Vector3 COLLIDER_ROUND_CENTER{0.002f, 0.0f, -0.1f};
    static constexpr Vector3 COLLIDER_PICTURE_SIZE{1.91f, 2.474093f, 0.0f}; ///< also of shirts
    static constexpr Vector3 COLLIDER_PICTURE_CENTER{0.0f, 0.2375f, -0.1f};
    static constexpr float NAME_TAG_REGULAR_Y = -0.9354932f;
    static constexpr float NAME_TAG_PICTURE_Y = -1.55f; ///< also of shirts
    static constexpr float ROTATION_SPEED = 900.0f;     ///< of the body marker, in degrees a second

    /// What shows a player on the board, or none.
    static PlayerGameObject* Of(const PlayerView& view);

    Handle<BallGameObject> possessedBall; ///< the ball that the player holds
    TeamModel::APPEARANCE currentShowingAppearance = TeamModel::APPEARANCE::None;

    // ---- Looks
    static bool HasGoalkeeperLook(const PlayerModel& player);
    static Color SkinColor(const PlayerModel& player);
    /// What he wears in his team, whether he has a token or not.
    static TokenLook LookOf(const PlayerModel& player);
    /// Switches to the shape that the player's team wears.
    void UpdatePlayerRenderers(const PlayerModel& player);
    /// Colours and jersey of token and name tag.
    void UpdatePlayerVisualStyle(const PlayerModel& player);
    void UpdatePlayerBib(std::optional<Color> bib);
    /// The offset counts on the team's own pictures.
    void UpdatePlayerNumberTexture(const QString& text, Vector2 offset);
    void UpdatePlayerNameTexture(std::shared_ptr<PictureTexture> name);
    std::shared_ptr<PictureTexture> GetPlayerNameTexture() const;
    void RefreshNameTagAppearanceOnTop(bool onTop);
    void TogglePlayerNameObject(bool shown);
    /// Collider and name tag as the team's shape needs them.
    void RepositionObjects(const TeamModel& team);
    /// In tilted views numbers keep their height, and upright shapes are held where they are seen.
    void FitToCamera();
    /// Whether upright shapes turn to the camera: not while the token is dragged out of the interface.
    void EnableFacing(bool enable);

    // ---- The marker of where the body points. 0 is right, 90 down. Numbers::NONE stands for no angle.
    float SetBodyOrientationAngle(float angle, float previousAngle); ///< answers the angle shown
    void RefreshBodyAngleVisibility();
    void ShowBodyAngleRotation();
    void RemoveBodyAngleRotation();
    void RefreshBodyAngleRotation();

    // ---- The light round the token: white for the player who has the ball, in its own colour for a highlighted one
    void SetPossessionOutlineActive(bool active);
    void SetGodFingerOutlineActive(bool active, Color color = Color::White());

    // ---- The ball that the player holds, in the scene and in the board's model
    void SetPossessedBall(BallGameObject* ball);
    void ClearPossessedBall();
    /// Lets the ball lie where it is. The board's model still says who has it.
    void ReleaseBall();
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
    // Upright shapes are drawn smaller than asked for.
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
    void UpdateFacing();
    void ShowMarker(bool shown);
    void RefreshNumberVisibility();
    void RefreshHighlightVisibility();
    /// The token's own turns and sizes leave the ball as it is.
    void WithoutBall(const std::function<void()>& change);

    Vector3 m_RoundScale{1, 1, 1}; ///< the scale asked for
    bool m_HasGodfingerHighlight = false;
    Color m_LastHighlightColor = Color::White();
    bool m_HasPossessionHighlight = false;
    bool m_FacingEnabled = true;

    Handle<TokenRenderer> m_Token;
    Handle<MeshRenderer> m_Light;
    Handle<PlayerObjectBadges> m_Badges;
    Handle<CameraFacing> m_TokenFacing;
    Handle<NameTagRenderer> m_NameTag;
    Handle<CameraFacing> m_NameParent;
    Handle<MeshRenderer> m_Marker; ///< of where the body points
};
