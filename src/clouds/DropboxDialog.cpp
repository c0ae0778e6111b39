#include "clouds/DropboxDialog.h"

#include "engine/Preferences.h"
#include "engine/Text.h"
#include "shell/localisation/QuendaExtensionMethods.h"
#include "shell/localisation/QuendaManager.h"

#include <algorithm>

namespace {

const QString SYNC_ALL_INCLUDE_TEAMS = QStringLiteral("SYNC_ALL_INCLUDE_TEAMS");

/// What people have to know of it before they decide; nothing where all is as usual.
QString WarningOf(const DropboxItem& item)
{
    using Reason = SyncOffer::Reason;
    const auto text = [](const char* key) { return QuendaManager::GetOwnText(QString::fromLatin1(key)); };
    switch (item.reason) {
    case Reason::IN_STEP:
    case Reason::NEW:
    case Reason::NEWER:
    case Reason::CHANGED:
        return {};
    case Reason::NOT_KEPT:
        return text("syncNotKept");
    case Reason::FROM_THE_FUTURE:
        return text("syncFromTheFuture");
    case Reason::OLDER:
        return text("syncOlder");
    case Reason::CHANGED_ON_BOTH:
        return text("syncChangedOnBoth");
    case Reason::DELETED_HERE:
        return text("syncDeletedHere");
    case Reason::CHANGED_THERE_DELETED_HERE:
        return text("syncChangedThereDeletedHere");
    case Reason::DELETED_THERE:
        return text("syncDeletedThere");
    case Reason::FOREIGN:
        return text(item.action == DropboxItem::DROPBOX_ACTION::DOWNLOAD ? "syncForeignHere" : "syncForeign");
    case Reason::NAMESAKE:
        return text("syncNamesake");
    case Reason::SAME_NAME:
        return text("syncSameName");
    case Reason::LEFT_THERE:
        return text("syncLeftThere");
    }
    return {};
}

/// Why it is not ticked, when it was changed, and when the version that it replaces.
QString DetailOf(const DropboxItem& item)
{
    const auto text = &QuendaExtensionMethods::TimeText;
    QStringList times;
    if (item.localModificationTime.isValid())
        times.append(text(item.localModificationTime));
    if (item.replacedTime.isValid())
        times.append(QuendaManager::GetOwnText(QStringLiteral("replacesVersionOf")).arg(text(item.replacedTime)));
    QStringList lines{WarningOf(item), times.join(QStringLiteral("  ·  "))};
    lines.removeAll(QString());
    return lines.join(QLatin1Char('\n'));
}

} // namespace

/// Which of the two lists has it; none shows what is the same on both sides.
bool DropboxDialog::IsIn(const DropboxItem& item, bool download) const
{
    if (item.isTeam && !includeTeamsToggle->IsActive())
        return false;
    return item.action == (download ? DropboxItem::DROPBOX_ACTION::DOWNLOAD : DropboxItem::DROPBOX_ACTION::UPLOAD);
}

bool DropboxDialog::HasTeams() const
{
    return std::ranges::any_of(dropboxItems, &DropboxItem::isTeam);
}

void DropboxDialog::StartDialog(std::vector<DropboxItem> items, const QString& name,
                                SyncAllDialogFinishedCallbackOld callback)
{
    title = name;
    dropboxItems = std::move(items);
    std::ranges::stable_sort(dropboxItems, [](const DropboxItem& a, const DropboxItem& b) {
        return a.isTeam != b.isTeam ? a.isTeam : Text::CompareCollated(a.displayPath, b.displayPath) < 0;
    });
    finishCallbackOld = std::move(callback);
    includeTeamsToggle->SetToggleActive(Preferences::Int(SYNC_ALL_INCLUDE_TEAMS, 1) == 1);
    includeTeamsToggle->SetClickCallback([this](bool isOn) {
        // The ticks of the others stay; those lists still hold what is hidden now, or lack what is not.
        includeTeamsToggle->SetToggleActive(!isOn);
        TakeTicks();
        includeTeamsToggle->SetToggleActive(isOn);
        Preferences::SetInt(SYNC_ALL_INCLUDE_TEAMS, isOn);
        FillLists();
    });
    FillLists();
    Q_EMIT Changed();
}

void DropboxDialog::FillLists()
{
    for (const bool download : {true, false}) {
        std::vector<TickList::Row> rows;
        for (const DropboxItem& item : dropboxItems)
            if (IsIn(item, download))
                rows.push_back({item.displayPath, {}, item.performAction, {}, DetailOf(item), item.isForAll});
        (download ? downloadItems : uploadItems)->Set(std::move(rows));
    }
}

void DropboxDialog::TakeTicks()
{
    for (const bool download : {true, false}) {
        const std::vector<int> ticked = (download ? downloadItems : uploadItems)->Ticked();
        int row = 0;
        for (DropboxItem& item : dropboxItems)
            if (IsIn(item, download))
                item.performAction = std::ranges::binary_search(ticked, row++);
    }
}

void DropboxDialog::EndDialog(bool canceled)
{
    TakeTicks();
    for (DropboxItem& item : dropboxItems)
        item.performAction &= !item.isTeam || includeTeamsToggle->IsActive();
    const SyncAllDialogFinishedCallbackOld callback = std::exchange(finishCallbackOld, {});
    DialogController::Close<DropboxDialog>();
    if (callback)
        callback(canceled, std::exchange(dropboxItems, {}));
}

Json DropboxDialog::State()
{
    const auto* dialog = DialogController::Get<DropboxDialog>();
    if (!dialog->IsShown())
        return {};
    const auto rows = [](const TickList& list) {
        Json shown = Json::array();
        const std::vector<int> ticked = list.Ticked();
        for (int row = 0; row < list.Count(); ++row)
            shown.push_back(Json::array({list.index(row).data(list.roleNames().key("label")).toString().toStdString(),
                                         std::ranges::binary_search(ticked, row)}));
        return shown;
    };
    return {{"download", rows(*dialog->downloadItems)}, {"upload", rows(*dialog->uploadItems)}};
}
