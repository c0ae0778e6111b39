/*
 * Builds the palette from a fixed list, filtered by the current sport, and turns a press on an
 * entry into an item on the board. ItemPressed adds the item and begins its drag, ItemMoved hands
 * the pointer over to the board once it has left the reach of a tap, and ItemReleased drops the
 * item of a tap at a free place. The three share startPosition, which is set only while a press
 * may still turn out to be a tap. CUSTOM_ITEM takes another way: ItemPressed passes it over, and
 * ItemClicked leads on to the choice of a picture.
 */
#include "tools/ItemsPopUp.h"

#include "board/BoardView.h"
#include "board/EditingMode.h"
#include "board/OpenProject.h"
#include "engine/Camera.h"
#include "engine/Input.h"
#include "engine/Interface.h"
#include "input/Drag.h"
#include "pictures/CustomItems.h"
#include "scene2d/items/ItemDrawings.h"
#include "shell/Sports.h"
#include "ui/PopUpController.h"
#include "ui/UIUtils.h"

#include <algorithm>

namespace {

using OBJECT_TYPE = ObjectModel::OBJECT_TYPE;
using SPORTID = Sports::SPORTID;
using STATE = EditingMode::BOARDMANAGER_STATE;

struct Entry
{
    OBJECT_TYPE objectType;
    std::vector<SPORTID> removeSports = {}; ///< whose own ball is the same
};

/// In the rows of the palette: what most sessions need, goals, and the rest.
const std::vector<Entry>& Entries()
{
    // Built with the first call and shared from then on. Items() keeps this order, so moving a
    // line here moves the entry in the palette.
    static const std::vector<Entry> entries{
        {OBJECT_TYPE::BALL},
        {OBJECT_TYPE::CONE},
        {OBJECT_TYPE::DISC_RED},
        {OBJECT_TYPE::DISC_YELLOW},
        {OBJECT_TYPE::DISC_BLUE},
        {OBJECT_TYPE::HURDLE},
        {OBJECT_TYPE::STICK},
        {OBJECT_TYPE::STICK_FLAG},
        {OBJECT_TYPE::HPOLE},
        {OBJECT_TYPE::QUAD},
        {OBJECT_TYPE::RING_RED},
        {OBJECT_TYPE::RING_YELLOW},
        {OBJECT_TYPE::RING_BLUE},
        {OBJECT_TYPE::LADDER_H},
        {OBJECT_TYPE::LADDER_V},
        {OBJECT_TYPE::COACH_BLACK},
        {OBJECT_TYPE::COACH_BROWN},
        {OBJECT_TYPE::COACH_YELLOW},

        {OBJECT_TYPE::GOAL_FRONT},
        {OBJECT_TYPE::GOAL_BACK},
        {OBJECT_TYPE::GOAL_LEFT},
        {OBJECT_TYPE::GOAL_RIGHT},
        {OBJECT_TYPE::GOAL_45},
        {OBJECT_TYPE::GOAL_135},
        {OBJECT_TYPE::GOAL_225},
        {OBJECT_TYPE::GOAL_315},
        {OBJECT_TYPE::MINIGOAL_FRONT},
        {OBJECT_TYPE::MINIGOAL_BACK},
        {OBJECT_TYPE::MINIGOAL_LEFT},
        {OBJECT_TYPE::MINIGOAL_RIGHT},
        {OBJECT_TYPE::MINIGOAL_SMALL},
        {OBJECT_TYPE::MINIGOAL_LARGE},
        {OBJECT_TYPE::REBOUNDER},
        {OBJECT_TYPE::TRAMPOLINE},
        {OBJECT_TYPE::BOSU},
        {OBJECT_TYPE::WEIGHT},

        {OBJECT_TYPE::REACTION_BALL},
        {OBJECT_TYPE::SMALL_BALL},
        {OBJECT_TYPE::LARGE_BALL},
        {OBJECT_TYPE::GENERIC_BALL},
        {OBJECT_TYPE::RUGBY_BALL, {SPORTID::RUGBY}},
        {OBJECT_TYPE::VOLLEY_BALL, {SPORTID::VOLLEY}},
        {OBJECT_TYPE::TENNIS_BALL},
        {OBJECT_TYPE::GAA_BALL},
        {OBJECT_TYPE::GAA_HURLING_BALL},
        {OBJECT_TYPE::GYM_MAT},
        {OBJECT_TYPE::VAULT_BOX},
        {OBJECT_TYPE::VAULT_BOX_90},
        {OBJECT_TYPE::STEP},
        {OBJECT_TYPE::STEP_90},
        {OBJECT_TYPE::GYMNASTIC_BENCH},
        {OBJECT_TYPE::GYMNASTIC_BENCH_90},
        {OBJECT_TYPE::CUSTOM_ITEM},
    };
    return entries;
}

} // namespace

QStringList ItemsPopUp::Items()
{
    QStringList items;
    // An entry without removeSports is kept for each sport, since the search in an empty list ends
    // at end(). With RUGBY as the current sport RUGBY_BALL drops out, while VOLLEY_BALL stays.
    for (const auto& [type, removeSports] : Entries())
        if (std::ranges::find(removeSports, Sports::m_CurrentSport) == removeSports.end())
            items.append(ObjectModel::NameOf(type));
    return items;
}

QImage ItemsPopUp::PictureOf(const QString& kind)
{
    // value() throws for a name that FromName doesn't know, so `kind` has to be one of the names
    // from Items().
    const ItemView item(std::make_shared<ObjectModel>(ObjectModel::FromName(kind).value()), false);
    const Color color = item.m_ObjectModel->HasCustomColor() ? item.defaultColor() : Color::White();
    constexpr int PIXELS = 128; // enough for the largest screens
    return ItemDrawings::PictureOf(item.m_ObjectType(), color.ToQt(), PIXELS);
}

QColor ItemsPopUp::Ground()
{
    return OpenProject::m_CurrentBoardView->m_FieldModel.Ground();
}

void ItemsPopUp::ItemPressed(const QString& kind, QPointF place)
{
    const STATE mode = EditingMode::m_BoardManagerState;
    const std::optional<OBJECT_TYPE> type = ObjectModel::FromName(kind);
    // A press that is turned away here leaves startPosition as it was. If that is empty, the moves
    // and the release that follow do nothing.
    if (!type || type == OBJECT_TYPE::CUSTOM_ITEM || mode == STATE::DRAGGING || mode == STATE::INK ||
        mode == STATE::INK_ERASE)
        return;
    EditingMode::ChangeMode(STATE::MOVE_MODE);
    PopUpController::instantiatedItem = true;
    const auto item =
        OpenProject::m_CurrentBoardView->m_TrainningItems.AddNewItem(std::make_shared<ObjectModel>(*type));
    item->SetRotationFromCameraIndex();

    // startPosition keeps interface units, because ItemMoved compares it with places in the same
    // units. Only the drag gets the place converted to the screen.
    Input::ClaimPress();
    startPosition = place;
    Drag::BeginOnInterface(item->m_AssociatedGameObject, Interface::ToScreen(place));
}

/// From then on the board alone drags the item.
void ItemsPopUp::ItemMoved(QPointF place)
{
    // Each axis is measured by itself. From (100, 100) to (114, 114) is still a tap, though the
    // way is almost 20 long; (115, 100) ends it, as 15 is no longer below the reach.
    constexpr qreal TAP_REACH = 15.0; ///< along either axis
    if (!startPosition)
        return;
    const QPointF way = place - *startPosition;
    if (std::fabs(way.x()) < TAP_REACH && std::fabs(way.y()) < TAP_REACH)
        return;
    // Emptied before the hand-over, so that later moves return at once and the release doesn't
    // take the drag for a tap.
    startPosition.reset();
    PopUpController::PointerOutOfPopUp();
}

void ItemsPopUp::ItemReleased(QPointF place)
{
    ItemMoved(place); // it may have come this far in one go
    // Still set after ItemMoved means that the pointer never left the reach: a tap. The exchange
    // reads and clears it in one step, so the next press starts afresh whichever way this one
    // ends.
    if (!std::exchange(startPosition, std::nullopt) || !EditingMode::IsDragging())
        return;
    const Vector2 field = Drag::FreePlace({1, 1}); // about an item's size
    Drag::DropPlayer(field.x, field.y, true);
}

void ItemsPopUp::ItemClicked(const QString& kind)
{
    // An unknown name gives an empty optional, which differs from CUSTOM_ITEM and returns here as
    // well.
    if (ObjectModel::FromName(kind) != OBJECT_TYPE::CUSTOM_ITEM)
        return;
    PopUpController::PopUpWasDisabled();
    EditingMode::ChangeMode(STATE::MOVE_MODE);
    CustomItems::AddImageButtonClicked();
}

void PopUpController::OpenItemsPopUp(PopUpCallback callback)
{
    auto* popUp = Get<ItemsPopUp>();
    popUp->PointAt(QStringLiteral("Items Toggle"));
    // The callback is moved on here, so nothing after this line may use it.
    PopUpWasEnabled(popUp, std::move(callback));
}
