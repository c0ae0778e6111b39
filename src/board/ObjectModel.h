#pragma once

#include <QString>
#include <QUuid>

#include <optional>

/// What a board object is: its kind and its identity. Where it stands is its view's to say. A player's model is shared
/// by all boards of the project; an item or a text has one of its own on each board.
class ObjectModel
{
public:
    /// Stored in files by number. The names are also those of the kinds' scene templates.
    enum class OBJECT_TYPE
    {
        BALL = 0,
        CONE = 1,
        PLAYER = 2,
        DISC_BLUE = 3,
        DISC_RED = 4,
        DISC_YELLOW = 5,
        STICK = 6,
        STICK_FLAG = 7,
        RING_BLUE = 8,
        RING_RED = 9,
        RING_YELLOW = 10,
        LADDER_H = 11,
        LADDER_V = 12,
        COACH_BLACK = 13,
        COACH_BROWN = 14,
        COACH_YELLOW = 15,
        HURDLE = 16,
        SMALL_BALL = 17,
        LARGE_BALL = 18,
        MINIGOAL_SMALL = 19,
        MINIGOAL_LARGE = 20,
        GOAL_FRONT = 21,
        GOAL_BACK = 22,
        GOAL_LEFT = 23,
        GOAL_RIGHT = 24,
        GOAL_45 = 25,
        GOAL_135 = 26,
        GOAL_225 = 27,
        GOAL_315 = 28,
        TEXT = 29,
        DISC_GREEN = 30, ///< asked for by old files only; becomes a blue disc
        MINIGOAL_FRONT = 31,
        MINIGOAL_BACK = 32,
        MINIGOAL_LEFT = 33,
        MINIGOAL_RIGHT = 34,
        GYM_MAT = 35,
        VAULT_BOX = 36,
        VAULT_BOX_90 = 37,
        REBOUNDER = 38,
        TRAMPOLINE = 39,
        GYMNASTIC_BENCH = 40,
        GYMNASTIC_BENCH_90 = 41,
        STEP = 42,
        STEP_90 = 43,
        BOSU = 44,
        REACTION_BALL = 45,
        QUAD = 46,
        CUSTOM_ITEM = 47,
        WEIGHT = 48,
        HPOLE = 49,
        RUGBY_BALL = 50,
        TENNIS_BALL = 51,
        VOLLEY_BALL = 52,
        GENERIC_BALL = 53,
        GAA_BALL = 54,
        GAA_HURLING_BALL = 55,
        NUM_OF_ITEMS = 56
    };

    explicit ObjectModel(OBJECT_TYPE type);
    virtual ~ObjectModel() = default;

    OBJECT_TYPE type;
    bool RotatesWithCamera;  ///< turned with the camera preset's rotation step
    bool KeepSizeWithcamera; ///< scaled with the camera preset's object scale
    bool movable;            ///< may change place from key frame to key frame
    /// Connectors, highlights, trails and ball possession know the object by it. A player's is given by PlayerModel.
    QUuid m_UniqueId;

    bool HasCustomColor() const;
    float defaultZ() const { return DefaultZForType(type); }

    // ---- What every object of a kind has in common
    static constexpr float DEFAULT_COLLIDER_Y = 0.0f;
    /// The depth at which the kind rests on the board.
    static float DefaultZForType(OBJECT_TYPE type);
    /// Drawn dark on bright fields of one colour and on ice.
    static bool APPLY_BW(OBJECT_TYPE type);
    /// The box collider's height in tilted camera presets.
    static float PERSPECTIVE_COLLIDER_SIZE_Y(OBJECT_TYPE type);
    /// World units that one unit of what shows the kind takes.
    static float TemplateScale(OBJECT_TYPE type);
    static bool IsItem(OBJECT_TYPE type); ///< neither player nor text, nor a number that there is not
    /// The angle of the kind's own mirror axis; -1: it keeps its angle when mirrored.
    static int symmetryAngle(OBJECT_TYPE type);
    /// The facing of the kind at rotation step 0, which is what its rotation steps count from.
    static float RestAngle(OBJECT_TYPE type);
    static bool CanFly(OBJECT_TYPE type);
    static float RestingHeight(OBJECT_TYPE type); ///< that a view of it notes while it lies on the ground
    /// What a player can carry. The reaction ball is a training item.
    static bool IsBall(OBJECT_TYPE type);
    static bool IsCoach(OBJECT_TYPE type)
    {
        return type >= OBJECT_TYPE::COACH_BLACK && type <= OBJECT_TYPE::COACH_YELLOW;
    }
    static bool CanBeRaised(OBJECT_TYPE type); ///< above the field, in the 3D view
    /// "GOAL_FRONT"
    static QString NameOf(OBJECT_TYPE type);
    static std::optional<OBJECT_TYPE> FromName(const QString& name);
};
