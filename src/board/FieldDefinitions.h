#pragma once

#include "board/FieldModel.h"

#include <map>
#include <vector>

/// The field drawings as the current sport has them: surfaces, colours and goals. Their lines are FieldDrawings'.
class FieldDefinitions
{
public:
    struct FieldDefinition
    {
        FieldModel::FieldSurface backgroundSurface = FieldModel::FieldSurface::NONE;
        FieldModel::FieldSurface secondBackgroundSurface = FieldModel::FieldSurface::NONE; ///< of a court in a hall
        Color defaultSolidBackgroundColor = Color::Black();                                ///< of a SOLID surface
        Color defaultLineColor = Color::White();
        bool hasGoal = false;
    };

    /// Once at start-up, when the sport is known.
    static void Initialize();
    /// Of any drawing: boards may come from another sport. The sport's own field stands in for an unknown number.
    static const FieldDefinition& Of(FieldModel::FieldTexture texture);
    /// What the user can choose from in the current sport, photos apart.
    static std::vector<FieldModel::FieldTexture> fieldTexturesForSport();
};
