#pragma once

#include "engine/Text.h"

#include <QRegularExpressionValidator>
#include <QtQml/qqmlregistration.h>

/// For fields where a number is typed, on whichever keyboard: its digits become plain ones at once.
class NumberValidator : public QRegularExpressionValidator
{
    Q_OBJECT
    QML_ELEMENT

public:
    State validate(QString& text, int& cursor) const override
    {
        constexpr QChar ARABIC_POINT(0x066B);
        text = Text::PlainDigits(text).replace(ARABIC_POINT, QLatin1Char('.'));
        return QRegularExpressionValidator::validate(text, cursor);
    }
};
