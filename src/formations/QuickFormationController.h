#pragma once

#include "ui/PopUpController.h"

#include <QImage>
#include <QVariantList>

/// Puts a whole team into one of the sport's formations, which are shown on the whole field.
class QuickFormationController : public PopUp
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the pop-up manager")
    Q_PROPERTY(QStringList formations READ Formations CONSTANT)
    Q_PROPERTY(QVariantList pictures MEMBER pictures NOTIFY Changed) ///< one for each

public:
    void OpenPopUp(bool isHomeTeam);
    Q_INVOKABLE void FormationClicked(int index);

    static QStringList Formations();

private:
    bool isHomeTeam = true;
    QVariantList pictures;
};

namespace PopUpController {
void OpenQuickFormationPopUp(bool isHomeTeam, PopUpCallback callback);
} // namespace PopUpController
