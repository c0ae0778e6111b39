#pragma once

#include <QString>

/// Who keeps the program busy. The sign for it stays until the last of several overlapping tasks hides it.
class ActivityCount
{
public:
    static void ShowActivity(bool show);
    static void ShowActivity(bool show, const QString& label, bool ignore3DGestures = false);
    static bool ShowingActivity() { return act_visible; }
    static void ForceHideActivity();
    static void RefreshActivity();
    static void UpdateActivityLabel(const QString& label);
    inline static int act_refcount = 0;

private:
    static void CountActivity(bool show, const QString& label, bool ignore3DGestures);

    inline static bool act_visible = false;
    inline static QString lastText;
};
