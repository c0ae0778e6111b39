/*
 * Compares two versions part by part as numbers, from the left, so "5.10.0" is newer than "5.9.3":
 * 5 equals 5, then 10 beats 9.
 */
#include "shell/VersionUtils.h"

#include <QStringList>

int VersionUtils::CompareVersionAToB(const QString& a, const QString& b)
{
    const QStringList partsOfA = a.split(QLatin1Char('.'));
    const QStringList partsOfB = b.split(QLatin1Char('.'));
    for (int i = 0; i < 3; ++i) {
        const int partOfA = partsOfA.value(i).toInt();
        const int partOfB = partsOfB.value(i).toInt();
        if (partOfA != partOfB)
            return partOfA > partOfB ? 1 : -1;
    }
    return 0;
}
