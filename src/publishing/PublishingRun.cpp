#include "publishing/PublishingRun.h"

#include "animation2d/AnimatedBoardManager.h"
#include "animation2d/BoardPlayback.h"
#include "board/AnimatedBoardView.h"
#include "board/CurrentAnimation.h"
#include "board/OpenProject.h"
#include "board/YoutubeVideoList.h"
#include "engine/Storage.h"
#include "mainscreen/MainButtons.h"
#include "project/BoardManager.h"
#include "shell/FileManagerSettings.h"
#include "shell/ProgramRun.h"
#include "shell/RemoteSettingsWrapper.h"
#include "shell/localisation/QuendaText.h"
#include "ui/ActivityCount.h"
#include "view3d/Board3DManager.h"

#include <QFile>
#include <QScopeGuard>

#include <algorithm>

namespace {

/// A drill may be described in words alone, or by a video.
bool IsDescribed(const BoardView& board)
{
    const QString notes = board.m_BoardComments + board.m_NotesPlayers + board.m_NotesSpace + board.m_NotesIntensity +
                          board.m_NotesTime + board.m_NotesRest + board.m_NotesRepetition + board.m_FC1 + board.m_FC2 +
                          board.m_FC3 + board.m_FC4;
    return !notes.isEmpty() || !board.m_VideoList->list.empty() ||
           std::ranges::any_of(board.m_TextObjects.textList, &TextView::IsPlaced);
}

} // namespace

void PublishingRun::Start(const Preset* preset, Route route, std::function<void(bool)> finished)
{
    if (Board3DManager::IsShown())
        MainButtons::Instance()->Close3D(); // pages show the boards themselves
    ProgramRun::Instance->StartTask(Run(preset, std::move(route), std::move(finished)));
}

Task PublishingRun::Run(const Preset* preset, Route route, std::function<void(bool)> finished)
{
    bool isCancelled = false;
    {
        TaskHandle way;
        PublishingRun run(preset, [&] {
            isCancelled = true;
            way.End();
        });
        const auto ended = qScopeGuard([&way] { way.End(); }); // before what it works with
        way = ProgramRun::Instance->StartTask(route(run));
        while (way.IsRunning())
            co_await Wait::NextFrame();
    }
    finished(isCancelled);
}

PublishingRun::PublishingRun(const Preset* preset, std::function<void()> cancel)
    : m_Preset(preset), m_Activity(QuendaText::Activities::EXPORTING(), std::move(cancel)),
      m_Folder(FileManagerSettings::GetTemporaryDirectory()), m_BoardBefore(OpenProject::m_CurrentBoardView),
      m_FrameBefore(std::max(CurrentAnimation::GetCurrentAnimatedBoardFrame(), 0))
{
}

PublishingRun::~PublishingRun()
{
    Storage::DeleteTree(m_Folder);
    if (m_BoardBefore != OpenProject::m_CurrentBoardView || OpenProject::IsCurrentBoardAnimated())
        BoardManager::SelectBoard(m_BoardBefore) || BoardManager::SelectAnimationBoard(m_BoardBefore, m_FrameBefore);
}

PublishingRun::Boards PublishingRun::GetBoards(bool isAnimated)
{
    const Boards& all = isAnimated ? OpenProject::m_AnimationBoardViewList : OpenProject::m_BoardViewList;
    Boards boards;
    std::copy_if(all.begin() + 1, all.end(), std::back_inserter(boards), // without the template
                 [](const std::shared_ptr<BoardView>& board) { return !board->IsEmptyBoard() || IsDescribed(*board); });
    return boards;
}

// ---- Files

QString PublishingRun::PathOf(const QString& name) const
{
    return Storage::Join(m_Folder, name);
}

Task PublishingRun::Select(std::shared_ptr<BoardView> board)
{
    if (!BoardManager::SelectBoard(board))
        BoardManager::SelectAnimationBoard(board);
    co_await Wait::NextFrame(); // what follows the players is there by then
}

Task PublishingRun::MakeImage(QString path)
{
    std::shared_ptr<Picture> picture;
    const auto made = [&picture](std::shared_ptr<Picture> stored) { picture = std::move(stored); };
    co_await BoardExportManager::ExportSshotToPathStandaloneTask({.preset = m_Preset}, path, made, true);
    if (!picture)
        throw FileMissing();
}

TaskOf<std::shared_ptr<Picture>> PublishingRun::MakeThumbnail(QString path)
{
    const int height =
        std::clamp(RemoteSettingsWrapper::GetInt(QStringLiteral("REPOSITORY_THUMB_HEIGHT"), 300), 16, 2000);
    const float ratio =
        std::clamp(RemoteSettingsWrapper::GetFloat(QStringLiteral("REPOSITORY_THUMB_ASPECT"), 1.7777778f), 0.1f, 10.0f);
    std::shared_ptr<Picture> made;
    const auto stored = [&made](std::shared_ptr<Picture> thumbnail) { made = std::move(thumbnail); };
    co_await BoardExportManager::ExportImageOfSpecificSize(path, int(ratio * float(height)), height, false, stored);
    if (!made)
        throw FileMissing();
    co_return made;
}

Task PublishingRun::MakeVideo(QString path)
{
    const auto stopped = qScopeGuard(&BoardPlayback::Stop); // also when this is cancelled
    const TaskHandle video =
        BoardPlayback::PlayExport(OpenProject::GetCurrentBoardAsAnimated(), AnimatedBoardManager::m_PLayExportFPS(),
                                  {.path = path, .supressDialogs = true, .preset = m_Preset});
    while (video.IsRunning())
        co_await Wait::NextFrame();
    if (!QFile::exists(path))
        throw FileMissing();
    AnimatedBoardManager::SelectFrame(0); // documents show how it begins
}

Task PublishingRun::MakeDocument(Boards boards, QString path)
{
    bool isStored = false;
    const auto stored = [&isStored](bool success) { isStored = success; };
    co_await BoardExportManager::ExportBoardsDocumentCoroutine(QStringLiteral("Veldrin eBook"), std::move(boards), path,
                                                               true, stored, m_Preset);
    if (!isStored)
        throw FileMissing();
}

// ---- How far it is

void PublishingRun::ShowBoard(int number, int all)
{
    m_Place = QStringLiteral("%1/%2  ").arg(number).arg(all);
    ShowLabel(QuendaText::Activities::EXPORTING());
}

void PublishingRun::ShowThatBoardsAreDone()
{
    m_Place.clear();
    ShowLabel(QuendaText::Activities::EXPORTING());
}

void PublishingRun::ShowLabel(const QString& label, float progress)
{
    QString text = m_Place + label + QStringLiteral("...");
    if (progress >= 0.0f)
        text += QStringLiteral(" %1%").arg(int(100.0f * progress));
    ActivityCount::UpdateActivityLabel(text);
}
