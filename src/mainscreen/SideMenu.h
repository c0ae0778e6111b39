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
    Q_PROPERTY(bool isDisabled MEMBER isDisabled NOTIFY Changed) ///< without its handle, too

public:
    using QObject::QObject;

    void Show() { Slide(true, false); }
    void Hide() { Slide(false, false); }
    void Disable() { Slide(isShowing, true); }
    Q_INVOKABLE void HandleClicked() { Slide(!isShowing, false); }

Q_SIGNALS:
    void Changed();

private:
    void Slide(bool show, bool disable)
    {
        isShowing = show;
        isDisabled = disable;
        Q_EMIT Changed();
    }

    bool isShowing = false;
    bool isDisabled = true;
};
