/*
 * Keeps one shared JSON object of settings, filled first from a cache file and then replaced by
 * what the deployment's source gives. Fetch changes the object, the cache and the listeners only
 * after it has parsed a JSON object; whatever else comes leaves the earlier values standing.
 * Values() hands out the object itself, so readers see new values at their next call.
 */
#include "shell/RemoteSettingsWrapper.h"

#include "engine/Log.h"
#include "engine/Storage.h"
#include "engine/WebRequest.h"
#include "shell/Deployment.h"

namespace {

QString CachePath()
{
    return Storage::Join(Storage::CacheFolder(), QStringLiteral("remote-configuration.json"));
}

} // namespace

Json& RemoteSettingsWrapper::Values()
{
    static Json s_Values;
    return s_Values;
}

void RemoteSettingsWrapper::OnCreated()
{
    // What one environment was told is nothing to go by in another.
    const Json cache = ReadJson(Storage::Read(CachePath()).value_or(QByteArray())).value_or(Json());
    const QString environment = JsonMember(cache, "environment", QString());
    if (environment.compare(Deployment::Text("/environment"), Qt::CaseInsensitive) == 0 && cache.contains("settings"))
        Values() = cache["settings"];
}

Task RemoteSettingsWrapper::Fetch()
{
    // Text that starts with "http" is requested over the network, other text is read as a path.
    // Empty text leaves no bytes, which ends at the same early return as a failed request.
    const QString source = Deployment::Text("/remoteConfiguration");
    QByteArray bytes;
    if (source.startsWith(QLatin1String("http"))) {
        WebRequest request(source);
        request.SetTimeLimit(10.0f);
        request.Send();
        co_await request.Done();
        if (request.IsOk())
            bytes = request.Answer();
    } else if (!source.isEmpty())
        bytes = Storage::Read(source).value_or(QByteArray());

    const std::optional<Json> settings = ReadJson(bytes);
    if (!settings || !settings->is_object()) {
        Log::Info(Values().empty() ? QStringLiteral("RemoteSettings: No settings loaded and no cache, use default")
                                   : QStringLiteral("RemoteSettings: No settings loaded, using cache"));
        co_return;
    }
    Values() = *settings;
    Json cache;
    cache["environment"] = Deployment::Text("/environment");
    cache["settings"] = *settings;
    Storage::Write(CachePath(), WriteJson(cache));
    Log::Info(QStringLiteral("RemoteSettings: Settings loaded and updated from remote"));
    Updated();
}
