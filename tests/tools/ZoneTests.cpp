#include "engine/Random.h"
#include "tools/zones/FortuneVoronoi.h"

#include <algorithm>
#include <cmath>
#include <gtest/gtest.h>

using namespace Voronoi;

namespace {

struct Number : RBNodeBase<Number>
{
    int value = 0;
};

/// The number of black nodes on each way down, or -1 where the tree breaks a rule.
int BlackHeight(const Number* node)
{
    if (!node)
        return 1;
    for (const Number* child : {node->Left, node->Right})
        if (child && (child->Parent != node || (node->Red && child->Red)))
            return -1;
    const int left = BlackHeight(node->Left);
    return left < 0 || left != BlackHeight(node->Right) ? -1 : left + !node->Red;
}

void AppendInOrder(const Number* node, std::vector<const Number*>& found)
{
    if (!node)
        return;
    AppendInOrder(node->Left, found);
    found.push_back(node);
    AppendInOrder(node->Right, found);
}

TEST(RBTree, StaysBalancedAndInOrder)
{
    Random random(5);
    std::vector<Number> numbers(300);
    std::vector<Number*> expected;
    RBTree<Number> tree;
    for (int step = 0; step < 4000; step++) {
        Number& number = numbers[random.Int(0, int(numbers.size()))];
        const auto place = std::find(expected.begin(), expected.end(), &number);
        if (place != expected.end()) {
            tree.Remove(&number);
            expected.erase(place);
        } else {
            const int after = random.Int(0, int(expected.size()) + 1);
            tree.Insert(after ? expected[after - 1] : nullptr, &number);
            expected.insert(expected.begin() + after, &number);
        }
        std::vector<const Number*> found;
        AppendInOrder(tree.Root, found);
        ASSERT_TRUE(std::equal(found.begin(), found.end(), expected.begin(), expected.end())) << step;
        ASSERT_TRUE(!tree.Root || (!tree.Root->Red && !tree.Root->Parent)) << step;
        ASSERT_GT(BlackHeight(tree.Root), 0) << step;
        for (size_t i = 0; i < expected.size(); i++) {
            ASSERT_EQ(expected[i]->Prev, i ? expected[i - 1] : nullptr) << step;
            ASSERT_EQ(expected[i]->Next, i + 1 < expected.size() ? expected[i + 1] : nullptr) << step;
        }
        if (!expected.empty()) {
            ASSERT_EQ(tree.GetFirst(tree.Root), expected.front());
            ASSERT_EQ(tree.GetLast(tree.Root), expected.back());
        }
    }
}

using Polygon = std::vector<Voronoi::Point>;

const Bounds FIELD = Bounds::FromMinMax({0, 0, 0}, {100, 0, 65});

Polygon Rectangle(const Bounds& box)
{
    const Vector3 min = box.Min(), max = box.Max();
    return {{min.x, min.z}, {min.x, max.z}, {max.x, max.z}, {max.x, min.z}};
}

/// What of a polygon is nearer to one place than to another.
Polygon NearerTo(const Voronoi::Point& site, const Voronoi::Point& other, const Polygon& polygon)
{
    const auto lead = [&](const Voronoi::Point& p) {
        return std::pow(p.x - other.x, 2) + std::pow(p.y - other.y, 2) - std::pow(p.x - site.x, 2) -
               std::pow(p.y - site.y, 2);
    };
    Polygon result;
    for (size_t i = 0; i < polygon.size(); i++) {
        const Voronoi::Point& a = polygon[i];
        const Voronoi::Point& b = polygon[(i + 1) % polygon.size()];
        const double leadA = lead(a), leadB = lead(b);
        if (leadA >= 0)
            result.push_back(a);
        if ((leadA > 0 && leadB < 0) || (leadA < 0 && leadB > 0)) {
            const double t = leadA / (leadA - leadB);
            result.push_back({a.x + t * (b.x - a.x), a.y + t * (b.y - a.y)});
        }
    }
    return result;
}

double Area(const Polygon& polygon)
{
    double twice = 0;
    for (size_t i = 0; i < polygon.size(); i++) {
        const Voronoi::Point& a = polygon[i];
        const Voronoi::Point& b = polygon[(i + 1) % polygon.size()];
        twice += b.x * a.y - a.x * b.y;
    }
    return twice / 2;
}

double DistanceToSide(const Voronoi::Point& p, const Voronoi::Point& a, const Voronoi::Point& b)
{
    const double dx = b.x - a.x, dy = b.y - a.y, length = dx * dx + dy * dy;
    const double t = length > 0 ? std::clamp(((p.x - a.x) * dx + (p.y - a.y) * dy) / length, 0.0, 1.0) : 0.0;
    return std::hypot(a.x + t * dx - p.x, a.y + t * dy - p.y);
}

/// How far the corners of one lie from the border of the other, at most.
double Distance(const Polygon& corners, const Polygon& border)
{
    double greatest = 0;
    for (const Voronoi::Point& corner : corners) {
        double nearest = INFINITY;
        for (size_t i = 0; i < border.size(); i++)
            nearest = std::min(nearest, DistanceToSide(corner, border[i], border[(i + 1) % border.size()]));
        greatest = std::max(greatest, nearest);
    }
    return greatest;
}

/// Compares the zones with the field, cut along the middle line between a site and each of the others.
void ExpectZones(const std::vector<Voronoi::Point>& sites, double epsilon = 1e-6, double tolerance = 2e-3,
                 const Bounds& field = FIELD)
{
    std::string description;
    for (const Voronoi::Point& site : sites)
        description += "{" + std::to_string(site.x) + ", " + std::to_string(site.y) + "} ";
    SCOPED_TRACE(description);
    const VoronoiGraph graph = FortuneVoronoi().Compute(sites, field, epsilon);
    ASSERT_EQ(graph.sites.size(), sites.size());
    double total = 0;
    for (size_t i = 0; i < sites.size(); i++) {
        const Cell& cell = graph.cells.at(graph.sites[i].id);
        const bool isFirst = cell.site == &graph.sites[i];
        Polygon expected = Rectangle(field);
        for (size_t k = 0; k < sites.size(); k++) {
            if (graph.sites[k].id != graph.sites[i].id)
                expected = NearerTo(graph.sites[i], graph.sites[k], expected);
            else
                EXPECT_TRUE(k >= i || !isFirst) << "the first of those in one place has the zone";
        }
        if (!isFirst)
            continue;
        Polygon zone;
        for (size_t side = 0; side < cell.halfEdges.size(); side++) {
            const Voronoi::Point& end = cell.halfEdges[side].GetEndPoint();
            const Voronoi::Point& next = cell.halfEdges[(side + 1) % cell.halfEdges.size()].GetStartPoint();
            EXPECT_LE(std::hypot(end.x - next.x, end.y - next.y), tolerance) << "open at site " << i;
            zone.push_back(cell.halfEdges[side].GetStartPoint());
        }
        total += Area(zone);
        EXPECT_NEAR(Area(zone), Area(expected), 100 * tolerance) << "site " << i;
        if (Area(expected) > 100 * tolerance) {
            EXPECT_LE(Distance(zone, expected), tolerance) << "site " << i;
            EXPECT_LE(Distance(expected, zone), tolerance) << "site " << i;
        }
    }
    EXPECT_NEAR(total, Area(Rectangle(field)), 100 * tolerance);
}

TEST(FortuneVoronoi, GivesEachSiteWhatItIsNearestTo)
{
    const std::vector<Voronoi::Point> cases[] = {
        {{30, 20}},                                                 // alone
        {{0, 0}},                                                   // alone in a corner
        {{-20, 500}},                                               // alone, off the field
        {{20, 20}, {70, 50}},                                       //
        {{70, 20}, {20, 20}},                                       // side by side
        {{30, 50}, {30, 10}},                                       // one behind the other
        {{30, 20}, {30, 20}},                                       // in one place
        {{30, 20}, {60, 20}, {30, 20}, {60, 20}},                   //
        {{30, 20}, {30.05, 20}},                                    // nearly
        {{30, 20}, {30.00001, 20.00001}, {60, 40}},                 //
        {{10, 30}, {30, 30}, {50, 30}, {70, 30}},                   // in a row
        {{40, 10}, {40, 50}, {40, 30}, {40, 20}},                   // in a column
        {{10, 10}, {20, 20}, {30, 30}, {40, 40}, {50, 50}},         // aslant
        {{0, 0}, {100, 0}, {0, 65}, {100, 65}},                     // in the corners
        {{0, 30}, {50, 0}, {100, 30}, {50, 65}},                    // on the borders
        {{40, 20}, {60, 20}, {40, 40}, {60, 40}},                   // four around a place
        {{50, 20}, {60, 30}, {50, 40}, {40, 30}, {50, 30}},         // and one in it
        {{-10, 30}, {10, 30}},                                      // their middle line is the border
        {{90, 30}, {110, 30}, {90, 10}},                            //
        {{200, 30}, {250, 30}, {200, 500}, {-300, 20}},             // all off the field
        {{50, 30}, {50, 29.9}, {50, 30.1}, {49.9, 30}, {50.1, 30}}, // in a cluster
    };
    for (const auto& sites : cases)
        ExpectZones(sites);
}

TEST(FortuneVoronoi, GivesTheSameZonesAsPlainGeometryForAnySites)
{
    Random random(18);
    for (int run = 0; run < 2000 && !testing::Test::HasFailure(); run++) {
        // Lines and circles are where sweeps fail, all the more if they are not quite straight or round.
        const float grid = std::array{0.0f, 0.5f, 5.0f, 16.25f}[run % 4];
        const float disorder = std::array{0.0f, 1e-5f, 1e-3f, 0.1f}[run / 4 % 4];
        std::vector<Voronoi::Point> sites;
        for (int count = random.Int(1, run % 50 ? 30 : 300); count > 0; count--) {
            Vector2 place{random.Float(-10, 110), random.Float(-5, 70)};
            if (grid > 0)
                place = {std::round(place.x / grid) * grid, std::round(place.y / grid) * grid};
            if (run % 3 == 1) // aslant
                place = {place.x, place.x * 0.5f + random.Int(0, 2) * 10};
            if (run % 7 == 1)
                place = {50 + 30 * std::cos(place.x), 30 + 30 * std::sin(place.x)};
            sites.push_back({place.x + random.Float(-disorder, disorder), place.y + random.Float(-disorder, disorder)});
        }
        ExpectZones(sites);
    }
}

TEST(FortuneVoronoi, LeavesOutShortEdges)
{
    // The four nearly meet in one place: the edge between the upper and the lower one is 0.4 long.
    const std::vector<Voronoi::Point> sites{{50, 20}, {60.4, 30}, {50, 40}, {40, 30}};
    const auto neighbors = [&](double epsilon) {
        return FortuneVoronoi().Compute(sites, FIELD, epsilon).cells[0].GetNeighborIds().size();
    };
    EXPECT_EQ(neighbors(0.01), 3u);
    EXPECT_EQ(neighbors(0.5), 2u);
}

TEST(FortuneVoronoi, CellsKnowWhatIsInThem)
{
    const VoronoiGraph graph = FortuneVoronoi().Compute({{20, 20}, {80, 20}}, FIELD);
    const Cell& left = graph.cells[0];
    EXPECT_EQ(left.GetNeighborIds(), std::vector{1});
    EXPECT_EQ(left.GetBounds().Min(), Vector3(0, 0, 0));
    EXPECT_EQ(left.GetBounds().Max(), Vector3(50, 0, 65));
    EXPECT_EQ(left.PointIntersection(49, 60), 1);
    EXPECT_EQ(left.PointIntersection(50, 60), 0);
    EXPECT_EQ(left.PointIntersection(51, 60), -1);
    EXPECT_EQ(left.PointIntersection(20, -1), -1);
}

} // namespace
