#pragma once

#include "ui/Overlay.h"

#include <QRectF>

/// A small window beside the control that opened it. Its look gets it as `popUp`.
class PopUp : public Overlay
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the pop-up manager")
    Q_PROPERTY(QRectF opener MEMBER m_Opener NOTIFY Changed)
    Q_PROPERTY(int dialogsBelow MEMBER dialogsBelow NOTIFY ShownChanged)

public:
    int dialogsBelow = 0;        ///< that were open when it opened
    bool editsSelection = false; ///< of the board: it closes with the toolbar that opened it

    /// What the pop-up points at, in interface units: an element of the interface by its name …
    void PointAt(const QString& objectName);
    Q_INVOKABLE virtual void FollowOpener(); ///< it may stand elsewhere now
    /// … or any place. An empty rectangle: nothing.
    void PointAt(QRectF place);
    virtual void OnClosed() {}

private:
    QString m_OpenerName; ///< none for a place
    QRectF m_Opener;
};
