#pragma once

#include "clouds/CloudFixture.h"
#include "clouds/DropboxService.h"
#include "clouds/GoogleService.h"
#include "clouds/dropbox/DropboxManager.h"
#include "clouds/google/GDriveManager.h"
#include "engine/Guid.h"
#include "shell/DeployedWith.h"
#include "ui/dialogs/TextInputDialog.h"

/// Both drives as tests see them.
struct OnDropbox
{
    explicit OnDropbox(MemoryAccount& account) : service(account) {}
    Json Settings() const { return {{"dropbox", service.Settings()}}; }
    /// What the coach does with the page's code.
    static void Enter()
    {
        ASSERT_TRUE(WebListener::StepUntil([] { return DialogController::Get<TextInputDialog>()->IsShown(); }));
        // The service compares the code exactly, so signing in works only if the blank and the
        // line break are trimmed off.
        DialogController::Get<TextInputDialog>()->setProperty("input", QStringLiteral(" %1\n").arg(DriveService::CODE));
        DialogController::Get<TextInputDialog>()->OkButtonClicked();
    }
    // What Download takes as its source: the path here, the file's id on the other drive.
    static QString NameOf(const SyncManagerProvider::RemoteFile& file) { return file.fullpath; }
    const std::vector<QByteArray>& Earlier() const { return service.account.earlier; }

    DropboxService service;
    DropboxManager provider;
};

struct OnGoogle
{
    // The account goes unused, since this service holds the files and their earlier contents
    // itself.
    explicit OnGoogle(MemoryAccount&) {}
    Json Settings() const { return {{"google", service.Settings()}}; }
    static void Enter() {}
    static QString NameOf(const SyncManagerProvider::RemoteFile& file) { return file.fileid; }
    const std::vector<QByteArray>& Earlier() const { return service.earlier; }

    GoogleService service;
    GDriveManager provider;
};

/// A coach who is signed in to a drive.
template <class Drive>
class DriveFixture : public CloudFixture
{
protected:
    using Provider = SyncManagerProvider;

    DriveFixture()
    {
        UserSettings::m_UserGuid = Guid::New();
        SignIn();
    }
    // Runs before the members are destroyed, so tasks still under way end while their provider and
    // service exist.
    ~DriveFixture() override { ProgramRun::Instance->EndTasks(); }

    // True once the task has ended, however it went; false if StepUntil gave up first.
    static bool Run(Task task)
    {
        const TaskHandle running = ProgramRun::Instance->StartTask(std::move(task));
        return WebListener::StepUntil([&] { return !running.IsRunning(); });
    }

    bool SignIn()
    {
        bool isIn = false;
        const TaskHandle login = ProgramRun::Instance->StartTask(drive.provider.Login(
            [&](bool succeeded, const QString&, const Provider::MaybeError&) { isIn = succeeded; }));
        // The page must be there as soon as StartTask returns; without one there is nothing to
        // wait for.
        if (!browser.page || !WebListener::StepUntil([&] { return browser.page->IsDone(); }))
            return false;
        EXPECT_TRUE(browser.page->IsOk()) << browser.page->Answer().toStdString();
        drive.Enter();
        return WebListener::StepUntil([&] { return !login.IsRunning(); }) && isIn;
    }

    /// The error, null without one; "silent" if no one was called back.
    QString Upload(const QString& path, const QByteArray& content, const QDateTime& changed, const QString& id = {},
                   const QString& tags = {})
    {
        Make("Sent.pej2", content, changed);
        QString told("silent");
        // The quoted Z is written as it stands, without conversion, so the time has to be in UTC
        // already.
        const QString time = changed.toString("yyyy-MM-ddTHH:mm:ss'Z'");
        EXPECT_TRUE(
            Run(drive.provider.UploadFile(path, Place("Sent.pej2"), id, time, tags,
                                          [&](bool success, const Provider::MaybeError& error, const QString& fileId) {
                                              told = error ? error->message : QString();
                                              EXPECT_EQ(success, !error);
                                              EXPECT_EQ(success, !fileId.isEmpty());
                                          },
                                          {}, {})));
        return told;
    }
    QString Download(const QString& from, const QString& place)
    {
        QString told("silent");
        EXPECT_TRUE(Run(drive.provider.DownloadFile(from, Place(place),
                                                    [&](int succeeded, int failed, const Provider::MaybeError& error) {
                                                        told = error ? error->message : QString();
                                                        // These are counts of files: 1 and 0 on success, 0
                                                        // and 1 on failure.
                                                        EXPECT_EQ(succeeded, !error);
                                                        EXPECT_EQ(failed, error.has_value());
                                                    },
                                                    {}, {})));
        return told;
    }
    /// The files, or none and the error.
    Provider::RemoteFiles List()
    {
        Provider::RemoteFiles files;
        listingError = "silent";
        EXPECT_TRUE(Run(drive.provider.GetRemoteFiles(
            [&](int, int, const Provider::MaybeError& error, const Provider::RemoteFiles& listed) {
                listingError = error ? error->message : QString();
                files = listed;
            },
            {})));
        // Files come with a null error, or a text comes without files. "silent" passes as such a
        // text, so a test that cares has to look for it.
        EXPECT_EQ(files.has_value(), listingError.isNull());
        return files;
    }

    Browser browser;
    Drive drive{account};
    // Declared after drive, because the settings contain the address of its service.
    const DeployedWith deployed{{{"clouds", drive.Settings()}}};
    QString listingError;
};
