#pragma once

#include "engine/Component.h"

#include <QObject>
#include <QtQml/qqmlregistration.h>

/// Messages over the window, each on a line of its own, for those who work on the program.
class ScreenDebugLog : public QObject, public Component
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the scene")
    Q_PROPERTY(QString text MEMBER text NOTIFY Changed)

public:
    static ScreenDebugLog* instance();   ///< the first one that is shown, or none
    static void Log(const QString& log); ///< is lost where there is none

Q_SIGNALS:
    void Changed();

private:
    QString text;
};
