#include "animation2d/AnimationCurvesCollection.h"

#include <algorithm>
#include <array>

const AnimationCurve& AnimationCurvesCollection::GetAnimationCurveForObject2D(ObjectModel::OBJECT_TYPE type,
                                                                              bool hasMoveBefore, bool hasMoveAfter)
{
    using enum ANIMATION_CURVE_TYPE;
    static const std::vector<MapConditionsToAnimated2DCurve> DEFAULTS{
        {false, true, EASEIN}, {true, false, EASEOUT}, {true, true, LINEAR}};
    // A ball that is kicked or thrown is at full speed at once. One that is carried moves as its carrier does.
    static const std::vector<MapConditionsToAnimated2DCurve> BALLS{{false, true, LINEAR}, {true, true, LINEAR}};
    return ObjectModel::IsBall(type) ? GetCurveFromConditions(BALLS, hasMoveBefore, hasMoveAfter, EASEOUT)
                                     : GetCurveFromConditions(DEFAULTS, hasMoveBefore, hasMoveAfter, EASEINOUT);
}

const AnimationCurve&
AnimationCurvesCollection::GetCurveFromConditions(const std::vector<MapConditionsToAnimated2DCurve>& conditions,
                                                  bool hasMoveBefore, bool hasMoveAfter,
                                                  ANIMATION_CURVE_TYPE defaultCurveType)
{
    const auto curve = [](float outSlope, float inSlope) {
        return AnimationCurve({{0, 0, 0, outSlope}, {1, 1, inSlope, 0}});
    };
    static const std::array<AnimationCurve, 4> CURVES{curve(1, 1), curve(0, 1), curve(1, 0), curve(0, 0)};
    const auto fitting = std::ranges::find_if(conditions, [&](const MapConditionsToAnimated2DCurve& condition) {
        return condition.movesInPreviousFrame == hasMoveBefore && condition.movesInNextFrame == hasMoveAfter;
    });
    return CURVES[static_cast<int>(fitting == conditions.end() ? defaultCurveType : fitting->curveType)];
}
