/*
 * Appends messages to the log found in the scene.
 */
#include "debug/ScreenDebugLog.h"

#include "engine/Scene.h"

ScreenDebugLog* ScreenDebugLog::instance()
{
    static Handle<ScreenDebugLog> known;
    // Searches at every call until there is one, then keeps to it.
    if (!known)
        known = Scene::FindFirst<ScreenDebugLog>();
    return known;
}

void ScreenDebugLog::Log(const QString& log)
{
    ScreenDebugLog* const shown = instance();
    if (!shown)
        return;
    shown->text += QLatin1Char('\n') + log;
    Q_EMIT shown->Changed();
}
