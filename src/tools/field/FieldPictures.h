#pragma once

#include "board/FieldModel.h"
#include "board/VDCamera.h"

#include <QImage>

/// Small pictures of fields, to choose from.
namespace FieldPictures {

/// A drawing, as large as it fits, or the photo.
QImage Tile(const FieldModel& field, QSize size);
/// All that a board shows with a camera preset above the bar, without anything that stands there.
QImage ThroughCamera(const FieldModel& field, const VDCamera& preset, QSize size);

} // namespace FieldPictures
