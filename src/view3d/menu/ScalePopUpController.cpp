/*
 * Sets the size of the objects in the 3D view, from buttons or a slider, while its pop-up is open.
 * Each change goes at once to the setting and to the board, but the file is written only in
 * OnClosed. OpenPopUp locks the 3D input and OnClosed unlocks it, so the two must come in pairs.
 */
#include "view3d/menu/ScalePopUpController.h"

#include "animation2d/SpeedPopUpController.h"
#include "shell/UserSettings.h"
#include "ui/PopUpController.h"
#include "view3d/Board3DManager.h"
#include "view3d/input/TBInputLocker.h"

void ScalePopUpController::OpenPopUp()
{
    TBInputLocker::ForceLock();
    currentScale = UserSettings::m_PlayerScale3D;
    Q_EMIT Changed();
}

void ScalePopUpController::ApplyScale(float scale)
{
    currentScale = UserSettings::m_PlayerScale3D = scale;
    Board3DManager::instance()->SetObjectsScale(scale, false, true);
    Q_EMIT Changed();
}

void ScalePopUpController::ScaleButtonClicked(int buttonScale)
{
    // Button 0 gives scale 1, button 2 gives scale 3.
    ApplyScale(float(buttonScale + 1));
    PopUpController::ClosePopUp();
}

void ScalePopUpController::OnClosed()
{
    UserSettings::SaveSettingsToFile();
    TBInputLocker::ForceUnlock();
}

QString ScalePopUpController::ScaleText() const
{
    return SpeedPopUpController::TextOf(currentScale);
}

void PopUpController::OpenScalePopUp(PopUpCallback callback)
{
    auto* popUp = Get<ScalePopUpController>();
    popUp->PointAt(QStringLiteral("Scale Button"));
    PopUpWasEnabled(popUp, std::move(callback));
    popUp->OpenPopUp();
}
