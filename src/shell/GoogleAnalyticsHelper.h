#pragma once

#include <QString>
#include <QStringList>

/// Tells what the program is used for, and what went wrong in it, to every service that the deployment has an address
/// for and the remote configuration does not switch off. Nothing waits for them; their failures have no effect.
class GoogleAnalyticsHelper
{
public:
    static void LogEvent(const QString& action, const QString& parameterName = QString(),
                         const QString& parameterValue = QString());
    /// Names and values stand side by side.
    static void LogEvent(const QString& action, const QStringList& parameterName, const QStringList& parameterValue);
    static void LogException(const QString& message, const QString& stack = QString());
    /// Goes along with all later exceptions.
    static void SetCustomKey(const QString& key, const QString& value);

    /// Reads the switches anew. Until it is first called, every service is told.
    static void UpdateRemoteSettings();

    /// This installation, as the web services know it; made once.
    static QString ga4_cid();

private:
    static void InternalLogEvent(const QString& action, const QString& accountid);
    static void InternalLogEventGA4(const QString& action);

    inline static bool sendEventsToGoogleGif = true;
    inline static bool sendEventsToGA4 = true;
    inline static bool sendEventsToEngineAnalytics = true;
    inline static QString remoteSettingsGoogleAccountId; ///< null: the deployment's
};
