#pragma once

#include "board/FieldModel.h"
#include "board/View3DStadium.h"
#include "engine/Daylight.h"
#include "view3d/stadium/StadiumBuilder.h"

#include <array>
#include <optional>

/// How the sky looks from the field. Without one there is the same colour all round.
struct SkyLook
{
    Color top;
    Color horizon;
    Color clouds = Color::Clear(); ///< its alpha: how dense they are
    Color hills = Color::Clear();  ///< on the horizon, …
    float hillHeight = 0.0f;       ///< … 0 to 1
    bool hasStars = false;
};

/// Light, haze and sky: of one field drawing, or of all that have none of their own.
struct View3DEnvironmentSettings
{
    std::optional<FieldModel::FieldTexture> specificField = {};
    Daylight light = {};
    SkyLook sky = {};
};

/// All that makes a stadium: one of those that projects name by View3DStadium's numbers.
struct StadiumDesign
{
    using STADIUM_MODEL = View3DStadium::STADIUM_MODEL;
    struct CameraSettings
    {
        float clipMax = 1400.0f;
        float orbitMaxDistance = 180.0f;
        float orbitMaxXZDistance = 170.0f;
        std::optional<Bounds> box = {}; ///< that the camera stays in
    };

    STADIUM_MODEL id;
    bool isHall = false;         ///< its seats stay, whatever is played
    float groundReach = 1100.0f; ///< from the middle to each side
    std::array<Color, 3> standColors;
    std::array<Color, 2> grass{Color::FromBytes(104, 160, 70), Color::FromBytes(88, 142, 58)}; ///< its stripes
    std::vector<View3DEnvironmentSettings> environments; ///< the first is for all other drawings
    CameraSettings camera = {};
    StadiumBuilder::Plan plan = {};
    void (*build)(StadiumBuilder& builder);

    /// Those of the current sport.
    static const std::vector<StadiumDesign>& Available();
    /// The one with that number, else the sport's own.
    static const StadiumDesign& Of(STADIUM_MODEL stadium);
    const View3DEnvironmentSettings& EnvironmentFor(FieldModel::FieldTexture field) const;

    /// What lies round a field without stands.
    static void BuildOpenGround(StadiumBuilder& builder, FieldModel::FieldTexture field);
};
