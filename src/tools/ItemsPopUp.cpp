#include "tools/ItemsPopUp.h"

#include "board/BoardView.h"
#include "engine/Camera.h"
#include "engine/Input.h"
#include "engine/Interface.h"
#include "input/ObjectController.h"
#include "pictures/CustomItems.h"
#include "project/BoardManager.h"
#include "scene2d/FieldController.h"
#include "scene2d/items/ItemDrawings.h"
#include "ui/PopUpController.h"
#include "ui/UIUtils.h"

#include <algorithm>

namespace {

using OBJECT_TYPE = ObjectModel::OBJECT_TYPE;
using SPORTID = BoardManager::SPORTID;
using STATE = BoardManager::BOARDMANAGER_STATE;

struct Entry
{
    OBJECT_TYPE objectType;
    std::vector<SPORTID> removeSports = {}; ///< whose own ball is the same
};

/// In the rows of the palette: what most sessions need, goals, and the rest.
const std::vector<Entry>& Entries()
{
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
    for (const auto& [type, removeSports] : Entries())
        if (std::ranges::find(removeSports, BoardManager::m_CurrentSport) == removeSports.end())
            items.append(ObjectModel::NameOf(type));
    return items;
}

QImage ItemsPopUp::PictureOf(const QString& kind)
{
    const ItemView item(std::make_shared<ObjectModel>(ObjectModel::FromName(kind).value()), false);
    const Color color = item.m_ObjectModel->HasCustomColor() ? item.defaultColor() : Color::White();
    constexpr int PIXELS = 128; // enough for the largest screens
    return ItemDrawings::PictureOf(item.m_ObjectType(), color.ToQt(), PIXELS);
}

QColor ItemsPopUp::Ground()
{
    const auto colors = BoardManager::m_CurrentBoardView->m_FieldModel.GetPlayedColors(false);
    return colors ? colors->GetMainColor().ToQt() : QColor(Qt::transparent);
}

void ItemsPopUp::ItemPressed(const QString& kind, QPointF place)
{
    const STATE mode = BoardManager::m_BoardManagerState;
    const std::optional<OBJECT_TYPE> type = ObjectModel::FromName(kind);
    if (!type || type == OBJECT_TYPE::CUSTOM_ITEM || mode == STATE::DRAGGING || mode == STATE::INK ||
        mode == STATE::INK_ERASE)
        return;
    BoardManager::ChangeMode(STATE::MOVE_MODE);
    PopUpController::instantiatedItem = true;
    const auto item =
        BoardManager::m_CurrentBoardView->m_TrainningItems.AddNewItem(std::make_shared<ObjectModel>(*type));
    item->SetRotationFromCameraIndex();

    Input::ClaimPress();
    startPosition = place;
    const Camera* camera = UIUtils::uiCamera();
    const float depth = UIUtils::PLAYER_DRAGGING_ZINDEX - camera->Object()->Position().z;
    const Vector3 held = camera->ScreenToWorld({Interface::ToScreen(place), depth});
    ObjectController::MouseDown(item->m_AssociatedGameObject, held.x, held.y, held.z, true);
    BoardManager::MoveObject(held.x, held.y); // as large as it is to be above the interface
}

/// From then on the board alone drags the item.
void ItemsPopUp::ItemMoved(QPointF place)
{
    constexpr qreal TAP_REACH = 15.0; ///< along either axis
    if (!startPosition)
        return;
    const QPointF way = place - *startPosition;
    if (std::fabs(way.x()) < TAP_REACH && std::fabs(way.y()) < TAP_REACH)
        return;
    startPosition.reset();
    PopUpController::PointerOutOfPopUp();
}

void ItemsPopUp::ItemReleased(QPointF place)
{
    ItemMoved(place); // it may have come this far in one go
    if (!std::exchange(startPosition, std::nullopt) || !BoardManager::IsDragging())
        return;
    const Vector2 field = FieldController::FreePlace({1, 1}); // about an item's size
    BoardManager::DropPlayer(field.x, field.y, true);
}

void ItemsPopUp::ItemClicked(const QString& kind)
{
    if (ObjectModel::FromName(kind) != OBJECT_TYPE::CUSTOM_ITEM)
        return;
    PopUpController::PopUpWasDisabled();
    BoardManager::ChangeMode(STATE::MOVE_MODE);
    CustomItems::AddImageButtonClicked();
}
