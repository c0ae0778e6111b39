#pragma once

#include <QByteArray>
#include <QString>

#include <cmath>
#include <concepts>
#include <nlohmann/json.hpp>
#include <optional>
#include <utility>

/// JSON that keeps its keys in order and its decimals in single precision, so that 0.1f is written as 0.1. Holds
/// QString like any other text.
using Json =
    nlohmann::basic_json<nlohmann::ordered_map, std::vector, std::string, bool, std::int64_t, std::uint64_t, float>;

struct JsonStyle
{
    int indentation = -1; ///< blanks a level; below 0: all on one line, without any blanks
    bool nulls = true;    ///< write members that are null
};

/// None for anything that is not one whole JSON value, or is nested without end.
std::optional<Json> ReadJson(const QByteArray& bytes);
QByteArray WriteJson(const Json& json, JsonStyle style = {});

void to_json(Json& json, const QString& text);
void from_json(const Json& json, QString& text);

/// A member of an object that may come from anywhere: the fallback when the object is none, the member is missing or
/// of another kind, or a number does not fit.
template <class T>
T JsonMember(const Json& object, const char* key, T fallback)
{
    const auto member = object.is_object() ? object.find(key) : object.end();
    if (member == object.end())
        return fallback;
    if constexpr (std::same_as<T, bool>)
        return member->is_boolean() ? member->template get<bool>() : fallback;
    else if constexpr (std::integral<T>) {
        if (member->is_number_unsigned())
            return std::in_range<T>(member->template get<std::uint64_t>()) ? member->template get<T>() : fallback;
        return member->is_number_integer() && std::in_range<T>(member->template get<std::int64_t>())
                   ? member->template get<T>()
                   : fallback;
    } else if constexpr (std::floating_point<T>)
        return member->is_number() ? member->template get<T>() : fallback;
    else
        return member->is_string() ? member->template get<T>() : fallback;
}
