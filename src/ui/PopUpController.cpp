#include "ui/PopUpController.h"

#include "engine/Interface.h"
#include "ui/DialogController.h"
#include "ui/UIRoot.h"

#include <algorithm>
#include <utility>

namespace {

Handle<PopUpStack> popUps;

} // namespace

PopUpStack* PopUpStack::Instance()
{
    if (!popUps)
        popUps = UIRoot::Part<PopUpStack>("Pop-ups");
    return popUps;
}

PopUp* PopUpStack::Top() const
{
    return IsOpen() ? popUpStack.back().popUp.Get() : nullptr;
}

bool PopUpStack::HasOneOfSelection() const
{
    return std::ranges::any_of(popUpStack, [](const StackStruct& open) { return open.popUp->editsSelection; });
}

void PopUpStack::Push(PopUp* popUp, PopUpCallback callback, bool letsPopupThrough)
{
    Overlay::Opens();
    popUpStack.push_back({popUp, std::move(callback), EditingMode::m_BoardManagerState, letsPopupThrough});
    m_LetEventsGoThrough = letsPopupThrough;
    popUp->level = static_cast<int>(popUpStack.size());
    popUp->dialogsBelow = static_cast<int>(DialogStack::Instance()->Stack().size());
    if (!popUp->dialogsBelow)
        EditingMode::ChangeModeMeanwhile(STATE::MOVE_MODE);
    popUp->Object()->SetActive(true);
    Q_EMIT popUp->ShownChanged();
    Q_EMIT opened(popUp, popUp->Object()->Name);
    Q_EMIT Changed();
}

void PopUpStack::Pop()
{
    if (!IsOpen())
        return;
    const StackStruct closed = std::move(popUpStack.back());
    popUpStack.pop_back();
    closed.popUp->editsSelection = false;
    if (closed.callback)
        closed.callback();
    closed.popUp->Object()->SetActive(false);
    Q_EMIT closed.popUp->ShownChanged();
    closed.popUp->OnClosed();
    PopUp* below = Top();
    m_LetEventsGoThrough = below && popUpStack.back().letsPopupThrough;
    if (below)
        Q_EMIT opened(below, below->Object()->Name);
    Q_EMIT Changed();
    if (std::exchange(PopUpController::instantiatedItem, false))
        return;
    if (!EditingMode::IsDragging())
        EditingMode::ChangeModeMeanwhile(closed.previousState);
    else if (closed.letsPopupThrough)
        ClosedDuringDrag(closed.previousState);
}

void PopUpStack::OnClickClosePopuUpEvent()
{
    PopUpController::ClosePopUp();
}

void PopUpStack::DragBesidePopUp(QPointF from)
{
    PopUpController::ClosePopUp();
    if (!DialogController::IsDialogOpen())
        PressHandedOn(Interface::ToScreen(from));
}

void PopUpController::PopUpWasEnabled(PopUp* popUp, PopUpCallback callback, bool letsPopupThrough)
{
    PopUpStack::Instance()->Push(popUp, std::move(callback), letsPopupThrough);
}

void PopUpController::PopUpWasDisabled()
{
    if (popUps)
        popUps->Pop();
}

void PopUpController::PointerOutOfPopUp()
{
    if (EditingMode::IsDragging())
        PopUpWasDisabled();
}

PopUp* PopUpController::Top()
{
    return popUps ? popUps->Top() : nullptr;
}

bool PopUpController::IsOverDialog()
{
    const PopUp* top = Top();
    const size_t dialogs = DialogStack::Instance()->Stack().size();
    return top && dialogs > 0 && top->dialogsBelow == static_cast<int>(dialogs);
}

void PopUpController::CloseAllOver(const DefaultDialogController& dialog)
{
    while (Top() && Top()->dialogsBelow > dialog.level)
        PopUpWasDisabled();
}

void PopUpController::CloseThoseOfSelection()
{
    while (popUps && popUps->HasOneOfSelection())
        PopUpWasDisabled();
}

bool PopUpController::IsPopUpEnabled()
{
    return popUps && popUps->IsOpen() && !popUps->LetsEventsGoThrough();
}
