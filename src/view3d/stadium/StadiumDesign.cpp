/*
 * Describes the stadiums and halls: colours, light, camera, plan and a function that builds the
 * surroundings out of bands. Available picks the list for the current sport, Of finds a model in
 * it, and EnvironmentFor finds the light for a kind of field. Both fall back to the first entry,
 * so the order of these lists matters and none may be empty. The builders get a StadiumBuilder
 * that already has its plan, and give edges in units outwards from that plan and up.
 * BuildOpenGround stands apart from the lists and makes surroundings without any seats.
 */
#include "view3d/stadium/StadiumDesign.h"

#include "shell/Sports.h"

#include <algorithm>

namespace {

using FieldTexture = FieldModel::FieldTexture;
using SPORTID = Sports::SPORTID;
using STADIUM_MODEL = View3DStadium::STADIUM_MODEL;
using Surface = StadiumBuilder::Surface;

constexpr Color WHITE = Color::White();
constexpr Color CONCRETE = Color::FromBytes(206, 208, 212);
constexpr Color SHADE = Color::FromBytes(120, 124, 132);
constexpr Color SHADED_SEATS = Color::FromBytes(190, 190, 198);

Color Grey(float light)
{
    return {light, light, light};
}

// ---- Stadiums

/// Advertising on boards that one can also see from behind.
void AddHoardings(StadiumBuilder& builder, float out, float height, int parts = StadiumBuilder::ALL)
{
    // The thickness grows with the height: boards of 3 are 0.36 deep. The three bands go up,
    // outwards and down again, so that front, top and back face the right way.
    const float back = out + 0.12f * height;
    builder.Band(Surface::BOARDS, {out, 0}, {out, height}, {}, parts);
    builder.Band(Surface::PLAIN, {out, height}, {back, height}, {CONCRETE, CONCRETE}, parts);
    builder.Band(Surface::PLAIN, {back, height}, {back, 0}, {SHADE, SHADE}, parts);
}

/// Two tiers under a roof all round.
void BuildLeagueGround(StadiumBuilder& builder)
{
    AddHoardings(builder, 5, 1);
    builder.Band(Surface::PLAIN, {6.5f, 0}, {6.5f, 1.1f}, {CONCRETE, CONCRETE});
    builder.Band(Surface::PLAIN, {6.5f, 1.1f}, {7, 1.1f}, {CONCRETE, CONCRETE});
    // The lower tier is two bands with the same edges, as the seats behind the goals have another
    // colour than those along the sides and in the corners.
    builder.Band(Surface::FIRST_COLOR, {7, 1.1f}, {27, 12.5f}, {}, StadiumBuilder::SIDES | StadiumBuilder::CORNERS);
    builder.Band(Surface::THIRD_COLOR, {7, 1.1f}, {27, 12.5f}, {}, StadiumBuilder::ENDS);
    builder.Band(Surface::PLAIN, {27, 12.5f}, {27, 15.5f}, {SHADE, WHITE});
    builder.Band(Surface::PLAIN, {27, 15.5f}, {28, 15.5f}, {WHITE, WHITE});
    builder.Band(Surface::SECOND_COLOR, {28, 15.5f}, {46, 30}, {WHITE, SHADED_SEATS});
    builder.Band(Surface::PLAIN, {46, 30}, {48, 36}, {SHADE, SHADE});
    // Runs inwards, from the back wall to the front edge, so that it is seen from below. It starts
    // at 35 while the wall reaches 36, and this overlap closes the joint.
    builder.Band(Surface::ROOF, {48, 35}, {25, 42}, {Grey(0.55f), Grey(0.9f), true});
    builder.Band(Surface::PLAIN, {25, 42}, {25, 43.2f}, {WHITE, WHITE, true});
}

/// A great oval with three steep tiers and a ring of light.
void BuildNationalBowl(StadiumBuilder& builder)
{
    constexpr Color GLOW = Color::FromBytes(120, 190, 255);
    AddHoardings(builder, 7.5f, 1);
    builder.Band(Surface::PLAIN, {12, 0}, {12, 1.6f}, {CONCRETE, CONCRETE});
    builder.Band(Surface::FIRST_COLOR, {12, 1.6f}, {30, 10});
    builder.Band(Surface::PLAIN, {30, 10}, {30, 12.4f}, {Grey(0.25f), Grey(0.25f)});
    // Marked as translucent for its light: the normal then points up, so the strip is lit alike
    // all round instead of by its direction.
    builder.Band(Surface::PLAIN, {30, 12.4f}, {30, 13}, {GLOW, GLOW, true});
    builder.Band(Surface::SECOND_COLOR, {30, 13}, {45, 23.5f});
    builder.Band(Surface::PLAIN, {45, 23.5f}, {45, 26.4f}, {Grey(0.25f), Grey(0.25f)});
    builder.Band(Surface::PLAIN, {45, 26.4f}, {45, 27}, {GLOW, GLOW, true});
    builder.Band(Surface::THIRD_COLOR, {45, 27}, {60, 40}, {WHITE, SHADED_SEATS});
    builder.Band(Surface::PLAIN, {60, 40}, {62, 46}, {Grey(0.2f), Grey(0.2f)});
    builder.Band(Surface::ROOF, {62, 46}, {34, 55}, {Grey(0.3f), Grey(0.75f), true});
    builder.Band(Surface::PLAIN, {34, 55}, {34, 57}, {WHITE, WHITE, true});
}

/// Two wooden stands, grass behind the goals, and trees.
void BuildTownGround(StadiumBuilder& builder)
{
    constexpr int SIDES = StadiumBuilder::SIDES;
    constexpr Color WOOD = Color::FromBytes(176, 128, 84);
    constexpr Color DARK_WOOD = Color::FromBytes(112, 78, 52);
    constexpr Color HEDGE = Color::FromBytes(58, 92, 42);
    builder.Band(Surface::TREES, {46, 0}, {46, 13});
    builder.Band(Surface::TREES, {38, 0}, {38, 9}, {Grey(0.85f), Grey(0.85f)});
    builder.Band(Surface::PLAIN, {9, 0}, {9, 1.3f}, {HEDGE, HEDGE}, StadiumBuilder::ENDS | StadiumBuilder::CORNERS);
    builder.Band(Surface::PLAIN, {9, 1.3f}, {10.2f, 1.3f}, {HEDGE, HEDGE},
                 StadiumBuilder::ENDS | StadiumBuilder::CORNERS);
    AddHoardings(builder, 5, 1, SIDES);
    builder.Band(Surface::PLAIN, {7, 0}, {7, 1.2f}, {WOOD, WOOD}, SIDES);
    builder.Band(Surface::FIRST_COLOR, {7, 1.2f}, {15, 5.4f}, {}, SIDES);
    builder.Band(Surface::SECOND_COLOR, {15, 5.4f}, {23, 9.8f}, {WHITE, SHADED_SEATS}, SIDES);
    builder.Band(Surface::PLAIN, {23, 9.8f}, {23, 15}, {DARK_WOOD, DARK_WOOD}, SIDES);
    builder.Band(Surface::ROOF, {23, 15}, {8, 18}, {WOOD, WOOD, true}, SIDES);
    builder.Band(Surface::PLAIN, {8, 18}, {8, 19}, {WHITE, WHITE}, SIDES);
    builder.SideWalls({{7, 0}, {23, 0}, {23, 15}, {23, 9.8f}, {7, 1.2f}}, WOOD);
}

// ---- Halls, measured in the field's units, whatever their size in metres

/// Seats along the sides, bright walls with windows, and a floor that goes on behind the goals.
void BuildSportsHall(StadiumBuilder& builder)
{
    constexpr int SIDES = StadiumBuilder::SIDES;
    builder.Band(Surface::WALL, {32, 0}, {32, 58});
    builder.Band(Surface::BOARDS, {9, 0}, {9, 3}, {}, SIDES);
    builder.Band(Surface::PLAIN, {9, 3}, {10, 3}, {CONCRETE, CONCRETE}, SIDES);
    builder.Band(Surface::FIRST_COLOR, {10, 3}, {32, 20}, {}, SIDES);
    builder.SideWalls({{9, 0}, {32, 0}, {32, 20}, {10, 3}, {9, 3}}, SHADE);
    // Has the same edge as the top of the wall. Whoever changes the height of one has to change
    // the other.
    builder.Ceiling({32, 58}, Grey(0.9f));
}

/// Tiers all round, dark but for the court.
void BuildArena(StadiumBuilder& builder)
{
    constexpr Color GLOW = Color::FromBytes(255, 176, 84);
    AddHoardings(builder, 12, 3);
    builder.Band(Surface::FIRST_COLOR, {14, 2}, {28, 13}, {WHITE, Grey(0.7f)});
    builder.Band(Surface::PLAIN, {28, 13}, {28, 17}, {Grey(0.16f), Grey(0.16f)});
    builder.Band(Surface::PLAIN, {28, 17}, {28, 18.5f}, {GLOW, GLOW, true});
    builder.Band(Surface::SECOND_COLOR, {28, 18.5f}, {50, 38}, {Grey(0.7f), Grey(0.35f)});
    builder.Band(Surface::PLAIN, {50, 38}, {50, 64}, {Grey(0.16f), Grey(0.1f)});
    builder.Ceiling({50, 64}, Grey(0.35f));
}

// ---- Light

Daylight Light(Vector3 toSun, Color sun, Color sky, Color ground, Color haze, float hazeStart, float hazeEnd)
{
    return {toSun.Normalized(), sun, sky, ground, haze, hazeStart, hazeEnd};
}

const SkyLook SUMMER{Color::FromBytes(64, 128, 204),
                     Color::FromBytes(190, 214, 232),
                     {1, 1, 1, 0.9f},
                     Color::FromBytes(126, 156, 158),
                     0.35f};

// The first entry names no field and thus serves all that have no entry of their own. Sand differs
// from it in the light that comes back from the ground, and in nothing else.
std::vector<View3DEnvironmentSettings> Days()
{
    Daylight day;
    day.Haze = {0.70f, 0.78f, 0.84f, 0.42f};
    day.HazeStart = 90;
    day.HazeEnd = 420;
    Daylight onSand = day;
    onSand.Ground = {0.46f, 0.40f, 0.28f};
    return {{{}, day, SUMMER}, {FieldTexture::BEACH_SOCCER, onSand, SUMMER}};
}

std::vector<View3DEnvironmentSettings> Evening()
{
    // The sun is about 27 degrees high and far stronger in red than in blue, while the sky's light
    // is bluish, which tints what lies in the shade.
    const Daylight light = Light({-0.75f, 0.42f, -0.35f}, {1.65f, 1.22f, 0.78f}, {0.46f, 0.50f, 0.64f},
                                 {0.24f, 0.25f, 0.12f}, {0.93f, 0.80f, 0.66f, 0.42f}, 90, 420);
    return {{{},
             light,
             {Color::FromBytes(96, 130, 190),
              Color::FromBytes(255, 214, 160),
              {1, 0.86f, 0.74f, 0.8f},
              Color::FromBytes(140, 128, 140),
              0.8f}}};
}

std::vector<View3DEnvironmentSettings> Night()
{
    // The main light comes from high up, about 71 degrees, and is slightly blue. Haze is dark and
    // starts at 130, farther out than by day.
    const Daylight light = Light({-0.2f, 0.95f, -0.25f}, {1.15f, 1.2f, 1.3f}, {0.30f, 0.34f, 0.46f},
                                 {0.12f, 0.17f, 0.12f}, {0.10f, 0.14f, 0.24f, 0.5f}, 130, 400);
    return {{{},
             light,
             {Color::FromBytes(6, 10, 26),
              Color::FromBytes(34, 46, 84),
              {0.3f, 0.34f, 0.5f, 0.35f},
              Color::FromBytes(12, 16, 30),
              0.3f,
              true}}};
}

// Brightness scales the lamps and what walls and floor give back, but not the colour outside: with
// 0.85, the red of the lamps is 0.98 instead of 1.15. The sky gets one colour twice, so it shows
// no gradient, and the haze has the same one.
std::vector<View3DEnvironmentSettings> Indoors(float brightness, Color outside)
{
    const Color lamps{1.15f * brightness, 1.12f * brightness, 1.05f * brightness};
    const Color walls{0.55f * brightness, 0.56f * brightness, 0.6f * brightness};
    const Color floor{0.34f * brightness, 0.31f * brightness, 0.28f * brightness};
    return {{{},
             Light({-0.25f, 0.92f, -0.3f}, lamps, walls, floor, outside.WithAlpha(0.12f), 80, 300),
             {outside, outside}}};
}

// ---- The lists

StadiumDesign::CameraSettings InHall()
{
    return {900, 150, 170, Bounds{{0, 47, 0}, {135, 50, 120}}};
}

// The first is also what Of returns for a model that is not in the list. What an entry leaves out
// keeps the default of its member, such as the grass of the first stadium.
std::vector<StadiumDesign> Outdoors()
{
    constexpr Color RED = Color::FromBytes(190, 38, 46);
    constexpr Color PALE = Color::FromBytes(226, 229, 234);
    constexpr Color NAVY = Color::FromBytes(34, 62, 122);
    return {
        {.id = STADIUM_MODEL::DEFAULT_SOCCER,
         .standColors = {RED, PALE, NAVY},
         .environments = Days(),
         .build = BuildLeagueGround},
        {.id = STADIUM_MODEL::ORVA_SOCCER,
         .standColors = {NAVY, Color::FromBytes(52, 110, 190), PALE},
         .grass = {Color::FromBytes(96, 168, 86), Color::FromBytes(80, 150, 74)},
         .environments = Night(),
         .plan = {.corner = 10},
         .build = BuildNationalBowl},
        {.id = STADIUM_MODEL::VUROVURI_SOCCER,
         .standColors = {Color::FromBytes(42, 120, 84), PALE, RED},
         .grass = {Color::FromBytes(120, 164, 72), Color::FromBytes(104, 148, 60)},
         .environments = Evening(),
         .plan = {.corner = 6},
         .build = BuildTownGround},
    };
}

// A growth of 0 keeps the corner radius at 1 at any distance, so the hall stays a rectangle: its
// walls, 32 out, are at 86 and 72 from the middle. With the default growth the corners would have
// a radius of 33 there.
StadiumDesign SportsHall()
{
    return {
        .id = STADIUM_MODEL::DEFAULT_FUTSAL,
        .isHall = true,
        .groundReach = 130,
        .standColors = {Color::FromBytes(36, 92, 170), Color::FromBytes(226, 229, 234), Color::FromBytes(240, 170, 50)},
        .environments = Indoors(1.0f, Color::FromBytes(176, 184, 194)),
        .camera = InHall(),
        .plan = {{54, 40}, 1, 0},
        .build = BuildSportsHall};
}

// Here corners do grow with the distance, from 10 on the plan to 60 at the outer wall, so the
// tiers bend round the court.
StadiumDesign Arena()
{
    return {
        .id = STADIUM_MODEL::DEFAULT_BASKET,
        .isHall = true,
        .groundReach = 130,
        .standColors = {Color::FromBytes(150, 34, 52), Color::FromBytes(56, 60, 86), Color::FromBytes(240, 170, 50)},
        .environments = Indoors(0.85f, Color::FromBytes(24, 26, 34)),
        .camera = InHall(),
        .plan = {.corner = 10},
        .build = BuildArena};
}

} // namespace

// The lists are built once, on the first call, and live as long as the program, so references into
// them stay valid. Which one is returned depends on the sport at the time of the call; sports
// without a case of their own get the hall.
const std::vector<StadiumDesign>& StadiumDesign::Available()
{
    static const std::vector<StadiumDesign> outdoors = Outdoors();
    static const std::vector<StadiumDesign> arena{Arena()};
    static const std::vector<StadiumDesign> hall{SportsHall()};
    switch (Sports::m_CurrentSport) {
    case SPORTID::SOCCER:
    case SPORTID::SOCIETY_SOCCER:
    case SPORTID::RUGBY:
        return outdoors;
    case SPORTID::BASKETBALL:
        return arena;
    default:
        return hall;
    }
}

// Searches the current sport's list alone: a soccer model asked for during basketball gives the
// arena. The sport must not change in between, as the iterators of several calls are compared.
const StadiumDesign& StadiumDesign::Of(STADIUM_MODEL stadium)
{
    const auto found = std::ranges::find(Available(), stadium, &StadiumDesign::id);
    return found == Available().end() ? Available().front() : *found;
}

// An entry without a field equals no field in this search, so it is reached solely as the
// fallback, and has to come first.
const View3DEnvironmentSettings& StadiumDesign::EnvironmentFor(FieldTexture field) const
{
    const auto own = std::ranges::find(environments, std::optional(field), &View3DEnvironmentSettings::specificField);
    return own == environments.end() ? environments.front() : *own;
}

// On the beach, everything is flat on the ground: a white strip 1.5 wide, then water whose colour
// changes from 26.5 to 70 and stays the same as far as 900. The bands share their edges and the
// colours there, so no seam shows. Other fields get two rows of trees, the nearer one lower and
// darker.
void StadiumDesign::BuildOpenGround(StadiumBuilder& builder, FieldTexture field)
{
    if (field == FieldTexture::BEACH_SOCCER) {
        constexpr Color SHALLOW = Color::FromBytes(96, 196, 196);
        constexpr Color DEEP = Color::FromBytes(28, 104, 158);
        builder.Band(Surface::PLAIN, {25, 0}, {26.5f, 0}, {WHITE, WHITE});
        builder.Band(Surface::PLAIN, {26.5f, 0}, {70, 0}, {SHALLOW, DEEP});
        builder.Band(Surface::PLAIN, {70, 0}, {900, 0}, {DEEP, DEEP});
        return;
    }
    builder.Band(Surface::TREES, {44, 0}, {44, 13});
    builder.Band(Surface::TREES, {34, 0}, {34, 9}, {Grey(0.85f), Grey(0.85f)});
}
