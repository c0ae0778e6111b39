#pragma once

#include "engine/SceneObject.h"

#include <QObject>
#include <QRectF>
#include <QtQml/qqmlregistration.h>

/// A small window beside the control that opened it. Its look is the QML file of the same name, which gets it as
/// `popUp`. One scene object each, below the pop-up manager, made when it is first opened and kept. Only the manager
/// shows and hides it.
class PopUp : public QObject, public Component
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the pop-up manager")
    Q_PROPERTY(bool isShown READ IsShown NOTIFY ShownChanged)
    Q_PROPERTY(int level MEMBER level NOTIFY ShownChanged)
    Q_PROPERTY(QRectF opener MEMBER m_Opener NOTIFY Changed)

public:
    int level = 0; ///< on the stack; the look stands that high

    bool IsShown() const { return Object()->IsActiveInScene(); }
    /// What the pop-up points at, in interface units: an element of the interface by its name …
    void PointAt(const QString& objectName);
    Q_INVOKABLE void FollowOpener(); ///< it may stand elsewhere now
    /// … or any place. An empty rectangle: nothing.
    void PointAt(QRectF place);

Q_SIGNALS:
    void Changed(); ///< what the look shows
    void ShownChanged();

private:
    QString m_OpenerName; ///< none for a place
    QRectF m_Opener;
};
