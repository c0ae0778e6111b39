#pragma once

#include <QByteArray>
#include <QSizeF>
#include <QString>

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
    /// The longer side of a page has so many pixels, or points of a PDF.
    PageWriter(const QString& path, const QString& title, int resolution);
    ~PageWriter();

    void Add(const Sheet& page);
    bool Finish();

    /// A PDF that is as large in points as the picture is in pixels.
    static bool WriteOnePage(const Picture& picture, const QString& path);

private:
    void BeginPdfPage(QSizeF points);

    QString m_Path;
    int m_Resolution;
    QByteArray m_Pdf;
    std::unique_ptr<QBuffer> m_Buffer;
    std::unique_ptr<QPdfWriter> m_Writer; ///< of PDFs
    std::unique_ptr<QPainter> m_Painter;
    std::vector<QByteArray> m_Images;
};
