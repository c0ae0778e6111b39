#include "project/BoardManager.h"

#include "animation2d/AnimatedBoardManager.h"
#include "board/AnimatedBoardView.h"
#include "board/EditingMode.h"
#include "board/FieldArea.h"
#include "board/FieldScale.h"
#include "board/OpenProject.h"
#include "board/RegularBoardView.h"
#include "board/SportsPositions.h"
#include "board/TeamModelSort.h"
#include "engine/Camera.h"
#include "engine/Collider.h"
#include "engine/Guid.h"
#include "engine/MainLoop.h"
#include "engine/Scene.h"
#include "input/CameraNavigation.h"
#include "input/Drag.h"
#include "project/BoardThumbnails.h"
#include "project/ProjectTasks.h"
#include "repository/TaxonomyManager.h"
#include "scene2d/BoardLooks.h"
#include "scene2d/FieldController.h"
#include "scene2d/FieldVisualGameObject.h"
#include "scene2d/GameObjectManager.h"
#include "scene2d/cameras/BoardCameras.h"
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
        BoardLooks::UpdateObjectsScale(from.players, to.players, BoardLooks::APPLY_SCALE_TO::team1);
        BoardLooks::UpdateObjectsScale(from.team2, to.team2, BoardLooks::APPLY_SCALE_TO::team2);
        BoardLooks::UpdateObjectsScale(from.items, to.items, BoardLooks::APPLY_SCALE_TO::items);
    });
    m_FieldManagerGameObject = FieldController::GetFieldVisualManagerGameObject();
    TakeFieldArea();
    BoardThumbnails::m_ThumbnailRenderTexture =
        std::make_shared<RenderTarget>(BoardThumbnails::THUMB_WIDTH, BoardThumbnails::THUMB_HEIGHT, 4);
    BoardCameras::m_CameraNavigation = std::make_shared<CameraNavigation>();
    BoardCameras::m_CameraNavigation->SetMainCamera(BoardCameras::mainCamera());
    EditingMode::m_BoardManagerState = EditingMode::BOARDMANAGER_STATE::MOVE_MODE;
    OpenProject::m_BoardViewList.clear();
    OpenProject::m_AnimationBoardViewList.clear();
    OpenProject::m_InitialTeam1Model = ProjectTasks::MakeInitialTeam(true);
    OpenProject::m_InitialTeam2Model = ProjectTasks::MakeInitialTeam(false);
    OpenProject::m_CurrentTeam1Model = OpenProject::m_InitialTeam1Model;
    OpenProject::m_CurrentTeam2Model = OpenProject::m_InitialTeam2Model;
    GameObjectManager::CreateGameObjectsFromTeamModels(*OpenProject::m_CurrentTeam1Model,
                                                       *OpenProject::m_CurrentTeam2Model);
    m_TaxonomyManager = std::make_shared<TaxonomyManager>();
    MainLoop::AfterFirstPicture([] {
        if (m_TaxonomyManager)
            m_TaxonomyManager->RefreshIfNecessary();
    });
    CreateEmptyInitialProject();
    ProjectTasks::BeginAnew();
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
        (isNew ? FieldArea::m_PhotoInkBounds : FieldArea::m_OldPhotoInkBounds) = area.WorldBounds();
    }
    SportsPositions::SetFieldTransform(core, is43);
    SportsPositions::SetFieldColliderBounds(area);
    const Bounds field = FieldArea::m_InkBounds = FieldArea::m_DrawingInkBounds = area.WorldBounds();
    FieldArea::m_ColliderX = field.Min().x + DX / 2;
    FieldArea::m_ColliderWidth = field.Size().x - DX;
    FieldArea::m_ColliderY = field.Max().y - DY / 2;
    FieldArea::m_ColliderHeight = field.Size().y - DY;
    FieldArea::m_ColliderBounds = {FieldArea::m_ColliderX, FieldArea::m_ColliderY - FieldArea::m_ColliderHeight,
                                   FieldArea::m_ColliderWidth, FieldArea::m_ColliderHeight};
}

void BoardManager::CreateEmptyInitialProject()
{
    const auto blank =
        std::make_shared<RegularBoardView>(OpenProject::m_InitialTeam1Model, OpenProject::m_InitialTeam2Model);
    AddBoardView(blank);
    AddBlankBoard();
    const auto blankAnimation =
        std::make_shared<AnimatedBoardView>(OpenProject::m_InitialTeam1Model, OpenProject::m_InitialTeam2Model);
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
    OpenProject::m_CurrentBoardView.reset();
    OpenProject::m_BoardViewList.clear();
    OpenProject::m_AnimationBoardViewList.clear();
    OpenProject::m_CurrentBoardIndex = OpenProject::m_CurrentAnimationBoardIndex = -1;
    OpenProject::lastGlobalCamera = {};
    for (auto* team : {&OpenProject::m_InitialTeam1Model, &OpenProject::m_InitialTeam2Model,
                       &OpenProject::m_CurrentTeam1Model, &OpenProject::m_CurrentTeam2Model})
        team->reset();
    m_TaxonomyManager.reset();
    BoardCameras::m_CameraNavigation.reset();
    BoardThumbnails::m_ThumbnailRenderTexture.reset();
    m_ObjectScales = {};
}

Collider* BoardManager::Field2DCollider()
{
    return FieldController::GetInFieldCoreGameObjectCollider();
}
