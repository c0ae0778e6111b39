/*
 * Makes the scene objects for players, items and texts from templates and carries changes in the
 * models over to them. Static lists hold the objects by kind, and a map leads from a player's or
 * item's model to its object; texts are in their list alone. The updates of a single player's look
 * find the token through that map, so a new token must be entered there before it is dressed.
 * Showing an object first switches on its renderers and then lets the look for the current camera
 * switch off what does not belong.
 */
#include "scene2d/GameObjectManager.h"

#include "board/BoardView.h"
#include "board/OpenProject.h"
#include "engine/Collider.h"
#include "engine/Renderer.h"
#include "engine/Scene.h"
#include "engine/Templates.h"
#include "scene2d/PlayerGameObject.h"
#include "scene2d/items/ItemTemplates.h"
#include "shell/UserSettings.h"

namespace {

using OBJECT_TYPE = ObjectModel::OBJECT_TYPE;

/// Dark colours need a bright outline below this.
constexpr float DARK = 0.35f;

/// All renderers of an object, hidden ones too. A ball in a player's hands is an object of its own.
void EnableRenderers(const SceneObject* object, bool enable)
{
    for (const auto& component : object->Components())
        if (auto* renderer = dynamic_cast<Renderer*>(component.get()))
            renderer->SetEnabled(enable);
    // A child that is an object of its own is passed over with everything below it, so it keeps
    // its own visibility.
    for (const SceneObject* child : object->Children())
        if (!child->Find<ObjectGameObject>())
            EnableRenderers(child, enable);
}

// Null when there is no object, no component below it, or when the view is gone, since the
// component holds it weakly.
std::shared_ptr<AnimatedObjectView> ViewBelow(const SceneObject* object)
{
    const auto* component = object ? object->FindBelow<ObjectGameObject>(true) : nullptr;
    return component ? component->m_CurrentObjectView.lock() : nullptr;
}

void Destroy(SceneObject* token)
{
    if (!token)
        return;
    if (auto* player = token->Find<PlayerGameObject>())
        player->ReleaseBall(); // it would go with the token
    token->Destroy();
}

} // namespace

// ---- Making objects

QString GameObjectManager::TemplateOf(OBJECT_TYPE type)
{
    return type == OBJECT_TYPE::PLAYER ? QStringLiteral("Models/Player3DPrefab_Name")
                                       : "Models/" + ObjectModel::NameOf(type).toLower() + "Prefab";
}

SceneObject* GameObjectManager::ObjectsParent()
{
    static Handle<SceneObject> parent;
    // The handle empties when the object is destroyed, and the next call then searches the scene
    // again.
    if (!parent)
        parent = Scene::Find(QStringLiteral("/2dViewContainer/2dView/ObjectsParent"));
    return parent;
}

// A missing template throws, so a caller that must put up with unknown kinds has to ask for the
// prototype first, as AddItemGameObject does.
SceneObject* GameObjectManager::Instantiate(const QString& path)
{
    SceneObject* object = Templates::Create(path, ObjectsParent());
    if (!object)
        throw std::runtime_error("No template " + path.toStdString());
    object->SetPosition({0, 0, PLAYER_HIDDEN_Z});
    return object;
}

SceneObject* GameObjectManager::InstantiatePlayerObject(PlayerModel& player, bool isHomeTeam)
{
    const std::shared_ptr<TeamModel> team = player.m_TeamModel.lock();
    SceneObject* object = Instantiate(TemplateOf(OBJECT_TYPE::PLAYER));
    object->Name = (team ? team->m_TeamName : QString()) + ": " + player.m_Name();
    UpdateObjectScale(object, false, !isHomeTeam);
    return object;
}

// The map is emptied whole, entries of items included, and only the players are entered again. The
// teams' looks come before the tokens, so that the outline colour in the team model is up to date
// when the players are dressed.
void GameObjectManager::ResetGameObjectsFromTeamModels(TeamModel& team1, TeamModel& team2)
{
    m_ObjectModelToObject.clear();
    for (auto* objects : {&m_ItemsGameObjects, &m_TextGameObjects})
        std::erase(*objects, nullptr);
    RefreshTeamLook(team1);
    RefreshTeamLook(team2);
    ResetGameObjectsFromTeamModel(team1, true);
    ResetGameObjectsFromTeamModel(team2, false);
}

void GameObjectManager::ResetGameObjectsFromTeamModel(TeamModel& team, bool isHomeTeam)
{
    std::vector<Handle<SceneObject>>& objects = isHomeTeam ? m_Team1GameObjects : m_Team2GameObjects;
    const auto& players = team.m_PlayerModelList;
    // Surplus tokens have to go before the list is cut, as resize would drop their handles and
    // leave the objects in the scene. With 11 tokens and 9 players, those at 9 and 10 are
    // destroyed; with 13 players, resize adds two empty handles that the loop below fills.
    for (size_t i = players.size(); i < objects.size(); ++i)
        Destroy(objects[i]);
    objects.resize(players.size());
    for (size_t i = 0; i < players.size(); ++i) {
        if (!objects[i])
            objects[i] = InstantiatePlayerObject(*players[i], isHomeTeam);
        // Must come before the visuals are reset, because those calls look the token up in the
        // map.
        m_ObjectModelToObject[players[i].get()] = objects[i];
        ResetPlayerVisuals(*players[i]);
        // Forced, since a token whose collider is already off would count as hidden and keep its
        // renderers on.
        ShowGameObject(objects[i], false, true);
    }
}

// May be called again for the same player: a living token is returned as it is, and one that has
// been destroyed is replaced. A player without a team is treated as one of the second team.
SceneObject* GameObjectManager::CreateGameObjectForNewPlayerModel(const std::shared_ptr<PlayerModel>& player)
{
    if (SceneObject* known = GetGameObjectFromPlayerModel(player.get()))
        return known;
    const std::shared_ptr<TeamModel> team = player->m_TeamModel.lock();
    const bool isHomeTeam = team && team->IsHomeTeamModel();
    // The token goes to the end of its list, which agrees with the team's order as long as the
    // player was added last.
    SceneObject* object = InstantiatePlayerObject(*player, isHomeTeam);
    (isHomeTeam ? m_Team1GameObjects : m_Team2GameObjects).push_back(object);
    m_ObjectModelToObject[player.get()] = object;
    ResetPlayerVisuals(*player);
    return object;
}

// The model serves as a key and is not read.
void GameObjectManager::RemoveGameObjectOfPlayerModel(const ObjectModel* player)
{
    SceneObject* object = GetGameObjectFromPlayerModel(player);
    if (!object)
        return;
    m_ObjectModelToObject.erase(player);
    // Taken out of the lists while the object still lives, as the handles turn null with it and
    // would no longer match. Later tokens move up one place, so that places go on matching the
    // team's players.
    std::erase(m_Team1GameObjects, object);
    std::erase(m_Team2GameObjects, object);
    Destroy(object);
}

SceneObject* GameObjectManager::AddItemGameObject(ItemView& item)
{
    if (!Templates::Prototype(TemplateOf(item.m_ObjectType()))) // files may name a kind that there is not
        return nullptr;
    SceneObject* object = Instantiate(TemplateOf(item.m_ObjectType()));
    if (item.customProp && item.customProp->itemTexture)
        object->FindBelow<Renderer>(true)->OwnMaterial()->SetMainTexture(
            std::make_shared<PictureTexture>(item.customProp->itemTexture));
    UpdateObjectScale(object, true, false);
    ShowGameObject(object, false, true);
    m_ItemsGameObjects.push_back(object);
    m_ObjectModelToObject[item.m_ObjectModel.get()] = object;
    return object;
}

// The object is not entered in the map, so look-ups by model do not find texts.
SceneObject* GameObjectManager::AddTextGameObject(TextView&)
{
    SceneObject* object = Instantiate(TemplateOf(OBJECT_TYPE::TEXT));
    ShowGameObject(object, false, true);
    m_TextGameObjects.push_back(object);
    return object;
}

// ---- Look-ups

SceneObject* GameObjectManager::GetGameObjectFromPlayerModel(const ObjectModel* model)
{
    const auto found = m_ObjectModelToObject.find(model);
    return found == m_ObjectModelToObject.end() ? nullptr : found->second.Get();
}

std::shared_ptr<AnimatedObjectView> GameObjectManager::GetAssociatedObjectView(const ObjectModel* model)
{
    return ViewBelow(GetGameObjectFromPlayerModel(model));
}

// Null for items too, since their objects carry no PlayerGameObject.
PlayerGameObject* GameObjectManager::TokenOf(const ObjectModel& player)
{
    const SceneObject* object = GetGameObjectFromPlayerModel(&player);
    return object ? object->Find<PlayerGameObject>() : nullptr;
}

// ---- Visibility and size

bool GameObjectManager::IsGameObjectVisible(const SceneObject* object)
{
    const Collider* collider = object->Find<Collider>();
    return collider && collider->IsEnabled();
}

// An object without a collider counts as hidden, so hiding it has an effect only when forced.
void GameObjectManager::ShowGameObject(SceneObject* object, bool show, bool forceUpdateVisibility)
{
    if (IsGameObjectVisible(object) == show && !forceUpdateVisibility)
        return;
    if (Collider* collider = object->Find<Collider>())
        collider->SetEnabled(show);
    // This switches on the flat and the tilted look alike. The steps below then choose between
    // them, and they need a view and an open board to do so.
    EnableRenderers(object, show);
    const auto view = ViewBelow(object);
    if (!show || !view || !OpenProject::m_CurrentBoardView)
        return;
    if (const auto player = std::dynamic_pointer_cast<PlayerView>(view))
        SetupNumberNamePlayerGameObject(*player->Player());
    else
        ShowLookFor(OpenProject::m_CurrentBoardView->m_Camera.perspective, object);
}

// An object without a tilted look keeps its one look for both cameras and leaves here early, with
// its collider unchanged.
void GameObjectManager::ShowLookFor(bool perspective, const SceneObject* object)
{
    if (auto* token = object->Find<PlayerGameObject>())
        return token->FitToCamera();
    SceneObject* tilted = object->FindChild(QStringLiteral("perspective"));
    const auto view = ViewBelow(object);
    if (!tilted || !view)
        return;
    tilted->SetActive(perspective);
    if (const auto* item = dynamic_cast<const ItemView*>(view.get()); item && ObjectModel::IsBall(item->m_ObjectType()))
        ItemTemplates::Raise(tilted, item->m_ObjectType(), item->GetRotationVector().y);
    // Where the flat look is the object's own renderer, just that renderer is switched off, as
    // making the object inactive would hide the tilted child as well.
    if (MeshRenderer* flat = object->Find<MeshRenderer>())
        flat->SetEnabled(!perspective);
    else if (SceneObject* flatChild = object->FindChild(QStringLiteral("GameObject")))
        flatChild->SetActive(!perspective);
    // The collider follows the look in height, so that rays meet what is seen.
    if (BoxCollider* box = object->Find<BoxCollider>())
        box->Size.y = perspective ? ObjectModel::PERSPECTIVE_COLLIDER_SIZE_Y(view->m_ObjectType())
                                  : ObjectModel::DEFAULT_COLLIDER_Y;
}

void GameObjectManager::ShowPlayerName(const PlayerView& player)
{
    if (PlayerGameObject* token = PlayerGameObject::Of(player))
        token->TogglePlayerNameObject(true);
}

void GameObjectManager::HidePlayerName(const PlayerView& player)
{
    if (PlayerGameObject* token = PlayerGameObject::Of(player))
        token->TogglePlayerNameObject(false);
}

// Relative to the present size, so repeated calls add up.
void GameObjectManager::UpdateObjectScale(SceneObject* object, float factor)
{
    if (auto* component = object->Find<ObjectGameObject>())
        component->MultiplyLocalScale(factor);
    else
        object->SetLocalScale(object->LocalScale() * factor);
}

// An item takes the item size whatever the last flag says.
void GameObjectManager::UpdateObjectScale(SceneObject* object, bool isItemView, bool isTeam2Player)
{
    const float factor = isItemView      ? UserSettings::ItemScale()
                         : isTeam2Player ? UserSettings::Team2Scale()
                                         : UserSettings::PlayerScale();
    auto* component = object->Find<ObjectGameObject>();
    const auto view = component ? component->m_CurrentObjectView.lock() : nullptr;
    // The view's scale is absolute and can be set again at will. Without a view the factor
    // multiplies the present size, which suits a newly made object: a plain one of size 1 with a
    // factor of 1.5 becomes 1.5, and a second call would make it 2.25.
    const Vector3 scale = view ? view->GetLocalScaleWithPlayerScale() : object->LocalScale() * factor;
    if (component)
        component->SetLocalScale(scale);
    else
        object->SetLocalScale(scale);
}

// ---- Looks of the tokens

Color GameObjectManager::GetOutterColor(Color color2)
{
    // The limit itself counts as bright: 0.34 gives white, 0.35 black.
    return color2.Brightness() < DARK ? Color::White() : Color::Black();
}

Color GameObjectManager::GetOutterColor(const TeamModel& team)
{
    return GetOutterColor(team.m_Color2);
}

void GameObjectManager::RefreshTeamLook(TeamModel& team)
{
    team.m_OutterColor = GetOutterColor(team);
    UpdateTeamPreviewSprite(team);
}

// Dresses a token from nothing, whatever it showed before, which is needed when it passes to
// another player.
void GameObjectManager::ResetPlayerVisuals(PlayerModel& player)
{
    UpdatePlayerJerseyAndColors(player);
    UpdatePlayerNumberTextures(player);
    UpdatePlayerNameTexture(player);
    // Numbers and name have just been renewed, so comparing the old look with the new one would be
    // wasted.
    UpdatePlayerAppearance(player, false, false);
    // Without a view, the bib is taken from the view that the token shows now, if that overrides
    // it.
    UpdatePlayerBib(player, nullptr);
}

void GameObjectManager::ResetTeamVisuals(TeamView& team)
{
    RefreshTeamLook(*team.m_TeamModel);
    for (const auto& view : team.m_PlayerViewList)
        ResetPlayerVisuals(*view->Player());
}

// Renews what the flags name. Goalkeeper looks and name tag backgrounds go through the jersey
// update, and forcing has an effect only together with a changed appearance.
void GameObjectManager::UpdateTeamVisuals(TeamView& team, bool changedJersey, bool changedColors,
                                          bool changedAppearance, bool changedNameTagBGVisibility, bool changedGKApp,
                                          bool forceAppearanceRefresh)
{
    RefreshTeamLook(*team.m_TeamModel);
    for (const auto& view : team.m_PlayerViewList) {
        PlayerModel& player = *view->Player();
        if (changedJersey || changedColors || changedGKApp || changedNameTagBGVisibility)
            UpdatePlayerJerseyAndColors(player);
        if (changedAppearance) {
            UpdatePlayerAppearance(player, true, forceAppearanceRefresh);
            // Updates the renderers once more, but also puts the token's parts in their places,
            // which UpdatePlayerAppearance does not do.
            SetupNumberNamePlayerGameObject(player);
        }
    }
}

// Unlike UpdateTeamVisuals with changed colours, this also renews the names and numbers.
void GameObjectManager::UpdateTeamColorsAndJersey(TeamView& team)
{
    RefreshTeamLook(*team.m_TeamModel);
    for (const auto& view : team.m_PlayerViewList) {
        UpdatePlayerJerseyAndColors(*view->Player());
        UpdatePlayerNameTexture(*view->Player());
        UpdatePlayerNumberTextures(*view->Player());
    }
}

void GameObjectManager::UpdateTeamAppearance(TeamView& team)
{
    // The outline colour can stay, as it follows from the team's second colour and not from the
    // appearance.
    UpdateTeamPreviewSprite(*team.m_TeamModel);
    for (const auto& view : team.m_PlayerViewList)
        UpdatePlayerAppearance(*view->Player(), true, false);
}

void GameObjectManager::UpdatePlayerJerseyAndColors(const PlayerModel& player)
{
    if (PlayerGameObject* token = TokenOf(player)) {
        token->UpdatePlayerVisualStyle(player);
        token->RefreshBodyAngleRotation();
    }
}

// Compares the look the token shows with the one its team now wants, and renews the number and
// name textures only where the change calls for it. The comparison comes before the renderers are
// updated, while the token still tells of its old look.
void GameObjectManager::UpdatePlayerAppearance(PlayerModel& player, bool mayChangeNameNumber,
                                               bool forceAppearanceRefresh)
{
    PlayerGameObject* token = TokenOf(player);
    const std::shared_ptr<TeamModel> team = player.m_TeamModel.lock();
    if (!token || !team)
        return;
    if (mayChangeNameNumber) {
        using Team = TeamModel;
        using APPEARANCE = TeamModel::APPEARANCE;
        const APPEARANCE next = team->m_Appearance;
        const APPEARANCE shown = token->currentShowingAppearance;
        // True when just one of the two looks passes the test.
        const auto differ = [next, shown](bool (*test)(APPEARANCE)) { return test(next) != test(shown); };
        const auto showsNumberOnTag = [](APPEARANCE appearance) {
            return appearance == APPEARANCE::Photo_Name_Number || appearance == APPEARANCE::Photo_Number ||
                   appearance == APPEARANCE::Round_Picture_Number;
        };

        const bool hadNumber = Team::IsAppearanceWithNumberTexture(shown);
        const bool otherNumber = differ(&Team::IsPositionAppearance) || differ(&Team::IsXOAppearance) ||
                                 differ(&Team::IsX) || differ(&Team::IsO);
        // A change between two looks with numbers keeps the textures if none of the four tests
        // above differs, unless a refresh is forced. Forcing concerns the numbers and not the name
        // tags below.
        if (Team::IsAppearanceWithNumberTexture(next) && (forceAppearanceRefresh || !hadNumber || otherNumber))
            UpdatePlayerNumberTextures(player);
        // A comparison alone would miss some changes: Photo_Number and Photo_Name_Number both pass
        // showsNumberOnTag, so the old and the new look are each asked for it.
        if ((Team::IsAppearanceWithNameTag(next) && !Team::IsAppearanceWithNameTag(shown)) ||
            differ(&Team::IsAppearanceWithNumberOnNameTag) || showsNumberOnTag(next) ||
            next == APPEARANCE::Round_Picture_Name_Number || showsNumberOnTag(shown))
            UpdatePlayerNameTexture(player);
    }
    token->UpdatePlayerRenderers(player);
}

void GameObjectManager::SetupNumberNamePlayerGameObject(const PlayerModel& player)
{
    const std::shared_ptr<TeamModel> team = player.m_TeamModel.lock();
    if (PlayerGameObject* token = TokenOf(player); token && team) {
        token->UpdatePlayerRenderers(player);
        token->RepositionObjects(*team);
    }
}

void GameObjectManager::UpdatePlayerBib(const PlayerModel& player, const PlayerView* view)
{
    PlayerGameObject* token = TokenOf(player);
    if (!token)
        return;
    // Holds the view to the end of the method, as the plain pointer below may point to it.
    const auto shown = std::dynamic_pointer_cast<PlayerView>(token->m_CurrentObjectView.lock());
    if (!view)
        view = shown.get();
    // A view's bib counts only where that view overrides the player's own.
    token->UpdatePlayerBib(view && view->overrideBibColor ? view->bib : player.bib);
}

void GameObjectManager::UpdatePlayerTextures(PlayerModel& player, bool changedName, bool changedNumber, bool changedBib,
                                             const PlayerView* view)
{
    if (changedName)
        UpdatePlayerNameTexture(player);
    if (changedNumber)
        UpdatePlayerNumberTextures(player);
    // An overriding view has its bib set even when no change is reported, since the token may
    // still wear another one.
    if (changedBib || (view && view->overrideBibColor))
        UpdatePlayerBib(player, view);
}

// Skips places whose token is gone. The action must not add or remove tokens, as that would change
// the lists while they are being walked.
void GameObjectManager::ForEachToken(const std::function<void(PlayerGameObject&)>& action)
{
    for (const auto* objects : {&m_Team1GameObjects, &m_Team2GameObjects})
        for (const Handle<SceneObject>& object : *objects)
            if (PlayerGameObject* token = object ? object->Find<PlayerGameObject>() : nullptr)
                action(*token);
}

void GameObjectManager::RefreshPlayerNameTagsAlwaysOnTop(bool onTop)
{
    ForEachToken([onTop](PlayerGameObject& token) { token.RefreshNameTagAppearanceOnTop(onTop); });
}

void GameObjectManager::UpdateBallPossessionToUserSetting()
{
    ForEachToken([](PlayerGameObject& token) { token.UpdateBallPossessionToUserSetting(); });
}
