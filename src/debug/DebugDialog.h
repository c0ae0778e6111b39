#pragma once

#include "board/TeamModel.h"
#include "board/View3DStadium.h"
#include "debug/ScreenDebugLog.h"
#include "ui/widgets/CustomToggle.h"

#include <QObject>
#include <QStringList>
#include <QtQml/qqmlregistration.h>

/// Shows those who develop the program how fast it draws, and lets them try other values; none of them is kept. While a
/// video is recorded, the numbers also stand over the window. It lies over dialogs and is shown while it is switched
/// on.
class DebugDialog : public QObject, public Component
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the root of the interface")
    Q_PROPERTY(bool isShown READ IsActiveAndEnabled NOTIFY Changed)
    Q_PROPERTY(bool isRecording MEMBER isRecording NOTIFY Changed)
    Q_PROPERTY(QStringList readOut MEMBER readOut NOTIFY Changed) ///< the frame rate, then a line for each field
    Q_PROPERTY(QStringList inputs MEMBER inputs NOTIFY Changed)   ///< as they are written
    Q_PROPERTY(CustomToggle* boxesToggle MEMBER boxesToggle CONSTANT)
    Q_PROPERTY(CustomToggle* inkPointsToggle MEMBER inkPointsToggle CONSTANT)
    Q_PROPERTY(CustomToggle* footstepsToggle MEMBER footstepsToggle CONSTANT)
    Q_PROPERTY(CustomToggle* logToggle MEMBER logToggle CONSTANT)
    Q_PROPERTY(ScreenDebugLog* screenLog READ ScreenLog NOTIFY Changed) ///< none while that is off

public:
    static DebugDialog* Instance(); ///< made with the first call, switched off
    DebugDialog();

    // What each shows stays when the panel is closed (DebugTools).
    CustomToggle* const boxesToggle = new CustomToggle(this);
    CustomToggle* const inkPointsToggle = new CustomToggle(this);
    CustomToggle* const footstepsToggle = new CustomToggle(this);
    CustomToggle* const logToggle = new CustomToggle(this);
    ScreenDebugLog* ScreenLog() const { return logToggle->IsActive() ? ScreenDebugLog::instance() : nullptr; }

    Q_INVOKABLE void ApplyButton();
    Q_INVOKABLE void CloseButton() { SetEnabled(false); }
    Q_INVOKABLE void ResetModel(); ///< in 3D: men in both teams
    Q_INVOKABLE void Write(int input, const QString& text) { inputs[input] = text; }

Q_SIGNALS:
    void Changed();

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnFrame() override;

private:
    enum Input
    {
        TARGET_FPS,
        ANTIALIAS,
        SHADOW,
        SCREEN_WIDTH,
        // Only in 3D, by their numbers:
        STADIUM,
        HOME_MODEL,
        AWAY_MODEL
    };
    static void ChangeStadium(View3DStadium::STADIUM_MODEL stadium);
    static void ChangePlayers(TeamModel& team, TeamModel::PLAYER_3D_MODEL model);
    void FillInputs();
    void ShowReadOut(float framesPerSecond);

    Subscription m_Meter;
    bool isRecording = false;
    bool isIn3D = false; ///< and the fields with it
    QStringList readOut;
    QStringList inputs;
};
