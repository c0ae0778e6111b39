#pragma once

#include "ui/PopUpController.h"

#include <QColor>
#include <QImage>

class SceneObject;

/// Chooses from where the coach looks at the field in 3D: from one of eight places round it, or standing on it.
class CameraPopUpController : public PopUp
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the pop-up manager")
    Q_PROPERTY(CameraPosition currentCameraPosition READ ShownPosition NOTIFY ShownChanged)
    Q_PROPERTY(QImage field READ Field NOTIFY ShownChanged)   ///< of the board on show, from above
    Q_PROPERTY(QColor ground READ Ground NOTIFY ShownChanged) ///< beside that
    Q_PROPERTY(bool offersCenter READ OffersCenter NOTIFY ShownChanged)

public:
    /// Where the camera looks to, seen on the board. Row by row, these are the places that it looks from.
    enum CameraPosition
    {
        downRight = 0,
        down = 1,
        downLeft = 2,
        right = 3,
        center = 4,
        left = 5,
        upRight = 6,
        up = 7,
        upLeft = 8
    };
    Q_ENUM(CameraPosition)

    Q_INVOKABLE void CameraItemClicked(int position);
    static void SetCurrentCamera(SceneObject& camera);
    static int CameraOf(CameraPosition position); ///< among the children of Board3DManager::camerasParent

private:
    CameraPosition ShownPosition() const;
    static QImage Field();
    static bool OffersCenter(); ///< not in eight-bit mode, whose pictures are taken from above
    static QColor Ground() { return Field().pixelColor(0, 0); }

    CameraPosition currentCameraPosition = up;
};

namespace PopUpController {
void OpenCameraPopUp(PopUpCallback callback);
} // namespace PopUpController
