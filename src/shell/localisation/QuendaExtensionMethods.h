#pragma once

#include "engine/Text.h"

#include <QDateTime>
#include <QList>
#include <QLocale>
#include <QString>
#include <QStringList>

/// Puts texts together: messages, file names.
class QuendaExtensionMethods
{
public:
    QuendaExtensionMethods() = delete;

    /// When one of the texts is empty, the result is the other one.
    static QString QuendaAppend(const QString& str, const QString& strToAppend)
    {
        return str.isEmpty() ? strToAppend : str + strToAppend;
    }

    static QString QuendaPrepend(const QString& str, const QString& strToPrepend)
    {
        return str.isEmpty() ? strToPrepend : strToPrepend + str;
    }

    static QString QuendaConcatArray(const QStringList& array) { return array.join(QStringLiteral(", ")); }

    /// As people write it here.
    static QString TimeText(const QDateTime& time)
    {
        const QString format = QLocale().dateTimeFormat(QLocale::ShortFormat).replace("AP", "Ap"); // "p. m.", but "PM"
        return Text::SetApart(QLocale().toString(time.toLocalTime(), format));
    }

    /// Nothing happens when an index is none of the list's.
    template <class T>
    static void QuendaSwap(QList<T>& list, int firstIndex, int secondIndex)
    {
        if (firstIndex != secondIndex && firstIndex >= 0 && secondIndex >= 0 && firstIndex < list.size() &&
            secondIndex < list.size())
            list.swapItemsAt(firstIndex, secondIndex);
    }
};
