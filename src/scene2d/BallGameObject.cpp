#include "scene2d/BallGameObject.h"

#include "board/AnimatedBoardView.h"
#include "board/CurrentAnimation.h"
#include "board/OpenProject.h"
#include "engine/Collider.h"
#include "engine/Input.h"
#include "scene2d/AnimatedPlayerPlayBuffer.h"
#include "scene2d/BoardRays.h"
#include "scene2d/PlayerGameObject.h"
#include "shell/UserSettings.h"

namespace {

/// The token whose centre is nearest to a place, the older one of equals; none within reach.
PlayerGameObject* PlayerAt(Vector3 place)
{
    PlayerGameObject* nearest = nullptr;
    const auto rank = [place](const PlayerGameObject& player) {
        return std::pair((player.Object()->Position().XY() - place.XY()).LengthSquared(), player.Number());
    };
    for (const Collider* collider :
         Rays::Overlapping(place, BallGameObject::POSSESSION_RADIUS, Layers::Mask(Layers::OBJECT_VIEW)))
        if (auto* player = collider->Object()->Find<PlayerGameObject>();
            player && (!nearest || rank(*player) < rank(*nearest)))
            nearest = player;
    return nearest;
}

} // namespace

void BallGameObject::Apart(const std::function<void()>& change)
{
    PlayerGameObject* player = possessingPlayer;
    if (player)
        Object()->SetParent(player->Object()->Parent());
    change();
    if (player)
        Object()->SetParent(player->Object());
}

void BallGameObject::SetPosition(float x, float y, float z)
{
    ObjectGameObject::SetPosition(x, y, z);
    const auto view = m_CurrentObjectView.lock();
    if (OpenProject::IsCurrentBoardAnimated() && UserSettings::defineBallPossession && view && view->m_InField)
        CheckForPossessingPlayer();
}

void BallGameObject::SetPositionAndSkipPlayerCheck(Vector3 position)
{
    ObjectGameObject::SetPosition(position.x, position.y, position.z);
}

void BallGameObject::SetPosition(const AnimatedPlayerPlayBuffer& moment)
{
    ObjectGameObject::SetPosition(moment);
    RefreshScale();
    SetOutlineActive(false);
    const auto view = m_CurrentObjectView.lock();
    Vector3 place = Object()->Position();
    place.z = view ? view->m_ObjectModel->defaultZ() : place.z;
    if (moment.m_IsFlying || alwaysFlyingBall) {
        const float size = AerialSize(moment.m_PerecentInsideFrame);
        Object()->SetLocalScale(Object()->LocalScale() * size);
        place.z -= 2.0f * (size - 1.0f);
    }
    Object()->SetPosition(place);
}

void BallGameObject::SetRotation(Vector3 eulerAngles)
{
    Apart([&] { ObjectGameObject::SetRotation(eulerAngles); });
}

void BallGameObject::MultiplyLocalScale(float factor)
{
    Apart([&] { ObjectGameObject::MultiplyLocalScale(factor); });
}

void BallGameObject::SetLocalScale(Vector3 scale)
{
    Apart([&] { ObjectGameObject::SetLocalScale(scale); });
}

void BallGameObject::RefreshScale()
{
    const auto view = m_CurrentObjectView.lock();
    if (view) // while a board comes on show, its camera is yet to come
        SetLocalScale(view->GetLocalScaleWithPlayerScale() *
                      OpenProject::lastGlobalCamera.GetScaleOf(*view->m_ObjectModel));
}

void BallGameObject::RemoveFromField()
{
    if (possessingPlayer)
        possessingPlayer->ReleaseBall();
    ObjectGameObject::RemoveFromField();
}

void BallGameObject::OnDroppedInField()
{
    RefreshScale();
    ForgetLostHolder();
}

void BallGameObject::OnDroppedInFieldByPlayer()
{
    const Vector3 place = Object()->Position();
    if (const auto view = m_CurrentObjectView.lock())
        view->DropPlayerInField(false, place.x, place.y, true);
}

void BallGameObject::ReturnToKeyFrame()
{
    const auto view = m_CurrentObjectView.lock();
    const int frame = CurrentAnimation::GetCurrentAnimatedBoardFrame();
    if (view && frame >= 0 && frame < int(view->m_FrameList.size()))
        SetPositionAndSkipPlayerCheck(view->m_FrameList[size_t(frame)]->m_Position);
}

// ---- Possession

void BallGameObject::SetOutlineActive(bool active)
{
    if (outline)
        outline->SetActive(active);
}

void BallGameObject::CheckForPossessingPlayer()
{
    if (!IsUserInputPresent())
        return;
    // A finger further away leads something else, or presses a button that moves the ball.
    constexpr float GRIP = 1.0f;
    const Vector3 ball = Object()->Position();
    const std::optional<Vector3> finger =
        BoardRays::RayCastToBackgroundAndConvertRelativeToField(Input::MousePosition());
    const bool isLed = finger && Vector2::Distance(finger->XY(), ball.XY()) < GRIP;
    PlayerGameObject* player = isLed ? PlayerAt(*finger) : nullptr;
    if (!player)
        player = PlayerAt(ball);
    if (player)
        player->SetPossessedBall(this);
    else if (possessingPlayer)
        possessingPlayer->ClearPossessedBall();
}

void BallGameObject::ForgetLostHolder()
{
    const auto board = CurrentAnimation::m_CurrentAnimatedBoardView.lock();
    if (UserSettings::defineBallPossession || !board)
        return;
    const PlayerGameObject* player = PlayerAt(Object()->Position());
    if (!player || player->GetPossessedBallGuid() != GetGuid())
        board->ReleaseBall(GetGuid(), std::max(board->m_CurrentFrame, 0));
}

void BallGameObject::SetPossessingPlayer(PlayerGameObject* player)
{
    if (possessingPlayer.Get() == player)
        return;
    if (PlayerGameObject* other = possessingPlayer)
        other->GetPossessedBallGuid() == GetGuid() ? other->ClearPossessedBall() : other->ReleaseBall();
    RefreshScale();
    possessingPlayer = player;
    Object()->SetParent(player->Object());
    SetOutlineActive(true);
}

void BallGameObject::ClearPossessingPlayer()
{
    if (PlayerGameObject* player = possessingPlayer) {
        possessingPlayer = nullptr;
        Object()->SetParent(player->Object()->Parent());
    }
    RefreshScale();
    SetOutlineActive(false);
}
