#include "scene2d/FieldController.h"

#include "board/BoardView.h"
#include "engine/Collider.h"
#include "engine/Scene.h"
#include "input/Drag.h"
#include "project/BoardManager.h"
#include "scene2d/FieldVisualGameObject.h"
#include "tools/ToolbarController.h"

#include <algorithm>

namespace {

/// Searches once, and again when the object found is gone.
SceneObject* Find(const char* path, Handle<SceneObject>& known)
{
    if (!known)
        known = Scene::Find(QString::fromLatin1(path));
    return known;
}

template <class T>
T* ComponentOf(SceneObject* object)
{
    return object ? object->Find<T>() : nullptr;
}

} // namespace

SceneObject* FieldController::GetFieldCoreGameObject()
{
    static Handle<SceneObject> known;
    return Find("Campo", known);
}

Collider* FieldController::GetInFieldCoreGameObjectCollider()
{
    return ComponentOf<Collider>(GetFieldCoreGameObject());
}

SceneObject* FieldController::GetFieldBGGameObject()
{
    static Handle<SceneObject> known;
    return Find("2dView/BackGround", known);
}

Collider* FieldController::GetFieldBackgroundCollider()
{
    return ComponentOf<Collider>(GetFieldBGGameObject());
}

FieldVisualGameObject* FieldController::GetFieldVisualManagerGameObject()
{
    static Handle<SceneObject> known;
    return ComponentOf<FieldVisualGameObject>(Find("2dView", known));
}

SceneObject* FieldController::GetCurveControlPoint()
{
    static Handle<SceneObject> known;
    return Find("CurveControlPoint", known);
}

SceneObject* FieldController::GetFieldWatermarkGameObject()
{
    static Handle<SceneObject> known;
    return Find("2dView/Campo/Watermark", known);
}

SceneObject* FieldController::GetGAAGoals()
{
    static Handle<SceneObject> known;
    return Find("2dView/Campo/GAA", known);
}

std::vector<SceneObject*> FieldController::GetPerspectiveGoals()
{
    static Handle<SceneObject> home;
    static Handle<SceneObject> away;
    std::vector<SceneObject*> goals{Find("2dView/Campo/GolP1", home), Find("2dView/Campo/GolP2", away)};
    std::erase(goals, nullptr);
    return goals;
}

void FieldController::MouseDown(float x, float y)
{
    switch (BoardManager::m_BoardManagerState) {
    case BoardManager::BOARDMANAGER_STATE::FAST_MODE1:
    case BoardManager::BOARDMANAGER_STATE::FAST_MODE2:
        ToolbarController::CloseToolbars();
        BoardManager::FastMode_AddPlayer(x, y);
        break;
    case BoardManager::BOARDMANAGER_STATE::TEXT_MODE:
        BoardManager::TextMode_AddText(x, y);
        break;
    default:
        break;
    }
}

Vector2 FieldController::FreePlace(Vector2 size)
{
    std::vector<Vector2> taken;
    const auto add = [&taken](const auto& views) {
        for (const auto& view : views)
            if (view->m_InField && !Drag::Holds(*view) && view->m_AssociatedGameObject)
                taken.push_back(view->m_AssociatedGameObject->Position().XY());
    };
    const BoardView& board = *BoardManager::m_CurrentBoardView;
    add(board.m_TeamView1.m_PlayerViewList);
    add(board.m_TeamView2.m_PlayerViewList);
    add(board.m_TrainningItems.m_ObjectList);

    // The middle, then round it: to the right first.
    std::vector<Vector2> places;
    for (const float y : {0, -1, 1, -2, 2})
        for (const float x : {0, 1, -1, 2, -2, 3, -3, 4, -4})
            places.emplace_back(x * size.x, y * size.y);
    std::ranges::stable_sort(places, {}, &Vector2::Length);
    const Vector2 middle = BoardManager::Field2DCollider()->WorldBounds().center.XY();
    const auto isFree = [&](Vector2 place) {
        return std::ranges::none_of(taken, [&](Vector2 other) {
            const Vector2 way = other - middle - place;
            return std::fabs(way.x) < 0.9f * size.x && std::fabs(way.y) < 0.9f * size.y;
        });
    };
    const auto free = std::ranges::find_if(places, isFree);
    return free == places.end() ? middle : middle + *free;
}
