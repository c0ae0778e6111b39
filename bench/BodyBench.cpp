#include "animation3d/body/PlayerBody.h"
#include "engine/Model.h"

#include <QCoreApplication>

#include <benchmark/benchmark.h>
#include <vector>

// Both squads on the run: what a picture of an animation costs before it is drawn.
static void TwentyTwoBodies(benchmark::State& state)
{
    const std::shared_ptr<Model> man = Model::Load(QStringLiteral("man"));
    std::vector<std::unique_ptr<PlayerBody>> bodies;
    for (int i = 0; i < 22; ++i)
        bodies.push_back(std::make_unique<PlayerBody>(man->Header().Bones, i));
    PlayerBody::Placement placement;
    for (auto _ : state) {
        placement.Position.z += 0.1f;
        for (const auto& body : bodies) {
            body->Controller.Set("forwardSpeed", 12.0f);
            body->Step(1.0f / 60.0f, placement);
        }
    }
}
BENCHMARK(TwentyTwoBodies)->Unit(benchmark::kMillisecond);

int main(int count, char** arguments)
{
    const QCoreApplication application(count, arguments); // models stand beside the program
    benchmark::Initialize(&count, arguments);
    benchmark::RunSpecifiedBenchmarks();
}
