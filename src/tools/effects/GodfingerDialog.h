/*
 * Declares the highlight editor, which fills in the steps specific to it: choosing a player,
 * making a new row and writing the rows to a board.
 */
#pragma once

#include "tools/effects/EffectDialog.h"

// A forward declaration suffices, as only references to it appear here.
class Godfingers;

/// The players of the board who are highlighted.
class GodfingerDialog : public EffectDialog
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the dialog manager")

public:
    void StartDialog(const Godfingers& godfingers);

protected:
    void ChooseTargets(const Targets& before, std::function<void(Targets)> chosen) override;
    EffectRows::Row NewRow(Targets targets) override;
    bool Apply(BoardView& board) override;
    QString EventName() const override { return QStringLiteral("GodFingerDialog"); }
};

namespace DialogController {
inline void OpenGodfingerDialog(const Godfingers& godfingers)
{
    Open<GodfingerDialog>(godfingers);
}
} // namespace DialogController
