#include "shell/GoogleAnalyticsHelper.h"

#include "engine/Log.h"
#include "engine/Machine.h"
#include "engine/Preferences.h"
#include "engine/Random.h"
#include "engine/Screen.h"
#include "engine/WallClock.h"
#include "engine/WebRequest.h"
#include "shell/AnalyticsSender.h"
#include "shell/Deployment.h"
#include "shell/EngineAnalytics.h"
#include "shell/MobileAnalytics.h"
#include "shell/RemoteSettingsWrapper.h"
#include "shell/UserSettings.h"

namespace {

constexpr QLatin1String PAGE("/Home");
constexpr QLatin1String CATEGORY("Android");
constexpr QLatin1String CID_KEY("GA4_CID");

QString ScreenSize()
{
    return QStringLiteral("%1x%2").arg(Screen::Width()).arg(Screen::Height());
}

QString BuiltInAccountId()
{
    return Deployment::Text("/analytics/legacyProperty");
}

} // namespace

void GoogleAnalyticsHelper::LogEvent(const QString& action, const QString& parameterName, const QString& parameterValue)
{
    if (sendEventsToGoogleGif)
        InternalLogEvent(action, BuiltInAccountId());
    if (sendEventsToGA4)
        InternalLogEventGA4(action);

    Json parameters = Json::object();
    if (!parameterName.isNull())
        parameters[parameterName.toStdString()] = parameterValue;
    if (MobileAnalytics::IsReady()) {
        // Its names must begin with a letter.
        const QString name =
            action.startsWith(QLatin1String("3D")) ? QStringLiteral("ThreeD_") + action.mid(2) : action;
        const bool complete = !parameterName.isEmpty() && !parameterValue.isEmpty();
        MobileAnalytics::LogEvent(name, complete ? parameters : Json::object());
    }
    if (RemoteSettingsWrapper::GetBool(QStringLiteral("USE_ENGINE_ANALYTICS"), true))
        EngineAnalytics::CustomEvent(action, parameters);
}

void GoogleAnalyticsHelper::LogEvent(const QString& action, const QStringList& parameterName,
                                     const QStringList& parameterValue)
{
    if (parameterName.size() != parameterValue.size()) {
        Log::Info(QStringLiteral("Invalid LogEvent, parameters doesn't match"));
        return;
    }
    if (sendEventsToGoogleGif)
        InternalLogEvent(action,
                         remoteSettingsGoogleAccountId.isNull() ? BuiltInAccountId() : remoteSettingsGoogleAccountId);
    if (sendEventsToGA4)
        InternalLogEventGA4(action);

    Json parameters = Json::object();
    for (qsizetype i = 0; i < parameterName.size(); ++i)
        parameters[parameterName[i].toStdString()] = parameterValue[i];
    if (MobileAnalytics::IsReady())
        MobileAnalytics::LogEvent(action, parameters);
    if (sendEventsToEngineAnalytics)
        EngineAnalytics::CustomEvent(action, parameters);
}

void GoogleAnalyticsHelper::LogException(const QString& message, const QString& stack)
{
    if (MobileAnalytics::IsReady())
        MobileAnalytics::LogException(message, stack);
}

void GoogleAnalyticsHelper::SetCustomKey(const QString& key, const QString& value)
{
    if (MobileAnalytics::IsReady())
        MobileAnalytics::SetCustomKey(key, value);
}

void GoogleAnalyticsHelper::UpdateRemoteSettings()
{
    sendEventsToEngineAnalytics = RemoteSettingsWrapper::GetBool(QStringLiteral("USE_ENGINE_ANALYTICS"), true);
    sendEventsToGoogleGif = RemoteSettingsWrapper::GetBool(QStringLiteral("USE_GOOGLE_ANALYTICS"), false);
    sendEventsToGA4 = RemoteSettingsWrapper::GetBool(QStringLiteral("USE_GOOGLE_ANALYTICS_GA4"), true);
    remoteSettingsGoogleAccountId =
        RemoteSettingsWrapper::GetString(QStringLiteral("GOOGLE_ANALYTICS_PROPERTY_ID"), BuiltInAccountId());
}

QString GoogleAnalyticsHelper::ga4_cid()
{
    QString cid = Preferences::String(CID_KEY);
    if (cid.isEmpty()) {
        for (int i = 0; i < 10; ++i)
            cid += QString::number(Random::Shared().Int(0, 10));
        cid += QStringLiteral(".%1").arg(WallClock::EpochSeconds());
        Preferences::SetString(CID_KEY, cid);
    }
    return cid;
}

// The older service reads a visitor's cookies out of the request, so it gets the ones of a first visit.
void GoogleAnalyticsHelper::InternalLogEvent(const QString& action, const QString& accountid)
{
    const QDateTime now = WallClock::Local();
    const QString time = QString::number(now.toSecsSinceEpoch() + now.offsetFromUtc());
    const QString visitor = QString::number(Random::Shared().Int(10000000, 99999999));
    const QString number = QString::number(Random::Shared().Int(1000000000, 2000000000));
    const QString cookies = QStringLiteral("__utma%3D") + visitor + '.' + number + '.' + time + '.' + time + '.' +
                            time + QStringLiteral(".21.10%3B%2B__utmz%3D") + visitor + '.' + time +
                            QStringLiteral("2.2.2.utmcsr%3D(direct)%7Cutmccn%3D(direct)%7Cutmcmd%3D(none)%3B");
    const QString label = UserSettings::UserGuid();
    const QString event = QStringLiteral("5(") + CATEGORY + '*' + WebRequest::Escape(action) +
                          (label.isEmpty() ? QStringLiteral(")") : '*' + label + QStringLiteral(")(0)"));
    AnalyticsSender::Get(
        Deployment::Text("/analytics/legacy"),
        QStringLiteral("utmwv=1&utmn=") + number + QStringLiteral("&utmhn=127.0.0.1&utmsr=") + ScreenSize() +
            QStringLiteral("&utmfl=") + Machine::Version() + QStringLiteral("&utmul=nl&utmdt=") +
            WebRequest::Escape(PAGE) + QStringLiteral("&utmr=-&utmp=") + PAGE + QStringLiteral("&utmac=") + accountid +
            QStringLiteral("&utmcc=") + cookies + QStringLiteral("&utme=") + event + QStringLiteral("&utmt=event"));
}

void GoogleAnalyticsHelper::InternalLogEventGA4(const QString& action)
{
    const QString fields[][2] = {
        {"tid", Deployment::Text("/analytics/ga4Measurement")},
        {"v", "2"},
        {"_p", QString::number(Random::Shared().Int(0, 2147483647))},
        {"ul", "en"},
        {"dt", "Veldrin"},
        {"dl", PAGE},
        {"_ee", "1"},
        {"ep.event_category", CATEGORY},
        {"ep.event_label", UserSettings::UserGuid()},
        {"en", action},
        {"cid", ga4_cid()},
        {"sr", ScreenSize()},
    };
    QString query;
    for (const auto& [name, value] : fields)
        query += (query.isEmpty() ? QString() : QStringLiteral("&")) + name + '=' + WebRequest::Escape(value);
    AnalyticsSender::Get(Deployment::Text("/analytics/ga4"), query);
}
