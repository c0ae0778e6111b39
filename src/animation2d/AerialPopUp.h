#pragma once

#include "board/AnimatedObjectView.h"
#include "ui/PopUpController.h"
#include "ui/widgets/DualToggle.h"

/// The switch beside an object that was just moved: does it get there through the air, or on the ground? It takes
/// effect at once, and goes when the person turns to something else.
class AerialPopUp : public PopUp
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the pop-up manager")
    Q_PROPERTY(DoubleDualToggle* airGroundToggle MEMBER airGroundToggle CONSTANT)
    Q_PROPERTY(QList<QPointF> players MEMBER m_Players NOTIFY Changed) ///< where they are seen

public:
    /// For the move out of the key frame on show, or the one that led there.
    void OpenPopUp(const std::shared_ptr<AnimatedObjectView>& object, bool editPreviousFrame);
    static void Close(); ///< if it is open
    void FollowOpener() override;

    DoubleDualToggle* const airGroundToggle = new DoubleDualToggle(this); ///< air on the left, ground on the right

protected:
    void OnCreated() override;

private:
    std::weak_ptr<AnimatedObjectView> animatedObjectView;
    bool isEditingPreviousFrame = false;
    QList<QPointF> m_Players;
};

namespace PopUpController {

/// Asks how the object moves from the key frame on show to the next, or how it came there.
void OpenAerialPopUp(const std::shared_ptr<AnimatedObjectView>& object, bool editPreviousFrame, PopUpCallback callback,
                     bool letClicksThrough);

} // namespace PopUpController
