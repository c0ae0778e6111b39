#include "view3d/stadium/View3D.h"

// A first draft: the stadium's owner writes it.
void View3D::SetupStadiumSync(STADIUM_MODEL, FieldTexture) {}
Task View3D::ChangeStadiumAsync(STADIUM_MODEL, FieldTexture)
{
    co_return;
}
void View3D::ReleaseCurrentStadium() {}
std::optional<View3D::STADIUM_MODEL> View3D::GetCurrentStadium() const
{
    return {};
}
void View3D::ApplyEnvironmentSettings(FieldTexture) {}
void View3D::ShowStands(bool) {}
void View3D::SetStandsColors(const std::vector<Color>&, bool) {}
void View3D::RefreshCustomStands() {}
void View3D::SetFieldTexture() {}
void View3D::SetCustomFieldTexture() {}
void View3D::SetupCollider(BoxCollider*) {}
float View3D::GetFieldTextureElementsScaleMultiplier() const
{
    return 1.0f;
}
