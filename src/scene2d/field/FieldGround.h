#pragma once

#include "board/FieldModel.h"

/// What lies under the lines of fields: grass, floors, ice and plain colours.
namespace FieldGround {

/// Over the whole field plane. Its rim is of one colour, so that it goes on beyond the plane when the texture is
/// clamped. Shared.
std::shared_ptr<Picture> Paint(FieldModel::FieldTexture texture, const SURFACE_COLOR_SHADER& colors);
void Prepare(const FieldModel& field); ///< begins to paint its ground on a thread of its own
void Release();                        ///< what is kept, at the program's end

} // namespace FieldGround
