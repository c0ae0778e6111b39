#pragma once

#include "engine/Event.h"
#include "engine/Json.h"

/// Feature switches and tunables that can be changed without a new build. Each reader names its key and the default
/// that holds when the configuration is out of reach or lacks the key.
class RemoteSettingsWrapper
{
public:
    inline static Event<> Updated; ///< fresh values have arrived

    static bool GetBool(const char* key, bool fallback) { return JsonMember(Values(), key, fallback); }
    static int GetInt(const char* key, int fallback) { return JsonMember(Values(), key, fallback); }
    static float GetFloat(const char* key, float fallback) { return JsonMember(Values(), key, fallback); }
    static QString GetString(const char* key, const QString& fallback) { return JsonMember(Values(), key, fallback); }

    /// The configuration as one JSON object.
    static Json& Values()
    {
        static Json values;
        return values;
    }
};
