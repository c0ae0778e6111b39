#pragma once

#include <QByteArray>
#include <QString>

#include <gtest/gtest.h>

// Lets a failed test show Qt's texts as texts, not as lists of numbers. Every test source sees this without asking.

inline void PrintTo(const QString& text, std::ostream* out)
{
    *out << '"' << text.toStdString() << '"';
}

inline void PrintTo(const QByteArray& bytes, std::ostream* out)
{
    *out << testing::PrintToString(bytes.toStdString());
}
