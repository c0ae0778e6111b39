/*
 * Draws the surroundings of a camera as six square pictures, the sides of a cube, and bends them
 * into one picture twice as wide as high. Draw renders the side with a given index, and Add fills
 * those pixels of m_Whole whose direction falls on that side. Both take their directions from
 * CUBE, so a picture needs the same index in both. m_Whole is complete once each side has been
 * added.
 */
#include "engine/Panorama.h"

#include "engine/Camera.h"
#include "engine/Picture.h"

#include <array>
#include <future>
#include <thread>

namespace {

/// Pixels that each side sees beyond its edges: there, its neighbours are mixed in the same way.
constexpr int BORDER = 4;

struct Side
{
    Vector3 forward;
    Vector3 up;
};
// The first four look level, each a quarter turn on from the last. Straight up and down, the y
// axis cannot serve as up, so z takes its place.
constexpr Side CUBE[Panorama::SIDES] = {{{0, 0, 1}, {0, 1, 0}},  {{1, 0, 0}, {0, 1, 0}},  {{0, 0, -1}, {0, 1, 0}},
                                        {{-1, 0, 0}, {0, 1, 0}}, {{0, 1, 0}, {0, 0, -1}}, {{0, -1, 0}, {0, 0, 1}}};

/// Sine and cosine of equal steps, from one angle to another.
std::vector<Vector2> Steps(float from, float to, int count)
{
    std::vector<Vector2> steps(static_cast<size_t>(count));
    for (int i = 0; i < count; ++i) {
        const float angle = from + (to - from) * float(i) / float(count);
        steps[size_t(i)] = {std::sin(angle), std::cos(angle)};
    }
    return steps;
}

/// Adds a place between four pixels to a sum.
void Mix(const Picture& picture, float x, float y, std::array<float, 3>& sum)
{
    // Reads the pixel at x and y and its neighbours to the right and in the next row without a
    // check, so these have to exist.
    const size_t row = size_t(picture.Width()) * 3;
    const unsigned char* const corner = picture.Bytes().data() + size_t(y) * row + size_t(x) * 3;
    const float right = x - std::floor(x);
    const float up = y - std::floor(y);
    for (size_t part = 0; part < 3; ++part) {
        const unsigned char* const from = corner + part;
        const float low = float(from[0]) + (float(from[3]) - float(from[0])) * right;
        const float high = float(from[row]) + (float(from[row + 3]) - float(from[row])) * right;
        sum[part] += low + (high - low) * up;
    }
}

} // namespace

Panorama::Panorama(const Camera& camera, int width, int samples)
    : m_Camera(SceneObject::Create(QStringLiteral("Panorama"))->Add<Camera>()),
      m_Ahead(Quaternion::FromEuler({0, camera.Object()->Euler().y, 0})),
      m_Whole(std::make_shared<Picture>(width, width / 2, Picture::Format::RGB24))
{
    const float side = float(width / 2);
    m_Camera->SetEnabled(false); // draws when asked to
    m_Camera->CopySettings(camera);
    m_Camera->Mask &= ~Layers::Mask(Layers::WINDOW_ONLY);
    m_Camera->Panoramic = true;
    // Widened so that the picture without its border spans 90 degrees: at a width of 2048, a side
    // has 1024 pixels and its angle is 2 * atan(1024 / 1016), about 90.45.
    m_Camera->FieldOfView = 2.0f * std::atan(side / (side - 2 * BORDER)) * Numbers::DEGREES;
    m_Camera->SetTarget(std::make_shared<RenderTarget>(width / 2, width / 2, samples));
    m_Camera->Object()->SetPosition(camera.Object()->Position());
}

Panorama::~Panorama()
{
    if (m_Camera)
        m_Camera->Object()->Destroy();
}

std::shared_ptr<Picture> Panorama::Draw(int side)
{
    // Only the camera's turn about y is in m_Ahead, so a tilted camera still gives a level
    // horizon.
    m_Camera->Object()->SetRotation(m_Ahead * Quaternion::LookRotation(CUBE[side].forward, CUBE[side].up));
    m_Camera->Render();
    return m_Camera->Target()->Read(Picture::Format::RGB24);
}

void Panorama::Add(int side, const Picture& picture)
{
    // Each pixel is the mean of four places within it: at their edges, sides have three pixels for one.
    constexpr int PARTS = 4; // the middle, and halfway from there to each edge
    constexpr float HALF_TURN = std::numbers::pi_v<float>;
    const int width = m_Whole->Width();
    const int height = m_Whole->Height();
    const std::vector<Vector2> around = Steps(-HALF_TURN, HALF_TURN, width * PARTS);
    const std::vector<Vector2> upwards = Steps(-HALF_TURN / 2, HALF_TURN / 2, height * PARTS);
    const auto [forward, up] = CUBE[side];
    const Vector3 right = Vector3::Cross(up, forward);
    const float middle = float(picture.Width()) / 2.0f;
    const float scale = middle - BORDER;
    unsigned char* const pixels = m_Whole->EditBytes().data();

    const auto way = [&](int x, int y) {
        const Vector2 turn = around[size_t(x)];
        const Vector2 rise = upwards[size_t(y)];
        const Vector3 world(turn.x * rise.y, rise.x, turn.y * rise.y);
        return Vector3(Vector3::Dot(right, world), Vector3::Dot(up, world), Vector3::Dot(forward, world));
    };
    const auto addRows = [&](int first, int last) {
        for (int y = first; y < last; ++y)
            for (int x = 0; x < width; ++x) {
                const Vector3 seen = way(x * PARTS + 2, y * PARTS + 2);
                // z has to be the largest part, which also keeps it well above 0 for the divisions
                // below.
                if (seen.z < std::max(std::fabs(seen.x), std::fabs(seen.y)))
                    continue; // on another side
                std::array<float, 3> sum{};
                for (const int partY : {1, 3})
                    for (const int partX : {1, 3}) {
                        const Vector3 place = way(x * PARTS + partX, y * PARTS + partY);
                        // Pixel centres lie at halves, hence the 0.5. In a side of 1024 pixels the
                        // cube's edge, x / z = 1, falls at 512 + 508 - 0.5 = 1019.5, which leaves
                        // the border for places just beyond it.
                        Mix(picture, middle + place.x / place.z * scale - 0.5f,
                            middle + place.y / place.z * scale - 0.5f, sum);
                    }
                unsigned char* const to = pixels + (size_t(y) * width + x) * 3;
                for (size_t part = 0; part < 3; ++part)
                    to[part] = static_cast<unsigned char>(sum[part] / 4.0f + 0.5f);
            }
    };
    const int bands = std::max(1, int(std::thread::hardware_concurrency()));
    std::vector<std::future<void>> work;
    // Bands share no rows, so no lock is needed: 10 rows in 4 bands split at 2, 5 and 7.
    for (int i = 0; i < bands; ++i)
        work.push_back(std::async(std::launch::async, addRows, height * i / bands, height * (i + 1) / bands));
    for (std::future<void>& band : work)
        band.get();
}
