#include "engine/Collider.h"
#include "engine/Scene.h"

#include <benchmark/benchmark.h>
#include <numbers>

// What every touch of the board costs: a ray among 100 colliders, half of them tokens, half strokes of ink.
static void RayAmong100Colliders(benchmark::State& state)
{
    for (int i = 0; i < 100; ++i) {
        SceneObject* object = SceneObject::Create("object");
        object->SetPosition({(i % 10) * 2.0f - 10.0f, (i / 10) * 1.6f - 8.0f, -0.05f});
        if (i % 2) {
            object->Add<BoxCollider>(Vector3(), Vector3(1, 1, 0.1f));
            continue;
        }
        std::vector<Vector3> points;
        std::vector<int> indices;
        for (int j = 0; j < 200; ++j) {
            const float angle = j * std::numbers::pi_v<float> / 100.0f;
            const Vector3 outwards(std::cos(angle), std::sin(angle));
            points.insert(points.end(), {outwards * 0.9f, outwards});
            if (j > 0)
                for (const int corner : {-2, -1, 0, -1, 0, 1})
                    indices.push_back(2 * j + corner);
        }
        object->Add<MeshCollider>()->SetTriangles(std::move(points), std::move(indices));
    }
    int i = 0;
    for (auto _ : state) {
        const Ray ray{{(i % 21) - 10.0f, (i % 17) - 8.0f, -16}, {0, 0, 1}};
        benchmark::DoNotOptimize(Rays::Nearest(ray));
        ++i;
    }
    Scene::Clear();
}
BENCHMARK(RayAmong100Colliders);

BENCHMARK_MAIN();
