#pragma once

#include "animation2d/SpeedPopUpController.h"
#include "board/EditingMode.h"
#include "tools/ColorPickerPopUp.h"

#include <functional>
#include <vector>

class AnimatedObjectView;
class DefaultDialogController;
class PlayerView;

/// Opens and closes the pop-ups. Open ones form a stack, each with what is to happen when it closes. While there is one
/// the board moves objects (MOVE_MODE); then it goes on as before, unless an object is being dragged. Dialogs go over
/// the pop-ups that were open before them, and take along those that opened later.
///
/// A new pop-up needs its class, its look (a QML file of the class's name with `required property <Class> popUp`) and,
/// here, a named open that calls PopUpWasEnabled() and then hands over the pop-up's own arguments.
class PopUpController : public QObject, public Component
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the root of the interface")
    Q_PROPERTY(bool isOpen READ IsOpen NOTIFY Changed)
    Q_PROPERTY(bool letEventsGoThrough MEMBER m_LetEventsGoThrough NOTIFY Changed)

public:
    using PopUpCallback = std::function<void()>; ///< turns off the button that opened the pop-up

    static PopUpController* Instance(); ///< made with the first call

    /// The one pop-up of its kind, open or not.
    template <class T>
    static T* Get()
    {
        return Overlay::OneBelow<T>(Instance()->Object());
    }

    /// Opens a pop-up, also one that is open already: each opening needs a closing of its own.
    static void PopUpWasEnabled(PopUp* popUp, PopUpCallback callback, bool letsPopupThrough = false);
    /// Closes the pop-up on top, whatever asks for it.
    static void PopUpWasDisabled();
    static void ClosePopUp() { PopUpWasDisabled(); }
    Q_INVOKABLE static void OnClickClosePopuUpEvent(); ///< a click beside the pop-up
    /// A press beside the pop-up went on to move: it closes, and the board has the press.
    Q_INVOKABLE static void DragBesidePopUp(QPointF from);
    /// The pointer left a pop-up: if it takes an object along, the pop-up closes.
    Q_INVOKABLE static void PointerOutOfPopUp();
    static PopUp* Top();        ///< none while no pop-up is open
    static bool IsOverDialog(); ///< the one on top was opened from the dialog on top
    static void CloseAllOver(const DefaultDialogController& dialog);
    static bool IsPopUpEnabled(); ///< one that keeps the board from being used

    // ---- The pop-ups. The callback turns off the button that opened it.
    static void OpenItemsPopUp(PopUpCallback callback);
    static void OpenQuickFormationPopUp(bool isHomeTeam, PopUpCallback callback);
    /// Points at an element of the interface; each colour that is chosen there is told at once.
    static void OpenColorPickerPopUp(PopUpCallback callback, ColorPickerPopUp::ColorSelectCallback colorCallback,
                                     Color initialColor, const QString& opener);
    /// The same for one of a team's three colours, counted from 0. The token is shown with what is chosen.
    static void OpenTeamColorPickerPopUp(PopUpCallback callback, ColorPickerPopUp::ColorSelectCallback colorCallback,
                                         const TokenPreview& token, int teamColorIndex, const QString& opener);
    /// The same for the bibs of players, who may have none.
    static void OpenBibColorPickerPopUp(PopUpCallback callback,
                                        ColorPickerPopUp::NullColorSelectedCallback colorCallback,
                                        std::optional<Color> initialColor, const TokenPreview& token,
                                        const QString& opener);
    static void OpenAlignPanel(PopUpCallback callback);
    static void OpenSpeedPopUp(PopUpCallback callback, SpeedPopUpController::CallbackSpeedChanged callbackSpeedChanged);
    static void OpenBoardsPopUp(PopUpCallback callback);
    static void OpenCameraPopUp(PopUpCallback callback); ///< in the 3D view, as the next one
    static void OpenScalePopUp(PopUpCallback callback);
    /// Asks how the object moves from the key frame on show to the next, or how it came there.
    static void OpenAerialPopUp(const std::shared_ptr<AnimatedObjectView>& object, bool editPreviousFrame,
                                PopUpCallback callback, bool letClicksThrough);

    /// The player joins what is selected or was on show right before, if he may and there is such a thing. Otherwise
    /// his details open, and nothing else is selected.
    static void OpenPlayerDetailsPopUp(const std::shared_ptr<PlayerView>& player, bool forceAppend = false);
    /// That player is still held.
    static bool WasJustEditingPlayer();

    static void Reinitialize(); ///< the boards may be others now

    /// A new item was just put on the board: the next closing leaves the editing mode alone.
    inline static bool instantiatedItem = false;

    bool IsOpen() const { return !popUpStack.empty(); }

Q_SIGNALS:
    void opened(PopUp* popUp, const QString& name); ///< its look is loaded now, if it was not before
    void Changed();

private:
    struct StackStruct
    {
        Handle<PopUp> popUp;
        PopUpCallback callback;
        EditingMode::BOARDMANAGER_STATE previousState;
        bool letsPopupThrough; ///< the board can be used meanwhile
    };
    std::vector<StackStruct> popUpStack;
    bool m_LetEventsGoThrough = false;
};
