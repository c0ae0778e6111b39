#pragma once

#include "board/EditingMode.h"
#include "engine/Vectors.h"
#include "ui/popups/PopUp.h"

#include <functional>
#include <vector>

class DefaultDialogController;

/// The open pop-ups, each with what is to happen when it closes. While there is one the board moves objects
/// (MOVE_MODE); then it goes on as before, unless an object is being dragged. Dialogs go over the pop-ups that were
/// open before them, and take along those that opened later.
class PopUpStack : public QObject, public Component
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the root of the interface")
    Q_PROPERTY(bool isOpen READ IsOpen NOTIFY Changed)
    Q_PROPERTY(bool letEventsGoThrough MEMBER m_LetEventsGoThrough NOTIFY Changed)

public:
    using PopUpCallback = std::function<void()>; ///< turns off the button that opened the pop-up
    using STATE = EditingMode::BOARDMANAGER_STATE;

    static PopUpStack* Instance(); ///< made with the first call

    Q_INVOKABLE static void OnClickClosePopuUpEvent(); ///< a click beside the pop-up
    /// A press beside the pop-up went on to move: it closes, and the board has the press.
    Q_INVOKABLE static void DragBesidePopUp(QPointF from);

    inline static Event<Vector2> PressHandedOn; ///< to the board, at this place of the screen
    /// During a drag that began below it: the board goes on in this mode after that.
    inline static Event<STATE> ClosedDuringDrag;

    bool IsOpen() const { return !popUpStack.empty(); }
    bool LetsEventsGoThrough() const { return m_LetEventsGoThrough; }
    PopUp* Top() const; ///< none while no pop-up is open
    bool HasOneOfSelection() const;

    // For PopUpController only.
    void Push(PopUp* popUp, PopUpCallback callback, bool letsPopupThrough);
    void Pop();

Q_SIGNALS:
    void opened(PopUp* popUp, const QString& name); ///< its look is loaded now, if it was not before
    void Changed();

private:
    struct StackStruct
    {
        Handle<PopUp> popUp;
        PopUpCallback callback;
        STATE previousState;
        bool letsPopupThrough; ///< the board can be used meanwhile
    };
    std::vector<StackStruct> popUpStack;
    bool m_LetEventsGoThrough = false;
};

/// Opens and closes every pop-up, and knows none of them: a new one needs its class, its look (a QML file of the
/// class's name with `required property <Class> popUp`) and, at the end of its own header, its named opening, which
/// calls PopUpWasEnabled() and then hands over the pop-up's own arguments:
///
///     namespace PopUpController {
///     void OpenItemsPopUp(PopUpCallback callback);
///     } // namespace PopUpController
namespace PopUpController {

using PopUpCallback = PopUpStack::PopUpCallback;

/// The one pop-up of its kind, open or not.
template <class T>
T* Get()
{
    return Overlay::OneBelow<T>(PopUpStack::Instance()->Object());
}

/// Opens a pop-up, also one that is open already: each opening needs a closing of its own.
void PopUpWasEnabled(PopUp* popUp, PopUpCallback callback, bool letsPopupThrough = false);
/// Closes the pop-up on top, whatever asks for it.
void PopUpWasDisabled();
inline void ClosePopUp()
{
    PopUpWasDisabled();
}
/// The pointer left a pop-up: if it takes an object along, the pop-up closes.
void PointerOutOfPopUp();
PopUp* Top();        ///< none while no pop-up is open
bool IsOverDialog(); ///< the one on top was opened from the dialog on top
void CloseAllOver(const DefaultDialogController& dialog);
/// What edits the selection, and what opened over that.
void CloseThoseOfSelection();
bool IsPopUpEnabled(); ///< one that keeps the board from being used

/// A new item was just put on the board: the next closing leaves the editing mode alone.
inline bool instantiatedItem = false;

} // namespace PopUpController
