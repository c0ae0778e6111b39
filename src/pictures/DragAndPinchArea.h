#pragma once

#include <QQuickItem>

#include <vector>

/// Tells of one finger that moves here and of two that move and spread, or of the mouse and its wheel: what follows
/// that stays under the fingers. Places are the item's.
class DragAndPinchArea : public QQuickItem
{
    Q_OBJECT
    QML_ELEMENT

public:
    explicit DragAndPinchArea(QQuickItem* parent = nullptr);

Q_SIGNALS:
    void pressed(QPointF place, bool isAlone); ///< by each finger that counts
    void moved(QPointF delta);
    void pinched(qreal delta, QPointF middle); ///< by which part it gets larger, from there

protected:
    void mousePressEvent(QMouseEvent* event) override;
    void mouseMoveEvent(QMouseEvent* event) override;
    void touchEvent(QTouchEvent* event) override;
    void touchUngrabEvent() override { m_Fingers.clear(); }
    void wheelEvent(QWheelEvent* event) override;

private:
    void MoveTo(QPointF place, qreal threshold);

    QPointF m_Last;             ///< of the one finger, or between the two, in the window
    std::vector<int> m_Fingers; ///< no more than two
    qreal prevFingersDistance = 0;
};
