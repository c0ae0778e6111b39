/*
 * Measures text and paints it into pictures. Line handles a single line, and Layout places the
 * lines for measuring and painting alike, so that both agree. The drawing functions work out a
 * size and a corner and pass them to Drawn, which paints the text in white and turns its alpha
 * into the wanted color. When colored emoji show up, it paints a second time in black and tells
 * letters from emoji by the difference.
 */
#include "engine/TextDrawing.h"

#include <QFontMetricsF>
#include <QPainter>
#include <QRegularExpression>
#include <QTextBoundaryFinder>

#include <algorithm>

namespace {

/// Line feed by letter size. Closer than the font's own, which leaves room for stacked accents: boxes on the board are
/// 25 pixels high for each line of 20.
constexpr double LINE_HEIGHT = 1.2;

constexpr QLatin1String EMOJI("Noto Color Emoji");

QStringList Lines(QString text)
{
    // Without the removal, "\r\n" would leave a stray character at each line's end. An empty text
    // still gives one empty line, and so has a height.
    return text.remove(QLatin1Char('\r')).split(QLatin1Char('\n'));
}

/// A line as it is drawn.
class Line
{
public:
    Line(const QString& text, const QFont& font) : m_Text(text), m_Metrics(font)
    {
        const QList<QTextLayout::FormatRange> boxes = TextDrawing::BoxedDigits(text, font);
        // Without boxed digits, the metrics and QPainter::drawText are enough.
        if (boxes.isEmpty())
            return;
        m_Layout = std::make_unique<QTextLayout>(text, font);
        m_Layout->setFormats(boxes);
        m_Layout->beginLayout();
        // A line that is given no width takes the whole text, so nothing wraps.
        m_Layout->createLine();
        m_Layout->endLayout();
    }

    double Width() const
    {
        return m_Layout ? m_Layout->lineAt(0).naturalTextWidth() : m_Metrics.horizontalAdvance(m_Text);
    }
    /// From the beginning of the baseline.
    QRectF Ink() const
    {
        const QRectF ink = m_Metrics.tightBoundingRect(m_Text);
        // The metrics know nothing of the boxes' own font, so the layout's width stands in for
        // theirs; the height remains that of the metrics.
        return m_Layout ? QRectF(0, ink.y(), Width(), ink.height()) : ink;
    }
    void Draw(QPainter& painter, QPointF baseline) const
    {
        // A layout is drawn from its upper left corner, drawText from the baseline; the ascent
        // makes up for that.
        if (m_Layout)
            m_Layout->draw(&painter, baseline - QPointF(0, m_Layout->lineAt(0).ascent()));
        else
            painter.drawText(baseline, m_Text);
    }

private:
    QString m_Text;
    QFontMetricsF m_Metrics;
    std::unique_ptr<QTextLayout> m_Layout; ///< where there are boxes
};

/// Calls back with each line and the place where its baseline begins, from the upper left corner of a box of the given
/// width.
template <class Visitor>
void Layout(const QString& text, const QFont& font, Qt::Alignment alignment, double width, const Visitor& visitor)
{
    // The direction of the whole text decides, so all its lines begin on the same side.
    const bool beginsRight = alignment & Qt::AlignRight || (alignment & Qt::AlignLeft && text.isRightToLeft());
    const QFontMetricsF metrics(font);
    // Centers ascent and descent within the line height: with a height of 24, an ascent of 21 and
    // a descent of 6, the baseline lies at 19.5 and the letters' box reaches from -1.5 to 25.5.
    double baseline = (TextDrawing::LineHeight(font) + metrics.ascent() - metrics.descent()) / 2;
    for (const QString& words : Lines(text)) {
        const Line line(words, font);
        const double room = width - line.Width();
        const double left = alignment & Qt::AlignHCenter ? room / 2 : beginsRight ? room : 0.0;
        visitor(line, QPointF(left, baseline));
        baseline += TextDrawing::LineHeight(font);
    }
}

struct Place
{
    Qt::Alignment alignment;
    QSize size;     ///< of the picture
    QPointF corner; ///< of the text in it
    // Picture pixels for each unit of the text. The size counts in pixels, the corner in units of
    // the text.
    int density = 1;
};

/// On transparent ground.
QImage Painted(const QString& text, const QFont& font, const Place& place, Qt::GlobalColor color)
{
    QImage image(place.size, QImage::Format_ARGB32_Premultiplied);
    image.fill(Qt::transparent);
    QPainter painter(&image);
    painter.setRenderHints(QPainter::Antialiasing | QPainter::TextAntialiasing);
    // Scaling before moving lets the corner count in units of the text: at density 2, a corner at
    // 3 lies 6 pixels in.
    painter.scale(place.density, place.density);
    painter.translate(place.corner);
    painter.setFont(font);
    painter.setPen(color);
    Layout(text, font, place.alignment, TextDrawing::Width(text, font),
           [&](const Line& line, QPointF corner) { line.Draw(painter, corner); });
    return image;
}

/// The first of them are no dashes or quotes, and no letters follow the last.
bool MayBeEmoji(QChar c)
{
    constexpr char16_t FIRST = 0x20e3, LAST = 0x3299, AS_EMOJI = 0xfe0f;
    // Only a sieve: what passes is painted and judged by its pixels, so a needless match costs
    // time, while a missed emoji would lose its colors. Surrogates stand for all characters beyond
    // U+FFFF.
    return c.isSurrogate() || (c >= FIRST && c <= LAST) || c == AS_EMOJI;
}

/// Of white letters, every part is as strong as their alpha.
bool HasOwnColors(const QImage& white)
{
    for (int y = 0; y < white.height(); ++y) {
        const auto* const row = reinterpret_cast<const QRgb*>(white.constScanLine(y));
        // The image is premultiplied: a white letter's pixel that is half covered reads 128 in
        // every channel, while a yellow one has less blue than alpha.
        if (std::any_of(row, row + white.width(),
                        [](QRgb pixel) { return qRed(pixel) != qAlpha(pixel) || qBlue(pixel) != qAlpha(pixel); }))
            return true;
    }
    return false;
}

/// White and black, emoji look the same; the difference is how much letters cover.
std::shared_ptr<Picture> WithEmoji(const QImage& white, const QImage& black, Color color)
{
    // The black painting is the base, as it holds the emoji already and its letters add no color.
    QImage image = black;
    const auto [red, green, blue, alpha] = color.ToBytes();
    for (int y = 0; y < image.height(); ++y) {
        auto* const row = reinterpret_cast<QRgb*>(image.scanLine(y));
        const auto* const whiteRow = reinterpret_cast<const QRgb*>(white.constScanLine(y));
        for (int x = 0; x < image.width(); ++x) {
            // Half covered by a letter, a pixel has red 128 in white and 0 in black, so the
            // difference is the coverage. For an emoji both are the same, which gives 0.
            const int letters = std::max(qRed(whiteRow[x]) - qRed(row[x]), 0);
            // Coverage and alpha both run to 255, hence the divisor: coverage 128, alpha 255 and
            // red 200 give 100.
            const auto shade = [share = letters * alpha](int part) { return share * part / (255 * 255); };
            // Takes the black letter's share out of the alpha and puts the color's in. A
            // translucent color thus fades the letters but not the emoji; an opaque one leaves the
            // alpha as it was.
            row[x] = qRgba(qRed(row[x]) + shade(red), qGreen(row[x]) + shade(green), qBlue(row[x]) + shade(blue),
                           qAlpha(row[x]) - letters + shade(255));
        }
    }
    return Picture::FromImage(image);
}

std::shared_ptr<Picture> Colored(const QImage& coverage, Color color, Color ground)
{
    auto picture = std::make_shared<Picture>(coverage.width(), coverage.height());
    std::vector<unsigned char>& bytes = picture->EditBytes();
    std::array<unsigned char, 4> shades[256]; // by coverage
    // Mixing once for each possible coverage leaves only a look-up for each pixel.
    for (int i = 0; i < 256; ++i)
        shades[i] = Color::Mix(ground.WithAlpha(0.0f), color, i / 255.0f).ToBytes();
    unsigned char* pixel = bytes.data();
    // The picture's bytes begin with the lowest row, a QImage with the topmost.
    for (int y = coverage.height() - 1; y >= 0; --y) {
        const auto* const row = reinterpret_cast<const QRgb*>(coverage.constScanLine(y));
        for (int x = 0; x < coverage.width(); ++x, pixel += 4)
            std::copy_n(shades[qAlpha(row[x])].begin(), 4, pixel);
    }
    return picture;
}

std::shared_ptr<Picture> Drawn(const QString& text, const QFont& font, const Place& place, Color color, Color ground)
{
    const QImage white = Painted(text, font, place, Qt::white);
    // Looking at the characters first spares plain text the search through its pixels. The ground
    // plays no part where there are emoji.
    if (std::ranges::any_of(text, MayBeEmoji) && HasOwnColors(white))
        return WithEmoji(white, Painted(text, font, place, Qt::black), color);
    return Colored(white, color, ground);
}

} // namespace

QFont TextDrawing::Font(int pixelSize, bool bold)
{
    QFont font(QStringList{QStringLiteral("Noto Sans"), QStringLiteral("Noto Sans Arabic"), EMOJI});
    // Qt takes no pixel size below 1.
    font.setPixelSize(std::max(1, pixelSize));
    font.setBold(bold);
    // Letters keep their true widths, whatever the desktop prefers: names are shortened by them.
    font.setHintingPreference(QFont::PreferNoHinting);
    // Subpixel smoothing would tint the edges of white letters, and HasOwnColors would take them
    // for emoji.
    font.setStyleStrategy(QFont::StyleStrategy(QFont::PreferAntialias | QFont::NoSubpixelAntialias));
    return font;
}

bool TextDrawing::HasColors(const QString& text, const QFont& font)
{
    const QStringList words = text.simplified().split(QLatin1Char(' ')); // a paragraph may be wider than pictures are
    return std::ranges::any_of(words, [&font](const QString& word) {
        if (std::ranges::none_of(word, MayBeEmoji))
            return false;
        const QRectF reach = Reach(word, font);
        // Ink may begin left of or above the origin; the negated corner moves all of it into the
        // picture.
        return HasOwnColors(Painted(word, font, {Qt::AlignLeft, reach.size().toSize(), -reach.topLeft()}, Qt::white));
    });
}

QString TextDrawing::WithoutEmoji(const QString& text, const QFont& font)
{
    QString rest;
    QTextBoundaryFinder characters(QTextBoundaryFinder::Grapheme, text);
    // Goes by graphemes, so an emoji of several code points, such as one with a skin tone, stays
    // or goes as a whole.
    for (qsizetype from = 0; characters.toNextBoundary() >= 0; from = characters.position())
        if (const QString character = text.mid(from, characters.position() - from); !HasColors(character, font))
            rest += character;
    return rest.trimmed();
}

QList<QTextLayout::FormatRange> TextDrawing::BoxedDigits(const QString& text, const QFont& font)
{
    QList<QTextLayout::FormatRange> found;
    if (!text.contains(QChar(0x20e3)))
        return found;
    // With the emoji's font alone: else Qt takes the digit from another one, and the box stays empty beside it.
    static const QRegularExpression boxes(QStringLiteral("[0-9#*]\\x{fe0f}?\\x{20e3}"));
    QFont emoji = font;
    emoji.setFamilies({EMOJI});
    emoji.setStyleStrategy(QFont::StyleStrategy(font.styleStrategy() | QFont::NoFontMerging));
    QTextLayout::FormatRange box;
    box.format.setFont(emoji);
    // The loop's step runs after its body, so each box is appended once its start and length are
    // filled in.
    for (auto next = boxes.globalMatch(text); next.hasNext(); found.append(box)) {
        const QRegularExpressionMatch match = next.next();
        box.start = int(match.capturedStart());
        box.length = int(match.capturedLength());
    }
    return found;
}

float TextDrawing::Width(const QString& text, const QFont& font)
{
    double width = 0.0;
    for (const QString& line : Lines(text))
        width = std::max(width, Line(line, font).Width());
    return float(width);
}

QString TextDrawing::Shortened(const QString& text, const QFont& font, float room)
{
    return Width(text, font) > room ? QFontMetricsF(font).elidedText(text, Qt::ElideRight, double(room)) : text;
}

float TextDrawing::LineHeight(const QFont& font)
{
    // Needs a font sized in pixels, as Font makes it: for one sized in points, pixelSize() is -1.
    // 20 pixels give 24.
    return float(font.pixelSize() * LINE_HEIGHT);
}

QSizeF TextDrawing::Size(const QString& text, const QFont& font)
{
    return {Width(text, font), double(LineHeight(font)) * Lines(text).size()};
}

QRectF TextDrawing::Reach(const QString& text, const QFont& font, Qt::Alignment alignment)
{
    const QSizeF size = Size(text, font);
    // Starts from the nominal box and grows by the ink of each line, so that overhanging letters
    // are not cut off. The result is rounded outwards to whole units, and its corner may be
    // negative.
    QRectF reach({}, size);
    Layout(text, font, alignment, size.width(),
           [&](const Line& line, QPointF baseline) { reach = reach.united(line.Ink().translated(baseline)); });
    return reach.toAlignedRect();
}

std::shared_ptr<Picture> TextDrawing::Draw(const QString& text, const QFont& font, Color color, Qt::Alignment alignment,
                                           int density)
{
    const QRectF reach = Reach(text, font, alignment);
    // Only the size is multiplied by the density, since Painted scales the corner itself.
    return Drawn(text, font, {alignment, reach.size().toSize() * density, -reach.topLeft(), density}, color, color);
}

std::shared_ptr<Picture> TextDrawing::DrawCentered(const QString& text, const QFont& font, Color color, int width,
                                                   int height, std::optional<Color> ground)
{
    const QSizeF size = Size(text, font);
    // The picture's size is fixed here: for a larger text the corner turns negative, and the edges
    // cut off what sticks out.
    const QPointF corner((width - size.width()) / 2, (height - size.height()) / 2);
    return Drawn(text, font, {Qt::AlignHCenter, {width, height}, corner}, color, ground.value_or(color));
}

void TextDrawing::PaintLine(QPainter& painter, const QRectF& box, const QString& text, Qt::Alignment alignment)
{
    const Line line(text, painter.font());
    const QFontMetricsF metrics(painter.font());
    const double room = box.width() - line.Width();
    // Unlike in Layout, right-to-left text also stays at the left when aligned there. A line wider
    // than the box has negative room and, if centered, sticks out equally on both sides.
    const double left = alignment & Qt::AlignHCenter ? room / 2 : alignment & Qt::AlignRight ? room : 0.0;
    line.Draw(painter, {box.left() + left, box.center().y() + (metrics.ascent() - metrics.descent()) / 2});
}

QRectF TextDrawing::Ink(const QString& text, const QFont& font)
{
    return Line(text, font).Ink();
}

std::shared_ptr<Picture> TextDrawing::DrawMark(const QString& text, const QFont& font, Color color, QSize size)
{
    // Centers the visible ink, not the line with its ascent and descent, so that a small mark sits
    // in the very middle.
    QPointF corner = QPointF(size.width(), size.height()) / 2 - Ink(text, font).center();
    // Ink counts from the baseline, whose place Layout adds again when painting, so it is taken
    // off here. This works for a single line, as each further one would take off its own.
    Layout(text, font, Qt::AlignLeft, Width(text, font),
           [&corner](const Line&, QPointF baseline) { corner -= baseline; });
    return Drawn(text, font, {Qt::AlignLeft, size, corner}, color, color);
}
