// How the 3D view looks: the teams' kits, the stadium and its ground.

#include "board/BoardView.h"
#include "board/OpenProject.h"
#include "shell/UserSettings.h"
#include "shell/localisation/QuendaText.h"
#include "ui/Activity.h"
#include "view3d/Board3DManager.h"
#include "view3d/NameTags.h"
#include "view3d/players/PlayerColorSetup.h"
#include "view3d/stadium/View3D.h"

namespace {

FieldModel::FieldTexture CurrentField()
{
    return OpenProject::m_CurrentBoardView->m_FieldModel.currentTexture;
}

} // namespace

// ---- Teams

std::vector<Color> Board3DManager::ColorsOf(const TeamModel& team)
{
    return team.use2dColorsIn3d ? team.GetColorArray() : std::vector{team.m_3dColor1, team.m_3dColor2, team.m_3dColor3};
}

void Board3DManager::SetTeamTexture(const std::vector<Color>& colors, TeamModel::JERSEY_STYLE style,
                                    const TeamModel& team)
{
    for (const Entry& entry : m_Entries) {
        const auto* player = dynamic_cast<const PlayerView*>(entry.view.get());
        if (!player || !entry.object || player->Player()->m_TeamModel.lock().get() != &team)
            continue;
        if (auto* looks = entry.object->FindBelow<PlayerColorSetup>(true))
            looks->SetPlayerTexture(colors, style, team.m_Appearance, EffectiveModel(*player), *player->Player(),
                                    player, false);
    }
}

void Board3DManager::RefreshColors()
{
    for (const auto& team : {OpenProject::m_CurrentTeam1Model, OpenProject::m_CurrentTeam2Model})
        SetTeamTexture(ColorsOf(*team), team->m_3dJerseyStyle, *team);
    m_NameTags->Renew();
}

// ---- Stadium and ground

void Board3DManager::RefreshPitchColors()
{
    if (CurrentField() == FieldModel::FieldTexture::PHOTO)
        m_View3D->SetCustomFieldTexture();
    else
        m_View3D->SetFieldTexture();
}

void Board3DManager::SetupFog()
{
    m_View3D->ApplyEnvironmentSettings(CurrentField());
}

void Board3DManager::RefreshStandsVisibilty()
{
    m_View3D->ShowStands(UserSettings::m_StadiumStand && !inEightBitMode && m_View3D->FieldTextureMayHaveStands());
}

void Board3DManager::SetStadiumColors(Color color1, Color color2, Color color3, bool rainbow)
{
    m_View3D->SetStandsColors({color1, color2, color3}, rainbow);
}

void Board3DManager::ResetStadiumColors()
{
    m_View3D->SetStandsColors({}, false); // its own
}

void Board3DManager::RefreshStadiumColors()
{
    const auto& [color1, color2, color3] = UserSettings::customStadiumColors;
    if (color1 && color2 && color3)
        SetStadiumColors(*color1, *color2, *color3, UserSettings::rainbowStadiumColor);
    else
        ResetStadiumColors();
}

std::array<Color, 3> Board3DManager::DefaultStadiumColors()
{
    return instance() ? instance()->m_View3D->DefaultStandsColors() : std::array<Color, 3>{};
}

void Board3DManager::RefreshCustomStands()
{
    m_View3D->RefreshCustomStands();
}

View3DStadium::STADIUM_MODEL Board3DManager::GetCurrentStadium() const
{
    return m_View3D->GetCurrentStadium().value_or(View3DStadium::GetDefaultStadium());
}

Task Board3DManager::ChangeStadium(View3DStadium::STADIUM_MODEL stadium)
{
    ClearSelectionTap();
    if (stadium != OpenProject::m_CurrentProjectStadium())
        OpenProject::SetEdited(true);
    OpenProject::SetCurrentProjectStadium(stadium);
    const Activity activity(QuendaText::Activities::WAIT());
    co_await m_View3D->ChangeStadiumAsync(stadium, CurrentField());
    SetupFog();
    RefreshStadiumColors();
    RefreshPitchColors();
    RefreshStandsVisibilty();
}

// ---- Name tags

bool Board3DManager::IsPlayerNamesActive()
{
    return UserSettings::m_ShowHomeTeamName3D || UserSettings::m_ShowAwayTeamName3D ||
           UserSettings::m_ShowAwayTeamNumber3D || ShallShowNumberTag(true);
}

bool Board3DManager::ShallShowNumberTag(bool team1)
{
    const bool isWanted = team1 ? UserSettings::m_ShowHomeTeamNumber3D : UserSettings::m_ShowAwayTeamNumber3D;
    const auto& team = team1 ? OpenProject::m_CurrentTeam1Model : OpenProject::m_CurrentTeam2Model;
    return isWanted && !Player3DModelHasVisibleNumber(team->m_3dModel());
}

bool Board3DManager::Player3DModelHasVisibleNumber(TeamModel::PLAYER_3D_MODEL model)
{
    using enum TeamModel::PLAYER_3D_MODEL;
    return model == BUTTON || model == TRIANGLE || model == CUSTOM_PICTURE || model == SHIRT;
}
