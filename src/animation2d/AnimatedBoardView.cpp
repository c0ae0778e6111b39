#include "animation2d/AnimatedBoardView.h"

#include "animation2d/AnimatedBoardManager.h"
#include "board/BoardManager.h"
#include "engine/Text.h"
#include "scene2d/BallGameObject.h"
#include "scene2d/PlayerGameObject.h"
#include "scene2d/ink/InkDefines.h"
#include "scene2d/ink/InkOverlay.h"
#include "scene2d/ink/StrokeGameObject.h"
#include "shell/localisation/QuendaText.h"
#include "tools/ToolbarController.h"

#include <algorithm>

AnimatedBoardView::AnimatedBoardView(std::shared_ptr<TeamModel> team1, std::shared_ptr<TeamModel> team2)
    : BoardView(BOARD_TYPE::ANIMATION, std::move(team1), std::move(team2)),
      m_BoardFrames{std::make_shared<AnimatedBoardFrameModel>()}
{
    m_BoardName = Text::ToUpper(QuendaText::ANIMATION_LABEL()) + ' ' +
                  QString::number(BoardManager::m_AnimationBoardViewList.size());
}

void AnimatedBoardView::SetCurrentFrame(int frame)
{
    m_CurrentFrame = frame;
    if (frameChangedCallback)
        frameChangedCallback();
}

void AnimatedBoardView::SelectFrame(int frame)
{
    ToolbarController::CloseToolbars();
    SetCurrentFrame(frame);
    for (const TeamView* team : {&m_TeamView1, &m_TeamView2})
        for (const auto& player : team->m_PlayerViewList)
            Place(*player, frame);
    for (const auto& item : m_TrainningItems.m_ObjectList)
        Place(*item, frame);
    for (const auto& text : m_TextObjects.textList)
        Place(*text, frame);
    for (TeamView* team : {&m_TeamView1, &m_TeamView2})
        BoardManager::SetPlayersPossessedBalls(*team);
    SetFingersForFrame(frame);
}

void AnimatedBoardView::Place(AnimatedObjectView& view, int frame) const
{
    if (view.m_FrameList.empty() || static_cast<int>(view.m_FrameList.size()) != m_NumberOfFrames)
        return;
    const AnimatedPlayerFrameModel& state = *view.m_FrameList.at(frame);
    view.m_InField = state.m_InField;
    if (auto* ball = dynamic_cast<BallGameObject*>(view.Component()))
        ball->SetPositionAndSkipPlayerCheck({state.m_Position.x, state.m_Position.y, view.m_ObjectModel->defaultZ()});
    else
        view.RefreshPositionOfGameObject(state.m_Position.x, state.m_Position.y);
}

void AnimatedBoardView::SetFingersForFrame(int frame)
{
    DeactivateFingers();
    for (const auto& light : m_Godfingers.godfingerList) {
        if (!light->isVisible || light->startIndex > frame || (light->endIndex != -1 && light->endIndex < frame))
            continue;
        for (const TeamView* team : {&m_TeamView1, &m_TeamView2})
            for (const auto& player : team->m_PlayerViewList) {
                const bool playing =
                    frame < static_cast<int>(player->m_FrameList.size()) && player->m_FrameList[frame]->m_InField;
                PlayerGameObject* token = player->Token();
                if (player->m_ObjectModel->m_UniqueId == light->playerGuid && playing && token)
                    token->SetGodFingerOutlineActive(true, light->color.WithAlpha(1.0f));
            }
    }
}

void AnimatedBoardView::AddFrameFromFile(std::shared_ptr<AnimatedBoardFrameModel> frame)
{
    m_BoardFrames.push_back(std::move(frame));
}

void AnimatedBoardView::StrokesAdded(const StrokeObjects& strokes, const std::shared_ptr<AnimatedObjectView>& object)
{
    if (object && !strokes.empty())
        m_InkOverlay->CreateArrowStrokeFromStroke(*strokes.front()->m_AssociatedStroke, true);
}

void AnimatedBoardView::DeletePlayer(const std::shared_ptr<PlayerView>& player, bool firstTeam)
{
    player->m_FrameList.clear();
    player->m_AddedToAnimation = false;
    BoardView::DeletePlayer(player, firstTeam);
}

void AnimatedBoardView::OnSelected()
{
    AnimatedBoardManager::AnimatedBoardSelected(std::static_pointer_cast<AnimatedBoardView>(shared_from_this()));
}

BoardView::StrokeObjects AnimatedBoardView::GetCopiedStrokesFromOtherFrames(const StrokeGameObject& stroke,
                                                                            int fromFrame) const
{
    StrokeObjects copies;
    for (int frame = fromFrame; frame < static_cast<int>(m_BoardFrames.size()); ++frame) {
        const StrokeObjects& strokes = m_BoardFrames[frame]->m_StrokeList;
        const auto copy =
            std::ranges::find_if(strokes, [&stroke](const auto& other) { return other->LikelySameStroke(stroke); });
        if (frame == m_CurrentFrame || copy == strokes.end())
            continue;
        (*copy)->m_AssociatedStroke->ExtendedProperties.Add(InkDefines::AUX_FRAME_NUM, frame);
        copies.push_back(*copy);
    }
    return copies;
}
