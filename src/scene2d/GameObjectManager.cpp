#include "scene2d/GameObjectManager.h"

#include "board/BoardManager.h"
#include "board/BoardView.h"
#include "engine/Collider.h"
#include "engine/Renderer.h"
#include "engine/Scene.h"
#include "engine/Templates.h"
#include "scene2d/PlayerGameObject.h"
#include "shell/UserSettings.h"

namespace {

using OBJECT_TYPE = ObjectModel::OBJECT_TYPE;

/// From a template, below the other board objects. A kind without one gets a bare object, so that its view can be moved
/// and stored all the same.
SceneObject* Make(OBJECT_TYPE type)
{
    SceneObject* parent = GameObjectManager::ObjectsParent();
    const QString path = GameObjectManager::TemplateOf(type);
    SceneObject* object = Templates::Create(path, parent);
    if (!object) {
        object = SceneObject::Create(path.section('/', -1), parent);
        object->Add<BoxCollider>();
    }
    if (!object->FindBelow<ObjectGameObject>(true)) {
        if (type == OBJECT_TYPE::PLAYER)
            object->Add<PlayerGameObject>();
        else
            object->Add<ObjectGameObject>();
    }
    object->Tag = QStringLiteral("ObjectView");
    object->SetLayerOfAll(Layers::OBJECT_VIEW);
    object->SetPosition({0, 0, GameObjectManager::PLAYER_HIDDEN_Z});
    return object;
}

/// Items have a flat look and, where it matters, one for tilted cameras.
void ShowLookFor(bool perspective, SceneObject* object, OBJECT_TYPE type)
{
    SceneObject* tilted = object->FindChild(QStringLiteral("perspective"));
    if (!tilted)
        return;
    tilted->SetActive(perspective);
    if (MeshRenderer* own = object->Find<MeshRenderer>())
        own->SetEnabled(!perspective);
    else if (SceneObject* flat = object->FindChild(QStringLiteral("GameObject")))
        flat->SetActive(!perspective);
    if (BoxCollider* box = object->Find<BoxCollider>())
        box->Size.y = perspective ? ObjectModel::PERSPECTIVE_COLLIDER_SIZE_Y(type) : ObjectModel::DEFAULT_COLLIDER_Y;
}

} // namespace

QString GameObjectManager::TemplateOf(OBJECT_TYPE type)
{
    return type == OBJECT_TYPE::PLAYER ? QStringLiteral("Models/Player3DPrefab_Name")
                                       : "Models/" + ObjectModel::NameOf(type).toLower() + "Prefab";
}

SceneObject* GameObjectManager::ObjectsParent()
{
    static Handle<SceneObject> parent;
    if (!parent)
        parent = Scene::Find(QStringLiteral("/2dViewContainer/2dView/ObjectsParent"));
    return parent;
}

void GameObjectManager::CreateGameObjectsFromTeamModels(const TeamModel& team1, const TeamModel& team2)
{
    ResetGameObjectsFromTeamModels(team1, team2);
}

void GameObjectManager::ResetGameObjectsFromTeamModels(const TeamModel& team1, const TeamModel& team2)
{
    m_ObjectModelToObject.clear();
    for (const TeamModel* team : {&team1, &team2}) {
        auto& objects = team == &team1 ? m_Team1GameObjects : m_Team2GameObjects;
        const auto& players = team->m_PlayerModelList;
        for (size_t i = players.size(); i < objects.size(); ++i)
            if (objects[i])
                objects[i]->Destroy();
        objects.resize(players.size());
        for (size_t i = 0; i < players.size(); ++i) {
            if (!objects[i]) {
                objects[i] = Make(OBJECT_TYPE::PLAYER);
                UpdateObjectScale(objects[i], false, team == &team2);
            }
            m_ObjectModelToObject[players[i].get()] = objects[i];
            SetupNumberNamePlayerGameObject(*players[i]);
            ShowGameObject(objects[i], false, true);
        }
    }
}

SceneObject* GameObjectManager::CreateGameObjectForNewPlayerModel(const std::shared_ptr<PlayerModel>& player)
{
    if (SceneObject* known = GetGameObjectFromPlayerModel(player.get()))
        return known;
    const std::shared_ptr<TeamModel> team = player->m_TeamModel.lock();
    const bool home = team && team->IsHomeTeamModel();
    SceneObject* object = Make(OBJECT_TYPE::PLAYER);
    object->Name = (team ? team->m_TeamName : QString()) + ": " + player->m_Name();
    (home ? m_Team1GameObjects : m_Team2GameObjects).push_back(object);
    m_ObjectModelToObject[player.get()] = object;
    UpdateObjectScale(object, false, !home);
    SetupNumberNamePlayerGameObject(*player);
    ShowGameObject(object, false, true);
    return object;
}

void GameObjectManager::RemoveGameObjectOfPlayerModel(const ObjectModel* player)
{
    SceneObject* object = GetGameObjectFromPlayerModel(player);
    if (!object)
        return;
    m_ObjectModelToObject.erase(player);
    for (auto* objects : {&m_Team1GameObjects, &m_Team2GameObjects})
        std::erase_if(*objects, [object](const auto& other) { return other.Get() == object; });
    object->Destroy();
}

SceneObject* GameObjectManager::AddItemGameObject(ItemView& item)
{
    SceneObject* object = Make(item.m_ObjectType());
    if (item.customProp && item.customProp->itemTexture)
        if (Renderer* renderer = object->FindBelow<Renderer>(true))
            if (const auto material = renderer->OwnMaterial())
                material->SetMainTexture(std::make_shared<PictureTexture>(item.customProp->itemTexture));
    UpdateObjectScale(object, true, false);
    ShowGameObject(object, false, true);
    m_ObjectModelToObject[item.m_ObjectModel.get()] = object;
    return object;
}

SceneObject* GameObjectManager::AddTextGameObject(TextView& text)
{
    SceneObject* object = Make(OBJECT_TYPE::TEXT);
    ShowGameObject(object, false, true);
    m_ObjectModelToObject[text.m_ObjectModel.get()] = object;
    return object;
}

SceneObject* GameObjectManager::GetGameObjectFromPlayerModel(const ObjectModel* model)
{
    const auto found = m_ObjectModelToObject.find(model);
    return found == m_ObjectModelToObject.end() ? nullptr : found->second.Get();
}

std::shared_ptr<AnimatedObjectView> GameObjectManager::GetAssociatedObjectView(const ObjectModel* model)
{
    const SceneObject* object = GetGameObjectFromPlayerModel(model);
    const auto* component = object ? object->FindBelow<ObjectGameObject>(true) : nullptr;
    return component ? component->m_CurrentObjectView.lock() : nullptr;
}

void GameObjectManager::ShowGameObject(SceneObject* object, bool show, bool forceUpdateVisibility)
{
    if (IsGameObjectVisible(object) == show && !forceUpdateVisibility)
        return;
    if (Collider* collider = object->Find<Collider>())
        collider->SetEnabled(show);
    for (Renderer* renderer : object->FindAllBelow<Renderer>(true))
        renderer->SetEnabled(show);
    const auto* component = object->FindBelow<ObjectGameObject>(true);
    const auto view = component ? component->m_CurrentObjectView.lock() : nullptr;
    if (!show || !view || !BoardManager::m_CurrentBoardView)
        return;
    const bool perspective = BoardManager::m_CurrentBoardView->m_Camera.perspective;
    if (const auto player = std::dynamic_pointer_cast<PlayerView>(view)) {
        SetupNumberNamePlayerGameObject(*player->Player());
        if (SceneObject* token = object->FindChild(QStringLiteral("Player3DPrefab")))
            token->SetLocalScale({token->LocalScale().x, perspective ? 0.8f : 0.5f, token->LocalScale().z});
    } else {
        ShowLookFor(perspective, object, view->m_ObjectType());
    }
}

bool GameObjectManager::IsGameObjectVisible(const SceneObject* object)
{
    const Collider* collider = object->Find<Collider>();
    return collider && collider->IsEnabled();
}

void GameObjectManager::UpdateObjectScale(SceneObject* object, float factor)
{
    if (auto* component = object->Find<ObjectGameObject>())
        component->MultiplyLocalScale(factor);
    else
        object->SetLocalScale(object->LocalScale() * factor);
}

void GameObjectManager::UpdateObjectScale(SceneObject* object, bool isItemView, bool isTeam2Player)
{
    auto* component = object->Find<ObjectGameObject>();
    if (const auto view = component ? component->m_CurrentObjectView.lock() : nullptr)
        return component->SetLocalScale(view->GetLocalScaleWithPlayerScale());
    UpdateObjectScale(object, isItemView      ? UserSettings::ItemScale()
                              : isTeam2Player ? UserSettings::Team2Scale()
                                              : UserSettings::PlayerScale());
}

void GameObjectManager::SetupNumberNamePlayerGameObject(const PlayerModel&) {}

void GameObjectManager::UpdateTeamVisuals(TeamView& team, bool, bool, bool, bool, bool, bool)
{
    for (const auto& view : team.m_PlayerViewList)
        SetupNumberNamePlayerGameObject(*view->Player());
}
