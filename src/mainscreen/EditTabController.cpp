#include "mainscreen/EditTabController.h"

#include "board/BoardView.h"
#include "board/EditingMode.h"
#include "board/OpenProject.h"
#include "notes/NotesDialog.h"
#include "shell/localisation/QuendaText.h"
#include "tools/ColorPickerPopUp.h"
#include "tools/ItemsPopUp.h"
#include "tools/ToolbarController.h"
#include "tools/effects/EffectsDialog.h"
#include "ui/UIRoot.h"
#include "ui/dialogs/ConfirmationDialog.h"

using InkMode = InkCollector::InkMode;
using StrokeFinishing::Decorations;
using StrokeWidth = InkCollector::StrokeWidth;

namespace {

Handle<EditTabController> editTab;

bool IsShape(InkCollector::CollectorModeEnum mode)
{
    using enum InkCollector::CollectorModeEnum;
    return mode == Circle || mode == Rectangle || mode == Poly;
}

void SetLit(DualButton* button, bool lit)
{
    if (!button->isDisabled())
        lit ? button->ActivateButton() : button->DeactivateButton();
}

} // namespace

EditTabController* EditTabController::Instance()
{
    if (!editTab)
        editTab = SceneObject::Create(QStringLiteral("Edit tab"), UIRoot::Root())->Add<EditTabController>();
    return editTab;
}

void EditTabController::OnCreated()
{
    const auto connectShape = [this](DualToggle* toggle, CollectorModeEnum shape) {
        toggle->OnClick = [this, shape] { ChangeInkCollectorMode(shape); };
    };
    moveToggle->OnClick = [this] { MoveButtonClicked(); };
    connectShape(freeDrawingToggle, CollectorModeEnum::Free);
    connectShape(lineToggle, CollectorModeEnum::Line);
    connectShape(curveToggle, CollectorModeEnum::CurveWithControlPoint);
    connectShape(circleToggle, CollectorModeEnum::Circle);
    connectShape(rectangleToggle, CollectorModeEnum::Rectangle);
    connectShape(polyToggle, CollectorModeEnum::Poly);
    shapeToggle->OnClick = [this] { ChangeInkCollectorMode(lastShape); };

    thickSmallToggle->OnClick = [this] { ThicknessToggleChanged(0); };
    thickMediumToggle->OnClick = [this] { ThicknessToggleChanged(1); };
    thickLargeToggle->OnClick = [this] { ThicknessToggleChanged(2); };
    dashedToggle->OnClick = [this] { DashedButtonClicked(); };
    shadedToggle->OnClick = [this] { ShadedButtonClicked(); };
    arrowSinToggle->OnClick = [this] { EndDecorationToggled(&Decorations::Sine); };
    doubleLineToggle->OnClick = [this] { EndDecorationToggled(&Decorations::DoubleLine); };
    arrowStraightToggle->OnClick = [this] { EndDecorationToggled(&Decorations::Arrow); };
    arrowBlockToggle->OnClick = [this] { EndDecorationToggled(&Decorations::Screen); };

    colorToggle->OnClick = [this] { ColorButtonClicked(); };
    itemsToggle->OnClick = [this] { ItemButtonClicked(); };
    eraserToggle->OnClick = [this] { EraserToggleClicked(); };
    eraseAllButton->OnClick = [this] { EraseAllButtonClicked(); };
    textButton->OnClick = [this] { TextButtonClicked(); };
    notesButton->OnClick = [this] { NotesButtonClicked(); };
    effectsButton->OnClick = [] { DialogController::OpenEffectsDialog(); };
    Keep(EditingMode::OnBoardManagerModeChanged.Subscribe([this](const auto& change) {
        if (change.meanwhile)
            Q_EMIT Changed(); // a new board comes with the default ink colour
        else
            ShowState();
    }));
    colorToggle->remainActive = true;
    itemsToggle->remainActive = true;
}

void EditTabController::StartTab()
{
    ChangeMode(stateToStart);
}

void EditTabController::ChangeMode(STATE mode)
{
    EditingMode::ChangeMode(mode);
    ToolbarController::CloseToolbars();
    stateToStart = mode;
}

// ---- Tools

void EditTabController::MoveButtonClicked()
{
    ChangeMode(STATE::MOVE_MODE);
}

void EditTabController::ChangeInkCollectorMode(CollectorModeEnum newMode)
{
    InkMode ink = InkCollector::GetInkMode();
    if (IsShape(newMode))
        lastShape = newMode;
    if (ink.CollectorMode == newMode && IsDrawing()) {
        ChangeMode(STATE::MOVE_MODE);
    } else {
        ink.CollectorMode = newMode;
        InkCollector::ChangeMode(ink);
        ChangeMode(STATE::INK);
    }
}

void EditTabController::EraserToggleClicked()
{
    if (EditingMode::m_BoardManagerState == STATE::INK_ERASE) {
        EditingMode::ChangeMode(stateBeforeEraser); // which may have opened a toolbar
        stateToStart = stateBeforeEraser;
    } else {
        stateBeforeEraser = EditingMode::m_BoardManagerState;
        ChangeMode(STATE::INK_ERASE);
    }
}

void EditTabController::TextButtonClicked()
{
    if (EditingMode::m_BoardManagerState == STATE::TEXT_MODE)
        return ChangeMode(STATE::MOVE_MODE);
    EditingMode::ChangeMode(STATE::TEXT_MODE); // opens the toolbar for the text to come
    stateToStart = STATE::MOVE_MODE;           // the tab never begins with texts
}

void EditTabController::EraseAllButtonClicked()
{
    const QString question = OpenProject::IsCurrentBoardAnimated()
                                 ? QuendaManager::GetOwnText(QStringLiteral("eraseAllInFrame"))
                                 : QuendaText::Confirmation::ERASE_ALL_INK_TEXT();
    DialogController::Ask(question, [](bool yes) {
        if (yes)
            OpenProject::m_CurrentBoardView->DeleteAllStrokes();
        UpdateToggleStates();
    });
    ShowState();
}

void EditTabController::NotesButtonClicked()
{
    DialogController::OpenNotesDialog(UpdateToggleStates);
    ShowState();
}

void EditTabController::ItemButtonClicked()
{
    PopUpController::OpenItemsPopUp([this] { itemsToggle->DeactivateButton(); });
}

void EditTabController::ColorButtonClicked()
{
    const auto choose = [this](Color color) {
        InkCollector::ChangeColor(color);
        Q_EMIT Changed();
    };
    PopUpController::OpenColorPickerPopUp([this] { colorToggle->DeactivateButton(); }, choose, InkCollector::m_Color,
                                          QStringLiteral("Color Toggle"));
}

// ---- Looks of a line. They belong to drawing: at any other time they stay as they are.

void EditTabController::ThicknessToggleChanged(int index)
{
    InkCollector::ChangeWidth(static_cast<StrokeWidth>(index));
    ShowState();
}

void EditTabController::LineDecorationToggled(Decoration decoration, Decoration other)
{
    if (IsDrawing()) {
        InkMode ink = InkCollector::GetInkMode();
        Decorations& line = ink.Decorations;
        line.*decoration = !(line.*decoration);
        line.*other = false;
        InkCollector::ChangeMode(ink);
    }
    ShowState();
}

void EditTabController::DashedButtonClicked()
{
    LineDecorationToggled(&Decorations::Dashed, &Decorations::Shaded);
}

void EditTabController::ShadedButtonClicked()
{
    LineDecorationToggled(&Decorations::Shaded, &Decorations::Dashed);
}

void EditTabController::EndDecorationToggled(Decoration decoration)
{
    if (IsDrawing()) {
        InkMode ink = InkCollector::GetInkMode();
        Decorations& line = ink.Decorations;
        const bool on = !(line.*decoration);
        line.Arrow = line.Screen = line.Sine = line.DoubleLine = false;
        line.*decoration = on;
        InkCollector::ChangeMode(ink);
    }
    ShowState();
}

// ---- Showing

void EditTabController::UpdateToggleStates()
{
    if (editTab)
        editTab->ShowState();
}

void EditTabController::ShowState()
{
    const STATE mode = EditingMode::m_BoardManagerState;
    const bool draws = IsDrawing();
    const InkMode& ink = InkCollector::GetInkMode();
    const auto draw = [&](DualToggle* toggle, CollectorModeEnum shape) {
        toggle->SetOn(draws && ink.CollectorMode == shape);
    };
    draw(freeDrawingToggle, CollectorModeEnum::Free);
    draw(lineToggle, CollectorModeEnum::Line);
    draw(curveToggle, CollectorModeEnum::CurveWithControlPoint);
    draw(circleToggle, CollectorModeEnum::Circle);
    draw(rectangleToggle, CollectorModeEnum::Rectangle);
    draw(polyToggle, CollectorModeEnum::Poly);
    m_ShowsDrawing = draws;
    m_ShowsShape = draws && IsShape(ink.CollectorMode);
    shapeToggle->SetOn(m_ShowsShape);
    moveToggle->SetOn(!draws && mode != STATE::INK_ERASE && mode != STATE::TEXT_MODE);

    const StrokeWidth width = InkCollector::GetWidth();
    thickSmallToggle->SetOn(draws && width == StrokeWidth::Small);
    thickMediumToggle->SetOn(draws && width == StrokeWidth::Medium);
    thickLargeToggle->SetOn(draws && width == StrokeWidth::Big);
    const Decorations& line = ink.Decorations;
    arrowStraightToggle->SetOn(draws && line.Arrow);
    arrowBlockToggle->SetOn(draws && line.Screen);
    arrowSinToggle->SetOn(draws && line.Sine);
    doubleLineToggle->SetOn(draws && line.DoubleLine);
    dashedToggle->SetOn(draws && line.Dashed);
    shadedToggle->SetOn(draws && line.Shaded);

    SetLit(eraserToggle, mode == STATE::INK_ERASE);
    SetLit(textButton, mode == STATE::TEXT_MODE);
    if (mode == STATE::TEXT_MODE)
        ToolbarController::OpenTextToolbar(nullptr, true);
    Q_EMIT Changed();
}
