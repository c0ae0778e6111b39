#include "board/AnimatedBoardView.h"
#include "board/YoutubeVideoList.h"
#include "board/files/FileSaveManager.h"
#include "engine/Storage.h"
#include "project/OpenFile.h"
#include "publishing/Publishing.h"
#include "publishing/SessionFixture.h"
#include "repository/RepositoryInstance.h"
#include "repository/RepositoryManager.h"
#include "repository/RepositoryServer.h"
#include "repository/ui/RepositoryItemAdvancedInfo.h"
#include "repository/ui/RepositoryPostInputDialog.h"
#include "shell/RemoteSettingsWrapper.h"
#include "shell/localisation/QuendaManager.h"
#include "support/Await.h"
#include "ui/dialogs/ConfirmationDialog.h"

#include <QFileInfo>
#include <QVariant>

namespace {

using Result = PUBLISH_RESULT;
using Step = PublishReturn::PUBLISH_STEP;

class ServerPublishingTests : public SessionFixture
{
protected:
    ServerPublishingTests()
    {
        Deployment::Read({"veldrin", "--deployment", server.Settings()});
        UserSettings::m_UserGuid = QUuid::createUuid();
        RemoteSettingsWrapper::Values() = {{"REPOSITORY_VIDEO_WIDTH", 64},  {"REPOSITORY_VIDEO_HEIGHT", 36},
                                           {"REPOSITORY_IMG_WIDTH", 64},    {"REPOSITORY_IMG_HEIGHT", 36},
                                           {"REPOSITORY_THUMB_HEIGHT", 36}, {"REPOSITORY_DOCUMENT_WIDTHORHEIGHT", 64}};
        JsonRecord::Read(*ReadJson(server.Profile()), *club);
        RepositoryManager::Instance().AddRepository(club, true, false);
        Await(club->Login("ana@club.example", "secret1"));

        entry->isMine = true;
        entry->fullRelativePath = "Session.pej2";
        Save();
    }
    void Save()
    {
        const QString path = FileManagerSettings::GetApplicationProjectsPath() + entry->fullRelativePath;
        ASSERT_TRUE(FileSaveManager::SaveBoards(path));
        OpenProject::m_CurrentBoardFile = path;
        OpenFile::stamp = OpenFile::StampOf(path);
        OpenProject::SetEdited(false);
    }
    /// As its card in the browser has it.
    ProjectActions Session() const
    {
        ProjectDefinitions onlyHere;
        club->GetSyncManager().CalculateSyncEntries({}, onlyHere);
        return {club, club->GetSyncManager().GetSyncEntryForProject(*onlyHere.at(0)), onlyHere.at(0)};
    }
    std::optional<PublishReturn> Publish(Post post = {"Tuesday", {}, {}, {}})
    {
        std::optional<PublishReturn> outcome;
        bool isFinished = false;
        Publishing::PublishOnServer(club, entry, std::move(post), [&](const std::optional<PublishReturn>& result) {
            isFinished = true;
            outcome = result;
        });
        EXPECT_TRUE(ActivityIndicator::IsShown());
        EXPECT_TRUE(WebListener::StepUntil([&] { return isFinished; }));
        ExpectNothingLeft();
        return outcome;
    }
    static QStringList Kinds(const std::vector<RepositoryServer::File>& files)
    {
        QStringList kinds;
        for (const RepositoryServer::File& file : files)
            kinds << file.name + ' ' + file.type;
        return kinds;
    }

    RepositoryServer server;
    const std::shared_ptr<RepositoryInstance> club = std::make_shared<RepositoryInstance>();
    const std::shared_ptr<SyncEntry> entry = std::make_shared<SyncEntry>();
};

TEST_F(ServerPublishingTests, EachBoardBecomesAPageWithItsFiles)
{
    const auto outcome = Publish({"Tuesday", "24/12/2026", "dd/MM/yyyy", Post::POST_TYPE::SESSION});
    ASSERT_TRUE(outcome);
    ASSERT_EQ(outcome->result, Result::SUCCESS) << int(outcome->step);
    ASSERT_EQ(server.publishings.size(), 1u);
    const auto& [id, published] = *server.publishings.begin();
    EXPECT_EQ(outcome->publishingReturnId, id);
    EXPECT_TRUE(outcome->publishingReturnUrl.endsWith(QStringLiteral("/published/%1").arg(id)));
    EXPECT_TRUE(outcome->thumbTexture);
    EXPECT_EQ(published.begin["title"], "Tuesday");
    EXPECT_EQ(published.begin["extra"][2]["value"], "session");
    EXPECT_EQ(server.projects.begin()->second.content, Storage::Read(OpenProject::m_CurrentBoardFile));

    ASSERT_EQ(published.pages.size(), 3u);
    EXPECT_EQ(published.pages[0].data["title"], "Press");
    EXPECT_EQ(Kinds(published.pages[0].files), QStringList({"A1.jpg image2D", "A1_thumb.jpg thumb"}));
    EXPECT_EQ(Kinds(published.pages[1].files), QStringList({"A2.jpg image2D", "A2_thumb.jpg thumb", "A2.mp4 video2D"}));
    EXPECT_EQ(published.pages[2].data["title"], "Corner");
    EXPECT_EQ(Kinds(published.pages[2].files), QStringList({"S3.jpg image2D", "S3_thumb.jpg thumb"}));
    EXPECT_EQ(Kinds(published.files), QStringList({"A1_thumb.jpg thumb", "fullEBook.pdf fullpdf"}));

    // What is there already is not sent again, nor where a card keeps times in steps of two seconds.
    server.requests.clear();
    const QDateTime kept = entry->localCopy->modifiedDate.addSecs(2);
    ASSERT_TRUE(Storage::SetLastChange(OpenProject::m_CurrentBoardFile, kept));
    entry->note->here = {entry->localCopy->size, kept};
    entry->publishingId = id;
    EXPECT_EQ(Publish()->result, Result::SUCCESS);
    EXPECT_EQ(server.Count("POST", "/api/v1/projects"), 0);
    EXPECT_EQ(server.publishings.size(), 1u) << "it takes the place of the first one";
    EXPECT_TRUE(server.publishings.begin()->second.begin.find("extra") ==
                server.publishings.begin()->second.begin.end());
}

TEST_F(ServerPublishingTests, AnEmptyProjectHasADocumentAndNoPages)
{
    for (const auto* boards : {&OpenProject::m_BoardViewList, &OpenProject::m_AnimationBoardViewList})
        for (const std::shared_ptr<BoardView>& board : *boards)
            board->m_TrainningItems.m_ObjectList.clear();
    EXPECT_EQ(Publish()->result, Result::SUCCESS);
    EXPECT_TRUE(server.publishings.begin()->second.pages.empty());
    EXPECT_EQ(Kinds(server.publishings.begin()->second.files), QStringList("fullEBook.pdf fullpdf"));

    Board(1)->m_BoardComments = "Jog for ten minutes";
    Board(2)
        ->m_TextObjects.AddNewText(std::make_shared<ObjectModel>(ObjectModel::OBJECT_TYPE::TEXT))
        ->SetNormPosition({0.5f, 0.5f}, true);
    const std::shared_ptr<BoardView> lineUp = OpenProject::m_CurrentBoardView;
    lineUp->m_VideoList->list = {{"aaaaaaaaaaa", "Warm-up", {}, 0}};
    BoardManager::SelectAnimationBoard(OpenProject::m_AnimationBoardViewList.at(1));
    AnimatedBoardManager::NextFrame(true);
    Current().m_TeamView1.m_PlayerViewList[0]->DropPlayerInField(true, 1.0f, 1.0f, false);
    AnimatedBoardManager::SelectFrame(0);
    BoardManager::SelectAnimationBoard(lineUp, 1);
    Save();
    EXPECT_EQ(Publish()->result, Result::SUCCESS);
    EXPECT_EQ(server.publishings.rbegin()->second.pages.size(), 4u)
        << "words are worth a page, and so are a video and who comes on later";
}

TEST_F(ServerPublishingTests, NothingStaysBehindWhateverFailsAndTheNextAttemptSucceeds)
{
    enum WAY
    {
        REFUSES,
        STALLS,
        HANGS_UP
    };
    const struct
    {
        const char* target;
        int passing; ///< so many requests
        WAY way;
        Step step;
    } troubles[] = {{"/api/v1/projects", 0, STALLS, Step::UPLOAD_PROJECT},
                    {"/api/v1/publishings/begin", 0, HANGS_UP, Step::BEGIN},
                    {"/api/v1/publishings/board/", 0, REFUSES, Step::ANIM_PAGE},
                    {"/api/v1/publishings/board/", 2, STALLS, Step::STATIC_PAGE},
                    {"/api/v1/publishings/attach-board-file-content/", 4, HANGS_UP, Step::ATTACH_FILE},
                    {"/api/v1/publishings/attach-file/", 1, REFUSES, Step::ATTACH_FILE},
                    {"/api/v1/publishings/commit/", 0, HANGS_UP, Step::COMMIT}};
    // Each attempt comes further than the one before.
    for (const auto& trouble : troubles) {
        SCOPED_TRACE(trouble.target);
        int passed = 0;
        const auto isHit = [&](const WebListener::Request& request) {
            return request.target.startsWith(trouble.target) && ++passed > trouble.passing;
        };
        if (trouble.way == REFUSES)
            server.trouble = [&](const WebListener::Request& request) {
                return isHit(request) ? std::optional(RepositoryServer::Refuse("403 Forbidden")) : std::nullopt;
            };
        else
            server.delivery = [&](const WebListener::Request& request) {
                return isHit(request) ? WebListener::Delivery{.length = 0, .hangUp = trouble.way == HANGS_UP}
                                      : WebListener::Delivery();
            };
        const auto outcome = Publish();
        ASSERT_TRUE(outcome);
        EXPECT_EQ(outcome->result, trouble.way == REFUSES ? Result::PERMISSION_ERROR : Result::NETWORK_ERROR);
        EXPECT_EQ(outcome->step, trouble.step);
        server.trouble = [](const auto&) { return std::nullopt; };
        server.delivery = [](const auto&) { return WebListener::Delivery(); };
    }
    EXPECT_EQ(Publish()->result, Result::SUCCESS);
}

TEST_F(ServerPublishingTests, ItCanBeCanceledAtAnyMoment)
{
    for (int frames = 1; frames < 400; frames = frames * 3 / 2 + 1) {
        bool isFinished = false;
        bool isCancelled = false;
        Publishing::PublishOnServer(club, entry, {"Tuesday", {}, {}, {}},
                                    [&](const std::optional<PublishReturn>& result) {
                                        isFinished = true;
                                        isCancelled = !result;
                                    });
        int frame = 0;
        WebListener::StepUntil([&] { return isFinished || ++frame > frames; });
        EXPECT_EQ(ActivityIndicator::Cancel(), !isFinished);
        EXPECT_TRUE(WebListener::StepUntil([&] { return isFinished; }));
        ExpectNothingLeft();
        if (!isCancelled)
            break;
    }
}

/// The boards are there, and nobody hears of it.
TEST_F(ServerPublishingTests, WhoeverCancelsTooLateOrGetsNoAnswerIsToldWhatWasDone)
{
    for (const bool isCancelled : {true, false}) {
        bool isDone = false;
        server.delivery = [&isDone, isCancelled](const WebListener::Request& request) {
            isDone |= request.target.contains("/publishings/commit/");
            return isDone && request.method == "POST" ? WebListener::Delivery{.length = 0, .hangUp = !isCancelled}
                                                      : WebListener::Delivery();
        };
        const auto isIdle = [] { return !ActivityIndicator::IsShown(); };
        const ProjectActions session = Session();
        DialogController::OpenRepositoryItemAdvancedInfo(session);
        ASSERT_TRUE(WebListener::StepUntil(isIdle));
        session.Publish();
        DialogController::Get<RepositoryPostInputDialog>()->OkButtonClicked();
        ASSERT_TRUE(WebListener::StepUntil([&isDone] { return isDone; }));
        EXPECT_EQ(isCancelled && ActivityIndicator::Cancel(), isCancelled);
        auto* message = DialogController::Get<ConfirmationDialog>();
        ASSERT_TRUE(WebListener::StepUntil([message] { return message->IsShown(); }));
        EXPECT_EQ(message->property("dialogText"), isCancelled ? QuendaManager::GetOwnText("publishedBeforeCancel")
                                                               : QuendaText::Repositories::SUCESS_PUBLISHED());
        EXPECT_EQ(server.publishings.size(), 1u);
        message->OkButtonClicked();
        server.publishings.clear();
    }
}

TEST_F(ServerPublishingTests, ThePagesShowTheProjectThatGoesWithThem)
{
    const auto isIdle = [] { return !ActivityIndicator::IsShown(); };
    const ProjectActions session = Session();
    DialogController::OpenRepositoryItemAdvancedInfo(session);
    ASSERT_TRUE(WebListener::StepUntil(isIdle));
    auto* message = DialogController::Get<ConfirmationDialog>();
    const auto publish = [&] {
        DialogController::Get<RepositoryPostInputDialog>()->OkButtonClicked();
        ASSERT_TRUE(WebListener::StepUntil([message] { return message->IsShown(); }));
        message->OkButtonClicked();
    };
    Current().m_BoardName = "Changed";
    OpenProject::SetEdited(true);
    const QString path = OpenProject::m_CurrentBoardFile;
    const std::optional<QByteArray> saved = Storage::Read(path);
    session.Publish();
    message->CancelButtonClicked();
    EXPECT_FALSE(DialogController::Get<RepositoryPostInputDialog>()->IsShown());
    session.Publish();
    message->NoButtonClicked();
    publish();
    ASSERT_EQ(server.publishings.size(), 1u);
    EXPECT_EQ(server.publishings.begin()->second.pages.at(1).data["title"], "Changed");
    EXPECT_TRUE(server.Find("Session.pej2")->content == saved);
    EXPECT_TRUE(OpenProject::m_CurrentFileEdited);

    OpenProject::SetEdited(true);
    session.Publish();
    message->YesButtonClicked();
    ASSERT_TRUE(WebListener::StepUntil([] { return DialogController::Get<RepositoryPostInputDialog>()->IsShown(); }));
    DialogController::Get<RepositoryPostInputDialog>()->CancelButtonClicked();
    EXPECT_EQ(session.entry->localCopy->modifiedDate, QFileInfo(path).lastModified()) << "what was saved is newer";

    Current().m_BoardName = "By another window";
    ASSERT_TRUE(FileSaveManager::SaveBoards(path));
    ASSERT_TRUE(Storage::SetLastChange(path, QDateTime::currentDateTimeUtc().addSecs(5)));
    Current().m_BoardName = "Changed";
    session.entry->localCopy = SyncEntry::FileEntry::FromFileInfo(QFileInfo(path)); // as the browser looks
    OpenProject::SetEdited(true);
    session.Publish();
    message->NoButtonClicked();
    DialogController::Get<RepositoryPostInputDialog>()->OkButtonClicked();
    ASSERT_TRUE(WebListener::StepUntil([message] { return message->IsShown(); }));
    EXPECT_EQ(message->property("dialogText"), QuendaManager::GetOwnText("savedElsewhere").arg("Session"));
    message->OkButtonClicked();
    EXPECT_EQ(Current().m_BoardName, "Changed") << "which opening the other version would drop";
    OpenProject::SetEdited(false);
    session.Publish();
    publish();
    EXPECT_EQ(server.publishings.begin()->second.pages.at(1).data["title"], "By another window");
}

TEST_F(ServerPublishingTests, TheProgramCanEndMeanwhile)
{
    Publishing::PublishOnServer(club, entry, {"Tuesday", {}, {}, {}}, [](const auto&) { FAIL(); });
    const auto isOnItsWay = [this] { return server.Count("POST", "/api/v1/publishings/attach") > 0; };
    EXPECT_TRUE(WebListener::StepUntil(isOnItsWay));
    EXPECT_TRUE(ActivityIndicator::IsShown());
}

} // namespace
