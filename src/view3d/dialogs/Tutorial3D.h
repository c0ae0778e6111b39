#pragma once

#include "ui/DialogController.h"

#include <QColor>
#include <QImage>
#include <QVariant>

/// Shows what fingers do in the 3D view, on the coach's own field with one of his players.
class Tutorial3D : public DefaultDialogController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the dialog manager")
    Q_PROPERTY(bool isAnimated MEMBER m_IsAnimated NOTIFY Changed) ///< players are followed, not posed
    Q_PROPERTY(QImage field MEMBER m_Field NOTIFY Changed)
    Q_PROPERTY(QColor ground READ Ground NOTIFY Changed) ///< beside the field
    Q_PROPERTY(QColor teamColor MEMBER m_TeamColor NOTIFY Changed)
    Q_PROPERTY(int largestYaw MEMBER LARGEST_YAW CONSTANT)
    Q_PROPERTY(QVariantList figures MEMBER m_Figures NOTIFY FigureDrawn) ///< from the smallest yaw to the largest
    Q_PROPERTY(QImage posed MEMBER m_Posed NOTIFY FigureDrawn)

public:
    void StartDialog();
    void OkButtonClicked() override;
    void CancelButtonClicked() override { OkButtonClicked(); }

Q_SIGNALS:
    void FigureDrawn();

protected:
    void OnDisabled() override;

private:
    inline static const int LARGEST_YAW = 32;
    QColor Ground() const { return m_Field.isNull() ? QColor() : m_Field.pixelColor(0, 0); }
    Task DrawFigures();

    bool m_IsAnimated = false;
    QImage m_Field;
    QColor m_TeamColor;
    QVariantList m_Figures;
    QImage m_Posed;
};

namespace DialogController {
inline void OpenTutorial3DDialog()
{
    Open<Tutorial3D>();
}
inline void CloseTutorial3DDialog()
{
    Close<Tutorial3D>();
}
} // namespace DialogController
