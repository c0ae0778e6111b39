#include "animation2d/AerialPopUp.h"

#include "board/AnimatedBoardView.h"
#include "board/CurrentAnimation.h"
#include "board/EditingMode.h"
#include "board/OpenProject.h"
#include "engine/Camera.h"
#include "engine/Collider.h"
#include "engine/Interface.h"
#include "ui/PopUpController.h"

#include <algorithm>

void AerialPopUp::OnCreated()
{
    Keep(airGroundToggle->OnStateChanged.Subscribe([this](bool isRight) {
        if (const auto object = animatedObjectView.lock())
            object->SetAerialCallback(!isRight, isEditingPreviousFrame);
    }));
    Keep(AnimatedBoardView::LeavesFrame.Subscribe([](AnimatedBoardView&) { Close(); }));
    Keep(EditingMode::OnBoardManagerModeChanged.Subscribe([](const EditingMode::BoardManagerModeChangedArgs&) {
        if (EditingMode::IsDragging()) // maybe this very object
            Close();
    }));
}

void AerialPopUp::OpenPopUp(const std::shared_ptr<AnimatedObjectView>& object, bool editPreviousFrame)
{
    animatedObjectView = object;
    isEditingPreviousFrame = editPreviousFrame;
    FollowOpener();
    const int frame = std::max(CurrentAnimation::GetCurrentAnimatedBoardFrame() - (editPreviousFrame ? 1 : 0), 0);
    const bool isKnown = frame < static_cast<int>(object->m_FrameList.size());
    airGroundToggle->SetState(!isKnown || !object->m_FrameList[frame]->m_IsFlying);
}

void AerialPopUp::Close()
{
    if (dynamic_cast<AerialPopUp*>(PopUpController::Top()))
        PopUpController::ClosePopUp();
}

void AerialPopUp::FollowOpener()
{
    const auto object = animatedObjectView.lock();
    const auto* collider =
        object && object->m_AssociatedGameObject ? object->m_AssociatedGameObject->FindBelow<Collider>(true) : nullptr;
    const Camera* camera = Camera::Main();
    if (!collider || !camera)
        return;
    const Bounds bounds = collider->WorldBounds();
    const float z = bounds.center.z;
    const QPointF low = Interface::WorldToUnits({bounds.Min().XY(), z}, camera);
    const QPointF high = Interface::WorldToUnits({bounds.Max().XY(), z}, camera);
    m_Players.clear();
    if (const auto board = OpenProject::m_CurrentBoardView)
        for (const TeamView* team : {&board->m_TeamView1, &board->m_TeamView2})
            for (const auto& player : team->m_PlayerViewList)
                if (const SceneObject* token = player->m_AssociatedGameObject; token && player->m_InField)
                    m_Players << Interface::WorldToUnits(token->Position(), camera);
    PointAt(QRectF(low, high).normalized());
}

void PopUpController::OpenAerialPopUp(const std::shared_ptr<AnimatedObjectView>& object, bool editPreviousFrame,
                                      PopUpCallback callback, bool letClicksThrough)
{
    AerialPopUp::Close(); // it may still ask about another object
    auto* popUp = Get<AerialPopUp>();
    PopUpWasEnabled(popUp, std::move(callback), letClicksThrough);
    popUp->OpenPopUp(object, editPreviousFrame);
}
