#include "project/BoardManager.h"

#include "animation2d/AnimatedBoardManager.h"
#include "board/AnimatedBoardView.h"
#include "board/RegularBoardView.h"
#include "board/SportsPositions.h"
#include "board/TeamModelSort.h"
#include "engine/Camera.h"
#include "engine/Collider.h"
#include "engine/Guid.h"
#include "engine/MainLoop.h"
#include "engine/Scene.h"
#include "files/TaxonomyManager.h"
#include "input/CameraNavigation.h"
#include "project/Main.h"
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
#include "ui/UIMaster.h"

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
    const bool is43 = !Main::isFieldScaleForNot43;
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

std::shared_ptr<TeamModel> BoardManager::MakeInitialTeam(bool first)
{
    if (const std::shared_ptr<TeamModel> stored = StoredTeamsManager::GetCopyOfDefaultTeam(first)) {
        const bool showsPhotos = TeamModel::IsPhotoAppearance(stored->m_Appearance) ||
                                 TeamModel::IsRoundPictureAppearance(stored->m_Appearance);
        if (showsPhotos)
            stored->LoadPlayersPictures();
        else
            MainLoop::AfterFirstPicture([stored] { stored->LoadPlayersPictures(); });
        return stored;
    }
    const std::shared_ptr<TeamModel> team = TeamModel::GenerateDummyTeam(first);
    team->m_TeamGuid = Guid::New();
    team->m_LastModified = Main::GetEpochTime();
    TeamModelSort::ResetOrder(*team);
    return team;
}

void BoardManager::CreateEmptyInitialProject()
{
    const auto blank = std::make_shared<RegularBoardView>(m_InitialTeam1Model, m_InitialTeam2Model);
    AddBoardView(blank);
    AddBoardView(CreateBoardViewFromBoardView(*blank, true, true, false, false, false, false));
    const auto blankAnimation = std::make_shared<AnimatedBoardView>(m_InitialTeam1Model, m_InitialTeam2Model);
    AddAnimationBoardView(blankAnimation);
    const auto animation = AnimatedBoardManager::CloneAnimatedBoard(*blankAnimation, false);
    SelectBoard(1);
    animation->UpdateThumbnail();
}

void BoardManager::Release()
{
    ToolbarController::CloseToolbars();
    AnimatedBoardManager::Stop();
    m_DraggingObjectView.reset();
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

Camera* BoardManager::mainCamera()
{
    static Handle<Camera> known;
    if (!known)
        if (const SceneObject* object = Scene::Find(QStringLiteral("Main Camera")))
            known = object->Find<Camera>();
    return known;
}

bool BoardManager::IsCurrentBoardAnimated()
{
    return GetCurrentBoardAsAnimated() != nullptr;
}

std::shared_ptr<AnimatedBoardView> BoardManager::GetCurrentBoardAsAnimated()
{
    return std::dynamic_pointer_cast<AnimatedBoardView>(m_CurrentBoardView);
}

// ---- Editing mode

bool BoardManager::SetMode(const BoardManagerModeChangedArgs& change)
{
    using Editing = InkOverlay::InkOverlayEditingMode;
    const BOARDMANAGER_STATE mode = m_BoardManagerState;
    BOARDMANAGER_STATE newMode = change.BoardManagerState;
    // An animation that plays can be drawn over, and nothing else.
    if (m_CurrentBoardView->IsPlaying() && newMode != BOARDMANAGER_STATE::INK_ERASE &&
        newMode != BOARDMANAGER_STATE::DIALOG)
        newMode = BOARDMANAGER_STATE::INK;
    // A drag comes and goes without counting as a mode to return to.
    if (newMode != BOARDMANAGER_STATE::DRAGGING && newMode != mode && mode != BOARDMANAGER_STATE::DRAGGING)
        m_PreviousBoardManagerState = mode;
    m_BoardManagerState = newMode;
    // Leaving the ink mode drops a stroke that is being drawn.
    m_CurrentBoardView->m_InkOverlay->SetEditingMode(newMode == BOARDMANAGER_STATE::INK ? Editing::Ink : Editing::None);
    OnBoardManagerModeChanged({newMode, change.meanwhile});
    return true;
}

void BoardManager::DialogShown(bool opened)
{
    if (opened)
        m_BoardManagerStateBeforeDialog = m_BoardManagerState;
    ChangeModeMeanwhile(opened ? BOARDMANAGER_STATE::DIALOG : m_BoardManagerStateBeforeDialog);
}

// ---- Activity indicator

void BoardManager::ShowActivity(bool show)
{
    const bool first = show && act_refcount == 0 && !act_visible;
    CountActivity(show, QuendaExtensionMethods::QuendaAppend(QuendaText::Activities::WAIT(), QStringLiteral("...")),
                  false);
    if (first)
        lastText.clear(); // after a pause there is no text
}

void BoardManager::ShowActivity(bool show, const QString& label, bool ignore3DGestures)
{
    CountActivity(show, label, ignore3DGestures);
}

void BoardManager::CountActivity(bool show, const QString& label, bool ignore3DGestures)
{
    UIMaster::BlockActivity(show);
    if (show) {
        if (act_refcount++ > 0 || act_visible)
            return;
        lastText = label;
    } else {
        act_refcount = std::max(act_refcount - 1, 0);
        if (act_refcount > 0)
            return;
    }
    act_visible = show;
    ActivityIndicator::Show(show, show ? label : QString(), ignore3DGestures);
}

void BoardManager::ForceHideActivity()
{
    act_visible = false;
    ActivityIndicator::Show(false);
}

void BoardManager::RefreshActivity()
{
    if (act_refcount == 0 || act_visible)
        return ForceHideActivity();
    act_visible = true;
    ActivityIndicator::Show(true, lastText);
}

void BoardManager::UpdateActivityLabel(const QString& label)
{
    if (act_refcount == 0)
        return;
    lastText = label;
    ActivityIndicator::UpdateText(label);
}
