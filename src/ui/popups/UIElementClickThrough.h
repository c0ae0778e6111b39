#pragma once

#include <QPointer>
#include <QQuickItem>

/// Lies behind an open pop-up and tells of clicks beside it. It keeps them from what lies below, or lets that have them
/// too, right after it has told.
class UIElementClickThrough : public QQuickItem
{
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(bool letEventsGoThrough READ LetsEventsGoThrough WRITE SetLetEventsGoThrough NOTIFY Changed)
    Q_PROPERTY(QQuickItem* popUp MEMBER m_PopUp NOTIFY Changed) ///< clicks on it are not meant

public:
    explicit UIElementClickThrough(QQuickItem* parent = nullptr);

    bool LetsEventsGoThrough() const { return acceptedMouseButtons() == Qt::NoButton; }
    void SetLetEventsGoThrough(bool let);

Q_SIGNALS:
    void Changed();
    void clicked();
    void dragged(QPointF from); ///< a press that was kept went on to move

protected:
    void itemChange(ItemChange change, const ItemChangeData& data) override;
    bool eventFilter(QObject* target, QEvent* event) override;
    void mousePressEvent(QMouseEvent* event) override { m_Pressed = event->position(); }
    void mouseMoveEvent(QMouseEvent* event) override;
    void mouseReleaseEvent(QMouseEvent* event) override;
    /// Fingers do not act as the mouse here: one that rests beside the pop-up would keep the others from it.
    void touchEvent(QTouchEvent* event) override;

private:
    void Drag();
    void Release();
    bool IsBesidePopUp(QPointF scene) const;

    QPointer<QQuickItem> m_PopUp;
    std::optional<QPointF> m_Pressed; ///< beside the pop-up: in the scene if it is let through
};
