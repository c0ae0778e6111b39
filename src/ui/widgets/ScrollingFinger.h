#pragma once

#include <QQuickItem>

#include <private/qquickflickable_p.h>

/// Tells the finger that scrolls a list from the one that taps on something in it. Who stops a moving list, or pulls
/// one, also where it can't go any further, wants nothing else.
class ScrollingFinger
{
public:
    void Press(const QQuickItem& control, QPointF place); ///< in the window
    bool Scrolls(const QQuickItem& control, QPointF place) const;
    static bool Stops(QQuickFlickable& list); ///< if it comes now

private:
    QPointF m_Press;
    bool m_HasStopped = false;
};

/// Keeps such fingers from one of Qt's own controls. TouchArea does without.
class ScrollGuard : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QQuickItem* control MEMBER m_Control WRITE SetControl REQUIRED)

public:
    explicit ScrollGuard(QObject* parent = nullptr) : QObject(parent) {}

protected:
    bool eventFilter(QObject* control, QEvent* event) override;

private:
    void SetControl(QQuickItem* control);

    QQuickItem* m_Control = nullptr; ///< which it stands in
    ScrollingFinger m_Finger;
};
