#pragma once

#include <QByteArray>
#include <QSizeF>
#include <QStringList>

#include <memory>
#include <vector>

class Picture;
class QBuffer;
class QPainter;
class QPdfWriter;
class Sheet;

/// Makes a document of its pages: one PDF for paths that end in ".pdf", else a JPEG for each page, the further ones as
/// "Drills (1).jpg". Until Finish() has succeeded, the disk is as it was.
class PageWriter
{
public:
    static bool IsPdf(const QString& path);

    /// The longer side of a page has so many pixels, or points of a PDF.
    PageWriter(const QString& path, const QString& title, int resolution);
    ~PageWriter();

    /// Pages of an earlier export that lie where the further ones of so many pages belong, and those that follow them.
    /// They stay, as all other pictures do, and the new ones get the next free names, …
    static QStringList EarlierPages(const QString& path, size_t pages);
    void ReplaceEarlierPages() { m_Replaces = true; } ///< … or all of them go

    void Add(const Sheet& page);
    bool Finish();

    /// A PDF that is as large in points as the picture is in pixels.
    static bool WriteOnePage(const Picture& picture, const QString& path);

private:
    void BeginPdfPage(QSizeF points);
    bool FinishPictures();

    QString m_Path;
    int m_Resolution;
    bool m_Replaces = false;
    QByteArray m_Pdf;
    std::unique_ptr<QBuffer> m_Buffer;
    std::unique_ptr<QPdfWriter> m_Writer; ///< of PDFs
    std::unique_ptr<QPainter> m_Painter;
    std::vector<QByteArray> m_Images;
};
