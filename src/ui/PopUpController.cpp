#include "ui/PopUpController.h"

#include "animation2d/AerialPopUp.h"
#include "board/PlayerView.h"
#include "engine/Interface.h"
#include "formations/QuickFormationController.h"
#include "input/InputController.h"
#include "playerdetails/PlayerDetailsPopUp.h"
#include "project/BoardManager.h"
#include "scene2d/ObjectGameObject.h"
#include "tools/AlignPanel.h"
#include "tools/ItemsPopUp.h"
#include "tools/ToolbarController.h"
#include "tools/boards/BoardsPopUpController.h"
#include "ui/DialogController.h"
#include "ui/UIMaster.h"
#include "view3d/menu/CameraPopUpController.h"
#include "view3d/menu/ScalePopUpController.h"

using STATE = BoardManager::BOARDMANAGER_STATE;

namespace {

Handle<PopUpController> popUps;

} // namespace

PopUpController* PopUpController::Instance()
{
    if (!popUps)
        popUps = SceneObject::Create(QStringLiteral("Pop-ups"), UIMaster::Instance()->Object())->Add<PopUpController>();
    return popUps;
}

void PopUpController::PopUpWasEnabled(PopUp* popUp, PopUpCallback callback, bool letsPopupThrough)
{
    TextKeyboardController::Done();
    PopUpController* all = Instance();
    all->popUpStack.push_back({popUp, std::move(callback), BoardManager::m_BoardManagerState, letsPopupThrough});
    all->m_LetEventsGoThrough = letsPopupThrough;
    popUp->level = static_cast<int>(all->popUpStack.size());
    popUp->dialogsBelow = static_cast<int>(DialogStack::Instance()->Stack().size());
    if (!popUp->dialogsBelow)
        BoardManager::ChangeModeMeanwhile(STATE::MOVE_MODE);
    popUp->Object()->SetActive(true);
    Q_EMIT popUp->ShownChanged();
    Q_EMIT all->opened(popUp, popUp->Object()->Name);
    Q_EMIT all->Changed();
}

void PopUpController::PopUpWasDisabled()
{
    if (!popUps || popUps->popUpStack.empty())
        return;
    const StackStruct closed = std::move(popUps->popUpStack.back());
    popUps->popUpStack.pop_back();
    if (closed.callback)
        closed.callback();
    closed.popUp->Object()->SetActive(false);
    Q_EMIT closed.popUp->ShownChanged();
    closed.popUp->OnClosed();
    PopUp* below = Top();
    popUps->m_LetEventsGoThrough = below && popUps->popUpStack.back().letsPopupThrough;
    if (below)
        Q_EMIT popUps->opened(below, below->Object()->Name);
    Q_EMIT popUps->Changed();
    if (std::exchange(instantiatedItem, false))
        return;
    if (!BoardManager::IsDragging())
        BoardManager::ChangeModeMeanwhile(closed.previousState);
    else if (closed.letsPopupThrough) // the drag began below it
        BoardManager::m_DraggingStateBefore = closed.previousState;
}

void PopUpController::OnClickClosePopuUpEvent()
{
    PopUpWasDisabled();
}

void PopUpController::DragBesidePopUp(QPointF from)
{
    PopUpWasDisabled();
    if (!DialogController::IsDialogOpen())
        InputController::TakeOverPress(Interface::ToScreen(from));
}

void PopUpController::PointerOutOfPopUp()
{
    if (BoardManager::IsDragging() && BoardManager::m_DraggingObject)
        PopUpWasDisabled();
}

void PopUpController::OpenItemsPopUp(PopUpCallback callback)
{
    auto* popUp = Get<ItemsPopUp>();
    popUp->PointAt(QStringLiteral("Items Toggle"));
    PopUpWasEnabled(popUp, std::move(callback));
}

void PopUpController::OpenQuickFormationPopUp(bool isHomeTeam, PopUpCallback callback)
{
    auto* popUp = Get<QuickFormationController>();
    popUp->PointAt(isHomeTeam ? QStringLiteral("Home Team Quick Formation Toggle")
                              : QStringLiteral("Away Team Quick Formation Toggle"));
    popUp->OpenPopUp(isHomeTeam);
    PopUpWasEnabled(popUp, std::move(callback));
}

void PopUpController::OpenColorPickerPopUp(PopUpCallback callback, ColorPickerPopUp::ColorSelectCallback colorCallback,
                                           Color initialColor, const QString& opener)
{
    auto* popUp = Get<ColorPickerPopUp>();
    popUp->PointAt(opener);
    PopUpWasEnabled(popUp, std::move(callback));
    popUp->OpenPopUp(std::move(colorCallback), initialColor);
}

void PopUpController::OpenTeamColorPickerPopUp(PopUpCallback callback,
                                               ColorPickerPopUp::ColorSelectCallback colorCallback,
                                               const TokenPreview& token, int teamColorIndex, const QString& opener)
{
    auto* popUp = Get<ColorPickerPopUp>();
    popUp->PointAt(opener);
    PopUpWasEnabled(popUp, std::move(callback));
    popUp->OpenForTeam(std::move(colorCallback), token, teamColorIndex);
}

void PopUpController::OpenBibColorPickerPopUp(PopUpCallback callback,
                                              ColorPickerPopUp::NullColorSelectedCallback colorCallback,
                                              std::optional<Color> initialColor, const TokenPreview& token,
                                              const QString& opener)
{
    auto* popUp = Get<ColorPickerPopUp>();
    popUp->PointAt(opener);
    PopUpWasEnabled(popUp, std::move(callback));
    popUp->OpenForBib(std::move(colorCallback), initialColor, token);
}

void PopUpController::OpenAlignPanel(PopUpCallback callback)
{
    auto* panel = Get<AlignPanel>();
    panel->PointAt(QStringLiteral("Align Button"));
    PopUpWasEnabled(panel, std::move(callback));
}

void PopUpController::OpenSpeedPopUp(PopUpCallback callback,
                                     SpeedPopUpController::CallbackSpeedChanged callbackSpeedChanged)
{
    auto* popUp = Get<SpeedPopUpController>();
    popUp->PointAt(QStringLiteral("Speed Button"));
    PopUpWasEnabled(popUp, std::move(callback));
    popUp->OpenPopUp(std::move(callbackSpeedChanged));
}

void PopUpController::OpenBoardsPopUp(PopUpCallback callback)
{
    ToolbarController::CloseToolbars(); // what they hold is marked on the board, and would be on its picture
    auto* popUp = Get<BoardsPopUpController>();
    popUp->PointAt(QStringLiteral("Boards Button"));
    PopUpWasEnabled(popUp, std::move(callback));
    popUp->OpenPopUp();
}

void PopUpController::OpenCameraPopUp(PopUpCallback callback)
{
    auto* popUp = Get<CameraPopUpController>();
    popUp->PointAt(QStringLiteral("Camera Button"));
    PopUpWasEnabled(popUp, std::move(callback));
}

void PopUpController::OpenScalePopUp(PopUpCallback callback)
{
    auto* popUp = Get<ScalePopUpController>();
    popUp->PointAt(QStringLiteral("Scale Button"));
    PopUpWasEnabled(popUp, std::move(callback));
    popUp->OpenPopUp();
}

void PopUpController::Reinitialize()
{
    if (auto* boards = Instance()->Object()->FindBelow<BoardsPopUpController>(true))
        boards->Reinitialize();
}

void PopUpController::OpenAerialPopUp(const std::shared_ptr<AnimatedObjectView>& object, bool editPreviousFrame,
                                      PopUpCallback callback, bool letClicksThrough)
{
    AerialPopUp::Close(); // it may still ask about another object
    auto* popUp = Get<AerialPopUp>();
    PopUpWasEnabled(popUp, std::move(callback), letClicksThrough);
    popUp->OpenPopUp(object, editPreviousFrame);
}

PopUp* PopUpController::Top()
{
    return popUps && popUps->IsOpen() ? popUps->popUpStack.back().popUp.Get() : nullptr;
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

bool PopUpController::IsPopUpEnabled()
{
    return popUps && popUps->IsOpen() && !popUps->m_LetEventsGoThrough;
}

void PopUpController::OpenPlayerDetailsPopUp(const std::shared_ptr<PlayerView>& player, bool forceAppend)
{
    SelectableObjectBehaviour* pressed = ObjectGameObject::Of(player);
    if (!pressed)
        return;
    const SelectableObjectBehaviour* held = PlayerDetailsPopUp::HeldPlayer();
    if (forceAppend && (ToolbarController::HasToolbarOpened() || (held && held != pressed))) {
        ToolbarController::PressedOnObject(player, true, true);
        return;
    }
    ToolbarController::CloseToolbars();
    auto* popUp = Get<PlayerDetailsPopUp>();
    PopUpWasEnabled(popUp, {}, true);
    popUp->OpenPopUp(player);
}

bool PopUpController::WasJustEditingPlayer()
{
    return PlayerDetailsPopUp::WasJustEditingPlayer();
}
