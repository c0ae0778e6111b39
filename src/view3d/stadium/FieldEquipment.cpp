#include "view3d/stadium/FieldEquipment.h"

#include "engine/Renderer.h"
#include "scene2d/field/FieldDrawings.h"
#include "shell/Sports.h"
#include "view3d/GroundShadow.h"
#include "view3d/items/BodyMesh.h"
#include "view3d/items/ItemBodies.h"
#include "view3d/stadium/Ground3D.h"
#include "view3d/stadium/StadiumBuilder.h"

namespace {

using FieldTexture = FieldModel::FieldTexture;
using SPORTID = Sports::SPORTID;

constexpr Color WHITE = Color::FromBytes(250, 250, 248);
constexpr Color DARK = Color::FromBytes(52, 56, 64);
constexpr Color RED = Color::FromBytes(206, 46, 42);
constexpr Color ORANGE = Color::FromBytes(238, 104, 38);
constexpr Color YELLOW = Color::FromBytes(250, 200, 50);
constexpr Color BLUE = Color::FromBytes(34, 84, 160);
constexpr QLatin1String END("End");

/// Both in metres; at the ends of a field x runs along the end line and z into the field.
struct Bodies
{
    BodyMesh solid;
    BodyMesh net;
};

// ---- Posts and baskets

void RugbyPosts(Bodies& end)
{
    constexpr float LINE = 10.0f;
    for (const float x : {-2.8f, 2.8f}) {
        end.solid.Pipe({{x, 0, LINE}, {x, 12, LINE}}, 0.06f, WHITE);
        end.solid.Box({x, 0.95f, LINE}, {0.45f, 1.9f, 0.45f}, BLUE, 0.06f);
    }
    end.solid.Pipe({{-2.8f, 3, LINE}, {2.8f, 3, LINE}}, 0.06f, WHITE);
}

void FootballPosts(Bodies& end)
{
    constexpr float BAR = 3.05f;
    end.solid.Pipe({{0, 0, -2}, {0, 2, -2}, {0, 2.8f, -1.5f}, {0, BAR, -0.6f}, {0, BAR, 0}}, 0.09f, YELLOW);
    end.solid.Box({0, 0.95f, -2}, {0.5f, 1.9f, 0.5f}, BLUE, 0.06f);
    end.solid.Pipe({{-2.82f, 13, 0}, {-2.82f, BAR, 0}, {2.82f, BAR, 0}, {2.82f, 13, 0}}, 0.06f, YELLOW);
}

/// Above a goal.
void GaelicPosts(Bodies& end)
{
    for (const float x : {-3.35f, 3.35f})
        end.solid.Pipe({{x, 2.5f, 0}, {x, 7, 0}}, 0.06f, WHITE);
}

constexpr Vector3 RING{0, 3.05f, 1.575f};

void Basket(Bodies& end)
{
    constexpr float BOARD = 1.2f;
    constexpr float RADIUS = 0.23f;
    end.solid.Box({0, 0.3f, -1.9f}, {1.1f, 0.6f, 1.6f}, BLUE, 0.08f);
    end.solid.Pipe({{0, 0.4f, -2}, {0, 2.9f, -0.9f}, {0, 3.25f, BOARD}}, 0.09f, DARK);
    end.solid.Box({0, 3.425f, BOARD}, {1.8f, 1.05f, 0.05f}, WHITE);
    for (const float x : {-0.295f, 0.295f}) // what players aim at
        end.solid.Box({x, 3.33f, BOARD + 0.03f}, {0.05f, 0.45f, 0.01f}, RED);
    for (const float y : {3.105f, 3.555f})
        end.solid.Box({0, y, BOARD + 0.03f}, {0.59f, 0.05f, 0.01f}, RED);
    end.solid.Box({0, RING.y, BOARD + 0.09f}, {0.12f, 0.03f, 0.16f}, ORANGE);
    end.solid.Ring(RING, RADIUS, 0.014f, ORANGE, 12);
    const auto net = [&](float u, float v) {
        const float angle = 360.0f * u * Numbers::RADIANS;
        return RING + Vector3(std::cos(angle), 0, std::sin(angle)) * (RADIUS * (0.6f + 0.4f * v)) -
               Vector3(0, 0.42f * (1 - v), 0);
    };
    end.net.Sheet(net, 10, 2, WHITE, {12, 4});
}

void NetballPost(Bodies& end)
{
    constexpr float HEIGHT = 3.05f;
    end.solid.Pipe({{0, 0, 0}, {0, HEIGHT, 0}}, 0.04f, WHITE);
    end.solid.Pipe({{0, HEIGHT, 0}, {0, HEIGHT, 0.15f}}, 0.014f, ORANGE);
    end.solid.Ring({0, HEIGHT, 0.34f}, 0.19f, 0.014f, ORANGE, 12);
}

// ---- What each field has

struct Net
{
    float beyond = 0.0f; ///< how far its posts stand from the side lines
    float low = 0.0f;
    float high = 0.0f; ///< 0: there is none
};

struct Equipment
{
    Vector3 goal{};        ///< none without a width
    float goalLine = 0.0f; ///< from the end line
    Color goalColor = WHITE;
    void (*atEnds)(Bodies&) = nullptr;
    Net net = {};              ///< across the middle
    float boards = 0.0f;       ///< their height round the field
    float glass = 0.0f;        ///< and that of the glass above
    bool isAlwaysThere = true; ///< also when the user wants no goals
    bool hasOneEnd = false;    ///< the right one
};

Equipment Goals(float width, float height, float depth)
{
    return {.goal = {width, height, depth}, .isAlwaysThere = false};
}

Equipment IceRink()
{
    return {.goal = {1.83f, 1.22f, 1.1f}, .goalLine = 4, .goalColor = RED, .boards = 1.07f, .glass = 1.8f};
}

Equipment OfSport(SPORTID sport)
{
    switch (sport) {
    case SPORTID::SOCIETY_SOCCER:
        return Goals(5, 2.2f, 1.6f);
    case SPORTID::HANDBALL:
    case SPORTID::FUTSAL:
        return Goals(3, 2, 1);
    case SPORTID::BASKETBALL:
        return {.atEnds = Basket};
    case SPORTID::ICE_HOCKEY:
    case SPORTID::INLINE_HOCKEY:
        return IceRink();
    case SPORTID::RUGBY:
        return {.atEnds = RugbyPosts};
    case SPORTID::VOLLEY:
        return {.net = {1, 1.43f, 2.43f}};
    default:
        return Goals(7.32f, 2.44f, 2);
    }
}

Equipment OfField(FieldTexture drawing)
{
    const Equipment lacrosse{.goal = {1.83f, 1.83f, 2.1f}, .goalLine = 13.7f, .goalColor = ORANGE};
    switch (drawing) {
    case FieldTexture::X1:
    case FieldTexture::X2:
    case FieldTexture::X3: {
        Equipment half = Goals(7.32f, 2.44f, 2);
        half.hasOneEnd = true;
        return half;
    }
    case FieldTexture::X4:
        return Goals(7.32f, 2.44f, 2);
    case FieldTexture::X5:
    case FieldTexture::TRIANGLE:
    case FieldTexture::CIRCLE:
        return {};
    case FieldTexture::FOUNDATION_PITCH:
        return Goals(4.88f, 1.83f, 1.4f);
    case FieldTexture::FUT7:
        return Goals(5, 2.2f, 1.6f);
    case FieldTexture::HANDBALL_PITCH:
    case FieldTexture::FUTSAL_GRASS:
        return Goals(3, 2, 1);
    case FieldTexture::BEACH_SOCCER:
        return Goals(5.5f, 2.2f, 1.5f);
    case FieldTexture::GAA:
    case FieldTexture::GAA_2025: {
        Equipment gaelic = Goals(6.5f, 2.5f, 2);
        gaelic.atEnds = GaelicPosts;
        return gaelic;
    }
    case FieldTexture::RUGBY:
        return OfSport(SPORTID::RUGBY);
    case FieldTexture::NFL:
        return {.atEnds = FootballPosts};
    case FieldTexture::FIELDHOCKEY:
        return {.goal = {3.66f, 2.14f, 1.2f}};
    case FieldTexture::INDOORHOCKEY:
        return {.goal = {3, 2, 1}};
    case FieldTexture::RINKHOCKEY:
        return {.goal = {1.7f, 1.05f, 0.9f}, .goalLine = 2.7f, .goalColor = ORANGE, .boards = 1};
    case FieldTexture::FLOORBALL:
        return {.goal = {1.6f, 1.15f, 0.65f}, .goalLine = 3.5f, .goalColor = RED, .boards = 0.5f};
    case FieldTexture::LACROSSE:
    case FieldTexture::LACROSSE_MEN:
    case FieldTexture::LACROSSE_WOMEN:
        return lacrosse;
    case FieldTexture::NETBALL:
        return {.atEnds = NetballPost};
    case FieldTexture::VOLLEY:
        return OfSport(SPORTID::VOLLEY);
    case FieldTexture::TENNIS:
        return {.net = {0.91f, 0.05f, 1}};
    case FieldTexture::BADMINTON:
        return {.net = {0, 0.79f, 1.55f}};
    case FieldTexture::PICKLEBALL:
        return {.net = {0.3f, 0.05f, 0.9f}};
    case FieldTexture::PADEL:
        return {.net = {0, 0.05f, 0.9f}, .glass = 3};
    default: // the sport's own field, with or without zones
        return OfSport(Sports::m_CurrentSport);
    }
}

void HangNet(Bodies& bodies, const Net& net, float fieldWidth)
{
    const float half = fieldWidth / 2 + net.beyond;
    for (const float x : {-half, half})
        bodies.solid.Pipe({{x, 0, 0}, {x, net.high + 0.1f, 0}}, 0.05f, DARK);
    const float mesh = 0.1f;
    bodies.net.Sheet([&](float u, float v) { return Vector3(half * (2 * u - 1), std::lerp(net.low, net.high, v), 0); },
                     1, 1, WHITE, {2 * half / mesh, (net.high - net.low) / mesh});
    bodies.solid.Box({0, net.high, 0}, {2 * half, 0.07f, 0.02f}, WHITE);
}

// ---- In the scene

constexpr int GLASS_QUEUE = 2450; // over what is seen through it

std::shared_ptr<Material> SeeThrough(std::shared_ptr<Texture> texture)
{
    auto material = std::make_shared<Material>(Shaders::LIT, GLASS_QUEUE);
    material->SetMainTexture(std::move(texture));
    material->Set(QStringLiteral("_ZWrite"), 0.0f);
    return material;
}

/// With a shadow, if it is solid.
void Add(SceneObject* parent, std::shared_ptr<Mesh> solid, std::shared_ptr<Mesh> net, Color color, float z = 0.0f)
{
    SceneObject* const object = SceneObject::Create(QStringLiteral("Body"), parent);
    object->SetLocalPosition({0, 0, z});
    if (solid) {
        auto material = std::make_shared<Material>(Shaders::LIT);
        material->SetMainColor(color);
        object->Add<MeshRenderer>(std::move(solid), nullptr)->SetSharedMaterials({material, GroundShadow()});
    }
    if (net)
        object->Add<MeshRenderer>(std::move(net), SeeThrough(ItemBodies::NetTexture()));
}

void AddBoards(SceneObject* parent, const Equipment& equipment, Vector2 size, float corners)
{
    using Surface = StadiumBuilder::Surface;
    constexpr float KICKED = 0.22f;
    const auto add = [&](const std::shared_ptr<Material>& material, StadiumBuilder& builder) {
        material->Set(QStringLiteral("_OneSided"), 1.0f);
        for (const auto& [place, mesh] : builder.Take())
            SceneObject::Create(QStringLiteral("Boards"), parent)->Add<MeshRenderer>(mesh, material);
    };
    const StadiumBuilder::Plan plan{size / 2, corners, 1};
    const float height = equipment.boards;
    if (height > 0.0f) {
        // From outside not even the rail is seen: it would look like one more blue line on the ice.
        const float rail = height - 0.08f;
        StadiumBuilder boards(plan);
        boards.Band(Surface::PLAIN, {0.1f, 0}, {0.1f, KICKED}, {YELLOW, YELLOW});
        boards.Band(Surface::PLAIN, {0.1f, KICKED}, {0.1f, rail}, {WHITE, WHITE});
        boards.Band(Surface::PLAIN, {0.1f, rail}, {0.1f, height}, {BLUE, BLUE});
        add(std::make_shared<Material>(Shaders::LIT), boards);
    }
    if (equipment.glass > 0.0f) {
        constexpr Color GLASS{0.8f, 0.9f, 1, 0.16f};
        StadiumBuilder glass(plan);
        glass.Band(Surface::PLAIN, {0.15f, height}, {0.15f, height + equipment.glass}, {GLASS, GLASS});
        add(SeeThrough(nullptr), glass);
    }
}

} // namespace

void FieldEquipment::Clear()
{
    if (m_Shown)
        m_Shown->Destroy();
}

std::vector<Bounds> FieldEquipment::Goals() const
{
    std::vector<Bounds> goals;
    for (const SceneObject* const end : m_Shown ? m_Shown->Children() : std::vector<SceneObject*>()) {
        const std::vector<MeshRenderer*> parts =
            end->Name == END ? end->FindAllBelow<MeshRenderer>() : std::vector<MeshRenderer*>();
        if (parts.empty())
            continue;
        Bounds& goal = goals.emplace_back(parts.front()->WorldBounds());
        for (MeshRenderer* const part : parts)
            goal.Encapsulate(part->WorldBounds());
    }
    return goals;
}

float FieldEquipment::NetHeight(FieldTexture drawing)
{
    return FieldDrawings::SizeOf(drawing) ? OfField(drawing).net.high : 0.0f;
}

bool FieldEquipment::IsBehindGoalLine(Vector3 place, FieldTexture drawing)
{
    const std::optional<Vector2> size = FieldDrawings::SizeOf(drawing);
    const Equipment equipment = OfField(drawing);
    return size && equipment.goal.x > 0 && !(equipment.hasOneEnd && place.x < 0) &&
           std::abs(place.x) > (size->x / 2 - equipment.goalLine) * Ground3D::UnitsPerMetre(drawing);
}

bool FieldEquipment::IsInGoal(Vector3 place, FieldTexture drawing)
{
    const Vector3 goal = OfField(drawing).goal * Ground3D::UnitsPerMetre(drawing);
    const Vector3 inFront = place - Vector3{std::copysign(goal.z, place.x), 0, 0};
    return std::abs(place.z) < goal.x / 2 && IsBehindGoalLine(place, drawing) && !IsBehindGoalLine(inFront, drawing);
}

std::optional<Vector3> FieldEquipment::BasketOver(Vector3 place, FieldTexture drawing)
{
    constexpr float NEAR_ENOUGH = 0.8f; // for a ball that a finger has put there
    const std::optional<Vector2> size = FieldDrawings::SizeOf(drawing);
    if (!size || OfField(drawing).atEnds != Basket)
        return std::nullopt;
    const float unitsPerMetre = Ground3D::UnitsPerMetre(drawing);
    const Vector3 ring{std::copysign((size->x / 2 - RING.z) * unitsPerMetre, place.x), place.y, 0.0f};
    return Vector3::Distance(place, ring) < NEAR_ENOUGH * unitsPerMetre ? std::optional(ring) : std::nullopt;
}

void FieldEquipment::Show(const FieldModel& field, bool eightBit)
{
    const FieldTexture drawing = field.currentTexture;
    if (m_Shown && m_Drawing == drawing && m_HasGoals == field.includeGoals && m_IsEightBit == eightBit)
        return;
    Clear();
    m_Drawing = drawing;
    m_HasGoals = field.includeGoals;
    m_IsEightBit = eightBit;
    const std::optional<Vector2> size = FieldDrawings::SizeOf(drawing);
    const Equipment equipment = OfField(drawing);
    if (!size || !(equipment.isAlwaysThere || field.includeGoals))
        return;
    m_Shown = SceneObject::Create(QStringLiteral("Equipment"), m_Parent);
    m_Shown->SetLocalScale(Vector3(1, 1, 1) * Ground3D::UnitsPerMetre(drawing));

    Bodies atEnds;
    if (equipment.atEnds)
        equipment.atEnds(atEnds);
    const std::shared_ptr<Mesh> solid = atEnds.solid.Take();
    const std::shared_ptr<Mesh> net = atEnds.net.Take();
    const ItemBody goal =
        equipment.goal.x > 0 ? ItemBodies::Goal(equipment.goal, 0, eightBit ? 3.5f : 1.0f) : ItemBody{};
    for (const float side : {1.0f, -1.0f}) {
        if (side < 0 && equipment.hasOneEnd)
            continue;
        SceneObject* const end = SceneObject::Create(END, m_Shown);
        end->SetLocalPosition({side * size->x / 2, 0, 0});
        end->SetLocalEuler({0, side * -90, 0});
        Add(end, goal.solid, goal.net, equipment.goalColor, equipment.goalLine);
        Add(end, solid, net, Color::White());
    }
    if (equipment.net.high > 0) {
        Bodies middle;
        HangNet(middle, equipment.net, size->y);
        SceneObject* const object = SceneObject::Create(QStringLiteral("Middle"), m_Shown);
        object->SetLocalEuler({0, 90, 0});
        Add(object, middle.solid.Take(), middle.net.Take(), Color::White());
    }
    AddBoards(m_Shown, equipment, *size, FieldDrawings::CornersOf(drawing).value_or(0));
}
