#pragma once

#include "board/Connectors.h"
#include "tools/effects/EffectDialog.h"

/// The lines that join players of the board, each through any number of them.
class ConnectorsDialog : public EffectDialog
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the dialog manager")

public:
    void StartDialog(const Connectors& connectors) { Show(RowsOf(connectors)); }

    // ---- Groups of players are kept in the same form
    static std::vector<EffectRows::Row> RowsOf(const Connectors& connectors);
    /// Puts the rows in the place of what was there; false when they are the same.
    static bool Replace(Connectors& connectors, const std::vector<EffectRows::Row>& rows);

protected:
    void ChooseTargets(const Targets& before, std::function<void(Targets)> chosen) override;
    EffectRows::Row NewRow(Targets targets) override;
    bool Apply(BoardView& board) override;
    QString EventName() const override { return QStringLiteral("ConnectorsDialog"); }
};

namespace DialogController {
inline void OpenConnectorsDialog(const Connectors& connectors)
{
    Open<ConnectorsDialog>(connectors);
}
} // namespace DialogController
