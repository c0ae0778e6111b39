#pragma once

#include "ui/widgets/ScrollingFinger.h"

#include <QPointer>
#include <QVariant>

#include <optional>
#include <private/qquickmousearea_p.h>

/// A MouseArea for hands: each finger presses what it is on, whatever the others do meanwhile. Qt makes a mouse of one
/// finger at a time. What is hidden or disabled lets go of whoever rests on it, and nothing happens when he lifts.
/// Neither does it when the finger scrolls a list, or when a quick second tap or click meets something that has only
/// just come to where the first one was.
class TouchArea : public QQuickMouseArea
{
    Q_OBJECT
    QML_ELEMENT
    /// What a tap is about, where that changes while the area stays.
    Q_PROPERTY(QVariant subject MEMBER m_Subject NOTIFY SubjectChanged)
    /// A mouse goes on to what lies below.
    Q_PROPERTY(bool fingersOnly MEMBER m_FingersOnly NOTIFY FingersOnlyChanged)

public:
    explicit TouchArea(QQuickItem* parent = nullptr);

    /// Whether a press now only stops that list, which the area scrolls itself.
    Q_INVOKABLE static bool Stops(QQuickFlickable* list) { return ScrollingFinger::Stops(*list); }

Q_SIGNALS:
    void SubjectChanged();
    void FingersOnlyChanged();

protected:
    void mousePressEvent(QMouseEvent* event) override;
    void mouseReleaseEvent(QMouseEvent* event) override;
    void mouseDoubleClickEvent(QMouseEvent* event) override;
    void touchEvent(QTouchEvent* event) override;
    void touchUngrabEvent() override;

private:
    struct Tap
    {
        ulong time;    ///< of its end, in milliseconds
        QPointF place; ///< in the window
        QPointer<TouchArea> area;
        QVariant subject;
    };

    bool Press(const QTouchEvent& touch, const QEventPoint& point);
    void LetGoOfScrolling(const QEventPoint& point);
    void Release(const QTouchEvent& touch, const QEventPoint& point);
    bool Send(QEvent::Type type, const QTouchEvent& touch, const QEventPoint& point);
    bool HasComeBelow(const Tap& tap) const;

    QVariant m_Subject;
    bool m_FingersOnly = false;
    std::optional<int> m_Finger; ///< others on it count for nothing
    bool m_IsIdle = false;       ///< and so does this one until it lifts
    ScrollingFinger m_Scrolling;
    QPointF m_LastPress;       ///< in the window
    ulong m_LastPressTime = 0; ///< milliseconds
    inline static std::optional<Tap> s_LastTap;
};
