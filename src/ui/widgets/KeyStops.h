#pragma once

#include <QPointer>
#include <QQuickItem>

/// Lets people use dialogs and pop-ups by keys alone. In each KeyScope.qml, whatever screen readers can press is a stop
/// of the Tab key, and the space bar presses it. FocusRing.qml marks the one that has the keys.
class KeyStops : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON
    Q_PROPERTY(QQuickItem* marked READ Marked NOTIFY Changed) ///< none while someone uses a pointer

public:
    KeyStops();

    /// What has the keys, as a pointer would. The return key has another meaning on what is only switched or chosen.
    Q_INVOKABLE bool Press(bool byReturnKey);

Q_SIGNALS:
    void Changed();

protected:
    bool eventFilter(QObject* window, QEvent* event) override;

private:
    QQuickItem* Marked() const;
    void SetUsed(bool used);

    QPointer<QQuickWindow> m_Window;
    bool m_IsUsed = false; ///< the Tab key was, and no pointer since
};
