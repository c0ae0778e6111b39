#pragma once

#include <QString>

/// The order in which people expect names: "Week 2" before "Week 10".
class NaturalOrder
{
public:
    /// Below, at or above 0 as x comes before, beside or after y. Blanks do not count. Of two names that begin alike,
    /// the one that goes on with a number comes first.
    static int CompareNaturalStringCompare(const QString& x, const QString& y);
};
