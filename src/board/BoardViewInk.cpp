// What a board does with its strokes: together with all that is linked to them.

#include "board/BoardView.h"
#include "board/FieldArea.h"
#include "board/OpenProject.h"
#include "board/ink/StrokeAssociations.h"

void BoardView::SetInk(std::shared_ptr<Ink> ink)
{
    m_Ink = ink ? std::move(ink) : std::make_shared<Ink>(); // files may have none
    InkRenewed(*this);
}

InkSpace BoardView::InkRectangle() const
{
    if (m_FieldModel.currentTexture != FieldModel::FieldTexture::PHOTO)
        return InkSpace(FieldArea::m_DrawingInkBounds);
    return InkSpace(m_FieldModel.isNewPhotoColider ? FieldArea::m_PhotoInkBounds : FieldArea::m_OldPhotoInkBounds);
}

void BoardView::Erase(const std::shared_ptr<Stroke>& stroke)
{
    if (!stroke->IsLocked())
        RemoveStroke(stroke);
}

void BoardView::RemoveStroke(const std::shared_ptr<Stroke>& stroke)
{
    StrokeErased(*this, stroke);
    m_Ink->DeleteStroke(stroke);
    if (!IsPlaying())
        OpenProject::SetEdited(true);
}

bool BoardView::DeleteStroke(std::shared_ptr<Stroke> stroke, int, bool)
{
    for (const auto& part : StrokeLinks::GetStrokesToDelete(*m_Ink, m_DashStrokesHastable, stroke))
        Erase(part);
    return !stroke->IsLocked();
}

void BoardView::DeleteAllStrokes()
{
    for (const auto& stroke : StrokeList(m_Ink->Strokes))
        Erase(stroke);
}

StrokeList BoardView::CopyStrokes(const StrokeList& strokes, bool show)
{
    const StrokeList copies = StrokeLinks::CopyStrokes(strokes, *m_Ink, m_DashStrokesHastable);
    Inked(*this, copies, show);
    return copies;
}

StrokeList BoardView::GetCopiedStrokesFromOtherFrames(const Stroke&, int) const
{
    return {};
}

void BoardView::CopyInk(BoardView& destination) const
{
    destination.SetInk(m_Ink->Clone());
    StrokeAssociations::RestoreAssociations(destination);
}

void BoardView::MirrorInk(bool alsoVertically)
{
    m_Ink->MirrorHorizontally();
    if (alsoVertically)
        m_Ink->MirrorVertically();
    InkRenewed(*this);
}
