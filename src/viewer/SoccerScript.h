#pragma once

#include "engine/SceneObject.h"
#include "ui/DialogController.h"
#include "view3d/stadium/Ground3D.h"
#include "viewer/CommandReception.h"
#include "viewer/HeldPointer.h"
#include "viewer/ViewerCameras.h"
#include "viewer/ViewerNames.h"
#include "viewer/ViewerObjects.h"
#include "viewer/ViewerPanel.h"
#include "viewer/ViewerSettings.h"

#include <QObject>
#include <QtQml/qqmlregistration.h>

/// A soccer field on which another program on this machine places players, a ball and training items: docs/viewer.md. A
/// scene of its own.
class SoccerScript : public QObject, public Component
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the scene")
    Q_PROPERTY(ViewerPanel* panel READ Panel CONSTANT)
    Q_PROPERTY(DialogStack* dialogs READ Dialogs CONSTANT)

public:
    /// Carries out a line of the other program. What it can't read is logged and changes nothing.
    void ProcessMessage(const QString& line);

    ViewerObjects& Objects() { return *m_Objects; }
    ViewerCameras& Cameras() { return *m_Cameras; }
    ViewerPanel* Panel() { return m_Panel.get(); }
    ViewerNames& Names() { return *m_Names; }
    static DialogStack* Dialogs() { return DialogStack::Instance(); }

protected:
    void OnCreated() override;
    void OnStarted() override;
    void OnFrame() override;
    void OnLateFrame() override;

private:
    void BuildField(Camera& camera);
    void CarryOut(const ViewerMessage& message);
    void SetTexture(const ViewerMessage& message);
    void SetResolution(const ViewerMessage& message);
    Task ConfirmNextFrame();
    Task ExportImage();

    CommandReception m_Reception;
    std::unique_ptr<Ground3D> m_Ground;
    std::unique_ptr<ViewerObjects> m_Objects;
    std::unique_ptr<ViewerCameras> m_Cameras;
    std::unique_ptr<ViewerPanel> m_Panel;
    std::unique_ptr<ViewerSettings> m_Settings;
    ViewerNames* m_Names = nullptr; ///< lives as long as this
    HeldPointer m_Pointer;
    TaskHandle m_Export;
    QString m_DataDirectory; ///< where pictures go, unless told otherwise
    int m_CurrentWidth = 0;  ///< of the screen, as the other program has it
    int m_CurrentHeight = 0;
};
