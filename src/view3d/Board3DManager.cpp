#include "view3d/Board3DManager.h"

#include "animation3d/Animated3DObject.h"
#include "animation3d/Animated3DPlayer.h"
#include "animation3d/AnimatedBoard3DManager.h"
#include "animation3d/PlayerAvailableActions.h"
#include "board/AnimatedBoardView.h"
#include "board/EditingMode.h"
#include "board/OpenProject.h"
#include "board/SportsPositions.h"
#include "engine/Camera.h"
#include "engine/Preferences.h"
#include "engine/Renderer.h"
#include "engine/Templates.h"
#include "project/BoardManager.h"
#include "scene2d/GameObjectManager.h"
#include "scene2d/cameras/BoardCameras.h"
#include "scene2d/ink/StrokesParent.h"
#include "shell/GoogleAnalyticsHelper.h"
#include "shell/RemoteSettingsWrapper.h"
#include "shell/Sports.h"
#include "shell/UserSettings.h"
#include "tools/effects/ConnectorViewer.h"
#include "tools/zones/FieldZones.h"
#include "ui/ActivityIndicator.h"
#include "view3d/CardboardCamera3D.h"
#include "view3d/GodfingerViewer.h"
#include "view3d/NameTags.h"
#include "view3d/PlayerOverview.h"
#include "view3d/TBOrbit.h"
#include "view3d/input/FollowTap.h"
#include "view3d/input/InputController3D.h"
#include "view3d/input/TextObject3D.h"
#include "view3d/items/ItemTemplates3D.h"
#include "view3d/menu/Settings3DDialog.h"
#include "view3d/players/PlayerColorSetup.h"
#include "view3d/players/PlayerPictures.h"
#include "view3d/players/PlayerTemplates.h"
#include "view3d/stadium/Ground3D.h"
#include "view3d/stadium/View3D.h"

#include <algorithm>

using OBJECT_TYPE = ObjectModel::OBJECT_TYPE;
using PLAYER_3D_MODEL = TeamModel::PLAYER_3D_MODEL;

namespace {

/// Beyond the collider's rectangle lies the drawing's, by this factor.
constexpr float DRAWING = 1.015f;

Handle<Board3DManager> instance3D;

/// How much farther from the middle of the board something is seen than it is, as it floats before that.
float Spread(bool isBall)
{
    constexpr float EYE = -16.0f; // of the camera that sees the whole field
    return EYE / (EYE - ObjectModel::DefaultZForType(isBall ? OBJECT_TYPE::BALL : OBJECT_TYPE::PLAYER));
}

/// On animated boards that is up to the key frame.
bool IsOnField(const AnimatedObjectView& view)
{
    return view.m_Animated || view.m_InField;
}

bool IsGoal(OBJECT_TYPE type)
{
    return type >= OBJECT_TYPE::GOAL_FRONT && type <= OBJECT_TYPE::GOAL_315;
}

Color ColorOf(const ItemView& item)
{
    return item.overrideColor ? item.customColor : item.defaultColor();
}

/// All that has a colour of its own takes the item's, and stays as transparent as it is.
void Paint(const SceneObject& object, Color color)
{
    for (Renderer* renderer : object.FindAllBelow<Renderer>(true))
        for (int i = 0; i < int(renderer->SharedMaterials().size()); ++i) {
            if (renderer->SharedMaterials()[i]->Shader() == Shaders::SHADOW)
                continue;
            const std::shared_ptr<Material> material = renderer->OwnMaterial(i);
            const float alpha = material->MainColor().a;
            material->SetMainColor({color.r, color.g, color.b, alpha == 1.0f ? color.a : alpha});
        }
}

} // namespace

Board3DManager* Board3DManager::instance()
{
    return instance3D;
}

bool Board3DManager::IsShown()
{
    return instance3D && instance3D->Object()->IsActiveInScene();
}

// ---- Coming and going

void Board3DManager::Open()
{
    if (!instance3D) {
        SceneObject* container = SceneObject::Create(QStringLiteral("3dViewContainer"));
        container->SetActive(false);
        instance3D = container->Add<Board3DManager>();
    }
    instance3D->Object()->SetActive(true);
}

void Board3DManager::Close()
{
    if (instance3D)
        instance3D->Object()->SetActive(false);
}

void Board3DManager::OnLateFrame()
{
    m_ConnectorViewer->UpdateConnectors(); // someone may have been moved
    InputController3D::ProcessHotkey();
}

void Board3DManager::OnDisabled()
{
    if (OpenProject::m_CurrentBoardView) { // otherwise the program ends
        if (inEightBitMode)
            SetEightBitMode(false);
        Cleanup(true);
    }
    Camera::SetMain(BoardCameras::mainCamera());
}

void Board3DManager::Instantiate3DView()
{
    PlayerTemplates::Register();
    ItemTemplates3D::Register();
    SceneObject* view = SceneObject::Create(QStringLiteral("3dView"), Object());
    const auto add = [view](const char* name) { return SceneObject::Create(QString::fromLatin1(name), view); };
    SceneObject* field = add("Field");
    field->Layer = Ground3D::Layer();
    fieldCollider = field->Add<BoxCollider>();
    camerasParent = add("Cameras");
    BuildCameras(camerasParent, field);
    m_Ground = add("Ground");
    FieldZones::BuildIn3D(m_Ground);
    m_Ground->SetLayerOfAll(Ground3D::Layer());
    m_PlayersContainer = add("Players");
    m_ItemsContainer = add("Items");
    m_Animation = view->Add<AnimatedBoard3DManager>();
    SceneObject* connectors = add("Connectors");
    connectors->SetEuler({90, 0, 0}); // flat on the ground
    m_ConnectorViewer = connectors->Add<ConnectorViewer>();
    m_GodfingerViewer = add("Godfingers")->Add<GodfingerViewer>();
    Keep(EditingMode::WorkEnds.Subscribe([this] {
        if (m_IsBuilt)
            SaveCameraOnBoardView(*OpenProject::m_CurrentBoardView);
    }));
    Keep(ActivityIndicator::PausesGestures.Subscribe([](bool pause) { Set3dNavigationEnabled(!pause); }));
    Keep(AnimatedBoard3DManager::FrameShown.Subscribe([this](int frame) {
        m_GodfingerViewer->UpdateVisibilityForFrame(frame);
        FollowTap::CloseTools(); // they are about the key frame from before
    }));
    Keep(AnimatedBoard3DManager::Changed.Subscribe([] {
        if (AnimatedBoard3DManager::isPlaying)
            FollowTap::CloseTools();
    }));
    m_NameTags = add("Names")->Add<NameTags>(*this);
    m_Overview = add("Overview")->Add<PlayerOverview>(*this);
    m_View3D = view->Add<View3D>();
}

void Board3DManager::Startup(bool refresh)
{
    m_IsBuilt = true;
    if (!m_View3D)
        Instantiate3DView();
    BoardView& board = *OpenProject::m_CurrentBoardView;
    m_View3D->SetupStadiumSync(OpenProject::m_CurrentProjectStadium(), board.m_FieldModel.currentTexture);
    m_View3D->SetupCollider(fieldCollider);
    fieldHeight = fieldCollider->WorldBounds().Max().y;
    LayBoardOnGround();
    SetupFog();
    RefreshStandsVisibilty();

    Create3dPlayers(board.m_TeamView1.m_PlayerViewList);
    Create3dPlayers(board.m_TeamView2.m_PlayerViewList);
    Create3dObjects(board.m_TrainningItems.m_ObjectList);
    Create3dTextObjects(board.m_TextObjects.textList);
    RefreshColors();
    SetObjectsScale(UserSettings::m_PlayerScale3D, false, false);
    RefreshPitchColors();
    RefreshStadiumColors();
    m_Animation->InitializeAnimation();
    ShowEffects();
    StrokesParent::ChangeTo3D(*m_Ground);

    UpdateEyeCameraButton(false);
    Camera::SetMain(CurrentCameraGameObject()->Find<Camera>());
    if (refresh)
        return;
    SetCameraFromBoardView(board);
    nameSizeMultiplier =
        Preferences::Float(QStringLiteral("3dnamescale_") + Sports::NameOf(Sports::m_CurrentSport), 1.0f);
    if (TBOrbit* const orbit = GetCurrentTBOrbit())
        orbit->SetExternalSensitivityMultiplier(Settings3DDialog::Sensitivity());
    GoogleAnalyticsHelper::LogEvent(QStringLiteral("3DOpen"));
}

/// Where the field's drawing lies.
void Board3DManager::LayBoardOnGround()
{
    constexpr float HEIGHT = 0.01f;
    const Bounds board = BoardManager::m_LastColliderBounds;
    const Bounds field = fieldCollider->WorldBounds();
    const Vector2 scale{DRAWING * field.extents.x / board.extents.x, DRAWING * field.extents.z / board.extents.y};
    m_Ground->SetPosition(
        {field.center.x - board.center.x * scale.x, fieldHeight + HEIGHT, field.center.z - board.center.y * scale.y});
    m_Ground->SetEuler({90, 0, 0});
    m_Ground->SetLocalScale({scale, scale.x});
}

void Board3DManager::Cleanup(bool exit)
{
    if (!std::exchange(m_IsBuilt, false))
        return;
    LetGoOfObject(); // or it would be back where it stood
    if (exit) {
        ClearSelectionTap(); // so that the camera keeps its place without whom it looks at
        if (TBOrbit* const orbit = OwnOrbit(); orbit && orbit != GetCurrentTBOrbit()) { // he stood on the field
            CurrentCameraGameObject()->SetActive(false);
            orbit->Object()->SetActive(true);
        }
    }
    SaveCameraOnBoardView(*OpenProject::m_CurrentBoardView);
    UpdateEyeCameraButton(false);
    m_GodfingerViewer->DestroyGodfingers();
    m_ConnectorViewer->DestroyConnectorObjects();
    m_Animation->CleanUp();
    playerHash.clear();
    ballsHash.clear();
    PlayerPictures::KeepWorn(); // for the next visit
    for (const Entry& entry : std::exchange(m_Entries, {}))
        if (entry.object)
            entry.object->Destroy();
}

void Board3DManager::UpdatePlayerModels()
{
    // Whoever stands in a player's place stays there.
    auto* const standing = camerasParent->FindBelow<CardboardCamera3D>(true);
    const auto* const player = standing->playerTarget ? standing->playerTarget->Find<Animated3DPlayer>() : nullptr;
    const std::shared_ptr<AnimatedObjectView> view = player ? player->objectView.lock() : nullptr;
    ClearSelectionTap();
    Cleanup(false);
    Startup(true);
    standing->SetReferenceTarget(GetGameObjectFromObjectView(view.get()));
    if (inEightBitMode)
        SetEightBitMode(OffersEightBitMode());
}

// ---- What stands in the scene

PLAYER_3D_MODEL Board3DManager::EffectiveModel(const PlayerView& player)
{
    const std::shared_ptr<PlayerModel> model = player.Player();
    const std::shared_ptr<TeamModel> team = model->m_TeamModel.lock();
    const PLAYER_3D_MODEL ofTeam = team ? team->m_3dModel() : PLAYER_3D_MODEL::ADULT_MALE;
    const bool isHuman = ofTeam <= PLAYER_3D_MODEL::KID_FEMALE;
    return isHuman && model->m_Model3D != -1 ? static_cast<PLAYER_3D_MODEL>(model->m_Model3D) : ofTeam;
}

PLAYER_3D_MODEL Board3DManager::GetCoachModel(PLAYER_3D_MODEL teamModel, Vector3& defaultScale)
{
    PLAYER_3D_MODEL model = teamModel;
    if (model == PLAYER_3D_MODEL::KID_MALE || model == PLAYER_3D_MODEL::PLAYER_PICTURE ||
        model == PLAYER_3D_MODEL::CUSTOM_PICTURE)
        model = PLAYER_3D_MODEL::ADULT_MALE;
    else if (model == PLAYER_3D_MODEL::KID_FEMALE)
        model = PLAYER_3D_MODEL::ADULT_FEMALE;
    else if (model == PLAYER_3D_MODEL::ROUND_PICTURE)
        model = PLAYER_3D_MODEL::BUTTON;
    defaultScale = GetDefaulModelScale(model, 1.0f);
    return model;
}

void Board3DManager::Add(SceneObject* object, const std::shared_ptr<AnimatedObjectView>& view)
{
    const bool isBall = ObjectModel::IsBall(view->m_ObjectType());
    object->SetPosition(Convert2DPoint(view->Position(), false, isBall));
    const Vector3 euler = object->Euler();
    object->SetEuler({euler.x, view->m_Angle, euler.z});
    m_Entries.push_back({object, view});
    m_Animation->AddObject(object, view);
}

void Board3DManager::Create3dPlayers(const std::vector<std::shared_ptr<PlayerView>>& players)
{
    const bool isAnimated = OpenProject::IsCurrentBoardAnimated();
    for (const std::shared_ptr<PlayerView>& view : players) {
        if (isAnimated ? !view->m_AddedToAnimation : !view->m_InField)
            continue;
        const std::shared_ptr<PlayerModel> player = view->Player();
        const bool isGoalkeeper = SportsPositions::IsGoalkeeper(player->m_Position);
        const std::shared_ptr<TeamModel> team = player->m_TeamModel.lock();
        const PLAYER_3D_MODEL model = EffectiveModel(*view);
        SceneObject* object =
            Templates::Create(PlayerTemplates::GetPlayerPrefabFrom3DModelType(model, isGoalkeeper), m_PlayersContainer);
        if (!object)
            continue;
        object->Name = player->GetShortName() + QLatin1Char(' ') + player->m_Number;
        while (player->m_UniqueId.isNull() || playerHash.contains(player->m_UniqueId))
            player->m_UniqueId = Guid::New(); // old files have some twice
        playerHash[player->m_UniqueId] = object;
        if (auto* body = object->FindBelow<Animated3DPlayer>(true)) {
            body->isGoalkeeper = isGoalkeeper && (!team || team->animateGoalkeeper);
            body->player3dRealModelType = model;
            body->actionDataReference = PlayerAvailableActions::GetAssociatedActionData(body->isGoalkeeper);
        }
        Add(object, view);
    }
}

SceneObject* Board3DManager::CreateCoach(const ItemView& coach)
{
    Vector3 scale;
    const PLAYER_3D_MODEL model = GetCoachModel(OpenProject::m_CurrentTeam1Model->m_3dModel(), scale);
    SceneObject* object =
        Templates::Create(PlayerTemplates::GetPlayerPrefabFrom3DModelType(model, false), m_ItemsContainer);
    auto* looks = object ? object->FindBelow<PlayerColorSetup>(true) : nullptr;
    if (looks) {
        PlayerModel person;
        person.m_Number = QStringLiteral("C");
        person.m_Position = 1;
        const Color color = ColorOf(coach);
        looks->SetPlayerTexture({color, GameObjectManager::GetOutterColor(color), color},
                                TeamModel::JERSEY_STYLE::PLAIN, TeamModel::APPEARANCE::None, model, person, nullptr,
                                false);
    }
    if (auto* body = object ? object->FindBelow<Animated3DPlayer>(true) : nullptr) {
        body->player3dRealModelType = model;
        body->actionDataReference = PlayerAvailableActions::GetAssociatedActionData(false);
    }
    return object;
}

void Board3DManager::Create3dObjects(const std::vector<std::shared_ptr<ItemView>>& items)
{
    for (const std::shared_ptr<ItemView>& item : items) {
        const OBJECT_TYPE type = item->m_ObjectType();
        if (!IsOnField(*item) || (item->customProp && !item->customProp->showIn3D))
            continue;
        SceneObject* object = ObjectModel::IsCoach(type)
                                  ? CreateCoach(*item)
                                  : Templates::Create(ItemTemplates3D::PathOf(type), m_ItemsContainer);
        if (!object)
            continue;
        if (!ObjectModel::IsCoach(type) && item->m_ObjectModel->HasCustomColor())
            Paint(*object, ColorOf(*item));
        if (ObjectModel::IsBall(type))
            ballsHash.try_emplace(item->m_ObjectModel->m_UniqueId, object);
        Add(object, item);
        if (type == OBJECT_TYPE::CUSTOM_ITEM && item->customProp)
            ShowPicture(*object, *item);
    }
}

void Board3DManager::ShowPicture(const SceneObject& object, ItemView& item)
{
    if (Renderer* renderer = object.FindBelow<Renderer>(true))
        if (const std::shared_ptr<Picture> picture = item.customProp->GetItemTexture()) {
            const auto texture = std::make_shared<PictureTexture>(picture);
            for (int i = 0; i < int(renderer->SharedMaterials().size()); ++i) // its shadow, too
                renderer->OwnMaterial(i)->SetMainTexture(texture);
        }
    if (SceneObject* panel = object.Child(0)) {
        const Vector3 size =
            ItemView::CustomProperties::DEFAULT_CUSTOM_ITEM_3D_LOCAL_SCALE * item.GetSizeMultiplier3D(true);
        panel->SetLocalScale(Vector3::Scale(size, {item.customProp->scale, 1.0f}));
        const Vector3 place = panel->LocalPosition();
        panel->SetLocalPosition({place.x, panel->LocalScale().y / 2, place.z});
    }
    if (auto* manipulator = object.Find<Object3DManipulator>())
        manipulator->UpdateBillboardState();
}

void Board3DManager::Create3dTextObjects(const std::vector<std::shared_ptr<TextView>>& texts)
{
    for (const std::shared_ptr<TextView>& text : texts) {
        SceneObject* object = IsOnField(*text) && text->properties.showsIn3D
                                  ? Templates::Create(ItemTemplates3D::TEXT, m_ItemsContainer)
                                  : nullptr;
        if (!object)
            continue;
        Add(object, text);
        if (auto* shown = object->Find<TextObject3D>())
            shown->SetText(text);
    }
}

SceneObject* Board3DManager::GetGameObjectFromObjectView(const ObjectView* view) const
{
    const auto entry = std::ranges::find(m_Entries, view, [](const Entry& entry) { return entry.view.get(); });
    return entry == m_Entries.end() ? nullptr : entry->object.Get();
}

void Board3DManager::ShowEffects()
{
    const BoardView& board = *OpenProject::m_CurrentBoardView;
    m_GodfingerViewer->CreateGodfingers(board.m_Godfingers);
    m_ConnectorViewer->CreateConnectorObjects(board.m_Connectors);
    m_ConnectorViewer->showConnectors = true;
}

// ---- Places

Vector3 Board3DManager::Convert2DPoint(Vector3 point2d, bool isPlayer, bool isBall)
{
    const Bounds board = BoardManager::m_LastColliderBounds;
    const Bounds field = fieldCollider->WorldBounds();
    const Vector2 way = point2d.XY() * Spread(isBall) - board.center.XY();
    return {field.center.x + way.x / board.extents.x * field.extents.x * DRAWING, isPlayer ? fieldHeight : 0.0f,
            field.center.z + way.y / board.extents.y * field.extents.z * DRAWING};
}

Vector3 Board3DManager::Convert3DPointTo2D(Vector3 point3d, bool /*isPlayer*/, bool isBall)
{
    const Bounds board = BoardManager::m_LastColliderBounds;
    const Bounds field = fieldCollider->WorldBounds();
    const Vector2 seen{board.center.x + (point3d.x - field.center.x) / DRAWING / field.extents.x * board.extents.x,
                       board.center.y + (point3d.z - field.center.z) / DRAWING / field.extents.z * board.extents.y};
    return Vector3(seen / Spread(isBall));
}

float Board3DManager::RaisedHeight(const ObjectView& view)
{
    return view.m_Height == ObjectModel::RestingHeight(view.m_ObjectType()) ? 0.0f : std::max(view.m_Height, 0.0f);
}

// ---- Sizes

float Board3DManager::GetCurrentPitchScaleMultiplier()
{
    return instance3D && RemoteSettingsWrapper::GetBool(QStringLiteral("ENABLE_3D_PITCH_SCALE"), true)
               ? instance3D->m_View3D->GetFieldTextureElementsScaleMultiplier()
               : 1.0f;
}

Vector3 Board3DManager::GetDefaulModelScale(PLAYER_3D_MODEL model, float newScale)
{
    const auto base = [model] {
        switch (model) {
        case PLAYER_3D_MODEL::ADULT_FEMALE:
            return 0.4284597f;
        case PLAYER_3D_MODEL::KID_MALE:
            return 0.395135f;
        case PLAYER_3D_MODEL::KID_FEMALE:
            return 0.3903744f;
        case PLAYER_3D_MODEL::PLAYER_PICTURE:
        case PLAYER_3D_MODEL::CUSTOM_PICTURE:
        case PLAYER_3D_MODEL::SHIRT:
            return 42.0f;
        default:
            return 28.0f;
        }
    };
    return Vector3(1, 1, 1) * (base() * newScale);
}

Vector3 Board3DManager::ScaleOf(const AnimatedObjectView& view, float newScale, bool excludeGoals)
{
    const OBJECT_TYPE type = view.m_ObjectType();
    const float ofPitch = GetCurrentPitchScaleMultiplier();
    if (const auto* player = dynamic_cast<const PlayerView*>(&view))
        return GetDefaulModelScale(EffectiveModel(*player), ofPitch * newScale);
    const auto& item = dynamic_cast<const ItemView&>(view);
    Vector3 scale;
    if (ObjectModel::IsCoach(type))
        GetCoachModel(OpenProject::m_CurrentTeam1Model->m_3dModel(), scale);
    else
        scale = Templates::Prototype(ItemTemplates3D::PathOf(type))->LocalScale() * 0.5f;
    if (type == OBJECT_TYPE::CUSTOM_ITEM) {
        const bool isBillboard = item.customProp && item.customProp->isBillboard;
        return scale * (newScale * (isBillboard ? ItemView::CustomProperties::BILLBOARD_SCALE_FACTOR_3D : 1.0f));
    }
    if (excludeGoals && IsGoal(type))
        return scale * ofPitch;
    return scale * (ofPitch * newScale * item.GetSizeMultiplier(true));
}

void Board3DManager::SetObjectsScale(float newScale, bool excludeGoals, bool refreshBallPaths)
{
    const float before = std::exchange(Animated3DObject::modelScale, GetCurrentPitchScaleMultiplier() * newScale);
    for (const Entry& entry : m_Entries) {
        if (!entry.object)
            continue;
        if (entry.view->m_ObjectType() == OBJECT_TYPE::TEXT) {
            if (auto* text = entry.object->Find<TextObject3D>())
                text->UpdateScale(newScale);
            continue;
        }
        entry.object->SetLocalScale(ScaleOf(*entry.view, newScale, excludeGoals));
        FloorObject(entry.object);
    }
    if (refreshBallPaths && before != Animated3DObject::modelScale && AnimatedBoard3DManager::numberOfFrames > 0)
        m_Animation->RecalculatepathsAndActions();
}

void Board3DManager::FloorObject(SceneObject* object)
{
    const auto* const shape = object->FindBelow<Collider>();
    if (!shape)
        return;
    auto* const manipulator = object->Find<Object3DManipulator>();
    const float height = manipulator ? manipulator->Height() : 0.0f; // which it keeps above the ground
    if (manipulator)
        manipulator->SetHeight(manipulator->minHeight);
    const Vector3 place = object->Position();
    object->SetPosition({place.x, place.y + fieldHeight - shape->WorldBounds().Min().y, place.z});
    if (manipulator)
        manipulator->SetHeight(height);
}
