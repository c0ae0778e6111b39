#include "repository/ui/ProjectActions.h"

#include "board/OpenProject.h"
#include "engine/Picture.h"
#include "engine/Preferences.h"
#include "engine/TaskResult.h"
#include "files/AndroidImportManager.h"
#include "files/ArrivingProjects.h"
#include "files/BoardImportManager.h"
#include "project/OpenFile.h"
#include "project/ProjectTasks.h"
#include "project/Takeover.h"
#include "publishing/Publishing.h"
#include "repository/RepositoryUtils.h"
#include "repository/ui/LumoraProjectsDialog.h"
#include "repository/ui/RepositoryItemAdvancedInfo.h"
#include "repository/ui/RepositoryPostInputDialog.h"
#include "repository/ui/RepositoryShareDialog.h"
#include "shell/GoogleAnalyticsHelper.h"
#include "shell/ProgramRun.h"
#include "shell/localisation/QuendaExtensionMethods.h"
#include "shell/localisation/QuendaManager.h"
#include "ui/Activity.h"
#include "ui/UIUtils.h"
#include "ui/Waiting.h"
#include "ui/dialogs/ConfirmationDialog.h"

#include <QFileInfo>

using Answer = ConfirmationDialog::DialogResult;
using SyncResult = SYNC_OPERATION_RESULT;
using Texts = QuendaText::Repositories;

namespace {

const QString REP_ALSO_DELETE_LOCAL = QStringLiteral("REP_ALSO_DELETE_LOCAL");

IProjectSource* SourceOf(const ProjectActions& its)
{
    return dynamic_cast<IProjectSource*>(its.provider.get());
}

ISyncProvider* ServerOf(const ProjectActions& its)
{
    return dynamic_cast<ISyncProvider*>(its.provider.get());
}

/// With a list that may be old, it is not known what the repository has: a project could go there twice.
bool IsOffline()
{
    const auto* browser = DialogController::Get<LumoraProjectsDialog>();
    return browser->IsShown() && browser->IsOffline();
}

// ---- What people are asked and told

TaskOf<bool> Agrees(QString question)
{
    while (DialogController::OpenQuestion()) // the window was closed meanwhile, say
        co_await Wait::NextFrame();
    std::optional<bool> answer;
    DialogController::Ask(question, [&answer](bool isYes) { answer = isYes; });
    while (!answer)
        co_await Wait::NextFrame();
    co_return *answer;
}

/// The coach sees there what has become of a project.
bool IsInBrowser()
{
    return DialogController::Get<LumoraProjectsDialog>()->IsShown();
}

/// It may have been saved a moment ago, at the question about unsaved changes. The list has to know, whatever becomes
/// of the rest.
void SeeOpenProject(const ProjectActions& its)
{
    for (const std::shared_ptr<SyncEntry>& entry : its.provider->GetSyncManager().GetAllSyncEntries())
        if (entry->localCopy && Takeover::IsOpenProject(entry->localCopy->fullLocalPath) &&
            RepositoryUtils::HasChangedHere(*its.provider, *entry))
            ProjectActions::Changed(entry);
}

/// Without an error it was a success, which may go without saying.
void Say(const ProjectActions& its, const QString& error, bool isSignedOut, const QString& success,
         const QString& event)
{
    ProjectActions::Changed(its.entry);
    if (error.isEmpty()) {
        GoogleAnalyticsHelper::LogEvent(event, QStringLiteral("provider"), its.provider->GetName());
        return success.isEmpty() ? void() : DialogController::Say(success);
    }
    if (isSignedOut)
        return LumoraProjectsDialog::HandleRestUserLoggedOut(its.provider);
    DialogController::Say(error);
}

void Say(const ProjectActions& its, SyncResult result, const QString& success = {}, const QString& event = {})
{
    Say(its, its.entry->FailureText(result), result == SyncResult::UNAUTHORIZED_ERROR, success, event);
}

/// What others get is the open project as it was last saved.
void SaveFirst(const ProjectActions& its, std::function<void()> next)
{
    const auto goOn = [its, next = std::move(next)] {
        SeeOpenProject(its);
        next();
    };
    if (its.entry->localCopy && Takeover::IsOpenProject(its.entry->localCopy->fullLocalPath))
        Takeover::AskAndThen(goOn);
    else
        goOn();
}

// ---- What takes its time. Each of these keeps what it works on.

/// Runs to its end under the busy sign, which tells how far it is and can end it: then there is no result.
TaskOf<std::optional<SyncResult>> Transfer(QString label,
                                           std::function<TaskOf<SyncResult>(ISyncProvider::Progress)> start)
{
    std::optional<SyncResult> result;
    bool isCancelled = false;
    TaskHandle transfer;
    const Activity activity(label, [&] {
        isCancelled = true;
        transfer.End();
    });
    const ISyncProvider::Progress progress = [&activity](float share) {
        activity.ShowProgress(int(100.0f * share), 100);
    };
    transfer = ProgramRun::Instance->StartTask(Into(result, start(progress)));
    while (transfer.IsRunning())
        co_await Wait::NextFrame();
    co_return isCancelled ? std::nullopt : std::optional(result.value_or(SyncResult::NETWORK_ERROR));
}

/// Before a version takes the place of one that the other side has never had.
TaskOf<bool> MayReplace(const ProjectActions& its, bool isHere)
{
    const SyncEntry& entry = *its.entry;
    if (its.project->post) // of which the copies here are never saved
        co_return true;
    const SyncOffer offer = entry.Offer();
    const QFileInfo file(isHere ? RepositoryUtils::GetLocalPathForProjectDownload(*its.provider, entry) : QString());
    const bool isOtherHere = entry.isNamesake && file.isFile();
    if (isHere ? !offer.isUnseenHere && !isOtherHere : !offer.isUnseenThere || !entry.remoteCopy)
        co_return true;
    const auto text = &QuendaExtensionMethods::TimeText;
    const char* key = !isHere ? "replaceThere" : entry.IsTeam() ? "replaceSquadHere" : "replaceHere";
    const QString here = text(entry.localCopy ? entry.localCopy->modifiedDate : file.lastModified());
    const QString there = text(entry.remoteCopy ? entry.remoteCopy->modifiedDate : QDateTime());
    QString question = QuendaManager::GetOwnText(QString::fromLatin1(key)).arg(its.Card().Name(), here, there);
    if (offer.reason == SyncOffer::Reason::FOREIGN)
        question.prepend(QuendaManager::GetOwnText(QStringLiteral("syncForeignHere")) + QStringLiteral(".\n"));
    co_return co_await Agrees(question);
}

/// Someone has deleted it there. Only one's own can be sent anew.
TaskOf<bool> WantsToSendAnew(const ProjectActions& its)
{
    ProjectActions::Changed(its.entry);
    if (its.entry->isMine && its.entry->localCopy && ServerOf(its) && its.IsWritable())
        co_return co_await Agrees(QuendaManager::GetOwnText(QStringLiteral("sendAnew")).arg(its.Card().Name()));
    Say(its, SyncResult::REMOTE_NOT_FOUND);
    co_return false;
}

/// Another device may have sent something since the list was made, or deleted it: looks first.
TaskOf<bool> MayReplaceThere(const ProjectActions& its, std::shared_ptr<ArrivingProjects> run)
{
    const bool wasThere = its.entry->remoteCopy.has_value();
    const std::optional<SyncResult> result = co_await WaitFor(ServerOf(its)->RefreshSyncEntry(its.entry, run));
    if (result == SyncResult::SUCCESS && !its.entry->remoteCopy && (wasThere || !its.entry->isMine))
        co_return co_await WantsToSendAnew(its);
    if (result == SyncResult::SUCCESS) {
        ProjectActions::Changed(its.entry);
        co_return co_await MayReplace(its, false);
    }
    if (result) // else it was cancelled
        Say(its, *result);
    co_return false;
}

/// Before Cancel came.
Task SeeWhatWasDone(ProjectActions its)
{
    co_await WaitFor(ServerOf(its)->RefreshSyncEntry(its.entry, nullptr));
    ProjectActions::Changed(its.entry);
}

Task Send(ProjectActions its)
{
    const auto run = std::make_shared<ArrivingProjects>();
    if (!co_await MayReplaceThere(its, run))
        co_return;
    const bool isNew = !its.entry->remoteCopy;
    const auto start = [&](ISyncProvider::Progress progress) {
        return ServerOf(its)->UploadProject(its.entry, progress, run);
    };
    std::optional<SyncResult> result = co_await Transfer(Texts::UPLOADING_LABEL(), start);
    if (result == SyncResult::NOT_AGREED && run->otherSport) {
        const QString sport = QuendaManager::SportText(*run->otherSport);
        if (!co_await Agrees(QuendaManager::GetOwnText(QStringLiteral("replaceSquadOfSport")).arg(sport)))
            co_return;
        run->replacesTeams = true;
        result = co_await Transfer(Texts::UPLOADING_LABEL(), start);
    }
    if (!result)
        co_return;
    if (result == SyncResult::SUCCESS) {
        its.Card().FollowEntry();
        if (isNew)
            DialogController::Get<LumoraProjectsDialog>()->ProjectAdded();
    }
    const QString sent = its.entry->IsTeam() ? Texts::TEAM_UPLOAD_SUCCESS() : Texts::SUCCESS_UPLOAD();
    Say(its, *result, IsInBrowser() ? QString() : sent, QStringLiteral("RepositoryUploadedProject"));
}

QString QuestionAboutTeams(const ArrivingProjects& arriving)
{
    const QString names = arriving.takenTeamNames.join(QStringLiteral(", "));
    if (!arriving.otherSport)
        return QuendaManager::GetOwnText(QStringLiteral("replaceTeams")).arg(names);
    const QString sport = QuendaManager::SportText(*arriving.otherSport);
    return names.isEmpty() ? QuendaManager::GetOwnText(QStringLiteral("takeTeamsOfSport")).arg(sport)
                           : QuendaManager::GetOwnText(QStringLiteral("replaceTeamsOfSport")).arg(sport, names);
}

Task Fetch(ProjectActions its)
{
    const auto arriving = std::make_shared<ArrivingProjects>();
    const auto start = [&](ISyncProvider::Progress progress) {
        return SourceOf(its)->DownloadProject(its.entry, progress, arriving);
    };
    std::optional<SyncResult> result;
    do { // once more for each time that another window has saved the project while this one fetched it
        RepositoryUtils::HasChangedHere(*its.provider, *its.entry);
        if (!co_await MayReplace(its, true))
            co_return;
        result = co_await Transfer(Texts::DOWNLOADING_LABEL(), start);
    } while (result == SyncResult::NOT_AGREED && !its.entry->IsTeam());
    if (result == SyncResult::NOT_AGREED) {
        arriving->replacesTeams = co_await Agrees(QuestionAboutTeams(*arriving));
        result = co_await Transfer(Texts::DOWNLOADING_LABEL(), start);
    }
    if (result == SyncResult::NOT_AGREED) // all stay
        co_return;
    if (result == SyncResult::REMOTE_NOT_FOUND) {
        if (co_await WantsToSendAnew(its))
            co_await Send(its);
        co_return;
    }
    if (result == SyncResult::SUCCESS && its.entry->IsTeam() && its.project->post)
        co_return; // the library asks about it now
    const QString replaced = arriving->TellReplaced();
    QStringList news{its.entry->IsTeam() ? Texts::TEAM_DOWNLOAD_SUCCESS() : Texts::SUCCESS_DOWNLOAD(), replaced};
    news.removeAll(QString());
    if (replaced.isEmpty() && IsInBrowser())
        news.clear();
    if (result)
        Say(its, *result, news.join(QLatin1Char('\n')), QStringLiteral("RepositoryDownloadedProject"));
    co_await arriving->Finish();
}

Task Remove(ProjectActions its, bool alsoHere)
{
    const auto arriving = std::make_shared<ArrivingProjects>();
    const SyncEntry& entry = *its.entry;
    std::optional<SyncResult> result = SyncResult::NOT_AGREED;
    // Whoever deletes a version that this device has never had may not know of it, nor of what another window saves.
    const SyncOffer offer = entry.Offer();
    const bool wasHere = entry.localCopy || offer.reason == SyncOffer::Reason::CHANGED_THERE_DELETED_HERE;
    bool isSeen = !wasHere || !entry.remoteCopy || !offer.isUnseenThere;
    std::optional<SyncEntry::FileEntry> here = entry.localCopy;
    while (result == SyncResult::NOT_AGREED) {
        const bool isSeenHere = !here || !entry.localCopy || here->modifiedDate == entry.localCopy->modifiedDate;
        const std::optional<SyncEntry::FileEntry>& changed = isSeenHere ? entry.remoteCopy : entry.localCopy;
        if (!(isSeen && isSeenHere) && changed) {
            const QString date = QuendaExtensionMethods::TimeText(changed->modifiedDate);
            const char* question = isSeenHere ? "deleteUnseen" : "deleteSavedMeanwhile";
            if (!co_await Agrees(QuendaManager::GetOwnText(QString::fromLatin1(question)).arg(its.Card().Name(), date)))
                co_return ProjectActions::Changed(its.entry);
        }
        here = entry.localCopy;
        isSeen = false;
        result = co_await WaitFor(ServerOf(its)->DeleteProject(its.entry, arriving, alsoHere));
    }
    if (!result) {
        co_await SeeWhatWasDone(its);
        co_return;
    }
    // That a squad is gone, the browser shows.
    Say(its, *result, its.entry->IsTeam() ? QString() : Texts::FILE_DELETED(),
        QStringLiteral("RepositoryDeletedProject"));
    co_await arriving->Finish();
}

void TakePublished(const ProjectActions& its, const PublishReturn& result, const QString& title)
{
    if (result.result == PUBLISH_RESULT::SUCCESS) {
        its.entry->publishingId = result.publishingReturnId;
        if (its.entry->localCopy) // it may have been deleted meanwhile
            its.entry->publishingFileInfo.emplace().CopyFromOtherEntry(*its.entry->localCopy);
        std::optional<PublishingDefinition>& publishing = its.project->publishing;
        if (!publishing)
            publishing.emplace();
        publishing->title = title;
        if (!result.publishingReturnUrl.isEmpty())
            publishing->publishing_url = result.publishingReturnUrl;
        publishing->publishing_id = result.publishingReturnId;
        if (result.thumbTexture)
            ThumbDownloadManager::Keep(*its.provider, *its.project, result.thumbTexture->ToImage());
    }
    const QString reason = ErrorExtensionMethods::ToFriendlyString(result.result);
    Say(its, reason.isEmpty() ? reason : Texts::OPERATION_FAILED() + QLatin1Char('\n') + reason,
        result.result == PUBLISH_RESULT::UNAUTHORIZED_ERROR, Texts::SUCESS_PUBLISHED(),
        QStringLiteral("RepositoryPublishedProject"));
}

/// Cancelled, or without an answer at the end: the server may have had all by then.
Task SeeIfPublished(ProjectActions its, std::optional<PublishReturn> result, QString title)
{
    const std::optional<SyncEntry::FileEntry> before = its.entry->publishingFileInfo;
    const qint64 id = its.entry->publishingId;
    co_await SeeWhatWasDone(its);
    const std::optional<SyncEntry::FileEntry>& now = its.entry->publishingFileInfo;
    const bool isPublished = now && (its.entry->publishingId != id || !before || !now->IsEqual(*before));
    if (!result && isPublished)
        DialogController::Say(QuendaManager::GetOwnText(QStringLiteral("publishedBeforeCancel")));
    if (!result)
        co_return;
    if (isPublished) {
        result->result = PUBLISH_RESULT::SUCCESS;
        result->publishingReturnId = its.entry->publishingId;
    }
    TakePublished(its, *result, title);
}

Task PublishBoards(ProjectActions its, Post post)
{
    const auto run = std::make_shared<ArrivingProjects>();
    if (!co_await MayReplaceThere(its, run))
        co_return;
    const bool isNew = !its.entry->remoteCopy;
    if (!its.entry->localCopy) // it has been deleted since the list was made
        co_return Say(its, SyncResult::FAILED_TO_READ_LOCAL);
    // The pages show what is open here: that project, and no older version than the one that goes with them.
    const QString path = its.entry->localCopy->fullLocalPath;
    const auto isOnShow = [&path] {
        return Takeover::IsOpenProject(path) && OpenFile::StampOf(path) == OpenFile::stamp;
    };
    if (!isOnShow()) {
        if (Takeover::IsOpenProject(path) && Takeover::IsEdited()) // which opening it anew would drop
            co_return DialogController::Say(
                QuendaManager::GetOwnText(QStringLiteral("savedElsewhere")).arg(its.Card().Name()));
        ProjectTasks::OpenBoardFile(path, false, -1, {}, {});
        while (ProjectTasks::IsProjectBusy())
            co_await Wait::NextFrame();
        if (!isOnShow()) // which has been told
            co_return;
    }
    const auto* browser = DialogController::Get<LumoraProjectsDialog>();
    const auto show = [isInBrowser = browser->IsShown()](bool isShown) {
        DialogStack* dialogs = DialogStack::Instance();
        dialogs->SetShown(DialogController::Get<RepositoryItemAdvancedInfo>(), isShown);
        if (isInBrowser)
            dialogs->SetShown(DialogController::Get<LumoraProjectsDialog>(), isShown);
    };
    show(false); // one sees the boards meanwhile
    const auto finished = [its, show, isNew, title = post.title](const std::optional<PublishReturn>& result) {
        show(true);
        its.Card().FollowEntry(); // the project may be there even where its boards are not
        if (isNew && its.entry->remoteCopy)
            DialogController::Get<LumoraProjectsDialog>()->ProjectAdded();
        const bool isAnswered = result && (result->result != PUBLISH_RESULT::NETWORK_ERROR ||
                                           result->step != PublishReturn::PUBLISH_STEP::COMMIT);
        if (isAnswered)
            TakePublished(its, *result, title);
        else
            ProgramRun::Instance->StartTask(SeeIfPublished(its, result, title));
    };
    Publishing::PublishOnServer(std::dynamic_pointer_cast<RepositoryInstance>(its.provider), its.entry, std::move(post),
                                finished);
}

} // namespace

// ---- What is possible

ProjectCard ProjectActions::Card() const
{
    ProjectCard card;
    card.project = project;
    card.entry = entry;
    return card;
}

bool ProjectActions::IsWritable() const
{
    return provider && !provider->IsReadOnlyUser() && ProjectDefinitionUtils::HasWritePermission(*project);
}

int ProjectActions::Possible() const
{
    return entry && !IsOffline() ? entry->GetPossibleActions().all : 0;
}

bool ProjectActions::CanShare() const
{
    auto* sharing = dynamic_cast<IShareProvider*>(provider.get());
    return sharing && !IsOffline() && entry && entry->remoteCopy && !entry->remoteCopy->invalidData &&
           ProjectDefinitionUtils::HasSharePermission(*project) &&
           sharing->GetSupportShareActions() != IShareProvider::NONE;
}

bool ProjectActions::CanDelete() const
{
    return project && project->is_mine && !IsOffline();
}

bool ProjectActions::CanPublish() const
{
    if (!provider || !provider->SupportsPublishing() || !CanOpen() || !IsWritable() || IsOffline())
        return false;
    const bool isChanged = OpenProject::m_CurrentFileEdited && Takeover::IsOpenProject(entry->localCopy->fullLocalPath);
    return isChanged || (Possible() & SyncEntry::PUBLISH);
}

// ---- What can be done

void ProjectActions::Open() const
{
    if (!CanOpen())
        return;
    const QString path = entry->localCopy->fullLocalPath;
    const std::optional<PostDefinition> post = project->post;
    bool isNumber = false;
    const int number = project->project_id.toInt(&isNumber);
    DialogController::Close<RepositoryItemAdvancedInfo>();
    DialogController::Close<LumoraProjectsDialog>();
    // Asks about unsaved changes first.
    if (post)
        AndroidImportManager::AndroidProjectImported(path, isNumber ? number : -1, post->lumoBundle);
    else
        AndroidImportManager::AndroidProjectImported(path);
}

void ProjectActions::ImportBoards() const
{
    if (CanOpen())
        ProjectTasks::StartProjectTask(BoardImportManager::ImportProjectAndShowDialog(entry->localCopy->fullLocalPath));
}

void ProjectActions::ShowWebPage() const
{
    UIUtils::ShowWebPage(Card().WebPage());
}

void ProjectActions::Share() const
{
    SaveFirst(*this, [its = *this] {
        // It may belong to other categories then.
        DialogController::OpenRepositoryShareDialog(its.provider, its.project, [its] { Changed(its.entry); });
    });
}

void ProjectActions::Delete() const
{
    if (!ServerOf(*this))
        return;
    const QString name = Card().Name();
    const QString fromHere = QuendaManager::GetOwnText(QStringLiteral("deleteQuestion")).arg(name);
    const QString fromThere =
        QuendaManager::GetOwnText(QStringLiteral("deleteFromQuestion")).arg(name, provider->GetName());
    const auto remove = [its = *this](bool alsoHere) { ProgramRun::Instance->StartTask(Remove(its, alsoHere)); };
    const bool isForeignHere = entry->remoteCopy && entry->Offer().reason == SyncOffer::Reason::FOREIGN;
    if (!entry->localCopy || isForeignHere) // which stays
        return DialogController::Ask(fromThere, [remove](bool isYes) {
            if (isYes)
                remove(false);
        });
    const bool isOnlyHere = !entry->remoteCopy;
    const auto answered = [remove, isOnlyHere](Answer::Value answer, bool alsoHere) {
        if (!isOnlyHere)
            Preferences::SetInt(REP_ALSO_DELETE_LOCAL, alsoHere);
        if (answer == Answer::yes)
            remove(alsoHere);
    };
    DialogController::OpenConfirmationDialogWithCheckbox(
        ConfirmationDialog::yesNo, isOnlyHere ? fromHere : fromThere, Texts::DELETE_FILE_ALSO_LOCAL(),
        isOnlyHere || Preferences::Int(REP_ALSO_DELETE_LOCAL, 0) == 1, answered);
    if (isOnlyHere) // there is nothing else to delete
        DialogController::Get<ConfirmationDialog>()->checkboxToggle->HoldActive();
}

void ProjectActions::Upload() const
{
    if (ServerOf(*this) && entry->localCopy)
        SaveFirst(*this, [its = *this] { ProgramRun::Instance->StartTask(Send(its)); });
}

void ProjectActions::Download() const
{
    if (SourceOf(*this))
        ProgramRun::Instance->StartTask(Fetch(*this));
}

void ProjectActions::Publish() const
{
    if (!CanPublish())
        return;
    const auto ask = [its = *this] {
        SeeOpenProject(its);
        using Dialog = RepositoryPostInputDialog;
        const Dialog::RepositoryPostInputDialogCallback answered =
            [its](Dialog::DialogResult result, const QString& title, const QString& date, const QString& dateFormat,
                  Post::POST_TYPE type, bool) {
                if (result == Dialog::DialogResult::ok)
                    ProgramRun::Instance->StartTask(PublishBoards(its, {title, date, dateFormat, type}));
            };
        DialogController::OpenRepositoryPostInputDialog(ProjectDefinitionUtils::GetSuggestedPostTitle(*its.project), {},
                                                        answered, true, false);
    };
    const bool isOpen = Takeover::IsOpenProject(entry->localCopy->fullLocalPath);
    Takeover::AskAndThen(ask, isOpen ? QuendaManager::GetOwnText(QStringLiteral("saveToPublish")).arg(Card().Name())
                                     : QString());
}
