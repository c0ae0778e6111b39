/*
 * Keeps the preferences as a JSON object in memory, read from the file at first use, and writes
 * changes through at once. Setters pass through Set, which skips equal values, and Save, which
 * merges a single key into what the file holds by then. A failed write leaves s_IsAhead set, which
 * keeps ReadAgain from putting older values over newer ones.
 */
#include "engine/Preferences.h"

#include "engine/FileTurn.h"
#include "engine/Json.h"
#include "engine/Log.h"
#include "engine/Storage.h"

namespace {

QString File()
{
    return Storage::Join(Storage::DataFolder(), QStringLiteral("preferences.json"));
}

// None for a file that is missing, unreadable or holds something other than an object.
std::optional<Json> ReadFile()
{
    std::optional<Json> stored = ReadJson(Storage::Read(File()).value_or(QByteArray()));
    return stored && stored->is_object() ? std::move(stored) : std::nullopt;
}

Json& Values()
{
    static Json s_Values = ReadFile().value_or(Json::object());
    return s_Values;
}

bool s_IsAhead = false; ///< of the file, which could not be written

/// Writes one key, or takes it away. All others are left as they are in the file: a second window may have changed
/// them.
void Save(const QString& key)
{
    // Set before anything can fail, so that the early return below leaves it true.
    s_IsAhead = true;
    // Lives until the function returns, and so spans reading, merging and writing.
    const FileTurn turn;
    std::optional<Json> stored = ReadFile();
    if (!stored && !Storage::KeepUnreadable(File())) {
        Log::Warning(QStringLiteral("The preferences are not written, as the damaged ones could not be put aside"));
        Preferences::SavingFailed();
        return;
    }
    // Without a readable file, everything in memory is written, not just this key.
    if (!stored)
        stored = Values();
    // Memory decides between writing and erasing, so callers change Values() before they call
    // Save.
    const auto value = Values().find(key.toStdString());
    if (value != Values().end())
        (*stored)[key.toStdString()] = *value;
    else
        stored->erase(key.toStdString());
    s_IsAhead = !Storage::Write(File(), WriteJson(*stored, {1}), Storage::Readers::OWNER);
    if (s_IsAhead) {
        Log::Warning(QStringLiteral("The preferences could not be written"));
        Preferences::SavingFailed();
    }
}

void Set(const QString& key, const Json& value)
{
    // A new key is created as null here, which equals no number or string, so it goes on to be
    // saved.
    Json& stored = Values()[key.toStdString()];
    // 1 and 1.0 are equal to JSON, but not to who asks for an integer.
    if (stored.is_number_float() == value.is_number_float() && stored == value)
        return;
    stored = value;
    Save(key);
}

} // namespace

int Preferences::Int(const QString& key, int fallback)
{
    return JsonMember(Values(), key.toUtf8(), fallback);
}

// Both limits are allowed. With 1 to 5, a stored 7 gives the fallback, not 5.
int Preferences::Int(const QString& key, int fallback, int least, int most)
{
    const int value = Int(key, fallback);
    return value >= least && value <= most ? value : fallback;
}

// Takes only numbers stored with a fraction: 2.0 counts, while 2 gives the fallback.
float Preferences::Float(const QString& key, float fallback)
{
    const auto value = Values().find(key.toStdString());
    return value != Values().end() && value->is_number_float() ? value->get<float>() : fallback;
}

QString Preferences::String(const QString& key, const QString& fallback)
{
    return JsonMember(Values(), key.toUtf8(), fallback);
}

bool Preferences::Has(const QString& key)
{
    return Values().contains(key.toStdString());
}

void Preferences::SetInt(const QString& key, int value)
{
    Set(key, value);
}

void Preferences::SetFloat(const QString& key, float value)
{
    Set(key, value);
}

void Preferences::SetString(const QString& key, const QString& value)
{
    Set(key, value);
}

void Preferences::Delete(const QString& key)
{
    if (Values().erase(key.toStdString()))
        Save(key);
}

void Preferences::ReadAgain(const QString& key)
{
    // If the file can't be read or is behind, memory stays as it is; a key gone from a readable
    // file is dropped here too.
    const std::optional<Json> stored = s_IsAhead ? std::nullopt : ReadFile();
    if (!stored)
        return;
    const auto value = stored->find(key.toStdString());
    if (value != stored->end())
        Values()[key.toStdString()] = *value;
    else
        Values().erase(key.toStdString());
}
