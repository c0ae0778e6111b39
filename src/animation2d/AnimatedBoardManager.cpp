#include "animation2d/AnimatedBoardManager.h"

#include "animation2d/BoardPlayback.h"
#include "board/AnimatedBoardView.h"
#include "board/CurrentAnimation.h"
#include "board/EditingMode.h"
#include "board/OpenProject.h"
#include "engine/Clock.h"
#include "engine/Text.h"
#include "project/BoardManager.h"
#include "scene2d/ink/InkOverlay.h"
#include "shell/localisation/QuendaText.h"
#include "tools/ToolbarController.h"

#include <QHash>

#include <algorithm>

namespace {

std::shared_ptr<AnimatedBoardView> Current()
{
    return CurrentAnimation::m_CurrentAnimatedBoardView.lock();
}

/// What someone has in hand belongs to the key frame that is still on show.
std::shared_ptr<AnimatedBoardView> Settled()
{
    EditingMode::WorkEnds();
    return Current();
}

void Play(const std::shared_ptr<AnimatedBoardView>& board, int frame, std::function<void()> stopped)
{
    EditingMode::WorkEnds();
    ToolbarController::CloseToolbars();
    EditingMode::ChangeMode(EditingMode::BOARDMANAGER_STATE::INK); // before: a single key frame ends at once
    BoardPlayback::Play(board, Clock::TargetFrameRate(), frame, std::move(stopped));
}

/// The ink of a board that was just copied, by the strokes it was copied from.
class CopiedInk
{
public:
    CopiedInk(const BoardView& source, const BoardView& copy)
    {
        for (size_t i = 0; i < source.m_Ink->Strokes.size(); ++i)
            m_Copies[source.m_Ink->Strokes[i].get()] = copy.m_Ink->Strokes.at(i);
    }
    std::shared_ptr<Stroke> Of(const std::shared_ptr<Stroke>& stroke) const
    {
        const auto found = m_Copies.find(stroke.get());
        return found == m_Copies.end() ? nullptr : found->second;
    }
    StrokeList Of(const StrokeList& strokes) const
    {
        StrokeList copies;
        for (const auto& stroke : strokes)
            if (const auto copy = Of(stroke))
                copies.push_back(copy);
        return copies;
    }

private:
    std::unordered_map<const Stroke*, std::shared_ptr<Stroke>> m_Copies;
};

void CopyFrames(const AnimatedObjectView& source, AnimatedObjectView& copy, const CopiedInk& ink)
{
    copy.m_AddedToAnimation = source.m_AddedToAnimation;
    for (const auto& frame : source.m_FrameList) {
        const auto copied = copy.m_FrameList.emplace_back(std::make_shared<AnimatedPlayerFrameModel>(*frame));
        copied->m_AnimationStroke = ink.Of(frame->m_AnimationStroke);
        copied->m_AnimationStrokeEndSymbol = ink.Of(frame->m_AnimationStrokeEndSymbol);
        copied->m_AnimationModifiedStroke = ink.Of(frame->m_AnimationModifiedStroke);
        copied->potentialyPossessedBy.reset();
    }
}

/// A board that still has the name it was given becomes "ANIMATION 2".
bool HasDefaultName(const BoardView& board)
{
    const QString label = Text::ToUpper(QuendaText::FORMATION_LABEL()).trimmed() + ' ';
    const QString number = board.m_BoardName.mid(label.size());
    return board.m_BoardName.startsWith(label, Qt::CaseInsensitive) && !number.isEmpty() &&
           std::ranges::all_of(number, [](QChar letter) { return letter.isDigit(); });
}

/// Players and coaches who were turned stay so in the first key frame.
BodyOrientation FacingOf(const AnimatedObjectView& object)
{
    const auto type = object.m_ObjectType();
    const float usual = object.GetDefaultPlayerAngle(false);
    const bool faces =
        object.m_Angle == usual || (!object.m_ShowPlayerBodyOrientation && object.m_Angle == 360 - usual);
    const bool isPerson = type == ObjectModel::OBJECT_TYPE::PLAYER || ObjectModel::IsCoach(type);
    return isPerson && !faces ? BodyOrientation::FreeAngle : BodyOrientation::Front;
}

/// Texts hang from a corner, which is another one of the mirrored place.
void TakePathsOfTextsAlong(const AnimatedBoardView& board)
{
    const InkSpace space = board.InkRectangle();
    const Vector2 scale = space.WorldToInkScale();
    for (const auto& text : board.m_TextObjects.textList)
        for (const auto& frame : text->m_FrameList) {
            if (!frame->Moves())
                continue;
            const Vector3 way = frame->m_Position - space.GetPointInWorldSpace(frame->m_AnimationStroke->GetPoint(0));
            for (const auto& stroke : frame->AllStrokes()) {
                stroke->ScaleAndTranslate(1.0f, 1.0f, way.x * scale.x, -way.y * scale.y);
                if (const auto object = board.m_InkOverlay->GetAssociatedStrokeGameObject(stroke))
                    object->Refresh();
            }
        }
}

} // namespace

// ---- Key frames

void AnimatedBoardManager::NextFrame(bool createNew)
{
    if (const auto board = Settled())
        board->NextFrame(createNew);
}

void AnimatedBoardManager::PreviousFrame()
{
    if (const auto board = Settled())
        board->PreviousFrame();
}

void AnimatedBoardManager::SelectFrame(int frame)
{
    if (const auto board = Settled())
        board->SelectFrame(frame);
}

void AnimatedBoardManager::AddFrame(int frame)
{
    if (const auto board = Settled())
        board->AddNewFrame(frame);
}

void AnimatedBoardManager::DeleteCurrentFrame()
{
    if (const auto board = Settled()) {
        board->DeleteFrame(board->m_CurrentFrame);
        BoardManager::UpdateEffects();
    }
}

// ---- Playback

void AnimatedBoardManager::PlayPause(std::function<void()> stopped)
{
    const auto board = Current();
    if (!board)
        return;
    if (!board->m_Playing)
        Play(board, board->m_CurrentFrame, std::move(stopped));
    else if (board->m_Paused)
        BoardPlayback::Resume();
    else
        BoardPlayback::Pause();
}

void AnimatedBoardManager::PlayPause()
{
    if (IsPlaying())
        PlayPause(nullptr);
    else if (const auto board = Current())
        Play(board, 0, nullptr);
}

void AnimatedBoardManager::Stop()
{
    BoardPlayback::Stop();
}

bool AnimatedBoardManager::IsPlaying()
{
    const auto board = Current();
    return board && board->m_Playing;
}

bool AnimatedBoardManager::IsPaused()
{
    const auto board = Current();
    return board && board->m_Paused;
}

void AnimatedBoardManager::SetFrameDuringPlay(int frame)
{
    BoardPlayback::SetFrameDuringPlay(frame);
}

void AnimatedBoardManager::NextFrameDuringPlay()
{
    SetFrameDuringPlay(std::min(CurrentAnimation::GetCurrentAnimatedBoardFrame() + 1,
                                CurrentAnimation::GetCurrentAnimatedBoardNumberOfFrames() - 1));
}

void AnimatedBoardManager::PreviousFrameDuringPlay()
{
    SetFrameDuringPlay(std::max(CurrentAnimation::GetCurrentAnimatedBoardFrame() - 1, 0));
}

void AnimatedBoardManager::RefreshPaths()
{
    if (IsPlaying())
        Current()->ShowInk();
}

void AnimatedBoardManager::DecoratePaths()
{
    const bool edited = OpenProject::m_CurrentFileEdited;
    for (const auto& board : OpenProject::m_AnimationBoardViewList) {
        static_cast<AnimatedBoardView&>(*board).DecoratePaths();
        board->m_IsThumbnailOld = true;
    }
    if (OpenProject::m_CurrentFileEdited != edited)
        OpenProject::SetEdited(edited);
}

void AnimatedBoardManager::ExportAnimVideoToCamera(const QString& path, bool isVertical,
                                                   const QualityDefines::Preset* preset)
{
    const auto board = OpenProject::GetCurrentBoardAsAnimated();
    if (!board)
        return;
    ToolbarController::CloseToolbars();
    BoardPlayback::PlayExport(board, m_PLayExportFPS(), {path, isVertical, false, preset});
}

// ---- Whole boards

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
    TakePathsOfTextsAlong(*board);
    board->MirrorCameras(alsoVertically);
    return board;
}

std::shared_ptr<AnimatedBoardView> AnimatedBoardManager::CloneAnimatedBoard(const AnimatedBoardView& source,
                                                                            bool generateName)
{
    auto copy = std::make_shared<AnimatedBoardView>(source.m_TeamView1.m_TeamModel, source.m_TeamView2.m_TeamModel);
    if (generateName)
        copy->m_BoardName = BoardManager::GetBoardCopyName(source, OpenProject::m_AnimationBoardViewList);
    source.CopyDescriptionTo(*copy);
    copy->m_PlaySpeed = source.m_PlaySpeed;
    copy->m_FloatPlaySpeed = source.m_FloatPlaySpeed;
    source.CopyInk(*copy);
    const CopiedInk ink(source, *copy);
    copy->m_BoardFrames.clear();
    for (const auto& frame : source.m_BoardFrames) {
        auto copied = std::make_shared<AnimatedBoardFrameModel>();
        copied->m_StrokeList = ink.Of(frame->m_StrokeList);
        copy->AddFrameFromFile(std::move(copied));
    }
    copy->SetNumberOfFramesFromFile(source.m_NumberOfFrames);

    for (const bool first : {true, false}) {
        const TeamView& players = first ? source.m_TeamView1 : source.m_TeamView2;
        players.CopyTeamViewTo(copy->TeamViewOf(first));
        for (size_t i = 0; i < players.m_PlayerViewList.size(); ++i)
            CopyFrames(*players.m_PlayerViewList[i], *copy->TeamViewOf(first).m_PlayerViewList[i], ink);
    }
    QHash<QUuid, QUuid> items;
    for (const auto& item : source.m_TrainningItems.m_ObjectList)
        if (item->m_AddedToAnimation) {
            const auto copied = copy->m_TrainningItems.CopyItem(*item, *copy);
            CopyFrames(*item, *copied, ink);
            items[item->m_ObjectModel->m_UniqueId] = copied->m_ObjectModel->m_UniqueId;
        }
    for (const TeamView* team : {&copy->m_TeamView1, &copy->m_TeamView2}) // they hold the copies of their balls
        for (const auto& player : team->m_PlayerViewList)
            for (const auto& frame : player->m_FrameList)
                frame->m_PossessedBallId = items.value(frame->m_PossessedBallId);
    for (const auto& text : source.m_TextObjects.textList)
        if (text->m_AddedToAnimation)
            CopyFrames(*text, *copy->m_TextObjects.CopyText(*text, *copy), ink);
    source.CopyConnectors(*copy);
    source.CopyVoronoi(*copy);
    source.CopyTrails(*copy);
    source.CopyGodfingers(*copy);
    BoardManager::AddAnimationBoardView(copy);
    return copy;
}

std::shared_ptr<AnimatedBoardView>
AnimatedBoardManager::CreateAnimatedBoardFromStaticBoard(std::shared_ptr<BoardView> source)
{
    const auto board =
        std::make_shared<AnimatedBoardView>(source->m_TeamView1.m_TeamModel, source->m_TeamView2.m_TeamModel);
    if (!HasDefaultName(*source))
        board->m_BoardName = source->m_BoardName;
    source->CopyDescriptionTo(*board);
    source->CopyInk(*board);
    board->m_BoardFrames.front()->m_StrokeList = board->m_Ink->Strokes;
    source->m_TeamView1.CopyTeamViewTo(board->m_TeamView1);
    source->m_TeamView2.CopyTeamViewTo(board->m_TeamView2);
    for (const auto& item : source->m_TrainningItems.m_ObjectList)
        if (item->m_InField) { // the same item from now on, so it keeps its id
            const auto copy = board->m_TrainningItems.CopyItem(*item, *board);
            copy->m_ObjectModel->m_UniqueId = item->m_ObjectModel->m_UniqueId;
        }
    source->CopyText(*board);
    for (const auto& object : board->Objects())
        if (object->m_InField)
            object->AddFrameFromFile(object->Position(), object->m_Angle, true, nullptr, *board, false,
                                     FacingOf(*object));
    source->CopyConnectors(*board);
    source->CopyVoronoi(*board);
    source->CopyTrails(*board);
    source->CopyGodfingers(*board);
    BoardManager::SelectAnimationBoard(BoardManager::AddAnimationBoardView(board));
    BoardManager::DeleteBoard(source);
    return board;
}
