#pragma once

class SceneObject;

/// The cameras that draw pictures and thumbnails of boards: one for each view of each camera preset, under the names
/// that the sport tables give, and those for upright pictures. They see what the preset shows above the bottom bar.
namespace ImageCameras {

void Build(SceneObject* parent);
void Place(bool is43);

} // namespace ImageCameras
