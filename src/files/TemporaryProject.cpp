#include "files/TemporaryProject.h"

#include "animation3d/AnimatedBoard3DManager.h"
#include "board/BoardView.h"
#include "board/EditingMode.h"
#include "board/OpenProject.h"
#include "board/files/FileSaveManager.h"
#include "engine/Log.h"
#include "engine/Preferences.h"
#include "engine/Storage.h"
#include "files/ArrivingProjects.h"
#include "files/ProjectFolders.h"
#include "project/OpenFile.h"
#include "project/ProjectTasks.h"
#include "project/Takeover.h"
#include "shell/FileManagerSettings.h"
#include "shell/ProgramRun.h"
#include "shell/Sports.h"
#include "shell/localisation/QuendaManager.h"
#include "tools/ToolbarController.h"
#include "ui/dialogs/ConfirmationDialog.h"

#include <QDir>
#include <QFile>
#include <QFileInfo>

namespace {

QString OfThisSport(const char* name)
{
    const int sport = static_cast<int>(Sports::m_CurrentSport);
    return QLatin1String(name) + (sport == 0 ? QString() : QString::number(sport));
}

QString Mark()
{
    return QStringLiteral("TemporarySave") + QString::number(static_cast<int>(Sports::m_CurrentSport));
}

// What stands at the mark: one more with each start that opens the copy, until it has been on show for a while.
constexpr int WAITS = 1;
constexpr int WAITS_ONCE_MORE = 2; ///< the program has ended with it, but that need not have been its fault

/// Also where a second window of this sport has noted something else since: this one would not notice.
void Note(const QString& key, int value)
{
    Preferences::ReadAgain(key);
    Preferences::SetInt(key, value);
}

/// This window or that one has left work there that is saved nowhere else. That one may also have taken the mark away.
bool HoldsUnsavedWork()
{
    for (const QString& key : {Mark(), OfThisSport("BoardFileEdited")})
        Preferences::ReadAgain(key);
    return Preferences::Int(Mark()) != 0 && Preferences::Int(OfThisSport("BoardFileEdited"), 1) != 0;
}

/// It does not end the program.
Task TrustCopy()
{
    constexpr float A_WHILE = 5;
    co_await Wait::Seconds(A_WHILE);
    if (Preferences::Int(Mark()) > WAITS)
        Preferences::SetInt(Mark(), WAITS);
}

/// It stays on this device, as what is noted about it does.
QString CopyPath()
{
    return Storage::DataFolder() + QLatin1Char('/') + OfThisSport("TemporarySave") + FileManagerSettings::SAVE_FILE_EXT;
}

} // namespace

void TemporaryProject::TemporarySave()
{
    s_IsPutAside = true;
    if (!ProgramRun::initFinished)
        return;
    if (!s_Opening.expired()) { // the last copy is still the newest
        Note(Mark(), WAITS);
        return;
    }
    EditingMode::WorkEnds();
    const bool isUnchanged = !OpenProject::m_CurrentFileEdited && !DialogController::HasOwnChanges();
    if (isUnchanged && !s_HasLentChanges && HoldsUnsavedWork())
        return; // of a second window
    if (isUnchanged && QDir::cleanPath(OpenProject::m_CurrentBoardFile) ==
                           QDir::cleanPath(FileManagerSettings::GetTutorialProjectPath())) {
        ForgetTemporarySave();
        QFile::remove(CopyPath());
        return;
    }
    Save();
}

Task TemporaryProject::SaveNowAndThen()
{
    constexpr float MINUTE = 60;
    int saved = OpenProject::m_Changes;
    const auto isDue = [&saved] { // when nobody feels it
        return Takeover::IsAtRest() && !OpenProject::m_CurrentBoardView->IsPlaying() &&
               !AnimatedBoard3DManager::isPlaying && !s_HasEnded &&
               ((OpenProject::m_CurrentFileEdited && (OpenProject::m_Changes != saved || !HoldsUnsavedWork())) ||
                DialogController::HasOwnChanges() || (s_HasLentChanges && HasTemporarySave()));
    };
    for (;;) {
        co_await Wait::Seconds(MINUTE);
        while (!isDue())
            co_await Wait::Seconds(1);
        if (Save()) // else once more in a minute, when there may be room
            saved = OpenProject::m_Changes;
    }
}

bool TemporaryProject::Save()
{
    bool isStored = false;
    DialogController::LendOwnChanges([&isStored] { isStored = FileSaveManager::SaveBoards(CopyPath()); });
    // What is noted belongs to the copy, so it waits until that is on the disk.
    if (!isStored) {
        Log::Error(QStringLiteral("The open project could not be copied for the next start"));
        return false;
    }
    const int index = OpenProject::GetCurrentBoardAsAnimated() ? -OpenProject::m_CurrentAnimationBoardIndex
                                                               : OpenProject::m_CurrentBoardIndex;
    for (const char* const name : {"BoardFile", "BoardFileStamp"})
        Preferences::ReadAgain(OfThisSport(name));
    NoteFile();
    s_IsOwn = true;
    s_HasLentChanges = DialogController::HasOwnChanges();
    Note(OfThisSport("CurrentBoardIndex"), index);
    Note(OfThisSport("BoardFileEdited"), OpenProject::m_CurrentFileEdited || s_HasLentChanges);
    Note(Mark(), WAITS);
    return true;
}

void TemporaryProject::NoteFile()
{
    const QString open = OpenProject::m_CurrentBoardFile;
    const QString file = open.isEmpty() ? ArrivingProjects::ReplacedOpenFile() : open;
    Preferences::SetString(OfThisSport("BoardFile"), file);
    Preferences::SetString(OfThisSport("BoardFileStamp"), file.isEmpty() ? QString() : OpenFile::stamp);
}

void TemporaryProject::ForgetTemporarySave()
{
    if (HasTemporarySave())
        Note(Mark(), 0);
    s_IsOwn = s_HasLentChanges = false;
}

void TemporaryProject::ForgetUnlessPutAside()
{
    if (!s_Opening.expired()) // nobody has seen it yet
        Note(Mark(), WAITS);
    else if (!s_IsPutAside && ProgramRun::initFinished)
        ForgetTemporarySave();
    s_HasEnded = true; // tasks still run, and none of them shall copy what someone has just refused to save
}

bool TemporaryProject::HasTemporarySave()
{
    return s_IsOwn && Preferences::Int(Mark()) != 0;
}

bool TemporaryProject::IsTemporarySaveEdited()
{
    return HasTemporarySave() && Preferences::Int(OfThisSport("BoardFileEdited"), 1) != 0;
}

void TemporaryProject::PutAmongProjects()
{
    const QString file = Preferences::String(OfThisSport("BoardFile"));
    const QString name = file.isEmpty() ? QStringLiteral("Veldrin") : ProjectFolders::NameFor(file);
    const QString place = Storage::FreePath(ProjectFolders::ProjectIn(ProjectFolders::Root(), name));
    const bool isEdited = IsTemporarySaveEdited();
    ForgetTemporarySave();
    if (isEdited && Storage::Replace(CopyPath(), place))
        DialogController::Say(
            QuendaManager::GetOwnText(QStringLiteral("unsavedPutAside")).arg(QFileInfo(place).completeBaseName()));
}

void TemporaryProject::OpenTemporarySave()
{
    s_IsOwn = Preferences::Int(Mark()) != 0;
    if (Preferences::Int(Mark()) > WAITS_ONCE_MORE)
        return PutAmongProjects();
    if (!s_IsOwn)
        return;
    Log::Info(QStringLiteral("Open temporary project"));
    ToolbarController::CloseToolbars();
    const bool isEdited = IsTemporarySaveEdited();
    Note(Mark(), Preferences::Int(Mark()) + 1); // it must not end the program at each start
    const QString file = Preferences::String(OfThisSport("BoardFile"));
    const QString stamp = OpenFile::StampOf(file);
    const QString noted = Preferences::String(OfThisSport("BoardFileStamp"));
    // Another device or window has saved it since: the copy must not take its place.
    const bool isReplaced = !stamp.isEmpty() && !noted.isEmpty() && stamp != noted;
    const auto opening = std::make_shared<char>();
    s_Opening = opening;
    if (isReplaced && !isEdited && ArrivingProjects::IsWhole(file))
        return ProjectTasks::OpenBoardFile(file, false, -1, QString(), [opening](bool) {});
    const int index = Preferences::Int(OfThisSport("CurrentBoardIndex"));
    ProjectTasks::OpenBoardAndSelect(CopyPath(), index < 0, std::abs(index), true, [=](bool isWhole) {
        Q_UNUSED(opening)
        if (!isWhole) // the next save would replace the coach's file by a part of it
            return ForgetTemporarySave();
        if (!isReplaced) {
            OpenProject::m_CurrentBoardFile = file;
            OpenFile::stamp = noted;
        }
        ProjectTasks::ShowFileInTitle();
        OpenProject::SetEdited(isEdited || stamp != noted);
        NoteFile();
        Note(OfThisSport("BoardFileEdited"), OpenProject::m_CurrentFileEdited);
        ProgramRun::Instance->StartTask(TrustCopy());
        if (isReplaced && isEdited)
            DialogController::Say(
                QuendaManager::GetOwnText(QStringLiteral("openedReplaced")).arg(QFileInfo(file).completeBaseName()));
    });
}
