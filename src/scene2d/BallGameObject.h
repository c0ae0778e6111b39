#pragma once

#include "scene2d/ObjectGameObject.h"

#include <functional>

class PlayerGameObject;

/// A ball on the board. On animated boards a player can take it: it then hangs below the player's token, moves with it,
/// but neither turns nor grows with it.
class BallGameObject : public ObjectGameObject
{
public:
    static constexpr float POSSESSION_RADIUS = 0.3f; ///< reach within which a player takes the ball

    Handle<SceneObject> outline;               ///< shown while a player has the ball
    Handle<PlayerGameObject> possessingPlayer; ///< who also knows the ball: PlayerGameObject::possessedBall
    bool alwaysFlyingBall = false;             ///< drawn as flying in every picture of playback

    using ObjectGameObject::SetPosition;
    /// Players may take the ball on its way.
    void SetPosition(float x, float y, float z) override;
    void SetPosition(const AnimatedPlayerPlayBuffer& moment) override;
    /// As key frames and the player who has it place the ball.
    void SetPositionAndSkipPlayerCheck(Vector3 position);
    void SetRotation(Vector3 eulerAngles) override;
    void MultiplyLocalScale(float factor) override;
    void SetLocalScale(Vector3 scale) override;
    /// Its size on the current board, after playback or a drag changed it.
    void RefreshScale();
    void RemoveFromField() override;
    void OnDroppedInField() override;
    void OnDroppedInFieldByPlayer();
    void ReturnToKeyFrame(); ///< where it lies in the one on show, wherever it was carried meanwhile

    void SetOutlineActive(bool active);
    /// Gives the ball to the player nearest to the finger that leads it, else to the one nearest to it, else to nobody.
    void CheckForPossessingPlayer();
    /// Where the user's setting leaves all balls free, nobody takes one. But the key frame on show notes who has it,
    /// and he has it no longer once a hand has parted them.
    void ForgetLostHolder();
    // For PlayerGameObject only, which keeps its side in step.
    void SetPossessingPlayer(PlayerGameObject* player);
    void ClearPossessingPlayer();
    /// Changes one of the two, the ball or the player who has it, so that the other neither turns nor grows with it.
    void Apart(const std::function<void()>& change);

    /// How much larger a flying ball looks, by the part of its way that it has flown.
    static float AerialSize(float way) { return 1.0f + 2.0f * way * (1.0f - way); }
};
