#include "view3d/dialogs/PosesDialog.h"

#include "animation3d/Animated3DPlayer.h"
#include "engine/Picture.h"
#include "view3d/input/Object3DManipulator.h"
#include "view3d/input/TBInputLocker.h"
#include "view3d/players/PlayerPortrait.h"

PosesDialog::PosesDialog() = default;
PosesDialog::~PosesDialog() = default;

void PosesDialog::OnCreated()
{
    mirrorToggle->SetClickCallback([this](bool isMirrored) { OnMirrorToggled(isMirrored); });
    movementTypeToggle->SetState(false);
    Keep(movementTypeToggle->OnStateChanged.Subscribe(
        [this](bool isRotation) { OnMovementTypeToggleChanged(isRotation); }));
}

void PosesDialog::StartDialog(PoseController* player)
{
    currentPlayer = player;
    currentPlayerManipulator = player->Object()->Find<Object3DManipulator>();
    Object3DManipulator::SetCurrentTarget(player->Object());
    OnMovementTypeToggleChanged(movementTypeToggle->IsRight());
    mirrorToggle->SetToggleActive(player->GetMirroredState());

    const std::vector<int> poses = player->PossiblePoses();
    m_Poses = QList<int>(poses.begin(), poses.end());
    const auto* figure = player->Object()->Find<Animated3DPlayer>();
    m_Portrait = std::make_unique<PlayerPortrait>(figure->player3dRealModelType, figure->isGoalkeeper);
    m_Portrait->DressLike(*player->Object());
    DrawPictures();
    Q_EMIT Started();
    Q_EMIT Changed();
}

void PosesDialog::CloseDialog()
{
    if (!IsShown())
        return;
    if (currentPlayerManipulator && Object3DManipulator::currentTarget == currentPlayerManipulator)
        Object3DManipulator::SetCurrentTarget(nullptr);
    TBInputLocker::ForceUnlock();
    currentPlayer = nullptr;
    currentPlayerManipulator = nullptr;
    m_Portrait.reset();
    DialogController::Close<PosesDialog>();
}

void PosesDialog::SetPressedButton(int pose)
{
    if (currentPlayer)
        currentPlayer->ChoosePose(pose);
    Q_EMIT Changed();
}

void PosesDialog::OnMirrorToggled(bool isMirrored)
{
    if (!currentPlayer)
        return;
    currentPlayer->SetMirrored(isMirrored);
    DrawPictures();
}

void PosesDialog::OnMovementTypeToggleChanged(bool isRotation)
{
    using enum Object3DManipulator::MovementType;
    if (currentPlayerManipulator)
        currentPlayerManipulator->SetMovementType(isRotation ? Rotation : Translation);
}

void PosesDialog::DrawPictures()
{
    constexpr int WIDTH = 160; // twice the button's, for fine screens
    constexpr int HEIGHT = 168;
    m_Pictures.clear();
    for (const int pose : m_Poses) {
        m_Portrait->SetPose(pose, currentPlayer->GetMirroredState());
        m_Pictures.append(m_Portrait->Draw(WIDTH, HEIGHT)->ToImage());
    }
    Q_EMIT PicturesNew();
}
