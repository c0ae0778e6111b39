#include "input/InputFixture.h"
#include "scene2d/ink/InkSelectableObject.h"

namespace {

using OBJECT_TYPE = ObjectModel::OBJECT_TYPE;
using Objects = std::vector<std::shared_ptr<void>>;

class Selecting : public InputFixture
{
};

TEST_F(Selecting, PressesReplaceJoinAndLeaveTheSelection)
{
    const auto cone = AddItem(OBJECT_TYPE::CONE, {0.2f, 0.5f});
    const auto disc = AddItem(OBJECT_TYPE::DISC_RED, {0.4f, 0.5f});
    const auto text = board->m_TextObjects.AddNewText(std::make_shared<ObjectModel>(OBJECT_TYPE::TEXT));
    const std::shared_ptr<ObjectView> player = board->m_TeamView1.m_PlayerViewList[0];
    player->SetNormPosition({0.6f, 0.5f}, true);

    struct
    {
        std::shared_ptr<ObjectView> pressed;
        bool append;
        bool open;
        Objects selected;
    } presses[] = {
        {cone, false, false, {}},
        {cone, false, true, {cone}},
        {disc, false, false, {disc}},
        {text, false, false, {disc, text}}, // an open selection takes texts in
        {player, true, false, {disc, text, player}},
        {text, true, false, {disc, player}},
        {disc, true, false, {}}, // a single player shows his details
        {cone, true, false, {cone, player}},
        {player, true, false, {cone}},
        {cone, true, false, {}},
    };
    for (size_t i = 0; i < std::size(presses); ++i) {
        ToolbarController::PressedOnObject(presses[i].pressed, presses[i].append, presses[i].open);
        EXPECT_EQ(Selected(), presses[i].selected) << i;
        EXPECT_EQ(ToolbarController::HasToolbarOpened(), !presses[i].selected.empty()) << i;
    }
}

TEST_F(Selecting, AnArrowIsSelectedWithItsHead)
{
    InkCollector::ChangeMode({.CollectorMode = InkCollector::CollectorModeEnum::Line, .Decorations = {.Arrow = true}});
    EditingMode::ChangeMode(MODE::INK);
    Drag({{300, 400}, {400, 400}});
    EditingMode::ChangeMode(MODE::MOVE_MODE);
    const auto cone = AddItem(OBJECT_TYPE::CONE);
    ToolbarController::PressedOnObject(cone, false, true);

    SceneObject* head = board->m_InkOverlay->StrokeGameObjects().back()->m_InkGameObject();
    ToolbarController::PressedOnInk(head, true, false);
    EXPECT_EQ(Selected().size(), 3u);
    EXPECT_EQ(ItemToolbar::GetCurrentSelectionGroups().size(), 2u);
    ToolbarController::PressedOnInk(head, true, false);
    EXPECT_EQ(Selected(), Objects{cone});

    ObjectGameObject::Of(*cone)->Delete();
    EXPECT_FALSE(ToolbarController::HasToolbarOpened());
    ToolbarController::PressedOnInk(head, true, false);
    EXPECT_EQ(Selected().size(), 2u);
    ItemToolbar::GetSelectedTargets().front()->selectableObject->Delete();
    EXPECT_FALSE(ToolbarController::HasToolbarOpened());
}

} // namespace
