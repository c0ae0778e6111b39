#pragma once

#include "engine/Color.h"
#include "engine/Picture.h"

#include <QFont>
#include <QRectF>
#include <QTextLayout>

#include <optional>

class QPainter;

/// Text drawn to pictures on the CPU: exact, and the same with and without a graphics card. Line feeds count, nothing
/// else in a text does. Aligned to the left, lines of Arabic begin on the right. Emoji keep their own colors.
namespace TextDrawing {

/// The program's one type family with Arabic and emoji beside it.
QFont Font(int pixelSize, bool bold = false);
/// Whether there are emoji in it: who paints a white text later on would paint over them.
bool HasColors(const QString& text, const QFont& font);
/// For outlines. Emoji have none, and whoever asks for them has Qt draw others as blanks from then on.
QString WithoutEmoji(const QString& text, const QFont& font);
/// Where digits in boxes stand, as in "1️⃣", and their font: for texts that others lay out.
QList<QTextLayout::FormatRange> BoxedDigits(const QString& text, const QFont& font);
/// Width of the widest line in pixels.
float Width(const QString& text, const QFont& font);
/// A single line that is wider ends in dots.
QString Shortened(const QString& text, const QFont& font, float room);
float LineHeight(const QFont& font);
QSizeF Size(const QString& text, const QFont& font);
/// What Draw() covers, from the upper left corner of the first line: the text's size and whatever leans out of it, in
/// whole pixels.
QRectF Reach(const QString& text, const QFont& font, Qt::Alignment alignment = Qt::AlignLeft);
/// The text alone on transparent ground, as large as it needs to be, with more than one picture pixel a font pixel if
/// wanted.
std::shared_ptr<Picture> Draw(const QString& text, const QFont& font, Color color,
                              Qt::Alignment alignment = Qt::AlignLeft, int density = 1);
/// Centred in a picture of the given size. The ground is the text's colour, fully transparent, so that edges stay clean
/// on any background; another ground (black, say) mixes into the soft edges, so that only the letters' inside has
/// exactly the text's colour.
std::shared_ptr<Picture> DrawCentered(const QString& text, const QFont& font, Color color, int width, int height,
                                      std::optional<Color> ground = {});
/// A single line in the middle of a box, with the painter's font and pen.
void PaintLine(QPainter& painter, const QRectF& box, const QString& text, Qt::Alignment alignment = Qt::AlignHCenter);
/// What is seen of a single line, from the beginning of its baseline.
QRectF Ink(const QString& text, const QFont& font);
/// A single line in the middle of a picture, whether its letters reach up, down or both.
std::shared_ptr<Picture> DrawMark(const QString& text, const QFont& font, Color color, QSize size);

} // namespace TextDrawing
