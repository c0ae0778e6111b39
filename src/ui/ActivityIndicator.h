#pragma once

#include "engine/SceneObject.h"

#include <QObject>
#include <QtQml/qqmlregistration.h>

#include <functional>

/// The busy sign over the board. BoardManager::ShowActivity() counts who wants it; nobody else shows or hides it.
class ActivityIndicator : public QObject, public Component
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the root of the interface")
    Q_PROPERTY(bool isShowing MEMBER isShowing NOTIFY Changed)
    Q_PROPERTY(bool largeMode MEMBER m_LargeMode NOTIFY Changed)
    Q_PROPERTY(QString text MEMBER text NOTIFY Changed)
    Q_PROPERTY(bool canCancel READ CanCancel NOTIFY Changed)

public:
    /// Showing again changes nothing, not even the label.
    static void Show(bool show, const QString& label = {}, bool ignore3DGestures = false, bool largeMode = false);
    static void UpdateText(const QString& label);
    /// Until the sign goes, it has a button for that; Escape does the same.
    static void OfferCancel(std::function<void()> cancel);
    Q_INVOKABLE static bool Cancel(); ///< false when that is not on offer
    static bool IsShown() { return Instance()->isShowing; }
    static QString Text() { return Instance()->text; }

Q_SIGNALS:
    void Changed();

private:
    static ActivityIndicator* Instance();
    bool CanCancel() const { return m_Cancel != nullptr; }

    bool isShowing = false;
    bool m_LargeMode = false;
    QString text;
    std::function<void()> m_Cancel;
};
