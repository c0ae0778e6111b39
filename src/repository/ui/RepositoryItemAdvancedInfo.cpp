/*
 * Builds the rows of the panel about one project and keeps them up to date. Opening it stores the
 * project and, for some providers or when a remote setting asks for it, starts a task that asks
 * the server again. When that task ends it raises ProjectActions::Changed, to which the panel
 * itself is subscribed, so its own refresh reaches it the same way as changes made elsewhere. Rows
 * are not stored: Facts makes them anew on each read.
 */
#include "repository/ui/RepositoryItemAdvancedInfo.h"

#include "shell/RemoteSettingsWrapper.h"
#include "shell/localisation/QuendaExtensionMethods.h"
#include "shell/localisation/QuendaManager.h"
#include "ui/Waiting.h"

#include <QLocale>

using Texts = QuendaText::Repositories;

RepositoryItemAdvancedInfo::RepositoryItemAdvancedInfo()
    : m_Changes(ProjectActions::Changed.Subscribe([this](const std::shared_ptr<SyncEntry>& entry) {
          // Entries are compared by pointer. Once the shown one has neither a local nor a remote
          // copy, there is nothing left to tell and the panel closes.
          if (entry == m_Project.entry && !entry->localCopy && !entry->remoteCopy)
              CancelButtonClicked();
          Q_EMIT Changed();
      }))
{
}

void RepositoryItemAdvancedInfo::StartDialog(ProjectActions project)
{
    m_Project = std::move(project);
    Q_EMIT Changed();
    // Projects of one's own skip the refresh even if the provider needs it for shared ones; the
    // setting forces it for every project.
    if ((m_Project.provider->NeedsSharedProjectToBeRefresh() && !m_Project.project->is_mine) ||
        RemoteSettingsWrapper::GetBool(QStringLiteral("REP_REFRESH_SYNC_DIALOG"), false))
        StartTask(LookAgain());
}

void RepositoryItemAdvancedInfo::CancelButtonClicked()
{
    DialogController::Close<RepositoryItemAdvancedInfo>();
}

/// The list may be old. Some drives tell what one may do with another's project only when asked about that one, too.
Task RepositoryItemAdvancedInfo::LookAgain()
{
    // A copy, since the panel may be given another project while this task waits; the answer must
    // be announced for the one that was asked about.
    const ProjectActions asked = m_Project;
    auto* server = dynamic_cast<ISyncProvider*>(asked.provider.get());
    if (!server)
        co_return;
    // The lambda captures by reference, which holds because this coroutine keeps it and its
    // captures alive until the wait ends.
    const auto look = [&]() -> Task {
        if (!ProjectDefinitionUtils::HasPermissionDefinition(*asked.project))
            co_await dynamic_cast<IShareProvider&>(*asked.provider).RefreshProjectShareInfo(asked.project);
        co_await server->RefreshSyncEntry(asked.entry, {});
    };
    co_await WaitFor(look());
    // Raised whatever came of the wait, as its result is not looked at.
    ProjectActions::Changed(asked.entry);
}

QVariantList RepositoryItemAdvancedInfo::Facts() const
{
    QVariantList facts;
    const SyncEntry* entry = m_Project.entry.get();
    // Before StartDialog there is no entry, yet the property can be read already.
    if (!entry)
        return facts;
    const auto add = [&facts](const QString& name, const QString& text) {
        if (!text.isEmpty())
            facts.append(QVariantMap{{QStringLiteral("name"), name}, {QStringLiteral("text"), text}});
    };
    const auto describe = [](const std::optional<SyncEntry::FileEntry>& copy) {
        // A dash and not an empty text, because add would drop the whole row.
        if (!copy)
            return QStringLiteral("-");
        if (copy->invalidData)
            return QuendaText::RepSyncStatuses::ERROR();
        const QString date = QuendaExtensionMethods::TimeText(copy->modifiedDate);
        return copy->size == 0 ? date : date + QStringLiteral("  ·  ") + QLocale().formattedDataSize(copy->size);
    };
    // A post gets two rows, author and day, and none about copies or sync status.
    if (m_Project.project->post) {
        add(QuendaManager::GetOwnText(QStringLiteral("author")), m_Project.Card().Author());
        add(QuendaText::DATE_LABEL(),
            QLocale().toString(entry->GetNewestDateTime().toLocalTime().date(), QLocale::ShortFormat));
        return facts;
    }
    // Ends with a space so that it can stand before a status; for a writable project it is empty
    // and leaves the status as it is.
    const QString rights =
        m_Project.IsWritable() ? QString() : QStringLiteral("(%1) ").arg(QuendaText::RepSyncStatuses::READ_ONLY());
    add(Texts::ADVANCED_STATUS(), rights + SyncEntry::ToFriendlyString(entry->GetSyncStatus()));
    if (!entry->IsTeam())
        add(Texts::ADVANCED_REL_PATH(), entry->fullRelativePath);
    add(Texts::ADVANCED_LOCAL_DATE(), describe(entry->localCopy));
    add(Texts::ADVANCED_REMOTE_DATE(), describe(entry->remoteCopy));
    if (m_Project.provider->SupportsPublishing() && !entry->IsTeam()) {
        add(Texts::ADVANCED_PUBLISHING_STATUS(), rights + SyncEntry::ToFriendlyString(entry->GetPublishingStatus()));
        if (entry->publishingFileInfo)
            add(Texts::ADVANCED_PUBLISHING_PROJECT_DATE(), describe(entry->publishingFileInfo));
    }
    return facts;
}
