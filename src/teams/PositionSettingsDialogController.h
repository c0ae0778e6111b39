#pragma once

#include "ui/DialogController.h"

#include <QStringList>

/// Names the current sport's positions as the coach calls them, in a few letters for the tokens. Each language has its
/// own.
class PositionSettingsDialogController : public DefaultDialogController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the dialog manager")
    Q_PROPERTY(QStringList playerPositions MEMBER playerPositions NOTIFY Changed)
    Q_PROPERTY(QStringList playerPositionsAbbreviations MEMBER playerPositionsAbbreviations NOTIFY Changed)

public:
    void StartDialog();
    Q_INVOKABLE void Write(int position, const QString& abbreviation)
    {
        playerPositionsAbbreviations[position] = abbreviation;
    }
    Q_INVOKABLE void Reset(); ///< to the program's own; like all else here, not before OK
    void OkButtonClicked() override;
    void CancelButtonClicked() override { DialogController::Close<PositionSettingsDialogController>(); }
    void EscapePressed() override { DialogController::Leave(*this); }
    bool HasOwnChanges() const override { return playerPositionsAbbreviations != playerPositionsAbbreviationsInitial; }

private:
    bool ApplyModifications(); ///< whether there were any

    QStringList playerPositions;
    QStringList playerPositionsAbbreviations;
    QStringList playerPositionsAbbreviationsInitial;
};

namespace DialogController {

inline void OpenPositionsSettingsDialog()
{
    Open<PositionSettingsDialogController>();
}
inline void ClosePositionsSettingsDialog()
{
    Close<PositionSettingsDialogController>();
}

} // namespace DialogController
