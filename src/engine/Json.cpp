/*
 * Reads and writes JSON through nlohmann's library: ReadJson measures the nesting before the
 * parser runs, and WriteJson takes nulls out of a copy, so the caller's value stays whole.
 */
#include "engine/Json.h"

namespace {

// Only members of objects go. A null in an array stays, as the places of the others depend on it.
void RemoveNulls(Json& json)
{
    if (json.is_object())
        for (auto member = json.begin(); member != json.end();)
            member = member->is_null() ? json.erase(member) : std::next(member);
    if (json.is_structured())
        for (Json& child : json)
            RemoveNulls(child);
}

/// Whoever goes through JSON calls itself for each level: brackets alone must not use up the stack.
bool IsTooDeep(const QByteArray& bytes)
{
    constexpr int DEEPEST = 500;
    int depth = 0;
    // Brackets in text do not count, and a backslash there skips the next character, so that an
    // escaped quote does not end the text.
    bool isInText = false;
    for (qsizetype i = 0; i < bytes.size() && depth <= DEEPEST; ++i) {
        const char c = bytes[i];
        if (c == '"')
            isInText = !isInText;
        else if (isInText)
            i += c == '\\';
        else
            depth += (c == '[' || c == '{') - (c == ']' || c == '}');
    }
    return depth > DEEPEST;
}

} // namespace

std::optional<Json> ReadJson(const QByteArray& bytes)
{
    if (IsTooDeep(bytes))
        return std::nullopt;
    // With false as the last argument, bad text gives a discarded value instead of an exception.
    Json json = Json::parse(bytes.begin(), bytes.end(), nullptr, false);
    return json.is_discarded() ? std::nullopt : std::optional(std::move(json));
}

QByteArray WriteJson(const Json& json, JsonStyle style)
{
    if (!style.nulls) {
        Json copy = json;
        RemoveNulls(copy);
        return WriteJson(copy, {style.indentation, true});
    }
    // With replace, invalid UTF-8 becomes a replacement character; by default dump would throw.
    return QByteArray::fromStdString(json.dump(style.indentation, ' ', false, Json::error_handler_t::replace));
}

void to_json(Json& json, const QString& text)
{
    json = text.toStdString();
}

void from_json(const Json& json, QString& text)
{
    text = QString::fromStdString(json.get_ref<const std::string&>());
}
