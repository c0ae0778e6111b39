#pragma once

#include "board/FieldModel.h"

/// What lies under the lines of fields: grass, floors, ice and plain colours. In halls the court may have other ones
/// than the floor around it.
namespace FieldGround {

/// Over the whole field plane. Its rim is of one colour, so that it goes on beyond the plane when the texture is
/// clamped. Shared.
std::shared_ptr<Picture> Paint(FieldModel::FieldTexture texture, const SURFACE_COLOR_SHADER& around,
                               const SURFACE_COLOR_SHADER& played);
/// Whether these colours leave nothing to paint: one is everywhere.
bool IsPlain(const SURFACE_COLOR_SHADER& around, const SURFACE_COLOR_SHADER& played);
void Prepare(const FieldModel& field); ///< begins to paint its ground on a thread of its own
void Release();                        ///< what is kept, at the program's end

} // namespace FieldGround
