#include "animation2d/AnimatedBoardManager.h"

#include "board/AnimatedBoardView.h"
#include "project/BoardManager.h"

#include <cmath>

namespace {

void CopyFrames(const AnimatedObjectView& source, AnimatedObjectView& copy, AnimatedBoardView& board)
{
    for (const auto& frame : source.m_FrameList)
        copy.AddFrameFromFile(frame->m_Position, frame->m_Angle, frame->m_InField, nullptr, board, frame->m_IsFlying,
                              frame->m_BodyOrientation, frame->m_3DAnimationAction, frame->m_IsActionMirrored,
                              frame->m_3DAnimationPreAction);
}

} // namespace

std::shared_ptr<AnimatedBoardView> AnimatedBoardManager::MirrorAnimatedBoard(std::shared_ptr<AnimatedBoardView> source,
                                                                             bool alsoVertically, bool createCopy)
{
    const auto board = createCopy ? CloneAnimatedBoard(*source, true) : source;
    const auto mirror = [&](AnimatedObjectView& view) {
        if (!view.m_AddedToAnimation)
            return;
        view.MirrorHorizontally(*board);
        if (alsoVertically)
            view.MirrorVertically(*board);
    };
    for (const TeamView* team : {&board->m_TeamView1, &board->m_TeamView2})
        for (const auto& player : team->m_PlayerViewList)
            mirror(*player);
    for (const auto& item : board->m_TrainningItems.m_ObjectList)
        mirror(*item);
    for (const auto& text : board->m_TextObjects.textList)
        mirror(*text);
    board->MirrorInk(alsoVertically);
    return board;
}

std::shared_ptr<AnimatedBoardView> AnimatedBoardManager::CloneAnimatedBoard(const AnimatedBoardView& source,
                                                                            bool generateName)
{
    auto copy = std::make_shared<AnimatedBoardView>(source.m_TeamView1.m_TeamModel, source.m_TeamView2.m_TeamModel);
    if (generateName)
        copy->m_BoardName = BoardManager::GetBoardCopyName(source, BoardManager::m_AnimationBoardViewList);
    source.CopyDescriptionTo(*copy);
    copy->m_PlaySpeed = source.m_PlaySpeed;
    copy->m_FloatPlaySpeed = source.m_FloatPlaySpeed;
    while (copy->m_BoardFrames.size() < source.m_BoardFrames.size())
        copy->AddFrameFromFile(std::make_shared<AnimatedBoardFrameModel>());
    copy->SetNumberOfFramesFromFile(source.m_NumberOfFrames);

    for (const bool first : {true, false}) {
        const TeamView& players = first ? source.m_TeamView1 : source.m_TeamView2;
        players.CopyTeamViewTo(copy->TeamViewOf(first));
        for (size_t i = 0; i < players.m_PlayerViewList.size(); ++i)
            CopyFrames(*players.m_PlayerViewList[i], *copy->TeamViewOf(first).m_PlayerViewList[i], *copy);
    }
    for (const auto& item : source.m_TrainningItems.m_ObjectList)
        if (item->m_AddedToAnimation)
            CopyFrames(*item, *copy->m_TrainningItems.CopyItem(*item, *copy, false), *copy);
    for (const auto& text : source.m_TextObjects.textList)
        if (text->m_AddedToAnimation)
            CopyFrames(*text, *copy->m_TextObjects.CopyText(*text, *copy), *copy);
    source.CopyInk(*copy);
    source.CopyConnectors(*copy);
    source.CopyVoronoi(*copy);
    source.CopyTrails(*copy);
    source.CopyGodfingers(*copy);
    BoardManager::AddAnimationBoardView(copy);
    return copy;
}
