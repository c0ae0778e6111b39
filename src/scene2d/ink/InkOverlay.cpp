#include "scene2d/ink/InkOverlay.h"

#include "board/BoardView.h"
#include "board/OpenProject.h"
#include "scene2d/ink/StrokesParent.h"

#include <algorithm>
#include <unordered_set>

InkOverlay::InkOverlay(SceneObject* field, BoardView& board) : m_Board(board)
{
    constexpr float LIFT = 0.01f; // above the field, so that a press meets the strokes first
    SceneObject* object = SceneObject::Create(QStringLiteral("Ink"), StrokesParent::Instance());
    object->SetLocalPosition({0, 0, -LIFT});
    object->Layer = Layers::INK;
    object->SetActive(false); // until its board is on show
    m_InkRenderer = object->Add<InkRenderer>(field);
    ResetInk();
}

InkOverlay::~InkOverlay()
{
    if (m_InkRenderer)
        m_InkRenderer->Object()->Destroy();
}

void InkOverlay::SetEditingMode(InkOverlayEditingMode mode)
{
    if (mode != m_EditingMode)
        m_InkCollector.DiscardStroke();
    m_EditingMode = mode;
}

const std::shared_ptr<Ink>& InkOverlay::Ink() const
{
    return m_Board.m_Ink;
}

void InkOverlay::SetVisible(bool visible)
{
    if (visible) {
        VisibleEnableWithoutRendering();
        return Refresh();
    }
    for (const auto& object : StrokeGameObjects())
        object->Hide();
    m_InkRenderer->Object()->SetActive(false);
}

void InkOverlay::VisibleEnableWithoutRendering()
{
    m_InkRenderer->Object()->SetActive(true);
}

void InkOverlay::Refresh()
{
    for (const auto& object : StrokeGameObjects())
        object->Show();
}

void InkOverlay::ShowOnly(const StrokeList& strokes)
{
    std::unordered_set<const Stroke*> seen;
    for (const auto& stroke : strokes)
        seen.insert(stroke.get());
    for (const auto& [stroke, object] : m_MapStrokeToGameObject)
        if (!seen.contains(stroke))
            object->Hide();
    for (const auto& stroke : strokes) // in their order, since the last lies on top
        if (const auto object = GetAssociatedStrokeGameObject(stroke))
            object->ShowAsItIs();
}

void InkOverlay::FollowCamera()
{
    for (const auto& [stroke, object] : m_MapStrokeToGameObject)
        object->FollowCamera();
}

void InkOverlay::ReleaseAll()
{
    for (const auto& [stroke, object] : m_MapStrokeToGameObject)
        object->Hide(); // key frames may hold it longer
    m_MapStrokeToGameObject.clear();
}

void InkOverlay::ResetInk()
{
    ReleaseAll();
    AddStrokesFromFile(Ink()->Strokes);
}

StrokeObjects InkOverlay::StrokeGameObjects() const
{
    StrokeObjects objects;
    for (const auto& stroke : Ink()->Strokes)
        if (const auto object = GetAssociatedStrokeGameObject(stroke))
            objects.push_back(object);
    return objects;
}

std::shared_ptr<StrokeGameObject> InkOverlay::GetAssociatedStrokeGameObject(const std::shared_ptr<Stroke>& stroke) const
{
    const auto found = m_MapStrokeToGameObject.find(stroke.get());
    return found == m_MapStrokeToGameObject.end() ? nullptr : found->second;
}

std::shared_ptr<StrokeGameObject> InkOverlay::AddStroke(const std::shared_ptr<Stroke>& stroke, bool show)
{
    if (!stroke)
        return nullptr;
    auto object = std::make_shared<StrokeGameObject>(stroke, m_InkRenderer);
    m_MapStrokeToGameObject[stroke.get()] = object;
    if (show)
        object->Show();
    return object;
}

StrokeObjects InkOverlay::AddStrokes(const StrokeList& strokes, bool show)
{
    StrokeObjects objects;
    for (const auto& stroke : strokes)
        objects.push_back(AddStroke(stroke, show));
    return objects;
}

std::shared_ptr<StrokeGameObject> InkOverlay::CopyStrokeGameObject(const StrokeGameObject& source)
{
    const auto copy = source.m_AssociatedStroke->Clone();
    Ink()->AddStroke(copy);
    return AddStroke(copy, false);
}

void InkOverlay::Forget(const std::shared_ptr<Stroke>& stroke)
{
    if (const auto object = GetAssociatedStrokeGameObject(stroke))
        object->Hide();
    m_MapStrokeToGameObject.erase(stroke.get());
}

void InkOverlay::AddPointsToCollectedStroke(Vector3 point, bool startCollecting, bool fromPress)
{
    if (m_EditingMode != InkOverlayEditingMode::Ink)
        return;
    // Whatever else is still being drawn has lost its release, behind a wait sign for example.
    if (startCollecting && !m_InkCollector.TakesMorePresses())
        m_InkCollector.StartStroke();
    m_InkCollector.AddPointToStroke(point, fromPress);
}

StrokeList InkOverlay::FinishPointsCollection(bool ignoreModifiers, bool circleOrRect)
{
    if (m_EditingMode != InkOverlayEditingMode::Ink || !m_InkCollector.Collecting())
        return {};
    if (m_InkCollector.StaysAtItsStart()) {
        m_InkCollector.DiscardStroke();
        return {};
    }
    return Add(m_InkCollector.FinishStroke(*Ink(), Space(), ignoreModifiers, circleOrRect));
}

StrokeList InkOverlay::Add(const StrokeFinishing::Result& drawn)
{
    AddStrokes(drawn.Strokes, m_InkRenderer->Object()->IsActive());
    if (!drawn.Group.empty())
        m_Board.m_DashStrokesHastable[drawn.Group.back()->Id] = drawn.Group;
    if (!drawn.Strokes.empty() && !m_Board.IsPlaying())
        OpenProject::SetEdited(true);
    return drawn.Strokes;
}

std::shared_ptr<StrokeGameObject> InkOverlay::CreateStrokeFromSpacePoints(const std::vector<Vector3>& points)
{
    if (std::ranges::all_of(points, [&points](const Vector3& point) { return point == points.front(); }))
        return nullptr;
    const StrokeList line = Add(StrokeFinishing::Finish(points, {}, InkCollector::Attributes(), *Ink(), Space()));
    return line.empty() ? nullptr : GetAssociatedStrokeGameObject(line.front());
}

std::shared_ptr<StrokeGameObject> InkOverlay::CreateArrowStrokeFromStroke(Stroke& line, bool show)
{
    return AddStroke(StrokeFinishing::CreateArrowStrokeFromStroke(line, *Ink(), Space()), show);
}

std::shared_ptr<StrokeGameObject> InkOverlay::CreateScreenStrokeFromStroke(Stroke& line, bool show)
{
    return AddStroke(StrokeFinishing::CreateScreenStrokeFromStroke(line, *Ink(), Space()), show);
}
