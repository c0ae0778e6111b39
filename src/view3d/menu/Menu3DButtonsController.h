#pragma once

#include "engine/Component.h"
#include "ui/widgets/DualToggle.h"

#include <array>

/// The buttons of the 3D view. For each team: how it looks, and whether names and numbers stand over its players. For
/// all: exports, cameras, sizes, effects, settings and the way back to the board.
class Menu3DButtonsController : public QObject, public Component
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the root of the interface")
    Q_PROPERTY(DualButton* homeSettingsButton MEMBER homeSettingsButton CONSTANT)
    Q_PROPERTY(DualToggle* homeNameToggle MEMBER homeNameToggle CONSTANT)
    Q_PROPERTY(DualToggle* homeNumberToggle MEMBER homeNumberToggle CONSTANT)
    Q_PROPERTY(DualButton* awaySettingsButton MEMBER awaySettingsButton CONSTANT)
    Q_PROPERTY(DualToggle* awayNameToggle MEMBER awayNameToggle CONSTANT)
    Q_PROPERTY(DualToggle* awayNumberToggle MEMBER awayNumberToggle CONSTANT)
    Q_PROPERTY(DualButton* exportButton MEMBER exportButton CONSTANT)
    Q_PROPERTY(DualButton* cameraButton MEMBER cameraButton CONSTANT)
    Q_PROPERTY(DualButton* scaleButton MEMBER scaleButton CONSTANT)
    Q_PROPERTY(DualButton* effectsButton MEMBER effectsButton CONSTANT)
    Q_PROPERTY(DualButton* settingsButton MEMBER settingsButton CONSTANT)
    Q_PROPERTY(DualButton* helpButton MEMBER helpButton CONSTANT)
    Q_PROPERTY(DualButton* exitButton MEMBER exitButton CONSTANT)

public:
    static Menu3DButtonsController* Instance(); ///< made with the first call

    void StartTab();                   ///< whenever the 3D view opens
    void SetEightBitMode(bool active); ///< sizes are its own then

    static void CameraButtonClicked();
    static void ScaleButtonClicked();
    static void SettingButtonClicked();
    static void ExitButtonClicked(); ///< back to the board; nothing of the 3D view stays open

    DualButton* const homeSettingsButton = new DualButton(this);
    DualToggle* const homeNameToggle = new DualToggle(this);
    DualToggle* const homeNumberToggle = new DualToggle(this);
    DualButton* const awaySettingsButton = new DualButton(this);
    DualToggle* const awayNameToggle = new DualToggle(this);
    DualToggle* const awayNumberToggle = new DualToggle(this);
    DualButton* const exportButton = new DualButton(this);
    DualButton* const cameraButton = new DualButton(this);
    DualButton* const scaleButton = new DualButton(this);
    DualButton* const effectsButton = new DualButton(this);
    DualButton* const settingsButton = new DualButton(this);
    DualButton* const helpButton = new DualButton(this);
    DualButton* const exitButton = new DualButton(this);

protected:
    void OnCreated() override;

private:
    struct Tag
    {
        DualToggle* toggle;
        bool* setting;
    };
    std::array<Tag, 4> Tags() const;
};
