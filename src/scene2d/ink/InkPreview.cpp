#include "scene2d/ink/InkPreview.h"

#include "engine/Camera.h"
#include "engine/Input.h"
#include "engine/Renderer.h"
#include "scene2d/BoardRays.h"
#include "scene2d/FieldController.h"
#include "scene2d/ink/InkCollector.h"
#include "scene2d/ink/InkRenderer.h"
#include "scene2d/ink/StrokeGameObject.h"

namespace {

void ShowControlPoint(const std::optional<Vector3>& place)
{
    SceneObject* marker = FieldController::GetCurveControlPoint();
    auto* renderer = marker ? marker->Find<MeshRenderer>() : nullptr;
    if (!renderer)
        return;
    renderer->SetEnabled(place.has_value());
    if (!place)
        return;
    // It stands in front of the players, and is to be seen where the pointer is.
    const Vector3 eye = Camera::Main()->Object()->Position();
    marker->SetPosition(Vector3::Mix(eye, *place, (marker->Position().z - eye.z) / (place->z - eye.z)));
    renderer->OwnMaterial()->SetMainColor(InkCollector::m_Color);
}

} // namespace

void InkPreview::OnCreated()
{
    m_Line = Object()->Add<MeshRenderer>(std::make_shared<Mesh>(), InkRenderer::InkMaterial(1));
}

/// The collector hears of the pointer some thirty times a second; the line is to reach it in every picture.
std::optional<Vector3> InkPreview::PlaceOfPointer(const InkCollector& collector)
{
    const Vector2 place = Input::MousePosition();
    // A finger that has just been lifted has nothing more to say: the curve that it drew now waits for its bend.
    const std::vector<Input::Touch>& touches = Input::Touches();
    const bool isTouched = !touches.empty() && touches.front().phase != Input::Phase::ENDED &&
                           touches.front().phase != Input::Phase::CANCELLED;
    if (!touches.empty())
        m_LastTouch = place;
    const bool isPolygon = collector.FinishButtonPlace().has_value();
    const std::vector<Vector3>& points = collector.CollectedPoints();
    if (isPolygon && points.size() > 1 && !isTouched && m_LastTouch == place) { // it slipped while it set a corner?
        const Vector3 corner = points[points.size() - 2];                       // behind which comes the pointer
        if (InkCollector::AreOneCorner(Camera::Main()->WorldToScreen(corner).XY(), place))
            return corner; // that is no side
    }
    if (Input::IsPressClaimed() || (!isTouched && !Input::IsButtonHeld(0) && !isPolygon))
        return std::nullopt;
    return BoardRays::RayCastToBackgroundAndConvertRelativeToField(place);
}

void InkPreview::OnLateFrame()
{
    const InkCollector* collector = InkCollector::Active();
    const std::optional<Vector3> pointer = collector ? PlaceOfPointer(*collector) : std::nullopt;
    const bool bends = collector && collector->AddingControlPoint();
    ShowControlPoint(bends && pointer ? pointer : bends ? collector->ControlPoint() : std::nullopt);
    const std::vector<Vector3> points = collector ? collector->PreviewPoints(pointer) : std::vector<Vector3>();
    const DrawingAttributes attributes = InkCollector::Attributes();
    if (points == m_ShownPoints && (points.empty() || attributes == m_ShownAttributes))
        return;
    m_ShownPoints = points;
    m_ShownAttributes = attributes;
    Mesh& mesh = *m_Line->CurrentMesh();
    mesh.Clear();
    StrokeGameObject::AddLine(mesh, points, attributes.WorldWidth(), *attributes.m_Color);
    mesh.Changed();
}
