/*
 * Makes the main screen's root component, brings its parts up to date around a change of project,
 * and works out once a frame what the interface shows during a drag or while a polygon is drawn.
 * OnLateFrame compares each result with the one kept from before and emits Changed only when they
 * differ, so bindings are not evaluated again every frame.
 */
#include "mainscreen/UIMaster.h"

#include "board/BoardView.h"
#include "board/OpenProject.h"
#include "engine/Camera.h"
#include "engine/Clock.h"
#include "engine/Input.h"
#include "engine/Interface.h"
#include "input/Drag.h"
#include "scene2d/ink/InkOverlay.h"
#include "tools/boards/BoardsPopUpController.h"

namespace {

Handle<UIMaster> uiMaster;

/// The button stays a moment, so that a second tap on it does not draw.
constexpr double FINISH_POLY_REST = 0.3;

} // namespace

UIMaster* UIMaster::Instance()
{
    if (!uiMaster)
        uiMaster = Root()->Add<UIMaster>();
    return uiMaster;
}

void UIMaster::OnCreated()
{
    floatingPolyFinishButton->OnClick = OnFinishPolyElementClicked;
    Keep(ActivityBlocked.Subscribe([this] { Q_EMIT Changed(); }));
    Keep(EditingMode::OnBoardManagerModeChanged.Subscribe([this](const auto&) { Q_EMIT Changed(); }));
}

void UIMaster::Reinitialize()
{
    MainButtons::Instance()->SetTeamLogos();
    TeamRosterMenu::Reinitialize();
    if (auto* boards = PopUpStack::Instance()->Object()->FindBelow<BoardsPopUpController>(true))
        boards->Reinitialize();
}

void UIMaster::Clear()
{
    PopUpController::ClosePopUp();
    ToolbarController::CloseToolbars();
    TeamRosterMenu::Clear();
}

void UIMaster::SetBarsShown(bool shown)
{
    Instance()->m_BarsShown = shown;
    Q_EMIT Instance()->Changed();
}

void UIMaster::OnFinishPolyElementClicked()
{
    const std::shared_ptr<BoardView> board = OpenProject::m_CurrentBoardView;
    // The click can find no board, no ink overlay or a polygon that cannot be finished yet; each
    // of these leaves the strokes alone.
    if (!board || !board->m_InkOverlay || !board->m_InkOverlay->m_InkCollector.CanFinishPolygon())
        return;
    const StrokeList strokes = board->m_InkOverlay->FinishPointsCollection(false, true);
    if (!strokes.empty())
        board->StrokesAdded(strokes, nullptr);
}

void UIMaster::OnLateFrame()
{
    // A tap on the palette puts the item on the field: only once that has closed may it be lost.
    const bool takesOff = !PopUpController::IsPopUpEnabled() && Drag::WouldTakeOff(Input::MousePosition());
    // The exchange stores the new value and returns the old one, so the signal goes out just on a
    // change.
    if (takesOff != std::exchange(m_DragTakesOff, takesOff))
        Q_EMIT Changed();
    const InkCollector* collector = InkCollector::Active();
    const std::optional<Vector3> corner = collector ? collector->FinishButtonPlace() : std::nullopt;
    if (corner) {
        const QPointF place = Interface::WorldToUnits(*corner, Camera::Main());
        const bool enabled = collector->CanFinishPolygon();
        // Pushed on in each frame that has a corner. If the last such frame is at 10.0, the button
        // goes with the first frame after 10.3.
        m_FinishPolyEnd = Clock::Time() + FINISH_POLY_REST;
        // Enabled being equal to isDisabled means that the button is out of step with the
        // collector.
        if (!m_FinishPolyShown || place != m_FinishPolyPlace || enabled == floatingPolyFinishButton->isDisabled()) {
            m_FinishPolyShown = true;
            m_FinishPolyPlace = place;
            floatingPolyFinishButton->SetEnabled(enabled);
            Q_EMIT Changed();
        }
    } else if (m_FinishPolyShown && Clock::Time() > m_FinishPolyEnd) {
        m_FinishPolyShown = false;
        Q_EMIT Changed();
    }
}
