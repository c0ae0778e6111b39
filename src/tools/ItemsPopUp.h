#pragma once

#include "board/ObjectModel.h"
#include "engine/Vectors.h"
#include "ui/PopUpController.h"

#include <QColor>
#include <QImage>
#include <QStringList>

#include <optional>

/// The palette of balls and training items. A press on an entry puts the item on the board at once. A tap leaves it in
/// the middle of the field; as soon as the pointer moves, the palette makes way and the press goes on as the item's
/// drag.
class ItemsPopUp : public PopUp
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the pop-up manager")
    Q_PROPERTY(QStringList items READ Items CONSTANT)
    Q_PROPERTY(QColor ground READ Ground NOTIFY ShownChanged)

public:
    static QStringList Items();                               ///< the kinds that the current sport has use for
    Q_INVOKABLE static QImage PictureOf(const QString& kind); ///< as it will stand on the field
    static QColor Ground(); ///< colour of the field; transparent when it has none of its own

    // ---- From the look; places in units of the interface
    Q_INVOKABLE void ItemPressed(const QString& kind, QPointF place);
    Q_INVOKABLE void ItemMoved(QPointF place);
    Q_INVOKABLE void ItemReleased(QPointF place);
    Q_INVOKABLE void ItemClicked(const QString& kind); ///< leads to the choice of a picture for one's own

private:
    std::optional<QPointF> startPosition; ///< of the press that holds an item
};

namespace PopUpController {
void OpenItemsPopUp(PopUpCallback callback);
} // namespace PopUpController
