// Publishing on the online service.

#include "board/AnimatedBoardView.h"
#include "board/OpenProject.h"
#include "board/files/FileSaveManager.h"
#include "engine/Storage.h"
#include "engine/WebRequest.h"
#include "project/BoardManager.h"
#include "publishing/LumoFTP.h"
#include "publishing/Publishing.h"
#include "publishing/PublishingRun.h"
#include "repository/TaxonomyManager.h"
#include "shell/FileManagerSettings.h"
#include "shell/ProgramRun.h"
#include "shell/Sports.h"
#include "shell/localisation/QuendaManager.h"
#include "ui/Waiting.h"
#include "ui/dialogs/ConfirmationDialog.h"

#include <QClipboard>
#include <QFileInfo>
#include <QGuiApplication>
#include <QUuid>

#include <algorithm>

namespace {

struct OnlineOutcome
{
    QString message;
    QString address;           ///< of the folder with all files; empty when they are not there
    QString signal;            ///< tells the service of them
    bool isUnanswered = false; ///< nobody knows whether it was told
    std::shared_ptr<LumoFTP> files;
};

QString FailedAt(int step, const QString& error)
{
    return QStringLiteral("%1 %2 - %3").arg(QuendaText::Lumo::LUMO_FAILED()).arg(step).arg(error);
}

/// Hearing of the same folder twice, the service shows it once. So only a lost answer is worth another try, and the
/// files of a refused one go.
Task Announce(std::shared_ptr<OnlineOutcome> outcome)
{
    constexpr int ATTEMPTS = 3;
    for (int attempt = 1;; ++attempt) {
        WebRequest request(outcome->signal);
        request.Send();
        co_await request.Done();
        const int status = request.Status();
        const bool isFromGateway = status >= 502 && status <= 504; // which got no answer either
        outcome->isUnanswered = !request.Error().isEmpty() || isFromGateway;
        outcome->message = QuendaText::Lumo::LUMO_SUCCESS();
        if (request.IsOk() || (outcome->isUnanswered && attempt == ATTEMPTS))
            co_return;
        if (!outcome->isUnanswered) {
            outcome->message = FailedAt(2, QStringLiteral("HTTP %1").arg(status));
            outcome->address.clear();
            co_await LumoFTP::TakeBack(outcome->files);
            co_return;
        }
        co_await Wait::Seconds(float(attempt));
    }
}

/// Files travel while others are still being made. Once all are there, the service is told of them.
class OnlinePublishing
{
public:
    using Profile = std::shared_ptr<LumoProfile>;

    OnlinePublishing(PublishingRun& run, Profile profile, Post post)
        : m_Run(run), m_Profile(std::move(profile)), m_Post(std::move(post)),
          m_Queue(LumoFTP::Start(*m_Profile, m_Folder))
    {
    }
    ~OnlinePublishing() { m_Queue->Cancel(); }
    OnlinePublishing(const OnlinePublishing&) = delete;

    Task Publish(bool attachProject, std::shared_ptr<OnlineOutcome> outcome);

private:
    Task MakeFiles(bool attachProject);
    Task AddBoard(std::shared_ptr<BoardView> board, QString name, bool isAnimated);
    void AddProject();
    Task FilesAreSent();
    QString Signal() const;

    /// Eight letters or digits, a point and three more.
    static QString RandomName()
    {
        const QString id = QUuid::createUuid().toString(QUuid::Id128);
        return id.left(8) + QLatin1Char('.') + id.right(3);
    }

    PublishingRun& m_Run;
    const Profile m_Profile;
    const Post m_Post;
    const QString m_Folder = RandomName();
    const std::shared_ptr<LumoFTP> m_Queue;
};

Task OnlinePublishing::Publish(bool attachProject, std::shared_ptr<OnlineOutcome> outcome)
{
    try {
        co_await MakeFiles(attachProject);
    } catch (const PublishingRun::FileMissing&) {
        outcome->message = FailedAt(1, QuendaText::RepositoryErrors::FAILED_EXPORT_OR_WRITE_LOCAL());
        co_return;
    }
    outcome->files = m_Queue;
    co_await FilesAreSent();
    if (!m_Queue->Error().isEmpty()) {
        outcome->message = FailedAt(1, m_Queue->Error());
        co_return;
    }
    outcome->address = m_Queue->FinalUrl();
    outcome->signal = Signal();
    m_Run.ShowLabel(QuendaText::Lumo::LUMO_COMPLETING());
    co_await Announce(outcome);
}

Task OnlinePublishing::MakeFiles(bool attachProject)
{
    if (attachProject)
        AddProject();
    const PublishingRun::Boards still = PublishingRun::GetBoards(false);
    const PublishingRun::Boards animated = PublishingRun::GetBoards(true);
    PublishingRun::Boards all = still;
    all.insert(all.end(), animated.begin(), animated.end());
    for (size_t i = 0; i < all.size(); ++i) {
        if (!m_Queue->IsRunning())
            co_return; // the others would be made for nothing
        m_Run.ShowBoard(int(i + 1), int(all.size()));
        const bool isAnimated = i >= still.size();
        const QString name = isAnimated ? QStringLiteral("A%1").arg(i - still.size() + 1) // each kind from 1 on
                                        : QStringLiteral("S%1").arg(i + 1);
        co_await AddBoard(all[i], m_Run.PathOf(name), isAnimated);
    }
    m_Run.ShowThatBoardsAreDone();
    if (all.empty())
        all.push_back(OpenProject::m_CurrentBoardView); // there is no document without a page
    const QString document = m_Run.PathOf(QStringLiteral("fullEBook.pdf"));
    co_await m_Run.MakeDocument(all, document);
    m_Queue->AddFile(document);
}

Task OnlinePublishing::AddBoard(std::shared_ptr<BoardView> board, QString name, bool isAnimated)
{
    const QString picture = name + QStringLiteral(".jpg");
    const QString page = name + QStringLiteral(".pdf");
    const QString record = name + QStringLiteral(".json");
    co_await m_Run.Select(board);
    co_await m_Run.MakeImage(picture);
    m_Queue->AddFile(picture);
    PublishingRun::Boards alone(1, board);
    co_await m_Run.MakeDocument(std::move(alone), page);
    m_Queue->AddFile(page);
    if (!Storage::Write(record, BoardRecords::GetShortInfo(*m_Profile, *board, m_Post).ToFile(isAnimated)))
        throw PublishingRun::FileMissing();
    m_Queue->AddFile(record);
    if (!isAnimated || std::static_pointer_cast<AnimatedBoardView>(board)->m_NumberOfFrames < 2)
        co_return;
    const QString video = name + QStringLiteral(".mp4");
    co_await m_Run.MakeVideo(video);
    m_Queue->AddFile(video);
}

/// As it is now, whether it was saved or not.
void OnlinePublishing::AddProject()
{
    const QString own = QFileInfo(OpenProject::m_CurrentBoardFile).fileName();
    const QString path =
        m_Run.PathOf(own.isEmpty() ? QStringLiteral("Lumora_Project") + FileManagerSettings::SAVE_FILE_EXT : own);
    if (!FileSaveManager::SaveBoards(path))
        throw PublishingRun::FileMissing();
    m_Queue->AddFile(path);
}

Task OnlinePublishing::FilesAreSent()
{
    m_Queue->Finish();
    while (m_Queue->IsRunning()) {
        m_Run.ShowLabel(QuendaText::Lumo::LUMO_UPLOADING(),
                        float(m_Queue->FilesUploaded()) / float(m_Queue->TotalFiles()));
        co_await Wait::NextFrame();
    }
}

QString OnlinePublishing::Signal() const
{
    const auto escaped = [](const QString& text) { return QString::fromLatin1(WebRequest::Escape(text)); };
    QString address = m_Profile->GetSignalServerURL() + QStringLiteral("?dir=") +
                      escaped(m_Folder).replace(QLatin1Char('.'), QLatin1String("%2E"));
    if (!m_Profile->overrideDomain.isEmpty())
        address += QStringLiteral("&overdomain=") + escaped(m_Profile->overrideDomain);
    address += QStringLiteral("&domain=") +
               escaped(m_Profile->subdomain.isEmpty() ? QStringLiteral("\"\"") : m_Profile->subdomain);
    address += QStringLiteral("&full_url=") + escaped(m_Profile->GetHost());
    return address + QStringLiteral("&sport=%1").arg(int(Sports::m_CurrentSport));
}

Task PublishOnline(PublishingRun& run, std::shared_ptr<LumoProfile> profile, Post post, bool attachProject,
                   std::shared_ptr<OnlineOutcome> outcome)
{
    OnlinePublishing publishing(run, std::move(profile), std::move(post));
    co_await publishing.Publish(attachProject, std::move(outcome));
}

void Tell(const std::shared_ptr<OnlineOutcome>& outcome);

Task AnnounceAgain(std::shared_ptr<OnlineOutcome> outcome)
{
    const bool isOver = co_await WaitFor(Announce(outcome));
    if (isOver)
        Tell(outcome);
    else
        co_await LumoFTP::TakeBack(outcome->files);
}

void Tell(const std::shared_ptr<OnlineOutcome>& outcome)
{
    if (!outcome->address.isEmpty())
        QGuiApplication::clipboard()->setText(outcome->address);
    if (!outcome->isUnanswered)
        return DialogController::Say(outcome->message);
    DialogController::Ask(QuendaManager::GetOwnText(QStringLiteral("announceAgain")), [outcome](bool isYes) {
        if (isYes)
            ProgramRun::Instance->StartTask(AnnounceAgain(outcome));
    });
}

/// The site may have them only since its tags were fetched: nobody knows what they belong to.
bool HaveUnknownTags(const LumoProfile& profile)
{
    PublishingRun::Boards boards = PublishingRun::GetBoards(false);
    const PublishingRun::Boards animated = PublishingRun::GetBoards(true);
    boards.insert(boards.end(), animated.begin(), animated.end());
    return TaxonomyManager::HasOwnTree(profile) && std::ranges::any_of(boards, [&](const auto& board) {
               const std::vector<int>& tags = BoardRecords::GetActiveFilterIdsForBoard(profile, *board);
               return BoardManager::m_TaxonomyManager->ConvertTaxonomyIndexesToTaxonomyList(profile, tags, nullptr)
                          .size() < tags.size();
           });
}

void StartOnline(const std::shared_ptr<LumoProfile>& profile, const Post& post, bool attachProject)
{
    const auto outcome = std::make_shared<OnlineOutcome>();
    outcome->message = QuendaText::Lumo::LUMO_FAILED(); // should an error end it
    const PublishingRun::Route route = [=](PublishingRun& run) {
        return PublishOnline(run, profile, post, attachProject, outcome);
    };
    PublishingRun::Start(nullptr, route, [outcome](bool isCancelled) {
        if (!isCancelled)
            Tell(outcome);
        else if (outcome->files)
            ProgramRun::Instance->StartTask(LumoFTP::TakeBack(outcome->files));
    });
}

} // namespace

void Publishing::PublishOnOnlineService(std::shared_ptr<LumoProfile> profile, Post post, bool attachProject)
{
    const auto start = [=] { StartOnline(profile, post, attachProject); };
    if (!HaveUnknownTags(*profile))
        return start();
    const auto fetched = [=](bool success, const TaxonomyManager::Tree&) {
        if (success)
            return start();
        const QString question = QuendaManager::GetOwnText(QStringLiteral("publishWithoutTags"));
        DialogController::Ask(question.arg(profile->GetName()), [start](bool isYes) {
            if (isYes)
                start();
        });
    };
    BoardManager::m_TaxonomyManager->RefreshTaxonomiesForProfile(profile, fetched, false);
}
