/*
 * Creates, recolours and removes the trails behind players and balls as key frames are played, in
 * the 2D or the 3D view, whichever is shown. SetTrailsForFrame walks the board's trail settings,
 * finds the objects each applies to, and stops, restarts or recolours their trails. No list of
 * trails is kept: they are found again below a parent object, one per view, by comparing their
 * target. So the operations here reach only the view shown at that moment.
 */
#include "tools/effects/MovementTrails.h"

#include "animation3d/Animated3DBall.h"
#include "board/AnimatedBoardView.h"
#include "engine/Scene.h"
#include "engine/SceneObject.h"
#include "tools/effects/CustomTrail.h"
#include "view3d/Board3DManager.h"

namespace {

/// In the 3D view they lie on its ground, where places are those of the board.
SceneObject* TrailsParent()
{
    // One parent per view: the bool serves as index, 0 for 2D and 1 for 3D. A parent is made on
    // first use and again whenever its handle is empty.
    static Handle<SceneObject> trails[2];
    Handle<SceneObject>& parent = trails[Board3DManager::IsShown()];
    if (!parent) {
        parent = SceneObject::Create(QStringLiteral("Trails"),
                                     Board3DManager::IsShown() ? Board3DManager::instance()->Ground()
                                                               : Scene::Find(QStringLiteral("2dViewContainer/2dView")));
        parent->SetLocalPosition({});
    }
    return parent;
}

SceneObject* ObjectOf(const AnimatedObjectView& view)
{
    return Board3DManager::IsShown() ? Board3DManager::instance()->GetGameObjectFromObjectView(&view)
                                     : view.m_AssociatedGameObject.Get();
}

/// In the 3D view a ball also flies when someone throws or heads it, whatever the board says.
bool Flies(const AnimatedObjectView& ball, int frame)
{
    const SceneObject* const object = Board3DManager::IsShown() ? ObjectOf(ball) : nullptr;
    const auto* const inView = object ? object->Find<Animated3DBall>() : nullptr;
    // The 3D ball decides if it has this frame; otherwise the board's own frame data does.
    return inView && inView->FrameAt(frame) ? inView->IsFlyingOnFrame(frame) : ball.m_FrameList[size_t(frame)]->Flies();
}

CustomTrail* TrailOf(const AnimatedObjectView& object)
{
    for (CustomTrail* trail : TrailsParent()->FindAllBelow<CustomTrail>())
        if (trail->Target() == ObjectOf(object))
            return trail;
    return nullptr;
}

void Stop(const AnimatedObjectView& object)
{
    if (CustomTrail* trail = TrailOf(object))
        trail->Object()->Destroy();
}

struct Look
{
    float alpha;
    float width;  ///< on the board
    float metres; ///< in the 3D view
};

void Restart(const AnimatedBoardView& board, const TrailView& view, const AnimatedObjectView& object, Look look)
{
    // Comes before the visibility test, so a setting that is now hidden loses its old trail, and a
    // restarted object does not end up with two.
    Stop(object);
    SceneObject* const target = ObjectOf(object);
    if (!view.isVisible || !target)
        return;
    auto* trail = SceneObject::Create(QStringLiteral("Trail"), TrailsParent())->Add<CustomTrail>(target);
    trail->SetColor(view.color, look.alpha);
    // Metres are divided by the parent's world scale: at a scale of 0.5, a player's 1.5 becomes 3.
    trail->widths = {Board3DManager::IsShown() ? look.metres / TrailsParent()->WorldScale().x : look.width, 0.0f};
    // Only in the 2D view is the time multiplied by the board's speed factor.
    trail->lifeTime = view.GetDurationValue() * (Board3DManager::IsShown() ? 1.0f : board.GetSpeedFactor());
}

/// What a trail belongs to: a player, or all balls of the board.
std::vector<std::shared_ptr<AnimatedObjectView>> TargetsOf(const AnimatedBoardView& board, const TrailView& view)
{
    std::vector<std::shared_ptr<AnimatedObjectView>> targets;
    if (view.targetObject == TrailView::BALLS_GUID) {
        for (const auto& item : board.m_TrainningItems.m_ObjectList)
            if (ObjectModel::IsBall(item->m_ObjectType()))
                targets.push_back(item);
        return targets;
    }
    for (const TeamView* team : {&board.m_TeamView1, &board.m_TeamView2})
        for (const auto& player : team->m_PlayerViewList)
            if (player->m_ObjectModel->m_UniqueId == view.targetObject)
                targets.push_back(player);
    return targets;
}

} // namespace

void MovementTrails::SetTrailsForFrame(const AnimatedBoardView& board, int frame, int previousFrame)
{
    for (const auto& view : board.m_Trails.trailList)
        for (const auto& object : TargetsOf(board, *view)) {
            // The frame is tested against each object's own list, which may be shorter than the
            // frame asked for.
            if (!object->m_AddedToAnimation || frame >= static_cast<int>(object->m_FrameList.size()))
                continue;
            const AnimatedPlayerFrameModel& state = *object->m_FrameList[frame];
            const bool isBall = ObjectModel::IsBall(object->m_ObjectType());
            const Look look = isBall ? Look{Flies(*object, frame) ? 0.5f : 1.0f, 0.2f, 0.5f} : Look{1.0f, 0.5f, 1.5f};
            // For key frame 3 after 2: off the field in 3 means stop; on in 3 but off in 2 means
            // restart; on in both keeps the trail and only refreshes its colour, so a ball that
            // takes off goes from alpha 1 to 0.5. A previousFrame that is not negative must lie
            // within the object's frame list.
            if (!state.m_InField)
                Stop(*object);
            else if (previousFrame < 0 || !object->m_FrameList[previousFrame]->m_InField)
                Restart(board, *view, *object, look);
            else if (CustomTrail* trail = TrailOf(*object))
                trail->SetColor(view->color, look.alpha);
        }
}

void MovementTrails::ActivateTrails(const AnimatedBoardView& board)
{
    // The -1 leads to a restart for objects on the field; a negative current frame counts as 0.
    SetTrailsForFrame(board, std::max(board.m_CurrentFrame, 0), -1);
}

void MovementTrails::DeactivateTrails()
{
    for (const CustomTrail* trail : TrailsParent()->FindAllBelow<CustomTrail>())
        trail->Object()->Destroy();
}

void MovementTrails::LetTrailsFinish()
{
    for (CustomTrail* trail : TrailsParent()->FindAllBelow<CustomTrail>())
        trail->disableTrail = true;
}
