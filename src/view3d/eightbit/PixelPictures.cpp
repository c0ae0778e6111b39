/*
 * Photographs the player model once, in each moment and from eight sides, and makes small coloured
 * sheets of the result. Negatives renders him in paints that name his parts and decodes them, its
 * Sheet reduces that to the wanted size, and Colored puts in somebody's colours and a dark rim;
 * SheetFor runs these steps and shares the sheets still in use. Of and OfRun choose a moment and
 * PlaceOf finds it in the sheet, so they all rely on one numbering: first the moments of the run,
 * then CLIPS in order.
 */
#include "view3d/eightbit/PixelPictures.h"

#include "animation3d/body/PlayerBody.h"
#include "animation3d/body/Running.h"
#include "engine/Camera.h"
#include "engine/ModelRenderer.h"
#include "engine/SceneRenderer.h"
#include "view3d/PlayerParts.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace {

using PixelPictures::Moment;
using PixelPictures::SIDES;

// ---- What is pictured

constexpr float RUN = 5.0f;    ///< metres a second
constexpr int RUN_MOMENTS = 4; ///< the other half of a run is their mirror image

struct OfClip
{
    const char* Name;
    float Time;
    bool NeedsHands = false; ///< who plays the ball with his foot or head is not shown so
};
// Entry i is moment RUN_MOMENTS + i, so the first pass is number 6. The rows of the sheet, the
// outlines in Of and its look at NeedsHands all go by this order.
constexpr OfClip CLIPS[] = {
    {"StandReady", 0.0f},
    {"KeeperReady", 0.0f},
    // A pass; the third one kicks
    {"Pass", 0.0f},
    {"Pass", 0.16f},
    {"Pass", 0.27f},
    {"Pass", 0.42f},
    // Balls that come to him, by their height
    {"ScoopHold", 0.36f, true},
    {"CatchBelly", 0.32f, true},
    {"CatchHigh", 0.34f, true},
    // Balls to his side
    {"Dive", 0.2f, true},
    {"Dive", 0.42f, true},
    {"Dive", 0.62f, true},
    {"Dive", 0.85f, true},
};
constexpr int MOMENTS = RUN_MOMENTS + int(std::size(CLIPS));

std::span<const ModelFormat::Bone, BodyPoser::BONES> Bones()
{
    static const auto s_Bones = std::to_array(Model::Load(QStringLiteral("man"))->Header().Bones);
    return s_Bones;
}

BodyPose PoseOf(int moment)
{
    if (moment < RUN_MOMENTS)
        return Running::PoseAt(float(moment) / (2.0f * RUN_MOMENTS), {0.0f, RUN});
    const OfClip& clip = CLIPS[moment - RUN_MOMENTS];
    // The result of Find is used at once, so a name in CLIPS must be that of a shared clip.
    return Clips::Shared().Find(clip.Name)->At(clip.Time);
}

/// Where his hands, feet and head are, by which one pose is like another.
struct Outline
{
    // Mirrored counts on this order: right and left next to each other, the head last.
    static constexpr BodyBone ENDS[] = {BodyBone::RightHand, BodyBone::LeftHand, BodyBone::RightToes,
                                        BodyBone::LeftToes, BodyBone::Head};
    std::array<Vector3, std::size(ENDS)> Places;
    float Lowest = 0.0f;

    // Places are divided by his size, so that tall and short players compare alike, and then set
    // down until the lowest of the five is at height 0. A jump is therefore no difference between
    // poses; Lowest keeps it for the lift.
    explicit Outline(const BodyPoser& body)
    {
        for (std::size_t i = 0; i < Places.size(); ++i)
            Places[i] = body.Place(ENDS[i]) * (1.0f / body.Size());
        Lowest = std::ranges::min(Places, {}, &Vector3::y).y;
        for (Vector3& place : Places)
            place.y -= Lowest;
    }
    Outline Mirrored() const
    {
        Outline mirrored = *this;
        std::swap(mirrored.Places[0], mirrored.Places[1]);
        std::swap(mirrored.Places[2], mirrored.Places[3]);
        for (Vector3& place : mirrored.Places)
            place.x = -place.x;
        return mirrored;
    }
    // Squares let one limb far off outweigh several that are slightly off: 0.3 for one hand adds
    // 0.09, 0.1 for each of three ends only 0.03.
    float Unlike(const Outline& other) const
    {
        float sum = 0.0f;
        for (std::size_t i = 0; i < Places.size(); ++i)
            sum += (Places[i] - other.Places[i]).LengthSquared();
        return sum;
    }
};

// ---- Taking them

/// What a pixel shows. Its bits are the red, green and blue of the paint that players wear for the pictures.
enum class Part : unsigned char
{
    // None has to be 0 and the others must fit into three bits: Skin is 1, red alone; Trim is 5,
    // red and blue; Dark is 7, all three.
    None,
    Skin,
    Arm,
    Hand,
    Shirt,
    Trim,
    Socks,
    Dark, ///< hair and boots
    Count
};
constexpr std::size_t PARTS = std::size_t(Part::Count);

Part PartOf(Surface surface)
{
    switch (surface) {
    case Surface::Arm:
        return Part::Arm;
    case Surface::Hand:
        return Part::Hand;
    case Surface::Hair:
    case Surface::Brow:
    case Surface::Boots:
    case Surface::Sole:
        return Part::Dark;
    case Surface::None:
    case Surface::Shirt:
    case Surface::ShirtFlank:
    case Surface::Sleeve:
        return Part::Shirt;
    case Surface::SleeveEnd:
    case Surface::Collar:
    case Surface::Shorts:
    case Surface::ShortsFlank:
        return Part::Trim;
    case Surface::Socks:
    case Surface::SockShin:
    case Surface::SockTop:
        return Part::Socks;
    default:
        return Part::Skin;
    }
}

constexpr unsigned char PAINT = 230; ///< of 255: light can make it brighter

// No blending of pixels and no smaller copies: a mixture of two paints would be decoded as another
// part, and the finished pictures would blur.
std::shared_ptr<Texture> Sharp(std::shared_ptr<Picture> picture)
{
    const auto texture = std::make_shared<PictureTexture>(std::move(picture));
    texture->Filtering = Texture::Filter::NEAREST;
    texture->Mipmaps = false;
    return texture;
}

std::shared_ptr<Material> PaintedParts(const Model& model)
{
    const int size = int(model.Header().MapSize);
    auto picture = std::make_shared<Picture>(size, size, Picture::Format::RGB24);
    unsigned char* to = picture->EditBytes().data();
    for (int y = size - 1; y >= 0; --y) // pictures begin below
        for (int x = 0; x < size; ++x) {
            const ModelFormat::Texel& texel = model.Map()[std::size_t(y) * std::size_t(size) + std::size_t(x)];
            // One surface takes the whole texel, since a mixture could not be decoded. Trim, 5 = 1
            // + 4, becomes 230, 0, 230.
            const int part = int(PartOf(Surface(texel.Mix < 128 ? texel.Surface : texel.Other)));
            for (const int bit : {1, 2, 4})
                *to++ = part & bit ? PAINT : 0;
        }
    auto material = std::make_shared<Material>(Shaders::LIT);
    material->SetMainTexture(Sharp(std::move(picture)));
    return material;
}

/// What is small in the picture has to be large on him.
void Exaggerate(ModelFormat::Pose& pose)
{
    // Scales a bone about its joint, which must stay where it is or the limb would come off its
    // neighbour. Each bone has three rows, with its shift in column 3.
    const auto scale = [&pose](BodyBone bone, float thick, float along) {
        const auto& joint = Bones()[std::size_t(bone)].Joint;
        const float factors[] = {thick, along, thick}; // at rest all limbs hang down
        for (int i = int(bone) * 3; i < int(bone) * 3 + 3; ++i)
            for (int column = 0; column < 3; ++column) {
                float& value = pose.Rows[i][column];
                // Needs the value before it is scaled: with value 1, joint 1.5 and factor 1.45 the
                // shift loses 0.675, and 1.45 * 1.5 - 0.675 is 1.5 again.
                pose.Rows[i][3] += value * joint[column] * (1.0f - factors[column]);
                value *= factors[column];
            }
    };
    constexpr float HEAD = 1.45f;
    constexpr float THICK = 1.3f;
    scale(BodyBone::Head, HEAD, HEAD);
    for (const BodyBone limb : {BodyBone::RightUpperArm, BodyBone::RightForearm, BodyBone::RightHand,
                                BodyBone::RightThigh, BodyBone::RightShin, BodyBone::RightFoot})
        for (const BodyBone side : {limb, BodyBone(int(limb) + 1)})
            scale(side, THICK, 1.0f);
}

/// All pictures in parts and light, larger than anyone sees them.
class Negatives
{
public:
    static constexpr int DETAIL = 2 * PixelPictures::SIZE;

    Negatives();
    struct Pixel
    {
        Part What = Part::None;
        unsigned char Light = 0; ///< as bright as its colour at PAINT
    };
    /// Whatever fills most of a pixel is all that it shows.
    std::vector<Pixel> Sheet(int size) const;

private:
    std::vector<Pixel> m_Pixels; ///< from below
};

Negatives::Negatives()
{
    constexpr int LAYER = 21;       ///< no other camera sees it
    constexpr float PITCH = 25.0f;  ///< less than the view's: so one sees more of him
    constexpr float TO_SUN = 26.6f; ///< from behind the camera, so that mirror images have the same light
    const std::shared_ptr<Model> model = Model::Load(QStringLiteral("man"));
    SceneObject* const stage = SceneObject::Create(QStringLiteral("Eight-bit pictures"));
    auto* const camera = stage->Add<Camera>();
    camera->SetEnabled(false);
    camera->Orthographic = true;
    camera->HalfHeight = PixelPictures::WIDTH / 2.0f;
    camera->ClearColor = Color::Clear();
    camera->Mask = Layers::Mask(LAYER);
    // The view is 2.5 high and eight times as wide, 20: just the room for eight pictures side by
    // side.
    camera->SetAspect(float(SIDES));
    stage->SetEuler({PITCH, TO_SUN, 0});
    constexpr float AWAY = 20.0f;
    const Vector3 right = stage->Rotation() * Vector3(1, 0, 0);
    const Vector3 up = stage->Rotation() * Vector3(0, 1, 0);
    // Puts his feet FEET below the middle of the picture; PixelObject::LookAtCamera places the
    // quad by the same number.
    stage->SetPosition(up * PixelPictures::FEET - stage->Forward() * AWAY);

    const std::shared_ptr<Material> paint = PaintedParts(*model);
    std::array<ModelRenderer*, SIDES> sides{};
    SceneObject* const players = SceneObject::Create(QStringLiteral("Players"));
    for (int side = 0; side < SIDES; ++side) {
        SceneObject* const player = SceneObject::Create(QStringLiteral("Player"), players);
        player->SetPosition(right * ((float(side) - 0.5f * float(SIDES - 1)) * PixelPictures::WIDTH));
        // Side 0 faces the way the camera looks and shows his back; each next one is turned by 45
        // degrees more, as SideAt counts.
        player->SetEuler({0, TO_SUN + 360.0f / float(SIDES) * float(side), 0});
        sides[std::size_t(side)] = player->Add<ModelRenderer>(model, paint);
    }
    // Comes after the loop, so that it reaches all eight players; the camera sees no other layer.
    players->SetLayerOfAll(LAYER);

    const auto target = std::make_shared<RenderTarget>(SIDES * DETAIL, MOMENTS * DETAIL);
    camera->SetTarget(target);
    BodyPoser poser(Bones());
    for (int moment = 0; moment < MOMENTS; ++moment) {
        poser.Take(PoseOf(moment));
        ModelFormat::Pose pose = poser.Pose();
        Exaggerate(pose);
        for (ModelRenderer* const side : sides)
            side->SetPose(pose);
        camera->Viewport = {0, float(moment) / float(MOMENTS), 1, 1.0f / float(MOMENTS)};
        camera->Render();
    }
    const std::shared_ptr<Picture> picture = target->Read();
    players->Destroy();
    stage->Destroy();

    m_Pixels.resize(std::size_t(picture->Width()) * std::size_t(picture->Height()));
    const unsigned char* from = picture->Bytes().data();
    for (Pixel& pixel : m_Pixels) {
        // Light dims the channels of a paint together, so the strongest one tells the light and
        // those above half of it are the bits: 200, 20, 190 has light 200 and bits 1 and 4, which
        // is Trim.
        const unsigned char light = std::max({from[0], from[1], from[2]});
        if (from[3] > 127 && light > 0)
            pixel = {
                Part((from[0] > light / 2 ? 1 : 0) | (from[1] > light / 2 ? 2 : 0) | (from[2] > light / 2 ? 4 : 0)),
                light};
        from += 4;
    }
}

// The size must be from 1 to DETAIL: above that some blocks would have no pixels, and the average
// would divide by zero.
std::vector<Negatives::Pixel> Negatives::Sheet(int size) const
{
    constexpr float LEAST = 0.4f; ///< that he has to fill, so that thin arms are not lost
    std::vector<int> edges;       ///< of the pixels of a picture
    // For size 28 the edges are 0, 3, 6, 10 and so on up to 96: blocks of 3 or 4 pixels without
    // gap or overlap.
    for (int i = 0; i <= size; ++i)
        edges.push_back(i * DETAIL / size);
    std::vector<Pixel> sheet;
    sheet.reserve(std::size_t(size) * std::size_t(size) * SIDES * MOMENTS);
    // The edges start again in each picture, so no block reaches into the next one: at size 28,
    // pixel 30 begins at 96 + 6 = 102.
    const auto start = [size, &edges](int i) { return i / size * DETAIL + edges[std::size_t(i % size)]; };
    const auto end = [size, &edges](int i) { return i / size * DETAIL + edges[std::size_t(i % size) + 1]; };
    for (int y = 0; y < size * MOMENTS; ++y)
        for (int x = 0; x < size * SIDES; ++x) {
            int count[PARTS] = {};
            int light[PARTS] = {};
            for (int row = start(y); row < end(y); ++row)
                for (int column = start(x); column < end(x); ++column) {
                    const Pixel pixel = m_Pixels[std::size_t(row) * SIDES * DETAIL + std::size_t(column)];
                    ++count[std::size_t(pixel.What)];
                    light[std::size_t(pixel.What)] += pixel.Light;
                }
            const int all = (end(y) - start(y)) * (end(x) - start(x));
            Pixel& pixel = sheet.emplace_back();
            // In a block of 2 by 2, one pixel of him is 0.25 and leaves it empty; two are 0.5 and
            // fill it.
            if (float(all - count[0]) < LEAST * float(all))
                continue;
            // The search starts behind None, so the background cannot win; of equal counts the
            // earlier part does. The light is the mean over that part's pixels alone, of which
            // there is at least one here.
            const auto most = std::max_element(count + 1, count + PARTS) - count;
            pixel = {Part(most), static_cast<unsigned char>(light[most] / count[most])};
        }
    return sheet;
}

// ---- Colouring them

constexpr unsigned char RIM[] = {28, 22, 30, 255};
constexpr int STEPS = 6; ///< a colour

std::shared_ptr<Texture> Colored(const std::vector<Negatives::Pixel>& sheet, const PixelColors& colors, int size)
{
    std::array<Color, PARTS> paints;
    const auto paint = [&paints](Part part, Color color) { paints[std::size_t(part)] = color; };
    paint(Part::Skin, colors.skin);
    paint(Part::Arm, colors.hasGloves ? colors.shirt : colors.skin);
    paint(Part::Hand, colors.hasGloves ? Color::FromBytes(238, 238, 234) : colors.skin);
    paint(Part::Shirt, colors.shirt);
    paint(Part::Trim, colors.trim);
    paint(Part::Socks, colors.socks);
    paint(Part::Dark, Color::FromBytes(46, 28, 24));

    const int width = size * SIDES;
    const int height = size * MOMENTS;
    auto picture = std::make_shared<Picture>(width, height);
    unsigned char* to = picture->EditBytes().data();
    const auto isPlayer = [&sheet, width](int x, int y) {
        return sheet[std::size_t(y) * std::size_t(width) + std::size_t(x)].What != Part::None;
    };
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x, to += 4) {
            const Negatives::Pixel pixel = sheet[std::size_t(y) * std::size_t(width) + std::size_t(x)];
            if (pixel.What == Part::None) {
                // Neighbours count only within the same picture, or a hand at its edge would leave
                // a rim in the next one. At size 48, x = 48 is column 0 and does not ask x = 47.
                const int column = x % size;
                const int row = y % size;
                if ((column > 0 && isPlayer(x - 1, y)) || (column < size - 1 && isPlayer(x + 1, y)) ||
                    (row > 0 && isPlayer(x, y - 1)) || (row < size - 1 && isPlayer(x, y + 1)))
                    std::ranges::copy(RIM, to);
                continue;
            }
            const float light = float(pixel.Light) / float(PAINT);
            const auto step = [light](float value) {
                // A value of 0.8 in light 184 / 230 = 0.8 gives 0.64, which is 3.84 steps and
                // rounds to 4 of 6: 170. Light above PAINT is capped at the full colour.
                const float steps = std::round(std::min(value * light, 1.0f) * float(STEPS));
                return static_cast<unsigned char>(std::lround(steps * 255.0f / float(STEPS)));
            };
            const Color color = paints[std::size_t(pixel.What)];
            to[0] = step(color.r);
            to[1] = step(color.g);
            to[2] = step(color.b);
            to[3] = 255;
        }
    return Sharp(std::move(picture));
}

} // namespace

// ---- What others see of it

Moment PixelPictures::OfRun(float phase, bool isBackwards)
{
    constexpr int ALL = 2 * RUN_MOMENTS;
    // Rounds to the nearest of 8 steps: phase 0.7 is 5.6, so step 6, which is number 2 mirrored;
    // 0.97 rounds to 8 and wraps to 0. The phase must not be negative, since % keeps the sign.
    // Backwards, step 2 becomes 6.
    const int step = int(std::floor(phase * float(ALL) + 0.5f)) % ALL;
    const int number = isBackwards ? (ALL - step) % ALL : step;
    return {number % RUN_MOMENTS, number >= RUN_MOMENTS};
}

// A runner's moment comes from his phase alone. Otherwise his outline is compared with each still
// from CLIPS, plain and mirrored, and the least unlike one wins.
Moment PixelPictures::Of(const PlayerBody& body, const Moment& before)
{
    if (const std::optional<PlayerBody::Steps> steps = body.CurrentSteps())
        return OfRun(steps->Phase, steps->AreBackwards);
    static const std::vector<Outline> s_Pictured = [] {
        std::vector<Outline> outlines;
        BodyPoser poser(Bones());
        for (int moment = RUN_MOMENTS; moment < MOMENTS; ++moment) {
            poser.Take(PoseOf(moment));
            outlines.emplace_back(poser);
        }
        return outlines;
    }();
    using Part = Clip::Part;
    const Clip* const clip = body.CurrentClip();
    // False without a clip, so all stills are open to him. If true, the ready ones and the passes
    // remain, so there is still something to choose from.
    const bool hasFreeHands = clip && (clip->Meets == Part::RightFoot || clip->Meets == Part::LeftFoot ||
                                       clip->Meets == Part::Head || clip->Meets == Part::Chest);
    constexpr float STAYS = 0.7f; ///< it is not exchanged for one that is hardly more like him
    constexpr float JUMPS = 0.05f;
    const Outline his(body.Shown());
    const Outline mirrored = his.Mirrored();
    Moment best;
    float least = Numbers::NONE;
    for (std::size_t i = 0; i < s_Pictured.size(); ++i)
        for (const bool isMirrored : {false, true}) {
            // How much higher his lowest end is than in the picture. Up to 0.05 counts as 0;
            // otherwise each tiny change would be a new Moment, for which PixelObject::Show marks
            // the scene as changed.
            const float lift = his.Lowest - s_Pictured[i].Lowest;
            const Moment moment{RUN_MOMENTS + int(i), isMirrored, std::fabs(lift) > JUMPS ? lift : 0.0f};
            const bool isBefore = moment.Number == before.Number && isMirrored == before.IsMirrored;
            // The still from before at 0.10 counts as 0.07, so another one has to be below that to
            // replace it.
            const float unlike = s_Pictured[i].Unlike(isMirrored ? mirrored : his) * (isBefore ? STAYS : 1.0f);
            if (unlike < least && !(hasFreeHands && CLIPS[i].NeedsHands)) {
                least = unlike;
                best = moment;
            }
        }
    return best;
}

int PixelPictures::SideAt(float angleFromCamera)
{
    // Each side covers 45 degrees, half of them on either hand: 350 is 7.8, rounds to 8 and wraps
    // to 0; -50 rounds to -1 and becomes 7.
    const int side = Numbers::Round(angleFromCamera * float(SIDES) / 360.0f) % SIDES;
    return side < 0 ? side + SIDES : side;
}

Rect PixelPictures::PlaceOf(const Moment& moment, int side)
{
    constexpr float WIDE = 1.0f / float(SIDES);
    constexpr float HIGH = 1.0f / float(MOMENTS);
    const float bottom = float(moment.Number) * HIGH;
    if (!moment.IsMirrored)
        return {float(side) * WIDE, bottom, WIDE, HIGH};
    // Side 2 mirrored reads column 6 from right to left: it begins at 7/8 and is -1/8 wide. Side 0
    // uses its own column, from 1/8 back to 0.
    return {float((SIDES - side) % SIDES + 1) * WIDE, bottom, -WIDE, HIGH}; // of one who turns the other way
}

std::shared_ptr<Texture> PixelPictures::SheetFor(const PixelColors& colors, int size)
{
    if (!SceneRenderer::IsAvailable())
        return nullptr;
    struct Sheet
    {
        PixelColors Colors;
        int Size;
        std::weak_ptr<Texture> Shown;
    };
    static std::vector<Sheet> s_Shown;
    std::erase_if(s_Shown, [](const Sheet& sheet) { return sheet.Shown.expired(); });
    for (const Sheet& sheet : s_Shown)
        if (sheet.Size == size && sheet.Colors == colors)
            return sheet.Shown.lock();

    // Rendered when the first sheet is made, so it has to stay behind the check for a graphics
    // card.
    static const Negatives s_Negatives;
    static std::pair<int, std::vector<Negatives::Pixel>> s_Last; ///< all players of a picture need the same
    // The size starts at 0, which LookAtCamera never asks for, so its first call fills this. Two
    // teams seen at the same size then need only one reduction.
    if (s_Last.first != size)
        s_Last = {size, s_Negatives.Sheet(size)};
    std::shared_ptr<Texture> texture = Colored(s_Last.second, colors, size);
    // Held weakly: the caller has to keep the texture, or the next call colours it anew.
    s_Shown.push_back({colors, size, texture});
    return texture;
}
