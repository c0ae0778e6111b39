#pragma once

#include <QString>

class VersionUtils
{
public:
    /// 1 when a is newer, -1 when it is older, 0 when both are the same. Versions have three parts, "5.10.0"; further
    /// ones don't count, and what is missing or no number is 0.
    static int CompareVersionAToB(const QString& a, const QString& b);
};
