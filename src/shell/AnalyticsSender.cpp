#include "shell/AnalyticsSender.h"

#include "engine/WebRequest.h"
#include "shell/ProgramRun.h"

namespace {

Task Send(QString address, QByteArray json)
{
    WebRequest request(address, json.isEmpty() ? "GET" : "POST");
    if (!json.isEmpty())
        request.SetBody(json, "application/json");
    request.SetTimeLimit(10.0f);
    request.Send();
    co_await request.Done();
}

void Start(const QString& address, const QString& query, const QByteArray& json)
{
    if (!address.isEmpty() && ProgramRun::Instance)
        ProgramRun::Instance->StartTask(Send(address + query, json));
}

} // namespace

void AnalyticsSender::Get(const QString& address, const QString& query)
{
    Start(address, QLatin1Char('?') + query, {});
}

void AnalyticsSender::Post(const QString& address, const Json& json)
{
    Start(address, {}, WriteJson(json));
}
