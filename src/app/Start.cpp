#include "app/Start.h"

#include "app/Program.h"
#include "board/ink/InkUtils.h"
#include "engine/Collider.h"
#include "engine/Log.h"
#include "engine/Machine.h"
#include "engine/MainLoop.h"
#include "engine/Preferences.h"
#include "engine/Script.h"
#include "files/AndroidImportManager.h"
#include "files/TemporaryProject.h"
#include "mainscreen/MainButtons.h"
#include "project/BoardManager.h"
#include "project/Main.h"
#include "project/ProjectTasks.h"
#include "repository/LumoSettings.h"
#include "repository/RepositoryManager.h"
#include "scene2d/Scene2d.h"
#include "shell/Deployment.h"
#include "shell/FileManagerSettings.h"
#include "shell/GoogleAnalyticsHelper.h"
#include "shell/LogUtils.h"
#include "shell/ProgramRun.h"
#include "shell/QualityDefines.h"
#include "shell/RemoteSettingsWrapper.h"
#include "shell/UserSettings.h"
#include "shell/localisation/QuendaManager.h"
#include "teamlibrary/StoredTeamsManager.h"
#include "ui/ActivityCount.h"
#include "ui/dialogs/ConfirmationDialog.h"
#include "ui/themes/ThemeManager.h"

#include <QCoreApplication>

namespace {

void ReportError(const Log::Message& message)
{
    if (message.type != Log::Type::ERROR && message.type != Log::Type::EXCEPTION)
        return;
    const QString type = message.type == Log::Type::ERROR ? QStringLiteral("Error") : QStringLiteral("Exception");
    const QString report = QStringLiteral("Message received: ") + type + '\n' + message.text + '\n' + message.stack;
    LogUtils::Log(report, true);
    GoogleAnalyticsHelper::LogException(report);
}

/// Once: with a full disk it would come with each choice.
void TellThatSavingFailed()
{
    static bool wasTold = false;
    if (ProgramRun::initFinished && !std::exchange(wasTold, true))
        DialogController::OpenConfirmationDialog(ConfirmationDialog::ok,
                                                 QuendaManager::GetOwnText(QStringLiteral("settingsNotSaved")));
}

/// The machine is shut down, say, and nobody could be asked: what is being typed goes into the copy, too.
void KeepWhatIsTyped()
{
    if (!TemporaryProject::HasTemporarySave() || !DialogController::HasOwnChanges())
        return;
    DialogController::ApplyOwnChanges();
    TemporaryProject::TemporarySave();
}

void SaveAtQuit()
{
    Log::Info(QStringLiteral("app quiting"));
    UserSettings::SaveSettingsToFile();
    if (Deployment::HandedOver(QCoreApplication::arguments()).isEmpty()) // else a project may have brought its own
        Program::RememberSport();
    if (!StoredTeamsManager::IsSaved())
        StoredTeamsManager::SaveFile();
    LogUtils::Close();
}

} // namespace

void Start::OnCreated()
{
    ProgramRun::Instance = this;
    Script::RegisterBusy([this] { return m_Start.IsRunning(); });
    Keep(Log::Written.Subscribe(ReportError));
    Keep(MainLoop::Paused.Subscribe(TemporaryProject::TemporarySave));
    Keep(MainLoop::Paused.Subscribe(ActivityCount::ForceHideActivity));
    Keep(MainLoop::Resumed.Subscribe(TemporaryProject::GoOn));
    Keep(MainLoop::Resumed.Subscribe(ActivityCount::RefreshActivity));
    Keep(MainLoop::Quitting.Subscribe(TemporaryProject::ForgetUnlessPutAside));
    Keep(MainLoop::Quitting.Subscribe(KeepWhatIsTyped));
    Keep(MainLoop::Quitting.Subscribe(SaveAtQuit));
    Keep(MainLoop::HandedOver.Subscribe(AndroidImportManager::HandOver));
    Keep(UserSettings::SavingFailed.Subscribe(TellThatSavingFailed));
    Keep(Preferences::SavingFailed.Subscribe(TellThatSavingFailed));
    ReadSettings();
}

void Start::ReadSettings()
{
    QuendaManager::InitializeEmpty();
    FileManagerSettings::Init();
    try {
        FileManagerSettings::LoadKeys(); // the settings are encrypted
    } catch (const std::exception&) {
        Log::CurrentException(); // files are plain then
    }
    UserSettings::LoadSettingsFromFile();
    LumoSettings::Load();
}

Task Start::Run()
{
    co_await BringUp();
    co_await Wait::EndOfFrame(); // the board stands on the screen, and what waited for that is done
}

Task Start::BringUp()
{
    const auto isComplete = qScopeGuard([] { MainLoop::HoldPicture(false); });
    QualityDefines::SetStartupQuality();
    QuendaManager::SetLanguage(UserSettings::m_SettingsLanguage);
    StartTask(FileManagerSettings::CreateSamplesFolder()); // goes on beside this one
    FileManagerSettings::ClearExportAndTempFolder();
    ThemeManager::Startup();
    co_await Wait::EndOfFrame(); // everything else in the scene has started

    Scene2d::LayOut();
    StoredTeamsManager::LoadAtStart(); // the first project begins with them
    BoardManager();
    InkUtils::DEFAULT_INK_Z = BoardManager::Field2DCollider()->WorldBounds().center.z - 0.01f;
    MainButtons::Instance()->Initialize();

    const QStringList names{QStringLiteral("language"), QStringLiteral("version")};
    const QStringList values{QuendaManager::GetCurrentLanguageCode(), Machine::Version()};
    GoogleAnalyticsHelper::LogEvent(UserSettings::GuidIsNew ? QStringLiteral("NewDevice") : QStringLiteral("StartApp"),
                                    names, values);
    ProgramRun::initFinished = true;
    Keep(RemoteSettingsWrapper::Updated.Subscribe(Main::HandleRemoteUpdate));
    Main::HandleRemoteUpdate();
    Keep(RemoteSettingsWrapper::Updated.Subscribe(
        [this] { StartTask(RepositoryManager::UpdatePredefinedRepostiories()); }));
    StartTask(RepositoryManager::UpdatePredefinedRepostiories());

    if (AndroidImportManager::IsProjectWaiting() && !TemporaryProject::IsTemporarySaveEdited())
        TemporaryProject::ForgetTemporarySave(); // the file takes its place, and nothing is lost
    TemporaryProject::OpenTemporarySave();
    StartTask(TemporaryProject::SaveNowAndThen());
    // Nobody sees the empty board before. A question, however, must be seen.
    while (ProjectTasks::IsProjectBusy() ||
           (AndroidImportManager::IsProjectWaiting() && !DialogController::IsDialogOpen()))
        co_await Wait::NextFrame();
}
