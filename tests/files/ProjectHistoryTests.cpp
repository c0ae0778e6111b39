#include "engine/Clock.h"
#include "engine/FileStamp.h"
#include "engine/MainLoop.h"
#include "engine/Preferences.h"
#include "engine/Random.h"
#include "engine/Storage.h"
#include "files/AndroidImportManager.h"
#include "files/ArrivingProjects.h"
#include "files/FileDialog.h"
#include "files/TemporaryProject.h"
#include "files/ThrashManager.h"
#include "mainscreen/MenuButtons.h"
#include "project/OpenFile.h"
#include "project/ProjectFixture.h"
#include "project/ProjectTasks.h"
#include "project/Takeover.h"
#include "shell/ProgramRun.h"
#include "shell/localisation/QuendaText.h"
#include "ui/dialogs/ConfirmationDialog.h"
#include "ui/dialogs/MultiSelectionDialog.h"
#include "ui/dialogs/SystemFileDialog.h"
#include "ui/dialogs/TextInputDialog.h"

#include <QDir>
#include <QElapsedTimer>
#include <QRegularExpression>

#include <set>

namespace {

/// A coach works on projects at random: saves, renames and deletes them, is called away, and comes back after a crash.
/// Some of the projects lie elsewhere. Meanwhile other windows and devices do the same. Each change makes a version of
/// its own: the name of the first board.
class ProjectHistoryTests : public ProjectFixture
{
protected:
    ProjectHistoryTests()
    {
        ProgramRun::Instance = SceneObject::Create(QStringLiteral("Shell"))->Add<Component>();
        ProgramRun::initFinished = true;
        QDir().mkpath(Elsewhere());
        m_Copying = ProgramRun::Instance->StartTask(TemporaryProject::SaveNowAndThen());
    }

    void Play(unsigned seed, int steps)
    {
        m_Random = Random(seed);
        m_Log = QStringList{QStringLiteral("seed %1").arg(seed)};
        for (int step = 0; step < steps && !HasFailure(); ++step) {
            Do(m_Random.Int(0, 20));
            Answer();
            ExpectNothingLost();
        }
    }

    static void Pass(float seconds)
    {
        Clock::SetCaptureRate(1 / seconds);
        MainLoop::StepFrame();
        Clock::SetCaptureRate(0);
        MainLoop::StepFrame();
    }

private:
    // ---- Versions
    static QString Live() { return Board(1)->m_BoardName; }
    QString NewVersion(const QString& madeFrom)
    {
        const QString version = QStringLiteral("version%1.").arg(++m_Versions);
        m_Parents[version] = madeFrom;
        return version;
    }
    static QString VersionIn(const QString& path)
    {
        static const QRegularExpression VERSION("version[0-9]+\\.");
        QByteArray plain;
        FileManagerSettings::LoadXmlFile(path, plain);
        return VERSION.match(QString::fromUtf8(plain)).captured();
    }
    /// As another program saves it. False: nobody has worked on it yet.
    bool ChangeFile(const QString& path)
    {
        const QString before = VersionIn(path);
        QByteArray plain;
        return !before.isEmpty() && FileManagerSettings::LoadXmlFile(path, plain) &&
               FileManagerSettings::SaveXmlFile(path, plain.replace(before.toUtf8(), NewVersion(before).toUtf8()));
    }
    static QString Elsewhere() { return qEnvironmentVariable("VELDRIN_HOME") + "/Club/"; }
    static QStringList Projects()
    {
        QStringList paths = Storage::FilesBelow(Elsewhere());
        for (const ProjectFolders::Project& project : ProjectFolders::Projects(ProjectFolders::Root(), true))
            paths.append(project.path);
        return paths;
    }
    std::string Log() const { return m_Log.join('\n').toStdString(); }
    void ExpectNothingLost()
    {
        std::vector<QString> found(m_GivenUp.begin(), m_GivenUp.end());
        found.push_back(Live());
        const QStringList trash = Storage::FilesBelow(FileManagerSettings::GetApplicationThrashPath(), ".pej2");
        for (const QString& path : Projects() + trash)
            found.push_back(VersionIn(path));
        std::set<QString> kept;
        while (!found.empty()) { // whoever changes a project has seen what it was made from
            const QString version = found.back();
            found.pop_back();
            if (const auto known = m_Parents.find(version); kept.insert(version).second && known != m_Parents.end())
                found.push_back(known->second);
        }
        for (const auto& [version, parent] : m_Parents)
            ASSERT_TRUE(kept.contains(version)) << "lost: " << version.toStdString() << '\n' << Log();
        const QString file = OpenProject::m_CurrentBoardFile;
        if (OpenProject::m_CurrentFileEdited)
            return;
        m_Unsaved.clear();
        if (!file.isEmpty() && OpenFile::StampOf(file) == OpenFile::stamp) {
            ASSERT_EQ(VersionIn(file), m_Parents.contains(Live()) ? Live() : "") << Log();
        }
    }

    // ---- What happens
    void Do(int what)
    {
        const QString any = AnyOf(Projects());
        const bool isElsewhere = any.startsWith(Elsewhere());
        m_Log << QStringLiteral("%1: %2 is open, %3 edited").arg(what).arg(OpenProject::m_CurrentBoardFile, Live());
        if (any.isEmpty() && what > 6 && what < 13)
            return;
        switch (what) {
        case 0:
            return MenuButtons::SaveButtonClicked();
        case 1:
            return MenuButtons::SaveAsButtonClicked();
        case 2:
            return MenuButtons::NewProjectButtonClicked();
        case 3:
            return MenuButtons::OpenButtonClicked();
        case 4:
            TemporaryProject::TemporarySave();
            m_Unsaved.clear();
            return m_Random.Int(0, 2) == 0 ? TemporaryProject::GoOn() : StartAgain();
        case 5: // a crash
            m_GivenUp.merge(m_Unsaved);
            return StartAgain();
        case 6:
            m_GivenUp.insert(Live());
            TemporaryProject::ForgetUnlessPutAside();
            return StartAgain();
        case 7:
            return AndroidImportManager::AndroidProjectImported(any);
        case 8: // another window
            ChangeFile(any);
            return;
        case 9:
            if (!isElsewhere)
                ThrashManager::instance().DeleteFile(any);
            return;
        case 10:
            QFile::rename(any, ProjectFolders::ProjectIn(ProjectFolders::Root(), Name()));
            return;
        case 11: // a sync
        case 12:
            if (!isElsewhere)
                m_Arriving = ProgramRun::Instance->StartTask(Sync(any, what == 11));
            return;
        case 13: // time enough for a copy
            Pass(61);
            m_Unsaved.clear();
            return;
        case 14:
            return MenuButtons::AskToQuit();
        default:
            Board(1)->m_BoardName = NewVersion(Live());
            OpenProject::SetEdited(true);
            m_Unsaved.insert(Live());
        }
    }
    Task Sync(QString path, bool isDeleted)
    {
        const QString arrived = FileManagerSettings::GetTempFilePath(FileManagerSettings::SAVE_FILE_EXT);
        ArrivingProjects arriving;
        if (isDeleted)
            arriving.Delete(path);
        else if (Storage::Copy(path, arrived) && ChangeFile(arrived))
            arriving.PutInPlace(arrived, path, FileStamp(path));
        co_await arriving.Finish();
    }
    /// The next run of the program
    void StartAgain()
    {
        const QString mark = QStringLiteral("TemporarySave0");
        const int waits = Preferences::Int(mark);
        const auto finish = [] {
            while (ProjectTasks::IsProjectBusy())
                MainLoop::StepFrame();
        };
        m_Copying.End();
        TemporaryProject::GoOn();
        ProjectTasks::NewBoardFile();
        finish();
        Preferences::SetInt(mark, waits);
        TemporaryProject::OpenTemporarySave();
        finish();
        m_Copying = ProgramRun::Instance->StartTask(TemporaryProject::SaveNowAndThen());
        Pass(6);
    }

    // ---- What the coach answers, until nobody asks any more
    void Answer()
    {
        auto* names = DialogController::Get<TextInputDialog>();
        auto* trash = DialogController::Get<MultiSelectionDialog>();
        auto* browser = DialogController::Get<FileDialog>();
        auto* system = DialogController::Get<SystemFileDialog>();
        const auto isBusy = [this] {
            return ProjectTasks::IsProjectBusy() || AndroidImportManager::IsProjectWaiting() || m_Arriving.IsRunning();
        };
        for (bool isOver = false; !isOver;) {
            for (int frame = 0; frame < 3; ++frame)
                MainLoop::StepFrame();
            const bool isOpen = DialogController::IsDialogOpen();
            if (isOpen && OpenProject::m_CurrentFileEdited && m_Random.Int(0, 10) == 0)
                MenuButtons::CloseWindow(); // over whatever is asked
            if (ConfirmationDialog* question = DialogController::OpenQuestion())
                AnswerQuestion(*question);
            else if (names->IsShown()) {
                names->setProperty("input", Name());
                names->OkButtonClicked();
                if (names->IsShown()) { // it is taken, say
                    DialogController::OpenQuestion()->OkButtonClicked();
                    names->CancelButtonClicked();
                }
            } else if (trash->IsShown()) {
                if (trash->items->Count() > 0)
                    trash->items->Toggle(m_Random.Int(0, trash->items->Count()));
                trash->items->IsAnyTicked() ? trash->OkButtonClicked() : trash->CancelButtonClicked();
            } else if (system->IsShown()) {
                const QString file =
                    system->IsOpen() ? AnyOf(Storage::FilesBelow(Elsewhere())) : Elsewhere() + Name() + ".pej2";
                m_Log << QStringLiteral("    elsewhere ") + file;
                file.isEmpty() || m_Random.Int(0, 5) == 0 ? system->CancelButtonClicked()
                                                          : system->Picked(QUrl::fromLocalFile(file));
            } else if (browser->IsShown())
                Browse(*browser);
            else
                isOver = !isBusy();
        }
    }
    void AnswerQuestion(ConfirmationDialog& question)
    {
        const QString text = question.property("dialogText").toString();
        int answer = question.IsQuestion() ? m_Random.Int(0, question.HasCancel() ? 3 : 2) : 3;
        if (text == QuendaText::Confirmation::QUIT_TEXT() ||
            (text == QuendaText::Confirmation::SAVE_CHANGES_QUIT_TEXT() && answer == 1))
            answer = 2; // whoever quits has seen enough
        m_Log << QStringLiteral("    %1 %2").arg(text, QStringList{"Yes", "No", "Cancel", "OK"}[answer]);
        if (answer == 1 && (text == QuendaText::Confirmation::SAVE_CHANGES_TEXT() ||
                            text == QuendaText::Confirmation::SAVE_CHANGES_NEW_PROJECT_TEXT()))
            m_GivenUp.insert(Live());
        question.EndDialog(ConfirmationDialog::DialogResult::Value(answer));
    }
    void Browse(FileDialog& browser)
    {
        browser.SelectFolder(m_Random.Int(0, int(FileDialog::State()["folders"].size())));
        if (const int count = int(FileDialog::State()["projects"].size()); count > 0)
            browser.SelectFile(m_Random.Int(0, count));
        const int what = m_Random.Int(0, 12);
        m_Log << QStringLiteral("    browser %1: %2").arg(what).arg(QString::fromStdString(FileDialog::State().dump()));
        switch (what) {
        case 0:
            return browser.DeleteFileButtonClicked();
        case 1:
            return browser.RenameFileButtonClicked();
        case 2:
            return browser.MoveFile(m_Random.Int(0, int(FileDialog::State()["folders"].size())));
        case 3:
            return browser.OnRecoverFilesFolders();
        case 4:
            return browser.AddFolderButtonClicked();
        case 5:
            return browser.RenameFolderButtonClicked();
        case 6:
            return browser.DeleteFolderButtonClicked();
        case 7:
            return browser.CancelButtonClicked();
        case 8:
        case 9:
            return browser.OtherPlaceButtonClicked();
        default:
            browser.setProperty("saveName", Name());
            browser.IsOpening() && FileDialog::State()["project"].is_null() ? browser.CancelButtonClicked()
                                                                            : browser.OkButtonClicked();
        }
    }
    QString AnyOf(const QStringList& list)
    {
        return list.isEmpty() ? QString() : list[m_Random.Int(0, int(list.size()))];
    }
    QString Name() { return AnyOf({"Corner", "corner", "Press", "Cup"}); }

    Random m_Random;
    int m_Versions = 0;
    std::map<QString, QString> m_Parents; ///< all versions, and what each was made from
    std::set<QString> m_GivenUp;          ///< by someone who was asked, or in a crash
    std::set<QString> m_Unsaved;          ///< nor put aside
    TaskHandle m_Arriving;
    TaskHandle m_Copying;
    QStringList m_Log;
};

TEST_F(ProjectHistoryTests, WhatCouldNotBeCopiedIsCopiedOnceThatIsPossible)
{
    const QString inTheWay = Storage::DataFolder() + "/TemporarySave.pej2";
    ASSERT_TRUE(QDir().mkdir(inTheWay));
    OpenProject::SetEdited(true);
    Pass(61);
    EXPECT_FALSE(TemporaryProject::HasTemporarySave());
    ASSERT_TRUE(QDir().rmdir(inTheWay));
    Pass(61);
    EXPECT_TRUE(TemporaryProject::HasTemporarySave());
}

TEST_F(ProjectHistoryTests, LoseNoWork)
{
    const int seconds = qEnvironmentVariableIntValue("VELDRIN_SECONDS");
    const int first = qEnvironmentVariableIntValue("VELDRIN_SEED");
    QElapsedTimer time;
    time.start();
    for (int seed = first; (seed < first + 10 || time.elapsed() < 1000 * seconds) && !HasFailure(); ++seed)
        Play(unsigned(seed), 60);
}

} // namespace
