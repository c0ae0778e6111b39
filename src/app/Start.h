#pragma once

#include "engine/Component.h"

/// Brings everything up in the order in which it needs each other, and saves the settings at the end. The one component
/// that lives as long as the program (`ProgramRun::Instance`).
class Start : public Component
{
public:
    /// What everything else asks for: texts, folders, keys and the user's choices.
    static void ReadSettings();

protected:
    void OnCreated() override;
    void OnStarted() override { m_Start = StartTask(Run()); }

private:
    Task Run();
    Task BringUp();

    TaskHandle m_Start;
};
