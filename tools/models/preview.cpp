/*
 * Renders model files to one PNG without a graphics card. Each model is read whole, its map of
 * surfaces is coloured with a kit, and for every pose and side a cell is drawn: vertices are
 * posed, seen through a camera and filled triangle by triangle against a depth buffer. Poses come
 * from the file, from a body that is stepped through a move, or are the model at rest. Colours are
 * mixed as linear light and turned back for display at the end. Other options save just the
 * texture or print a table of the clips.
 */
#include "Model.h"
#include "animation3d/body/PlayerBody.h"
#include "view3d/PlayerParts.h"

#include <QCommandLineParser>
#include <QDir>
#include <QGuiApplication>
#include <QImage>
#include <QPainter>

#include <array>
#include <cmath>
#include <cstring>
#include <iostream>
#include <limits>
#include <optional>

/// Draws models into a picture, lit as in the program, so that one can look at them without it.
namespace {

// Light adds up only in linear values, so colours pass through here before they are mixed or lit.
Vector3 Linear(QRgb color)
{
    const auto channel = [](int value) { return std::pow(static_cast<float>(value) / 255.0f, 2.2f); };
    return {channel(qRed(color)), channel(qGreen(color)), channel(qBlue(color))};
}

QRgb Shown(Vector3 color)
{
    const auto channel = [](float light) {
        // Compresses bright light before the conversion for display: 1.0 becomes 1.12 / 1.38 =
        // 0.81 and is shown as 232. Very strong light still passes 1, hence the clamp.
        const float toned = light * (1.0f + 0.12f * light) / (1.0f + 0.38f * light);
        return static_cast<int>(std::clamp(std::pow(std::max(0.0f, toned), 1.0f / 2.2f), 0.0f, 1.0f) * 255.0f + 0.5f);
    };
    return qRgb(channel(color.x), channel(color.y), channel(color.z));
}

struct Kit
{
    // As 0xRRGGBB. Second colours stripes, number, collar, sleeve ends and sock tops.
    QRgb Skin, Hair, Shirt, Second, Shorts, Boots;
    bool Stripes;
    bool Keeper = false; ///< long sleeves and gloves
};

// The first three are dealt out in turn; the keeper's, the last, must be asked for.
constexpr Kit KITS[] = {{0xE3B08C, 0x2A1A12, 0xC8141E, 0xF4F4F4, 0xF4F4F4, 0x16161A, false},
                        {0x6A4430, 0x120E0C, 0x1450B4, 0xF4D020, 0x123C8C, 0xF0E010, true},
                        {0xB5805A, 0x3A2414, 0x2E9E48, 0x101010, 0x101010, 0xF0F0F0, false},
                        {0xE3B08C, 0x8A6A3A, 0xF0C814, 0x202020, 0x202020, 0xE04010, false, true}};

// Keeps the whole file in memory and gives out pointers into it, which are valid only as long as
// the File lives.
class File
{
public:
    explicit File(const QString& name)
    {
        std::FILE* file = std::fopen(name.toLocal8Bit().constData(), "rb");
        if (!file)
            throw std::runtime_error("Cannot read " + name.toStdString());
        std::fseek(file, 0, SEEK_END);
        m_Bytes.resize(static_cast<std::size_t>(std::ftell(file)));
        std::rewind(file);
        const std::size_t read = std::fread(m_Bytes.data(), 1, m_Bytes.size(), file);
        std::fclose(file);
        // The order matters: the header may be looked at only once enough bytes for it have been
        // read.
        if (read != m_Bytes.size() || read < sizeof(ModelFormat::Header) || Head().Magic != ModelFormat::MAGIC ||
            Head().FileSize != read)
            throw std::runtime_error("Not a model: " + name.toStdString());
    }
    const ModelFormat::Header& Head() const { return *At<ModelFormat::Header>(0); }
    // The place is in bytes from the start of the file. Take it from the header, and choose T to
    // match what lies there.
    template <typename T>
    const T* At(std::uint32_t place) const
    {
        return reinterpret_cast<const T*>(m_Bytes.data() + place);
    }

private:
    std::vector<char> m_Bytes;
};

// Turns the map of surfaces into a picture in the kit's colours. Stripes and number are first
// drawn on a transparent cloth, which is then laid over the shirt and over tokens' pictures only.
QImage Painted(const File& file, const Kit& kit, const QString& number)
{
    const int mapSize = static_cast<int>(file.Head().MapSize);
    // Small maps are enlarged so that the number stays readable: with a map of 256, each of its
    // points covers 2 by 2 pixels.
    const int size = std::max(512, mapSize);
    // Surfaces that are not set below stay black.
    std::array<QRgb, static_cast<std::size_t>(Surface::Count)> colors{};
    const auto set = [&](std::initializer_list<Surface> surfaces, QRgb color) {
        for (Surface surface : surfaces)
            colors[static_cast<std::size_t>(surface)] = color | 0xFF000000;
    };
    using enum Surface;
    const auto times = [](QRgb c, float r, float g, float b) {
        return qRgb(static_cast<int>(qRed(c) * r), static_cast<int>(qGreen(c) * g), static_cast<int>(qBlue(c) * b));
    };
    set({Skin, Arm, Hand, Leg}, kit.Skin);
    // Must come after the skin has been set, since it replaces two of those surfaces.
    if (kit.Keeper) {
        set({Arm}, kit.Shirt);
        set({Hand}, 0xF4F4F4);
    }
    set({Lips}, times(kit.Skin, 0.86f, 0.56f, 0.54f));
    set({EyeWhite}, 0xECE8E2);
    set({Iris, Hollow}, 0x1C1210);
    set({Brow, Hair}, kit.Hair);
    set({Shirt, ShirtFlank, Sleeve, Socks, SockShin}, kit.Shirt);
    set({SleeveEnd, Collar, SockTop}, kit.Second);
    set({Shorts, ShortsFlank}, kit.Shorts);
    set({Boots}, kit.Boots);
    set({Sole}, 0xC8C8C8);
    set({Bone}, 0xE8E0C8);
    set({Edge}, kit.Second);
    set({Picture}, kit.Shirt);

    // Stripes and a number, as seen from the front and from behind.
    QImage cloth(size, size, QImage::Format_ARGB32);
    cloth.fill(Qt::transparent);
    QPainter painter(&cloth);
    // The map's size is what tells a token from a figure here. A token has a single view, so the
    // loop stops after one side.
    const bool token = mapSize < 512;
    for (int side : {0, 1}) {
        if (side && token)
            break;
        const ModelFormat::View& view = file.Head().Views[side];
        // From metres on the figure to pixels, through the same views that the model was unfolded
        // with. In y the result is turned over, because image rows count from the top.
        const auto x = [&](float place) {
            const float t = (place - view.Place[0]) / (view.Place[2] - view.Place[0]);
            return (view.Texture[0] + (view.Texture[2] - view.Texture[0]) * t) * static_cast<float>(size);
        };
        const auto y = [&](float place) {
            const float t = (place - view.Place[1]) / (view.Place[3] - view.Place[1]);
            return (1.0f - view.Texture[1] - (view.Texture[3] - view.Texture[1]) * t) * static_cast<float>(size);
        };
        const auto box = [&](float left, float bottom, float right, float top) {
            // In the front view positive x lies on the left, so left and right come out swapped;
            // normalized() puts them in order.
            return QRectF(QPointF(x(left), y(top)), QPointF(x(right), y(bottom))).normalized();
        };
        if (kit.Stripes)
            for (float left = -0.245f; left < 0.2f; left += 0.14f)
                painter.fillRect(box(left, 0.8f, left + 0.07f, 1.7f), QColor(kit.Second));
        QFont font("Noto Sans");
        font.setBold(true);
        // A token's number fills most of its picture. A figure has a small one on the chest, 8 cm
        // high, and one of 24 cm on the back.
        const QRectF place = token  ? QRectF(size * 0.1, size * 0.25, size * 0.72, size * 0.58)
                             : side ? box(-0.14f, 1.1f, 0.14f, 1.34f)
                                    : box(-0.045f, 1.22f, 0.045f, 1.3f);
        font.setPixelSize(static_cast<int>(place.height() * 1.2));
        painter.setFont(font);
        painter.setPen(QColor(kit.Stripes ? QRgb(0xFFFFFF) : kit.Second));
        // The wider rectangle has the same centre, and keeps the text from being cut off at the
        // edges.
        painter.drawText(place.adjusted(-40, -40, 40, 40), Qt::AlignCenter, number);
    }
    painter.end();

    QImage image(size, size, QImage::Format_RGB32);
    const auto* map = file.At<ModelFormat::Texel>(file.Head().MapAt);
    for (int y = 0; y < size; ++y)
        for (int x = 0; x < size; ++x) {
            // Multiplying before dividing keeps the integer scaling exact: with a map of 256 on
            // 512 pixels, row 5 reads row 2.
            const ModelFormat::Texel texel = map[y * mapSize / size * mapSize + x * mapSize / size];
            const auto color = [&](std::uint8_t surface) {
                Vector3 c = Linear(colors[surface]);
                const QRgb over = cloth.pixel(x, y);
                // Flanks and sleeves are surfaces of their own and therefore get no stripes.
                if (surface == static_cast<std::uint8_t>(Surface::Shirt) ||
                    surface == static_cast<std::uint8_t>(Surface::Picture))
                    c = Vector3::Mix(c, Linear(over), static_cast<float>(qAlpha(over)) / 255.0f);
                return c;
            };
            // The mix goes from 0, all first surface, to 255, all second. A shade of 128 leaves
            // the colour as it is.
            const Vector3 c =
                Vector3::Mix(color(texel.Surface), color(texel.Other), static_cast<float>(texel.Mix) / 255.0f) *
                (static_cast<float>(texel.Shade) / 128.0f);
            // No tone curve here: Draw turns this picture into linear light again, and the curve
            // must be applied only once, after lighting.
            const auto channel = [](float v) {
                return static_cast<int>(std::pow(std::clamp(v, 0.0f, 1.0f), 1.0f / 2.2f) * 255.0f);
            };
            image.setPixel(x, y, qRgb(channel(c.x), channel(c.y), channel(c.z)));
        }
    return image;
}

/// Looks at the ground's middle, or higher, from all round.
struct Camera
{
    Vector3 Place, Right, Up, Ahead;
    float Zoom;
    QPointF Middle;

    Camera(float degrees, float pitch, float distance, Vector3 target, float zoom, QPointF middle)
        : Zoom(zoom), Middle(middle)
    {
        const float a = degrees * 0.0174533f;
        const float p = pitch * 0.0174533f;
        // At 0 degrees the camera stands at positive z and sees the front; at 90 it stands at
        // positive x.
        Ahead = Vector3{-std::sin(a) * std::cos(p), -std::sin(p), -std::cos(a) * std::cos(p)};
        // Needs a pitch clearly below 90 degrees: looking straight down, Ahead is parallel to the
        // upward axis and the product vanishes.
        Right = Vector3::Cross({0, 1, 0}, Ahead).Normalized();
        Up = Vector3::Cross(Ahead, Right);
        Place = target - Ahead * distance;
    }
    /// Points and depth.
    Vector3 Seen(Vector3 p) const
    {
        const Vector3 d = p - Place;
        const float depth = Vector3::Dot(d, Ahead);
        // Dividing by depth makes far things small, so points must lie in front of the camera. The
        // depth is handed on because Canvas needs it to interpolate correctly.
        return {static_cast<float>(Middle.x()) + Vector3::Dot(d, Right) / depth * Zoom,
                static_cast<float>(Middle.y()) - Vector3::Dot(d, Up) / depth * Zoom, depth};
    }
};

// A picture with a depth for each pixel, so that triangles may be drawn in any order.
class Canvas
{
public:
    Canvas(int width, int height)
        : Image(width, height, QImage::Format_RGB32),
          m_Depth(static_cast<std::size_t>(width) * static_cast<std::size_t>(height), std::numeric_limits<float>::max())
    {
        // The colour of the ground, which Draw darkens for its shadow; change both together.
        Image.fill(Shown({0.125f, 0.33f, 0.06f}));
    }

    // Calls pixel with the weights of the three corners, which add up to 1, and stores the colour
    // it returns. With tested false, neither winding nor depth matters, and no depth is left
    // behind: whatever is drawn later covers it.
    template <typename Pixel>
    void Triangle(const Vector3 (&p)[3], bool tested, Pixel&& pixel)
    {
        const float area = (p[1].x - p[0].x) * (p[2].y - p[0].y) - (p[1].y - p[0].y) * (p[2].x - p[0].x);
        // A triangle without area has no inside, and the area is a divisor below.
        if (std::abs(area) < 1e-6f || (tested && area < 0.0f)) // from behind
            return;
        const int left = std::max(0, static_cast<int>(std::min({p[0].x, p[1].x, p[2].x})));
        const int right = std::min(Image.width() - 1, static_cast<int>(std::max({p[0].x, p[1].x, p[2].x})) + 1);
        const int top = std::max(0, static_cast<int>(std::min({p[0].y, p[1].y, p[2].y})));
        const int bottom = std::min(Image.height() - 1, static_cast<int>(std::max({p[0].y, p[1].y, p[2].y})) + 1);
        for (int y = top; y <= bottom; ++y)
            for (int x = left; x <= right; ++x) {
                const float px = static_cast<float>(x) + 0.5f - p[0].x;
                const float py = static_cast<float>(y) + 0.5f - p[0].y;
                // Weights of the second and third corner as they appear in the picture, not yet in
                // space.
                float v = (px * (p[2].y - p[0].y) - py * (p[2].x - p[0].x)) / area;
                float w = ((p[1].x - p[0].x) * py - (p[1].y - p[0].y) * px) / area;
                if (v < 0.0f || w < 0.0f || v + w > 1.0f)
                    continue;
                // Weights divided by depth are what changes evenly across the picture. Halfway
                // between corners at depths 2 and 6, the depth is 1 / (0.25 + 0.083) = 3, and the
                // far corner's weight is 0.5 * 3 / 6 = 0.25. Without this, the texture would slide
                // across slanted triangles.
                const float u = (1.0f - v - w) / p[0].z;
                const float depth = 1.0f / (u + v / p[1].z + w / p[2].z);
                v *= depth / p[1].z;
                w *= depth / p[2].z;
                float& nearest = m_Depth[static_cast<std::size_t>(y) * static_cast<std::size_t>(Image.width()) +
                                         static_cast<std::size_t>(x)];
                if (tested && depth >= nearest)
                    continue;
                if (tested)
                    nearest = depth;
                // Written straight into the row, which requires a format of 32 bits a pixel.
                reinterpret_cast<QRgb*>(Image.scanLine(y))[x] = pixel(1.0f - v - w, v, w);
            }
    }

    QImage Image;

private:
    std::vector<float> m_Depth;
};

// Draws one level of a model in one pose, the shadow first and without depth, then the body over
// it.
void Draw(Canvas& canvas, const Camera& camera, const File& file, const QImage& texture, int levelIndex,
          const ModelFormat::Pose& pose)
{
    const ModelFormat::Level& level = file.Head().Levels[levelIndex];
    const auto* vertices = file.At<ModelFormat::Vertex>(file.Head().VerticesAt);
    const auto* indices = file.At<std::uint16_t>(file.Head().IndicesAt) + level.FirstIndex;
    const Vector3 sun = Vector3{-0.45f, 0.80f, 0.42f}.Normalized();

    std::vector<Vector3> places;
    std::vector<Vector3> normals;
    // This level's indices stay within its VertexCount, so the vertices of finer levels need not
    // be posed.
    for (std::uint32_t i = 0; i < level.VertexCount; ++i) {
        ModelFormat::Vertex vertex = vertices[i];
        const Vector3 p = Posed(vertex, pose);
        // Finds the posed normal by posing a second point 1 mm along it. The difference, times
        // 1000, is the direction after all bones have had their share.
        for (int axis = 0; axis < 3; ++axis)
            vertex.Position[axis] += static_cast<float>(vertex.Normal[axis]) / 32767.0f * 0.001f;
        places.push_back(p);
        normals.push_back((Posed(vertex, pose) - p) * 1000.0f);
    }
    const QRgb shadow = Shown(Vector3{0.125f, 0.33f, 0.06f} * 0.45f);
    for (std::uint32_t i = 0; i < level.IndexCount; i += 3) {
        Vector3 flat[3];
        for (std::uint32_t c = 0; c < 3; ++c) {
            const Vector3 p = places[indices[i + c]];
            // Follows the sunlight down to height 0. A point 1.6 m up lands 1.6 * 0.45 / 0.80 =
            // 0.9 m further in x, and 0.84 m back in z.
            flat[c] = camera.Seen(p - sun * (p.y / sun.y));
        }
        // One flat colour, so overlapping triangles do not darken each other.
        canvas.Triangle(flat, false, [&](float, float, float) { return shadow; });
    }
    for (std::uint32_t i = 0; i < level.IndexCount; i += 3) {
        const std::uint16_t* t = indices + i;
        const Vector3 seen[3] = {camera.Seen(places[t[0]]), camera.Seen(places[t[1]]), camera.Seen(places[t[2]])};
        canvas.Triangle(seen, true, [&](float u, float v, float w) {
            // Blends a value of the three vertices with the corrected weights, whatever its type.
            const auto mixed = [&](auto&& value) { return value(t[0]) * u + value(t[1]) * v + value(t[2]) * w; };
            const Vector3 n = mixed([&](int c) { return normals[static_cast<std::size_t>(c)]; }).Normalized();
            const Vector3 p = mixed([&](int c) { return places[static_cast<std::size_t>(c)]; });
            const float a = mixed([&](int c) { return static_cast<float>(vertices[c].Ambient) / 32767.0f; });
            const float tx = mixed([&](int c) { return static_cast<float>(vertices[c].Texture[0]) / 65535.0f; });
            const float ty = mixed([&](int c) { return static_cast<float>(vertices[c].Texture[1]) / 65535.0f; });
            // Between four points of the texture.
            const float sx = tx * static_cast<float>(texture.width()) - 0.5f;
            // The half moves from pixel borders to pixel centres. Texture coordinates count from
            // below and rows from above, hence 1 - ty.
            const float sy = (1.0f - ty) * static_cast<float>(texture.height()) - 0.5f;
            const auto at = [&](int dx, int dy) {
                // floor and not a plain cast, as sx can be just below 0. The clamp repeats the
                // outermost pixels.
                return Linear(
                    texture.pixel(std::clamp(static_cast<int>(std::floor(sx)) + dx, 0, texture.width() - 1),
                                  std::clamp(static_cast<int>(std::floor(sy)) + dy, 0, texture.height() - 1)));
            };
            const float fx = sx - std::floor(sx);
            const float fy = sy - std::floor(sy);
            const Vector3 color =
                Vector3::Mix(Vector3::Mix(at(0, 0), at(1, 0), fx), Vector3::Mix(at(0, 1), at(1, 1), fx), fy);
            // Sunlight reaches a little round the body: a surface edge-on to the sun still gets
            // 0.25 / 1.25 = 0.2, and it ends at a cosine of -0.25. Squaring it below softens the
            // fall.
            const float s = std::max(0.0f, (Vector3::Dot(n, sun) + 0.25f) / 1.25f);
            // Surfaces facing down get the greenish light of the ground, those facing up the light
            // of the sky.
            const Vector3 sky = Vector3::Mix({0.20f, 0.27f, 0.13f}, {0.52f, 0.60f, 0.72f}, n.y * 0.5f + 0.5f);
            // Ambient scales the sky's light fully but the sun's only in part: at 0, 55 percent of
            // the sun remains.
            const Vector3 light = sky * a + Vector3{1.35f, 1.27f, 1.12f} * (s * s * (0.45f * a + 0.55f));
            // Nearly 0 where a surface faces the camera and 1 at the outline. It adds a faint
            // gleam there, more on surfaces that face up.
            const float edge = std::pow(1.0f - std::abs(Vector3::Dot(n, (camera.Place - p).Normalized())), 4.0f);
            return Shown(Vector3::Scale(color, light) +
                         Vector3{0.35f, 0.40f, 0.45f} * (a * 0.22f * edge * (n.y + 1.0f) / 2.0f));
        });
    }
}

/// What he holds, or bounces.
void DrawBall(Canvas& canvas, const Camera& camera, Vector3 middle)
{
    constexpr int PARTS = 14;
    // A point on a ball of radius 1: along goes once round, up from the lowest point to the
    // highest.
    const auto point = [&](int along, int up) {
        const float a = static_cast<float>(along) * 6.2831853f / PARTS;
        const float b = static_cast<float>(up) * 3.1415927f / PARTS - 1.5707963f;
        return Vector3{std::cos(b) * std::sin(a), std::sin(b), std::cos(b) * std::cos(a)};
    };
    for (int up = 0; up < PARTS; ++up)
        for (int along = 0; along < PARTS; ++along) {
            const Vector3 corners[] = {point(along, up), point(along + 1, up), point(along + 1, up + 1),
                                       point(along, up + 1)};
            // One brightness for a whole patch, from its first corner, without regard to the sun
            // used in Draw. Every fifth patch is darker, which gives a pattern.
            const float light = 0.45f + 0.5f * std::max(0.0f, corners[0].y) + ((up + along) % 5 == 0 ? -0.35f : 0.0f);
            // Each patch is drawn in both windings. Triangle drops the one seen from behind, and
            // the depth test leaves the near half of the ball in view.
            for (const auto& [a, b, c] : {std::array{0, 1, 2}, {0, 2, 3}, {0, 2, 1}, {0, 3, 2}}) {
                const Vector3 seen[] = {camera.Seen(middle + corners[a] * 0.11f),
                                        camera.Seen(middle + corners[b] * 0.11f),
                                        camera.Seen(middle + corners[c] * 0.11f)};
                canvas.Triangle(seen, true, [&](float, float, float) { return Shown({light, light, light}); });
            }
        }
}

Clips Read(const QString& folder)
{
    Clips clips;
    const QDir texts(folder);
    // Sorted by name, so the clips are added in the same order on any machine.
    for (const QString& name : texts.entryList({"*.txt"}, QDir::Files, QDir::Name)) {
        QFile file(texts.filePath(name));
        if (!file.open(QIODevice::ReadOnly))
            throw std::runtime_error("Cannot read " + name.toStdString());
        // Add answers with a text when something is wrong and with an empty one otherwise.
        if (const std::string error = clips.Add(file.readAll().toStdString()); !error.empty())
            throw std::runtime_error(name.toStdString() + ", " + error);
    }
    return clips;
}

/// For catalogues of actions: seconds, and metres in his own frame.
void PrintMarks(const File& file, const Clips& clips)
{
    BodyPoser body(file.Head().Bones);
    const auto place = [&](const Clip& clip, float time) {
        // A time below 0 stands for a moment that the clip does not have; its ball is printed as
        // zeros.
        const Vector3 ball = time >= 0.0f ? clip.BallAt(time, body) : Vector3();
        return QString::asprintf("%6.2f (%5.2f %5.2f %5.2f)", time, ball.x, ball.y, ball.z);
    };
    std::cout
        << "action                         length   free  contact (right up ahead)    release                     "
           "carried\n";
    for (int type = 0; type < 100; ++type) {
        const Clip* const clip = PlayerBody::ClipOf(type, clips);
        // Numbers without a clip are passed over, so gaps among the actions do no harm.
        if (!clip)
            continue;
        const Vector2 way = clip->Way(clip->Length);
        std::cout << QString::asprintf("%3d %-26s %6.2f %6.2f %s %s %5.2f %5.2f\n", type, clip->Name.c_str(),
                                       clip->Length, clip->Free, qPrintable(place(*clip, clip->Contact)),
                                       qPrintable(place(*clip, clip->Release)), way.x, way.y)
                         .toStdString();
    }
}

struct Moment
{
    // All zero by default, which draws nothing: every vertex falls on one point, and triangles
    // without area are skipped.
    ModelFormat::Pose Pose{};
    std::optional<Vector3> Ball{};
};

/// What a player does, in pictures.
std::vector<Moment> Played(const File& file, const Clips& clips, const QString& move, float from, float rate,
                           bool mirrored)
{
    // A move that begins with a letter names a state. SOCCER_PASS@3 is that state at speed 3, 3:90
    // is speed 3 at 90 degrees, and 0-6 starts at 0 and gains 6. The move must not be empty.
    const QString state = move.at(0).isLetter() ? move.section('@', 0, 0) : QString();
    const QString way = state.isEmpty() ? move : move.section('@', 1);
    const QString speeds = way.section(':', 0, 0);
    const float speed = speeds.section('-', 0, 0).toFloat();
    const float gain = speeds.contains('-') ? speeds.section('-', 1).toFloat() - speed : 0.0f;
    const float direction = way.section(':', 1).toFloat() * 0.0174533f;

    PlayerBody body(file.Head().Bones, 1, clips);
    PlayerBody::Placement placement;
    body.Controller.Set("isGoalkeeper", state.contains("GK"));
    body.Controller.Set("isMirrored", mirrored);
    std::vector<Moment> pictures;
    // The ball as his hands hold it: left and right, or where he last met it.
    Vector2 hands;
    // Keeps track of which hands hold the ball: HoldLeft gives 1 and 0, HoldRight 0 and 1, any
    // other Hold both. The controller is told as well, since its states may depend on it.
    const Subscription calls = body.Controller.Told.Subscribe([&](const AnimationController::Call& call) {
        if (call.Operation.starts_with("Hold"))
            hands = {call.Operation != "HoldRight" ? 1.0f : 0.0f, call.Operation != "HoldLeft" ? 1.0f : 0.0f};
        else if (call.Operation.starts_with("Release"))
            hands = {};
        body.Controller.Set("holdsBall", hands.Length() > 0.0f ? 1.0f : 0.0f);
    });
    // A dribbled ball comes before a held one; with neither, the picture has none.
    const auto ball = [&]() -> std::optional<Vector3> {
        if (body.Controller.Is("dribbles"))
            return body.DribbledBall();
        return hands.Length() > 0.0f ? std::optional(body.HeldBall(hands.x, hands.y)) : std::nullopt;
    };
    // For a state this is 0 only until frame 0, where its real length is known. The loop reads it
    // anew each time.
    float length = state.isEmpty() ? (gain != 0.0f ? 1.8f : 1.0f) : 0.0f;
    // Runs at 60 frames a second and begins two seconds early, so that the body is already in its
    // stride when the move starts.
    for (int frame = -120; frame <= static_cast<int>(length * 60.0f); ++frame) {
        if (frame == 0 && !state.isEmpty()) {
            if (!body.Controller.Play(state.toStdString()))
                throw std::runtime_error("There is no state " + state.toStdString());
            // A quarter of a second more than the action, and never less than 1.25 s in all.
            length = std::max(1.0f, body.Controller.Current().Length) + 0.25f;
        }
        // A change of speed is spread over the first second; before frame 0 the first speed holds.
        const float done = std::clamp(static_cast<float>(frame) / 60.0f, 0.0f, 1.0f);
        const Vector2 velocity = Vector2{std::sin(direction), std::cos(direction)} * (speed + gain * done);
        body.Controller.Set("sidewaysSpeed", velocity.x * 2.0f);
        body.Controller.Set("forwardSpeed", velocity.y * 2.0f);
        placement.Position += Vector3{velocity.x, 0.0f, velocity.y} * (body.Shown().Size() / 60.0f);
        body.Step(1.0f / 60.0f, placement);
        // At 12 pictures a second every fifth frame is kept. The step is a whole number of frames,
        // so a rate of 25 gives every second frame, and rates above 60 give every frame.
        if (frame >= from * 60.0f && frame % std::max(1, static_cast<int>(60.0f / rate)) == 0)
            pictures.push_back({body.Shown().Pose(), ball()});
    }
    return pictures;
}

} // namespace

int main(int count, char** arguments)
{
    // Must be set before the application is made; it lets fonts and images work without a display.
    qputenv("QT_QPA_PLATFORM", "offscreen");
    QGuiApplication application(count, arguments);
    QCommandLineParser parser;
    parser.setApplicationDescription("Draws models as a PNG: a row for each model and pose, a column for each side.");
    parser.addHelpOption();
    parser.addPositionalArgument("picture", "the PNG to write");
    parser.addPositionalArgument("models", "files that veldrin-models wrote", "MODEL...");
    parser.addOption({"poses", "numbers in the file, or all; -1 is the model at rest", "list", "0"});
    parser.addOption({"sides", "degrees to the player's right that he is seen from", "list", "0,45,90,180"});
    parser.addOption({"level", "0 is the finest", "level", "0"});
    parser.addOption({"size", "width of a cell", "pixels", "360"});
    parser.addOption({"face", "the head alone"});
    parser.addOption({"pitch", "how steeply one looks down", "degrees", "8"});
    parser.addOption({"kit", "0 to 3, a keeper; else they take turns", "kit", "-1"});
    parser.addOption({"across", "poses go across, one side only"});
    parser.addOption({"texture", "the texture itself"});
    parser.addOption(
        {"moves",
         "pictures of players who move, a row for each side. Each move is a state, a "
         "speed (m/s), both (SOCCER_PASS@3), a speed and a direction (3:90 to his right), or two speeds (0-6)",
         "list"});
    parser.addOption({"marks", "no picture, but when and where each action meets the ball"});
    parser.addOption({"clips", "the folder of their texts", "folder", "assets/Players"});
    parser.addOption({"from", "seconds to leave out; below 0, what comes before", "seconds", "0"});
    parser.addOption({"rate", "pictures a second", "rate", "12"});
    parser.addOption({"zoom", "how large he is", "zoom", "3.3"});
    parser.addOption({"mirrored", "on the other side"});
    parser.process(application);
    QStringList files = parser.positionalArguments();
    // Shows the usage and ends the program, so at least one model is there below.
    if (files.size() < 2)
        parser.showHelp(2);
    const QString picture = files.takeFirst();

    try {
        struct Cell
        {
            // Points into models, which must outlive the cells.
            const File* Model;
            QImage Texture;
            Moment Shown;
            float Side;
        };
        // Held by pointer, so a File stays in place while the vector grows and cells refer to it.
        std::vector<std::unique_ptr<File>> models;
        std::vector<Cell> cells;
        const QStringList sides = parser.value("sides").split(',');
        int columns = static_cast<int>(sides.size());
        int kit = 0;
        for (const QString& name : files) {
            models.push_back(std::make_unique<File>(name));
            const File& file = *models.back();
            const int chosen = parser.value("kit").toInt();
            // The counter moves on only when no kit was chosen.
            const QImage texture = Painted(file, KITS[chosen >= 0 ? chosen : kit++ % 3], "10");
            // Ends with the first model; further files are not looked at. The same goes for the
            // marks below.
            if (parser.isSet("texture"))
                return texture.save(picture) ? 0 : 1;
            if (parser.isSet("marks")) {
                PrintMarks(file, Read(parser.value("clips")));
                return 0;
            }
            if (parser.isSet("moves")) {
                const Clips clips = Read(parser.value("clips"));
                std::vector<std::vector<Moment>> rows;
                for (const QString& move : parser.value("moves").split(','))
                    rows.push_back(Played(file, clips, move, parser.value("from").toFloat(),
                                          parser.value("rate").toFloat(), parser.isSet("mirrored")));
                // The longest move sets the number of columns. Shorter rows are filled up with
                // empty moments, or the following row would slip into the gap.
                columns = 0;
                for (const auto& row : rows)
                    columns = std::max(columns, static_cast<int>(row.size()));
                for (const auto& row : rows)
                    for (const QString& side : sides)
                        for (std::size_t i = 0; i < static_cast<std::size_t>(columns); ++i)
                            cells.push_back({&file, texture, i < row.size() ? row[i] : Moment(), side.toFloat()});
                continue;
            }
            QStringList poses = parser.value("poses").split(',');
            if (poses == QStringList{"all"}) {
                poses.clear();
                for (std::uint32_t i = 0; i < file.Head().PoseCount; ++i)
                    poses << QString::number(i);
            }
            if (parser.isSet("across"))
                columns = std::min<int>(8, static_cast<int>(poses.size()));
            for (const QString& number : poses) {
                ModelFormat::Pose pose{};
                // Ones on the diagonal of each bone's three rows and no shift: the model at rest.
                // It has no bounds of its own, so the height comes from the header.
                for (int row = 0; row < ModelFormat::BONES * 3; ++row)
                    pose.Rows[row][row % 3] = 1.0f;
                std::memcpy(pose.Highest, file.Head().Highest, sizeof pose.Highest);
                // A number that is negative or beyond the file leaves the model at rest.
                if (number.toInt() >= 0 && number.toUInt() < file.Head().PoseCount)
                    pose = file.At<ModelFormat::Pose>(file.Head().PosesAt)[number.toInt()];
                for (const QString& side : sides)
                    cells.push_back({&file, texture, {pose}, side.toFloat()});
            }
        }
        // Cells are drawn at twice their size and scaled down at the end, which smooths the edges.
        constexpr int FINE = 2;
        const bool face = parser.isSet("face");
        const int width = parser.value("size").toInt() * FINE;
        const int height = face ? width : width * 5 / 4;
        // Rounded up, so a last row that is not full still has room: 9 cells in 4 columns make 3
        // rows.
        const int rows = (static_cast<int>(cells.size()) + columns - 1) / columns;
        QImage sheet(columns * width / FINE, rows * height / FINE, QImage::Format_RGB32);
        QPainter painter(&sheet);
        for (std::size_t i = 0; i < cells.size(); ++i) {
            const Cell& cell = cells[i];
            // New for each cell, so no depth is left over from the one before.
            Canvas canvas(width, height);
            Vector3 target{0, (cell.Shown.Pose.Highest[1] + cell.Shown.Pose.Lowest[1]) * 0.5f, 0};
            // A fixed height, so that jumps and falls show as such from one picture to the next
            // instead of being centred away.
            if (parser.isSet("moves"))
                target.y = 1.0f;
            if (face) {
                // The eyes are treated as a vertex that belongs wholly to the head, so the view
                // follows them in any pose.
                ModelFormat::Vertex eyes{};
                std::copy(std::begin(cell.Model->Head().Eyes), std::end(cell.Model->Head().Eyes), eyes.Position);
                eyes.Bones[0] = static_cast<std::uint8_t>(BodyBone::Head);
                eyes.Weights[0] = 255;
                target = Posed(eyes, cell.Shown.Pose) - Vector3{0, 0.03f, 0.09f};
            }
            // Distance over zoom is the width seen at the target: 6 / 3.3 = 1.8 m for a figure, 6
            // / 2.5 = 2.4 m for moves and 1.2 / 2.9 = 0.4 m for a face.
            const Camera camera(cell.Side, parser.value("pitch").toFloat(), face ? 1.2f : 6.0f, target,
                                static_cast<float>(width) * (face                    ? 2.9f
                                                             : parser.isSet("moves") ? 2.5f
                                                                                     : 3.3f),
                                QPointF(width / 2.0, height / 2.0));
            Draw(canvas, camera, *cell.Model, cell.Texture, parser.value("level").toInt(), cell.Shown.Pose);
            // Drawn after the body, but tested against the same depths, so hands in front of the
            // ball still cover it.
            if (cell.Shown.Ball)
                DrawBall(canvas, camera, *cell.Shown.Ball);
            const int column = static_cast<int>(i) % columns;
            const int row = static_cast<int>(i) / columns;
            painter.drawImage(
                column * width / FINE, row * height / FINE,
                canvas.Image.scaled(width / FINE, height / FINE, Qt::IgnoreAspectRatio, Qt::SmoothTransformation));
        }
        // The painter must let go of the sheet before it is saved.
        painter.end();
        return sheet.save(picture) ? 0 : 1;
    } catch (const std::exception& error) {
        std::cerr << error.what() << "\n";
        return 1;
    }
}
