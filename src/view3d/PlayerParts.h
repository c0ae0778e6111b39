#pragma once

#include <cstdint>

/// What lies at a point of a player's texture (ModelFormat::Texel). Whoever paints a player gives each a colour.
enum class Surface : std::uint8_t
{
    None, ///< nothing is seen there
    Skin,
    Arm,  ///< bare, or in a keeper's long sleeve
    Hand, ///< bare, or in a glove
    Leg,  ///< bare, or in long trousers
    Lips,
    EyeWhite,
    Iris,
    Brow, ///< in the hair's colour
    Hair,
    Shirt,      ///< front and back: patterns, number, name, badge
    ShirtFlank, ///< the sides, which stay plain
    Sleeve,
    SleeveEnd,
    Collar,
    Shorts,
    ShortsFlank,
    Socks,
    SockShin, ///< above the ankles: bare where socks are short
    SockTop,
    Boots,
    Sole,
    Bone,    ///< of the skeleton
    Hollow,  ///< its eyes and nose
    Picture, ///< takes a whole picture: buttons, triangles, panels
    Edge,    ///< round the picture
    Count
};

/// The bones of every player (ModelFormat::Bone). Of a pair the right one comes first.
enum class BodyBone
{
    Pelvis,
    Spine,
    Chest,
    Neck,
    Head,
    RightCollar,
    LeftCollar,
    RightUpperArm,
    LeftUpperArm,
    RightForearm,
    LeftForearm,
    RightHand,
    LeftHand,
    RightThigh,
    LeftThigh,
    RightShin,
    LeftShin,
    RightFoot,
    LeftFoot,
    RightToes,
    LeftToes,
    Count
};

/// Who takes a pose (ModelFormat::Pose).
enum class PoseGroup : std::uint32_t
{
    Standing,   ///< nobody chose one: players stand, each a little differently
    Field,      ///< chosen for a field player
    Keeper,     ///< chosen for a goalkeeper
    Basketball, ///< chosen in basketball
};
