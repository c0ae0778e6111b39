#pragma once

#include "clouds/DropboxItem.h"
#include "engine/Json.h"
#include "ui/DialogController.h"
#include "ui/widgets/CustomToggle.h"
#include "ui/widgets/TickList.h"

#include <functional>
#include <vector>

/// The plan of a sync, for the user to choose from: what would come from the drive, and what would go there.
class DropboxDialog : public DefaultDialogController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the dialog manager")
    Q_PROPERTY(QString title MEMBER title NOTIFY Changed)
    Q_PROPERTY(bool hasTeams READ HasTeams NOTIFY Changed) ///< which may be left out
    Q_PROPERTY(CustomToggle* includeTeamsToggle MEMBER includeTeamsToggle CONSTANT)
    Q_PROPERTY(TickList* downloadItems MEMBER downloadItems CONSTANT)
    Q_PROPERTY(TickList* uploadItems MEMBER uploadItems CONSTANT)

public:
    /// The plan comes back with what the user ticked.
    using SyncAllDialogFinishedCallbackOld = std::function<void(bool canceled, std::vector<DropboxItem> items)>;

    CustomToggle* const includeTeamsToggle = new CustomToggle(this);
    TickList* const downloadItems = new TickList(this);
    TickList* const uploadItems = new TickList(this);

    void StartDialog(std::vector<DropboxItem> items, const QString& name, SyncAllDialogFinishedCallbackOld callback);
    void OkButtonClicked() override { EndDialog(false); }
    void CancelButtonClicked() override { EndDialog(true); }

    static Json State(); ///< for scripts; null while it is closed

private:
    void EndDialog(bool canceled);
    void FillLists();
    void TakeTicks(); ///< from the lists into the plan
    bool HasTeams() const;
    bool IsIn(const DropboxItem& item, bool download) const;

    QString title;
    std::vector<DropboxItem> dropboxItems; ///< by the text that is shown
    SyncAllDialogFinishedCallbackOld finishCallbackOld;
};

namespace DialogController {
inline void OpenSyncAllDialog(std::vector<DropboxItem> items, bool dropbox,
                              DropboxDialog::SyncAllDialogFinishedCallbackOld callback)
{
    Open<DropboxDialog>(std::move(items), dropbox ? QStringLiteral("Dropbox") : QStringLiteral("Google Drive"),
                        std::move(callback));
}
} // namespace DialogController
