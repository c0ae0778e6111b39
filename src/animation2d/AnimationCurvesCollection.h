#pragma once

#include "board/ObjectModel.h"
#include "engine/AnimationCurve.h"

/// How the objects of an animation gather and lose speed: each kind of object by whether it is on the move already, and
/// whether it moves on.
class AnimationCurvesCollection
{
public:
    enum class ANIMATION_CURVE_TYPE
    {
        LINEAR = 0,
        EASEIN = 1,  ///< sets out from rest
        EASEOUT = 2, ///< comes to rest
        EASEINOUT = 3
    };
    struct MapConditionsToAnimated2DCurve
    {
        bool movesInPreviousFrame;
        bool movesInNextFrame;
        ANIMATION_CURVE_TYPE curveType;
    };

    /// From 0 to 1 in time and way.
    static const AnimationCurve& GetAnimationCurveForObject2D(ObjectModel::OBJECT_TYPE type, bool hasMoveBefore,
                                                              bool hasMoveAfter);
    /// That of the first entry which fits.
    static const AnimationCurve& GetCurveFromConditions(const std::vector<MapConditionsToAnimated2DCurve>& conditions,
                                                        bool hasMoveBefore, bool hasMoveAfter,
                                                        ANIMATION_CURVE_TYPE defaultCurveType);
};
