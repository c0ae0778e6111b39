// Publishing on a repository server.

#include "board/AnimatedBoardView.h"
#include "board/OpenProject.h"
#include "engine/UtcText.h"
#include "publishing/Publishing.h"
#include "publishing/PublishingRun.h"
#include "repository/RepositoryInstance.h"
#include "shell/LogUtils.h"
#include "shell/ProgramRun.h"
#include "shell/RemoteSettingsWrapper.h"
#include "shell/localisation/QuendaText.h"

#include <QFileInfo>

namespace {

using Result = PUBLISH_RESULT;
using Step = PublishReturn::PUBLISH_STEP;
using StepTexts = QuendaText::Repositories;

/// While the files of one board are on their way, those of the next are being made.
class ServerPublishing
{
public:
    using Entry = std::shared_ptr<SyncEntry>;

    ServerPublishing(PublishingRun& run, RepositoryInstance& server, Entry entry, PublishReturn& outcome)
        : m_Run(run), m_Server(server), m_Entry(std::move(entry)), m_Outcome(outcome)
    {
    }
    ~ServerPublishing() { m_Sending.End(); }
    ServerPublishing(const ServerPublishing&) = delete;

    Task Publish(Post post);

private:
    struct File
    {
        QString path;
        QString type; ///< as the server calls it
        QString label;
    };
    struct Page
    {
        PublishingPageDefinition data;
        std::vector<File> files;
        bool isAnimated = false;
    };
    /// The outcome tells why.
    class Failure : public std::exception
    {
    };

    Task UploadProject();
    Task Begin(Post post);
    Task AddBoards(PublishingRun::Boards animated, PublishingRun::Boards still);
    TaskOf<Page> MakePage(std::shared_ptr<BoardView> board, QString name);
    Task SendPage(Page page);
    Task LastPageIsSent();
    Task Attach(File file, QString pageSession); ///< without a page to all of it
    Task Commit();

    /// Before each exchange with the server. One that ends without an answer has failed.
    void Enter(Step step)
    {
        m_Outcome.step = step;
        m_Outcome.result = Result::UNKNOWN_ERROR;
    }
    void RequireSuccess() const
    {
        if (m_Outcome.result != Result::SUCCESS)
            throw Failure();
    }
    std::function<void(float)> ShowsProgress(const QString& label)
    {
        return [this, label](float progress) {
            if (m_IsWaiting)
                m_Run.ShowLabel(label, progress);
        };
    }

    PublishingRun& m_Run;
    RepositoryInstance& m_Server;
    const Entry m_Entry;
    PublishReturn& m_Outcome;
    QString m_Session;
    File m_Thumbnail; ///< of the first page
    TaskHandle m_Sending;
    bool m_IsWaiting = true; ///< for the server, with nothing else to do
};

Task ServerPublishing::Publish(Post post)
{
    try {
        co_await UploadProject();
        co_await Begin(std::move(post));
        co_await AddBoards(PublishingRun::GetBoards(true), PublishingRun::GetBoards(false));
        co_await Commit();
    } catch (const PublishingRun::FileMissing&) {
        m_Outcome.result = Result::FAILED_TO_EXPORT_CONTENT;
    } catch (const Failure&) { // the outcome tells why
    }
    if (m_Outcome.result != Result::SUCCESS)
        LogUtils::Log(QStringLiteral("Publishing failed in step %1: %2")
                          .arg(int(m_Outcome.step))
                          .arg(ErrorExtensionMethods::ToFriendlyString(m_Outcome.result)),
                      m_Server.IsVerbose());
}

Task ServerPublishing::UploadProject()
{
    // As it is now: it may have been saved since the list was made.
    m_Entry->localCopy = SyncEntry::FileEntry::FromFileInfo(QFileInfo(OpenProject::m_CurrentBoardFile));
    if (m_Entry->GetSyncStatus() == SyncEntry::SYNC_STATUS::SYNCED)
        co_return;
    Enter(Step::UPLOAD_PROJECT);
    const ISyncProvider::Progress progress = ShowsProgress(StepTexts::PUBLISH_STEP_UPLOADING_PROJECT());
    m_Outcome.result =
        ErrorExtensionMethods::MapSyncToPublishResult(co_await m_Server.UploadProject(m_Entry, progress, nullptr));
    RequireSuccess();
}

Task ServerPublishing::Begin(Post post)
{
    Enter(Step::BEGIN);
    BeginRequest request;
    request.title = post.title;
    request.publishing_id = m_Entry->publishingId;
    // As the server knows it: some cards here keep times in steps of two seconds.
    request.source_project = {m_Entry->projectId.toLongLong(), UtcText::From(m_Entry->remoteCopy->modifiedDate),
                              m_Entry->remoteCopy->size};
    if (!post.date.isEmpty())
        request.extra = {
            {"calendar_date", post.date}, {"calendar_date_format", post.dateFormat}, {"postType", post.TypeName()}};
    if (m_Entry->projectId.isEmpty() || request.source_project->project_id < 0) {
        m_Outcome.result = Result::REMOTE_ERROR;
        throw Failure();
    }
    const IPublishingProvider::Begun session = co_await m_Server.PublishingBegin(std::move(request));
    m_Outcome.result = session.result;
    m_Session = session.id;
    RequireSuccess();
}

Task ServerPublishing::AddBoards(PublishingRun::Boards animated, PublishingRun::Boards still)
{
    PublishingRun::Boards boards = animated;
    boards.insert(boards.end(), still.begin(), still.end());
    for (size_t i = 0; i < boards.size(); ++i) {
        m_Run.ShowBoard(int(i + 1), int(boards.size()));
        const bool isAnimated = i < animated.size();
        const QString name = QLatin1Char(isAnimated ? 'A' : 'S') + QString::number(i + 1);
        Page page = co_await MakePage(boards[i], name);
        page.isAnimated = isAnimated;
        co_await LastPageIsSent();
        m_Sending = ProgramRun::Instance->StartTask(SendPage(std::move(page)));
    }

    still.insert(still.end(), animated.begin(), animated.end()); // in print they come first
    if (still.empty())
        still.push_back(OpenProject::m_CurrentBoardView); // there is no document without a page
    const File document{m_Run.PathOf(QStringLiteral("fullEBook.pdf")), QStringLiteral("fullpdf"),
                        StepTexts::PUBLISH_STEP_UPLOADING_PDF()};
    co_await m_Run.MakeDocument(std::move(still), document.path);
    co_await LastPageIsSent();
    if (!m_Thumbnail.path.isEmpty())
        co_await Attach(m_Thumbnail, {});
    co_await Attach(document, {});
}

TaskOf<ServerPublishing::Page> ServerPublishing::MakePage(std::shared_ptr<BoardView> board, QString name)
{
    Page page;
    const auto add = [&](const char* ending, const char* type, const QString& label) {
        page.files.push_back({m_Run.PathOf(name + QLatin1String(ending)), QString::fromLatin1(type), label});
        return page.files.back().path;
    };
    page.data = BoardRecords::GetPage(m_Server, *board);
    co_await m_Run.Select(board);
    co_await m_Run.MakeImage(add(".jpg", "image2D", StepTexts::PUBLISH_STEP_UPLOADING_IMAGE()));

    const std::shared_ptr<Picture> thumbnail =
        co_await m_Run.MakeThumbnail(add("_thumb.jpg", "thumb", StepTexts::PUBLISH_STEP_UPLOADING_THUMBNAIL()));
    if (!m_Outcome.thumbTexture) {
        m_Outcome.thumbTexture = thumbnail;
        m_Thumbnail = page.files.back();
    }
    const PublishingRun::Boards alone(1, board);
    if (RemoteSettingsWrapper::GetBool(QStringLiteral("REPOSITORY_UPLOAD_PAGE_PDF"), false))
        co_await m_Run.MakeDocument(alone, add(".pdf", "pagepdf", StepTexts::PUBLISH_STEP_UPLOADING_PDF()));
    const auto animation = std::dynamic_pointer_cast<AnimatedBoardView>(board);
    if (animation && animation->m_NumberOfFrames >= 2)
        co_await m_Run.MakeVideo(add(".mp4", "video2D", StepTexts::PUBLISH_STEP_UPLOADING_VIDEO()));
    co_return page;
}

Task ServerPublishing::SendPage(Page page)
{
    try {
        Enter(page.isAnimated ? Step::ANIM_PAGE : Step::STATIC_PAGE);
        const IPublishingProvider::Begun session = co_await m_Server.PublishingAddPage(m_Session, std::move(page.data));
        m_Outcome.result = session.result;
        RequireSuccess();
        for (const File& file : page.files)
            co_await Attach(file, session.id);
    } catch (const Failure&) { // whoever waits for the page sees it
    }
}

Task ServerPublishing::LastPageIsSent()
{
    m_IsWaiting = true;
    while (m_Sending.IsRunning())
        co_await Wait::NextFrame();
    m_IsWaiting = false;
    RequireSuccess();
}

Task ServerPublishing::Attach(File file, QString pageSession)
{
    Enter(Step::ATTACH_FILE);
    const QFileInfo onDisk(file.path);
    const QString mimeType = onDisk.suffix() == QLatin1String("pdf")   ? QStringLiteral("application/pdf")
                             : onDisk.suffix() == QLatin1String("mp4") ? QStringLiteral("video/mp4")
                                                                       : QStringLiteral("image/jpeg");
    AttachFileMultipartParameters parameters;
    parameters.attached_file_info = {
        UtcText::From(onDisk.lastModified()), mimeType, onDisk.fileName(), onDisk.size(), {}, file.type};
    const IPublishingProvider::Progress progress = ShowsProgress(file.label);
    if (pageSession.isEmpty())
        m_Outcome.result =
            co_await m_Server.PublishingAttachFile(m_Session, file.path, std::move(parameters), progress);
    else
        m_Outcome.result =
            co_await m_Server.PublishingPageAttachFile(pageSession, file.path, std::move(parameters), progress);
    RequireSuccess();
}

Task ServerPublishing::Commit()
{
    Enter(Step::COMMIT);
    m_Run.ShowLabel(StepTexts::PUBLISH_STEP_FINISHING());
    const IPublishingProvider::Committed committed = co_await m_Server.PublishingCommit(m_Session);
    m_Outcome.result = committed.result;
    m_Outcome.publishingReturnId = committed.publishingId;
    m_Outcome.publishingReturnUrl = committed.url;
    RequireSuccess();
}

Task PublishThere(PublishingRun& run, std::shared_ptr<RepositoryInstance> server, std::shared_ptr<SyncEntry> entry,
                  Post post, std::shared_ptr<PublishReturn> outcome)
{
    ServerPublishing publishing(run, *server, std::move(entry), *outcome);
    co_await publishing.Publish(std::move(post));
}

} // namespace

void Publishing::PublishOnServer(std::shared_ptr<RepositoryInstance> server, std::shared_ptr<SyncEntry> entry,
                                 Post post, Finished finished)
{
    const auto outcome = std::make_shared<PublishReturn>();
    const PublishingRun::Route route = [=](PublishingRun& run) {
        return PublishThere(run, server, entry, post, outcome);
    };
    PublishingRun::Start(
        ExportPresetsCollection::GetQualityPresetById(ExportPresetsCollection::ExportPresetEnum::REPOSITORY), route,
        [=](bool isCancelled) { finished(isCancelled ? std::nullopt : std::optional(*outcome)); });
}
