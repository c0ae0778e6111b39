#pragma once

#include "engine/Component.h"
#include "engine/Json.h"

/// Feature switches, tunables and addresses that can be changed without a new build. Each reader names its key and the
/// default that holds when the configuration is out of reach or lacks the key. As a component of the scene it fetches
/// the configuration once a run; until that has come, what an earlier run fetched holds.
class RemoteSettingsWrapper : public Component
{
public:
    static bool GetBool(const QString& key, bool fallback) { return Get(key, fallback); }
    static int GetInt(const QString& key, int fallback) { return Get(key, fallback); }
    static float GetFloat(const QString& key, float fallback) { return Get(key, fallback); }
    static QString GetString(const QString& key, const QString& fallback) { return Get(key, fallback); }

    inline static Event<> Updated; ///< fresh values have arrived

    /// The configuration as one JSON object.
    static Json& Values();

protected:
    void OnCreated() override;
    void OnStarted() override { StartTask(Fetch()); }

private:
    template <class T>
    static T Get(const QString& key, T fallback)
    {
        return JsonMember(Values(), key.toUtf8().constData(), std::move(fallback));
    }
    static Task Fetch();
};
