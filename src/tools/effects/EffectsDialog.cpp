/*
 * Wires the four effect buttons to their dialogs and holds 3D navigation off while this menu is
 * open. StartDialog switches navigation off and OkButtonClicked switches it back on, so the two
 * must stay paired.
 */
#include "tools/effects/EffectsDialog.h"

#include "board/BoardView.h"
#include "board/OpenProject.h"
#include "tools/effects/ConnectorsDialog.h"
#include "tools/effects/GodfingerDialog.h"
#include "tools/effects/TrailDialog.h"
#include "tools/effects/VoronoiDialog.h"
#include "view3d/Board3DManager.h"

void EffectsDialog::OnCreated()
{
    // Read at each click, not captured, so the buttons follow whichever board is current by then.
    const auto board = [] { return OpenProject::m_CurrentBoardView; };
    voronoiButton->OnClick = [board] { DialogController::OpenVoronoiDialog(board()->m_VoronoiHightlights); };
    connectorsButton->OnClick = [board] { DialogController::OpenConnectorsDialog(board()->m_Connectors); };
    trailsButton->OnClick = [board] { DialogController::OpenTrailDialog(board()->m_Trails); };
    godfingerButton->OnClick = [board] { DialogController::OpenGodfingerDialog(board()->m_Godfingers); };
}

void EffectsDialog::StartDialog()
{
    trailsButton->SetEnabled(OpenProject::IsCurrentBoardAnimated());
    Board3DManager::Set3dNavigationEnabled(false);
}

void EffectsDialog::OkButtonClicked()
{
    DialogController::Close<EffectsDialog>();
    Board3DManager::Set3dNavigationEnabled(true);
}
