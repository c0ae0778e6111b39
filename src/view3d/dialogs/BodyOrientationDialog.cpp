/*
 * Shows four pictures of a running player and writes the chosen body orientation into one of his
 * key frames. StartDialog takes hold of the player and the frame's model, then starts the task
 * that fills in the pictures one by one. A choice goes into the model at once, without waiting for
 * OK, and CloseDialog lets go of both.
 */
#include "view3d/dialogs/BodyOrientationDialog.h"

#include "animation3d/Animated3DPlayer.h"
#include "board/BoardView.h"
#include "board/OpenProject.h"
#include "engine/Interface.h"
#include "engine/Picture.h"
#include "view3d/players/PlayerPortrait.h"

QColor BodyOrientationDialog::Ground()
{
    return OpenProject::m_CurrentBoardView->m_FieldModel.Ground();
}

void BodyOrientationDialog::StartDialog(Animated3DPlayer* player, int frame)
{
    m_TargetPlayer = player;
    m_Frame = player->frames.at(size_t(frame))->referenceTo2DFrame;
    // Four empty pictures give the list its length, since DrawPictures writes into it by index.
    m_Pictures = QVariantList(4, QImage());
    Q_EMIT Changed();
    // The drawing for the last player has to end first, or it would put his pictures into the new
    // list.
    m_Drawing.End();
    m_Drawing = StartTask(DrawPictures());
}

void BodyOrientationDialog::CloseDialog()
{
    if (!IsShown())
        return;
    m_TargetPlayer = nullptr;
    m_Frame.reset();
    DialogController::Close<BodyOrientationDialog>();
}

int BodyOrientationDialog::Orientation() const
{
    return int(m_Frame ? m_Frame->m_BodyOrientation : BodyOrientation::FreeAngle);
}

void BodyOrientationDialog::OnOrientationSelected(int orientation)
{
    if (!m_Frame)
        return;
    // The exchange returns the former value, so choosing the same orientation again does not mark
    // the project as edited.
    if (std::exchange(m_Frame->m_BodyOrientation, BodyOrientation(orientation)) != BodyOrientation(orientation))
        OpenProject::SetEdited(true);
    if (m_TargetPlayer)
        m_TargetPlayer->RefreshLookAt();
    Q_EMIT Changed();
}

/// One in each frame: the camera is on its way to him.
Task BodyOrientationDialog::DrawPictures()
{
    constexpr float SPEED = 5.0f;  ///< metres a second
    constexpr float ASIDE = 25.0f; ///< he does not run right into us, so that his steps are seen
    const struct
    {
        Vector2 Way; ///< in his own frame
        float Yaw;   ///< against it
    } SIDES[] = {{{0, SPEED}, 0}, {{0, -SPEED}, 180}, {{SPEED, 0}, -90}, {{-SPEED, 0}, 90}};
    const float unit = Interface::UnitScale();
    // The player is read before the first wait; from then on the portrait is enough.
    PlayerPortrait portrait(m_TargetPlayer->player3dRealModelType, m_TargetPlayer->isGoalkeeper);
    portrait.DressLike(*m_TargetPlayer->Object());
    for (int i = 0; i < int(std::size(SIDES)); ++i) {
        co_await Wait::NextFrame();
        portrait.SetRunning(SIDES[i].Way);
        // The yaw makes up for the direction of the run: for (5, 0) it is -90, and with ASIDE -65.
        portrait.SetYaw(SIDES[i].Yaw + ASIDE);
        m_Pictures[i] = portrait.Draw(int(68 * unit), int(72 * unit))->ToImage();
        Q_EMIT Changed();
    }
}
