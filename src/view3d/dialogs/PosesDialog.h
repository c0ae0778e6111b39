#pragma once

#include "animation3d/PoseController.h"
#include "shell/Sports.h"
#include "ui/DialogController.h"
#include "ui/widgets/CustomToggle.h"
#include "ui/widgets/ImageToggle.h"

#include <QVariantMap>

class Object3DManipulator;
class PlayerPortrait;

/// Stands beside the 3D view and gives the player who was tapped on a pose or, on an animated board, what he does
/// around the key frame. Everything is done at once.
class PosesDialog : public DefaultDialogController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the dialog manager")
    Q_PROPERTY(bool isAnimated MEMBER m_IsAnimated NOTIFY Started)      ///< the numbers are those of actions
    Q_PROPERTY(QList<int> poses MEMBER m_Poses NOTIFY Started)          ///< to choose from, as boards number them
    Q_PROPERTY(QList<int> blocks MEMBER m_Blocks NOTIFY Started)        ///< a goalkeeper's, before his action
    Q_PROPERTY(QVariantMap pictures MEMBER m_Pictures NOTIFY PoseDrawn) ///< he himself in each of them
    Q_PROPERTY(QString sport READ Sport CONSTANT)                       ///< some have words of their own for an action
    Q_PROPERTY(QColor ground READ Ground NOTIFY Started)                ///< on which he stands
    Q_PROPERTY(QList<int> chosen READ Chosen NOTIFY Changed)            ///< of each kind
    Q_PROPERTY(bool canBeMirrored MEMBER m_CanBeMirrored NOTIFY Started)
    Q_PROPERTY(CustomToggle* mirrorToggle MEMBER mirrorToggle CONSTANT)
    Q_PROPERTY(ImageToggle* movementTypeToggle MEMBER movementTypeToggle CONSTANT) ///< fingers move or turn him

public:
    PosesDialog();
    ~PosesDialog() override;

    void StartDialog(PoseController* player);
    void CloseDialog();
    void OkButtonClicked() override { CloseDialog(); }
    void CancelButtonClicked() override { CloseDialog(); }
    bool NeedsSmokescreen() const override { return false; }

    /// There is something to choose for him.
    static bool OffersActions(const PoseController& player);

    Q_INVOKABLE void SetPressedButton(int pose);
    Q_INVOKABLE QString NameOf(int pose) const; ///< "Pose 3", "Action SOCCER_PASS"
    QList<int> Chosen() const;
    static QColor Ground();
    static QString Sport() { return Sports::OptionName(); }

Q_SIGNALS:
    void Started(); ///< for another player
    void PoseDrawn();

protected:
    void OnCreated() override;

private:
    void OnMirrorToggled(bool isMirrored);
    void OnMovementTypeToggleChanged(bool isRotation);
    void Offer();
    void Draw();
    Task DrawPictures();

    Handle<PoseController> currentPlayer;
    Handle<Object3DManipulator> currentPlayerManipulator;
    bool m_IsAnimated = false;
    bool m_CanBeMirrored = false; ///< blocks go to the side that the ball comes to
    QList<int> m_Poses;
    QList<int> m_Blocks;
    std::unique_ptr<PlayerPortrait> m_Portrait;
    QVariantMap m_Pictures;
    TaskHandle m_Drawing;
    CustomToggle* const mirrorToggle = new CustomToggle(this);
    ImageToggle* const movementTypeToggle = new ImageToggle(this);
};

namespace DialogController {

inline void OpenPosesDialog(PoseController* player)
{
    Open<PosesDialog>(player);
}
inline void ClosePosesDialog()
{
    Get<PosesDialog>()->CloseDialog();
}

} // namespace DialogController
