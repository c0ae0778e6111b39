#include "ProgramBench.h"
#include "engine/Scene.h"
#include "viewer/SoccerScript.h"

#include <ctime>

// What a picture of the viewer costs while its camera turns over 60 objects, labels and panel included. The program's
// own work should take less than a millisecond: GALLIUM_NOOP=1 in front leaves out what a software driver draws.
// Needs a display, and the viewer's port.

namespace {

SoccerScript& Viewer()
{
    return *Scene::FindFirst<SoccerScript>();
}

void Fill()
{
    constexpr int OBJECTS = 60;
    for (int i = 0; i < OBJECTS; ++i) {
        const int kind = i < 22 ? 1 : 3 + i % 8; // two teams, and a drill
        Viewer().ProcessMessage(QStringLiteral("add|%1|%2|%3|0|%4|90|%5|%6")
                                    .arg(i)
                                    .arg(kind)
                                    .arg(i % 10 * 20 - 90)
                                    .arg(i / 10 * 20 - 50)
                                    .arg(i % 2)
                                    .arg(kind == 1 ? QStringLiteral("%1-Player").arg(i) : QStringLiteral("255 128 0")));
    }
    Viewer().ProcessMessage(QStringLiteral("camera|8")); // from above, so that all stay in sight
    ProgramBench::Frames(10);
}

double ProcessorTime()
{
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) + double(time.tv_nsec) * 1e-9;
}

void TurnCamera(benchmark::State& state)
{
    Viewer().ProcessMessage(QStringLiteral("ui|%1").arg(state.range(0) ? "true" : "false"));
    Viewer().ProcessMessage(QStringLiteral("rotate_camera|2"));
    for (auto _ : state) {
        const double before = ProcessorTime();
        ProgramBench::Frames(1);
        state.SetIterationTime(ProcessorTime() - before);
    }
    state.counters["calls"] = Camera::Main()->LastPicture.calls;
    Viewer().ProcessMessage(QStringLiteral("rotate_camera|0"));
}
BENCHMARK(TurnCamera)->ArgName("panel")->Arg(0)->Arg(1)->UseManualTime()->Unit(benchmark::kMicrosecond);

void RestingCamera(benchmark::State& state)
{
    for (auto _ : state) {
        const double before = ProcessorTime();
        ProgramBench::Frames(1);
        state.SetIterationTime(ProcessorTime() - before);
    }
}
BENCHMARK(RestingCamera)->UseManualTime()->Unit(benchmark::kMicrosecond);

} // namespace

int main(int argc, char** argv)
{
    std::vector<char*> arguments(argv, argv + argc);
    for (const char* argument : {"--scene", "viewer"})
        arguments.push_back(const_cast<char*>(argument));
    ProgramBench::Run(int(arguments.size()), arguments.data(), Fill);
    return 0;
}
