#include "repository/ui/ThumbDownloadManager.h"

#include "engine/Component.h"
#include "engine/WallClock.h"
#include "engine/WebRequest.h"
#include "shell/ProjectPaths.h"
#include "shell/RemoteSettingsWrapper.h"

#include <QFileInfo>

#include <algorithm>

namespace {

constexpr size_t MAX_CONCURRENT_DOWNLOADS = 50;
constexpr size_t MAX_WAITING = 50; ///< more cards are never in sight

int MaxThumbHeight()
{
    return std::clamp(RemoteSettingsWrapper::GetInt(QStringLiteral("publishing_thumb_height"), 120), 16, 2000);
}

QString FileOf(const IRepositoryProvider& provider, const ProjectDefinition& project)
{
    return provider.GetSavePublicProjectsFilePath() + project.project_id + QStringLiteral("_thumb.jpg");
}

/// There may be a newer one by now. Dates of servers tell it at once, if both clocks are right.
bool IsOld(const QString& file, const ProjectCard& card)
{
    constexpr int A_DAY = 24 * 60 * 60;
    const QDateTime kept = QFileInfo(file).lastModified();
    return kept < card.Date() || kept.secsTo(WallClock::Utc()) > A_DAY;
}

/// Gives it as it is kept.
QImage Store(const QString& file, const QImage& picture)
{
    const QImage small = picture.height() > MaxThumbHeight()
                             ? picture.scaledToHeight(MaxThumbHeight(), Qt::SmoothTransformation)
                             : picture;
    small.save(file, "JPG", 75);
    return small;
}

} // namespace

void ThumbDownloadManager::Keep(const IRepositoryProvider& provider, const ProjectDefinition& project, QImage picture)
{
    if (ProjectPaths::IsSafeName(project.project_id))
        Store(FileOf(provider, project), picture);
}

void ThumbDownloadManager::Need(const IRepositoryProvider& provider, const ProjectCards::Card& card)
{
    if (card->IsFolder() || !card->picture.isNull() || !ProjectPaths::IsSafeName(card->project->project_id))
        return;
    const QString file = FileOf(provider, *card->project);
    if (card->picture.load(file))
        m_Shown(card);
    if (!card->picture.isNull() && !IsOld(file, *card))
        return;
    if (card->project->thumbnail_url.isEmpty() || std::ranges::find(m_Queue, card, &Wanted::card) != m_Queue.end())
        return;
    m_Queue.push_back({card, file});
    if (m_Queue.size() > MAX_WAITING)
        m_Queue.pop_front(); // scrolled past; it asks again when it comes back
    DownloadItems();
}

void ThumbDownloadManager::Clear()
{
    m_Queue.clear();
    for (const TaskHandle& download : m_Downloads)
        download.End();
    m_Downloads.clear();
}

void ThumbDownloadManager::DownloadItems()
{
    std::erase_if(m_Downloads, [](const TaskHandle& download) { return !download.IsRunning(); });
    while (m_Downloads.size() < MAX_CONCURRENT_DOWNLOADS && !m_Queue.empty()) {
        Wanted wanted = std::move(m_Queue.back()); // those in sight came last
        m_Queue.pop_back();
        m_Downloads.push_back(m_Owner.StartTask(Download(std::move(wanted))));
    }
}

Task ThumbDownloadManager::Download(Wanted wanted)
{
    WebRequest request(wanted.card->project->thumbnail_url);
    request.Send();
    co_await request.Done();
    QImage picture;
    if (request.Error().isEmpty() && request.Status() == 200 && picture.loadFromData(request.Answer())) {
        wanted.card->picture = Store(wanted.file, picture);
        m_Shown(wanted.card);
    }
    co_await Wait::NextFrame(); // this one no longer counts then
    DownloadItems();
}
