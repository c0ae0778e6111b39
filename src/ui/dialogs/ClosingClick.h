#pragma once

#include <QObject>
#include <QPointF>
#include <QtQml/qqmlregistration.h>

class QPointerEvent;

/// Someone double-clicks where one click is enough, and the first closes what it hit, or opens a pop-up. The second one
/// must not go on to what lay below, or close the pop-up again: that press alone counts for nothing.
class ClosingClick : public QObject
{
    Q_OBJECT
    QML_ELEMENT

public:
    explicit ClosingClick(QObject* parent = nullptr);

    Q_INVOKABLE void LeaveOutSecond() { m_LeavesOutSecond = true; }

protected:
    bool eventFilter(QObject* receiver, QEvent* event) override;

private:
    bool IsSecond(const QPointerEvent& press);

    QPointF m_Press; ///< the last one
    ulong m_PressTime = 0;
    bool m_LeavesOutSecond = false;
    bool m_IsLeftOut = false; ///< the press that lasts
};
