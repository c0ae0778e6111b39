#include "project/BoardManager.h"

#include "animation2d/AnimatedBoardManager.h"
#include "board/AnimatedBoardView.h"
#include "board/FieldScale.h"
#include "board/RegularBoardView.h"
#include "board/SportsPositions.h"
#include "board/TeamModelSort.h"
#include "engine/Camera.h"
#include "engine/Collider.h"
#include "engine/Guid.h"
#include "engine/MainLoop.h"
#include "engine/Scene.h"
#include "input/CameraNavigation.h"
#include "repository/TaxonomyManager.h"
#include "scene2d/FieldController.h"
#include "scene2d/FieldVisualGameObject.h"
#include "scene2d/GameObjectManager.h"
#include "scene2d/ink/InkOverlay.h"
#include "shell/FileManagerSettings.h"
#include "shell/UserSettings.h"
#include "shell/localisation/QuendaExtensionMethods.h"
#include "shell/localisation/QuendaText.h"
#include "teamlibrary/StoredTeamsManager.h"
#include "tools/ToolbarController.h"
#include "ui/ActivityIndicator.h"
#include "ui/UIRoot.h"

BoardManager::BoardManager()
{
    m_ObjectScales = UserSettings::ObjectScalesChange.Subscribe([](const auto& from, const auto& to) {
        UpdateObjectsScale(from.players, to.players, APPLY_SCALE_TO::team1);
        UpdateObjectsScale(from.team2, to.team2, APPLY_SCALE_TO::team2);
        UpdateObjectsScale(from.items, to.items, APPLY_SCALE_TO::items);
    });
    m_FieldManagerGameObject = FieldController::GetFieldVisualManagerGameObject();
    TakeFieldArea();
    m_ThumbnailRenderTexture = std::make_shared<RenderTarget>(THUMB_WIDTH, THUMB_HEIGHT, 4);
    m_CameraNavigation = std::make_shared<CameraNavigation>();
    m_CameraNavigation->SetMainCamera(mainCamera());
    m_BoardManagerState = BOARDMANAGER_STATE::MOVE_MODE;
    m_BoardViewList.clear();
    m_AnimationBoardViewList.clear();
    m_InitialTeam1Model = MakeInitialTeam(true);
    m_InitialTeam2Model = MakeInitialTeam(false);
    m_CurrentTeam1Model = m_InitialTeam1Model;
    m_CurrentTeam2Model = m_InitialTeam2Model;
    GameObjectManager::CreateGameObjectsFromTeamModels(*m_CurrentTeam1Model, *m_CurrentTeam2Model);
    m_TaxonomyManager = std::make_shared<TaxonomyManager>();
    MainLoop::AfterFirstPicture([] {
        if (m_TaxonomyManager)
            m_TaxonomyManager->RefreshIfNecessary();
    });
    CreateEmptyInitialProject();
    SetEdited(false);
}

void BoardManager::TakeFieldArea()
{
    constexpr float DX = FileManagerSettings::DELTA_COLLIDER_SIZE_X;
    constexpr float DY = FileManagerSettings::DELTA_COLLIDER_SIZE_Y;
    SceneObject* const core = FieldController::GetFieldCoreGameObject();
    auto& area = dynamic_cast<BoxCollider&>(*Field2DCollider());
    const bool is43 = !FieldScale::isFieldScaleForNot43;
    SportsPositions::SetFieldTransformForPhoto(core, is43);
    for (const bool isNew : {false, true}) {
        SportsPositions::SetPhotoFieldColliderBounds(area, isNew);
        (isNew ? m_PhotoInkBounds : m_OldPhotoInkBounds) = area.WorldBounds();
    }
    SportsPositions::SetFieldTransform(core, is43);
    SportsPositions::SetFieldColliderBounds(area);
    const Bounds field = m_InkBounds = m_DrawingInkBounds = area.WorldBounds();
    m_ColliderX = field.Min().x + DX / 2;
    m_ColliderWidth = field.Size().x - DX;
    m_ColliderY = field.Max().y - DY / 2;
    m_ColliderHeight = field.Size().y - DY;
    m_ColliderBounds = {m_ColliderX, m_ColliderY - m_ColliderHeight, m_ColliderWidth, m_ColliderHeight};
}

void BoardManager::CreateEmptyInitialProject()
{
    const auto blank = std::make_shared<RegularBoardView>(m_InitialTeam1Model, m_InitialTeam2Model);
    AddBoardView(blank);
    AddBlankBoard();
    const auto blankAnimation = std::make_shared<AnimatedBoardView>(m_InitialTeam1Model, m_InitialTeam2Model);
    AddAnimationBoardView(blankAnimation);
    const auto animation = AnimatedBoardManager::CloneAnimatedBoard(*blankAnimation, false);
    animation->m_FieldModel.TakeDefaultColors();
    SelectBoard(1);
    animation->UpdateThumbnail();
}

void BoardManager::Release()
{
    ToolbarController::CloseToolbars();
    AnimatedBoardManager::Stop();
    Drag::Release();
    m_CurrentBoardView.reset();
    m_BoardViewList.clear();
    m_AnimationBoardViewList.clear();
    m_CurrentBoardIndex = m_CurrentAnimationBoardIndex = -1;
    lastGlobalCamera = {};
    for (auto* team : {&m_InitialTeam1Model, &m_InitialTeam2Model, &m_CurrentTeam1Model, &m_CurrentTeam2Model})
        team->reset();
    m_TaxonomyManager.reset();
    m_CameraNavigation.reset();
    m_ThumbnailRenderTexture.reset();
    m_ObjectScales = {};
}

Collider* BoardManager::Field2DCollider()
{
    return FieldController::GetInFieldCoreGameObjectCollider();
}
