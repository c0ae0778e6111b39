#include "animation2d/BoardPlayback.h"

#include "animation2d/AnimatedBoardManager.h"
#include "board/AnimatedBoardView.h"
#include "board/EditingMode.h"
#include "export/BoardExportManager.h"
#include "project/Main.h"
#include "shell/GoogleAnalyticsHelper.h"
#include "shell/ProgramRun.h"
#include "shell/RemoteSettingsWrapper.h"
#include "shell/Sports.h"
#include "shell/UserSettings.h"
#include "shell/localisation/QuendaText.h"
#include "tools/effects/ConnectorViewer.h"
#include "tools/effects/MovementTrails.h"
#include "ui/Activity.h"
#include "ui/dialogs/ConfirmationDialog.h"

#include <QScopeGuard>

#include <algorithm>

namespace {

/// Of a ball's path counts only a part: it is faster than those who play it.
float GetBallSpeedFactor(ObjectModel::OBJECT_TYPE type)
{
    using enum ObjectModel::OBJECT_TYPE;
    if (!ObjectModel::IsBall(type))
        return 1.0f;
    if (type == TENNIS_BALL || type == GAA_HURLING_BALL)
        return 0.3f;
    if (type == VOLLEY_BALL)
        return 0.5f;
    return RemoteSettingsWrapper::GetFloat(
        QStringLiteral("BALL_SPEED_2D_FACTOR_%1").arg(static_cast<int>(Sports::m_CurrentSport)), 0.7f);
}

} // namespace

int BoardPlayback::CalculatePlayFrameTime(const AnimatedBoardView& board, int frame)
{
    float longest = 0.0f;
    for (const auto& object : board.Objects())
        if (frame < static_cast<int>(object->m_FrameList.size()))
            longest = std::max(longest, object->m_FrameList[frame]->m_AssociatedStrokeLength *
                                            GetBallSpeedFactor(object->m_ObjectType()));
    const float speed =
        AnimatedBoardManager::PLAYER_PIXELPERSEC_SPEED_BY_SPORT[static_cast<int>(Sports::m_CurrentSport)];
    const float time = longest * 1000.0f / speed * (1.0f / board.GetSpeedFactor());
    return static_cast<int>(std::max(time, float(AnimatedBoardManager::MIN_PLAYFRAME_TIME_MS)));
}

BoardPlayback::BoardPlayback(std::shared_ptr<AnimatedBoardView> board, std::function<void()> stopped)
    : m_Board(std::move(board)), m_Stopped(std::move(stopped))
{
    for (const auto& object : m_Board->Objects())
        if (object->m_AddedToAnimation)
            m_Objects.emplace_back(object);
}

void BoardPlayback::Play(std::shared_ptr<AnimatedBoardView> board, int fps, int frame, std::function<void()> stopped)
{
    if (frame >= board->m_NumberOfFrames - 1)
        frame = 0;
    const auto playback = Begin(std::move(board), std::move(stopped), fps, false);
    playback->m_Task = ProgramRun::Instance->StartTask(Run(playback, frame));
}

TaskHandle BoardPlayback::PlayExport(std::shared_ptr<AnimatedBoardView> board, int fps, AnimationVideo::Wish wish)
{
    const auto playback = Begin(std::move(board), nullptr, fps, true);
    return playback->m_Task = ProgramRun::Instance->StartTask(ExportAnimThread(playback, fps, std::move(wish)));
}

std::shared_ptr<BoardPlayback> BoardPlayback::Begin(std::shared_ptr<AnimatedBoardView> board,
                                                    std::function<void()> stopped, int fps, bool isExport)
{
    const int shown = board->m_CurrentFrame;
    Stop();
    s_Current.reset(new BoardPlayback(std::move(board), std::move(stopped)));
    s_Current->m_IsExport = isExport;
    s_Current->m_FrameBefore = shown;
    s_Current->m_Board->m_Playing = true;
    s_Current->m_Board->m_Paused = false;
    s_Current->Prepare(fps);
    return s_Current;
}

void BoardPlayback::Prepare(int fps)
{
    if (UserSettings::AnimationCurveSpeedIsSmooth())
        for (const auto& item : m_Board->m_TrainningItems.m_ObjectList)
            item->EstimatePossessionByPlayerOnAllFrames();
    for (int frame = 0; frame < m_Board->m_NumberOfFrames; ++frame) {
        // The last key frame is only where everyone arrives. A video shows that.
        const bool isLast = frame == m_Board->m_NumberOfFrames - 1;
        AnimatedBoardFrameModel& model = *m_Board->m_BoardFrames[frame];
        model.m_FirstFrame = m_Moments;
        model.m_NumberOfFrames = isLast ? int(m_IsExport) : CalculatePlayFrameTime(*m_Board, frame) * fps / 1000;
        m_Moments += model.m_NumberOfFrames;
        for (PlayedObject& object : m_Objects)
            object.PrepareToPlay(model.m_NumberOfFrames, frame);
    }
}

void BoardPlayback::Enter(int frame)
{
    m_Moment = m_Board->m_BoardFrames[frame]->m_FirstFrame;
    m_Board->SetCurrentFrame(frame);
    m_Board->ShowInk();
    m_Board->SetFingersForFrame(frame);
    MovementTrails::SetTrailsForFrame(*m_Board, frame, m_PreviousMoment < 0 ? -1 : frame - 1);
}

void BoardPlayback::ShowMoment()
{
    for (PlayedObject& object : m_Objects)
        object.PlayRenderFrame(m_Moment, m_PreviousMoment);
    Main::connectorViewer2D()->UpdateConnectorsForAnimation(m_Board->m_CurrentFrame);
}

Task BoardPlayback::Run(std::shared_ptr<BoardPlayback> playback, int frame)
{
    AnimatedBoardView& board = *playback->m_Board;
    for (playback->Enter(frame); board.m_Playing && board.m_CurrentFrame < board.m_NumberOfFrames - 1;) {
        playback->ShowMoment();
        do
            co_await Wait::NextFrame();
        while (board.m_Paused && !playback->m_Jump);
        playback->Advance();
    }
    if (board.m_Playing)
        Stop();
}

Task BoardPlayback::ExportAnimThread(std::shared_ptr<BoardPlayback> playback, int fps, AnimationVideo::Wish wish)
{
    const BoardExportManager::Running running(wish.supressDialogs);
    const auto ended = qScopeGuard([] { Stop(); }); // also by an error
    bool isWhole = false;
    {
        std::optional<Activity> activity;
        if (!wish.supressDialogs)
            activity.emplace(QuendaText::Activities::EXPORTING(), &Stop);
        co_await Wait::NextFrame();
        AnimationVideo video(wish, fps);
        playback->Enter(0);
        while (!video.HasFailed() && playback->m_Moment < playback->m_Moments) {
            playback->ShowMoment();
            co_await Wait::EndOfFrame(); // by now, what follows the objects is there as well
            const int moment = playback->m_Moment;
            video.Add(moment, moment == 0 || moment == playback->m_Moments - 1);
            if (activity)
                activity->ShowProgress(moment + 1, playback->m_Moments);
            playback->Advance();
        }
        isWhole = video.Finish();
    }
    Stop();
    if (wish.supressDialogs)
        co_return;
    if (isWhole)
        GoogleAnalyticsHelper::LogEvent(QStringLiteral("ExportAnimationShare"));
    DialogController::OpenConfirmationDialog(ConfirmationDialog::ok, isWhole ? QuendaText::Export::VIDEO_SUCCESS_TEXT()
                                                                             : QuendaText::Export::VIDEO_FAILED_TEXT());
}

void BoardPlayback::Advance()
{
    m_PreviousMoment = m_Moment++;
    const AnimatedBoardFrameModel& frame = *m_Board->m_BoardFrames[m_Board->m_CurrentFrame];
    if (m_Jump)
        Enter(*std::exchange(m_Jump, std::nullopt));
    else if (m_Moment >= frame.m_FirstFrame + frame.m_NumberOfFrames && &frame != m_Board->m_BoardFrames.back().get())
        Enter(m_Board->m_CurrentFrame + 1);
}

void BoardPlayback::Stop()
{
    if (s_Current)
        EditingMode::WorkEnds(); // a line under way goes with the playback that it was drawn over
    const std::shared_ptr<BoardPlayback> ended = std::move(s_Current);
    if (!ended)
        return;
    ended->m_Task.End();
    for (PlayedObject& object : ended->m_Objects)
        object.ClearPlayBuffer();
    AnimatedBoardView& board = *ended->m_Board;
    board.m_Playing = false;
    board.m_Paused = false;
    board.DeleteAllFreeDiscardedStrokes();
    board.SelectFrame(ended->m_IsExport ? ended->m_FrameBefore : board.m_NumberOfFrames - 1);
    MovementTrails::DeactivateTrails();
    if (ended->m_Stopped)
        ended->m_Stopped();
}

void BoardPlayback::Pause()
{
    if (s_Current)
        s_Current->m_Board->m_Paused = true;
}

void BoardPlayback::Resume()
{
    if (s_Current)
        s_Current->m_Board->m_Paused = false;
}

void BoardPlayback::ShowAgain()
{
    if (s_Current)
        s_Current->ShowMoment();
}

void BoardPlayback::SetFrameDuringPlay(int frame)
{
    if (s_Current && !s_Current->m_IsExport && frame >= 0 && frame < s_Current->m_Board->m_NumberOfFrames)
        s_Current->m_Jump = frame;
}
