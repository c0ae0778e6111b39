#pragma once

#include "engine/WallClock.h"

#include <QDateTime>

/// Moments as files have them: whole seconds since 1970.
class EpochTime
{
public:
    static int GetEpochTime() { return static_cast<int>(WallClock::EpochSeconds()); }
    static QDateTime GetDateTimeFromEpochSeconds(int epoch) { return QDateTime::fromSecsSinceEpoch(epoch, Qt::UTC); }
};
