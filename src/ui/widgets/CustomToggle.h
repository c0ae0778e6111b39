#pragma once

#include <QObject>
#include <QtQml/qqmlregistration.h>

#include <functional>

/// A switch that is on or off, for settings. A person's change is reported, a change from code never. Belongs to its
/// controller; ToggleSwitch.qml and ToggleRow.qml draw it.
class CustomToggle : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to its controller")
    Q_PROPERTY(bool isActive READ IsActive NOTIFY Changed)
    Q_PROPERTY(bool isInteractable MEMBER isInteractable NOTIFY Changed)

public:
    using ClickCallback = std::function<void(bool isActive)>;

    explicit CustomToggle(QObject* parent = nullptr) : QObject(parent) {}

    bool IsActive() const { return isActive; }
    void SetToggleActive(bool activeState) { Set(activeState, true); } ///< also after it was disabled
    void ActivateToggle() { Set(true, true); }
    void DeactivateToggle() { Set(false, true); }
    void DisableToggle() { Set(false, false); }
    void HoldActive() { Set(true, false); } ///< nobody can switch it off
    void SetClickCallback(ClickCallback callback) { clickCallback = std::move(callback); }

    Q_INVOKABLE void OnPointerClick()
    {
        if (!isInteractable)
            return;
        Set(!isActive, true);
        if (clickCallback)
            clickCallback(isActive);
    }

Q_SIGNALS:
    void Changed();

private:
    void Set(bool active, bool interactable)
    {
        isActive = active;
        isInteractable = interactable;
        Q_EMIT Changed();
    }

    ClickCallback clickCallback;
    bool isInteractable = true;
    bool isActive = false;
};
