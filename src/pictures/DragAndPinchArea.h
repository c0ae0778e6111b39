#pragma once

#include <QQuickItem>

#include <vector>

/// Tells of one finger that moves here and of two that spread, or of the mouse and its wheel. Places are the item's.
class DragAndPinchArea : public QQuickItem
{
    Q_OBJECT
    QML_ELEMENT

public:
    explicit DragAndPinchArea(QQuickItem* parent = nullptr);

Q_SIGNALS:
    void moved(QPointF delta);
    /// While two fingers lie here this comes again and again, each time with their whole way since the second came
    /// down: further apart is faster.
    void pinched(qreal delta, QPointF middle);

protected:
    void mousePressEvent(QMouseEvent* event) override;
    void mouseMoveEvent(QMouseEvent* event) override;
    void touchEvent(QTouchEvent* event) override;
    void touchUngrabEvent() override { m_Fingers.clear(); }
    void wheelEvent(QWheelEvent* event) override;

private:
    void MoveTo(QPointF place);

    QPointF m_Last;             ///< of the one finger, in the window
    std::vector<int> m_Fingers; ///< no more than two
    qreal prevFingersDistance = 0;
    int m_LastPinch = -1; ///< frame
};
