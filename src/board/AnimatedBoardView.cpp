#include "board/AnimatedBoardView.h"

#include "board/CurrentAnimation.h"
#include "board/FieldArea.h"
#include "board/OpenProject.h"
#include "board/PlaySpeeds.h"
#include "board/ink/InkDefines.h"
#include "board/ink/StrokeFinishing.h"
#include "engine/Text.h"
#include "shell/localisation/QuendaText.h"

#include <algorithm>

AnimatedBoardView::AnimatedBoardView(std::shared_ptr<TeamModel> team1, std::shared_ptr<TeamModel> team2)
    : BoardView(BOARD_TYPE::ANIMATION, std::move(team1), std::move(team2)),
      m_BoardFrames{std::make_shared<AnimatedBoardFrameModel>()}
{
    m_BoardName = Text::ToUpper(QuendaText::ANIMATION_LABEL()) + ' ' +
                  QString::number(OpenProject::m_AnimationBoardViewList.size());
}

void AnimatedBoardView::SetCurrentFrame(int frame)
{
    m_CurrentFrame = frame;
    if (frameChangedCallback)
        frameChangedCallback();
}

void AnimatedBoardView::SelectFrame(int frame)
{
    LeavesFrame(*this);
    SetCurrentFrame(frame);
    FrameSelected(*this, frame);
    SetFingersForFrame(frame);
}

void AnimatedBoardView::SetFingersForFrame(int frame)
{
    Lights lights;
    for (const auto& light : m_Godfingers.godfingerList) {
        if (!light->isVisible || light->startIndex > frame || (light->endIndex != -1 && light->endIndex < frame))
            continue;
        for (const TeamView* team : {&m_TeamView1, &m_TeamView2})
            for (const auto& player : team->m_PlayerViewList)
                if (player->m_ObjectModel->m_UniqueId == light->playerGuid &&
                    frame < static_cast<int>(player->m_FrameList.size()) && player->m_FrameList[frame]->m_InField)
                    lights.emplace_back(player.get(), light->color.WithAlpha(1.0f));
    }
    Lit(*this, lights);
}

void AnimatedBoardView::SetSpeed(int index)
{
    if (index < 0 || index >= PlaySpeeds::PLAY_FRAME_MODE_COUNT)
        return;
    m_PlaySpeed = index;
    m_FloatPlaySpeed = PlaySpeeds::GetSpeedFactor(index);
}

void AnimatedBoardView::SetPlaySpeed(float factor)
{
    m_FloatPlaySpeed = factor;
    m_PlaySpeed = PlaySpeeds::GetClosestSpeedIndex(factor);
}

void AnimatedBoardView::PathsFromFileAreComplete() {}

void AnimatedBoardView::AddFrameFromFile(std::shared_ptr<AnimatedBoardFrameModel> frame)
{
    m_BoardFrames.push_back(std::move(frame));
}

void AnimatedBoardView::StrokesAdded(const StrokeList& strokes, const std::shared_ptr<AnimatedObjectView>& object)
{
    if (!object || strokes.empty())
        return;
    if (const auto arrow =
            StrokeFinishing::CreateArrowStrokeFromStroke(*strokes.front(), *m_Ink, FieldArea::InkRectangle()))
        Inked(*this, {arrow}, true);
}

void AnimatedBoardView::DeletePlayer(const std::shared_ptr<PlayerView>& player, bool firstTeam)
{
    player->m_FrameList.clear();
    player->m_AddedToAnimation = false;
    BoardView::DeletePlayer(player, firstTeam);
}

void AnimatedBoardView::OnSelected()
{
    CurrentAnimation::AnimatedBoardSelected(std::static_pointer_cast<AnimatedBoardView>(shared_from_this()));
}

StrokeList AnimatedBoardView::GetCopiedStrokesFromOtherFrames(const Stroke& stroke, int fromFrame) const
{
    StrokeList copies;
    for (int frame = fromFrame; frame < static_cast<int>(m_BoardFrames.size()); ++frame) {
        const StrokeList& strokes = m_BoardFrames[frame]->m_StrokeList;
        const auto copy =
            std::ranges::find_if(strokes, [&stroke](const auto& other) { return other->LikelySameStroke(stroke); });
        if (frame == m_CurrentFrame || copy == strokes.end())
            continue;
        (*copy)->ExtendedProperties.Add(InkDefines::AUX_FRAME_NUM, frame);
        copies.push_back(*copy);
    }
    return copies;
}
