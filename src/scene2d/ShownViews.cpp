#include "scene2d/ShownViews.h"

#include "board/AnimatedBoardView.h"
#include "board/CurrentAnimation.h"
#include "board/EditingMode.h"
#include "board/OpenProject.h"
#include "engine/Renderer.h"
#include "scene2d/BallGameObject.h"
#include "scene2d/BoardLooks.h"
#include "scene2d/FieldController.h"
#include "scene2d/GameObjectManager.h"
#include "scene2d/PlayerGameObject.h"
#include "scene2d/ShownTexts.h"
#include "scene2d/ink/InkOverlay.h"
#include "shell/Sports.h"

namespace {

// ---- Objects of all kinds

void Show(ObjectView& view)
{
    if (view.m_ObjectType() == ObjectModel::OBJECT_TYPE::PLAYER) { // one token serves all boards
        view.m_AssociatedGameObject = GameObjectManager::GetGameObjectFromPlayerModel(view.m_ObjectModel.get());
        return;
    }
    if (OpenProject::isReading)
        return;
    if (!view.m_AssociatedGameObject) {
        if (auto* text = dynamic_cast<TextView*>(&view))
            view.m_AssociatedGameObject = GameObjectManager::AddTextGameObject(*text);
        else
            view.m_AssociatedGameObject = GameObjectManager::AddItemGameObject(static_cast<ItemView&>(view));
    }
    if (ObjectGameObject* component = ObjectGameObject::Of(view))
        component->SetObjectView(std::static_pointer_cast<AnimatedObjectView>(view.shared_from_this()));
}

void ShowLike(ObjectView& view, const ObjectView& other)
{
    SceneObject* object = view.m_AssociatedGameObject;
    const SceneObject* original = other.m_AssociatedGameObject;
    if (!object)
        return;
    if (!original) // that board was never on show
        return BoardLooks::SuitToCamera(dynamic_cast<const AnimatedObjectView&>(view));
    const auto copy = [object, original] {
        object->SetLocalScale(original->LocalScale());
        object->SetLocalRotation(original->LocalRotation());
    };
    auto* ball = original->Find<BallGameObject>();
    ball ? ball->Apart(copy) : copy(); // a held one is measured by its holder
}

void Drop(ObjectView& view, bool isSeen)
{
    if (ObjectGameObject* component = isSeen ? ObjectGameObject::Of(view) : nullptr) {
        component->SetPosition(view.m_PositionX, view.m_PositionY, view.m_PositionZ);
        component->OnDroppedInField();
    }
}

void TakeOff(ObjectView& view, bool isSeen)
{
    if (ObjectGameObject* component = ObjectGameObject::Of(view)) {
        component->RemoveFromField();
        if (isSeen)
            GameObjectManager::ShowGameObject(component->Object(), false, false);
    }
}

// ---- Items

void RecolorItem(ItemView& item)
{
    if (!item.m_ObjectModel->HasCustomColor() || !item.m_AssociatedGameObject)
        return;
    const Color color = item.overrideColor ? item.customColor : item.defaultColor();
    for (Renderer* renderer : item.m_AssociatedGameObject->FindAllBelow<Renderer>(true))
        // A coach wears the colour; what is drawn over his clothes keeps its own.
        if (!ObjectModel::IsCoach(item.m_ObjectType()) || renderer->Object() == item.m_AssociatedGameObject)
            if (const auto material = renderer->OwnMaterial())
                material->SetMainColor(color);
}

void SuitToField(ItemView& item, const FieldModel& field)
{
    if (!ObjectModel::APPLY_BW(item.m_ObjectType()) || item.overrideColor || !item.m_AssociatedGameObject)
        return;
    const bool bright = field.IsSurfaceSolidColorOrHasOnlyOneColor() && field.GetFieldBrightness(false) > 0.8f;
    const bool dark = bright || Sports::m_CurrentSport == Sports::SPORTID::ICE_HOCKEY;
    for (Renderer* renderer : item.m_AssociatedGameObject->FindAllBelow<Renderer>(true))
        if (const auto material = renderer->OwnMaterial()) {
            material->SetMainColor(dark ? Color{0.2f, 0.2f, 0.2f} : Color::White());
            if (material->Has(QStringLiteral("_Brightness")))
                material->Set(QStringLiteral("_Brightness"), dark ? 0.38f : 1.0f);
        }
}

void ResizeItem(ItemView& item)
{
    if (item.m_AssociatedGameObject)
        GameObjectManager::UpdateObjectScale(item.m_AssociatedGameObject, item.GetTotalSizeMultiplier());
}

// ---- Players and teams

void Join(PlayerView& player)
{
    player.m_AssociatedGameObject = GameObjectManager::CreateGameObjectForNewPlayerModel(player.Player());
    if (ObjectGameObject* component = ObjectGameObject::Of(player))
        component->SetObjectView(std::static_pointer_cast<AnimatedObjectView>(player.shared_from_this()));
}

void Rename(PlayerView& player)
{
    GameObjectManager::SetupNumberNamePlayerGameObject(*player.Player());
}

void TurnBody(AnimatedObjectView& player, float angle)
{
    PlayerGameObject* token = PlayerGameObject::Of(static_cast<PlayerView&>(player));
    if (token && player.m_ShowPlayerBodyOrientation)
        token->SetBodyOrientationAngle(angle, Numbers::NONE);
    else if (token)
        token->RemoveBodyAngleRotation();
}

/// The path of a move through the air throws a shadow.
void ShadePath(const BoardView& board, const AnimatedPlayerFrameModel& frame)
{
    for (const std::shared_ptr<Stroke>& stroke : frame.AllStrokes())
        if (const auto object = board.m_InkOverlay->GetAssociatedStrokeGameObject(stroke))
            object->SetShadow(frame.m_IsFlying);
}

void ShowInk(const AnimatedBoardView& board, const StrokeList& strokes)
{
    for (const auto& object : board.Objects())
        if (object->m_CanFly)
            for (const auto& frame : object->m_FrameList)
                ShadePath(board, *frame);
    board.m_InkOverlay->ShowOnly(strokes);
}

void Dress(TeamView& team, TeamView::Changes changes)
{
    GameObjectManager::UpdateTeamVisuals(team, changes.jersey, changes.colors, changes.looks, changes.nameTag,
                                         changes.goalkeeper, changes.picture);
}

void LightPlayers(BoardView& board, const BoardView::Lights& lights)
{
    for (const TeamView* team : {&board.m_TeamView1, &board.m_TeamView2})
        for (const auto& player : team->m_PlayerViewList)
            if (PlayerGameObject* token = PlayerGameObject::Of(*player))
                token->SetGodFingerOutlineActive(false);
    for (const auto& [player, color] : lights)
        if (PlayerGameObject* token = PlayerGameObject::Of(*player))
            token->SetGodFingerOutlineActive(true, color);
}

// ---- Boards

void AddInkLayer(BoardView& board)
{
    board.m_InkOverlay = std::make_shared<InkOverlay>(FieldController::GetFieldCoreGameObject(), board);
}

void Place(AnimatedObjectView& view, const AnimatedBoardView& board, int frame)
{
    if (view.m_FrameList.empty() || static_cast<int>(view.m_FrameList.size()) != board.m_NumberOfFrames)
        return;
    const AnimatedPlayerFrameModel& state = *view.m_FrameList.at(frame);
    view.m_InField = state.m_InField;
    ObjectGameObject* component = ObjectGameObject::Of(view);
    const Vector3 place{state.m_Position.x, state.m_Position.y, view.m_ObjectModel->defaultZ()};
    if (auto* ball = dynamic_cast<BallGameObject*>(component))
        ball->SetPositionAndSkipPlayerCheck(place);
    else if (component)
        component->SetPosition(place);
    view.RefreshCurrentBodyOrientation(false);
}

void ShowFrame(AnimatedBoardView& board, int frame)
{
    for (const auto& object : board.Objects())
        Place(*object, board, frame);
    for (TeamView* team : {&board.m_TeamView1, &board.m_TeamView2})
        BoardLooks::SetPlayersPossessedBalls(*team);
}

void TellPen(AnimatedBoardView::Pen& pen)
{
    pen.Attributes = InkCollector::Attributes();
    pen.Decorations = InkCollector::GetInkMode().Decorations;
}

/// Leaving the ink mode drops a stroke that is being drawn.
void SuitInkToMode(const EditingMode::BoardManagerModeChangedArgs& change)
{
    using Editing = InkOverlay::InkOverlayEditingMode;
    const auto& board = OpenProject::m_CurrentBoardView;
    if (board && board->m_InkOverlay)
        board->m_InkOverlay->SetEditingMode(
            change.BoardManagerState == EditingMode::BOARDMANAGER_STATE::INK ? Editing::Ink : Editing::None);
}

} // namespace

void ShownViews::Complete(BoardView& board)
{
    const VDCamera& camera = OpenProject::lastGlobalCamera; // which the other objects follow now
    for (const auto& item : board.m_TrainningItems.m_ObjectList) {
        if (item->m_AssociatedGameObject)
            continue;
        Show(*item);
        if (ObjectGameObject* component = ObjectGameObject::Of(*item))
            component->SetLocalScale(item->GetLocalScaleWithPlayerScale() * camera.GetScaleOf(*item->m_ObjectModel));
        RecolorItem(*item);
        SuitToField(*item, board.m_FieldModel);
    }
    for (const auto& text : board.m_TextObjects.textList)
        if (!text->m_AssociatedGameObject) {
            Show(*text);
            text->currentScale2D = camera.GetObjectScale();
            TextView::LaidOut(*text);
        }
}

void ShownViews::Start()
{
    static const Subscription subscriptions[] = {
        EditingMode::OnBoardManagerModeChanged.Subscribe(SuitInkToMode), // first: others may begin a stroke
        ObjectView::Made.Subscribe(Show),
        ObjectView::MadeLike.Subscribe(ShowLike),
        ObjectView::Dropped.Subscribe(Drop),
        ObjectView::TakenOff.Subscribe(TakeOff),
        ItemView::Recolored.Subscribe(RecolorItem),
        ItemView::SuitsField.Subscribe(SuitToField),
        ItemView::Resized.Subscribe(ResizeItem),
        PlayerView::Joined.Subscribe(Join),
        PlayerView::Renamed.Subscribe(Rename),
        AnimatedObjectView::BodyTurned.Subscribe(TurnBody),
        AnimatedObjectView::AerialChanged.Subscribe([](AnimatedObjectView&, const AnimatedPlayerFrameModel& frame) {
            if (const auto board = CurrentAnimation::m_CurrentAnimatedBoardView.lock())
                ShadePath(*board, frame);
        }),
        TeamView::Dressed.Subscribe(Dress),
        BoardView::Made.Subscribe(AddInkLayer),
        BoardView::InkRenewed.Subscribe([](BoardView& board) { board.m_InkOverlay->ResetInk(); }),
        BoardView::Inked.Subscribe([](BoardView& board, const StrokeList& strokes, bool areSeen) {
            board.m_InkOverlay->AddStrokes(strokes, areSeen);
        }),
        BoardView::StrokeErased.Subscribe(
            [](BoardView& board, const std::shared_ptr<Stroke>& stroke) { board.m_InkOverlay->Forget(stroke); }),
        BoardView::Lit.Subscribe(LightPlayers),
        AnimatedBoardView::FrameSelected.Subscribe(ShowFrame),
        AnimatedBoardView::InkShown.Subscribe(ShowInk),
        AnimatedBoardView::PenWanted.Subscribe(TellPen),
        AnimatedObjectView::Snapped.Subscribe([](AnimatedObjectView& view, Vector3 place) {
            if (ObjectGameObject* component = ObjectGameObject::Of(view))
                component->SetPosition(place);
        }),
    };
    ShownTexts::Start();
}
