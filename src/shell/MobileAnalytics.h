#pragma once

#include "shell/AnalyticsSender.h"

/// Counts events and takes reports of errors, with what was known of the installation at that moment.
class MobileAnalytics
{
public:
    static bool IsReady(); ///< there is an address

    /// Parameters are one JSON object of texts.
    static void LogEvent(const QString& name, const Json& parameters);
    static void LogException(const QString& message, const QString& stack);
    static void SetCustomKey(const QString& key, const QString& value);

private:
    static Json& CustomKeys();
};
