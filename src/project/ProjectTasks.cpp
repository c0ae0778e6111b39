#include "project/ProjectTasks.h"

#include "animation2d/AnimatedBoardManager.h"
#include "board/AnimatedBoardView.h"
#include "board/CurrentAnimation.h"
#include "board/EditingMode.h"
#include "board/OpenProject.h"
#include "board/RegularBoardView.h"
#include "board/TeamModelSort.h"
#include "board/files/FileOpenManager.h"
#include "board/files/FileSaveManager.h"
#include "engine/Guid.h"
#include "engine/MainLoop.h"
#include "engine/Storage.h"
#include "files/TemporaryProject.h"
#include "files/ThrashManager.h"
#include "mainscreen/MainButtons.h"
#include "mainscreen/UIMaster.h"
#include "mainscreen/dialogs/QuitDialog.h"
#include "project/BoardManager.h"
#include "project/BoardThumbnails.h"
#include "project/OpenFile.h"
#include "project/SportWindow.h"
#include "project/Takeover.h"
#include "repository/TaxonomyManager.h"
#include "scene2d/GameObjectManager.h"
#include "scene2d/ink/InkOverlay.h"
#include "shell/EpochTime.h"
#include "shell/FileManagerSettings.h"
#include "shell/GoogleAnalyticsHelper.h"
#include "shell/ProgramRun.h"
#include "shell/Sports.h"
#include "shell/StandaloneUtils.h"
#include "shell/localisation/QuendaText.h"
#include "teamlibrary/StoredTeamsManager.h"
#include "ui/Activity.h"
#include "ui/dialogs/ConfirmationDialog.h"
#include "videos/VideoAnalysis.h"

#include <QDir>
#include <QFile>
#include <QFileInfo>

// A project takes the place of the open one only once it has been read.
namespace {

using DialogController::Say;

bool IsSample(const QString& path)
{
    return QDir::cleanPath(path).startsWith(QDir::cleanPath(FileManagerSettings::GetTutorialProjectsFolder()) +
                                            QLatin1Char('/'));
}

/// It can have a window of its own.
void AskWhereToOpen(const QString& path, Sports::SPORTID sport, std::function<void()> here)
{
    const auto answered = [path, here = std::move(here)](ConfirmationDialog::DialogResult::Value result) {
        if (result == ConfirmationDialog::DialogResult::yes)
            SportWindow::OpenWith(path);
        else if (result == ConfirmationDialog::DialogResult::no)
            here();
    };
    DialogController::OpenConfirmationDialog(
        ConfirmationDialog::cancel,
        QuendaManager::GetOwnText(QStringLiteral("isForOtherSport")).arg(QuendaManager::SportText(sport)), answered);
}

/// Why saving over the file would lose something; empty: it would not.
QString ReasonForACopy(const ReadProject& project)
{
    const char* reason = project.recovered                                      ? "openedDamaged"
                         : project.hasForeignInk                                ? "openedForeignInk"
                         : project.hasNewerVersion && project.hasUnknownContent ? "openedNewer"
                                                                                : nullptr;
    return reason ? QuendaManager::GetOwnText(QString::fromLatin1(reason)) : QString();
}

void SetTeamModels(std::shared_ptr<TeamModel> team1, std::shared_ptr<TeamModel> team2)
{
    OpenProject::m_CurrentTeam1Model = std::move(team1);
    OpenProject::m_CurrentTeam2Model = std::move(team2);
    for (const auto& team : {OpenProject::m_CurrentTeam1Model, OpenProject::m_CurrentTeam2Model})
        team->LoadPlayersPictures();
    GameObjectManager::ResetGameObjectsFromTeamModels(*OpenProject::m_CurrentTeam1Model,
                                                      *OpenProject::m_CurrentTeam2Model);
}

void ResetProjectData()
{
    OpenProject::m_CurrentProjectLumoBundleId.clear();
    OpenProject::m_CurrentProjectLumoId = -1;
    OpenProject::m_CurrentBoardFile.clear();
    OpenProject::SetCurrentProjectStadium(View3DStadium::GetDefaultStadium());
}

/// Saving takes the place of nothing but what this window opened or saved: all else lies in the trash first.
bool HoldsWorkOfOthers(const QString& path)
{
    const bool isOwn = Takeover::IsOpenProject(path) && OpenFile::StampOf(path) == OpenFile::stamp;
    return !isOwn && QFileInfo::exists(path);
}

/// With the project's name in it.
QString TextAbout(const char* text, const QString& path)
{
    return QuendaManager::GetOwnText(QString::fromLatin1(text)).arg(QFileInfo(path).completeBaseName());
}

/// Closing the window asks over whatever else is asked: so what comes of the answer has to be seen there, too.
void SayOnTop(const QString& text)
{
    if (DialogController::OpenQuestion())
        DialogController::Open<QuitDialog>(ConfirmationDialog::ok, text, nullptr);
    else
        Say(text);
}

/// After what was to follow the save, which may have questions of its own.
Task SayInTurn(QString text)
{
    while (!Takeover::IsSafe())
        co_await Wait::NextFrame();
    Say(text);
}

/// Another window may have deleted it, or signed out whoever a project was shared with. Elsewhere a disk may be
/// missing.
void RenewFolder(const QString& folder)
{
    if (QDir::cleanPath(folder).startsWith(QDir::cleanPath(FileManagerSettings::GetApplicationPath()) +
                                           QLatin1Char('/')))
        QDir().mkpath(folder);
}

/// The boards go, with all that shows them. The teams stay.
void ResetAll()
{
    AnimatedBoardManager::Stop(); // while the board that plays is whole
    EditingMode::ChangeMode(EditingMode::BOARDMANAGER_STATE::MOVE_MODE);
    BoardManager::HideGameObjects(OpenProject::m_CurrentBoardView);
    OpenProject::m_CurrentBoardIndex = OpenProject::m_CurrentAnimationBoardIndex = -1;
    OpenProject::m_CurrentBoardView = OpenProject::m_BoardViewList.at(0);
    CurrentAnimation::m_CurrentAnimatedBoardView.reset();
    for (auto* boards : {&OpenProject::m_BoardViewList, &OpenProject::m_AnimationBoardViewList}) {
        for (const auto& board : *boards) {
            board->Clear();
            board->m_InkOverlay->ReleaseAll();
        }
        boards->clear();
    }
}

void Install(ReadProject project)
{
    ResetAll();
    ResetProjectData();
    SetTeamModels(project.team1, project.team2);
    if (project.stadium)
        OpenProject::SetCurrentProjectStadium(*project.stadium);
    OpenProject::m_CurrentProjectLumoId = project.lumoId;
    OpenProject::m_CurrentProjectLumoBundleId = project.lumoBundleId;
    OpenProject::m_LastOpenedBoardIsAnimated = project.lastOpenedBoardIsAnimated;
    OpenProject::m_LastOpenedBoardIndex = project.lastOpenedBoardIndex;

    const auto blank = std::make_shared<RegularBoardView>(project.team1, project.team2);
    BoardManager::AddBoardView(blank);
    OpenProject::m_CurrentBoardView = blank;
    for (auto& board : project.boards)
        BoardManager::AddBoardView(std::move(board));
    if (OpenProject::m_BoardViewList.size() == 1)
        BoardManager::AddBlankBoard();
    BoardManager::AddAnimationBoardView(std::make_shared<AnimatedBoardView>(project.team1, project.team2));
    for (auto& board : project.animatedBoards)
        BoardManager::AddAnimationBoardView(std::move(board));
    OpenProject::SetEdited(false);
}

/// A new one where the file names a board that it does not have, unless that may have been lost.
void ShowBoard(bool animated, int index, bool isDamaged)
{
    const auto& boards = animated ? OpenProject::m_AnimationBoardViewList : OpenProject::m_BoardViewList;
    if (index < 1 || index >= static_cast<int>(boards.size()))
        BoardManager::SelectBoard(isDamaged ? 1 : 0);
    else if (animated)
        BoardManager::SelectAnimationBoard(index);
    else
        BoardManager::SelectBoard(index);
}

} // namespace

void ProjectTasks::StartProjectTask(Task task)
{
    m_ProjectTask = ProgramRun::Instance->StartTask(std::move(task));
}

void ProjectTasks::ShowFileInTitle()
{
    const QString name = QFileInfo(OpenProject::m_CurrentBoardFile).completeBaseName();
    StandaloneUtils::ChangeWindowTitle(QStringLiteral("Veldrin") + (name.isEmpty() ? name : " - " + name));
}

// ---- New

std::shared_ptr<TeamModel> ProjectTasks::MakeInitialTeam(bool first)
{
    if (const std::shared_ptr<TeamModel> stored = StoredTeamsManager::GetCopyOfDefaultTeam(first)) {
        const bool showsPhotos = TeamModel::IsPhotoAppearance(stored->m_Appearance) ||
                                 TeamModel::IsRoundPictureAppearance(stored->m_Appearance);
        if (showsPhotos)
            stored->LoadPlayersPictures();
        else
            MainLoop::AfterFirstPicture([stored] { stored->LoadPlayersPictures(); });
        return stored;
    }
    const std::shared_ptr<TeamModel> team = TeamModel::GenerateDummyTeam(first);
    team->m_TeamGuid = Guid::New();
    team->m_LastModified = EpochTime::GetEpochTime();
    TeamModelSort::ResetOrder(*team);
    return team;
}

void ProjectTasks::NewBoardFile()
{
    StartProjectTask(NewProject());
}

Task ProjectTasks::NewProject()
{
    const Activity activity(QuendaText::Activities::CREATING_PROJECT());
    UIMaster::Clear();
    co_await Wait::EndOfFrame();
    co_await Wait::NextFrame();
    ResetAll();
    ResetProjectData();
    TemporaryProject::ForgetTemporarySave(); // it is another one's
    OpenProject::m_InitialTeam1Model = MakeInitialTeam(true);
    OpenProject::m_InitialTeam2Model = MakeInitialTeam(false);
    SetTeamModels(OpenProject::m_InitialTeam1Model, OpenProject::m_InitialTeam2Model);
    BoardManager::CreateEmptyInitialProject();
    BeginAnew();
    ShowFileInTitle();
    BoardThumbnails::MakeMissingThumbnails();
    UIMaster::Reinitialize();
}

void ProjectTasks::BeginAnew()
{
    OpenProject::SetEdited(false);
    m_ChangesBefore = OpenProject::m_Changes;
}

void ProjectTasks::NameAnew()
{
    if (OpenProject::m_Changes != m_ChangesBefore)
        return;
    for (const bool first : {true, false}) {
        TeamModel& team = *(first ? OpenProject::m_CurrentTeam1Model : OpenProject::m_CurrentTeam2Model);
        if (!team.m_TeamStoredName.isEmpty())
            continue; // from the library
        const auto named = TeamModel::GenerateDummyTeam(first);
        for (size_t i = 0; i < named->m_PlayerModelList.size(); ++i) {
            PlayerModel& player = *team.m_PlayerModelList[i];
            player.SetName(named->m_PlayerModelList[i]->m_Name());
            player.m_Number = named->m_PlayerModelList[i]->m_Number;
            player.m_Position = named->m_PlayerModelList[i]->m_Position;
            GameObjectManager::UpdatePlayerTextures(player, true, true, false, nullptr);
        }
        TeamModelSort::ResetOrder(team);
    }
    OpenProject::m_BoardViewList[1]->m_BoardName = BoardView::DefaultName(QuendaText::FORMATION_LABEL(), 1);
    OpenProject::m_AnimationBoardViewList[1]->m_BoardName = BoardView::DefaultName(QuendaText::ANIMATION_LABEL(), 1);
}

// ---- Open

void ProjectTasks::OpenBoardFile(const QString& path, bool deleteIfFailed, int lumoId, const QString& lumoBundleId,
                                 BoardManagerFileOpened callback)
{
    StartProjectTask(OpenProjectFile(path, deleteIfFailed, lumoId, lumoBundleId, std::move(callback), false));
}

Task ProjectTasks::OpenProjectFile(QString path, bool deleteIfFailed, int lumoId, QString lumoBundleId,
                                   BoardManagerFileOpened callback, bool mayBeOfOtherSport)
{
    bool success = false;
    std::optional<Sports::SPORTID> otherSport;
    bool asks = false;
    QString message;
    {
        const Activity activity(QuendaText::Activities::LOADING());
        UIMaster::Clear();
        co_await Wait::EndOfFrame();
        co_await Wait::NextFrame();
        const QString stamp = OpenFile::StampOf(path);
        FileOpenManager::Result result = FileOpenManager::OpenBoardFile(path);
        success = result.project.has_value();
        if (success && result.project->sport != static_cast<int>(Sports::m_CurrentSport) && !IsSample(path))
            otherSport = static_cast<Sports::SPORTID>(result.project->sport);
        asks = otherSport && !mayBeOfOtherSport;
        if (success && !asks) {
            message = ReasonForACopy(*result.project);
            const bool isDamaged = result.project->recovered;
            const bool isCopy = !message.isEmpty() || otherSport;
            Install(std::move(*result.project));
            TemporaryProject::ForgetTemporarySave(); // it is another one's
            if (lumoId != -1)
                OpenProject::m_CurrentProjectLumoId = lumoId;
            if (!lumoBundleId.isEmpty())
                OpenProject::m_CurrentProjectLumoBundleId = lumoBundleId;
            if (!isCopy) {
                OpenProject::m_CurrentBoardFile = path;
                OpenFile::stamp = stamp;
            }
            ShowBoard(OpenProject::m_LastOpenedBoardIsAnimated, OpenProject::m_LastOpenedBoardIndex, isDamaged);
            OpenProject::SetEdited(isDamaged);
            ShowFileInTitle();
            BoardThumbnails::MakeMissingThumbnails();
        } else if (!success) {
            message = QuendaText::Confirmation::PROJECT_OPEN_FAIL_TEXT();
            if (result.hasNewerVersion)
                message += QLatin1Char(' ') + QuendaText::Confirmation::OPEN_FILE_FAIL_NEWER();
            if (deleteIfFailed)
                QFile::remove(path);
        }
        UIMaster::Reinitialize();
    }
    if (asks)
        co_return AskWhereToOpen(path, *otherSport, [=] {
            StartProjectTask(OpenProjectFile(path, deleteIfFailed, lumoId, lumoBundleId, callback, true));
        });
    if (!message.isEmpty())
        Say(message);
    if (callback)
        callback(success);
}

void ProjectTasks::OpenBoardAndSelect(const QString& path, bool animation, int boardIndex, bool silent,
                                      BoardManagerFileOpened callback)
{
    StartProjectTask(OpenProjectAndSelect(path, animation, boardIndex, silent, std::move(callback)));
}

Task ProjectTasks::OpenProjectAndSelect(QString path, bool animation, int boardIndex, bool silent,
                                        BoardManagerFileOpened callback)
{
    bool isWhole = false;
    {
        const Activity activity(QuendaText::Activities::LOADING());
        UIMaster::Clear();
        co_await Wait::EndOfFrame();
        co_await Wait::NextFrame();
        FileOpenManager::Result result = FileOpenManager::OpenBoardFile(path);
        if (result.project) {
            isWhole = !result.project->recovered;
            Install(std::move(*result.project));
            ShowBoard(animation, boardIndex, !isWhole);
            OpenProject::SetEdited(true);
            ShowFileInTitle();
            BoardThumbnails::MakeMissingThumbnails();
        } else if (!silent) {
            Say(QuendaText::Confirmation::PROJECT_OPEN_FAIL_TEXT());
        }
        UIMaster::Reinitialize();
    }
    if (callback)
        callback(isWhole);
}

// ---- Save

void ProjectTasks::SaveBoardFile(ProjectSavedCallback callback)
{
    StartProjectTask(SaveProject(OpenProject::m_CurrentBoardFile, true, std::move(callback)));
}

void ProjectTasks::SaveAsBoardFile(const QString& filename, bool setAsCurrentBoardFile, ProjectSavedCallback callback)
{
    GoogleAnalyticsHelper::LogEvent(QStringLiteral("ProjectSavedAs"));
    StartProjectTask(SaveProject(filename, setAsCurrentBoardFile, std::move(callback)));
}

Task ProjectTasks::SaveProject(QString path, bool setAsCurrentBoardFile, ProjectSavedCallback callback)
{
    EditingMode::WorkEnds();
    bool success = false;
    bool hasChanged = false; // since it was opened here
    QString failure = QuendaText::Confirmation::SAVE_FAILED_TEXT();
    {
        const Activity activity(QuendaText::Activities::SAVING());
        co_await Wait::NextFrame();
        const bool replacesOthers = HoldsWorkOfOthers(path);
        hasChanged = replacesOthers && Takeover::IsOpenProject(path);
        if (replacesOthers && !ThrashManager::instance().KeepCopy(path))
            failure = TextAbout("notReplaced", path);
        else if (!path.isEmpty()) {
            RenewFolder(QFileInfo(path).path());
            success = FileSaveManager::SaveBoards(path);
        }
        if (success && setAsCurrentBoardFile) {
            if (const QString previous = std::exchange(OpenProject::m_CurrentBoardFile, path); previous != path)
                VideoAnalysis::ProjectIsCopied(previous, path);
            OpenFile::chosen = path;
            OpenProject::SetEdited(false);
            ShowFileInTitle();
            TemporaryProject::ForgetTemporarySave();
        }
        if (success && Takeover::IsOpenProject(path))
            OpenFile::stamp = OpenFile::StampOf(path);
    }
    if (!success && !path.isEmpty()) // no name: the user thought better of it
        SayOnTop(failure);
    if (callback)
        callback(success);
    if (success && hasChanged)
        ProgramRun::Instance->StartTask(SayInTurn(TextAbout("replacedChanged", path)));
}
