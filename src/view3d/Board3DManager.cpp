#include "view3d/Board3DManager.h"

#include "engine/Task.h"

// A first draft: the scene's owner writes it.
Board3DManager* Board3DManager::instance()
{
    return nullptr;
}
bool Board3DManager::IsShown()
{
    return false;
}
void Board3DManager::Open() {}
void Board3DManager::Startup(bool) {}
void Board3DManager::Cleanup(bool) {}
void Board3DManager::UpdatePlayerModels() {}
SceneObject* Board3DManager::GetGameObjectFromObjectView(const ObjectView*) const
{
    return nullptr;
}
TeamModel::PLAYER_3D_MODEL Board3DManager::EffectiveModel(const PlayerView&)
{
    return {};
}
TeamModel::PLAYER_3D_MODEL Board3DManager::GetCoachModel(TeamModel::PLAYER_3D_MODEL model, Vector3&)
{
    return model;
}
Vector3 Board3DManager::Convert2DPoint(Vector3 point2d, bool, bool)
{
    return point2d;
}
Vector3 Board3DManager::Convert3DPointTo2D(Vector3 point3d, bool, bool)
{
    return point3d;
}
float Board3DManager::GetCurrentPitchScaleMultiplier()
{
    return 1.0f;
}
Vector3 Board3DManager::GetDefaulModelScale(TeamModel::PLAYER_3D_MODEL, float scale)
{
    return Vector3(1, 1, 1) * scale;
}
void Board3DManager::SetObjectsScale(float, bool, bool) {}
void Board3DManager::FloorObject(SceneObject*) {}
SceneObject* Board3DManager::CurrentCameraGameObject()
{
    return nullptr;
}
TBOrbit* Board3DManager::GetCurrentTBOrbit()
{
    return nullptr;
}
void Board3DManager::Set3dNavigationEnabled(bool) {}
void Board3DManager::SetCameraFromBoardView(const BoardView&) {}
void Board3DManager::SaveCameraOnBoardView(BoardView&) {}
void Board3DManager::SetTeamTexture(const std::vector<Color>&, TeamModel::JERSEY_STYLE, const TeamModel&) {}
void Board3DManager::RefreshColors() {}
void Board3DManager::RefreshPitchColors() {}
void Board3DManager::SetupFog() {}
void Board3DManager::RefreshStandsVisibilty() {}
void Board3DManager::SetStadiumColors(Color, Color, Color, bool) {}
void Board3DManager::ResetStadiumColors() {}
std::array<Color, 3> Board3DManager::DefaultStadiumColors()
{
    return {};
}
void Board3DManager::RefreshCustomStands() {}
View3DStadium::STADIUM_MODEL Board3DManager::GetCurrentStadium() const
{
    return {};
}
Task Board3DManager::ChangeStadium(View3DStadium::STADIUM_MODEL)
{
    co_return;
}
bool Board3DManager::IsPlayerNamesActive()
{
    return false;
}
bool Board3DManager::ShallShowNumberTag(bool)
{
    return false;
}
bool Board3DManager::Player3DModelHasVisibleNumber(TeamModel::PLAYER_3D_MODEL)
{
    return false;
}
void Board3DManager::ClearSelectionTap(bool) {}
void Board3DManager::UpdateEyeCameraButton(bool) {}
void Board3DManager::OnEyeCameraPressed() {}
