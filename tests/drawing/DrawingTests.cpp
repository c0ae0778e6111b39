#include "DrawingFixture.h"

namespace {

constexpr Color RED{1, 0, 0, 1};
constexpr Color BLUE{0, 0, 1, 1};

struct Layer
{
    Color color;
    float z;
    int queue;
    QString shader = Shaders::UNLIT;
    float zTest = 4.0f;
};

TEST_F(Drawing, OrderIsByQueueThenDepthThenCreation)
{
    const struct
    {
        const char* what;
        Layer first, second;
        Color seen;
    } CASES[] = {
        {"the nearer one is seen", {RED, -1, 2000}, {BLUE, 0, 2000}, RED},
        {"of two in one plane the later one is seen", {RED, 0, 2000}, {BLUE, 0, 2000}, BLUE},
        {"what is opaque hides later queues behind it", {RED, -1, 2000}, {BLUE, 0, 2995}, RED},
        {"a later queue in front is seen", {RED, 0, 2000}, {BLUE, -1, 2995}, BLUE},
        {"a later queue may ignore what stands in front", {RED, -1, 2000}, {BLUE, 0, 2001, Shaders::UNLIT, 8}, BLUE},
        {"what is transparent hides nothing", {RED, -1, 2000, Shaders::TRANSPARENT}, {BLUE, 0, 2995}, BLUE},
        {"half transparent colours mix", {RED, 0, 2000}, {{0, 0, 1, 0.5f}, -1, 2000}, {0.5f, 0, 0.5f, 1}},
    };
    for (const auto& [what, first, second, seen] : CASES) {
        SCOPED_TRACE(what);
        std::vector<MeshRenderer*> quads;
        for (const Layer& layer : {first, second}) {
            quads.push_back(AddQuad(layer.color, layer.z, layer.queue, layer.shader));
            quads.back()->SharedMaterial()->Set("_ZTest", layer.zTest);
        }
        const Color middle = Middle();
        EXPECT_NEAR(middle.r, seen.r, 0.01f);
        EXPECT_NEAR(middle.b, seen.b, 0.01f);
        for (MeshRenderer* quad : quads)
            quad->Object()->Destroy();
    }
}

} // namespace
