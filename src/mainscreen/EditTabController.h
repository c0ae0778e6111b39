#pragma once

#include "board/EditingMode.h"
#include "engine/Component.h"
#include "scene2d/ink/InkCollector.h"
#include "ui/widgets/DualToggle.h"

#include <QColor>

/// The tools for editing a board. Makes of what a person chooses the board's editing mode and the ink's shape, width,
/// colour and decorations; and shows in its buttons what those are, whoever has changed them.
class EditTabController : public QObject, public Component
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the root of the interface")
    Q_PROPERTY(bool isDrawing MEMBER m_ShowsDrawing NOTIFY Changed)
    Q_PROPERTY(bool drawsShape MEMBER m_ShowsShape NOTIFY Changed) ///< a closed one: its tools in place of the lines'
    Q_PROPERTY(QColor inkColor READ InkColor NOTIFY Changed)
    Q_PROPERTY(DualToggle* moveToggle MEMBER moveToggle CONSTANT)
    Q_PROPERTY(DualToggle* lineToggle MEMBER lineToggle CONSTANT)
    Q_PROPERTY(DualToggle* freeDrawingToggle MEMBER freeDrawingToggle CONSTANT)
    Q_PROPERTY(DualToggle* rectangleToggle MEMBER rectangleToggle CONSTANT)
    Q_PROPERTY(DualToggle* polyToggle MEMBER polyToggle CONSTANT)
    Q_PROPERTY(DualToggle* circleToggle MEMBER circleToggle CONSTANT)
    Q_PROPERTY(DualToggle* shapeToggle MEMBER shapeToggle CONSTANT)
    Q_PROPERTY(DualToggle* curveToggle MEMBER curveToggle CONSTANT)
    Q_PROPERTY(DualToggle* thickSmallToggle MEMBER thickSmallToggle CONSTANT)
    Q_PROPERTY(DualToggle* thickMediumToggle MEMBER thickMediumToggle CONSTANT)
    Q_PROPERTY(DualToggle* thickLargeToggle MEMBER thickLargeToggle CONSTANT)
    Q_PROPERTY(DualToggle* dashedToggle MEMBER dashedToggle CONSTANT)
    Q_PROPERTY(DualToggle* doubleLineToggle MEMBER doubleLineToggle CONSTANT)
    Q_PROPERTY(DualToggle* shadedToggle MEMBER shadedToggle CONSTANT)
    Q_PROPERTY(DualToggle* arrowSinToggle MEMBER arrowSinToggle CONSTANT)
    Q_PROPERTY(DualToggle* arrowStraightToggle MEMBER arrowStraightToggle CONSTANT)
    Q_PROPERTY(DualToggle* arrowBlockToggle MEMBER arrowBlockToggle CONSTANT)
    Q_PROPERTY(DualButton* colorToggle MEMBER colorToggle CONSTANT)
    Q_PROPERTY(DualButton* itemsToggle MEMBER itemsToggle CONSTANT)
    Q_PROPERTY(DualButton* eraserToggle MEMBER eraserToggle CONSTANT)
    Q_PROPERTY(DualButton* eraseAllButton MEMBER eraseAllButton CONSTANT)
    Q_PROPERTY(DualButton* textButton MEMBER textButton CONSTANT)
    Q_PROPERTY(DualButton* notesButton MEMBER notesButton CONSTANT)
    Q_PROPERTY(DualButton* effectsButton MEMBER effectsButton CONSTANT)

public:
    using CollectorModeEnum = InkCollector::CollectorModeEnum;

    static EditTabController* Instance(); ///< made with the first call

    /// Takes up the tool from before.
    void StartTab();
    /// After anyone has changed the ink's tools. Changes of the editing mode it sees by itself.
    static void UpdateToggleStates();

    // ---- What the buttons do
    void MoveButtonClicked();
    /// The tool that is in use already gives way to moving.
    void ChangeInkCollectorMode(CollectorModeEnum newMode);
    void ThicknessToggleChanged(int index);
    void DashedButtonClicked();
    void ShadedButtonClicked();
    void EraserToggleClicked();
    void EraseAllButtonClicked();
    void ItemButtonClicked();
    void ColorButtonClicked();
    void TextButtonClicked();
    void NotesButtonClicked();

    QColor InkColor() const { return InkCollector::m_Color.ToQt(); }
    /// They change the board, so they rest while it is played.
    std::array<DualButton*, 4> BoardButtons() const { return {itemsToggle, textButton, notesButton, effectsButton}; }

    DualToggle* const moveToggle = new DualToggle(this);
    DualToggle* const lineToggle = new DualToggle(this);
    DualToggle* const freeDrawingToggle = new DualToggle(this);
    DualToggle* const rectangleToggle = new DualToggle(this);
    DualToggle* const polyToggle = new DualToggle(this);
    DualToggle* const circleToggle = new DualToggle(this);
    DualToggle* const shapeToggle = new DualToggle(this); ///< the closed shape that was chosen last
    DualToggle* const curveToggle = new DualToggle(this);
    DualToggle* const thickSmallToggle = new DualToggle(this);
    DualToggle* const thickMediumToggle = new DualToggle(this);
    DualToggle* const thickLargeToggle = new DualToggle(this);
    DualToggle* const dashedToggle = new DualToggle(this);
    DualToggle* const doubleLineToggle = new DualToggle(this);
    DualToggle* const shadedToggle = new DualToggle(this);
    DualToggle* const arrowSinToggle = new DualToggle(this);
    DualToggle* const arrowStraightToggle = new DualToggle(this);
    DualToggle* const arrowBlockToggle = new DualToggle(this);
    DualButton* const colorToggle = new DualButton(this);
    DualButton* const itemsToggle = new DualButton(this);
    DualButton* const eraserToggle = new DualButton(this);
    DualButton* const eraseAllButton = new DualButton(this);
    DualButton* const textButton = new DualButton(this);
    DualButton* const notesButton = new DualButton(this);
    DualButton* const effectsButton = new DualButton(this);

Q_SIGNALS:
    void Changed();

protected:
    void OnCreated() override;

private:
    using STATE = EditingMode::BOARDMANAGER_STATE;
    using Decoration = bool StrokeFinishing::Decorations::*;

    static bool IsDrawing() { return EditingMode::m_BoardManagerState == STATE::INK; }
    /// To another tool: nothing stays selected, and the tab begins with it the next time.
    void ChangeMode(STATE mode);
    /// Of arrow, block, sine and double line there is one at most.
    void EndDecorationToggled(Decoration decoration);
    /// Of dashed and shaded, too.
    void LineDecorationToggled(Decoration decoration, Decoration other);
    void ShowState();

    bool m_ShowsDrawing = false; ///< still, while a pop-up or dialog has the board rest
    bool m_ShowsShape = false;
    CollectorModeEnum lastShape = CollectorModeEnum::Circle;
    STATE stateBeforeEraser = STATE::MOVE_MODE;
    STATE stateToStart = STATE::INK;
};
