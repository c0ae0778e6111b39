#pragma once

#include "board/EditingMode.h"
#include "engine/Camera.h"
#include "engine/Clock.h"
#include "engine/Input.h"
#include "engine/MainLoop.h"
#include "project/BoardManager.h"
#include "project/BoardSceneFixture.h"
#include "scene2d/ink/InkOverlay.h"
#include "shell/ProgramRun.h"
#include "tools/ItemToolbar.h"
#include "tools/ToolbarController.h"

/// A finger, or the mouse, on the board of the scene. Each action takes a frame of 1/30 second.
class InputFixture : public BoardSceneFixture
{
protected:
    using MODE = EditingMode::BOARDMANAGER_STATE;
    using Phase = Input::Phase;

    InputFixture()
    {
        Clock::SetFixedStep(true);
        ProgramRun::initFinished = true;
        BoardManager::ShowGameObjects(board);
        EditingMode::ChangeMode(MODE::MOVE_MODE);
    }
    ~InputFixture() override
    {
        Input::ReleaseAll();
        Frames(3);
        ToolbarController::CloseToolbars();
    }

    static void Frames(int count = 1)
    {
        for (int i = 0; i < count; ++i)
            MainLoop::StepFrame();
    }
    static Vector2 ScreenAt(Vector3 world) { return Camera::Main()->WorldToScreen(world).XY(); }
    static Vector2 ScreenAt(const ObjectView& view) { return ScreenAt(view.Position()); }

    static void Touch(Phase phase, Vector2 screen)
    {
        Input::AddTouch(1, phase, screen);
        Frames();
    }
    /// From place to place, one a frame.
    static void Drag(const std::vector<Vector2>& places)
    {
        Touch(Phase::BEGAN, places.front());
        for (const Vector2 place : places)
            Touch(Phase::MOVED, place);
        Touch(Phase::ENDED, places.back());
    }
    static void Tap(Vector2 screen)
    {
        Touch(Phase::BEGAN, screen);
        Touch(Phase::ENDED, screen);
        Frames(7); // it might have become a double click
    }
    static std::vector<std::shared_ptr<void>> Selected()
    {
        std::vector<std::shared_ptr<void>> selected;
        for (const auto& target : ItemToolbar::GetSelectedTargets())
            selected.push_back(target->objectReference);
        return selected;
    }
};
