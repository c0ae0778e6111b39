#pragma once

#include "engine/Event.h"

#include <QString>

/// Small choices that outlive a run, by key. Each change is on the disk when the call returns, in a file for
/// its owner's eyes.
class Preferences
{
public:
    // The fallback also stands in for a value of another kind.
    static int Int(const QString& key, int fallback = 0);
    /// Also for a number out of range: anyone may have written the file.
    static int Int(const QString& key, int fallback, int least, int most);
    static float Float(const QString& key, float fallback = 0.0f);
    static QString String(const QString& key, const QString& fallback = QString());
    static bool Has(const QString& key);

    static void SetInt(const QString& key, int value);
    static void SetFloat(const QString& key, float value);
    static void SetString(const QString& key, const QString& value);
    static void Delete(const QString& key);
    /// As it lies on the disk: another window may have changed it since this one has read it.
    static void ReadAgain(const QString& key);

    inline static Event<> SavingFailed;
};
