#pragma once

#include "engine/Json.h"

/// What Microsoft Graph answers, by its place: "/createdBy/user/displayName". Whatever is missing or of another kind
/// reads as nothing.
namespace GraphValues {

inline const Json& At(const Json& json, const char* place)
{
    static const Json s_None;
    const Json::json_pointer pointer(place);
    return json.contains(pointer) ? json.at(pointer) : s_None;
}

inline QString TextAt(const Json& json, const char* place)
{
    const Json& value = At(json, place);
    return value.is_string() ? value.get<QString>() : QString();
}

inline const Json::array_t& ListAt(const Json& json, const char* place)
{
    static const Json::array_t s_None;
    const Json& value = At(json, place);
    return value.is_array() ? value.get_ref<const Json::array_t&>() : s_None;
}

} // namespace GraphValues
