#include "view3d/menu/ThreeDUI.h"

#include "ui/UIMaster.h"
#include "view3d/Board3DManager.h"

ThreeDUI* ThreeDUI::Instance()
{
    return UIMaster::Part<ThreeDUI>("3D overlay");
}

void ThreeDUI::OnCreated()
{
    eyeCamera->OnClick = [] { Board3DManager::instance()->OnEyeCameraPressed(); };
}

void ThreeDUI::ShowEyeCamera(bool offered, bool isOn)
{
    eyeCamera->SetOn(isOn);
    hasEyeCamera = offered;
    Q_EMIT Changed();
}
