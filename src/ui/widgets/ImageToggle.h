#pragma once

#include "engine/Event.h"

#include <QObject>
#include <QtQml/qqmlregistration.h>

/// A switch between two things of equal right, left and right. Belongs to its controller; SideSwitch.qml draws it.
class ImageToggle : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to its controller")
    Q_PROPERTY(bool isRight READ IsRight NOTIFY Changed)
    Q_PROPERTY(bool locked MEMBER locked NOTIFY Changed)

public:
    explicit ImageToggle(QObject* parent = nullptr) : QObject(parent) {}

    Event<bool> OnStateChanged; ///< by a person; true: right

    bool IsRight() const { return isRight; }
    void SetState(bool right)
    {
        isRight = right;
        Q_EMIT Changed();
    }
    void SetLocked(bool value) ///< a locked one takes no clicks
    {
        locked = value;
        Q_EMIT Changed();
    }
    Q_INVOKABLE void OnPointerClick()
    {
        if (locked)
            return;
        SetState(!isRight);
        OnStateChanged(isRight);
    }

Q_SIGNALS:
    void Changed();

private:
    bool isRight = true;
    bool locked = false;
};
