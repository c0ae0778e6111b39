/*
 * Collects what stands on a page as functions that paint it, and runs them in the order in which
 * they were added, so later ones lie on top. The Add methods work in the sheet's units and mirror
 * their places for Arabic at once; Paint() scales the painter to those units and says how many
 * pixels a unit is worth, so that pictures are asked for in the size they need. Paragraphs are
 * laid out beforehand, which lets callers measure them and split them over pages.
 */
#include "export/documents/Sheet.h"

#include "engine/TextDrawing.h"
#include "shell/QualityDefines.h"
#include "shell/localisation/QuendaManager.h"

#include <QAbstractTextDocumentLayout>
#include <QBuffer>
#include <QFontMetricsF>
#include <QPaintEngine>
#include <QTextBlock>
#include <QTextCursor>
#include <QTextLayout>

namespace {

constexpr double UNITS_PER_INCH = 720;

QFont FontOf(double size, bool isBold)
{
    QFont font = TextDrawing::Font(int(size), isBold);
    font.setHintingPreference(QFont::PreferNoHinting); // letters keep their places at any size
    return font;
}

/// On which side a paragraph begins follows the page, so that names in other letters stay in their column.
Qt::Alignment Absolute(Qt::Alignment alignment)
{
    if (alignment & Qt::AlignHCenter)
        return alignment;
    // In Arabic the two sides change places: left gives right, and right left. AlignAbsolute keeps
    // Qt from turning them again for paragraphs written from right to left.
    const bool isOnRight = alignment.testFlag(Qt::AlignRight) != QuendaManager::IsArabic();
    return (alignment & ~Qt::AlignHorizontal_Mask) | (isOnRight ? Qt::AlignRight : Qt::AlignLeft) | Qt::AlignAbsolute;
}

/// Smaller letters for titles with a word that is wider than its column, before the word is broken.
double FittingSize(const QString& text, const Letters& letters, double width)
{
    double size = letters.size;
    const QStringList words = text.split(' ');
    const auto isTooWide = [&](const QString& word) {
        return QFontMetricsF(FontOf(size, letters.isBold)).horizontalAdvance(word) > width;
    };
    // 150 goes down by 6 % a step, to 141, 132.5 and so on, and to 97 at the least; a word that is
    // still too wide is then broken by the wrap mode. Letters of TEXT or smaller stay as they are.
    while (size > Sheet::TEXT && std::ranges::any_of(words, isTooWide))
        size *= 0.94;
    return size;
}

bool IsPdf(const QPainter& painter)
{
    return painter.paintEngine()->type() == QPaintEngine::Pdf;
}

/// As the user wants it. A PDF keeps all pictures nearly as they are, and needs less room for what has lost details.
QImage Compressed(const QImage& picture)
{
    QByteArray jpeg;
    QBuffer buffer(&jpeg);
    buffer.open(QIODevice::WriteOnly);
    // JPEG has no transparency: such a picture leaves the bytes empty, which gives a null image
    // and so the original below.
    if (!picture.hasAlphaChannel())
        picture.save(&buffer, "JPEG", QualityDefines::GetJPEGQuality());
    const QImage compressed = QImage::fromData(jpeg);
    return compressed.isNull() ? picture : compressed; // Qt reads none that is huge
}

/// PDFs take no emoji. What holds some becomes a picture there, drawn in the same places.
bool IsPicture(const QPainter& painter, const QString& text, const QFont& font)
{
    return IsPdf(painter) && TextDrawing::HasColors(text, font);
}

/// Always as sharp as print can be: it stays text.
void PaintPicture(QPainter& painter, const QRectF& place, const std::function<void(QPainter&)>& paint)
{
    constexpr double dotsPerUnit = 300 / UNITS_PER_INCH;
    QImage picture((place.size() * dotsPerUnit).toSize().expandedTo({1, 1}), QImage::Format_ARGB32_Premultiplied);
    picture.fill(Qt::transparent);
    QPainter own(&picture);
    own.setRenderHints(painter.renderHints());
    // By the rounded pixels, so that the picture fills its place exactly; with the shift below,
    // paint() can use the sheet's coordinates.
    own.scale(picture.width() / place.width(), picture.height() / place.height());
    own.translate(-place.topLeft());
    paint(own);
    own.end();
    painter.drawImage(place, picture);
}

} // namespace

// ---- Paragraphs

Sheet::Paragraphs::Paragraphs(double width, double letterSize) : m_Document(std::make_shared<QTextDocument>())
{
    // Qt's own margin would push the text away from its corner and add to Height().
    m_Document->setDocumentMargin(0);
    m_Document->setDefaultFont(FontOf(letterSize, false));
    m_Document->setUseDesignMetrics(true);
    QTextOption option = m_Document->defaultTextOption();
    option.setWrapMode(QTextOption::WrapAtWordBoundaryOrAnywhere);
    m_Document->setDefaultTextOption(option);
    m_Document->setTextWidth(width);
}

void Sheet::Paragraphs::Add(const QString& text, const Letters& letters)
{
    QTextCharFormat format;
    format.setFont(FontOf(FittingSize(text, letters, m_Document->textWidth()), letters.isBold));
    format.setForeground(letters.color);
    QTextBlockFormat block;
    block.setAlignment(Absolute(letters.alignment));
    QTextCursor cursor(m_Document.get());
    cursor.movePosition(QTextCursor::End);
    // A new document has one empty block already; inserting another for the first paragraph would
    // leave a blank line above it.
    if (std::exchange(m_IsEmpty, false))
        cursor.setBlockFormat(block);
    else
        cursor.insertBlock(block);
    qsizetype end = 0;
    // The ranges have to come in order and apart. One of length 1 at 8 splits a text of 13 into 0
    // to 8, the digit in its own format, and the rest from 9.
    for (const QTextLayout::FormatRange& box : TextDrawing::BoxedDigits(text, format.font())) {
        cursor.insertText(text.mid(end, box.start - end), format);
        QTextCharFormat boxed = format;
        boxed.merge(box.format);
        cursor.insertText(text.mid(box.start, box.length), boxed);
        end = box.start + box.length;
    }
    cursor.insertText(text.mid(end), format);
}

double Sheet::Paragraphs::Height() const
{
    // An empty document would still have the height of a line.
    return m_IsEmpty ? 0 : m_Document->size().height();
}

double Sheet::Paragraphs::Baseline() const
{
    const QTextBlock first = m_Document->begin();
    const double top = m_Document->documentLayout()->blockBoundingRect(first).top(); // has the lines made, too
    const QTextLine line = first.layout()->lineAt(0);
    return top + line.y() + line.ascent();
}

// Heights count from the top of the document, also for later pages. With many lines of 120 and a
// room of 300, the first call gives 240, and the next one, from there, 480. The maximum passes
// over lines above the start, and if all the rest fits, the end is Height().
double Sheet::Paragraphs::EndOfLines(double from, double room) const
{
    double end = from;
    for (QTextBlock block = m_Document->begin(); block.isValid(); block = block.next()) {
        const double top = m_Document->documentLayout()->blockBoundingRect(block).top();
        for (int i = 0; i < block.layout()->lineCount(); ++i) {
            const QTextLine line = block.layout()->lineAt(i);
            const double bottom = top + line.y() + line.height();
            if (bottom > from + room)
                return end;
            end = std::max(end, bottom);
        }
    }
    return Height();
}

// ---- The sheet

QRectF Sheet::Mirrored(const QRectF& place) const
{
    // On a width of 5953, a place from 510 to 1510 begins at 4443 in Arabic.
    return QuendaManager::IsArabic()
               ? QRectF(m_Size.width() - place.right(), place.top(), place.width(), place.height())
               : place;
}

double Sheet::AddText(const QRectF& place, const QString& text, const Letters& letters)
{
    if (text.isEmpty())
        return 0;
    Paragraphs paragraphs(place.width(), letters.size);
    paragraphs.Add(text, letters);
    AddText(place.topLeft(), paragraphs);
    return paragraphs.Height();
}

void Sheet::AddText(QPointF corner, const Paragraphs& text, double from, double to)
{
    const QRectF place = Mirrored({corner, QSizeF(text.m_Document->textWidth(), std::min(text.Height(), to) - from)});
    // The document is shared rather than copied: it outlives the Paragraphs, but what is added to
    // those later would be painted too, within the place measured now.
    m_Elements.push_back([place, from, document = text.m_Document](QPainter& painter, double) {
        const QRectF shown(0, from, place.width(), place.height());
        painter.save();
        painter.translate(place.left(), place.top() - from);
        // Block by block, so that in a PDF only the paragraphs with emoji become pictures.
        for (QTextBlock block = document->begin(); block.isValid(); block = block.next()) {
            const QRectF part = shown.intersected(document->documentLayout()->blockBoundingRect(block));
            if (part.isEmpty())
                continue;
            if (IsPicture(painter, block.text(), document->defaultFont()))
                PaintPicture(painter, part, [&](QPainter& own) { document->drawContents(&own, part); });
            else
                document->drawContents(&painter, part);
        }
        painter.restore();
    });
}

void Sheet::AddLine(const QRectF& place, const QString& text, const Letters& letters)
{
    constexpr double SMALLEST = 0.6;
    double size = letters.size;
    // A text of 1000 in a place of 800 gets 80 % of its size. One of 2000 stops at 60 %, and is
    // shortened when painted.
    if (const double width = TextDrawing::Width(text, FontOf(size, letters.isBold)); width > place.width())
        size *= std::max(SMALLEST, place.width() / width);
    const QRectF mirrored = Mirrored(place);
    m_Elements.push_back([=, font = FontOf(size, letters.isBold)](QPainter& painter, double) {
        const auto paint = [&](QPainter& to) {
            to.setFont(font);
            to.setPen(letters.color);
            const QString shown = TextDrawing::Shortened(text, font, float(mirrored.width()) + 1);
            TextDrawing::PaintLine(to, mirrored, shown, Absolute(letters.alignment));
        };
        IsPicture(painter, text, font) ? PaintPicture(painter, mirrored, paint) : paint(painter);
    });
}

void Sheet::AddHairline(QPointF from, QPointF to)
{
    const QRectF place = Mirrored(QRectF(from, to));
    m_Elements.push_back([place](QPainter& painter, double) {
        painter.setPen(QPen(HAIRLINE, 5));
        painter.drawLine(place.topLeft(), place.bottomRight());
    });
}

void Sheet::AddPicture(const QRectF& place, PictureOfSize picture)
{
    const QRectF mirrored = Mirrored(place);
    m_Elements.push_back([mirrored, picture = std::move(picture)](QPainter& painter, double dotsPerUnit) {
        const QImage image = picture((mirrored.size() * dotsPerUnit).toSize().expandedTo({1, 1}));
        if (image.isNull())
            return;
        QRectF shown({}, QSizeF(image.size()).scaled(mirrored.size(), Qt::KeepAspectRatio));
        shown.moveCenter(mirrored.center());
        painter.drawImage(shown, IsPdf(painter) ? Compressed(image) : image);
    });
}

void Sheet::AddPicture(const QRectF& place, const QImage& picture)
{
    AddPicture(place, [picture](QSize pixels) {
        // Only made smaller if it is larger both ways: 1000 × 200 for 500 × 500 is given as it is,
        // and the painter scales it.
        return picture.width() > pixels.width() && picture.height() > pixels.height()
                   ? picture.scaled(pixels, Qt::KeepAspectRatio, Qt::SmoothTransformation)
                   : picture;
    });
}

void Sheet::Paint(QPainter& painter, double dotsPerInch) const
{
    painter.save();
    painter.setRenderHints(QPainter::Antialiasing | QPainter::TextAntialiasing | QPainter::SmoothPixmapTransform);
    // In the painter's own units, so before scaling. It also covers the image of PageWriter, whose
    // pixels are not set yet.
    painter.fillRect(painter.window(), Qt::white);
    // The width alone sets the scale, so the target needs the proportions of the sheet.
    const double scale = double(painter.window().width()) / m_Size.width();
    painter.scale(scale, scale);
    for (const Element& element : m_Elements)
        element(painter, dotsPerInch / UNITS_PER_INCH);
    painter.restore();
}
