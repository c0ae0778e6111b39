/*
 * Paints the textures of players and tokens and shares them among all who look the same. Of goes
 * through Shared, which looks for a living texture with an equal look and otherwise calls the
 * Paint that fits the type. For a player, KitPicture supplies shirt and shorts, DrawTexts adds
 * number and name, and the inner Paint combines this cloth with the Palette's plain colours, texel
 * by texel, as the model's map says. A token is drawn at once into the front view of its model.
 * Known holds weak pointers only, so textures live as long as somebody wears them or KeepWorn
 * holds them.
 */
#include "view3d/players/PlayerPictures.h"

#include "engine/Model.h"
#include "engine/TextDrawing.h"
#include "engine/Texture.h"
#include "scene2d/GameObjectManager.h"
#include "scene2d/tokens/JerseyStyles.h"
#include "teams/PlayerPreview.h"
#include "view3d/PlayerParts.h"

#include <QPainter>

#include <cmath>
#include <mutex>

namespace {

using Clothes = PlayerKit::Clothes;

constexpr int SIZE = 512;
constexpr int SURFACES = int(Surface::Count);

// ---- What is seen of a body: metres on a man of 1.80 m, from his middle to the onlooker's right, and up

/// Where the shirt's pattern lies. What is beside it goes on as its edge does.
constexpr QRectF SHIRT(-0.17, 0.86, 0.34, 0.64);

/// A side of the body in the picture.
QTransform PlaceOf(const ModelFormat::View& view)
{
    // Left, lower, right and upper edge as shares of the picture, counted from below; Place has
    // the same order in metres.
    const auto& texture = view.Texture;
    // Half the picture's width for a view 1 m wide gives 256 pixels a metre. The absolute value
    // allows for a side whose left and right are exchanged, as seen from behind.
    const double scale = (texture[2] - texture[0]) * SIZE / std::fabs(view.Place[2] - view.Place[0]);
    const double up = (texture[3] - texture[1]) * SIZE / (view.Place[3] - view.Place[1]);
    // The body's middle, x = 0, falls on the middle of the area, and Place[1] on its lower edge.
    // The minus turns up into down, as images count.
    return {scale, 0, 0, -up, (texture[0] + texture[2]) / 2 * SIZE, (1 - texture[1]) * SIZE + view.Place[1] * up};
}

/// A text that fills a box: as high as it, unless it is too long. Letters lie in the box's middle.
void DrawText(QPainter& painter, const QString& wanted, const QRectF& box, Color color, Color rim = Color::Clear())
{
    constexpr double FONT_SIZE = 100;
    const QFont font = TextDrawing::Font(int(FONT_SIZE), true);
    const QString text = TextDrawing::WithoutEmoji(wanted, font);
    if (text.isEmpty())
        return;
    const double capitals = QFontMetricsF(font).capHeight();
    QPainterPath letters;
    letters.addText(0, 0, font, text);
    const QRectF ink = letters.boundingRect();
    const double height = box.height() / capitals;
    // Only the width gives way. With capitals 70 high, a box of 0.26 by 0.22 gives a height factor
    // of 0.0031; letters 100 wide need 0.0026 across and get narrower, while letters 60 wide keep
    // their shape.
    const double width = std::min(height, box.width() / ink.width());
    painter.save();
    painter.translate(box.center());
    painter.scale(width, -height); // letters go down, bodies up
    // Centred by the capitals' height and not by the ink, so that a comma or an accent does not
    // shift the line.
    painter.translate(-ink.center().x(), capitals / 2);
    // The rim goes first: the letters then cover its inner half and keep their full strength.
    if (rim.a > 0)
        painter.strokePath(letters, QPen(rim.ToQt(), FONT_SIZE * 0.06, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin));
    painter.fillPath(letters, color.ToQt());
    painter.restore();
}

/// Colours that are hard to tell apart.
bool AreAlike(Color a, Color b)
{
    // The weights add up to 2, with green counting most. White and yellow differ by 0.4 and are
    // alike; red and green differ by 1.6 and are not.
    return std::fabs(a.r - b.r) * 0.6f + std::fabs(a.g - b.g) + std::fabs(a.b - b.b) * 0.4f < 0.5f;
}

/// From now on places are those on the body.
void Enter(QPainter& painter, const ModelFormat::View& view)
{
    constexpr double MARGIN = 8; // edges go on outwards
    const auto& texture = view.Texture;
    // The clip is given in pixels, so the transform of the previous side has to go first and the
    // new one may come only afterwards.
    painter.resetTransform();
    painter.setClipRect(
        QRectF(QPointF(texture[0] * SIZE, (1 - texture[3]) * SIZE), QPointF(texture[2] * SIZE, (1 - texture[1]) * SIZE))
            .adjusted(-MARGIN, -MARGIN, MARGIN, MARGIN));
    painter.setTransform(PlaceOf(view));
}

void DrawImage(QPainter& painter, const QRectF& place, const QImage& image, const QRectF& part)
{
    painter.save();
    // Places on the body go upwards, which would put the image on its head. Turned back, the shirt
    // from 0.86 to 1.50 reaches from -1.50 to -0.86, with the image's first row at the shoulders.
    painter.scale(1, -1);
    painter.drawImage(QRectF(place.left(), -place.bottom(), place.width(), place.height()), image, part);
    painter.restore();
}

QImage PatternOf(const PlayerKit& kit)
{
    constexpr int DETAIL = 256;
    QImage pattern(DETAIL, DETAIL, QImage::Format_RGB32);
    pattern.fill(kit.shirt.ToQt());
    QPainter painter(&pattern);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.scale(DETAIL, DETAIL);
    // Jersey styles are outlines in a square of side 1, hence the scale. The second layer takes
    // the number's colour.
    painter.fillPath(JerseyStyles::FirstLayer(kit.jersey), kit.pattern.ToQt());
    painter.fillPath(JerseyStyles::SecondLayer(kit.jersey), kit.number.ToQt());
    // Comes last and covers the whole square. Its alpha decides how much of the pattern is still
    // seen.
    if (kit.bib)
        painter.fillRect(QRectF(0, 0, 1, 1), kit.bib->ToQt());
    return pattern;
}

/// As large as a pattern. Where it is transparent, it shows the shirt.
QImage HalfOf(const Picture& picture, bool isRight, QSize size, Color shirt)
{
    QImage half(size, QImage::Format_RGB32);
    half.fill(shirt.ToQt());
    const QImage whole = picture.ToImage();
    // The left half is the front, the right half the back. Of an odd width such as 257, each gets
    // 128 columns and the middle one is left out; a picture one pixel wide serves both.
    const int width = std::max(1, whole.width() / 2);
    QPainter painter(&half);
    painter.setRenderHint(QPainter::SmoothPixmapTransform);
    painter.drawImage(half.rect(), whole, QRect(isRight ? whole.width() - width : 0, 0, width, whole.height()));
    return half;
}

/// Shirt and shorts, without texts.
QImage DrawKit(const PlayerKit& kit, const ModelFormat::Header& header)
{
    QImage image(SIZE, SIZE, QImage::Format_RGB32);
    image.fill(kit.shirt.ToQt());
    QPainter painter(&image);
    painter.setRenderHints(QPainter::Antialiasing | QPainter::SmoothPixmapTransform);
    const QImage pattern = PatternOf(kit);
    for (const bool isBack : {false, true}) {
        constexpr double FAR = 1, SEAM = 0.002;
        const double end = pattern.width() - 1;
        const QImage seen = kit.picture ? HalfOf(*kit.picture, isBack, pattern.size(), kit.shirt)
                            : isBack    ? pattern.mirrored(true, false) // sashes and halves go on round the body
                                        : pattern;
        Enter(painter, header.Views[isBack]);
        // Stretches the outermost column 1 m to the side, for sleeves and flanks; the next two do
        // so on the right and above. They reach 2 mm under the shirt, which is drawn last, so no
        // gap shows between them. Below the shirt the plain fill remains.
        DrawImage(painter, {SHIRT.left() - FAR, SHIRT.top(), FAR + SEAM, SHIRT.height()}, seen, {0, 0, 1, end + 1});
        DrawImage(painter, {SHIRT.right() - SEAM, SHIRT.top(), FAR, SHIRT.height()}, seen, {end, 0, 1, end + 1});
        DrawImage(painter, {SHIRT.left(), SHIRT.bottom() - SEAM, SHIRT.width(), FAR}, seen, {0, 0, end + 1, 1});
        DrawImage(painter, SHIRT, seen, seen.rect());
    }
    if (kit.badge) {
        Enter(painter, header.Views[0]);
        // Fits into 7 cm by 7 cm with its proportions kept. To the onlooker's right means on the
        // wearer's left breast.
        QRectF place({}, QSizeF(kit.badge->Width(), kit.badge->Height()).scaled(0.07, 0.07, Qt::KeepAspectRatio));
        place.moveCenter({0.085, 1.365});
        const QImage badge = kit.badge->ToImage().scaledToHeight(64, Qt::SmoothTransformation);
        DrawImage(painter, place, badge, badge.rect());
    }
    for (const int legs : {2, 3}) {
        Enter(painter, header.Views[legs]);
        // Far larger than the legs; the clip set by Enter cuts it to their area.
        painter.fillRect(QRectF(-1, -1, 3, 3), kit.shorts.ToQt());
    }
    return image;
}

/// Players are dressed team by team, so the last few kits are kept.
QImage KitPicture(const PlayerKit& kit, const ModelFormat::Header& header)
{
    constexpr size_t KEPT = 4;
    static std::mutex isInUse;
    // Held while drawing, too, so a second caller with the same kit waits and then finds it
    // finished.
    const std::lock_guard lock(isInUse);
    static std::vector<std::pair<PlayerKit, QImage>> last;
    // The header needs no comparison: it belongs to the model, whose name is part of the kit.
    auto found = std::ranges::find(last, kit, &std::pair<PlayerKit, QImage>::first);
    if (found == last.end()) {
        // Drops the kit that was added first, even if it was used a moment ago.
        if (last.size() == KEPT)
            last.erase(last.begin());
        last.emplace_back(kit, DrawKit(kit, header));
        found = last.end() - 1;
    }
    // A QImage shares its pixels until someone writes to it. DrawTexts thus works on a copy of its
    // own, and the kept picture stays without texts.
    return found->second;
}

void DrawTexts(QImage& image, const PlayerLook& look, const ModelFormat::Header& header)
{
    QPainter painter(&image);
    painter.setRenderHint(QPainter::Antialiasing);
    const PlayerKit& kit = look.kit;
    // What is easily read has no rim.
    const bool isPlain = kit.bib || kit.jersey == TeamModel::JERSEY_STYLE::PLAIN;
    const Color rim = isPlain && !AreAlike(kit.number, kit.bib.value_or(kit.shirt))
                          ? Color::Clear()
                          : GameObjectManager::GetOutterColor(kit.number);
    Enter(painter, header.Views[0]);
    if (kit.model == QLatin1String("shirt")) // it stands for a player, as his token does
        DrawText(painter, look.number, {-0.14, 1.08, 0.28, 0.25}, kit.number, rim);
    else if (look.hasNumberInFront)
        DrawText(painter, look.number, {-0.06, 1.22, 0.12, 0.085}, kit.number, rim);
    Enter(painter, header.Views[1]);
    DrawText(painter, look.number, {-0.13, 1.12, 0.26, 0.22}, kit.number, rim);
    DrawText(painter, look.name, {-0.15, 1.385, 0.3, 0.045}, kit.number, rim);
    Enter(painter, header.Views[2]);
    // The shorts' number has no rim. If it would vanish, it changes its colour instead.
    DrawText(painter, look.number, {0.08, 0.66, 0.07, 0.06},
             AreAlike(kit.number, kit.shorts) ? GameObjectManager::GetOutterColor(kit.shorts) : kit.number);
}

// ---- Colours of what is always of one

Color SkinOf(const PlayerLook& look)
{
    constexpr Color SKINS[] = {Color::FromBytes(227, 176, 140), Color::FromBytes(106, 68, 48),
                               Color::FromBytes(181, 128, 90)};
    // A tone beyond the table takes the nearest end, so 7 counts as 2.
    return SKINS[std::clamp(look.skinTone, 0, int(std::size(SKINS)) - 1)];
}

Color HairOf(const PlayerLook& look)
{
    constexpr Color HAIRS[] = {Color::FromBytes(42, 26, 18), Color::FromBytes(58, 36, 20), Color::FromBytes(24, 16, 13),
                               Color::FromBytes(138, 106, 58), Color::FromBytes(86, 50, 26)};
    constexpr int KINDS[] = {5, 1, 3}; // by the skin's tone
    const int kinds = KINDS[std::clamp(look.skinTone, 0, int(std::size(KINDS)) - 1)];
    // For the first tone, a sum of 97 gives 97 % 5 = 2, the third colour. The second tone has a
    // single one, and the third chooses among the first three.
    return kinds == 1 ? Color::FromBytes(18, 14, 12) : HAIRS[std::abs(look.hair) % kinds];
}

struct Palette
{
    explicit Palette(const PlayerLook& look)
    {
        using enum Surface;
        const Color skin = SkinOf(look);
        const PlayerKit& kit = look.kit;
        const bool isCoach = kit.clothes == Clothes::COACH;
        const bool isKeeper = kit.clothes == Clothes::KEEPER;
        // Both kinds of skates bring long sleeves and trousers, so the legs take the colour of the
        // shorts down to the boots.
        const bool skates = kit.clothes == Clothes::ICE || kit.clothes == Clothes::INLINE;
        const bool hasLongSleeves = isCoach || isKeeper || skates;
        const bool hasTrainers = isCoach || kit.clothes == Clothes::HALL;
        const bool hasTrousers = isCoach || skates;
        // Left for footballers and keepers. In a hall, the shins show skin and just the lowest
        // part is sock.
        const bool hasHighSocks = !hasTrainers && !hasTrousers;
        const Color legs = hasTrousers ? kit.shorts : skin;
        Set({None}, kit.shirt);
        Set({Skin}, skin);
        Set({Arm}, hasLongSleeves ? kit.shirt : skin);
        Set({Hand}, isKeeper ? Color::FromBytes(238, 238, 234) : skates ? kit.trim : skin);
        Set({Lips}, skin * Color(0.86f, 0.56f, 0.54f));
        Set({EyeWhite}, Color::FromBytes(236, 232, 226));
        Set({Iris, Hollow}, Color::FromBytes(28, 18, 16));
        Set({Brow, Hair}, HairOf(look));
        Set({Sleeve}, kit.shirt);
        Set({SleeveEnd}, hasLongSleeves ? kit.shirt : kit.trim);
        Set({Collar}, kit.trim);
        Set({ShortsFlank}, kit.shorts);
        Set({Leg}, legs);
        Set({Socks}, hasTrousers ? legs : kit.socks);
        Set({SockShin}, hasHighSocks ? kit.socks : legs);
        Set({SockTop}, hasHighSocks ? kit.trim : legs);
        Set({Boots}, hasTrainers ? Color::FromBytes(230, 230, 230) : Color::FromBytes(24, 24, 28));
        Set({Sole}, kit.clothes == Clothes::ICE      ? Color::FromBytes(214, 222, 232)
                    : kit.clothes == Clothes::INLINE ? Color::FromBytes(240, 130, 40)
                                                     : Color::FromBytes(200, 200, 200));
        Set({Bone}, Color::FromBytes(232, 224, 200));
    }

    void Set(std::initializer_list<Surface> surfaces, Color color)
    {
        // QColor::rgb gives full alpha, so even black is not 0 and cannot be mistaken for a
        // surface that was left out.
        for (const Surface surface : surfaces)
            colors[int(surface)] = color.ToQt().rgb();
    }

    std::array<QRgb, SURFACES> colors = {}; ///< 0: as the kit has it there
};

/// How much brighter folds and seams make a colour, in 256ths. Light is the square of what is painted.
const std::array<int, 256>& Shades()
{
    static const std::array<int, 256> shades = [] {
        std::array<int, 256> all;
        // 128 is neutral and gives 256. A shade of 32 gives 128, half the colour and thus a
        // quarter of the light; 255 gives 361.
        for (int i = 0; i < 256; ++i)
            all[i] = int(std::lround(256 * std::sqrt(i / 128.0)));
        return all;
    }();
    return shades;
}

std::shared_ptr<Picture> Paint(const PlayerLook& look, const Model& model)
{
    QImage cloth = KitPicture(look.kit, model.Header());
    DrawTexts(cloth, look, model.Header());
    const Palette palette(look);
    const std::array<int, 256>& shades = Shades();
    auto picture = std::make_shared<Picture>(SIZE, SIZE, Picture::Format::RGB24);
    unsigned char* to = picture->EditBytes().data();
    // Cloth and map are read with the same y, from the top row's 0; only the target is filled from
    // its lowest row up.
    for (int y = SIZE - 1; y >= 0; --y) { // pictures begin below
        const QRgb* const line = reinterpret_cast<const QRgb*>(cloth.constScanLine(y));
        const ModelFormat::Texel* texel = &model.Map()[size_t(y) * SIZE];
        for (int x = 0; x < SIZE; ++x, ++texel, to += 3) {
            const auto color = [&](std::uint8_t surface) {
                // The map's number is limited to the table, whatever the model contains.
                const QRgb own = palette.colors[std::min<int>(surface, SURFACES - 1)];
                return own ? own : line[x];
            };
            const QRgb main = color(texel->Surface);
            const QRgb other = texel->Mix ? color(texel->Other) : main;
            const int shade = shades[texel->Shade];
            const auto mix = [&](int a, int b) {
                // Mix and shade are both in 256ths, hence the shift by 16. From 200 to 100 with a
                // Mix of 64 comes 175, and a shade of 361 makes it 246. Bright colours would pass
                // 255 without the limit.
                return static_cast<unsigned char>(std::min(255, (a * 256 + (b - a) * texel->Mix) * shade >> 16));
            };
            to[0] = mix(qRed(main), qRed(other));
            to[1] = mix(qGreen(main), qGreen(other));
            to[2] = mix(qBlue(main), qBlue(other));
        }
    }
    picture->PrepareLevels();
    return picture;
}

/// Beside those of the others.
std::shared_ptr<Texture> Paint(const PlayerLook& look)
{
    const std::shared_ptr<const Model> model = Model::Load(look.kit.model);
    // The inner Paint steps through the map in rows of SIZE, so a map of another size would be
    // read wrongly or beyond its end.
    if (!model || model->Header().MapSize != SIZE)
        return nullptr;
    // The texture gets a function instead of a finished picture. It holds copies of the look and
    // of the model's pointer, so both are there whenever it runs.
    return std::make_shared<PictureTexture>([look, model] { return Paint(look, *model); });
}

std::shared_ptr<Texture> Paint(const TokenPicture& look)
{
    const std::shared_ptr<Model> model = Model::Load(look.model);
    if (!model)
        return nullptr;
    const ModelFormat::View& view = model->Header().Views[0];
    const QRectF face(0, 0, std::fabs(view.Place[2] - view.Place[0]), view.Place[3] - view.Place[1]);
    QImage image(SIZE, SIZE, QImage::Format_ARGB32_Premultiplied);
    // Colours everything outside the face, too, which is what the body's rim shows.
    image.fill(look.edge.ToQt());
    QPainter painter(&image);
    painter.translate(view.Texture[0] * SIZE, (1 - view.Texture[3]) * SIZE);
    // From here on units are the face's metres, with y downwards, unlike on a player's body.
    painter.scale((view.Texture[2] - view.Texture[0]) * SIZE / face.width(),
                  (view.Texture[3] - view.Texture[1]) * SIZE / face.height());
    painter.setClipRect(face);
    // What has no body to be on stands on the ground itself.
    const bool isFree = look.edge.a == 0.0f;
    // The lowest square of the face: if that is 1 wide and 1.5 high, the box goes from 0.5 to 1.5.
    const QRectF box = isFree ? face.adjusted(0, face.height() - face.width(), 0, 0) : face;
    const TokenPreview::Parts parts = look.token.Draw(painter, box, false);
    painter.end();
    return std::make_shared<PictureTexture>(Picture::FromImage(image));
}

template <class Look>
std::vector<std::pair<Look, std::weak_ptr<Texture>>>& Known()
{
    // One list for each type of look, as every instance of the template has its own static.
    static std::vector<std::pair<Look, std::weak_ptr<Texture>>> known;
    return known;
}

/// One for all that are equal, as long as anybody shows it.
template <class Look>
std::shared_ptr<Texture> Shared(const Look& look)
{
    auto& known = Known<Look>();
    // Has to come before the search: an entry whose texture is gone would still match and yield
    // null.
    std::erase_if(known, [](const auto& entry) { return entry.second.expired(); });
    const auto found = std::ranges::find(known, look, &std::pair<Look, std::weak_ptr<Texture>>::first);
    if (found != known.end())
        return found->second.lock();
    std::shared_ptr<Texture> texture = Paint(look);
    // A failure is not remembered, so the next call tries to load the model again.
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

void PlayerPictures::KeepWorn()
{
    static std::vector<std::shared_ptr<Texture>> kept;
    // Were it cleared after collecting, this list itself would keep each texture alive for good.
    // As it is, something taken off lasts at most until the next call.
    kept.clear(); // first: what nobody has worn since goes
    const auto keep = [](const auto& known) {
        for (const auto& [look, texture] : known)
            if (std::shared_ptr<Texture> worn = texture.lock())
                kept.push_back(std::move(worn));
    };
    keep(Known<PlayerLook>());
    keep(Known<TokenPicture>());
}
