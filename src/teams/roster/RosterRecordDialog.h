#pragma once

#include "teams/roster/RosterConfigDialog.h"
#include "ui/widgets/ScrollSnap.h"

/// The records of the players in the roster editor, one page each. It edits the editor's own rows: from here one goes
/// back there, and only there all of it is kept or dropped.
class RosterRecordDialog : public DefaultDialogController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the dialog manager")
    Q_PROPERTY(RosterConfigDialog* roster READ Roster CONSTANT)
    Q_PROPERTY(ScrollSnap* pages MEMBER scrollSnap CONSTANT)
    Q_PROPERTY(QStringList skinTones READ SkinTones NOTIFY Changed)
    Q_PROPERTY(QStringList models READ Models NOTIFY Changed) ///< of 3D players; the first is the team's

public:
    void StartDialog(int page);
    void OkButtonClicked() override { SwitchToRegularModeButtonClicked(); }
    void CancelButtonClicked() override { SwitchToRegularModeButtonClicked(); }
    bool HasOwnChanges() const override { return Roster()->HasOwnChanges(); }
    void SwitchToRegularModeButtonClicked(); ///< back to the list

    // ---- What the buttons do with the pages, and with the player on show
    Q_INVOKABLE void AddItem();
    Q_INVOKABLE void DeleteCurrentItem();
    Q_INVOKABLE void OnPhotoButtonClicked();
    Q_INVOKABLE void ExportRecordDocumentButtonClicked(bool all); ///< or him alone

private:
    static RosterConfigDialog* Roster() { return DialogController::Get<RosterConfigDialog>(); }
    QStringList SkinTones() const { return PlayerModel::SKIN_STRINGS(); }
    QStringList Models() const;

    ScrollSnap* const scrollSnap = new ScrollSnap(this);
};

namespace DialogController {

/// From the roster editor, which is hidden meanwhile.
inline void OpenRecordDialog(int page)
{
    OpenNested<RosterRecordDialog>(Get<RosterConfigDialog>(), page);
}
inline void CloseRecordDialog()
{
    CloseNested<RosterRecordDialog>(Get<RosterConfigDialog>());
}

} // namespace DialogController
