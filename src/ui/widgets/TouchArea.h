#pragma once

#include <optional>
#include <private/qquickmousearea_p.h>

/// A MouseArea for hands: each finger presses what it is on, whatever the others do meanwhile. Qt makes a mouse of one
/// finger at a time. What is hidden or disabled lets go of whoever rests on it, and nothing happens when he lifts.
class TouchArea : public QQuickMouseArea
{
    Q_OBJECT
    QML_ELEMENT

public:
    explicit TouchArea(QQuickItem* parent = nullptr);

protected:
    void touchEvent(QTouchEvent* event) override;
    void touchUngrabEvent() override;

private:
    bool Press(const QTouchEvent& touch, const QEventPoint& point);
    bool Send(QEvent::Type type, const QTouchEvent& touch, const QEventPoint& point);

    std::optional<int> m_Finger; ///< others on it count for nothing
    QPointF m_LastPress;         ///< in the window
    ulong m_LastPressTime = 0;   ///< milliseconds
};
