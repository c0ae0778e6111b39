#pragma once

#include <QDateTime>

#include <optional>

/// The date and the time of day. Game time is the Clock's.
class WallClock
{
public:
    static QDateTime Utc() { return s_Fixed ? *s_Fixed : QDateTime::currentDateTimeUtc(); }
    static QDateTime Local() { return Utc().toLocalTime(); }
    static qint64 EpochSeconds() { return Utc().toSecsSinceEpoch(); }

    /// Stops the clock at a moment, for tests and the scripted user; none lets it run again.
    static void Fix(std::optional<QDateTime> utc) { s_Fixed = std::move(utc); }

private:
    inline static std::optional<QDateTime> s_Fixed;
};
