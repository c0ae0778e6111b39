/*
 * Makes four debugging aids on demand and switches them by their objects. Switch holds one object
 * for each tool type; its component then gathers what to show frame by frame or, for the log, by
 * subscription. SelectionBoxes and Footsteps put helpers on objects of the board or the 3D view,
 * so they take them away again in OnDisabled. StrokePoints and LoggedTroubles add theirs to their
 * own object, which is switched off as a whole.
 */
#include "debug/DebugTools.h"

#include "animation3d/AnimatedBoard3DManager.h"
#include "board/BoardView.h"
#include "board/OpenProject.h"
#include "debug/BoundingBox.h"
#include "debug/ColliderDebug.h"
#include "debug/DebugPoints.h"
#include "debug/PlayerStep.h"
#include "debug/ScreenDebugLog.h"
#include "engine/Log.h"
#include "playerdetails/PlayerDetailsPopUp.h"
#include "scene2d/SelectableObjectBehaviour.h"
#include "scene2d/ink/InkOverlay.h"
#include "tools/ToolbarController.h"
#include "view3d/Board3DManager.h"
#include "view3d/Camera3D.h"
#include "view3d/input/Object3DManipulator.h"

#include <algorithm>

namespace {

// The static handle exists once for each Tool type, so the four tools do not share it. Switching
// off a tool that was never on creates nothing.
template <class Tool>
void Switch(bool on)
{
    static Handle<Tool> s_Tool;
    if (!s_Tool && on)
        s_Tool = SceneObject::Create(QStringLiteral("Debug tool"))->Add<Tool>();
    if (s_Tool)
        s_Tool->Object()->SetActive(on);
}

// In 3D the selection is what the current camera targets, if that object has an
// Object3DManipulator; on the board it is what the toolbar gives, plus the player held by the open
// details.
std::vector<SceneObject*> SelectedObjects()
{
    std::vector<SceneObject*> selected;
    if (Board3DManager::IsShown()) {
        const SceneObject* const camera = Board3DManager::CurrentCameraGameObject();
        const auto* const view = camera ? camera->Find<Camera3D>() : nullptr;
        if (view && view->target && view->target->Find<Object3DManipulator>())
            selected.push_back(view->target);
        return selected;
    }
    selected = ToolbarController::SelectedObjects();
    if (const SelectableObjectBehaviour* const player =
            PlayerDetailsPopUp::IsOpened() ? PlayerDetailsPopUp::HeldPlayer() : nullptr)
        selected.push_back(player->Object());
    return selected;
}

// Keeps a frame and corner marks on the selected objects. Each late frame drops the boxes of
// objects no longer selected, adds missing ones and updates them all.
class SelectionBoxes : public Component
{
protected:
    /// Before the boxes draw themselves, which are made later.
    void OnLateFrame() override
    {
        const std::vector<SceneObject*> selected = SelectedObjects();
        // The boxes left after this have a frame, which the search below dereferences without a
        // check.
        std::erase_if(m_Boxes, [&selected](const Box& box) {
            const bool goes = !box.frame || std::ranges::find(selected, box.frame->Object()) == selected.end();
            if (goes)
                Remove(box);
            return goes;
        });
        for (SceneObject* const object : selected) {
            // Looked up by object, so one that is listed twice, by toolbar and open details, still
            // gets one box.
            auto box =
                std::ranges::find_if(m_Boxes, [object](const Box& box) { return box.frame->Object() == object; });
            if (box == m_Boxes.end())
                box = m_Boxes.insert(box, {object->Add<BoundingBox>(), object->Add<ColliderDebug>()});
            Update(*box);
        }
    }

    void OnDisabled() override
    {
        for (const Box& box : std::exchange(m_Boxes, {}))
            Remove(box);
    }

private:
    struct Box
    {
        Handle<BoundingBox> frame;
        Handle<ColliderDebug> corners;
    };

    // Runs in each late frame because SetCollider copies the bounds and the view can change
    // between board and 3D.
    static void Update(const Box& box)
    {
        constexpr float CORNER = 0.06f;
        SceneObject& object = *box.frame->Object();
        auto* const collider = object.FindBelow<Collider>();
        box.frame->targetCollider = collider;
        box.frame->targetRenderer = object.FindBelow<Renderer>();
        box.frame->lineColor = {1, 0, 1};
        box.frame->width = 2.0f;
        box.corners->radius = CORNER;
        box.corners->heightIsZ = !Board3DManager::IsShown();
        if (collider)
            box.corners->SetCollider(*collider);
    }

    static void Remove(const Box& box)
    {
        if (box.frame)
            box.frame->Destroy();
        if (box.corners)
            box.corners->Destroy();
    }

    std::vector<Box> m_Boxes;
};

class StrokePoints : public Component
{
protected:
    // The constructor of DebugPoints sets the instance that OnLateFrame fills.
    void OnCreated() override { Object()->Add<DebugPoints>()->gizmoSize = 0.05f; }

    void OnLateFrame() override
    {
        std::vector<std::vector<Point>>& points = DebugPoints::instance->debugPoints;
        // Cleared before the checks, so no old points stay when there is no board.
        points.clear();
        const std::shared_ptr<BoardView> board = OpenProject::m_CurrentBoardView;
        if (!board || !board->m_InkOverlay)
            return;
        for (const auto& stroke : board->m_Ink->Strokes) {
            const auto shown = board->m_InkOverlay->GetAssociatedStrokeGameObject(stroke);
            if (shown && shown->m_InkGameObject())
                points.push_back(stroke->GetPoints());
        }
    }
};

class Footsteps : public Component
{
protected:
    void OnFrame() override
    {
        const AnimatedBoard3DManager* const playback = AnimatedBoard3DManager::instance();
        if (!playback)
            return;
        // Players may get a body later, so the search goes on in each frame; Find keeps a player
        // from getting two.
        for (const Animated3DPlayer* player : playback->Players())
            if (player->HasBody() && !player->Object()->Find<PlayerStep>())
                m_Steps.emplace_back(player->Object()->Add<PlayerStep>())->gizmoSize = 0.12f;
    }

    void OnDisabled() override
    {
        for (const Handle<PlayerStep>& steps : std::exchange(m_Steps, {}))
            if (steps)
                steps->Destroy();
    }

private:
    std::vector<Handle<PlayerStep>> m_Steps;
};

class LoggedTroubles : public Component
{
protected:
    void OnCreated() override { Object()->Add<ScreenDebugLog>(); }

    void OnEnabled() override
    {
        // The subscription is held only while the tool is enabled, so what is written at other
        // times does not reach the list.
        m_Listening = Log::Written.Subscribe([](const Log::Message& message) {
            if (message.type != Log::Type::INFO)
                ScreenDebugLog::Log(message.text);
        });
    }
    void OnDisabled() override { m_Listening = {}; }

private:
    Subscription m_Listening;
};

} // namespace

void DebugTools::ShowBoxes(bool on)
{
    Switch<SelectionBoxes>(on);
}

void DebugTools::ShowInkPoints(bool on)
{
    Switch<StrokePoints>(on);
}

void DebugTools::ShowFootsteps(bool on)
{
    Switch<Footsteps>(on);
}

void DebugTools::ShowLog(bool on)
{
    Switch<LoggedTroubles>(on);
}
