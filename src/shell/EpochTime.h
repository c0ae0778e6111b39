#pragma once

#include "engine/WallClock.h"

#include <QDateTime>
#include <QRandomGenerator>

/// Moments as files have them: whole seconds since 1970.
class EpochTime
{
public:
    static int GetEpochTime() { return static_cast<int>(WallClock::EpochSeconds()); }
    /// Seconds from the date of what is replaced to that of what takes its place, where the clock has gone back since.
    /// Syncs take an older date for a version that was restored, and equal dates for the same version: so two devices
    /// that replace the same seldom take as many. Each further save adds to it, so what is saved often takes small
    /// ones.
    static int StepAhead(int most) { return QRandomGenerator::global()->bounded(2, most); }
    static QDateTime GetDateTimeFromEpochSeconds(int epoch) { return QDateTime::fromSecsSinceEpoch(epoch, Qt::UTC); }
};
