#include "publishing/LumoFTP.h"

#include "engine/MainLoop.h"
#include "shell/LogUtils.h"
#include "shell/ProgramRun.h"

#include <QFileInfo>

#include <algorithm>

LumoFTP::LumoFTP(const LumoProfile& profile, const QString& baseFolder)
    : finalUrl(QStringLiteral("ftp://%1/%2").arg(profile.GetPostURL(), baseFolder)), m_Folder(finalUrl.section('/', 3)),
      m_Connection(finalUrl.section('/', 2, 2), profile.GetFTPAccount(), profile.GetFTPPwd()),
      m_Quitting(MainLoop::Quitting.Subscribe([this] { // or the program's end would wait for the server
          m_IsQuitting = true;
          m_Connection.SetTimeLeft(m_IsLeaving ? LAST_MOMENTS : 0);
      }))
{
}

LumoFTP::~LumoFTP()
{
    if (!m_HasLeftovers)
        return;
    m_Connection.SetTimeLeft(LAST_MOMENTS);
    m_Connection.DeleteFolder(m_Folder);
}

std::shared_ptr<LumoFTP> LumoFTP::Start(const LumoProfile& profile, const QString& baseFolder)
{
    const std::shared_ptr<LumoFTP> queue(new LumoFTP(profile, baseFolder));
    queue->m_Run = ProgramRun::Instance->StartTask(Run(queue));
    return queue;
}

void LumoFTP::Cancel()
{
    if (!m_Run.IsRunning() || m_IsLeaving)
        return;
    m_IsCancelled = true;
    m_Connection.SetTimeLeft(0);
}

void LumoFTP::AddFile(const QString& path)
{
    if (std::ranges::find(filesOnQueue, path) != filesOnQueue.end())
        return;
    filesOnQueue.push_back(path);
    ++totalFiles;
}

Task LumoFTP::Run(std::shared_ptr<LumoFTP> self)
{
    Result result;
    const auto makeFolder = [&] {
        result = self->m_Connection.MakeFolder(self->m_Folder);
        self->m_HasLeftovers = result.trouble != Trouble::REFUSED; // it may be there even if we were not told
    };
    co_await Wait::Work(makeFolder);
    if (result.IsOk())
        result = co_await self->SendFiles();
    const auto leave = [&] {
        if (self->m_HasLeftovers && (!result.IsOk() || self->m_IsCancelled))
            self->m_Connection.DeleteFolder(self->m_Folder);
        self->m_HasLeftovers = false;
        self->m_Connection.Close();
    };
    self->m_IsLeaving = true;
    self->m_Connection.SetTimeLeft(self->m_IsQuitting ? LAST_MOMENTS : FtpConnection::NO_LIMIT);
    co_await Wait::Work(leave);
    self->m_Error = result.IsOk()                           ? QString()
                    : !result.reason.isEmpty()              ? result.reason
                    : result.trouble == Trouble::UNREADABLE ? QuendaText::RepositoryErrors::FAILED_TO_READ_LOCAL()
                                                            : QuendaText::RepositoryErrors::NETWORK_ERROR();
    LogUtils::Log(QStringLiteral("Sending ended: ") + self->m_Error, false);
}

Task LumoFTP::TakeBack(std::shared_ptr<LumoFTP> self)
{
    while (self->IsRunning())
        co_await Wait::NextFrame();
    if (self->m_IsCancelled || !self->Error().isEmpty()) // it has done so itself
        co_return;
    const auto remove = [&self] {
        self->m_Connection.DeleteFolder(self->m_Folder);
        self->m_Connection.Close();
    };
    co_await Wait::Work(remove);
}

TaskOf<LumoFTP::Result> LumoFTP::SendFiles()
{
    Result result;
    int failures = 0;
    const auto hasWork = [this] { return m_Finish || m_IsCancelled || !filesOnQueue.empty(); };
    for (;;) {
        co_await Wait::Until(hasWork);
        if (m_IsCancelled || filesOnQueue.empty())
            co_return result;
        const QString path = filesOnQueue.front();
        filesOnQueue.pop_front();
        result = co_await SendFile(path);
        if (m_IsCancelled)
            co_return result;
        if (result.IsOk())
            ++filesUploaded;
        else if (++failures == MAX_FAILURES || result.trouble == Trouble::UNREADABLE)
            co_return result;
        else
            filesOnQueue.push_back(path); // after the others, when the trouble may be over
    }
}

TaskOf<LumoFTP::Result> LumoFTP::SendFile(QString path)
{
    const QString place = m_Folder + QLatin1Char('/') + QFileInfo(path).fileName();
    Result result;
    const auto store = [&] { result = m_Connection.Store(path, place); };
    int attempts = 0;
    do
        co_await Wait::Work(store);
    while (result.trouble == Trouble::UNREACHABLE && !m_IsCancelled && ++attempts < MAX_ATTEMPTS);
    co_return result;
}
