#include "engine/TextDrawing.h"

#include <QFontMetricsF>
#include <QPainter>

namespace {

/// Line feed by letter size. Closer than the font's own, which leaves room for stacked accents: boxes on the board are
/// 25 pixels high for each line of 20.
constexpr double LINE_HEIGHT = 1.2;

QStringList Lines(QString text)
{
    return text.remove(QLatin1Char('\r')).split(QLatin1Char('\n'));
}

/// Calls back with each line and the place where its baseline begins, from the upper left corner of a box of the given
/// width.
template <class Visitor>
void Layout(const QString& text, const QFont& font, Qt::Alignment alignment, double width, const Visitor& visitor)
{
    const bool beginsRight = alignment & Qt::AlignRight || (alignment & Qt::AlignLeft && text.isRightToLeft());
    const QFontMetricsF metrics(font);
    double baseline = (TextDrawing::LineHeight(font) + metrics.ascent() - metrics.descent()) / 2;
    for (const QString& line : Lines(text)) {
        const double room = width - metrics.horizontalAdvance(line);
        const double left = alignment & Qt::AlignHCenter ? room / 2 : beginsRight ? room : 0.0;
        visitor(line, QPointF(left, baseline));
        baseline += TextDrawing::LineHeight(font);
    }
}

/// White letters on transparent ground; only their coverage counts.
QImage Coverage(const QString& text, const QFont& font, Qt::Alignment alignment, QSize size, QPointF corner,
                int density)
{
    QImage image(size, QImage::Format_ARGB32_Premultiplied);
    image.fill(Qt::transparent);
    QPainter painter(&image);
    painter.setRenderHints(QPainter::Antialiasing | QPainter::TextAntialiasing);
    painter.scale(density, density);
    painter.translate(corner);
    painter.setFont(font);
    painter.setPen(Qt::white);
    Layout(text, font, alignment, TextDrawing::Width(text, font),
           [&](const QString& line, QPointF place) { painter.drawText(place, line); });
    return image;
}

std::shared_ptr<Picture> Colored(const QImage& coverage, Color color, Color ground)
{
    auto picture = std::make_shared<Picture>(coverage.width(), coverage.height());
    std::vector<unsigned char>& bytes = picture->EditBytes();
    std::array<unsigned char, 4> shades[256]; // by coverage
    for (int i = 0; i < 256; ++i)
        shades[i] = Color::Mix(ground.WithAlpha(0.0f), color, i / 255.0f).ToBytes();
    unsigned char* pixel = bytes.data();
    for (int y = coverage.height() - 1; y >= 0; --y) {
        const auto* const row = reinterpret_cast<const QRgb*>(coverage.constScanLine(y));
        for (int x = 0; x < coverage.width(); ++x, pixel += 4)
            std::copy_n(shades[qAlpha(row[x])].begin(), 4, pixel);
    }
    return picture;
}

} // namespace

QFont TextDrawing::Font(int pixelSize, bool bold)
{
    QFont font(QStringList{QStringLiteral("Noto Sans"), QStringLiteral("Noto Sans Arabic")});
    font.setPixelSize(std::max(1, pixelSize));
    font.setBold(bold);
    // Letters keep their true widths, whatever the desktop prefers: names are shortened by them.
    font.setHintingPreference(QFont::PreferNoHinting);
    font.setStyleStrategy(QFont::StyleStrategy(QFont::PreferAntialias | QFont::NoSubpixelAntialias));
    return font;
}

float TextDrawing::Width(const QString& text, const QFont& font)
{
    const QFontMetricsF metrics(font);
    double width = 0.0;
    for (const QString& line : Lines(text))
        width = std::max(width, metrics.horizontalAdvance(line));
    return float(width);
}

float TextDrawing::LineHeight(const QFont& font)
{
    return float(font.pixelSize() * LINE_HEIGHT);
}

QSizeF TextDrawing::Size(const QString& text, const QFont& font)
{
    return {Width(text, font), double(LineHeight(font)) * Lines(text).size()};
}

QRectF TextDrawing::Reach(const QString& text, const QFont& font, Qt::Alignment alignment)
{
    const QFontMetricsF metrics(font);
    const QSizeF size = Size(text, font);
    QRectF reach({}, size);
    Layout(text, font, alignment, size.width(), [&](const QString& line, QPointF baseline) {
        reach = reach.united(metrics.tightBoundingRect(line).translated(baseline));
    });
    return reach.toAlignedRect();
}

std::shared_ptr<Picture> TextDrawing::Draw(const QString& text, const QFont& font, Color color, Qt::Alignment alignment,
                                           int density)
{
    const QRectF reach = Reach(text, font, alignment);
    const QImage coverage = Coverage(text, font, alignment, reach.size().toSize() * density, -reach.topLeft(), density);
    return Colored(coverage, color, color);
}

std::shared_ptr<Picture> TextDrawing::DrawCentered(const QString& text, const QFont& font, Color color, int width,
                                                   int height, std::optional<Color> ground)
{
    const QSizeF size = Size(text, font);
    const QPointF corner((width - size.width()) / 2, (height - size.height()) / 2);
    return Colored(Coverage(text, font, Qt::AlignHCenter, {width, height}, corner, 1), color, ground.value_or(color));
}

QRectF TextDrawing::Ink(const QString& text, const QFont& font)
{
    return QFontMetricsF(font).tightBoundingRect(text);
}

std::shared_ptr<Picture> TextDrawing::DrawMark(const QString& text, const QFont& font, Color color, int side)
{
    QPointF corner = QPointF(side, side) / 2 - Ink(text, font).center();
    Layout(text, font, Qt::AlignLeft, Width(text, font),
           [&corner](const QString&, QPointF baseline) { corner -= baseline; });
    return Colored(Coverage(text, font, Qt::AlignLeft, {side, side}, corner, 1), color, color);
}
