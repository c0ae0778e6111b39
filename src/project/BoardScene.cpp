#include "project/BoardScene.h"

#include "animation2d/AerialPopUp.h"
#include "board/AnimatedBoardView.h"
#include "engine/Camera.h"
#include "engine/MainLoop.h"
#include "engine/Scene.h"
#include "input/Drag.h"
#include "input/InputController.h"
#include "project/BoardThumbnails.h"
#include "project/Main.h"
#include "project/SceneScript.h"
#include "scene2d/ObjectGameObject.h"
#include "scene2d/Scene2d.h"
#include "scene2d/ink/InkScript.h"
#include "scene2d/tokens/TokenScript.h"
#include "tools/TextToolbarController.h"
#include "tools/ToolbarController.h"
#include "tools/effects/ConnectorViewer.h"
#include "tools/zones/FieldZones.h"

namespace {

void RenewThumbnail(BoardView& board)
{
    MainLoop::AfterFirstPicture([wanted = board.weak_from_this()] {
        if (const std::shared_ptr<BoardView> board = wanted.lock())
            BoardThumbnails::GenerateThumbnail(board);
    });
}

/// Handlers run in the order in which they subscribed. These come before those of the scene: the tools let go of what
/// is about to leave it.
void SubscribeTools()
{
    static const Subscription subscriptions[] = {
        TextObjects::Removed.Subscribe(TextToolbarController::ReleaseTextView),
        BoardView::StrokeErased.Subscribe(
            [](BoardView&, const std::shared_ptr<Stroke>& stroke) { ToolbarController::RemovedObject(stroke); }),
        BoardView::ThumbnailWanted.Subscribe(RenewThumbnail),
        AnimatedBoardView::LeavesFrame.Subscribe([](AnimatedBoardView&) { ToolbarController::CloseToolbars(); }),
        AnimatedBoardView::AerialWanted.Subscribe([](const std::shared_ptr<AnimatedObjectView>& object) {
            PopUpController::OpenAerialPopUp(object, false, {}, false);
        }),
        ObjectGameObject::LetGo.Subscribe([](const std::shared_ptr<AnimatedObjectView>& view, Vector2 place,
                                             bool inField) { Drag::DropPlayer(place.x, place.y, inField, view); }),
    };
}

/// After those of the scene: the lines between players end where the scene has put them.
void SubscribeConnectors()
{
    static const Subscription subscriptions[] = {
        ObjectView::Dropped.Subscribe([](const ObjectView& view, bool) {
            if (dynamic_cast<const PlayerView*>(&view))
                Main::connectorViewer2D()->EnableLinesWithPlayer();
        }),
        ObjectView::TakenOff.Subscribe([](const ObjectView& view, bool) {
            if (dynamic_cast<const PlayerView*>(&view))
                Main::connectorViewer2D()->DisableLinesWithPlayer(view.m_ObjectModel->m_UniqueId);
        }),
        AnimatedBoardView::FrameSelected.Subscribe(
            [](const AnimatedBoardView&, int) { Main::connectorViewer2D()->UpdateConnectors(); }),
    };
}

} // namespace

void BoardScene::Build()
{
    SubscribeTools();
    Scene2d::Build();
    SubscribeConnectors();
    Camera::Main()->Object()->Add<InputController>();
    FieldZones::Build(Scene::Find(QStringLiteral("2dViewContainer/2dView")));
    SceneScript::Register();
    TokenScript::Register();
    InkScript::Register();
}
