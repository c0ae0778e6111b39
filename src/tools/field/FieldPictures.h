#pragma once

#include "board/FieldModel.h"
#include "board/VDCamera.h"

#include <QImage>

/// Small pictures of fields, to choose from.
namespace FieldPictures {

/// A drawing, as large as it fits, or the photo.
QImage Tile(const FieldModel& field, QSize size);
/// All that a board shows above the bar, without anything that stands there, with each of these camera presets.
std::vector<QImage> ThroughCameras(const FieldModel& field, const std::vector<VDCamera>& presets, QSize size);

} // namespace FieldPictures
