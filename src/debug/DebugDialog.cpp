/*
 * Feeds a panel of live figures and editable fields for drawing quality, window width and 3D
 * models. While it is enabled, the frame rate meter calls ShowReadOut, which rebuilds the lines,
 * and OnFrame watches for recording and the 3D view. FillInputs writes the values in force into
 * the fields, Write replaces single texts, and ApplyButton reads them back by the positions in
 * Input. The order in FillInputs, ShownIn3D and Input therefore has to agree.
 */
#include "debug/DebugDialog.h"

#include "board/OpenProject.h"
#include "debug/DebugTools.h"
#include "debug/FrameRateMeter.h"
#include "engine/Clock.h"
#include "engine/SceneObject.h"
#include "engine/SceneView.h"
#include "engine/Screen.h"
#include "shell/ProgramRun.h"
#include "shell/QualityDefines.h"
#include "shell/StandaloneUtils.h"
#include "view3d/Board3DManager.h"

#include <algorithm>

using PLAYER_3D_MODEL = TeamModel::PLAYER_3D_MODEL;
using ShadowQuality = QualityDefines::ShadowQuality;
using STADIUM_MODEL = View3DStadium::STADIUM_MODEL;

namespace {

int Antialias()
{
    // A count of 1 reads as 0, a value that ApplyButton accepts.
    return SceneView::Samples < 2 ? 0 : SceneView::Samples;
}

QString ShadowName(ShadowQuality quality)
{
    switch (quality) {
    case ShadowQuality::Disable:
        return QStringLiteral("Disable");
    case ShadowQuality::HardOnly:
        return QStringLiteral("HardOnly");
    case ShadowQuality::All:
        break;
    }
    return QStringLiteral("All");
}

/// Stadium and players, as the panel has them; nothing on the board.
std::vector<int> ShownIn3D()
{
    // Without 3D the panel has four fields and five lines; in 3D there are three more of each.
    if (!Board3DManager::IsShown())
        return {};
    return {int(Board3DManager::instance()->GetCurrentStadium()), int(OpenProject::m_CurrentTeam1Model->m_3dModel()),
            int(OpenProject::m_CurrentTeam2Model->m_3dModel())};
}

/// Changes what is given and leaves the rest as it is.
void Apply(int antialias, ShadowQuality shadow, int maxFps)
{
    // Callers pass -1 for a sample count or frame rate they leave alone, but the shadow as it is
    // now.
    QualityDefines::ApplyQualities(antialias, shadow, maxFps, QualityDefines::GetCurrentQuality().inkTouchIncreased,
                                   false, -1.0f);
}

} // namespace

DebugDialog* DebugDialog::Instance()
{
    static Handle<DebugDialog> instance;
    if (!instance) {
        instance = SceneObject::Create(QStringLiteral("Debug"))->Add<DebugDialog>();
        instance->SetEnabled(false);
    }
    return instance;
}

DebugDialog::DebugDialog()
{
    boxesToggle->SetClickCallback(DebugTools::ShowBoxes);
    inkPointsToggle->SetClickCallback(DebugTools::ShowInkPoints);
    footstepsToggle->SetClickCallback(DebugTools::ShowFootsteps);
    // Also tells the interface, because ScreenLog() depends on this toggle.
    logToggle->SetClickCallback([this](bool on) {
        DebugTools::ShowLog(on);
        Q_EMIT Changed();
    });
}

void DebugDialog::OnEnabled()
{
    FillInputs();
    m_Meter = FrameRateMeter::Watch([this](float framesPerSecond) { ShowReadOut(framesPerSecond); });
    Q_EMIT Changed();
}

void DebugDialog::OnDisabled()
{
    // Dropping the subscription ends the calls to ShowReadOut.
    m_Meter = {};
    Q_EMIT Changed();
}

void DebugDialog::OnFrame()
{
    if (isRecording == Clock::IsRecording() && isIn3D == Board3DManager::IsShown())
        return;
    isRecording = Clock::IsRecording();
    // Filled anew only when 3D comes or goes, as that changes the number of fields; doing so in
    // other frames would overwrite what is being typed.
    if (isIn3D != Board3DManager::IsShown())
        FillInputs();
    Q_EMIT Changed();
}

void DebugDialog::FillInputs()
{
    const QualityDefines::QualitySettingsStruct& quality = QualityDefines::GetCurrentQuality();
    // Kept in step with the fields, so OnFrame finds no difference until the view changes again.
    isIn3D = Board3DManager::IsShown();
    inputs.clear();
    for (const int value : {Clock::TargetFrameRate(), Antialias(), int(quality.shadow), Screen::Width()})
        inputs.append(QString::number(value));
    for (const int value : ShownIn3D())
        inputs.append(QString::number(value));
}

void DebugDialog::ShowReadOut(float framesPerSecond)
{
    const QualityDefines::QualitySettingsStruct& quality = QualityDefines::GetCurrentQuality();
    // Screen pixels times the resolution factor, cut to a whole number: 1920 at 0.5 gives 960.
    const auto drawn = [](int pixels) { return QString::number(int(float(pixels) * SceneView::Resolution)); };
    readOut = {QStringLiteral("FPS: ") + QString::number(framesPerSecond, 'f', 2),
               QStringLiteral("Target FPS: ") + QString::number(Clock::TargetFrameRate()),
               QStringLiteral("Antialias: ") + QString::number(Antialias()),
               QStringLiteral("Shadows: ") + ShadowName(quality.shadow),
               QStringLiteral("Res: ") + drawn(Screen::Width()) + QStringLiteral(" x ") + drawn(Screen::Height())};
    // In the order of ShownIn3D, whose values are joined to these by index.
    const QStringList names{QStringLiteral("Stadium: "), QStringLiteral("Home model: "),
                            QStringLiteral("Away model: ")};
    const std::vector<int> values = ShownIn3D();
    for (size_t i = 0; i < values.size(); ++i)
        readOut.append(names[int(i)] + QString::number(values[i]));
    Q_EMIT Changed();
}

/// Up to the first field that holds no number. What the display quality would not take either changes nothing.
void DebugDialog::ApplyButton()
{
    const ShadowQuality shadow = QualityDefines::GetCurrentQuality().shadow;
    // Fields 60, 3 and an empty third set the rate to 60, pass over 3 samples and stop there, so
    // shadow and width stay as they are.
    for (int input = TARGET_FPS; input < inputs.size(); ++input) {
        bool isNumber = false;
        const int value = inputs[input].toInt(&isNumber);
        if (!isNumber)
            break;
        if (input == TARGET_FPS)
            Apply(-1, shadow, value);
        else if (input == ANTIALIAS && (value == 0 || value == 2 || value == 4 || value == 8))
            Apply(value, shadow, -1);
        else if (input == SHADOW && value >= 0 && value <= int(ShadowQuality::All))
            Apply(-1, ShadowQuality(value), -1);
        else if (input == SCREEN_WIDTH)
            StandaloneUtils::SetWindowWidth(value);
        else if (input == STADIUM)
            ChangeStadium(STADIUM_MODEL(value));
        else if (input == HOME_MODEL)
            ChangePlayers(*OpenProject::m_CurrentTeam1Model, PLAYER_3D_MODEL(value));
        else if (input == AWAY_MODEL)
            ChangePlayers(*OpenProject::m_CurrentTeam2Model, PLAYER_3D_MODEL(value));
    }
    // Refused or unfinished texts give way to the values now in force.
    FillInputs();
    Q_EMIT Changed();
}

void DebugDialog::ChangeStadium(STADIUM_MODEL stadium)
{
    Board3DManager* const board = Board3DManager::instance();
    // The change is a task, run by ProgramRun rather than by this panel, which can be closed
    // meanwhile.
    if (stadium != board->GetCurrentStadium())
        ProgramRun::Instance->StartTask(board->ChangeStadium(stadium));
}

void DebugDialog::ChangePlayers(TeamModel& team, PLAYER_3D_MODEL model)
{
    // An unchanged model returns here, so the project is not marked as edited for nothing.
    if (model == team.m_3dModel() || model < PLAYER_3D_MODEL::ADULT_MALE || model >= PLAYER_3D_MODEL::COUNT)
        return;
    team.Set3dModel(model);
    OpenProject::SetEdited(true);
    Board3DManager::instance()->UpdatePlayerModels();
}

void DebugDialog::ResetModel()
{
    for (const auto& team : {OpenProject::m_CurrentTeam1Model, OpenProject::m_CurrentTeam2Model})
        ChangePlayers(*team, PLAYER_3D_MODEL::ADULT_MALE);
    FillInputs();
    Q_EMIT Changed();
}
