#pragma once

#include "app/Program.h"
#include "engine/Clock.h"
#include "engine/Script.h"
#include "shell/UserSettings.h"

#include <QGuiApplication>
#include <QTemporaryDir>

#include <benchmark/benchmark.h>
#include <functional>

/// Runs benchmarks in the whole program's window, with a home of its own. Needs a display.
class ProgramBench
{
public:
    static void Run(int argc, char** argv, const std::function<void()>& prepare = {})
    {
        const QTemporaryDir home;
        qputenv("VELDRIN_HOME", home.path().toUtf8());
        UserSettings::m_Tutorial3d = true; // or a dialog would cover the 3D view
        Window::Prepare();
        QGuiApplication application(argc, argv);
        Clock::SetFixedStep(true);
        Program program;
        s_Window = &program.MainWindow();
        s_Window->resize(1024, 768);
        s_Window->show();
        do
            FramesUntilIdle();
        while (!s_Window->isExposed());
        if (prepare)
            prepare();
        benchmark::Initialize(&argc, argv);
        benchmark::RunSpecifiedBenchmarks();
    }

    static Window& MainWindow() { return *s_Window; }

    static void Frames(int count)
    {
        for (int i = 0; i < count; ++i) {
            QCoreApplication::processEvents();
            s_Window->StepFrame();
        }
    }

    static void FramesUntilIdle()
    {
        do
            Frames(1);
        while (Script::IsBusy());
    }

private:
    inline static Window* s_Window = nullptr;
};
