#pragma once

#include <QPointer>
#include <QQuickItem>

/// What a control without a word is for, told to a mouse that rests on it or a finger that stays on it. Controls say
/// here when those come and go; HintView.qml shows the hint.
class Hints : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON
    Q_PROPERTY(QQuickItem* control READ Control NOTIFY Changed)
    Q_PROPERTY(QString text MEMBER m_Text NOTIFY Changed)
    Q_PROPERTY(bool isForFinger MEMBER m_IsForFinger NOTIFY Changed)

public:
    Q_INVOKABLE void Offer(QQuickItem* control, const QString& text, bool isForFinger)
    {
        m_IsForFinger = isForFinger;
        Set(control, text);
    }
    Q_INVOKABLE void Withdraw(QQuickItem* control)
    {
        if (control == m_Control)
            Set(nullptr, {});
    }
    QQuickItem* Control() const { return m_Control; }

Q_SIGNALS:
    void Changed();

private:
    void Set(QQuickItem* control, const QString& text)
    {
        m_Control = control;
        m_Text = text;
        Q_EMIT Changed();
    }

    QPointer<QQuickItem> m_Control;
    QString m_Text;
    bool m_IsForFinger = false;
};
