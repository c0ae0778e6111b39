/*
 * Paints the pictures for a stadium's surfaces in code. Turf() and Sky() are worked out pixel by
 * pixel in Computed(), from the soft spots of Noise; the others draw with QPainter. Tiled() wraps
 * such a function in a texture that repeats, so whatever crosses a side edge has to go on at the
 * opposite one. The random generators start from fixed seeds. SkyHeight() ties the sky's picture
 * to the dome that carries it, so both have to use it.
 */
#include "view3d/stadium/StadiumPictures.h"

#include "engine/Picture.h"
#include "engine/Random.h"
#include "engine/TextDrawing.h"
#include "engine/Texture.h"
#include "view3d/stadium/StadiumDesign.h"

#include <QPainter>

#include <cmath>

namespace {

/// Soft spots that go on across the picture's edges.
class Noise
{
public:
    Noise(unsigned seed, int columns, int rows) : m_Columns(columns), m_Rows(rows)
    {
        Random random(seed);
        m_Values.resize(size_t(columns) * rows);
        for (float& value : m_Values)
            value = random.Float(-1, 1);
    }
    /// x and y from 0 to 1.
    float At(float x, float y) const
    {
        // Neither may be negative: int() rounds towards 0, and % would then lead to an index below
        // 0.
        x *= float(m_Columns);
        y *= float(m_Rows);
        const int column = int(x);
        const int row = int(y);
        const auto soft = [](float t) { return t * t * (3 - 2 * t); };
        const float right = soft(x - float(column));
        const float up = soft(y - float(row));
        // The remainder closes the grid to a ring. With 13 columns, x = 0.98 gives 12.74: column
        // 12 blends with column 13 % 13 = 0, the one that the picture starts with. With a single
        // row, both rows are the same and y changes nothing.
        const auto value = [this](int c, int r) { return m_Values[size_t(r % m_Rows) * m_Columns + c % m_Columns]; };
        return std::lerp(std::lerp(value(column, row), value(column + 1, row), right),
                         std::lerp(value(column, row + 1), value(column + 1, row + 1), right), up);
    }

private:
    int m_Columns;
    int m_Rows;
    std::vector<float> m_Values;
};

constexpr Color CLOTHES[]{Color::FromBytes(236, 236, 232), Color::FromBytes(44, 48, 58),
                          Color::FromBytes(92, 100, 112),  Color::FromBytes(198, 172, 62),
                          Color::FromBytes(58, 98, 158),   Color::FromBytes(170, 54, 50),
                          Color::FromBytes(84, 128, 84),   Color::FromBytes(150, 132, 116)};
constexpr Color FACES[]{Color::FromBytes(227, 176, 140), Color::FromBytes(196, 142, 104), Color::FromBytes(136, 92, 64),
                        Color::FromBytes(94, 64, 48)};
constexpr Color HAIR[]{Color::FromBytes(42, 30, 24), Color::FromBytes(70, 48, 34), Color::FromBytes(150, 118, 74),
                       Color::FromBytes(120, 120, 124)};

template <size_t COUNT>
Color OneOf(const Color (&colors)[COUNT], Random& random)
{
    return colors[random.Int(0, COUNT)];
}

/// Of the rainbow, 0 to 1.
Color Hue(float part)
{
    const QColor color = QColor::fromHsvF(part, 0.78f, 0.9f);
    return {color.redF(), color.greenF(), color.blueF()};
}

Color Times(Color color, float factor)
{
    return {color.r * factor, color.g * factor, color.b * factor, color.a};
}

/// Pixel by pixel, from below.
template <class ColorAt>
std::shared_ptr<Picture> Computed(int width, int height, ColorAt colorAt)
{
    auto picture = std::make_shared<Picture>(width, height);
    unsigned char* to = picture->EditBytes().data();
    // Calls colorAt exactly once for each pixel, row after row. Sky() draws random numbers in it,
    // so another order would move its stars.
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x)
            for (const unsigned char part : colorAt(x, y).ToBytes())
                *to++ = part;
    return picture;
}

} // namespace

std::shared_ptr<Texture> StadiumPictures::Tiled(std::function<std::shared_ptr<Picture>()> paint)
{
    // The smaller levels are prepared within the same function, so the texture gets a finished
    // picture and both steps run wherever it calls that function.
    auto texture = std::make_shared<PictureTexture>([paint = std::move(paint)] {
        std::shared_ptr<Picture> picture = paint();
        picture->PrepareLevels();
        return picture;
    });
    texture->Wrapping = Texture::Wrap::REPEAT;
    return texture;
}

std::shared_ptr<Picture> StadiumPictures::Crowd(Color color, bool rainbow)
{
    constexpr int SIZE = 512;
    constexpr int ROWS = 25;
    constexpr int SEATS = 36;
    constexpr int AISLE = 18; // one seat of each half
    constexpr float TAKEN = 0.86f;
    constexpr double HIGH = double(SIZE) / ROWS;
    constexpr double WIDE = double(SIZE) / SEATS;
    // No draw depends on the colour or on rainbow, so the same people sit in the same seats in
    // every stand.
    Random random(5);
    QImage image(SIZE, SIZE, QImage::Format_RGB32);
    image.fill(Color::Mix(Color::FromBytes(62, 64, 70), color, 0.35f).ToQt());
    QPainter painter(&image);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(Qt::NoPen);
    const auto fill = [&painter](const QRectF& area, Color with, double round = 0) {
        painter.setBrush(with.ToQt());
        painter.drawRoundedRect(area, round, round);
    };
    for (int row = 0; row < ROWS; ++row) { // from the top: who sits further down hides the feet above
        // The part stops at 24 / 25 = 0.96. Hue() gives the same red for 0 and 1, so the rainbow
        // goes on without a doubled row where the picture repeats.
        const Color own = rainbow ? Hue(float(row) / ROWS) : color;
        for (int seat = 0; seat < SEATS; ++seat) {
            const double x = seat * WIDE;
            const double y = row * HIGH;
            // Seats 0 and 18 are steps instead: a light tread with a darker front below it.
            if (seat % AISLE == 0) {
                fill({x, y, WIDE, HIGH}, Color::FromBytes(140, 142, 146));
                fill({x, y + HIGH * 0.55, WIDE, HIGH * 0.45}, Color::FromBytes(112, 114, 118));
                continue;
            }
            fill({x + 1, y + HIGH * 0.45, WIDE - 2, HIGH * 0.5}, Times(own, 0.62f), 2);
            if (random.Float() > TAKEN)
                continue;
            // At most 1.2 to a side, while the shirt leaves 1.5 free on both: nobody reaches into
            // the next seat or over the picture's edge.
            const double lean = random.Float(-1.2f, 1.2f);
            const double tall = random.Float(-1.5f, 1.5f);
            const Color shirt = random.Float() < 0.66f ? Times(own, random.Float(0.8f, 1.12f))
                                                       : Color::Mix(OneOf(CLOTHES, random), own, 0.45f);
            // Whoever is taller starts higher but ends at the same place: 0.36 - tall and 0.64 +
            // tall add up to the whole row. Even in row 0, the hair of the tallest starts at 7.37
            // - 1.5 - 5 - 0.5 = 0.37, still inside the picture.
            fill({x + 1.5 + lean, y + HIGH * 0.36 - tall, WIDE - 3, HIGH * 0.64 + tall}, shirt, 4);
            const QRectF head(x + WIDE / 2 - 2.9 + lean, y + HIGH * 0.36 - tall - 5, 5.8, 7);
            fill(head, OneOf(FACES, random), 3);
            fill({head.x(), head.y() - 0.5, head.width(), 3.4}, OneOf(HAIR, random), 1.7);
        }
    }
    // Drawing has to be over before the image is read.
    painter.end();
    return Picture::FromImage(image);
}

std::shared_ptr<Picture> StadiumPictures::Boards()
{
    struct Board
    {
        Color ground;
        Color letters;
        const char* text;
    };
    constexpr Color BLUE = Color::FromBytes(20, 62, 128);
    constexpr Color YELLOW = Color::FromBytes(250, 196, 50);
    constexpr Board BOARDS[]{{BLUE, Color::White(), "VELDRIN"},
                             {Color::White(), BLUE, "FAIR PLAY"},
                             {Color::FromBytes(18, 116, 88), Color::White(), "VELDRIN"},
                             {YELLOW, Color::FromBytes(30, 34, 44), "VELDRIN"}};
    constexpr int WIDE = 256;
    constexpr int HIGH = 64;
    // The width follows from the number of boards: four of 256 make 1024. Another entry makes the
    // picture wider, and each board a smaller share of it.
    QImage image(WIDE * int(std::size(BOARDS)), HIGH, QImage::Format_RGB32);
    QPainter painter(&image);
    painter.setRenderHint(QPainter::TextAntialiasing);
    QRect area(0, 0, WIDE, HIGH);
    for (const Board& board : BOARDS) {
        painter.fillRect(area, board.ground.ToQt());
        painter.setPen(board.letters.ToQt());
        painter.setFont(TextDrawing::Font(36, true));
        painter.drawText(area, Qt::AlignCenter, QString::fromLatin1(board.text));
        area.translate(WIDE, 0);
    }
    painter.end();
    return Picture::FromImage(image);
}

std::shared_ptr<Picture> StadiumPictures::Roof()
{
    constexpr int SIZE = 128;
    QImage image(SIZE, SIZE, QImage::Format_RGB32);
    image.fill(QColor(196, 202, 210));
    QPainter painter(&image);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.fillRect(QRectF(0, 0, SIZE, 5), QColor(150, 156, 166));
    painter.fillRect(QRectF(0, SIZE / 2.0, SIZE, 3), QColor(172, 178, 188));
    painter.fillRect(QRectF(0, 0, 12, SIZE), QColor(104, 110, 122));
    painter.fillRect(QRectF(4, 0, 4, SIZE), QColor(134, 140, 152));
    // The lamps start at 20 and 84, half the picture apart. The next one is at 128 + 20 = 148, so
    // their distance stays 64 across the edge.
    painter.fillRect(QRectF(58, 20, 22, 24), QColor(255, 255, 250));
    painter.fillRect(QRectF(58, 84, 22, 24), QColor(255, 255, 250));
    painter.end();
    return Picture::FromImage(image);
}

std::shared_ptr<Picture> StadiumPictures::Trees()
{
    constexpr int WIDE = 1024;
    constexpr int HIGH = 128;
    Random random(11);
    QImage image(WIDE, HIGH, QImage::Format_ARGB32_Premultiplied);
    image.fill(Qt::transparent);
    QPainter painter(&image);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(Qt::NoPen);
    const auto leaf = [&](double x, double y, double radius, Color color) {
        painter.setBrush(color.ToQt());
        // Drawn three times, one picture width apart, so that a crown cut off at one side goes on
        // at the other.
        for (const double copy : {x - WIDE, x, x + WIDE})
            painter.drawEllipse(QPointF(copy, HIGH - y), radius, radius * 0.9);
    };
    for (int i = 0; i < 90; ++i) {
        const double x = random.Float(0, WIDE);
        const double height = random.Float(52, 104);
        const double width = random.Float(16, 27);
        const float light = random.Float(0.75f, 1.1f);
        const Color green{0.26f * light, (0.38f + random.Float(0, 0.06f)) * light, 0.17f * light};
        for (int part = 0; part < 70; ++part) { // from below, so that light falls on what is above
            const double up = part / 70.0;
            // The crown's outline: the full width at up = 0.45, 0.59 of it at the bottom and 0.29
            // at the last leaf. The lower limit of 0.05 keeps the root away from negative numbers
            // if these factors change.
            const double reach = width * std::sqrt(std::max(0.05, 1 - std::pow(2 * up - 0.9, 2) * 0.8));
            const float bright = 0.62f + 0.5f * float(up) + random.Float(-0.1f, 0.1f);
            // The centres lie between 0.2 and 0.94 of the height. For the tallest tree that ends
            // at 98, and with the largest leaf at about 105 of 128, so the upper edge stays
            // transparent.
            leaf(x + random.Float(-1, 1) * reach, height * (0.2 + 0.75 * up), random.Float(4, 8), Times(green, bright));
        }
    }
    // Comes last to cover where the crowns begin: even the tallest tree's lowest leaf has its
    // centre at 0.2 * 104 = 20.8, below the hedge's 22.
    painter.fillRect(QRectF(0, HIGH - 22, WIDE, 22), QColor(44, 66, 32)); // the hedge below them
    painter.end();
    return Picture::FromImage(image);
}

std::shared_ptr<Picture> StadiumPictures::Wall()
{
    constexpr int SIZE = 512;
    QImage image(SIZE, SIZE, QImage::Format_RGB32);
    image.fill(QColor(226, 229, 232));
    QPainter painter(&image);
    // Takes parts of the picture, with heights from the floor up, while QPainter counts from the
    // top: 0 to 0.42 becomes the lowest 42 percent.
    const auto fill = [&painter](double x, double low, double width, double high, QColor color) {
        painter.fillRect(QRectF(x * SIZE, (1 - high) * SIZE, width * SIZE, (high - low) * SIZE), color);
    };
    Random random(2);
    constexpr int SLATS = 32;
    for (int i = 0; i < SLATS; ++i) {
        const int light = random.Int(-9, 9);
        fill(double(i) / SLATS, 0, 1.0 / SLATS, 0.42, QColor(202 + light, 160 + light, 112 + light));
        fill(double(i) / SLATS, 0, 0.15 / SLATS, 0.42, QColor(166, 126, 84));
    }
    fill(0, 0, 1, 0.03, QColor(70, 74, 84));
    fill(0, 0.42, 1, 0.44, QColor(36, 92, 170));
    for (int i = 0; i < 4; ++i) {
        // A frame is 0.206 wide in steps of 0.25, which leaves gaps of 0.044. The first starts at
        // 0.022 and the last ends at 0.978, so the gap across the picture's edge is the same.
        const double x = 0.03 + i * 0.25;
        fill(x - 0.008, 0.64, 0.206, 0.92, QColor(120, 126, 136));
        QLinearGradient sky(0, 0.08 * SIZE, 0, 0.36 * SIZE);
        sky.setColorAt(0, QColor(214, 234, 250));
        sky.setColorAt(1, QColor(250, 252, 252));
        // Measured from the top here, unlike in fill: the glass reaches from 0.65 to 0.91 above
        // the floor and leaves a border of the frame showing all round.
        painter.fillRect(QRectF(x * SIZE, 0.09 * SIZE, 0.19 * SIZE, 0.26 * SIZE), sky);
        fill(x + 0.092, 0.64, 0.006, 0.92, QColor(120, 126, 136));
    }
    painter.end();
    return Picture::FromImage(image);
}

std::shared_ptr<Picture> StadiumPictures::Turf()
{
    constexpr int SIZE = 512;
    const std::pair<Noise, float> noises[]{
        {Noise(1, 13, 13), 0.5f}, {Noise(2, 37, 37), 0.6f}, {Noise(3, 110, 110), 0.9f}, {Noise(4, 190, 256), 1.3f}};
    return Computed(SIZE, SIZE, [&](int x, int y) {
        float value = 0;
        for (const auto& [noise, weight] : noises)
            value += weight * noise.At(float(x) / SIZE, float(y) / SIZE);
        // The sign picks light or dark, the amount how strongly it covers: -0.8 is dark with an
        // alpha of 0.08. Near 0 both vanish, so the change between them shows no line. The weights
        // add up to 3.3, so alpha stays within 0.33.
        const Color color = value > 0 ? Color{0.95f, 1, 0.5f} : Color{0, 0.1f, 0.05f};
        return color.WithAlpha(std::fabs(value) * 0.1f);
    });
}

std::shared_ptr<Picture> StadiumPictures::Blades()
{
    constexpr int SIZE = 512;
    constexpr int COUNT = 9000;
    Random random(9);
    QImage image(SIZE, SIZE, QImage::Format_ARGB32_Premultiplied);
    image.fill(Qt::transparent);
    QPainter painter(&image);
    painter.setRenderHint(QPainter::Antialiasing);
    for (int i = 0; i < COUNT; ++i) {
        // Bright and dark take turns, so that neither kind lies on top of the other as a whole.
        const bool isBright = i % 2;
        const Color color = isBright ? Color{0.86f, 0.96f, 0.5f, 0.2f} : Color{0.02f, 0.12f, 0.02f, 0.22f};
        painter.setPen(QPen(color.ToQt(), random.Float(1.2f, 2.2f), Qt::SolidLine, Qt::RoundCap));
        const QPointF from(random.Float(0, SIZE), random.Float(0, SIZE));
        const float angle = random.Float(0, 360) * Numbers::RADIANS;
        const QPointF way = QPointF(std::cos(angle), std::sin(angle)) * random.Float(6, 16);
        // Nine copies, one for each neighbouring picture, carry a blade over edges and corners.
        // One picture further is enough, as blades are at most 16 long.
        for (const int x : {0, -SIZE, SIZE})
            for (const int y : {0, -SIZE, SIZE})
                painter.drawLine(from + QPointF(x, y), from + way + QPointF(x, y));
    }
    painter.end();
    return Picture::FromImage(image);
}

float StadiumPictures::SkyHeight(float part)
{
    // The square gives the horizon more of the picture: the lowest 4 degrees, where hills are,
    // take 54 of 256 lines instead of 11. Dome() places its rows by the same formula; with
    // different ones, hills and clouds would be stretched.
    return 90.0f * part * part;
}

std::shared_ptr<Picture> StadiumPictures::Sky(const SkyLook& look, Color haze)
{
    constexpr int WIDE = 1024;
    constexpr int HIGH = 256;
    const Noise noises[]{{1, 9, 7}, {2, 21, 15}, {3, 47, 33}, {4, 110, 70}};
    const Noise ridges[]{{5, 7, 1}, {6, 19, 1}, {7, 53, 1}};
    // Haze will lie over it as over everything far away.
    const auto through = [haze](float wanted, float hazy) { return (wanted - hazy * haze.a) / (1 - haze.a); };
    std::vector<float> skyline; // in degrees
    for (int x = 0; x < WIDE; ++x) {
        const auto ridge = [&](int i) { return ridges[i].At(float(x) / WIDE, 0); };
        // The ridges add between -1 and 1, so the bracket lies between 0.1 and 2.1. A hillHeight
        // of 1 gives 0.85 to 7.85 degrees, and 0 a flat line at 0.5.
        skyline.push_back(0.5f + 3.5f * look.hillHeight * (1.1f + 0.6f * ridge(0) + 0.3f * ridge(1) + 0.1f * ridge(2)));
    }
    Random random(3);
    return Computed(WIDE, HIGH, [&](int x, int y) {
        const float part = float(y) / HIGH;
        const float height = SkyHeight(part);
        Color color = Color::Mix(look.horizon, look.top, 1.3f * part);
        // Comes before clouds and hills, which therefore cover the stars.
        if (look.hasStars && random.Float() < 0.0015f)
            color = Color::Mix(color, Color::White(), random.Float(0.3f, 0.9f));
        float cloud = 0;
        float share = 0.55f;
        for (const Noise& noise : noises) {
            // Each finer noise counts 0.55 of the one before. Only sums above 0 become clouds: 0.2
            // gives a density of 0.52 before the other factors, and anything below 0 leaves the
            // sky clear.
            cloud += share * noise.At(float(x) / WIDE, part);
            share *= 0.55f;
        }
        // Full up to part 0.7, which is 44 degrees, and gone from 0.9, which is 73.
        const float below = Numbers::Clamp01(5 * (0.9f - part)); // right above, they would all run together
        const float dense = Numbers::Clamp01(cloud * 2.6f) * below * look.clouds.a;
        color = Color::Mix(color, look.clouds.WithAlpha(1), dense);
        // Gives the ridge a soft edge 0.2 degrees high: under a skyline of 3 degrees, a pixel at
        // 2.9 is half hill.
        const float inHills = Numbers::Clamp01((skyline[x] - height) * 5);
        color = Color::Mix(color, look.hills.WithAlpha(1), look.hills.a * inHills);
        // Takes away beforehand what the haze will add. If 0.6 is wanted under a haze of 0.8 with
        // alpha 0.25, this gives 0.4 / 0.75 = 0.533, and 0.533 * 0.75 + 0.2 is 0.6 again. The
        // haze's alpha has to stay below 1, or this divides by 0.
        return Color{through(color.r, haze.r), through(color.g, haze.g), through(color.b, haze.b)};
    });
}
