/*
 * Takes a panorama of a coloured, hazy room from one place, then turns the camera there and
 * compares every pixel it draws with the panorama's pixel in the same direction. The camera must
 * not move between the two, as a panorama holds true only for the place it was taken from. Room
 * makes the colour depend on the position, so a wrong direction shows as a wrong colour.
 */
#include "DrawingFixture.h"
#include "engine/Panorama.h"

namespace {

/// A room with a colour for each place, its far corners in the haze.
std::shared_ptr<Mesh> Room()
{
    constexpr int ROWS = 8;
    auto mesh = std::make_shared<Mesh>();
    for (const Vector3 out : {Vector3(1, 0, 0), {-1, 0, 0}, {0, 1, 0}, {0, -1, 0}, {0, 0, 1}, {0, 0, -1}}) {
        // Moving the components round by one gives a direction at right angles to out, and the
        // cross product gives the third.
        const Vector3 side(out.y, out.z, out.x);
        const Vector3 up = Vector3::Cross(out, side);
        const int first = int(mesh->Points.size());
        for (int i = 0; i < (ROWS + 1) * (ROWS + 1); ++i) {
            // Column and row go from 0 to 8 and are mapped to -1 to 1: point 10 is column 1, row
            // 1, and lies at -0.75 both ways.
            const Vector3 place = out + side * (2.0f * float(i % (ROWS + 1)) / ROWS - 1.0f) +
                                  up * (2.0f * float(i / (ROWS + 1)) / ROWS - 1.0f);
            mesh->Points.push_back(place * 20.0f);
            mesh->Colors.push_back({place.x / 2 + 0.5f, place.y / 2 + 0.5f, place.z / 2 + 0.5f});
        }
        // The last point of a row starts no cell and is left out; the last row is not reached at
        // all.
        for (int i = 0; i < ROWS * (ROWS + 1); ++i)
            if (const int corner = first + i; i % (ROWS + 1) < ROWS)
                mesh->Indices.insert(mesh->Indices.end(), {corner, corner + 1, corner + ROWS + 1, corner + 1,
                                                           corner + ROWS + 1, corner + ROWS + 2});
    }
    return mesh;
}

TEST_F(Drawing, APanoramaShowsWhatEachCameraSeesThere)
{
    constexpr int WIDTH = 512;
    SceneObject::Create("Room")->Add<MeshRenderer>(Room(), std::make_shared<Material>(Shaders::UNLIT));
    Daylight light;
    light.HazeStart = 15;
    light.HazeEnd = 35;
    m_Camera->SetLight(std::make_shared<Daylight>(light));
    m_Camera->Orthographic = false;
    m_Camera->Object()->SetPosition({3, -2, 4});
    m_Camera->Object()->SetEuler({30, 70, 0});
    Panorama panorama(*m_Camera, WIDTH);
    for (int side = 0; side < Panorama::SIDES; ++side)
        panorama.Add(side, *panorama.Draw(side));

    m_Camera->Panoramic = true; // the same haze
    m_Camera->FieldOfView = 80;
    // Across edges and corners of whatever it was put together from.
    for (const Vector3 euler :
         {Vector3(0, 70, 0), {0, 115, 0}, {35, 205, 0}, {-35, 295, 0}, {-90, 0, 0}, {80, 30, 0}}) {
        m_Camera->Object()->SetEuler(euler);
        const std::shared_ptr<Picture> direct = Draw();
        float largest = 0;
        for (int x = 0; x < SIZE; ++x)
            for (int y = 0; y < SIZE; ++y) {
                const Vector3 way = m_Camera->RayThrough({float(x) + 0.5f, float(y) + 0.5f}).direction;
                // The panorama was taken at a heading of 70 degrees, which is its middle: 70
                // becomes 180 and thus column 256 of 512. The pitch of 30 is not subtracted, as
                // the panorama stays level.
                const float turn = std::atan2(way.x, way.z) * Numbers::DEGREES - 70.0f + 180.0f;
                // Brings the angle into 0 to 360 first: a heading of -120 gives -10, then 350 and
                // column 497. Heights use the same scale, which puts the horizon at row 128.
                const Color there =
                    panorama.Whole().Pixel(int((turn - 360.0f * std::floor(turn / 360.0f)) / 360.0f * WIDTH),
                                           int((std::asin(way.y) * Numbers::DEGREES + 90.0f) / 360.0f * WIDTH));
                const Color here = direct->Pixel(x, y);
                largest = std::max(
                    {largest, std::fabs(there.r - here.r), std::fabs(there.g - here.g), std::fabs(there.b - here.b)});
            }
        EXPECT_LT(largest, 0.03f) << euler.x << ' ' << euler.y;
    }
}

} // namespace
