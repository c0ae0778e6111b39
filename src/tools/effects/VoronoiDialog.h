#pragma once

#include "tools/effects/EffectDialog.h"
#include "ui/widgets/CustomToggle.h"

#include <QColor>

class Connectors;

/// Whether the board shows who controls which part of the field, and the groups of players whose zones have a colour.
class VoronoiDialog : public EffectDialog
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the dialog manager")
    Q_PROPERTY(CustomToggle* activeToggle MEMBER activeToggle CONSTANT)
    Q_PROPERTY(QColor lineColor READ LineColor NOTIFY Changed)

public:
    CustomToggle* const activeToggle = new CustomToggle(this);

    void StartDialog(bool active, Color color, const Connectors& groups);
    bool HasOwnChanges() const override;
    Q_INVOKABLE void OnColorClicked();

    QColor LineColor() const { return m_LineColor.ToQt(); }

protected:
    void ChooseTargets(const Targets& before, std::function<void(Targets)> chosen) override;
    EffectRows::Row NewRow(Targets targets) override;
    bool Apply(BoardView& board) override;
    QString EventName() const override { return QStringLiteral("VoronoiDialog"); }

private:
    Color m_LineColor;
};

namespace DialogController {
void OpenVoronoiDialog(const Connectors& groups);
} // namespace DialogController
