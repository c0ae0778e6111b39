#include "repository/ui/RepositoryItemAdvancedInfo.h"

#include "engine/Picture.h"
#include "engine/Preferences.h"
#include "files/AndroidImportManager.h"
#include "files/ArrivingProjects.h"
#include "files/BoardImportManager.h"
#include "project/BoardManager.h"
#include "project/Takeover.h"
#include "repository/RepositoryInstance.h"
#include "repository/ui/LumoraProjectsDialog.h"
#include "repository/ui/RepositoryPostInputDialog.h"
#include "repository/ui/RepositoryShareDialog.h"
#include "shell/GoogleAnalyticsHelper.h"
#include "shell/ProgramRun.h"
#include "shell/localisation/QuendaManager.h"
#include "ui/Activity.h"
#include "ui/UIUtils.h"
#include "ui/dialogs/ConfirmationDialog.h"

#include <QLocale>

using Answer = ConfirmationDialog::DialogResult;
using Status = SyncEntry::SYNC_STATUS;
using SyncResult = SYNC_OPERATION_RESULT;
using Texts = QuendaText::Repositories;

namespace {

const QString REP_ALSO_DELETE_LOCAL = QStringLiteral("REP_ALSO_DELETE_LOCAL");

IProjectSource* SourceOf(const RepositoryManager::Provider& provider)
{
    return dynamic_cast<IProjectSource*>(provider.get());
}

ISyncProvider* ServerOf(const RepositoryManager::Provider& provider)
{
    return dynamic_cast<ISyncProvider*>(provider.get());
}

/// Runs to its end under the busy sign, which tells how far it is and can end it. False when it did.
Task Transfer(QString label, std::function<Task(ISyncProvider::Progress)> start, bool* isFinished)
{
    TaskHandle transfer;
    *isFinished = true;
    const Activity activity(label, [&transfer, isFinished] {
        *isFinished = false;
        transfer.End();
    });
    const ISyncProvider::Progress progress = [&activity](float share) {
        activity.ShowProgress(int(100.0f * share), 100);
    };
    transfer = ProgramRun::Instance->StartTask(start(progress));
    while (transfer.IsRunning())
        co_await Wait::NextFrame();
}

/// With a list that may be old, it is not known what the repository has: a project could go there twice.
bool IsOffline()
{
    const auto* browser = DialogController::Get<LumoraProjectsDialog>();
    return browser->IsShown() && browser->IsOffline();
}

/// Of two equally long ones, the dates tell which is newer.
bool IsNewerHere(const SyncEntry& entry)
{
    return entry.localCopy && entry.remoteCopy && entry.GetSyncStatus() != Status::SYNCED &&
           entry.localCopy->modifiedDate > entry.remoteCopy->modifiedDate;
}

bool IsNewerThere(const SyncEntry& entry)
{
    return entry.localCopy && entry.remoteCopy && entry.GetSyncStatus() != Status::SYNCED &&
           entry.localCopy->modifiedDate < entry.remoteCopy->modifiedDate;
}

/// Goes on once the user agrees.
Task Ask(QString question, bool* agrees)
{
    bool isAnswered = false;
    *agrees = false;
    while (DialogController::Get<ConfirmationDialog>()->IsShown()) // the window was closed meanwhile, say
        co_await Wait::NextFrame();
    DialogController::Ask(question, [&](bool isYes) {
        isAnswered = true;
        *agrees = isYes;
    });
    while (!isAnswered)
        co_await Wait::NextFrame();
}

} // namespace

void RepositoryItemAdvancedInfo::SetItem(Provider aProvider, std::shared_ptr<SyncEntry> entry,
                                         std::shared_ptr<ProjectDefinition> project)
{
    provider = std::move(aProvider);
    syncEntry = std::move(entry);
    projectDefinition = std::move(project);
    Q_EMIT Changed();
}

void RepositoryItemAdvancedInfo::StartDialog(Provider aProvider, std::shared_ptr<SyncEntry> entry,
                                             std::shared_ptr<ProjectDefinition> project)
{
    SetItem(std::move(aProvider), std::move(entry), std::move(project));
    if (provider->NeedsSharedProjectToBeRefresh() &&
        !ProjectDefinitionUtils::HasPermissionDefinition(*projectDefinition))
        StartTask(RefreshPermissions());
}

/// Some drives tell what one may do with another's project only when asked about that one.
Task RepositoryItemAdvancedInfo::RefreshPermissions()
{
    {
        const Activity activity(QuendaText::Activities::WAIT());
        co_await dynamic_cast<IShareProvider&>(*provider).RefreshProjectShareInfo(projectDefinition, {});
    }
    ShowChange();
}

int RepositoryItemAdvancedInfo::Actions() const
{
    return syncEntry && !IsOffline() ? syncEntry->GetPossibleActions().all : 0;
}

bool RepositoryItemAdvancedInfo::CanDelete() const
{
    return projectDefinition && projectDefinition->is_mine && !IsOffline();
}

void RepositoryItemAdvancedInfo::CancelButtonClicked()
{
    DialogController::Close<RepositoryItemAdvancedInfo>();
}

bool RepositoryItemAdvancedInfo::IsWritable() const
{
    return provider && !provider->IsReadOnlyUser() && ProjectDefinitionUtils::HasWritePermission(*projectDefinition);
}

// ---- What is known

ProjectCard RepositoryItemAdvancedInfo::Card() const
{
    ProjectCard card;
    card.project = projectDefinition;
    card.entry = syncEntry;
    return card;
}

QVariantList RepositoryItemAdvancedInfo::Facts() const
{
    QVariantList facts;
    if (!syncEntry)
        return facts;
    const auto add = [&facts](const QString& name, const QString& text) {
        if (!text.isEmpty())
            facts.append(QVariantMap{{QStringLiteral("name"), name}, {QStringLiteral("text"), text}});
    };
    const auto describe = [](const std::optional<SyncEntry::FileEntry>& copy) {
        if (!copy)
            return QStringLiteral("-");
        if (copy->invalidData)
            return QuendaText::RepSyncStatuses::ERROR();
        const QString date = QLocale().toString(copy->modifiedDate.toLocalTime(), QLocale::ShortFormat);
        return copy->size == 0 ? date : date + QStringLiteral("  ·  ") + QLocale().formattedDataSize(copy->size);
    };
    if (projectDefinition->post) {
        add(QuendaManager::GetOwnText(QStringLiteral("author")), Card().Author());
        add(QuendaText::DATE_LABEL(),
            QLocale().toString(syncEntry->GetNewestDateTime().toLocalTime().date(), QLocale::ShortFormat));
        return facts;
    }
    const QString rights =
        IsWritable() ? QString() : QStringLiteral("(%1) ").arg(QuendaText::RepSyncStatuses::READ_ONLY());
    add(Texts::ADVANCED_STATUS(), rights + SyncEntry::ToFriendlyString(syncEntry->GetSyncStatus()));
    if (!syncEntry->IsTeam())
        add(Texts::ADVANCED_REL_PATH(), syncEntry->fullRelativePath);
    add(Texts::ADVANCED_LOCAL_DATE(), describe(syncEntry->localCopy));
    add(Texts::ADVANCED_REMOTE_DATE(), describe(syncEntry->remoteCopy));
    if (provider->SupportsPublishing() && !syncEntry->IsTeam()) {
        add(Texts::ADVANCED_PUBLISHING_STATUS(),
            rights + SyncEntry::ToFriendlyString(syncEntry->GetPublishingStatus()));
        if (syncEntry->publishingFileInfo)
            add(Texts::ADVANCED_PUBLISHING_PROJECT_DATE(), describe(syncEntry->publishingFileInfo));
    }
    return facts;
}

// ---- What can be done

void RepositoryItemAdvancedInfo::OnOpenClicked()
{
    if (!CanOpen())
        return;
    const QString path = syncEntry->localCopy->fullLocalPath;
    const std::optional<PostDefinition> post = projectDefinition->post;
    bool isNumber = false;
    const int number = projectDefinition->project_id.toInt(&isNumber);
    CancelButtonClicked();
    DialogController::Close<LumoraProjectsDialog>();
    // Asks about unsaved changes first.
    if (post)
        AndroidImportManager::AndroidProjectImported(path, isNumber ? number : -1, post->lumoBundle);
    else
        AndroidImportManager::AndroidProjectImported(path);
}

void RepositoryItemAdvancedInfo::OnLinkClicked()
{
    UIUtils::ShowWebPage(Card().WebPage());
}

void RepositoryItemAdvancedInfo::OnImportClicked()
{
    if (CanOpen())
        BoardManager::StartProjectTask(
            BoardImportManager::ImportProjectAndShowDialog(syncEntry->localCopy->fullLocalPath));
}

void RepositoryItemAdvancedInfo::ShowChange()
{
    if (auto* browser = DialogController::Get<LumoraProjectsDialog>(); browser->IsShown())
        browser->EntryChanged(syncEntry);
    Q_EMIT Changed();
}

void RepositoryItemAdvancedInfo::Finished(SyncResult result, const QString& success, const QString& event)
{
    Say(ErrorExtensionMethods::ToFriendlyString(result), result == SyncResult::UNAUTHORIZED_ERROR, success, event);
}

void RepositoryItemAdvancedInfo::Say(const QString& error, bool isSignedOut, const QString& success,
                                     const QString& event)
{
    ShowChange();
    if (error.isEmpty()) {
        GoogleAnalyticsHelper::LogEvent(event, QStringLiteral("provider"), provider->GetName());
        return DialogController::Say(success);
    }
    const Provider server = provider;
    DialogController::OpenConfirmationDialog(ConfirmationDialog::ok, error, [server, isSignedOut](Answer::Value) {
        if (isSignedOut)
            LumoraProjectsDialog::HandleRestUserLoggedOut(server);
    });
}

void RepositoryItemAdvancedInfo::OnUploadProjectClicked()
{
    if (!ServerOf(provider) || !syncEntry->localCopy)
        return;
    const auto start = [this] { ProgramRun::Instance->StartTask(Upload()); };
    if (Takeover::IsOpenProject(syncEntry->localCopy->fullLocalPath))
        Takeover::AskAndThen(start); // what is sent is the project as it was last saved
    else
        start();
}

Task RepositoryItemAdvancedInfo::MayReplaceRemoteCopy(bool* isAgreed)
{
    const std::shared_ptr<SyncEntry> entry = syncEntry;
    *isAgreed = true;
    if (!entry->remoteCopy)
        co_return;
    const SyncEntry::FileEntry listed = *entry->remoteCopy;
    SyncResult result = SyncResult::UNKNOWN_ERROR;
    {
        const Activity activity(QuendaText::Activities::WAIT());
        const ISyncProvider::Finished refreshed = [&result](SyncResult answer) { result = answer; };
        co_await ServerOf(provider)->RefreshSyncEntry(entry, refreshed);
    }
    if (result != SyncResult::SUCCESS) {
        *isAgreed = false;
        Finished(result, {}, {});
    } else if (entry->GetSyncStatus() != Status::SYNCED &&
               (IsNewerThere(*entry) || (entry->remoteCopy && !entry->remoteCopy->IsEqual(listed))))
        co_await Ask(Texts::OVERWRITE_REMOTE_ALERT(), isAgreed);
}

Task RepositoryItemAdvancedInfo::Upload()
{
    ISyncProvider* server = ServerOf(provider);
    const std::shared_ptr<SyncEntry> entry = syncEntry;
    const bool isNew = !entry->remoteCopy;
    bool isAgreed = false;
    co_await MayReplaceRemoteCopy(&isAgreed);
    if (!isAgreed)
        co_return;
    SyncResult result = SyncResult::NETWORK_ERROR;
    const ISyncProvider::UploadFinished sent = [&](SyncResult answer, const std::optional<std::vector<int>>&) {
        result = answer;
    };
    const auto start = [&](ISyncProvider::Progress progress) { return server->UploadProject(entry, progress, sent); };
    bool isFinished = false;
    co_await Transfer(Texts::UPLOADING_LABEL(), start, &isFinished);
    if (!isFinished)
        co_return;
    if (result == SyncResult::SUCCESS) {
        Card().FollowEntry();
        if (isNew)
            DialogController::Get<LumoraProjectsDialog>()->ProjectAdded();
    }
    Finished(result, entry->IsTeam() ? Texts::TEAM_UPLOAD_SUCCESS() : Texts::SUCCESS_UPLOAD(),
             QStringLiteral("RepositoryUploadedProject"));
}

bool RepositoryItemAdvancedInfo::CanPublish() const
{
    if (!provider || !provider->SupportsPublishing() || !CanOpen() || !IsWritable() || IsOffline())
        return false;
    const bool isChanged =
        BoardManager::m_CurrentFileEdited && Takeover::IsOpenProject(syncEntry->localCopy->fullLocalPath);
    return isChanged || (Actions() & SyncEntry::PUBLISH);
}

void RepositoryItemAdvancedInfo::OnPublishClicked()
{
    if (!CanPublish())
        return;
    const auto ask = [this] {
        using Dialog = RepositoryPostInputDialog;
        const Dialog::RepositoryPostInputDialogCallback answered =
            [this](Dialog::DialogResult result, const QString& title, const QString& date, const QString& dateFormat,
                   Post::POST_TYPE type, bool) {
                if (result == Dialog::DialogResult::ok)
                    ProgramRun::Instance->StartTask(Publish({title, date, dateFormat, type}));
            };
        DialogController::OpenRepositoryPostInputDialog(
            ProjectDefinitionUtils::GetSuggestedPostTitle(*projectDefinition), {}, answered, true, false);
    };
    Takeover::AskAndThen(ask);
}

Task RepositoryItemAdvancedInfo::Publish(Post post)
{
    const bool isNew = !syncEntry->remoteCopy;
    bool isAgreed = false;
    co_await MayReplaceRemoteCopy(&isAgreed);
    if (!isAgreed)
        co_return;
    if (!syncEntry->localCopy) { // it has been deleted since the list was made
        Finished(SyncResult::FAILED_TO_READ_LOCAL, {}, {});
        co_return;
    }
    const QString path = syncEntry->localCopy->fullLocalPath;
    if (!Takeover::IsOpenProject(path)) {
        BoardManager::OpenBoardFile(path, false, -1, {}, {});
        while (BoardManager::IsProjectBusy())
            co_await Wait::NextFrame();
        if (!Takeover::IsOpenProject(path)) // which has been told
            co_return;
    }
    const auto* browser = DialogController::Get<LumoraProjectsDialog>();
    const bool isInBrowser = browser->IsShown();
    const auto show = [isInBrowser](bool isShown) {
        DialogStack* dialogs = DialogStack::Instance();
        dialogs->SetShown(DialogController::Get<RepositoryItemAdvancedInfo>(), isShown);
        if (isInBrowser)
            dialogs->SetShown(DialogController::Get<LumoraProjectsDialog>(), isShown);
    };
    show(false); // one sees the boards meanwhile
    const auto finished = [this, show, isNew, title = post.title](const std::optional<PublishReturn>& result) {
        show(true);
        Card().FollowEntry(); // the project may be there even where its boards are not
        if (isNew && syncEntry->remoteCopy)
            DialogController::Get<LumoraProjectsDialog>()->ProjectAdded();
        if (result)
            TakePublished(*result, title);
        else
            ShowChange();
    };
    Publishing::PublishOnServer(std::dynamic_pointer_cast<RepositoryInstance>(provider), syncEntry, std::move(post),
                                finished);
}

void RepositoryItemAdvancedInfo::TakePublished(const PublishReturn& result, const QString& title)
{
    if (result.result == PUBLISH_RESULT::SUCCESS) {
        syncEntry->publishingId = result.publishingReturnId;
        syncEntry->publishingFileInfo.emplace().CopyFromOtherEntry(*syncEntry->localCopy);
        std::optional<PublishingDefinition>& publishing = projectDefinition->publishing;
        if (!publishing)
            publishing.emplace();
        publishing->title = title;
        publishing->publishing_url = result.publishingReturnUrl;
        publishing->publishing_id = result.publishingReturnId;
        if (result.thumbTexture)
            ThumbDownloadManager::Keep(*provider, *projectDefinition, result.thumbTexture->ToImage());
    }
    const QString reason = ErrorExtensionMethods::ToFriendlyString(result.result);
    Say(reason.isEmpty() ? reason : Texts::OPERATION_FAILED() + QLatin1Char('\n') + reason,
        result.result == PUBLISH_RESULT::UNAUTHORIZED_ERROR, Texts::SUCESS_PUBLISHED(),
        QStringLiteral("RepositoryPublishedProject"));
}

void RepositoryItemAdvancedInfo::OnDownloadProjectClicked()
{
    if (SourceOf(provider))
        ProgramRun::Instance->StartTask(Download());
}

Task RepositoryItemAdvancedInfo::Download()
{
    IProjectSource* server = SourceOf(provider);
    const std::shared_ptr<SyncEntry> entry = syncEntry;
    bool isAgreed = true;
    if (IsNewerHere(*entry))
        co_await Ask(Texts::OVERWRITE_NEWER_ALERT(), &isAgreed);
    if (!isAgreed)
        co_return;
    SyncResult result = SyncResult::NETWORK_ERROR;
    const auto arriving = std::make_shared<ArrivingProjects>();
    const ISyncProvider::Finished arrived = [&result](SyncResult answer) { result = answer; };
    const auto start = [&](ISyncProvider::Progress progress) {
        return server->DownloadProject(entry, progress, arriving, arrived);
    };
    bool isFinished = false;
    co_await Transfer(Texts::DOWNLOADING_LABEL(), start, &isFinished);
    if (isFinished && result == SyncResult::SUCCESS && entry->IsTeam() && projectDefinition->post)
        co_return; // the library asks about it now
    if (isFinished)
        Finished(result, entry->IsTeam() ? Texts::TEAM_DOWNLOAD_SUCCESS() : Texts::SUCCESS_DOWNLOAD(),
                 QStringLiteral("RepositoryDownloadedProject"));
    co_await arriving->Finish();
}

bool RepositoryItemAdvancedInfo::CanShare() const
{
    auto* sharing = dynamic_cast<IShareProvider*>(provider.get());
    return sharing && !IsOffline() && syncEntry && syncEntry->remoteCopy && !syncEntry->remoteCopy->invalidData &&
           ProjectDefinitionUtils::HasSharePermission(*projectDefinition) &&
           sharing->GetSupportShareActions() != IShareProvider::NONE;
}

void RepositoryItemAdvancedInfo::OnShareClicked()
{
    DialogController::OpenRepositoryShareDialog(provider, projectDefinition, [this] {
        if (auto* browser = DialogController::Get<LumoraProjectsDialog>(); browser->IsShown())
            browser->EntryChanged(syncEntry); // it may belong to other categories now
    });
}

void RepositoryItemAdvancedInfo::OnDeleteClicked()
{
    if (!ServerOf(provider))
        return;
    DialogController::OpenConfirmationDialogWithCheckbox(
        ConfirmationDialog::yesNo, Texts::DELETE_CONFIRMATION(), Texts::DELETE_FILE_ALSO_LOCAL(),
        Preferences::Int(REP_ALSO_DELETE_LOCAL, 0) == 1, [this](Answer::Value answer, bool alsoHere) {
            Preferences::SetInt(REP_ALSO_DELETE_LOCAL, alsoHere);
            if (answer == Answer::yes)
                ProgramRun::Instance->StartTask(Delete(alsoHere));
        });
}

Task RepositoryItemAdvancedInfo::Delete(bool alsoHere)
{
    const std::shared_ptr<SyncEntry> entry = syncEntry;
    const auto arriving = std::make_shared<ArrivingProjects>();
    SyncResult result = SyncResult::NETWORK_ERROR;
    {
        const Activity activity(QuendaText::Activities::WAIT());
        const ISyncProvider::Finished deleted = [&result](SyncResult answer) { result = answer; };
        co_await ServerOf(provider)->DeleteProject(entry, arriving, deleted, alsoHere);
    }
    if (!entry->localCopy && !entry->remoteCopy)
        CancelButtonClicked();
    Finished(result, Texts::FILE_DELETED(), QStringLiteral("RepositoryDeletedProject"));
    co_await arriving->Finish();
}
