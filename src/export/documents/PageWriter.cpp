/*
 * Turns sheets into one PDF or into a row of JPEGs, chosen by the path's ending, and holds them in
 * memory until they are written. For a PDF, Add() paints page after page with one painter that
 * lives until Finish(); for pictures it encodes a page at once and keeps the bytes. Finish() comes
 * last: it closes and writes the PDF, or stores the further pictures under free names and the
 * first one after them.
 */
#include "export/documents/PageWriter.h"

#include "engine/Picture.h"
#include "engine/Storage.h"
#include "export/documents/Sheet.h"
#include "shell/QualityDefines.h"

#include <QBuffer>
#include <QFile>
#include <QFileInfo>
#include <QImageReader>
#include <QPainter>
#include <QPdfWriter>

namespace {

constexpr int POINTS_PER_INCH = 72;
/// Of the pictures in a PDF, at the resolution that documents have unless the user wants another.
constexpr double PRINTED_DOTS_PER_INCH = 300;
constexpr QLatin1String PROGRAM("Veldrin");

/// Viewers show the author from here alone; the title is there, too, or some show none.
QByteArray Metadata(const QString& title)
{
    return QStringLiteral("<?xpacket begin=\"\" id=\"W5M0MpCehiHzreSzNTczkc9d\"?>"
                          "<x:xmpmeta xmlns:x=\"adobe:ns:meta/\">"
                          "<rdf:RDF xmlns:rdf=\"http://www.w3.org/1999/02/22-rdf-syntax-ns#\">"
                          "<rdf:Description rdf:about=\"\" xmlns:dc=\"http://purl.org/dc/elements/1.1/\">"
                          "<dc:title><rdf:Alt><rdf:li xml:lang=\"x-default\">%1</rdf:li></rdf:Alt></dc:title>"
                          "<dc:creator><rdf:Seq><rdf:li>Veldrin</rdf:li></rdf:Seq></dc:creator>"
                          "</rdf:Description></rdf:RDF></x:xmpmeta><?xpacket end=\"r\"?>")
        .arg(title.toHtmlEscaped())
        .toUtf8();
}

QString FirstPage(const QString& path)
{
    // FurtherPage() cuts at the last dot, so it needs a name that has been through here: without
    // the suffix, "a.b/Drills" would be cut within its folder.
    return QFileInfo(path).suffix().isEmpty() ? path + QStringLiteral(".jpg") : path;
}

QString FurtherPage(const QString& first, size_t number)
{
    return first.left(first.lastIndexOf(QLatin1Char('.'))) + QStringLiteral(" (%1).jpg").arg(number);
}

/// Cameras and file managers number pictures in the same way, and so do people their sheets of one page: each further
/// page says in its file that it is one.
constexpr QLatin1String FURTHER_PAGE("Veldrin, further page");
QString PageMark()
{
    return QStringLiteral("Software");
}

bool IsFurtherPage(const QString& path)
{
    return QImageReader(path, "jpeg").text(PageMark()) == FURTHER_PAGE;
}

} // namespace

bool PageWriter::IsPdf(const QString& path)
{
    return path.endsWith(QStringLiteral(".pdf"), Qt::CaseInsensitive);
}

PageWriter::PageWriter(const QString& path, const QString& title, int resolution)
    : m_Path(path), m_Resolution(resolution)
{
    // For pictures m_Writer stays null, and by that Add() and Finish() tell the two kinds apart.
    if (!IsPdf(path))
        return;
    m_Buffer = std::make_unique<QBuffer>(&m_Pdf);
    m_Buffer->open(QIODevice::WriteOnly);
    m_Writer = std::make_unique<QPdfWriter>(m_Buffer.get());
    m_Writer->setResolution(POINTS_PER_INCH);
    m_Writer->setTitle(title);
    m_Writer->setCreator(PROGRAM);
    m_Writer->setDocumentXmpMetadata(Metadata(title));
}

// Here, where the types behind the pointers are complete. Members go in reverse order: the painter
// before the writer it paints on, that before its buffer, and the bytes last.
PageWriter::~PageWriter() = default;

void PageWriter::BeginPdfPage(QSizeF points)
{
    // Has to be set before the page begins. ExactMatch keeps Qt from taking a standard size that
    // is close.
    m_Writer->setPageSize(QPageSize(points, QPageSize::Point, QString(), QPageSize::ExactMatch));
    m_Writer->setPageMargins({});
    // The painter opens the first page itself; newPage() there would leave an empty one in front.
    if (m_Painter)
        m_Writer->newPage();
    else
        m_Painter = std::make_unique<QPainter>(m_Writer.get());
    const QRect page(0, 0, m_Writer->width(), m_Writer->height());
    m_Painter->setWindow(page);
    m_Painter->setViewport(page); // it would keep the size of the first page
}

void PageWriter::Add(const Sheet& page)
{
    // With 2000, an A4 sheet of 5953 × 8419 units becomes 1414 × 2000.
    const double longer = page.Resolution().value_or(m_Resolution);
    const QSizeF points = page.Size().scaled(longer, longer, Qt::KeepAspectRatio);
    if (m_Writer) {
        BeginPdfPage(points);
        const int usual = QualityDefines::GetDefaultExportQuality().documentImageDimensions_HeightOrWidth;
        page.Paint(*m_Painter, PRINTED_DOTS_PER_INCH * m_Resolution / usual);
        return;
    }
    QImage image(points.toSize(), QImage::Format_RGB32);
    if (image.isNull())
        throw std::bad_alloc();
    QPainter painter(&image);
    // The image's own density, at 720 units an inch: 1414 pixels for 5953 units are 171 dots.
    page.Paint(painter, image.width() * 720.0 / page.Size().width());
    painter.end();
    if (!m_Images.empty())
        image.setText(PageMark(), FURTHER_PAGE);
    QBuffer buffer(&m_Images.emplace_back());
    if (!image.save(&buffer, "JPEG", QualityDefines::GetJPEGQuality()))
        throw std::bad_alloc();
}

bool PageWriter::Finish()
{
    if (m_Writer) {
        // Ending the painter completes the PDF, and needs the writer; before that, m_Pdf holds
        // only a part.
        m_Painter.reset();
        m_Writer.reset();
        return Storage::Write(m_Path, m_Pdf);
    }
    return !m_Images.empty() && FinishPictures();
}

QStringList PageWriter::EarlierPages(const QString& path, size_t pages)
{
    QStringList earlier;
    if (IsPdf(path))
        return earlier;
    // For three pages, 1 and 2 are looked at in any case, and from 3 on the first free name ends
    // the search. Pictures without the mark are passed over.
    for (size_t number = 1;; ++number) {
        const QString page = FurtherPage(FirstPage(path), number);
        if (IsFurtherPage(page))
            earlier += page;
        else if (number >= pages && !QFile::exists(page))
            return earlier;
    }
}

bool PageWriter::FinishPictures()
{
    const QString first = FirstPage(m_Path);
    // Looked up before anything is stored, since the new pages carry the same mark and would be
    // removed with the old.
    const QStringList earlier = m_Replaces ? EarlierPages(m_Path, m_Images.size()) : QStringList();
    // The first page comes last, since it alone may replace a file before all are stored.
    QStringList further;
    bool isStored = true;
    for (size_t page = 1, number = 0; isStored && page < m_Images.size(); ++page) {
        do
            ++number;
        while (QFile::exists(FurtherPage(first, number)));
        // Listed before it is written, so that the remains of a failed write are removed as well.
        further += FurtherPage(first, number);
        isStored = Storage::Write(further.back(), m_Images[page]);
    }
    isStored = isStored && Storage::Write(first, m_Images.front());
    if (!isStored) {
        for (const QString& path : further)
            QFile::remove(path);
        return false;
    }
    if (earlier.isEmpty())
        return true;
    for (const QString& path : earlier)
        QFile::remove(path);
    // If old pages (1) and (2) pushed two new ones to (3) and (4), these now move down to (1) and
    // (2), lowest first.
    size_t number = 0;
    for (const QString& path : further) { // which exists, so its own number is the last one to be tried
        QString place = FurtherPage(first, ++number);
        while (place != path && QFile::exists(place))
            place = FurtherPage(first, ++number);
        if (place != path)
            Storage::Replace(path, place);
    }
    return true;
}

bool PageWriter::WriteOnePage(const Picture& picture, const QString& path)
{
    const QSizeF size(picture.Width(), picture.Height());
    Sheet page(size);
    // Borrowed, not copied, as Add() paints at once. One unit is one pixel here, and the size
    // asked for is ignored.
    page.AddPicture(QRectF({}, size), [&picture](QSize) { return picture.ToImage(); });
    PageWriter document(path, QString(), std::max(picture.Width(), picture.Height()));
    document.Add(page);
    return document.Finish();
}
