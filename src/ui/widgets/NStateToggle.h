#pragma once

#include <QObject>
#include <QtQml/qqmlregistration.h>

#include <functional>

/// A check mark that goes through a fixed number of states with each click; in one of them it is empty. Every change
/// is reported, also one from code. Belongs to its controller; StateMark.qml draws it.
class NStateToggle : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to its controller")
    Q_PROPERTY(int currentState MEMBER currentState NOTIFY Changed)
    Q_PROPERTY(bool isEmpty READ IsEmpty NOTIFY Changed)

public:
    using ToggleChangedCallback = std::function<void(int state)>;

    explicit NStateToggle(QObject* parent = nullptr) : QObject(parent) {}

    int numberOfStates = 3;
    int emptyOnState = 2;

    int State() const { return currentState; }
    bool IsEmpty() const { return currentState == emptyOnState; }
    void SetState(int state)
    {
        currentState = state % numberOfStates;
        Q_EMIT Changed();
        if (callback)
            callback(currentState);
    }
    Q_INVOKABLE void NextState() { SetState(currentState + 1); }
    void SetCallback(ToggleChangedCallback callbackMethod) { callback = std::move(callbackMethod); }

Q_SIGNALS:
    void Changed();

private:
    ToggleChangedCallback callback;
    int currentState = 0;
};
