/*
 * Answers what each kind of board object is like, mostly from one table indexed by the number of
 * its OBJECT_TYPE. The static queries read it through Of(), which gives numbers outside the table
 * a neutral entry. The constructor copies three of the flags into public fields of the model,
 * while the colour flag is looked up by type when asked for. Groups such as balls and items are
 * told by comparing enum values instead, so they depend on the order of the enum.
 */
#include "board/ObjectModel.h"

#include "engine/Guid.h"

namespace {

// What a kind is like, as flags.
constexpr unsigned MOVABLE = 1;    // may change place between key frames
constexpr unsigned TURNS = 2;      // with the camera preset
constexpr unsigned KEEPS_SIZE = 4; // on the screen when the preset changes
constexpr unsigned COLOR = 8;      // takes a colour of the user's own
constexpr unsigned DARKENS = 16;   // on bright fields
constexpr unsigned FLIES = 32;

// ObjectView and ItemView compare symmetryAngle() with a literal -1, so this value cannot change
// alone.
constexpr int NO_AXIS = -1;

// Rows are filled by position, so a new field belongs at the end, with a default, or every row has
// to be adapted.
struct Kind
{
    const char* name;
    unsigned flags;
    int mirrorAxis; // in degrees
    // TemplateScale() also derives the kind's scale from this height.
    float tiltedColliderHeight = 0.0f;
    float restingHeight = 0.0f;
    // Goals face 90 degrees from where they open, small ones where they open. Their mirror axes rely on it.
    float restAngle = 0.0f;
};

// A row's index is its OBJECT_TYPE, so the order has to follow the enum. Mirror axis and rest
// angle belong together: GOAL_LEFT rests at 180 with axis 270, so mirrored left to right it faces
// 2 * 270 - 180 = 360, that is 0, the rest angle of GOAL_RIGHT.
constexpr Kind KINDS[] = {
    {"BALL", MOVABLE | KEEPS_SIZE | COLOR | FLIES, NO_AXIS, 0.8f},
    {"CONE", KEEPS_SIZE, NO_AXIS, 10},
    {"PLAYER", MOVABLE | KEEPS_SIZE, 180},
    {"DISC_BLUE", KEEPS_SIZE | COLOR, NO_AXIS},
    {"DISC_RED", KEEPS_SIZE | COLOR, NO_AXIS},
    {"DISC_YELLOW", KEEPS_SIZE | COLOR, NO_AXIS},
    {"STICK", MOVABLE | KEEPS_SIZE | COLOR, 90, 20},
    {"STICK_FLAG", MOVABLE | KEEPS_SIZE | COLOR, 90, 20},
    {"RING_BLUE", KEEPS_SIZE | COLOR, NO_AXIS},
    {"RING_RED", KEEPS_SIZE | COLOR, NO_AXIS},
    {"RING_YELLOW", KEEPS_SIZE | COLOR, NO_AXIS},
    {"LADDER_H", TURNS | KEEPS_SIZE, 0},
    {"LADDER_V", TURNS | KEEPS_SIZE, 90},
    {"COACH_BLACK", MOVABLE | KEEPS_SIZE | COLOR, 180, 0, 0, 90},
    {"COACH_BROWN", MOVABLE | KEEPS_SIZE | COLOR, 180, 0, 0, 90},
    {"COACH_YELLOW", MOVABLE | KEEPS_SIZE | COLOR, 180, 0, 0, 90},
    {"HURDLE", TURNS | KEEPS_SIZE | COLOR, 90, 20},
    {"SMALL_BALL", MOVABLE | KEEPS_SIZE | COLOR | FLIES, NO_AXIS, 5},
    {"LARGE_BALL", MOVABLE | KEEPS_SIZE | COLOR | FLIES, NO_AXIS, 8},
    {"MINIGOAL_SMALL", TURNS | KEEPS_SIZE | COLOR, 180, 8, 0, 180},
    {"MINIGOAL_LARGE", TURNS | KEEPS_SIZE | COLOR, 180, 15, 0, 180},
    {"GOAL_FRONT", TURNS | COLOR | DARKENS, 90, 0, 0, 90},
    {"GOAL_BACK", TURNS | COLOR | DARKENS, 270, 0, 0, 270},
    {"GOAL_LEFT", TURNS | COLOR | DARKENS, 270, 0, 0, 180},
    {"GOAL_RIGHT", TURNS | COLOR | DARKENS, 270},
    {"GOAL_45", TURNS | COLOR | DARKENS, 270, 0, 0, 315},
    {"GOAL_135", TURNS | COLOR | DARKENS, 270, 0, 0, 45},
    {"GOAL_225", TURNS | COLOR | DARKENS, 270, 0, 0, 135},
    {"GOAL_315", TURNS | COLOR | DARKENS, 90, 0, 0, 225},
    {"TEXT", TURNS | KEEPS_SIZE, NO_AXIS}, // mirrored, it can still be read
    {"DISC_GREEN", KEEPS_SIZE, 90},
    {"MINIGOAL_FRONT", TURNS | COLOR | DARKENS, 180, 0, 0, 180},
    {"MINIGOAL_BACK", TURNS | COLOR | DARKENS, 0},
    {"MINIGOAL_LEFT", TURNS | COLOR | DARKENS, 180, 0, 0, 270},
    {"MINIGOAL_RIGHT", TURNS | COLOR | DARKENS, 180, 0, 0, 90},
    {"GYM_MAT", TURNS | KEEPS_SIZE, 0, 0.4f},
    {"VAULT_BOX", TURNS | KEEPS_SIZE, 0, 25},
    {"VAULT_BOX_90", TURNS | KEEPS_SIZE, 0, 25},
    {"REBOUNDER", TURNS | KEEPS_SIZE, 0, 25},
    {"TRAMPOLINE", KEEPS_SIZE, NO_AXIS},
    {"GYMNASTIC_BENCH", TURNS | KEEPS_SIZE, 0, 8},
    {"GYMNASTIC_BENCH_90", TURNS | KEEPS_SIZE, 0, 8},
    {"STEP", TURNS | KEEPS_SIZE, 0},
    {"STEP_90", TURNS | KEEPS_SIZE, 90},
    {"BOSU", KEEPS_SIZE, NO_AXIS},
    {"REACTION_BALL", MOVABLE | KEEPS_SIZE, NO_AXIS, 20, 3},
    {"QUAD", KEEPS_SIZE, NO_AXIS},
    {"CUSTOM_ITEM", MOVABLE | TURNS | KEEPS_SIZE, NO_AXIS},
    {"WEIGHT", MOVABLE | TURNS | KEEPS_SIZE, 0},
    {"HPOLE", TURNS | KEEPS_SIZE, 0, 20},
    {"RUGBY_BALL", MOVABLE | TURNS | COLOR | FLIES, NO_AXIS, 0, 3},
    {"TENNIS_BALL", MOVABLE | TURNS, NO_AXIS, 0, 3},
    {"VOLLEY_BALL", MOVABLE | TURNS, NO_AXIS, 0, 4},
    {"GENERIC_BALL", MOVABLE | TURNS | COLOR | FLIES, NO_AXIS},
    {"GAA_BALL", MOVABLE | TURNS | COLOR | FLIES, NO_AXIS},
    {"GAA_HURLING_BALL", MOVABLE | TURNS | COLOR | FLIES, NO_AXIS},
};
// Catches a missing or surplus row, but not two rows that changed places.
static_assert(std::size(KINDS) == static_cast<size_t>(ObjectModel::OBJECT_TYPE::NUM_OF_ITEMS));

// Numbers come from files.
const Kind& Of(ObjectModel::OBJECT_TYPE type)
{
    static constexpr Kind UNKNOWN{"", KEEPS_SIZE, NO_AXIS};
    const int index = static_cast<int>(type);
    // The range is checked on the signed number, so negative ones get the neutral entry too.
    return index >= 0 && index < static_cast<int>(std::size(KINDS)) ? KINDS[index] : UNKNOWN;
}

} // namespace

// The replacement happens before anything else reads the type, so a green disc gets the flags,
// name and colour choice of a blue one. The row DISC_GREEN still has to stay, or all later kinds
// would shift.
ObjectModel::ObjectModel(OBJECT_TYPE wanted) : type(wanted == OBJECT_TYPE::DISC_GREEN ? OBJECT_TYPE::DISC_BLUE : wanted)
{
    const unsigned flags = Of(type).flags;
    RotatesWithCamera = flags & TURNS;
    KeepSizeWithcamera = flags & KEEPS_SIZE;
    movable = flags & MOVABLE;
    if (type != OBJECT_TYPE::PLAYER)
        m_UniqueId = Guid::New();
}

bool ObjectModel::HasCustomColor() const
{
    return Of(type).flags & COLOR;
}

float ObjectModel::DefaultZForType(OBJECT_TYPE type)
{
    // ObjectView::DropPlayerInField() resets an object to this depth on every drop.
    return IsBall(type) ? -0.25f : -0.05f;
}

bool ObjectModel::APPLY_BW(OBJECT_TYPE type)
{
    return Of(type).flags & DARKENS;
}

float ObjectModel::PERSPECTIVE_COLLIDER_SIZE_Y(OBJECT_TYPE type)
{
    return Of(type).tiltedColliderHeight;
}

float ObjectModel::TemplateScale(OBJECT_TYPE type)
{
    const float height = PERSPECTIVE_COLLIDER_SIZE_Y(type);
    // Changing a collider height across 3 or 0 in the table therefore changes the scale as well: a
    // STICK with 20 gets 0.1, a GYM_MAT with 0.4 gets 0.6, and a PLAYER with none gets 1.
    return height >= 3.0f ? 0.1f : height > 0.0f ? 0.6f : 1.0f;
}

bool ObjectModel::IsItem(OBJECT_TYPE type)
{
    // The bounds come first because the number may be outside the enum.
    return type >= OBJECT_TYPE::BALL && type < OBJECT_TYPE::NUM_OF_ITEMS && type != OBJECT_TYPE::PLAYER &&
           type != OBJECT_TYPE::TEXT;
}

int ObjectModel::symmetryAngle(OBJECT_TYPE type)
{
    return Of(type).mirrorAxis;
}

float ObjectModel::RestAngle(OBJECT_TYPE type)
{
    return Of(type).restAngle;
}

bool ObjectModel::CanFly(OBJECT_TYPE type)
{
    // Not the same as IsBall(): TENNIS_BALL and VOLLEY_BALL are balls, but their rows lack this
    // flag.
    return Of(type).flags & FLIES;
}

float ObjectModel::RestingHeight(OBJECT_TYPE type)
{
    return Of(type).restingHeight;
}

bool ObjectModel::IsBall(OBJECT_TYPE type)
{
    // The later balls are taken as a range, 50 to 55, so a kind inserted between them would count
    // as a ball.
    return type == OBJECT_TYPE::BALL || type == OBJECT_TYPE::SMALL_BALL || type == OBJECT_TYPE::LARGE_BALL ||
           (type >= OBJECT_TYPE::RUGBY_BALL && type <= OBJECT_TYPE::GAA_HURLING_BALL);
}

bool ObjectModel::CanBeRaised(OBJECT_TYPE type)
{
    return IsBall(type) || type == OBJECT_TYPE::REACTION_BALL || type == OBJECT_TYPE::WEIGHT ||
           type == OBJECT_TYPE::HPOLE;
}

QString ObjectModel::NameOf(OBJECT_TYPE type)
{
    // Empty for a number outside the table. FromName() does not turn that back into a kind, as no
    // row has an empty name.
    return QString::fromLatin1(Of(type).name);
}

std::optional<ObjectModel::OBJECT_TYPE> ObjectModel::FromName(const QString& name)
{
    // The comparison is exact, including case. "DISC_GREEN" is found as itself and becomes blue
    // only in the constructor.
    for (size_t i = 0; i < std::size(KINDS); ++i)
        if (name == QLatin1StringView(KINDS[i].name))
            return static_cast<OBJECT_TYPE>(i);
    return std::nullopt;
}
