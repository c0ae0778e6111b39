#pragma once

#include "board/FieldModel.h"

/// Draws the lines of the field drawings to their sports' real measures: white on nothing, over the whole field plane,
/// so that the field lies in the part of it where objects may stand.
class FieldLines
{
public:
    /// Drawn once and shared. None for a photo and for NONE.
    static std::shared_ptr<Picture> Draw(FieldModel::FieldTexture texture);

    /// Where the playing field lies on the plane, as fractions of it from the lower left corner.
    static Rect FieldArea(FieldModel::FieldTexture texture);
};
