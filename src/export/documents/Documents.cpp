#include "export/documents/Documents.h"

#include "shell/localisation/QuendaText.h"

#include <QRegularExpression>

Sheet::Paragraphs Documents::Notes(double width, double letterSize, const QString& text,
                                   const std::array<QString, 4>& corners, std::span<const Field> fields)
{
    Sheet::Paragraphs notes(width, letterSize);
    const auto addSpace = [&] {
        if (notes.Height() > 0)
            notes.Add(QString(), {letterSize / 2});
    };
    for (const Field& field : fields) {
        if (field.text.isEmpty())
            continue;
        addSpace();
        notes.Add(field.label, {Sheet::LABEL, false, Sheet::PALE_INK});
        notes.Add(field.text, {letterSize});
    }
    static const QRegularExpression lastFeeds(QStringLiteral("[\\r\\n]+$"));
    if (const QString shown = QString(text).remove(lastFeeds); !shown.isEmpty()) {
        addSpace();
        notes.Add(shown, {letterSize});
    }
    if (std::ranges::all_of(corners, &QString::isEmpty))
        return notes;
    const struct
    {
        QString heading;
        QColor color;
        const QString& text;
    } sections[] = {{QuendaText::NotesDialog::TECHNICAL(), QColor(0x80, 0, 0), corners[0]},
                    {QuendaText::NotesDialog::PHYSICAL(), QColor(0xff, 0xa5, 0), corners[2]},
                    {QuendaText::NotesDialog::PSYCHOLOGICAL(), QColor(0, 0x80, 0), corners[1]},
                    {QuendaText::NotesDialog::SOCIAL(), QColor(0, 0, 0x80), corners[3]}};
    for (const auto& section : sections) {
        addSpace();
        notes.Add(section.heading, {letterSize, true, section.color});
        notes.Add(section.text, {letterSize});
    }
    return notes;
}

bool Documents::BeginsNextPage(double height, double room, double pageHeight)
{
    return height > room && (height <= pageHeight || room < pageHeight / 3);
}

void Documents::AddPageNumbers(std::vector<Sheet>& pages)
{
    for (size_t i = 0; i < pages.size(); ++i) {
        const QSizeF size = pages[i].Size();
        const QRectF foot(Sheet::MARGIN, size.height() - Sheet::MARGIN, size.width() - 2 * Sheet::MARGIN,
                          Sheet::MARGIN * 0.7);
        pages[i].AddLine(foot, QStringLiteral("%1/%2").arg(i + 1).arg(pages.size()),
                         {Sheet::LABEL, false, Sheet::PALE_INK, Qt::AlignRight});
    }
}
