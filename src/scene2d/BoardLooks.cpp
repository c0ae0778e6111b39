#include "scene2d/BoardLooks.h"

#include "board/BoardView.h"
#include "board/OpenProject.h"
#include "engine/Renderer.h"
#include "engine/Scene.h"
#include "scene2d/FieldController.h"
#include "scene2d/FieldGoals.h"
#include "scene2d/FieldVisualGameObject.h"
#include "scene2d/GameObjectManager.h"
#include "scene2d/PlayerGameObject.h"
#include "scene2d/field/FieldLines.h"
#include "scene2d/tokens/PlayerObjectBadges.h"
#include "shell/RemoteSettingsWrapper.h"
#include "shell/Sports.h"
#include "shell/UserSettings.h"

#include <algorithm>

namespace {

using OBJECT_TYPE = ObjectModel::OBJECT_TYPE;

/// Every scene object that shows something, on any board, with its view.
template <class Action>
void ForEachObject(Action action)
{
    for (SceneObject* object : Scene::FindActiveByTag(QStringLiteral("ObjectView")))
        if (auto* component = object->FindBelow<ObjectGameObject>(true))
            if (const auto view = component->m_CurrentObjectView.lock())
                action(*component, *view);
}

template <class Action>
void ForEachPlayer(const BoardView& board, Action action)
{
    for (const TeamView* team : {&board.m_TeamView1, &board.m_TeamView2})
        for (const auto& player : team->m_PlayerViewList)
            action(*player);
}

/// The same for the board on show alone.
template <class Action>
void ForEachObjectOnShow(Action action)
{
    const BoardView& board = *OpenProject::m_CurrentBoardView;
    const auto visit = [&action](AnimatedObjectView& view) {
        if (ObjectGameObject* component = ObjectGameObject::Of(view);
            component && component->Object()->IsActiveInScene())
            action(*component, view);
    };
    ForEachPlayer(board, visit);
    for (const auto& item : board.m_TrainningItems.m_ObjectList)
        visit(*item);
    for (const auto& text : board.m_TextObjects.textList)
        visit(*text);
}

/// Texts and items have a direction of their own besides.
void TurnTo(ObjectGameObject& component, const AnimatedObjectView& view, Vector3 playerRotation, Vector3 itemRotation)
{
    if (const auto* text = dynamic_cast<const TextView*>(&view)) {
        component.SetRotation({0, 0, float(text->GetRotationAngle())});
    } else if (const auto* item = dynamic_cast<const ItemView*>(&view)) {
        component.SetRotation(itemRotation);
        component.Object()->Rotate(item->GetRotationVector());
    } else {
        component.SetRotation(playerRotation);
    }
}

bool IsSoccerSwitchOn(const char* key, bool fallback)
{
    return Sports::m_CurrentSport == Sports::SPORTID::SOCCER &&
           RemoteSettingsWrapper::GetBool(QString::fromLatin1(key), fallback);
}

} // namespace

// ---- Players of the current board

void BoardLooks::UpdatePlayerShowNumber()
{
    ForEachPlayer(*OpenProject::m_CurrentBoardView, [](PlayerView& player) { player.SetShowNumber(); });
}

void BoardLooks::UpdatePlayerShowName()
{
    ForEachPlayer(*OpenProject::m_CurrentBoardView, [](PlayerView& player) { player.SetShowName(); });
}

void BoardLooks::ShowPlayerNames()
{
    ForEachPlayer(*OpenProject::m_CurrentBoardView, [](const PlayerView& player) {
        const std::shared_ptr<TeamModel> team = player.Player()->m_TeamModel.lock();
        if (team && (team->CanShowPlayerName() || team->CanShowPlayerNumberOnTag()))
            GameObjectManager::ShowPlayerName(player);
    });
}

void BoardLooks::HidePlayerNames()
{
    ForEachPlayer(*OpenProject::m_CurrentBoardView, &GameObjectManager::HidePlayerName);
}

void BoardLooks::ShowGameObjectsFromTeamView(TeamView& team)
{
    for (const auto& view : team.m_PlayerViewList) {
        if (!view->m_AssociatedGameObject)
            view->m_AssociatedGameObject = GameObjectManager::CreateGameObjectForNewPlayerModel(view->Player());
        if (PlayerGameObject* token = PlayerGameObject::Of(*view)) {
            token->SetObjectView(view);
            if (!view->m_Animated) // else the key frame says
                token->RefreshBodyAngleRotation();
        }
        PlayerObjectBadges::SetBadges(*view);
        GameObjectManager::UpdatePlayerBib(*view->Player(), view.get());
    }
}

void BoardLooks::SetPlayersPossessedBalls(TeamView& team)
{
    for (const auto& view : team.m_PlayerViewList)
        if (PlayerGameObject* token = view->m_InField ? PlayerGameObject::Of(*view) : nullptr)
            token->SetPossessedBallFromPlayerView();
}

void BoardLooks::ResetTeamObjects(bool isHomeTeam)
{
    GameObjectManager::ResetTeamVisuals(OpenProject::m_CurrentBoardView->TeamViewOf(isHomeTeam));
}

void BoardLooks::UpdatePlayerGameObject(const std::shared_ptr<PlayerModel>& player, bool changedName,
                                        bool changedNumber, bool changedBib, const std::shared_ptr<PlayerView>& view)
{
    GameObjectManager::UpdatePlayerTextures(*player, changedName, changedNumber, changedBib, view.get());
}

void BoardLooks::RefreshPlayer2DRotationsForBoard(BoardView& board)
{
    ForEachPlayer(board, [](const PlayerView& player) {
        if (PlayerGameObject* token = PlayerGameObject::Of(player))
            token->RefreshBodyAngleRotation();
    });
}

void BoardLooks::RefreshPlayer2DRotationsForCurrentBoard()
{
    RefreshPlayer2DRotationsForBoard(*OpenProject::m_CurrentBoardView);
}

// ---- Sizes and rotations

void BoardLooks::UpdateObjectsScale(float oldScale, float newScale, APPLY_SCALE_TO applyTo)
{
    ForEachObject([&](ObjectGameObject& component, const AnimatedObjectView& view) {
        if (view.m_ObjectType() == OBJECT_TYPE::TEXT)
            return;
        const APPLY_SCALE_TO kind = view.m_ObjectType() != OBJECT_TYPE::PLAYER ? APPLY_SCALE_TO::items
                                    : view.isTeam2()                           ? APPLY_SCALE_TO::team2
                                                                               : APPLY_SCALE_TO::team1;
        if (applyTo == APPLY_SCALE_TO::all || applyTo == kind)
            component.MultiplyLocalScale(newScale / oldScale);
    });
}

void BoardLooks::UpdateObjectsScaleForNewCamera(float oldScale, float newScale, Vector3 playerRotation,
                                                Vector3 objectRotation, bool isPerspective, bool isSameCamera)
{
    const float factor = newScale / oldScale;
    const auto fit = [&](ObjectGameObject& component, AnimatedObjectView& view) {
        if (view.m_ObjectModel->KeepSizeWithcamera || view.m_ObjectType() == OBJECT_TYPE::TEXT)
            component.MultiplyLocalScale(factor);
        if (auto* text = dynamic_cast<TextView*>(&view))
            text->currentScale2D = newScale;
        TurnTo(component, view, playerRotation, objectRotation);
        if (GameObjectManager::IsGameObjectVisible(component.Object())) // others take their look when they are shown
            GameObjectManager::ShowLookFor(isPerspective, component.Object());
    };
    if (isSameCamera) // all others are as it wants them
        ForEachObjectOnShow(fit);
    else
        ForEachObject(fit);
}

void BoardLooks::RotateObjects(Vector3 playerRotation, Vector3 objectRotation, Vector3 textRotation, bool rotateText)
{
    ForEachObject([&](ObjectGameObject& component, const AnimatedObjectView& view) {
        if (view.m_ObjectType() == OBJECT_TYPE::PLAYER)
            component.SetRotation(playerRotation);
        else if (view.m_ObjectType() == OBJECT_TYPE::TEXT) {
            if (rotateText)
                component.SetRotation(textRotation);
        } else if (!view.m_ObjectModel->RotatesWithCamera)
            component.SetRotation(objectRotation);
    });
}

void BoardLooks::SuitToCamera(const AnimatedObjectView& view)
{
    ObjectGameObject* component = ObjectGameObject::Of(view);
    if (!component)
        return;
    const VDCamera& preset = OpenProject::m_CurrentBoardView->m_Camera;
    TurnTo(*component, view, preset.GetPlayerRotation(), preset.GetObjectRotation());
    if (const auto* text = dynamic_cast<const TextView*>(&view)) {
        const float scale = text->GetObjectScale() * preset.GetObjectScale();
        component->SetLocalScale({scale, scale, 1});
    } else {
        component->SetLocalScale(view.GetLocalScaleWithPlayerScale() * preset.GetScaleOf(*view.m_ObjectModel));
    }
}

// ---- Goal models on the field

void BoardLooks::RefreshPespectiveGoals(const FieldModel& field, bool ignoreUserDefault)
{
    using FieldTexture = FieldModel::FieldTexture;
    constexpr float BRIGHT = 0.8f;
    const bool isGaelic = field.currentTexture == FieldTexture::GAA || field.currentTexture == FieldTexture::GAA_2025;
    const bool seen = OpenProject::m_CurrentBoardView->m_Camera.perspective ||
                      (!isGaelic && field.fieldHasGoal() && IsSoccerSwitchOn("2D_ALWAYS_SHOW_3D_GOAL", true));
    const bool visible =
        seen && (isGaelic || field.fieldHasGoal()) && field.includeGoals && !UserSettings::HidePerspectiveGoals;

    FieldGoals::Place(field.currentTexture);
    std::vector<SceneObject*> gaelic;
    if (SceneObject* goals = FieldController::GetGAAGoals())
        gaelic.push_back(goals);
    const std::vector<SceneObject*> others = FieldController::GetPerspectiveGoals();
    for (SceneObject* goals : isGaelic ? others : gaelic)
        goals->SetActive(false);

    const bool mayBeDark =
        field.IsSurfaceSolidColor() || IsSoccerSwitchOn("FIELD_MODEL_CHANGE_ITEM_COLORS_ALWAYS", false);
    const bool dark = mayBeDark && field.GetFieldBrightness(ignoreUserDefault) > BRIGHT;
    for (SceneObject* goals : isGaelic ? gaelic : others) {
        goals->SetActive(visible);
        if (visible)
            for (MeshRenderer* renderer : goals->FindAllBelow<MeshRenderer>(true))
                renderer->OwnMaterial()->SetMainColor(dark ? Color::Black() : Color::White());
    }

    // The lines leave room for the models, also where the user wants no goals.
    const bool cropped = visible || (field.fieldHasGoal() && !field.includeGoals);
    FieldController::GetFieldVisualManagerGameObject()->ShowLinesWithin(
        cropped && field.fieldHasGoal() ? FieldLines::WithoutGoals(field.currentTexture) : Rect{0, 0, 1, 1});
}
