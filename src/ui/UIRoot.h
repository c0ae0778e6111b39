#pragma once

#include "engine/Event.h"
#include "engine/SceneObject.h"

/// The scene object that dialogs, pop-ups and the controllers of all rooms hang below.
class UIRoot
{
public:
    static SceneObject* Root(); ///< made with the first call

    /// The one of its kind below it, made with the first call.
    template <class T>
    static T* Part(const char* name)
    {
        static Handle<T> part;
        if (!part)
            part = SceneObject::Create(QString::fromLatin1(name), Root())->Add<T>();
        return part;
    }

    /// Counted; while anyone blocks, the interface takes no input. May be released more often than blocked.
    static void BlockActivity(bool block);
    inline static int blockerCount = 0;
    inline static Event<> ActivityBlocked; ///< or released

    /// Also while an object is dragged: a second finger must not put another board or tool under it.
    static bool IsBlocked();
};
