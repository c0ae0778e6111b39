#pragma once

#include "engine/Event.h"
#include "engine/SceneObject.h"

#include <QObject>
#include <QtQml/qqmlregistration.h>

/// What opens over the main screen: a dialog, a pop-up or a toolbar. One scene object each, below its manager, made
/// when it is first opened and kept. Only the manager shows and hides it. Its look is the QML file of the same name.
class Overlay : public QObject, public Component
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to its manager")
    Q_PROPERTY(bool isShown READ IsShown NOTIFY ShownChanged)
    Q_PROPERTY(int level MEMBER level NOTIFY ShownChanged)

public:
    inline static Event<> Opens; ///< a dialog or a pop-up: whoever types has finished

    int level = 0; ///< on the manager's stack; the look stands that high

    bool IsShown() const { return Object()->IsActiveInScene(); }

    /// The one of its kind, open or not.
    template <class T>
    static T* OneBelow(SceneObject* manager)
    {
        for (T* overlay : manager->FindAllBelow<T>(true))
            if (overlay->metaObject() == &T::staticMetaObject) // and none that is derived from it
                return overlay;
        SceneObject* object = SceneObject::Create(QString::fromLatin1(T::staticMetaObject.className()), manager);
        object->SetActive(false);
        return object->Add<T>();
    }

Q_SIGNALS:
    void Changed(); ///< what the look shows
    void ShownChanged();
};
