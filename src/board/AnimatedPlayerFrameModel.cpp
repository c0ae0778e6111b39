#include "board/AnimatedPlayerFrameModel.h"

#include "board/AnimatedBoardView.h"
#include "board/ink/InkDefines.h"
#include "board/ink/InkUtils.h"
#include "board/ink/StrokeFinishing.h"
#include "shell/UserSettings.h"

#include <utility>

namespace {

bool Has(const Stroke& stroke, const QUuid& mark)
{
    return stroke.ExtendedProperties.DoesPropertyExist(mark);
}

} // namespace

QUuid AnimatedPlayerFrameModel::PossessedBall() const
{
    return UserSettings::defineBallPossession ? m_PossessedBallId : QUuid();
}

void AnimatedPlayerFrameModel::SetStroke(AnimatedBoardView& board, std::shared_ptr<Stroke> path)
{
    if (const auto old = std::exchange(m_AnimationStroke, std::move(path)); old && old != m_AnimationStroke) {
        board.RemoveStroke(old);
        RemoveDecoration(board);
    }
    Measure(board);
}

void AnimatedPlayerFrameModel::RemoveDecoration(AnimatedBoardView& board)
{
    for (const auto& part : std::exchange(m_AnimationModifiedStroke, {})) {
        board.m_DashStrokesHastable.erase(part->Id);
        board.RemoveStroke(part);
    }
}

void AnimatedPlayerFrameModel::SetEndSymbolStroke(AnimatedBoardView& board, std::shared_ptr<Stroke> symbol)
{
    if (const auto old = std::exchange(m_AnimationStrokeEndSymbol, std::move(symbol)))
        board.RemoveStroke(old);
}

void AnimatedPlayerFrameModel::RemovePath(AnimatedBoardView& board)
{
    SetStroke(board, nullptr);
    SetEndSymbolStroke(board, nullptr);
    m_UserInkPath = false;
}

void AnimatedPlayerFrameModel::SetInField(AnimatedBoardView& board, bool inField)
{
    m_InField = inField;
    if (inField)
        return;
    RemovePath(board);
    m_PossessedBallId = {};
}

void AnimatedPlayerFrameModel::Measure(const AnimatedBoardView& board)
{
    m_AssociatedStrokeLength = 0.0f;
    if (!m_AnimationStroke || m_AnimationStroke->m_Points.empty())
        return;
    const std::vector<Vector3> places = board.InkRectangle().GetPointsInWorldSpace(m_AnimationStroke->m_Points);
    m_AccLength.assign(places.size(), 0.0f);
    for (size_t i = 1; i < places.size(); ++i)
        m_AccLength[i] = m_AccLength[i - 1] + Vector2::Distance(places[i - 1].XY(), places[i].XY());
    m_AssociatedStrokeLength = m_AssociatedStrokeLengthInkSpace = m_AccLength.back();
}

void AnimatedPlayerFrameModel::Decorate(AnimatedBoardView& board, bool dashed)
{
    RemoveDecoration(board);
    Stroke& path = *m_AnimationStroke;
    Ink& ink = *board.m_Ink;
    const InkSpace space = board.InkRectangle();
    const std::vector<Vector3> places = space.GetPointsInWorldSpace(path.m_Points);
    StrokeList parts;
    bool isGroup = false;
    if (Has(path, InkDefines::STROKE_SINE)) {
        if (const auto sine = InkUtils::CreateSineWaveStroke(places, ink, path.DrawingAttributes, space))
            parts = {sine};
    } else if (Has(path, InkDefines::DOUBLE_LINE) && !Has(path, InkDefines::STROKE_SCREEN)) {
        StrokeFinishing::Decorations decorations;
        decorations.DoubleLine = true;
        const DrawingAttributes pen = path.DrawingAttributes.value_or(DrawingAttributes());
        parts = StrokeFinishing::Finish(places, decorations, pen, ink, space).Group;
        isGroup = true;
    } else if (dashed) {
        parts = InkUtils::CreateDashedStroke(path.GetPoints(), ink, path.DrawingAttributes);
        isGroup = true;
    }
    if (!parts.empty()) {
        for (const auto& part : parts)
            part->ExtendedProperties.Add(InkDefines::STROKE_MODIFIED_PATH, path.Id);
        path.ExtendedProperties.Add(InkDefines::STROKE_MODIFIED_PATH_LINK_TO_MODIFIED, parts.back()->Id);
        if (isGroup) {
            StrokeFinishing::LinkGroup(parts, *parts.back());
            board.m_DashStrokesHastable[parts.back()->Id] = parts;
        }
        m_AnimationModifiedStroke = parts;
        BoardView::Inked(board, parts, false);
    } else {
        path.ExtendedProperties.Remove(InkDefines::STROKE_MODIFIED_PATH_LINK_TO_MODIFIED);
    }

    const auto symbol = Has(path, InkDefines::STROKE_SCREEN)
                            ? StrokeFinishing::CreateScreenStrokeFromStroke(path, ink, space)
                            : StrokeFinishing::CreateArrowStrokeFromStroke(path, ink, space);
    path.ExtendedProperties.Add(InkDefines::STROKE_ASSOCIATED_PATH, 1);
    SetEndSymbolStroke(board, symbol);
    if (symbol) {
        symbol->ExtendedProperties.Add(InkDefines::STROKE_ASSOCIATED_PATH, 1);
        BoardView::Inked(board, {symbol}, false);
    }
}

StrokeList AnimatedPlayerFrameModel::AllStrokes() const
{
    StrokeList strokes = m_AnimationModifiedStroke;
    for (const auto& stroke : {m_AnimationStroke, m_AnimationStrokeEndSymbol})
        if (stroke)
            strokes.push_back(stroke);
    return strokes;
}

StrokeList AnimatedPlayerFrameModel::SeenStrokes() const
{
    StrokeList strokes = AllStrokes();
    if (!m_AnimationModifiedStroke.empty())
        std::erase(strokes, m_AnimationStroke);
    return strokes;
}

void AnimatedPlayerFrameModel::SetTransparency(std::uint8_t transparency) const
{
    for (const auto& stroke : AllStrokes())
        if (stroke->DrawingAttributes)
            stroke->DrawingAttributes->Transparency = transparency;
}
