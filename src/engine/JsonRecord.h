#pragma once

#include "engine/Json.h"

#include <map>
#include <type_traits>

/// Records that list their members once, for reading and for writing:
///
///     struct Owner
///     {
///         QString id;
///         QString name;
///         void Members(auto& member)
///         {
///             member("id", id);
///             member("name", name);
///         }
///     };
///
/// Members may be numbers, enumerations, texts, lists, maps by text, optional ones and other records. Null texts and
/// optional members without a value are written as null. What is read may come from anywhere: a member that is missing,
/// null or of another kind keeps its value.
namespace JsonRecord {

namespace Detail {

struct Nothing
{
    void operator()(const char*, auto&) {}
};

template <class T>
concept Record = requires(T record, Nothing each)
{
    record.Members(each);
};

template <class T>
concept List = requires(T list)
{
    list.emplace_back();
    list.reserve(1);
}
&&!std::same_as<T, QString>;

template <class T>
concept Optional = requires(T value)
{
    value.emplace();
    value.has_value();
    value.reset();
};

template <class T>
concept TextMap = requires(T map)
{
    map[QString()];
}
&&!List<T>;

} // namespace Detail

template <class T>
Json Write(const T& value)
{
    if constexpr (Detail::Record<T>) {
        Json json = Json::object();
        auto each = [&json](const char* key, const auto& member) { json[key] = Write(member); };
        const_cast<T&>(value).Members(each); // which only looks at them
        return json;
    } else if constexpr (std::same_as<T, QString>)
        return value.isNull() ? Json() : Json(value);
    else if constexpr (std::is_enum_v<T>)
        return static_cast<std::int64_t>(value);
    else if constexpr (Detail::Optional<T>)
        return value ? Write(*value) : Json();
    else if constexpr (Detail::List<T>) {
        Json json = Json::array();
        for (const auto& item : value)
            json.push_back(Write(item));
        return json;
    } else if constexpr (Detail::TextMap<T>) {
        Json json = Json::object();
        for (const auto& [key, item] : value)
            json[key.toStdString()] = Write(item);
        return json;
    } else
        return value;
}

/// False when the JSON is of another kind; then the value stays as it was.
template <class T>
bool Read(const Json& json, T& value)
{
    if constexpr (Detail::Record<T>) {
        if (!json.is_object())
            return false;
        auto each = [&json](const char* key, auto& member) {
            if (const auto found = json.find(key); found != json.end())
                Read(*found, member);
        };
        value.Members(each);
        return true;
    } else if constexpr (std::same_as<T, QString>) {
        if (json.is_string())
            value = json.template get<QString>();
        else if (json.is_number_integer()) // ids come as texts and as numbers
            value = QString::fromStdString(json.dump());
        return json.is_string() || json.is_number_integer();
    } else if constexpr (std::is_enum_v<T>) {
        std::underlying_type_t<T> number{};
        if (!Read(json, number))
            return false;
        value = static_cast<T>(number);
        return true;
    } else if constexpr (Detail::Optional<T>) {
        typename T::value_type item{};
        if (json.is_null() || !Read(json, item))
            return false;
        value = std::move(item);
        return true;
    } else if constexpr (Detail::List<T>) {
        if (!json.is_array())
            return false;
        value.clear();
        for (const Json& element : json)
            if (typename T::value_type item{}; Read(element, item))
                value.push_back(std::move(item));
        return true;
    } else if constexpr (Detail::TextMap<T>) {
        if (!json.is_object())
            return false;
        value.clear();
        for (const auto& [key, element] : json.items())
            if (typename T::mapped_type item{}; Read(element, item))
                value[QString::fromStdString(key)] = std::move(item);
        return true;
    } else if constexpr (std::same_as<T, bool>) {
        if (json.is_boolean())
            value = json.template get<bool>();
        return json.is_boolean();
    } else {
        static_assert(std::integral<T>);
        const bool fits = json.is_number_unsigned()  ? std::in_range<T>(json.template get<std::uint64_t>())
                          : json.is_number_integer() ? std::in_range<T>(json.template get<std::int64_t>())
                                                     : false;
        if (fits)
            value = json.template get<T>();
        return fits;
    }
}

/// Of a whole text; none when it is no JSON, or of another kind.
template <class T>
std::optional<T> Parse(const QByteArray& bytes)
{
    const std::optional<Json> json = ReadJson(bytes);
    T value{};
    return json && Read(*json, value) ? std::optional(std::move(value)) : std::nullopt;
}

} // namespace JsonRecord
