#include "view3d/players/PlayerPictures.h"

#include "engine/Model.h"
#include "engine/TextDrawing.h"
#include "engine/Texture.h"
#include "scene2d/GameObjectManager.h"
#include "scene2d/tokens/JerseyStyles.h"
#include "scene2d/tokens/PlayerPreview.h"
#include "view3d/PlayerParts.h"

#include <QPainter>

#include <cmath>

namespace {

using Clothes = PlayerLook::Clothes;

constexpr int SIZE = 512;
constexpr int SURFACES = int(Surface::Count);

// ---- What is seen of a body: metres on a man of 1.80 m, from his middle to the onlooker's right, and up

/// Where the shirt's pattern lies. What is beside it goes on as its edge does.
constexpr QRectF SHIRT(-0.17, 0.86, 0.34, 0.64);

/// A side of the body in the picture.
QTransform PlaceOf(const ModelFormat::View& view)
{
    const auto& texture = view.Texture;
    const double scale = (texture[2] - texture[0]) * SIZE / std::fabs(view.Place[2] - view.Place[0]);
    const double up = (texture[3] - texture[1]) * SIZE / (view.Place[3] - view.Place[1]);
    return {scale, 0, 0, -up, (texture[0] + texture[2]) / 2 * SIZE, (1 - texture[1]) * SIZE + view.Place[1] * up};
}

/// A text that fills a box: as high as it, unless it is too long. Letters lie in the box's middle.
void DrawText(QPainter& painter, const QString& text, const QRectF& box, Color color, Color rim = Color::Clear())
{
    if (text.isEmpty())
        return;
    constexpr double FONT_SIZE = 100;
    static const QFont FONT = TextDrawing::Font(int(FONT_SIZE), true);
    static const double CAPITALS = QFontMetricsF(FONT).capHeight();
    QPainterPath letters;
    letters.addText(0, 0, FONT, text);
    const QRectF ink = letters.boundingRect();
    const double height = box.height() / CAPITALS;
    const double width = std::min(height, box.width() / ink.width());
    painter.save();
    painter.translate(box.center());
    painter.scale(width, -height); // letters go down, bodies up
    painter.translate(-ink.center().x(), CAPITALS / 2);
    if (rim.a > 0)
        painter.strokePath(letters, QPen(rim.ToQt(), FONT_SIZE * 0.1, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin));
    painter.fillPath(letters, color.ToQt());
    painter.restore();
}

/// Colours that are hard to tell apart.
bool AreAlike(Color a, Color b)
{
    return std::fabs(a.r - b.r) * 0.6f + std::fabs(a.g - b.g) + std::fabs(a.b - b.b) * 0.4f < 0.5f;
}

/// Where shirt and shorts are not of one colour.
class Cloth
{
public:
    Cloth(const PlayerLook& look, const ModelFormat::Header& header)
        : m_Look(look), m_Image(SIZE, SIZE, QImage::Format_RGB32), m_Painter(&m_Image)
    {
        m_Image.fill(look.shorts.ToQt());
        m_Painter.setRenderHints(QPainter::Antialiasing | QPainter::SmoothPixmapTransform);
        DrawPattern();
        // Numbers that are easily read have no rim.
        const bool isPlain = look.bib || look.jersey == TeamModel::JERSEY_STYLE::PLAIN;
        if (!isPlain || AreAlike(look.number, look.bib.value_or(look.shirt)))
            m_Rim = GameObjectManager::GetOutterColor(look.number);
        DrawFront(header.Views[0]);
        DrawBack(header.Views[1]);
        Enter(header.Views[2]);
        DrawText(m_Painter, look.numberText, {0.08, 0.66, 0.07, 0.06},
                 AreAlike(look.number, look.shorts) ? GameObjectManager::GetOutterColor(look.shorts) : look.number);
        m_Painter.end();
    }

    const QRgb* Line(int y) const { return reinterpret_cast<const QRgb*>(m_Image.constScanLine(y)); }

private:
    void DrawPattern()
    {
        constexpr int DETAIL = 256;
        m_Pattern = QImage(DETAIL, DETAIL, QImage::Format_RGB32);
        m_Pattern.fill(m_Look.shirt.ToQt());
        QPainter painter(&m_Pattern);
        painter.setRenderHint(QPainter::Antialiasing);
        painter.scale(DETAIL, DETAIL);
        painter.fillPath(JerseyStyles::FirstLayer(m_Look.jersey), m_Look.pattern.ToQt());
        painter.fillPath(JerseyStyles::SecondLayer(m_Look.jersey), m_Look.number.ToQt());
        if (m_Look.bib)
            painter.fillRect(QRectF(0, 0, 1, 1), m_Look.bib->ToQt());
    }

    /// From now on places are those on the body.
    void Enter(const ModelFormat::View& view)
    {
        constexpr double MARGIN = 8; // edges go on outwards
        const auto& texture = view.Texture;
        m_Painter.resetTransform();
        m_Painter.setClipRect(QRectF(QPointF(texture[0] * SIZE, (1 - texture[3]) * SIZE),
                                     QPointF(texture[2] * SIZE, (1 - texture[1]) * SIZE))
                                  .adjusted(-MARGIN, -MARGIN, MARGIN, MARGIN));
        m_Painter.setTransform(PlaceOf(view));
    }

    void DrawImage(const QRectF& place, const QImage& image, const QRectF& part)
    {
        m_Painter.save();
        m_Painter.scale(1, -1);
        m_Painter.drawImage(QRectF(place.left(), -place.bottom(), place.width(), place.height()), image, part);
        m_Painter.restore();
    }

    /// What lies beside it and above goes on as its edges do.
    void DrawPattern(const QImage& pattern)
    {
        constexpr double FAR = 1, SEAM = 0.002;
        const double end = pattern.width() - 1;
        DrawImage({SHIRT.left() - FAR, SHIRT.top(), FAR + SEAM, SHIRT.height()}, pattern, {0, 0, 1, end + 1});
        DrawImage({SHIRT.right() - SEAM, SHIRT.top(), FAR, SHIRT.height()}, pattern, {end, 0, 1, end + 1});
        DrawImage({SHIRT.left(), SHIRT.bottom() - SEAM, SHIRT.width(), FAR}, pattern, {0, 0, end + 1, 1});
        DrawImage(SHIRT, pattern, pattern.rect());
    }

    void DrawFront(const ModelFormat::View& view)
    {
        Enter(view);
        DrawPattern(m_Pattern);
        if (m_Look.hasNumberInFront)
            DrawText(m_Painter, m_Look.numberText, {-0.06, 1.22, 0.12, 0.085}, m_Look.number, m_Rim);
        if (!m_Look.badge)
            return;
        QRectF place({}, QSizeF(m_Look.badge->Width(), m_Look.badge->Height()).scaled(0.07, 0.07, Qt::KeepAspectRatio));
        place.moveCenter({0.085, 1.365});
        const QImage badge = m_Look.badge->ToImage().scaledToHeight(64, Qt::SmoothTransformation);
        DrawImage(place, badge, badge.rect());
    }

    void DrawBack(const ModelFormat::View& view)
    {
        Enter(view);
        DrawPattern(m_Pattern.mirrored(true, false)); // sashes and halves go on round the body
        DrawText(m_Painter, m_Look.numberText, {-0.13, 1.12, 0.26, 0.22}, m_Look.number, m_Rim);
        DrawText(m_Painter, m_Look.name, {-0.15, 1.385, 0.3, 0.045}, m_Look.number, m_Rim);
    }

    const PlayerLook& m_Look;
    QImage m_Pattern;
    QImage m_Image;
    QPainter m_Painter;
    Color m_Rim = Color::Clear();
};

// ---- Colours of what is always of one

Color SkinOf(const PlayerLook& look)
{
    constexpr Color SKINS[] = {Color::FromBytes(227, 176, 140), Color::FromBytes(106, 68, 48),
                               Color::FromBytes(181, 128, 90)};
    return SKINS[std::clamp(look.skinTone, 0, int(std::size(SKINS)) - 1)];
}

Color HairOf(const PlayerLook& look)
{
    constexpr Color HAIRS[] = {Color::FromBytes(42, 26, 18), Color::FromBytes(58, 36, 20), Color::FromBytes(24, 16, 13),
                               Color::FromBytes(138, 106, 58), Color::FromBytes(86, 50, 26)};
    constexpr int KINDS[] = {5, 1, 3}; // by the skin's tone
    const int kinds = KINDS[std::clamp(look.skinTone, 0, int(std::size(KINDS)) - 1)];
    return kinds == 1 ? Color::FromBytes(18, 14, 12) : HAIRS[std::abs(look.hair) % kinds];
}

struct Palette
{
    explicit Palette(const PlayerLook& look)
    {
        using enum Surface;
        const Color skin = SkinOf(look);
        const bool isCoach = look.clothes == Clothes::COACH;
        const bool isKeeper = look.clothes == Clothes::KEEPER;
        const bool hasLongSleeves = isCoach || isKeeper;
        Set({Skin}, skin);
        Set({Arm}, hasLongSleeves ? look.shirt : skin);
        Set({Leg}, isCoach ? look.shorts : skin);
        Set({Hand}, isKeeper ? Color::FromBytes(238, 238, 234) : skin);
        Set({Lips}, skin * Color(0.86f, 0.56f, 0.54f));
        Set({EyeWhite}, Color::FromBytes(236, 232, 226));
        Set({Iris, Hollow}, Color::FromBytes(28, 18, 16));
        Set({Brow, Hair}, HairOf(look));
        Set({Sleeve}, look.shirt);
        Set({SleeveEnd}, hasLongSleeves ? look.shirt : look.trim);
        Set({Collar}, look.trim);
        Set({ShortsFlank}, look.shorts);
        Set({Socks}, isCoach ? look.shorts : look.socks);
        Set({SockTop}, isCoach ? look.shorts : look.trim);
        Set({Boots}, isCoach ? Color::FromBytes(230, 230, 230) : Color::FromBytes(24, 24, 28));
        Set({Sole}, Color::FromBytes(200, 200, 200));
        Set({Bone}, Color::FromBytes(232, 224, 200));
    }

    void Set(std::initializer_list<Surface> surfaces, Color color)
    {
        for (const Surface surface : surfaces)
            colors[int(surface)] = color.ToQt().rgb();
    }

    std::array<QRgb, SURFACES> colors = {};
};

/// How much brighter folds and seams make a colour, in 256ths. Light is the square of what is painted.
const std::array<int, 256>& Shades()
{
    static const std::array<int, 256> shades = [] {
        std::array<int, 256> all;
        for (int i = 0; i < 256; ++i)
            all[i] = int(std::lround(256 * std::sqrt(i / 128.0)));
        return all;
    }();
    return shades;
}

std::shared_ptr<Texture> Paint(const PlayerLook& look)
{
    const std::shared_ptr<Model> model = Model::Load(look.model);
    if (!model || model->Header().MapSize != SIZE)
        return nullptr;
    const Palette palette(look);
    const Cloth cloth(look, model->Header());
    const std::span<const ModelFormat::Texel> map = model->Map();
    const std::array<int, 256>& shades = Shades();
    const auto isPattern = [](std::uint8_t surface) {
        return surface == int(Surface::Shirt) || surface == int(Surface::ShirtFlank) || surface == int(Surface::Shorts);
    };
    auto picture = std::make_shared<Picture>(SIZE, SIZE, Picture::Format::RGB24);
    unsigned char* to = picture->EditBytes().data();
    for (int y = SIZE - 1; y >= 0; --y) { // pictures begin below
        const QRgb* const line = cloth.Line(y);
        const ModelFormat::Texel* texel = &map[size_t(y) * SIZE];
        for (int x = 0; x < SIZE; ++x, ++texel, to += 3) {
            const auto color = [&](std::uint8_t surface) {
                return isPattern(surface) ? line[x] : palette.colors[std::min<int>(surface, SURFACES - 1)];
            };
            const QRgb main = color(texel->Surface);
            const QRgb other = texel->Mix ? color(texel->Other) : main;
            const int shade = shades[texel->Shade];
            const auto mix = [&](int a, int b) {
                return static_cast<unsigned char>(std::min(255, (a * 255 + (b - a) * texel->Mix) / 255 * shade >> 8));
            };
            to[0] = mix(qRed(main), qRed(other));
            to[1] = mix(qGreen(main), qGreen(other));
            to[2] = mix(qBlue(main), qBlue(other));
        }
    }
    return std::make_shared<PictureTexture>(std::move(picture));
}

std::shared_ptr<Texture> Paint(const TokenPicture& look)
{
    const std::shared_ptr<Model> model = Model::Load(look.model);
    if (!model)
        return nullptr;
    const auto& place = model->Header().Views[0].Texture;
    const QRectF box(QPointF(place[0] * SIZE, (1 - place[3]) * SIZE), QPointF(place[2] * SIZE, (1 - place[1]) * SIZE));
    QImage image(SIZE, SIZE, QImage::Format_RGB32);
    image.fill(look.edge.ToQt());
    QPainter painter(&image);
    painter.setClipRect(box);
    const TokenPreview::Parts parts = look.token.Draw(painter, box, false);
    painter.end();
    return std::make_shared<PictureTexture>(Picture::FromImage(image));
}

/// One for all that are equal, as long as anybody shows it.
template <class Look>
std::shared_ptr<Texture> Shared(const Look& look)
{
    static std::vector<std::pair<Look, std::weak_ptr<Texture>>> known;
    std::erase_if(known, [](const auto& entry) { return entry.second.expired(); });
    const auto found = std::ranges::find(known, look, &std::pair<Look, std::weak_ptr<Texture>>::first);
    if (found != known.end())
        return found->second.lock();
    std::shared_ptr<Texture> texture = Paint(look);
    if (texture)
        known.emplace_back(look, texture);
    return texture;
}

} // namespace

std::shared_ptr<Texture> PlayerPictures::Of(const PlayerLook& look)
{
    return Shared(look);
}

std::shared_ptr<Texture> PlayerPictures::Of(const TokenPicture& look)
{
    return Shared(look);
}
