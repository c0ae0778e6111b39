#include "shell/MobileAnalytics.h"

#include "shell/Deployment.h"

namespace {

QString Address()
{
    return Deployment::Text("/analytics/mobile");
}

} // namespace

bool MobileAnalytics::IsReady()
{
    return !Address().isEmpty();
}

Json& MobileAnalytics::CustomKeys()
{
    static Json s_Keys = Json::object();
    return s_Keys;
}

void MobileAnalytics::LogEvent(const QString& name, const Json& parameters)
{
    AnalyticsSender::Post(Address(), {{"event", name}, {"parameters", parameters}});
}

void MobileAnalytics::LogException(const QString& message, const QString& stack)
{
    AnalyticsSender::Post(Address(), {{"exception", message}, {"stack", stack}, {"keys", CustomKeys()}});
}

void MobileAnalytics::SetCustomKey(const QString& key, const QString& value)
{
    CustomKeys()[key.toStdString()] = value;
}
