/*
 * Compares names piece by piece after cutting them into runs of text and digits. Both names have
 * text at even places and numbers at odd ones, so equal places always hold the same kind.
 */
#include "repository/NaturalOrder.h"

#include <vector>

namespace {

bool IsDigit(QChar c)
{
    return c >= QLatin1Char('0') && c <= QLatin1Char('9');
}

/// Text and numbers in turn, text first and last.
std::vector<QString> Runs(const QString& name)
{
    // Starts with an empty text run, so an even count means a number is open. "2a" gives "", "2",
    // "a".
    std::vector<QString> runs(1);
    for (const QChar c : name) {
        if (c == QLatin1Char(' '))
            continue;
        const bool inNumber = runs.size() % 2 == 0;
        if (IsDigit(c) != inNumber)
            runs.emplace_back();
        runs.back() += c;
    }
    if (runs.size() % 2 == 0)
        runs.emplace_back();
    return runs;
}

/// Of any length.
int CompareNumbers(QString x, QString y)
{
    const auto withoutZeros = [](QString& digits) {
        // Keeps one digit, so "000" becomes "0". Without leading zeros, the longer number is the
        // larger.
        while (digits.size() > 1 && digits.front() == QLatin1Char('0'))
            digits.remove(0, 1);
    };
    withoutZeros(x);
    withoutZeros(y);
    return x.size() != y.size() ? (x.size() < y.size() ? -1 : 1) : x.compare(y);
}

} // namespace

int NaturalOrder::CompareNaturalStringCompare(const QString& x, const QString& y)
{
    if (x == y)
        return 0;
    const std::vector<QString> a = Runs(x);
    const std::vector<QString> b = Runs(y);
    for (size_t i = 0; i < std::min(a.size(), b.size()); ++i)
        if (const int order = i % 2 == 1 ? CompareNumbers(a[i], b[i]) : QString::localeAwareCompare(a[i], b[i]))
            return order;
    return a.size() == b.size() ? 0 : a.size() > b.size() ? -1 : 1;
}
