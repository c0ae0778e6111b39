#pragma once

#include "engine/Vectors.h"

#include <QString>

#include <vector>

/// A team's places on the field: one of those that come with the program for its sport. A team that plays to the
/// right takes them as they are, another one half a turn about the middle of the field.
class FormationModel
{
public:
    struct Spot
    {
        Vector2 place; ///< as fractions of the field
        int position;  ///< who plays there, by the sport's positions
    };

    QString formationName; ///< "4-4-2"
    std::vector<Spot> spots;

    /// Read with the first call.
    static const std::vector<FormationModel>& formationList();
    static Vector2 PlaceOf(const Spot& spot, bool playsToTheRight);
};
