#pragma once

#include "board/BoardManager.h"
#include "board/FieldModel.h"

#include <map>

/// The field drawings of each sport: surfaces, colours, lines and goals.
class FieldDefinitions
{
public:
    struct FieldDefinition
    {
        FieldModel::FieldTexture fieldTexture = FieldModel::FieldTexture::FULL_PITCH;
        FieldModel::FieldSurface backgroundSurface = FieldModel::FieldSurface::NONE;
        FieldModel::FieldSurface secondBackgroundSurface = FieldModel::FieldSurface::NONE; ///< a court in a surround
        Color defaultSolidBackgroundColor = Color::Black();                                ///< of a SOLID surface
        Color defaultLineColor = Color::White();
        Rect fieldCropLinesForGoal{0, 0, 1, 1}; ///< part of the lines kept where goal models stand on the 2D field
        Vector2 fieldVoronoi2DScale{1, 1};      ///< the zone overlay's plane on this drawing
        Vector2 fieldVoronoi2DOffset;
        bool hasGoal = false;
    };

    /// For the sport current at start-up; reads the user's default colours too.
    static void Initialize();
    /// The drawings of the current sport. Every drawing that a board can carry has an entry.
    static const std::map<FieldModel::FieldTexture, FieldDefinition>& fieldTexturesForSport();
    static const FieldDefinition& Of(FieldModel::FieldTexture texture);
};
