#pragma once

#include "board/FieldModel.h"

/// The lines of the field drawings, white on nothing, over the whole field plane. Fields keep their real proportions
/// and lie in the middle of the part of the plane where objects may stand.
class FieldLines
{
public:
    // The picture has the field plane's proportions.
    static constexpr int WIDTH = 2048;
    static constexpr int HEIGHT = 1379;

    /// Shared. None for a drawing without lines. Lines that get a colour have no filled ground between them.
    static std::shared_ptr<Picture> Draw(FieldModel::FieldTexture texture, bool areColored = false);
    /// Begins to draw one on a thread of its own.
    static void Prepare(FieldModel::FieldTexture texture);

    /// Where the playing field lies on the plane, as fractions of it from the lower left corner.
    static Rect FieldArea(FieldModel::FieldTexture texture);
    /// How much of the area for objects the playing field fills, both ways.
    static Vector2 ShareOfArea(FieldModel::FieldTexture texture);
    /// Where a place on a whole field, from 0 to 1 over the area for objects, is on this one, which may be half of one.
    static Vector2 PlaceOn(FieldModel::FieldTexture texture, Vector2 place);

    /// The part that stays where goal models stand: the drawn goals behind the end lines do not.
    static Rect WithoutGoals(FieldModel::FieldTexture texture);

    static void Release(); ///< what is kept, at the program's end
};
