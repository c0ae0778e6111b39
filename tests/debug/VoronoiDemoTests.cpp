/*
 * Checks the Voronoi demo: sites are spread in a box, moved by relaxing, and turned into chunks,
 * one for each cell of the graph. RelaxSites and CreateChunks work on the graph that CreateSites
 * or Compute has left, and must also cope with none or an empty one.
 */
#include "debug/VoronoiDemo.h"
#include "engine/Collider.h"
#include "engine/Scene.h"

#include <gtest/gtest.h>

namespace {

struct VoronoiDemoTests : testing::Test
{
    VoronoiDemo& demo = *SceneObject::Create("Demo")->Add<VoronoiDemo>();
    // A fixed seed gives the same sites in each run.
    VoronoiDemoTests() { demo.random = Random(3); }
    ~VoronoiDemoTests() override { Scene::Clear(); }
};

TEST_F(VoronoiDemoTests, SitesStayInTheBoxHoweverOftenTheyAreRelaxed)
{
    demo.CreateSites(true, true, 300);
    ASSERT_GT(demo.Graph()->sites.size(), 5u);
    for (const Voronoi::Point& site : demo.Graph()->sites)
        EXPECT_TRUE(std::abs(site.x) <= 50 && std::abs(site.y) <= 50) << site.x << ' ' << site.y;
    demo.CreateChunks();
    // The second call must replace the chunks of the first, or there would be twice as many as
    // cells.
    demo.CreateChunks();
    ASSERT_EQ(demo.Chunks().size(), demo.Graph()->cells.size());
    EXPECT_EQ(demo.Chunks()[1]->Name, "Chunk 1");
    const Vector3 site = demo.Graph()->cells[1].site->ToVector3();
    EXPECT_EQ(demo.Chunks()[1]->Position(), site);
    // A ray straight down from 5 above the site must hit the chunk of that very site.
    const RayHit hit = Rays::Nearest({site + Vector3(0, 5, 0), {0, -1, 0}});
    EXPECT_EQ(hit.collider ? hit.collider->Object() : nullptr, demo.Chunks()[1].Get());
}

TEST_F(VoronoiDemoTests, ALoneSiteMovesToTheMiddleAndNoneIsNoError)
{
    demo.RelaxSites(1);
    EXPECT_FALSE(demo.Graph());
    // A lone site owns the whole box, whose middle is (0, 0). One step takes it half the way
    // there, from (40, -20) to (20, -10).
    demo.Compute({{40, -20}});
    demo.RelaxSites(1);
    ASSERT_EQ(demo.Graph()->sites.size(), 1u);
    EXPECT_NEAR(demo.Graph()->sites[0].x, 20, 0.01);
    EXPECT_NEAR(demo.Graph()->sites[0].y, -10, 0.01);
    demo.Compute({});
    demo.RelaxSites(2);
    demo.CreateChunks();
    EXPECT_TRUE(demo.Chunks().empty());
}

} // namespace
