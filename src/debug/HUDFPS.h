#pragma once

#include "engine/Component.h"

#include <QColor>
#include <QObject>
#include <QRectF>
#include <QtQml/qqmlregistration.h>

/// Shows how many frames a second the program makes in a small window over everything else. For those who develop it:
/// works wherever it stands in the scene, while it is switched on.
class HUDFPS : public QObject, public Component
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the scene")
    Q_PROPERTY(bool shown READ IsActiveAndEnabled NOTIFY Changed)
    Q_PROPERTY(QString text READ Text NOTIFY Changed)
    Q_PROPERTY(QColor color READ ShownColor NOTIFY Changed)
    Q_PROPERTY(QRectF startRect MEMBER startRect NOTIFY Changed)
    Q_PROPERTY(bool allowDrag MEMBER allowDrag NOTIFY Changed)

public:
    QRectF startRect{10, 10, 75, 50}; ///< follows the window when it is dragged
    bool updateColor = true;          ///< the text says by its colour, too, how fast it is
    bool allowDrag = true;
    int nbDecimal = 1; ///< 0 to 10

    Q_INVOKABLE void MoveTo(qreal x, qreal y) { startRect.moveTo(x, y); }
    QString Text() const { return sFPS + QStringLiteral(" FPS"); }
    QColor ShownColor() const { return updateColor ? color : QColor(Qt::white); }

Q_SIGNALS:
    void Changed();

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void Show(float framesPerSecond);

    Subscription m_Meter;
    QColor color = Qt::white;
    QString sFPS;
};
