#include "input/InputFixture.h"
#include "scene2d/cameras/BoardCameras.h"
#include "scene2d/ink/InkSelectableObject.h"
#include "tools/ColorPickerPopUp.h"
#include "ui/PopUpController.h"

namespace {

using OBJECT_TYPE = ObjectModel::OBJECT_TYPE;
using ALIGN = ItemToolbar::REF_ALIGN;

class ItemToolbars : public InputFixture
{
protected:
    std::vector<std::shared_ptr<ItemView>> Select(const std::vector<Vector2>& places)
    {
        ToolbarController::CloseToolbars();
        std::vector<std::shared_ptr<ItemView>> discs;
        for (const Vector2 place : places) {
            discs.push_back(AddItem(OBJECT_TYPE::DISC_RED));
            ObjectGameObject::Of(*discs.back())->SetPosition(place.x, place.y);
            ToolbarController::PressedOnObject(discs.back(), true, true);
        }
        return discs;
    }
    std::shared_ptr<TextView> AddText(const char* words, Vector2 place)
    {
        const auto text = board->m_TextObjects.AddNewText(std::make_shared<ObjectModel>(OBJECT_TYPE::TEXT));
        text->SetText(words);
        text->SetNormPosition(place, true);
        return text;
    }
    static Bounds BoxOf(const TextView& text) { return text.m_AssociatedGameObject->Find<Collider>()->WorldBounds(); }
    ItemToolbar* toolbar = ItemToolbar::Instance();
};

TEST_F(ItemToolbars, SidesAreThoseOfTheScreen)
{
    // Places as the screen has them: right, then down. They stay one behind the other along the other axis.
    struct
    {
        const char* what;
        std::function<void()> act;
        std::vector<float> across;
        std::vector<float> down;
    } const cases[] = {
        {"left", [] { ItemToolbar::AlignObjectsHorizontal(ALIGN::TOP_OR_LEFT); }, {0, 0, 0, 0}, {0, 2, 1, 3}},
        {"center", [] { ItemToolbar::AlignObjectsHorizontal(ALIGN::CENTER); }, {1.5f, 1.5f, 1.5f, 1.5f}, {0, 2, 1, 3}},
        {"right", [] { ItemToolbar::AlignObjectsHorizontal(ALIGN::BOTTOM_OR_RIGHT); }, {3, 3, 3, 3}, {0, 2, 1, 3}},
        {"top", [] { ItemToolbar::AlignObjectsVertical(ALIGN::TOP_OR_LEFT); }, {0, 0.5f, 3, 1}, {0, 0, 0, 0}},
        {"bottom", [] { ItemToolbar::AlignObjectsVertical(ALIGN::BOTTOM_OR_RIGHT); }, {0, 0.5f, 3, 1}, {3, 3, 3, 3}},
        {"evenly across", [] { ItemToolbar::AlignObjectsDistance(false); }, {0, 1, 3, 2}, {0, 2, 1, 3}},
        {"evenly down", [] { ItemToolbar::AlignObjectsDistance(true); }, {0, 0.5f, 3, 1}, {0, 2, 1, 3}},
    };
    const auto corner = [](Vector2 right, Vector2 down) { return (right + down) * -1.5f; };
    for (const int preset : {0, 1, 2, 3, 4, 5}) {
        BoardCameras::ChangeCamera(preset, false, false);
        const SceneObject* camera = Camera::Main()->Object();
        const Vector2 right = camera->Right().XY();
        const Vector2 down = -camera->Up().XY();
        for (const auto& [what, act, across, depth] : cases) {
            const std::vector<Vector2> before = {{0, 0}, {0.5f, 2}, {3, 1}, {1, 3}};
            std::vector<Vector2> places;
            for (const Vector2 place : before)
                places.push_back(corner(right, down) + right * place.x + down * place.y);
            const auto discs = Select(places);
            act();
            for (size_t i = 0; i < discs.size(); ++i) {
                const Vector2 place = discs[i]->Position().XY() - corner(right, down);
                EXPECT_NEAR(Vector2::Dot(place, right), across[i], 0.01) << preset << what << i;
                EXPECT_NEAR(Vector2::Dot(place, down), depth[i], 0.01) << preset << what << i;
            }
        }
    }
}

TEST_F(ItemToolbars, TextsLineUpByTheirBoxes)
{
    const auto one = AddText("Press", {0.3f, 0.3f}), other = AddText("All of us press", {0.5f, 0.6f});
    ToolbarController::OpenItemToolbar({ObjectGameObject::Of(*one), ObjectGameObject::Of(*other)}, true);
    const struct
    {
        const char* what;
        bool isVertical;
        ALIGN anchor;
        std::function<float(const Bounds&)> edge;
    } cases[] = {{"left", false, ALIGN::TOP_OR_LEFT, [](const Bounds& bounds) { return bounds.Min().x; }},
                 {"right", false, ALIGN::BOTTOM_OR_RIGHT, [](const Bounds& bounds) { return bounds.Max().x; }},
                 {"center", false, ALIGN::CENTER, [](const Bounds& bounds) { return bounds.center.x; }},
                 {"top", true, ALIGN::TOP_OR_LEFT, [](const Bounds& bounds) { return bounds.Max().y; }},
                 {"bottom", true, ALIGN::BOTTOM_OR_RIGHT, [](const Bounds& bounds) { return bounds.Min().y; }}};
    for (const auto& [what, isVertical, anchor, edge] : cases) {
        isVertical ? ItemToolbar::AlignObjectsVertical(anchor) : ItemToolbar::AlignObjectsHorizontal(anchor);
        EXPECT_NEAR(edge(BoxOf(*one)), edge(BoxOf(*other)), 1e-3f) << what;
    }
}

TEST_F(ItemToolbars, TextsSpreadEvenly)
{
    std::vector<std::shared_ptr<TextView>> texts;
    ItemToolbar::Selectables selected;
    for (const float x : {0.1f, 0.25f, 0.45f, 0.7f}) {
        texts.push_back(AddText("Hold the line", {x, x}));
        selected.push_back(ObjectGameObject::Of(*texts.back()));
    }
    ToolbarController::OpenItemToolbar(selected, true);
    const float first = BoxOf(*texts[0]).center.x, last = BoxOf(*texts[3]).center.x;
    ItemToolbar::AlignObjectsDistance(false);
    for (int i = 0; i < 4; ++i)
        EXPECT_NEAR(BoxOf(*texts[size_t(i)]).center.x, first + (last - first) * float(i) / 3, 1e-3f) << i;
}

TEST_F(ItemToolbars, PanelsCloseWithWhatTheyWorkOn)
{
    const std::pair<const char*, std::function<void()>> panels[] = {{"align", [this] { toolbar->OpenAlignPanel(); }},
                                                                    {"color", [this] { toolbar->ColorClicked(); }}};
    for (const auto& [what, open] : panels) {
        Select({{0, 0}, {1, 0}});
        open();
        PopUpController::PopUpWasEnabled(PopUpController::Get<PopUp>(), {}, true); // as "Air/Ground"
        ToolbarController::CloseToolbars();
        EXPECT_FALSE(PopUpController::Top()) << what;
    }
}

TEST_F(ItemToolbars, CopiesStandOnTheFieldEachInItsOwnPlace)
{
    for (const Vector2 corner : {Vector2{0.01f, 0.01f}, {0.99f, 0.01f}, {0.01f, 0.99f}, {0.99f, 0.99f}}) {
        const auto& items = board->m_TrainningItems.m_ObjectList;
        ToolbarController::CloseToolbars();
        ToolbarController::PressedOnObject(AddItem(OBJECT_TYPE::CONE, corner), true, true);
        const size_t first = items.size() - 1;
        for (int i = 0; i < 5; ++i)
            toolbar->CopyButtonClicked();
        ASSERT_EQ(items.size(), first + 6);
        EXPECT_EQ(Selected(), std::vector<std::shared_ptr<void>>{items.back()});
        for (size_t i = first; i < items.size(); ++i) {
            EXPECT_FALSE(ObjectGameObject::Of(*items[i])->WouldMoveRemoveObject({})) << i;
            for (size_t j = first; j < i; ++j)
                EXPECT_GT(Vector3::Distance(items[i]->Position(), items[j]->Position()), 0.4f) << i << j;
        }
    }
}

TEST_F(ItemToolbars, CopiesOfWhatIsLockedFindTheirPlace)
{
    const auto line = board->m_InkOverlay->CreateStrokeFromSpacePoints({{-1, 0}, {1, 0}});
    line->Show();
    SelectableObjectBehaviour* const things[] = {ObjectGameObject::Of(*AddItem(OBJECT_TYPE::CONE)),
                                                 line->inkSelectableObject()};
    for (SelectableObjectBehaviour* thing : things) {
        ToolbarController::CloseToolbars();
        ToolbarController::OpenItemToolbar({thing}, true, {thing});
        toolbar->LockToggledChanged(true);
        toolbar->CopyButtonClicked();
        EXPECT_TRUE(thing->GetCurrentLocked());
        ASSERT_EQ(ItemToolbar::GetSelectedTargets().size(), 1u);
        SelectableObjectBehaviour* copy = ItemToolbar::GetSelectedTargets().front()->selectableObject;
        ASSERT_NE(copy, thing);
        EXPECT_TRUE(copy->canMove() && !copy->GetCurrentLocked());
    }
}

TEST_F(ItemToolbars, OfferWhatAllThatIsSelectedCanDo)
{
    const auto can = [this](const char* what) { return toolbar->property(what).toBool(); };
    const auto discs = Select({{0, 0}, {1, 0}, {2, 1}});
    EXPECT_TRUE(can("canChangeColor") && can("canCopy") && can("canScale") && can("canAlignSpace"));
    ObjectGameObject::Of(*discs[0])->SetColor({0, 0, 1});
    ToolbarController::PressedOnObject(discs[2], true, true);
    EXPECT_TRUE(can("canAlign"));
    EXPECT_FALSE(can("canAlignSpace")) << "between two there is nothing to move";
    EXPECT_EQ(toolbar->property("commonColor").value<QColor>(), QColor(Qt::black)) << "they have none in common";
    discs[1]->m_IsLocked = true;
    const std::shared_ptr<ObjectView> player = board->m_TeamView1.m_PlayerViewList[0];
    player->SetNormPosition({0.6f, 0.5f}, true);
    ToolbarController::PressedOnObject(player, true, true);
    EXPECT_TRUE(can("canChangeColor") && can("canLock"));
    EXPECT_FALSE(can("canCopy") || can("canScale") || can("canAlign"));

    OpenProject::SetEdited(false);
    ToolbarController::Instance()->deleteButton->OnClick();
    EXPECT_TRUE(OpenProject::m_CurrentFileEdited);
    EXPECT_FALSE(player->m_InField);
    EXPECT_EQ(board->m_TrainningItems.m_ObjectList.size(), 2u) << "what is locked stays";
    EXPECT_FALSE(ToolbarController::HasToolbarOpened());
}

TEST_F(ItemToolbars, SayWhatIsSeenIn3D)
{
    EXPECT_FALSE((Select({{0, 0}}), toolbar->property("canShowIn3D").toBool())) << "a disc always is";
    ItemView::CustomProperties properties;
    properties.SetTexture(std::make_shared<Picture>(8, 8));
    const auto own = board->m_TrainningItems.AddNewItem(
        std::make_shared<ObjectModel>(ObjectModel::OBJECT_TYPE::CUSTOM_ITEM), properties);
    own->SetNormPosition({0.5f, 0.5f}, true);
    ToolbarController::PressedOnObject(own, false, true);
    EXPECT_TRUE(toolbar->property("canShowIn3D").toBool());
    EXPECT_TRUE(toolbar->showIn3DToggle->IsOn());
    OpenProject::SetEdited(false);
    toolbar->ShowIn3DToggled(false);
    EXPECT_FALSE(own->customProp->showIn3D);
    EXPECT_TRUE(OpenProject::m_CurrentFileEdited);
}

TEST_F(ItemToolbars, BibsCanGoAgain)
{
    std::vector<std::shared_ptr<PlayerView>> players;
    for (int i = 0; i < 2; ++i) {
        players.push_back(board->m_TeamView1.m_PlayerViewList[i]);
        players.back()->SetNormPosition({0.3f + 0.2f * float(i), 0.5f}, true);
        ToolbarController::PressedOnObject(players.back(), true, true);
    }
    toolbar->ColorClicked();
    auto* picker = PopUpController::Get<ColorPickerPopUp>();
    EXPECT_FALSE(players[0]->bib) << "opening is no choice";
    picker->PresetButtonClicked(11);
    EXPECT_TRUE(players[0]->bib && players[1]->bib);
    picker->NullColorSelected();
    EXPECT_FALSE(players[0]->bib || players[1]->bib);
}

} // namespace
