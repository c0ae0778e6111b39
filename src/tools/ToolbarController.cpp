#include "tools/ToolbarController.h"

#include "animation2d/AerialPopUp.h"
#include "board/BoardView.h"
#include "board/CurrentAnimation.h"
#include "board/OpenProject.h"
#include "engine/Camera.h"
#include "engine/Collider.h"
#include "engine/Interface.h"
#include "playerdetails/PlayerDetailsPopUp.h"
#include "scene2d/ObjectGameObject.h"
#include "scene2d/ink/InkOverlay.h"
#include "scene2d/ink/InkSelectableObject.h"
#include "tools/ItemToolbar.h"
#include "tools/TextToolbarController.h"
#include "tools/ThemeToolbar.h"
#include "ui/PopUpController.h"
#include "ui/UIRoot.h"

ToolbarController* ToolbarController::Instance()
{
    return UIRoot::Part<ToolbarController>("Toolbars");
}

void ToolbarController::OnCreated()
{
    deleteButton->OnClick = DeleteButtonClicked;
    Keep(EditingMode::OnBoardManagerModeChanged.Subscribe([](const auto&) { FollowSelection(); })); // a drag has ended
}

void ToolbarController::SetShown(Overlay* toolbar, bool shown)
{
    if (toolbar->IsShown() == shown)
        return;
    if (!shown)
        PopUpController::CloseThoseOfSelection();
    toolbar->Object()->SetActive(shown);
    if (shown)
        Q_EMIT Instance()->opened(toolbar, toolbar->Object()->Name);
    Q_EMIT toolbar->ShownChanged();
}

std::vector<SceneObject*> ToolbarController::SelectedObjects()
{
    std::vector<SceneObject*> selected;
    if (IsToolbarOpen(ToolbarTypes::item))
        for (const auto& target : ItemToolbar::GetSelectedTargets())
            selected.push_back(target->selectableObject ? target->selectableObject->Object() : nullptr);
    else if (const std::shared_ptr<TextView>& text = TextToolbarController::GetEditingObject())
        selected.push_back(text->m_AssociatedGameObject);
    std::erase(selected, nullptr);
    return selected;
}

void ToolbarController::FollowSelection()
{
    qreal end = 0;
    for (const SceneObject* object : SelectedObjects()) {
        const auto* collider = object->FindBelow<Collider>(true);
        if (!collider || !Camera::Main())
            continue;
        const Bounds bounds = collider->WorldBounds();
        for (const float x : {bounds.Min().x, bounds.Max().x})
            for (const float y : {bounds.Min().y, bounds.Max().y})
                end = std::max(end, Interface::WorldToUnits({x, y, bounds.center.z}, Camera::Main()).y());
    }
    Instance()->m_SelectionEnd = end;
    Q_EMIT Instance()->Changed();
}

void ToolbarController::DeleteButtonClicked()
{
    if (IsToolbarOpen(ToolbarTypes::item))
        ItemToolbar::DeleteButtonClicked();
    else if (IsToolbarOpen(ToolbarTypes::text))
        TextToolbarController::DeleteButtonClicked();
}

// ---- Presses

bool ToolbarController::IsMultipleItemSelecting()
{
    return IsToolbarOpen(ToolbarTypes::item) && ItemToolbar::IsMultipleSelecting();
}

bool ToolbarController::IsEditingThisObject(const std::shared_ptr<void>& object)
{
    if (IsToolbarOpen(ToolbarTypes::text))
        return object && object == TextToolbarController::GetEditingObject();
    return object && IsToolbarOpen(ToolbarTypes::item) && ItemToolbar::IsEditingObject(object);
}

SelectableObjectBehaviour* ToolbarController::GetCurrentEditingTextAsSelectableObject()
{
    const std::shared_ptr<TextView>& text = TextToolbarController::GetEditingObject();
    return IsToolbarOpen(ToolbarTypes::text) && text && !text->properties.text.isEmpty() ? ObjectGameObject::Of(*text)
                                                                                         : nullptr;
}

bool ToolbarController::PressedOnObject(const std::shared_ptr<ObjectView>& objectView, bool forceAppend,
                                        bool forceOpenToolbar)
{
    SelectableObjectBehaviour* selectable = objectView ? ObjectGameObject::Of(*objectView) : nullptr;
    if (!selectable)
        return false;
    const auto text = std::dynamic_pointer_cast<TextView>(objectView);
    SelectableObjectBehaviour* held = forceAppend && !HasToolbarOpened() ? PlayerDetailsPopUp::HeldPlayer() : nullptr;
    if (held && held != selectable) {
        OpenItemToolbar({selectable, held}, true);
    } else if (HasToolbarOpened() || std::dynamic_pointer_cast<PlayerView>(objectView)) {
        if (text && !forceAppend) {
            OpenTextToolbar(text, false, selectable);
            return false;
        }
        SelectableObjectBehaviour* edited = GetCurrentEditingTextAsSelectableObject();
        if (edited == selectable)
            OpenTextToolbar(text, true); // pressed twice
        else if (edited)
            OpenItemToolbar({selectable, edited}, forceAppend);
        else
            OpenItemToolbar({selectable}, forceAppend);
    } else if (!forceAppend && !forceOpenToolbar) {
        CloseToolbars();
    } else if (text) {
        OpenTextToolbar(text, true, selectable);
    } else {
        OpenItemToolbar({selectable}, true);
        const auto item = std::dynamic_pointer_cast<ItemView>(objectView);
        if (item && item->MayBeAerial(CurrentAnimation::GetCurrentAnimatedBoardFrame() - 1))
            PopUpController::OpenAerialPopUp(item, true, {}, true);
    }
    return forceAppend;
}

bool ToolbarController::PressedOnInk(SceneObject* ink, bool forceAppend, bool forceOpenToolbar)
{
    const auto* pressed = ink ? ink->FindBelow<InkSelectableObject>(true) : nullptr;
    if (!pressed)
        return false;
    Selectables linked;
    const BoardView& board = *OpenProject::m_CurrentBoardView;
    for (const auto& stroke : StrokeLinks::GetAllAssociatedStrokes(*board.m_Ink, board.m_DashStrokesHastable,
                                                                   pressed->GetStrokeGameObject()->m_AssociatedStroke))
        if (const auto object = board.m_InkOverlay->GetAssociatedStrokeGameObject(stroke))
            if (InkSelectableObject* selectable = object->inkSelectableObject())
                linked.push_back(selectable);
    if (linked.empty())
        return false;
    if (!HasToolbarOpened() && !forceAppend && !forceOpenToolbar) {
        CloseToolbars();
        return false;
    }
    const Selectables grouped = linked;
    if (SelectableObjectBehaviour* edited = GetCurrentEditingTextAsSelectableObject())
        linked.push_back(edited);
    else if (SelectableObjectBehaviour* player = forceAppend ? PlayerDetailsPopUp::HeldPlayer() : nullptr)
        linked.push_back(player);
    OpenItemToolbar(linked, forceAppend, grouped);
    return forceAppend;
}

void ToolbarController::OpenItemToolbar(const Selectables& selectableObjects, bool append, const Selectables& grouped)
{
    if (!IsToolbarOpen(ToolbarTypes::item)) {
        CloseOpenToolbar();
        ItemToolbar::SetMultipleSelecting(false);
    }
    openToolbar = ToolbarTypes::item;
    Show<ItemToolbar>(true);
    ItemToolbar::OpenToolbar(selectableObjects, append, false, grouped);
    FollowSelection();
}

void ToolbarController::OpenTextToolbar(const std::shared_ptr<TextView>& text, bool openEditing,
                                        SelectableObjectBehaviour* selectableObject)
{
    if (IsToolbarOpen(ToolbarTypes::item) && selectableObject)
        return OpenItemToolbar({selectableObject}, true);
    if (!IsToolbarOpen(ToolbarTypes::text))
        CloseOpenToolbar();
    openToolbar = ToolbarTypes::text;
    Show<TextToolbarController>(true);
    TextToolbarController::OpenToolbar(text, openEditing);
    FollowSelection();
}

void ToolbarController::AppendToItemToolbar(const std::shared_ptr<ObjectView>& objectView)
{
    if (SelectableObjectBehaviour* selectable = ObjectGameObject::Of(*objectView))
        ItemToolbar::OpenToolbar({selectable}, true, true, {});
}

void ToolbarController::RemovedObject(const std::shared_ptr<void>& object)
{
    if (IsEditingThisObject(object))
        CloseToolbars();
}

void ToolbarController::OpenThemeToolbar()
{
    CloseToolbars();
    openToolbar = ToolbarTypes::theme;
    Show<ThemeToolbar>(true);
    ThemeToolbar::Instance()->OpenToolbar();
    FollowSelection();
}

void ToolbarController::CloseThemeToolbar()
{
    openToolbar = ToolbarTypes::none;
    Show<ThemeToolbar>(false);
    ThemeToolbar::Instance()->CloseToolbar();
}

void ToolbarController::CloseOpenToolbar()
{
    if (IsToolbarOpen(ToolbarTypes::theme))
        CloseThemeToolbar();
    CloseToolbars();
}

void ToolbarController::CloseToolbars()
{
    PlayerDetailsPopUp::Close();
    if (IsToolbarOpen(ToolbarTypes::item))
        CloseItemToolbar();
    else if (IsToolbarOpen(ToolbarTypes::text))
        CloseTextToolbar();
}

void ToolbarController::CloseItemToolbar()
{
    openToolbar = ToolbarTypes::none;
    Show<ItemToolbar>(false);
    ItemToolbar::CloseToolbar();
}

void ToolbarController::CloseTextToolbar()
{
    openToolbar = ToolbarTypes::none;
    Show<TextToolbarController>(false);
    TextToolbarController::CloseToolbar();
}
