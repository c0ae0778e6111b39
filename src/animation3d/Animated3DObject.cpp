#include "animation3d/Animated3DObject.h"

#include "board/FieldArea.h"
#include "board/ink/Stroke.h"
#include "engine/Paths.h"
#include "engine/SceneObject.h"
#include "view3d/Board3DManager.h"

namespace {

constexpr float SHORTEST_MOVE = 0.01f; ///< seconds

} // namespace

Frame* Animated3DObject::FrameAt(int index) const
{
    return index >= 0 && size_t(index) < frames.size() ? frames[size_t(index)].get() : nullptr;
}

bool Animated3DObject::ComesOnAt(int frame) const
{
    const Frame* const before = FrameAt(frame - 1);
    return FrameAt(frame) && FrameAt(frame)->isInField && !(before && before->isInField);
}

void Animated3DObject::MoveTo(Vector3 place)
{
    if (!IsPlayer())
        place.y = Object()->Position().y;
    Object()->SetPosition(place);
}

Vector3 Animated3DObject::PlaceOf(Vector3 boardPlace) const
{
    Vector3 place = Board3DManager::Convert2DPoint(boardPlace, IsPlayer(), IsBall());
    if (!IsPlayer())
        place.y = Object()->Position().y;
    return place;
}

// ---- Segments

std::unique_ptr<Frame> Animated3DObject::CreateFrame(const std::shared_ptr<AnimatedPlayerFrameModel>& model) const
{
    constexpr float MIN_DIST_BETWEEN_POINTS = 3.0f;
    auto frame = std::make_unique<Frame>(model);
    frame->isInField = model->m_InField;
    frame->isFlying = model->Flies();

    Vector3 start = PlaceOf(model->m_Position);
    if (!frames.empty() && frames.back()->isInField)
        start = frames.back()->GetLastPoint(); // the board's key frames may be a hair apart
    std::vector<Vector3> path;
    if (model->Moves()) {
        const Stroke& stroke = *model->m_AnimationStroke;
        const int points = static_cast<int>(stroke.GetPoints().size());
        for (int i = 0; i < points; ++i) {
            const Vector3 place = PlaceOf(FieldArea::InkRectangle().GetPointInWorldSpace(stroke.GetPoint(i)));
            if (path.empty() || i == points - 1 || Vector3::Distance(path.back(), place) >= MIN_DIST_BETWEEN_POINTS)
                path.push_back(place);
        }
        if (path.size() == 1)
            path.insert(path.begin(), start);
    }
    if (path.empty())
        path = {start};
    else if (!(path.front() == start))
        path = Paths::WithNewEnds(std::move(path), start, path.back());
    frame->SetPath(std::move(path));
    frame->CreateBackupOfOriginalPath();
    return frame;
}

void Animated3DObject::InitializeFrames()
{
    frames.clear();
    for (const auto& model : objectView.lock()->m_FrameList) {
        auto frame = CreateFrame(model);
        if (!frames.empty())
            frames.back()->nextFrame = frame.get();
        frames.push_back(std::move(frame));
    }
}

Vector2 Animated3DObject::PlaceOnBoard(int frame) const
{
    const Vector3 place = frames.at(size_t(frame))->GetFirstPoint();
    return {place.x, place.z};
}

void Animated3DObject::RestoreOriginalPaths()
{
    for (const auto& frame : frames)
        frame->RestoreOriginalPath();
}

// ---- Time

Animated3DObject::Estimate Animated3DObject::GetEstimatedMinimumFrameTotalTime(int frame) const
{
    const float additional = GetTotalAdditionalTimeForFrame(frame);
    return {additional + GetPathLength(frame) / modelScale / GetMaxSpeed(frame), additional};
}

void Animated3DObject::GenerateCurve(int frame, float topSpeed, float totalTime)
{
    const float antecipation = GetFrameFinalAntecipationTime(frame);
    frames.at(size_t(frame))
        ->GenerateCurve({.maxSpeed = topSpeed,
                         .finalSpeed = topSpeed,
                         .totalTime = totalTime,
                         .startingDelay = GetFrameDelayTime(frame),
                         .antecipationTime = antecipation,
                         .stopOnAntecipation = antecipation > 0.0f});
}

void Animated3DObject::SetTotalTime(int frame, float totalTime, bool /*willDeaccelerate*/)
{
    const float way = GetPathLength(frame) / modelScale;
    const float topSpeed = way / std::max(totalTime - GetTotalAdditionalTimeForFrame(frame), SHORTEST_MOVE);
    GenerateCurve(frame, topSpeed, totalTime);
    if (const float area = frames.at(size_t(frame))->speedCurve.GetArea(); way > 0.0f && area > 0.0f)
        GenerateCurve(frame, topSpeed * way / area, totalTime);
}

float Animated3DObject::SetTopSpeed(int frame, bool /*willDeaccelerate*/)
{
    const float way = GetPathLength(frame) / modelScale;
    const float topSpeed = GetMaxSpeed(frame);
    float totalTime = way / topSpeed + GetTotalAdditionalTimeForFrame(frame);
    GenerateCurve(frame, topSpeed, totalTime);
    if (const float area = frames.at(size_t(frame))->speedCurve.GetArea(); way > 0.0f && area > 0.0f) {
        totalTime *= way / area;
        GenerateCurve(frame, topSpeed, totalTime);
    }
    return totalTime;
}

// ---- Playing

void Animated3DObject::BeginMove(int frame, bool /*isFirstOfPlay*/)
{
    m_Frame = frame;
    m_Share = 0.0f;
    isMoving = frames.at(size_t(frame))->pathLength > 0.0f;
}

void Animated3DObject::StepMove(float seconds)
{
    const Frame& segment = *frames.at(size_t(m_Frame));
    m_Share = std::min(m_Share + seconds / std::max(segment.moveTime, SHORTEST_MOVE), 1.0f);
    MoveTo(Paths::PointOnCurve(segment.path, m_Share));
    const Vector3 ahead = segment.GetLastPoint() - Object()->Position();
    if (objectView.lock()->m_ObjectType() != ObjectModel::OBJECT_TYPE::TEXT)
        if (const std::optional<float> yaw = YawOf(ahead))
            Object()->SetEuler({0, *yaw, 0});
    isMoving = m_Share < 1.0f;
}

std::optional<float> Animated3DObject::YawOf(Vector3 direction)
{
    if (Vector2{direction.x, direction.z}.Length() < 1e-4f)
        return {};
    return std::atan2(direction.x, direction.z) * Numbers::DEGREES;
}

void Animated3DObject::StopMovement()
{
    currentSpeed = {};
    isMoving = false;
}

void Animated3DObject::SetFrame(int frame, bool /*isPlaying*/)
{
    const Frame& segment = *frames.at(size_t(frame));
    MoveTo(segment.GetFirstPoint());
    Object()->SetActive(segment.isInField);
}
