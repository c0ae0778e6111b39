/*
 * Gives one player a pose or, on an animated board, an action and a block, and shows a picture of
 * him in each. StartDialog takes the player and dresses a portrait like him, Offer collects the
 * numbers to choose from, and Draw starts a task that fills m_Pictures one frame at a time. A
 * choice goes straight to the player; on an animated board it can alter the offer, so that is then
 * collected again. CloseDialog lets go of player, manipulator and portrait.
 */
#include "view3d/dialogs/PosesDialog.h"

#include "animation3d/Animated3DPlayer.h"
#include "board/BoardView.h"
#include "board/OpenProject.h"
#include "engine/Interface.h"
#include "engine/Picture.h"
#include "view3d/input/Object3DManipulator.h"
#include "view3d/input/TBInputLocker.h"
#include "view3d/players/PlayerPortrait.h"

namespace {

constexpr float ACTION_YAW = 40.0f; ///< from there, legs and arms are seen apart

} // namespace

PosesDialog::PosesDialog() = default;
PosesDialog::~PosesDialog() = default;

QColor PosesDialog::Ground()
{
    return OpenProject::m_CurrentBoardView->m_FieldModel.Ground();
}

void PosesDialog::OnCreated()
{
    mirrorToggle->SetClickCallback([this](bool isMirrored) { OnMirrorToggled(isMirrored); });
    movementTypeToggle->SetState(false);
    Keep(movementTypeToggle->OnStateChanged.Subscribe(
        [this](bool isRotation) { OnMovementTypeToggleChanged(isRotation); }));
}

void PosesDialog::StartDialog(PoseController* player)
{
    m_IsAnimated = OpenProject::IsCurrentBoardAnimated();
    currentPlayer = player;
    // Stays null on an animated board, so there the toggle for moving and turning has no effect.
    currentPlayerManipulator = m_IsAnimated ? nullptr : player->Object()->Find<Object3DManipulator>();
    if (currentPlayerManipulator)
        Object3DManipulator::SetCurrentTarget(player->Object());
    // The toggle keeps its state from the player before, so this one's manipulator has to be told.
    OnMovementTypeToggleChanged(movementTypeToggle->IsRight());
    // Must come before Draw, since DrawPictures reads the side from this toggle.
    mirrorToggle->SetToggleActive(player->GetMirroredState());

    const auto* figure = player->Object()->Find<Animated3DPlayer>();
    m_Portrait = std::make_unique<PlayerPortrait>(figure->player3dRealModelType, figure->isGoalkeeper);
    m_Portrait->DressLike(*player->Object());
    m_Portrait->SetYaw(m_IsAnimated ? ACTION_YAW : 0.0f);
    for (QVariant& picture : m_Pictures) // the tiles from before still show them
        picture = QImage();
    Offer();
    Draw();
}

/// What there is to choose from, which may depend on what was chosen.
void PosesDialog::Offer()
{
    const auto numbers = [](const auto& poses) {
        QList<int> numbers;
        for (const auto pose : poses)
            numbers.append(int(pose));
        return numbers;
    };
    m_Blocks.clear();
    if (m_IsAnimated) {
        m_Blocks = numbers(currentPlayer->Blocks().Possible);
        m_Poses = numbers(currentPlayer->Actions().Possible);
        m_CanBeMirrored = !m_Poses.empty();
        // Beside blocks, a single action is no choice and is left out. m_CanBeMirrored was set
        // before that, so it stays true.
        if (!m_Blocks.empty() && m_Poses.size() < 2)
            m_Poses.clear();
    } else {
        m_Poses = numbers(currentPlayer->PossiblePoses());
        m_CanBeMirrored = m_Poses.size() > 1; // buttons and pictures just stand
    }
    // A number not met before gets an empty image, so each one on offer has an entry before it is
    // drawn.
    for (const int pose : m_Blocks + m_Poses)
        if (QVariant& picture = m_Pictures[QString::number(pose)]; picture.isNull())
            picture = QImage();
    Q_EMIT PoseDrawn();
    Q_EMIT Started();
    Q_EMIT Changed();
}

bool PosesDialog::OffersActions(const PoseController& player)
{
    return !player.Actions().Possible.empty() || !player.Blocks().Possible.empty();
}

void PosesDialog::CloseDialog()
{
    if (!IsShown())
        return;
    // Another object may have become the target meanwhile, and that one keeps its place.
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
    if (!currentPlayer)
        return;
    if (!m_IsAnimated) {
        currentPlayer->ChoosePose(pose);
        Q_EMIT Changed();
        return;
    }
    currentPlayer->ChooseAction(PoseController::ACTION_TYPE(pose));
    // Blocks and actions both arrive here. The pictures are drawn again only if the numbers on
    // offer have changed.
    const QList<int> before = m_Blocks + m_Poses;
    Offer();
    if (m_Blocks + m_Poses != before)
        Draw();
}

QList<int> PosesDialog::Chosen() const
{
    if (!currentPlayer)
        return {};
    if (!m_IsAnimated)
        return {currentPlayer->GetCurrentStaticPose()};
    // The action comes first, then the block.
    return {int(currentPlayer->Actions().Current), int(currentPlayer->Blocks().Current)};
}

QString PosesDialog::NameOf(int pose) const
{
    return m_IsAnimated
               ? QStringLiteral("Action ") + QLatin1String(PlayerBody::NameOf(PoseController::ACTION_TYPE(pose)))
               : QStringLiteral("Pose %1").arg(pose);
}

void PosesDialog::OnMirrorToggled(bool isMirrored)
{
    if (!currentPlayer)
        return;
    currentPlayer->SetMirrored(isMirrored);
    Draw();
}

void PosesDialog::OnMovementTypeToggleChanged(bool isRotation)
{
    using enum Object3DManipulator::MovementType;
    if (currentPlayerManipulator)
        currentPlayerManipulator->SetMovementType(isRotation ? Rotation : Translation);
}

void PosesDialog::Draw()
{
    // Two tasks at once would pose the same portrait in turn and mix up the pictures.
    m_Drawing.End();
    m_Drawing = StartTask(DrawPictures());
}

/// One in each frame: the camera is on its way to him.
Task PosesDialog::DrawPictures()
{
    const float unit = Interface::UnitScale();
    // Read once, so that a whole round shows the same side; OnMirrorToggled starts a new round.
    const bool isMirrored = mirrorToggle->IsActive();
    // The sum is a list of its own, so the loop does not depend on m_Blocks and m_Poses staying as
    // they are between frames.
    for (const int pose : m_Blocks + m_Poses) {
        co_await Wait::NextFrame();
        if (m_IsAnimated)
            m_Portrait->SetAction(PoseController::ACTION_TYPE(pose), isMirrored);
        else
            m_Portrait->SetPose(pose, isMirrored);
        m_Pictures[QString::number(pose)] = m_Portrait->Draw(int(80 * unit), int(72 * unit))->ToImage();
        Q_EMIT PoseDrawn();
    }
}
