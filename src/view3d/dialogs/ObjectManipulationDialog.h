#pragma once

#include "ui/DialogController.h"
#include "ui/widgets/ImageToggle.h"
#include "view3d/input/Object3DManipulator.h"

/// Stands beside the 3D view and says what a drag does with the ball, item or text that was tapped on. Pictures and
/// texts can also stand up and face the camera.
class ObjectManipulationDialog : public DefaultDialogController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the dialog manager")
    Q_PROPERTY(QList<int> movements READ Movements NOTIFY Changed) ///< those on offer, by MovementType
    Q_PROPERTY(int movement READ Movement NOTIFY Changed)          ///< the chosen one's place among them
    Q_PROPERTY(bool hasBillboardOption READ HasBillboardOption NOTIFY Changed)
    Q_PROPERTY(ImageToggle* flatAndBillboardToggle MEMBER flatAndBillboardToggle CONSTANT)
    Q_PROPERTY(bool canResetAngle READ CanResetAngle NOTIFY Changed)

public:
    using MovementType = Object3DManipulator::MovementType;

    void StartDialog(Object3DManipulator* object);
    void CloseDialog();
    void OkButtonClicked() override { CloseDialog(); }
    void CancelButtonClicked() override { CloseDialog(); }
    bool NeedsSmokescreen() const override { return false; }

    Q_INVOKABLE void ChooseMovement(int place);
    Q_INVOKABLE void OnRotationButtonClicked(); ///< he faces the way that his team does

    QList<int> Movements() const;
    int Movement() const;
    bool HasBillboardOption() const;
    bool CanResetAngle() const;
    /// What the object allows as it is now: what faces the camera cannot be turned, what is locked cannot be moved.
    static std::vector<MovementType> MovementsOf(const Object3DManipulator& object);

protected:
    void OnCreated() override;

private:
    void OnBillboardToggleChanged(bool isBillboard);
    void UpdateDialogState();

    Handle<Object3DManipulator> currentObject;
    std::vector<MovementType> m_Movements;
    MovementType m_Chosen = MovementType::Translation; ///< for the next object, too, if that allows it
    ImageToggle* const flatAndBillboardToggle = new ImageToggle(this);
};

namespace DialogController {

inline void OpenBallManipulationDialog(Object3DManipulator* object)
{
    Open<ObjectManipulationDialog>(object);
}
inline void CloseBallManipulationDialog()
{
    Get<ObjectManipulationDialog>()->CloseDialog();
}

} // namespace DialogController
