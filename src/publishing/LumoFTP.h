#pragma once

#include "engine/Event.h"
#include "engine/FtpConnection.h"
#include "engine/Task.h"
#include "repository/LumoProfile.h"
#include "shell/localisation/QuendaText.h"

#include <deque>
#include <memory>

/// Sends files to the online service, into a new folder there: one after the other, while more are still being made.
/// When that fails, or the program ends before, nothing stays there.
class LumoFTP
{
public:
    /// The folder is made on the profile's server.
    static std::shared_ptr<LumoFTP> Start(const LumoProfile& profile, const QString& baseFolder);

    LumoFTP(const LumoFTP&) = delete;
    ~LumoFTP();

    void AddFile(const QString& path);
    void Finish() { m_Finish = true; }                   ///< no more files will come
    void Cancel();                                       ///< takes back what was sent, unless it has ended
    static Task TakeBack(std::shared_ptr<LumoFTP> self); ///< what was sent, also once all has

    bool IsRunning() const { return m_Run.IsRunning(); }
    const QString& Error() const { return m_Error; } ///< for people, once it has ended; empty: all files are there
    const QString& FinalUrl() const { return finalUrl; }
    int FilesUploaded() const { return filesUploaded; }
    int TotalFiles() const { return totalFiles; }

private:
    using Result = FtpConnection::Result;
    using Trouble = FtpConnection::Trouble;

    LumoFTP(const LumoProfile& profile, const QString& baseFolder);
    static Task Run(std::shared_ptr<LumoFTP> self);
    TaskOf<Result> SendFiles(); ///< tells of the last one
    TaskOf<Result> SendFile(QString path);

    static constexpr int MAX_FAILURES = 3; ///< of all files together
    static constexpr int MAX_ATTEMPTS = 5; ///< to reach the server with one of them

    static constexpr qint64 LAST_MOMENTS = 3000; ///< in which the program's end waits for the server, in milliseconds

    const QString finalUrl;
    const QString m_Folder; ///< as the server knows it
    FtpConnection m_Connection;
    std::deque<QString> filesOnQueue;
    int totalFiles = 0;
    int filesUploaded = 0;
    bool m_Finish = false;
    bool m_IsCancelled = false;
    bool m_IsLeaving = false; ///< the last exchange with the server is under way
    bool m_IsQuitting = false;
    bool m_HasLeftovers = false;                                     ///< there is a folder, but not with all files
    QString m_Error = QuendaText::RepositoryErrors::UNKNOWN_ERROR(); ///< until it is known
    TaskHandle m_Run;
    Subscription m_Quitting;
};
