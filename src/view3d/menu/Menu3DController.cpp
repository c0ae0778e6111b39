/*
 * Switches between the two pages below the 3D view, the buttons and the animation controls. Open
 * sets both toggles, starts the chosen page and then emits Changed. While an animation plays, the
 * buttons that would alter or leave the view are disabled.
 */
#include "view3d/menu/Menu3DController.h"

#include "animation3d/AnimatedBoard3DManager.h"
#include "board/OpenProject.h"
#include "ui/UIRoot.h"
#include "view3d/Board3DManager.h"

Menu3DController* Menu3DController::Instance()
{
    return UIRoot::Part<Menu3DController>("3D menu");
}

void Menu3DController::OnCreated()
{
    editTabToggle->OnClick = [this] { Open(false); };
    animationTabToggle->OnClick = [this] { Open(true); };
    Keep(AnimatedBoard3DManager::Changed.Subscribe([] {
        const bool isPlaying = AnimatedBoard3DManager::isPlaying;
        for (DualButton* button : {Buttons()->effectsButton, Buttons()->exitButton, Buttons()->homeSettingsButton,
                                   Buttons()->awaySettingsButton})
            button->SetEnabled(!isPlaying);
        // Tests eight-bit mode too, or the end of a playback would enable the button that
        // SetEightBitMode had disabled.
        Buttons()->scaleButton->SetEnabled(!isPlaying && !Board3DManager::inEightBitMode);
    }));
}

void Menu3DController::OpenMenu()
{
    hasAnimation = OpenProject::IsCurrentBoardAnimated();
    // An unanimated board resets isAnimation, so the next animated one opens with the buttons.
    Open(isAnimation && hasAnimation);
}

void Menu3DController::Open(bool animation)
{
    isAnimation = animation;
    editTabToggle->SetOn(!animation);
    animationTabToggle->SetOn(animation);
    if (animation)
        Animation()->StartTab();
    else
        Buttons()->StartTab();
    Q_EMIT Changed();
}
