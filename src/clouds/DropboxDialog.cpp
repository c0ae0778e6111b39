#include "clouds/DropboxDialog.h"

#include "engine/Text.h"
#include "shell/localisation/QuendaManager.h"

#include <QLocale>

#include <algorithm>

namespace {

/// Which of the two lists has it; none shows what is the same on both sides.
bool IsIn(const DropboxItem& item, bool download)
{
    using PlannedAction = DropboxItem::DROPBOX_ACTION;
    return download ? item.action == PlannedAction::DOWNLOAD
                    : item.action == PlannedAction::UPLOAD || item.action == PlannedAction::DELETE;
}

/// When it was changed, and when the version that it replaces.
QString TimesOf(const DropboxItem& item)
{
    const auto text = [](const QDateTime& time) { // set apart, or Arabic words would pull it to pieces
        return QChar(0x2068) + QLocale().toString(time.toLocalTime(), QLocale::ShortFormat) + QChar(0x2069);
    };
    QStringList times;
    if (item.localModificationTime.isValid())
        times.append(text(item.localModificationTime));
    if (item.replacedTime.isValid())
        times.append(QuendaManager::GetOwnText(QStringLiteral("replacesVersionOf")).arg(text(item.replacedTime)));
    return times.join(QStringLiteral("  ·  "));
}

std::vector<TickList::Row> RowsOf(const std::vector<DropboxItem>& items, bool download)
{
    std::vector<TickList::Row> rows;
    for (const DropboxItem& item : items)
        if (IsIn(item, download))
            rows.push_back({item.displayPath, {}, item.performAction, {}, TimesOf(item)});
    return rows;
}

} // namespace

void DropboxDialog::StartDialog(std::vector<DropboxItem> items, bool dropbox, SyncAllDialogFinishedCallbackOld callback)
{
    title = dropbox ? QStringLiteral("Dropbox") : QStringLiteral("Google Drive");
    dropboxItems = std::move(items);
    std::ranges::stable_sort(dropboxItems, [](const DropboxItem& a, const DropboxItem& b) {
        return Text::CompareCollated(a.displayPath, b.displayPath) < 0;
    });
    finishCallbackOld = std::move(callback);
    downloadItems->Set(RowsOf(dropboxItems, true));
    uploadItems->Set(RowsOf(dropboxItems, false));
    Q_EMIT Changed();
}

void DropboxDialog::EndDialog(bool canceled)
{
    for (const bool download : {true, false}) {
        const std::vector<int> ticked = (download ? downloadItems : uploadItems)->Ticked();
        int row = 0;
        for (DropboxItem& item : dropboxItems)
            if (IsIn(item, download))
                item.performAction = std::ranges::binary_search(ticked, row++);
    }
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
