#pragma once

#include <QColor>
#include <QImage>
#include <QPainter>
#include <QTextDocument>

#include <functional>
#include <memory>
#include <optional>
#include <vector>

/// How a text is printed. Measures are those of Sheet.
struct Letters
{
    double size = 100;
    bool isBold = false;
    QColor color{28, 30, 33};
    Qt::Alignment alignment = Qt::AlignLeft; ///< mirrored, too
};

/// One page of a document, described once and painted onto paper or a picture alike. Its units are tenths of a point as
/// printed on A4. From the upper left corner; in languages that are written from right to left all of it is mirrored.
class Sheet
{
public:
    static constexpr double MILLIMETER = 28.346;
    static constexpr double MARGIN = 18 * MILLIMETER;
    static constexpr double TEXT = 100; ///< height of letters that are to be read
    static constexpr double LABEL = 80;
    static constexpr double HEADING = 150;
    static constexpr double TITLE = 220;
    static constexpr QSizeF UPRIGHT{5953, 8419}; ///< A4
    static constexpr QSizeF LYING{8419, 5953};

    inline static const QColor INK = Letters().color;
    inline static const QColor PALE_INK{110, 116, 124}; ///< of labels
    inline static const QColor HAIRLINE{200, 204, 209};

    /// Text that wraps within a width. Painted whole or, over several pages, by its lines.
    class Paragraphs
    {
    public:
        Paragraphs(double width, double letterSize);
        void Add(const QString& text, const Letters& letters);

        double Height() const;
        double Baseline() const; ///< of the first line
        /// The end of the last line that ends before the given height, after a start: that itself if none does.
        double EndOfLines(double from, double room) const;

    private:
        friend class Sheet;
        std::shared_ptr<QTextDocument> m_Document;
        bool m_IsEmpty = true;
    };

    explicit Sheet(QSizeF size, std::optional<int> resolution = {}) : m_Size(size), m_Resolution(resolution) {}
    QSizeF Size() const { return m_Size; }
    /// In place of the document's: the pixels of its longer side.
    std::optional<int> Resolution() const { return m_Resolution; }

    /// Wraps, and is never cut. Gives its height.
    double AddText(const QRectF& place, const QString& text, const Letters& letters = {});
    void AddText(QPointF corner, const Paragraphs& text, double from = 0, double to = 1e9);
    /// A single line, smaller where there is no room for it.
    void AddLine(const QRectF& place, const QString& text, const Letters& letters = {});
    void AddHairline(QPointF from, QPointF to);
    /// As large as fits in the middle of its place. The picture is asked for with the size that it is to have in
    /// pixels, right before the page is painted.
    using PictureOfSize = std::function<QImage(QSize pixels)>;
    void AddPicture(const QRectF& place, PictureOfSize picture);
    void AddPicture(const QRectF& place, const QImage& picture);

    /// Onto all that the painter has. Pictures are made for so many dots an inch of A4.
    void Paint(QPainter& painter, double dotsPerInch) const;

private:
    using Element = std::function<void(QPainter&, double dotsPerUnit)>;
    QRectF Mirrored(const QRectF& place) const;

    QSizeF m_Size;
    std::optional<int> m_Resolution;
    std::vector<Element> m_Elements;
};
