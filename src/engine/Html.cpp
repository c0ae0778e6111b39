/*
 * Replaces decimal entities and five named ones by their characters in a single pass, so that what
 * comes out is not read again: "&amp;lt;" becomes "&lt;" and stays so.
 */
#include "engine/Html.h"

#include <QRegularExpression>

QString Html::WithoutEntities(const QString& text)
{
    static const QRegularExpression s_Entity(QStringLiteral("&(?:#(\\d{1,6})|(amp|lt|gt|quot|apos));"));
    QString plain;
    qsizetype end = 0;
    for (auto found = s_Entity.globalMatch(text); found.hasNext();) {
        const QRegularExpressionMatch entity = found.next();
        const QString name = entity.captured(2);
        // Without a name the number is the code point: "&#39;" gives 39, an apostrophe.
        const char32_t letter = name == "amp"    ? U'&'
                                : name == "lt"   ? U'<'
                                : name == "gt"   ? U'>'
                                : name == "quot" ? U'"'
                                : name == "apos" ? U'\''
                                                 : entity.captured(1).toUInt();
        plain += QStringView(text).mid(end, entity.capturedStart() - end);
        plain += QString::fromUcs4(&letter, 1);
        end = entity.capturedEnd();
    }
    // What follows the last entity; if there was none, end is still 0 and this is the whole text.
    plain += QStringView(text).mid(end);
    return plain;
}
