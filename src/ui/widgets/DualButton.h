#pragma once

#include "engine/Event.h"

#include <QObject>
#include <QtQml/qqmlregistration.h>

#include <functional>
#include <limits>

/// A button with four looks: normal, pressed, active, disabled. It may stay lit after a click, remembers its look while
/// it is disabled, and knows long clicks. Belongs to its controller, which holds it as `DualButton* const playButton =
/// new DualButton(this)`; any of the button looks (BarButton.qml, …) draws it, and passes on what the pointer does.
class DualButton : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to its controller")
    Q_PROPERTY(int buttonState READ State NOTIFY Changed)
    Q_PROPERTY(bool isInteractable MEMBER isInteractable NOTIFY Changed)
    Q_PROPERTY(bool isNormal READ IsNormal NOTIFY Changed)
    Q_PROPERTY(bool isActive READ IsButtonActive NOTIFY Changed)
    Q_PROPERTY(bool hasLongClick READ HasLongClick NOTIFY Changed)
    Q_PROPERTY(QString text MEMBER m_Text NOTIFY Changed)

public:
    enum ButtonState
    {
        normal = 0,
        pressed = 1,
        active = 2,
        disabled = 3,
        none = 4
    };
    /// Any type but none mutes OnClick and OnLongClick.
    enum class DualButtonTypes
    {
        none = 0,
        dialog_ok = 35, ///< goes to the dialog on top
        dialog_cancel = 36
    };

    explicit DualButton(QObject* parent = nullptr) : QObject(parent) {}

    DualButtonTypes buttonType = DualButtonTypes::none;
    bool remainActive = false; ///< lit after a click
    std::function<void()> OnClick;
    std::function<void()> OnLongClick;
    float longClickTimeInMs = std::numeric_limits<float>::max(); ///< until set, there is no long click

    /// A refresh shows the look again without remembering the one before.
    virtual void ChangeButtonState(ButtonState newState, bool isRefresh = false);
    virtual void EnableButton();
    virtual void DisableButton();
    virtual void ActivateButton();
    virtual void DeactivateButton();
    void SetEnabled(bool enabled) { enabled ? EnableButton() : DisableButton(); }
    bool HasLongClick() const { return OnLongClick && longClickTimeInMs < std::numeric_limits<float>::max(); }
    bool IsNormal() const { return buttonState == normal; }
    bool IsButtonActive() const { return buttonState == active; }
    bool isDisabled() const { return buttonState == disabled; }
    ButtonState State() const { return buttonState; }

    void SetText(const QString& text); ///< in place of the one that the look gives it

    // ---- From the look. Released comes first, then clicked, if the pointer is still over the button.
    Q_INVOKABLE virtual void OnPointerDown();
    Q_INVOKABLE virtual void OnPointerUp();
    Q_INVOKABLE virtual void OnPointerClick();

Q_SIGNALS:
    void Changed();

protected:
    virtual void ButtonClicked();
    void TriggerClick(bool isLong);

private:
    void WaitForLongClick();

    ButtonState buttonState = normal;
    ButtonState buttonSavedState = none;
    bool isInteractable = true;
    bool wasActive = false;  ///< when the pointer went down
    bool isClicking = false; ///< pressed, and no click yet
    double timeOfClick = 0.0;
    Subscription m_Frames; ///< while a long click may come
    QString m_Text;
};
