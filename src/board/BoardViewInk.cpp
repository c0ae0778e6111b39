// What a board does with its strokes: together with all that is linked to them.

#include "board/BoardView.h"
#include "files/FileOpenManager.h"
#include "scene2d/ink/InkOverlay.h"

void BoardView::DeleteStroke(std::shared_ptr<StrokeGameObject> stroke, int, bool)
{
    for (const auto& part :
         StrokeLinks::GetStrokesToDelete(*m_InkOverlay->Ink(), m_DashStrokesHastable, stroke->m_AssociatedStroke))
        m_InkOverlay->DeleteStroke(part);
}

void BoardView::DeleteAllStrokes()
{
    for (const auto& stroke : StrokeList(m_InkOverlay->Ink()->Strokes))
        m_InkOverlay->DeleteStroke(stroke);
}

BoardView::StrokeObjects BoardView::CopyStrokes(const StrokeObjects& strokes, bool show)
{
    StrokeList sources;
    for (const auto& stroke : strokes)
        sources.push_back(stroke->m_AssociatedStroke);
    const StrokeObjects copies = m_InkOverlay->AddStrokesFromFile(
        StrokeLinks::CopyStrokes(sources, *m_InkOverlay->Ink(), m_DashStrokesHastable));
    if (show)
        for (const auto& copy : copies)
            copy->Show();
    return copies;
}

BoardView::StrokeObjects
BoardView::GetAllAssociatedStrokesGameObjects(const std::shared_ptr<StrokeGameObject>& stroke) const
{
    StrokeObjects shown;
    for (const auto& part :
         StrokeLinks::GetAllAssociatedStrokes(*m_InkOverlay->Ink(), m_DashStrokesHastable, stroke->m_AssociatedStroke))
        if (const auto object = m_InkOverlay->GetAssociatedStrokeGameObject(part); object && object->m_InkGameObject())
            shown.push_back(object);
    return shown;
}

BoardView::StrokeObjects BoardView::GetCopiedStrokesFromOtherFrames(const StrokeGameObject&, int) const
{
    return {};
}

void BoardView::CopyInk(BoardView& destination) const
{
    destination.m_InkOverlay->SetInk(m_InkOverlay->Ink()->Clone());
    FileOpenManager::RestoreAssociations(destination);
}

void BoardView::MirrorInk(bool alsoVertically)
{
    m_InkOverlay->Ink()->MirrorHorizontally();
    if (alsoVertically)
        m_InkOverlay->Ink()->MirrorVertically();
    m_InkOverlay->ResetInk();
}
