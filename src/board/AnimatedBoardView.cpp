#include "board/AnimatedBoardView.h"

#include "board/CurrentAnimation.h"
#include "board/OpenProject.h"
#include "board/PlaySpeeds.h"
#include "shell/localisation/QuendaText.h"

#include <algorithm>

namespace {

/// What shows in a range of key frames stays with them when one is put in or taken out. The new one is like that which
/// follows it: what begins there begins with the new one.
template <class Effect>
void MakeRoom(Effect& effect, int added)
{
    effect.startIndex += effect.startIndex > added;
    effect.endIndex += effect.endIndex >= added; // never with -1, which is the end whatever comes
}

/// Whether any key frame is left of its range. One to the end waits for the next.
template <class Effect>
bool CloseGap(Effect& effect, int deleted)
{
    const bool wasAll = effect.startIndex >= deleted && effect.endIndex != -1 && effect.endIndex <= deleted;
    effect.startIndex -= effect.startIndex > deleted;
    effect.endIndex -= effect.endIndex >= deleted;
    return !wasAll;
}

/// Players stay beside the field.
void TakeOff(BoardView& board, const std::shared_ptr<AnimatedObjectView>& object)
{
    object->DropPlayerOutOfField(true);
    if (const auto text = std::dynamic_pointer_cast<TextView>(object))
        board.m_TextObjects.RemoveText(text);
    else if (std::erase(board.m_TrainningItems.m_ObjectList, object))
        object->ReleaseGameObject();
}

} // namespace

AnimatedBoardView::AnimatedBoardView(std::shared_ptr<TeamModel> team1, std::shared_ptr<TeamModel> team2)
    : BoardView(BOARD_TYPE::ANIMATION, std::move(team1), std::move(team2)),
      m_BoardFrames{std::make_shared<AnimatedBoardFrameModel>()}
{
    m_BoardName = DefaultName(QuendaText::ANIMATION_LABEL(), OpenProject::m_AnimationBoardViewList.size());
}

void AnimatedBoardView::SetCurrentFrame(int frame)
{
    m_CurrentFrame = frame;
    FramesChanged(*this);
}

void AnimatedBoardView::SelectFrame(int frame)
{
    LeavesFrame(*this);
    SetCurrentFrame(frame);
    ShowInk();
    FrameSelected(*this, frame);
    SetFingersForFrame(frame);
}

std::vector<std::shared_ptr<AnimatedObjectView>> AnimatedBoardView::Objects() const
{
    std::vector<std::shared_ptr<AnimatedObjectView>> objects;
    for (const TeamView* team : {&m_TeamView1, &m_TeamView2})
        objects.insert(objects.end(), team->m_PlayerViewList.begin(), team->m_PlayerViewList.end());
    objects.insert(objects.end(), m_TrainningItems.m_ObjectList.begin(), m_TrainningItems.m_ObjectList.end());
    objects.insert(objects.end(), m_TextObjects.textList.begin(), m_TextObjects.textList.end());
    return objects;
}

// ---- Key frames

void AnimatedBoardView::NextFrame(bool createNew)
{
    if (m_CurrentFrame + 1 >= m_NumberOfFrames) {
        if (!createNew)
            return;
        AddNewFrame();
    }
    SelectFrame(m_CurrentFrame + 1);
}

void AnimatedBoardView::PreviousFrame()
{
    if (m_CurrentFrame >= 1)
        SelectFrame(m_CurrentFrame - 1);
}

void AnimatedBoardView::AddNewFrame()
{
    const auto frame = m_BoardFrames.emplace_back(std::make_shared<AnimatedBoardFrameModel>());
    ++m_NumberOfFrames;
    for (const auto& object : Objects())
        if (object->m_AddedToAnimation)
            object->AddNewFrame(*this);
    if (m_CurrentFrame >= 0)
        CopyStrokesToFrame(*frame, m_BoardFrames[m_CurrentFrame]->m_StrokeList);
    OpenProject::SetEdited(true);
    FramesChanged(*this);
}

void AnimatedBoardView::AddNewFrame(int index)
{
    const auto frame =
        *m_BoardFrames.insert(m_BoardFrames.begin() + index, std::make_shared<AnimatedBoardFrameModel>());
    ++m_NumberOfFrames;
    for (const auto& object : Objects())
        if (object->m_AddedToAnimation)
            object->AddNewFrame(*this, index);
    const auto isThere = [&](const QUuid& ball) {
        return std::ranges::any_of(m_TrainningItems.m_ObjectList, [&](const auto& item) {
            return item->m_ObjectModel->m_UniqueId == ball && item->m_AddedToAnimation &&
                   item->m_FrameList[index]->m_InField;
        });
    };
    for (const TeamView* team : {&m_TeamView1, &m_TeamView2}) // who has a ball next has it here, too
        for (const auto& player : team->m_PlayerViewList)
            if (player->m_AddedToAnimation) {
                const QUuid next = player->m_FrameList[index + 1]->m_PossessedBallId;
                const bool holds = player->m_FrameList[index]->m_InField && isThere(next);
                player->m_FrameList[index]->m_PossessedBallId = holds ? next : QUuid();
            }
    CopyStrokesToFrame(*frame, m_BoardFrames[index + 1]->m_StrokeList);
    for (const Connectors* lines : {&m_Connectors, &m_VoronoiHightlights})
        for (const auto& line : lines->connectors)
            MakeRoom(*line, index);
    for (const auto& light : m_Godfingers.godfingerList)
        MakeRoom(*light, index);
    OpenProject::SetEdited(true);
    SelectFrame(index);
}

void AnimatedBoardView::DeleteFrame(int index)
{
    if (m_NumberOfFrames < 2)
        return;
    for (const auto& object : Objects())
        if (object->m_AddedToAnimation)
            object->DeleteFrame(*this, index);
    for (const auto& stroke : m_BoardFrames[index]->m_StrokeList) {
        m_DashStrokesHastable.erase(stroke->Id);
        RemoveStroke(stroke); // a locked one as well: nothing would ever show it again
    }
    m_BoardFrames.erase(m_BoardFrames.begin() + index);
    --m_NumberOfFrames;
    for (Connectors* lines : {&m_Connectors, &m_VoronoiHightlights})
        for (const auto& line : std::vector(lines->connectors))
            if (!CloseGap(*line, index))
                lines->RemoveConnector(line);
    std::erase_if(m_Godfingers.godfingerList, [&](const auto& light) { return !CloseGap(*light, index); });
    OpenProject::SetEdited(true);
    SelectFrame(std::min(index, m_NumberOfFrames - 1));
    for (const auto& object : Objects())
        if (object->m_AddedToAnimation &&
            std::ranges::none_of(object->m_FrameList, &AnimatedPlayerFrameModel::m_InField))
            TakeOff(*this, object);
}

void AnimatedBoardView::ReleaseBall(const QUuid& ball, int frame)
{
    for (const TeamView* team : {&m_TeamView1, &m_TeamView2})
        for (const auto& player : team->m_PlayerViewList)
            if (frame < static_cast<int>(player->m_FrameList.size()) &&
                player->m_FrameList[frame]->m_PossessedBallId == ball)
                player->m_FrameList[frame]->m_PossessedBallId = {};
}

void AnimatedBoardView::SetFingersForFrame(int frame)
{
    Lights lights;
    for (const auto& light : m_Godfingers.godfingerList) {
        if (!light->isVisible || light->startIndex > frame || (light->endIndex != -1 && light->endIndex < frame))
            continue;
        for (const TeamView* team : {&m_TeamView1, &m_TeamView2})
            for (const auto& player : team->m_PlayerViewList)
                if (player->m_ObjectModel->m_UniqueId == light->playerGuid)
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
    constexpr int SLOWEST = 0;
    constexpr int FASTEST = PlaySpeeds::PLAY_FRAME_MODE_COUNT - 1;
    m_FloatPlaySpeed = std::clamp(factor, PlaySpeeds::GetSpeedFactor(SLOWEST), PlaySpeeds::GetSpeedFactor(FASTEST));
    m_PlaySpeed = PlaySpeeds::GetClosestSpeedIndex(m_FloatPlaySpeed);
}

void AnimatedBoardView::AddFrameFromFile(std::shared_ptr<AnimatedBoardFrameModel> frame)
{
    m_BoardFrames.push_back(std::move(frame));
}

void AnimatedBoardView::DeletePlayer(const std::shared_ptr<PlayerView>& player, bool firstTeam)
{
    player->LeaveAnimation(*this);
    BoardView::DeletePlayer(player, firstTeam);
}

void AnimatedBoardView::OnSelected()
{
    CurrentAnimation::AnimatedBoardSelected(std::static_pointer_cast<AnimatedBoardView>(shared_from_this()));
}
