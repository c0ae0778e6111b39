#pragma once

#include <QImage>

struct StadiumDesign;

/// A small picture of a stadium, to choose from.
namespace StadiumTile {

/// As the coach would see it. Without stands: the open ground that is there then.
QImage Paint(const StadiumDesign& stadium, bool hasStands, QSize size);

} // namespace StadiumTile
