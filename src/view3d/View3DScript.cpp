/*
 * Describes the 3D view as JSON. Register hands View to Script as the state "view3D", and AddPlace
 * fills in where one object stands, in the world and on the screen. Both ask Board3DManager at the
 * moment of the call and keep nothing between calls. Lengths and angles are rounded on the way, so
 * that tiny differences between floats do not show.
 */
#include "view3d/View3DScript.h"

#include "animation3d/Animated3DPlayer.h"
#include "board/AnimatedObjectView.h"
#include "engine/Camera.h"
#include "engine/Screen.h"
#include "engine/Script.h"
#include "view3d/Board3DManager.h"
#include "view3d/TBOrbit.h"
#include "view3d/menu/ThreeDUI.h"

#include <algorithm>

namespace {

float Rounded(float value)
{
    return std::round(value * 1000.0f) / 1000.0f;
}

Json Angle(float degrees)
{
    // The floor brings any angle into one turn: -90 becomes -90 + 360 = 270. Rounding can still
    // lift 359.9997 to 360, which then has to become 0.
    const float rounded = Rounded(degrees - 360.0f * std::floor(degrees / 360.0f));
    return rounded == 360.0f ? 0.0f : rounded;
}

/// The id of whom the camera follows.
Json Selected(const SceneObject* target)
{
    const auto& entries = Board3DManager::instance()->view3DItems();
    // The target may be a part within an object, so the search asks which object it lies below.
    // Without a target nothing matches, and the id is left empty.
    const auto entry = std::ranges::find_if(
        entries, [target](const auto& entry) { return entry.object && target && target->IsBelow(entry.object); });
    return entry == entries.end()
               ? Json()
               : Json(entry->view->m_ObjectModel->m_UniqueId.toString(QUuid::WithoutBraces).toStdString());
}

/// One who stands on the field is at no distance from where he looks from.
Json CameraOf(const SceneObject& camera)
{
    const auto* const orbit = camera.Find<TBOrbit>();
    const Vector3 angles = orbit ? Vector3(orbit->pitch, orbit->yaw) : camera.Euler();
    // A pitch above 180 is given as a negative one: 350 becomes -10.
    return {{"yaw", Angle(angles.y)},
            {"pitch", Rounded(angles.x > 180.0f ? angles.x - 360.0f : angles.x)},
            {"distance", Rounded(orbit ? orbit->distance : 0.0f)}};
}

Json View()
{
    const SceneObject* const camera = Board3DManager::IsShown() ? Board3DManager::CurrentCameraGameObject() : nullptr;
    if (!camera)
        return {};
    const Camera::Cost& drawn = camera->Find<Camera>()->LastPicture;
    return {{"camera", CameraOf(*camera)},
            {"eightBit", Board3DManager::inEightBitMode},
            {"stadium", View3DStadium::NameOf(Board3DManager::instance()->GetCurrentStadium()).toStdString()},
            {"selected", Selected(camera->Find<Camera3D>()->target)},
            {"overview", ThreeDUI::Instance()->isOverviewEnabled},
            {"drawn", {{"triangles", drawn.triangles}, {"calls", drawn.calls}}}};
}

} // namespace

void View3DScript::Register()
{
    Script::RegisterState(QStringLiteral("view3D"), &View);
}

void View3DScript::AddPlace(Json& entry, const ObjectView& view)
{
    const SceneObject* const object = Board3DManager::instance()->GetGameObjectFromObjectView(&view);
    if (!object || !object->IsActiveInScene()) {
        // Whoever is not to be seen gets both keys, but empty; yaw, pose and feet are left out.
        entry["place"] = entry["screen"] = Json();
        return;
    }
    const Collider* const shape = object->FindBelow<Collider>();
    // Without a collider the body is a box of no size at the object's position, so that the lines
    // below work for it as well.
    const Bounds body = shape ? shape->WorldBounds() : Bounds{object->Position(), {}};
    const Vector3 screen = Camera::Main()->WorldToScreen(body.center);
    entry["place"] = {Rounded(object->Position().x), Rounded(body.Min().y), Rounded(object->Position().z)};
    entry["yaw"] = Angle(object->Euler().y);
    entry["pose"] = view.poseIndex;
    if (const auto* const player = object->Find<Animated3DPlayer>()) {
        entry["feet"] = Json::array();
        for (const BodyBone toes : {BodyBone::RightToes, BodyBone::LeftToes}) {
            const Vector3 foot = player->FootPlace(toes);
            entry["feet"].push_back({Rounded(foot.x), Rounded(foot.y), Rounded(foot.z)});
        }
    }
    // The height is counted from the upper edge here: on a screen of 1080, a y of 1000 becomes 80.
    entry["screen"] = {Rounded(screen.x), Rounded(float(Screen::Height()) - screen.y)};
}
