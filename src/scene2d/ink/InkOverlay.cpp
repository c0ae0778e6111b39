#include "scene2d/ink/InkOverlay.h"

#include "board/BoardManager.h"
#include "scene2d/ink/StrokesParent.h"
#include "tools/ToolbarController.h"

#include <algorithm>

InkOverlay::InkOverlay(SceneObject* field, std::shared_ptr<::Ink> ink, StrokeGroups& groups) : m_Groups(groups)
{
    constexpr float LIFT = 0.01f; // above the field, so that a press meets the strokes first
    SceneObject* object = SceneObject::Create(QStringLiteral("Ink"), StrokesParent::Instance());
    object->SetLocalPosition({0, 0, -LIFT});
    object->Layer = Layers::INK;
    m_InkRenderer = object->Add<InkRenderer>(field);
    SetInk(std::move(ink));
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

void InkOverlay::SetInk(std::shared_ptr<::Ink> ink)
{
    m_Ink = ink ? std::move(ink) : std::make_shared<::Ink>(); // files may have none
    ResetInk();
}

void InkOverlay::SetVisible(bool visible)
{
    m_Visible = visible;
    if (visible)
        return Refresh();
    for (const auto& object : StrokeGameObjects())
        object->Hide();
}

void InkOverlay::Refresh()
{
    for (const auto& object : StrokeGameObjects())
        object->Show();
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
    AddStrokesFromFile(m_Ink->Strokes);
}

StrokeObjects InkOverlay::StrokeGameObjects() const
{
    StrokeObjects objects;
    for (const auto& stroke : m_Ink->Strokes)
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

StrokeObjects InkOverlay::AddStrokesFromFile(const std::vector<std::shared_ptr<Stroke>>& strokes)
{
    StrokeObjects objects;
    for (const auto& stroke : strokes)
        objects.push_back(AddStroke(stroke, false));
    return objects;
}

std::shared_ptr<StrokeGameObject> InkOverlay::CopyStrokeGameObject(const StrokeGameObject& source)
{
    const auto copy = source.m_AssociatedStroke->Clone();
    m_Ink->AddStroke(copy);
    return AddStroke(copy, false);
}

bool InkOverlay::DeleteStroke(const std::shared_ptr<Stroke>& stroke)
{
    if (stroke->IsLocked())
        return false;
    ToolbarController::RemovedObject(stroke);
    if (const auto object = GetAssociatedStrokeGameObject(stroke))
        object->Hide();
    m_MapStrokeToGameObject.erase(stroke.get());
    m_Ink->DeleteStroke(stroke);
    BoardManager::SetEdited(true);
    return true;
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

StrokeObjects InkOverlay::FinishPointsCollection(bool ignoreModifiers, bool circleOrRect)
{
    if (m_EditingMode != InkOverlayEditingMode::Ink || !m_InkCollector.Collecting())
        return {};
    if (m_InkCollector.StaysAtItsStart()) {
        m_InkCollector.DiscardStroke();
        return {};
    }
    return Add(m_InkCollector.FinishStroke(*m_Ink, Space(), ignoreModifiers, circleOrRect));
}

StrokeObjects InkOverlay::Add(const StrokeFinishing::Result& drawn)
{
    StrokeObjects objects;
    for (const auto& stroke : drawn.Strokes)
        objects.push_back(AddStroke(stroke, m_Visible));
    if (!drawn.Group.empty())
        m_Groups[drawn.Group.back()->Id] = drawn.Group;
    if (!objects.empty())
        BoardManager::SetEdited(true);
    return objects;
}

std::shared_ptr<StrokeGameObject> InkOverlay::CreateStrokeFromSpacePoints(const std::vector<Vector3>& points)
{
    if (std::ranges::all_of(points, [&points](const Vector3& point) { return point == points.front(); }))
        return nullptr;
    const StrokeObjects line = Add(StrokeFinishing::Finish(points, {}, InkCollector::Attributes(), *m_Ink, Space()));
    return line.empty() ? nullptr : line.front();
}

std::shared_ptr<StrokeGameObject> InkOverlay::CreateArrowStrokeFromStroke(Stroke& line, bool show)
{
    return AddStroke(StrokeFinishing::CreateArrowStrokeFromStroke(line, *m_Ink, Space()), show);
}

std::shared_ptr<StrokeGameObject> InkOverlay::CreateScreenStrokeFromStroke(Stroke& line, bool show)
{
    return AddStroke(StrokeFinishing::CreateScreenStrokeFromStroke(line, *m_Ink, Space()), show);
}
