#pragma once

#include <QObject>
#include <QtQml/qqmlregistration.h>

/// The main bar's buttons at the screen's edge, where they leave the board more room: a panel of which only the handle
/// can be seen until it is asked for. Belongs to the main bar, which hears its buttons.
class SideMenu : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the main bar")
    Q_PROPERTY(bool isShowing MEMBER isShowing NOTIFY Changed)
    Q_PROPERTY(qreal position MEMBER targetPosition NOTIFY Changed)
    Q_PROPERTY(qreal movementSpeed MEMBER movementSpeed CONSTANT)

public:
    using QObject::QObject;

    // How far the panel reaches into the screen, in units.
    static constexpr qreal SHOWING_POSITION = 195.95;
    static constexpr qreal HIDING_POSITION = 45;
    static constexpr qreal DISABLED_POSITION = -50;

    void Show() { SlideTo(SHOWING_POSITION, true); }
    void Hide() { SlideTo(HIDING_POSITION, false); } ///< but for its handle
    void Disable() { SlideTo(DISABLED_POSITION, isShowing); }
    Q_INVOKABLE void HandleClicked() { isShowing ? Hide() : Show(); }

Q_SIGNALS:
    void Changed();

private:
    void SlideTo(qreal position, bool showing)
    {
        targetPosition = position;
        isShowing = showing;
        Q_EMIT Changed();
    }

    bool isShowing = false;
    qreal targetPosition = DISABLED_POSITION;
    qreal movementSpeed = 500; ///< units a second
};
