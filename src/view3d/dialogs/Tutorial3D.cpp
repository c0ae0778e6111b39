/*
 * Prepares the pictures of the tutorial: the current field, and a player in the first team's kit,
 * turned step by step and once in a pose. StartDialog switches off navigation in the 3D view, sets
 * what is ready at once and leaves the figures to a task; OnDisabled switches navigation on again.
 */
#include "view3d/dialogs/Tutorial3D.h"

#include "board/BoardView.h"
#include "board/OpenProject.h"
#include "engine/Interface.h"
#include "engine/Picture.h"
#include "tools/field/FieldPictures.h"
#include "view3d/Board3DManager.h"
#include "view3d/players/PlayerPortrait.h"

void Tutorial3D::StartDialog()
{
    Board3DManager::Set3dNavigationEnabled(false);
    m_IsAnimated = OpenProject::IsCurrentBoardAnimated();
    constexpr int WIDTH = 340;
    constexpr int HEIGHT = 250;
    const float unit = Interface::UnitScale();
    m_Field =
        FieldPictures::Tile(OpenProject::m_CurrentBoardView->m_FieldModel, {int(WIDTH * unit), int(HEIGHT * unit)});
    m_TeamColor = Board3DManager::ColorsOf(*OpenProject::m_CurrentTeam1Model)[2].ToQt();
    m_Figures.clear();
    m_Posed = {};
    Q_EMIT Changed();
    StartTask(DrawFigures());
}

void Tutorial3D::OkButtonClicked()
{
    DialogController::CloseTutorial3DDialog();
}

void Tutorial3D::OnDisabled()
{
    // Done here and not in OkButtonClicked, as CloseTutorial3DDialog can also be called directly.
    Board3DManager::Set3dNavigationEnabled(true);
}

/// One in each frame: the 3D view may just have opened.
Task Tutorial3D::DrawFigures()
{
    constexpr int STEP = 4; // degrees; it turns smoothly
    constexpr int SHOOTING = 3;
    constexpr QSize SIZE(80, 104);
    const QSize pixels = SIZE * Interface::UnitScale();
    const TeamModel& team = *OpenProject::m_CurrentTeam1Model;
    PlayerModel person;
    person.m_Number = QStringLiteral("10");
    person.m_Position = 1;
    PlayerPortrait player(team.m_3dModel(), false);
    player.Dress(Board3DManager::ColorsOf(team), team.m_3dJerseyStyle, team.m_Appearance, person);
    const auto draw = [&] { return player.Draw(pixels.width(), pixels.height())->ToImage(); };

    const QVariant first = draw(); // stands in for the others
    // Has its full length from the start, so each picture keeps its place. With 32 and 4 that
    // makes 17: index 0 is -32 degrees, 8 is 0 and 16 is 32.
    m_Figures = QVariantList(2 * LARGEST_YAW / STEP + 1, first);
    Q_EMIT FigureDrawn();
    for (int i = 0; i < m_Figures.size(); ++i) {
        co_await Wait::NextFrame();
        player.SetYaw(float(i * STEP - LARGEST_YAW));
        m_Figures[i] = draw();
        Q_EMIT FigureDrawn();
    }
    co_await Wait::NextFrame();
    // The loop left him turned to the largest yaw.
    player.SetYaw(0);
    player.SetPose(SHOOTING);
    m_Posed = draw();
    Q_EMIT FigureDrawn();
}
