#pragma once

#include "engine/Color.h"
#include "engine/Picture.h"

#include <QFont>

/// Text drawn to pictures on the CPU: exact, and the same with and without a graphics card.
namespace TextDrawing {

/// The program's one type family with Arabic beside it.
QFont Font(int pixelSize, bool bold = false);
/// Width of the widest line in pixels.
float Width(const QString& text, const QFont& font);
float LineHeight(const QFont& font);
/// The text alone on transparent ground, as large as it needs to be.
std::shared_ptr<Picture> Draw(const QString& text, const QFont& font, Color color);
/// Centred in a picture of the given size.
std::shared_ptr<Picture> DrawCentered(const QString& text, const QFont& font, Color color, int width, int height);

} // namespace TextDrawing
