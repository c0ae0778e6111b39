#include "input/InputFixture.h"
#include "mainscreen/EditTabController.h"
#include "tools/ItemsPopUp.h"
#include "tools/TextKeyboardController.h"
#include "tools/TextToolbarController.h"
#include "ui/PopUpController.h"
#include "ui/dialogs/ConfirmationDialog.h"

namespace {

using Objects = std::vector<std::shared_ptr<void>>;
using Toolbar = ToolbarController::ToolbarTypes;

class Typing : public InputFixture
{
protected:
    static constexpr Vector2 PLACE{400, 400};
    static constexpr Vector2 ELSEWHERE{700, 500};

    /// A tap on the field with the text tool.
    std::shared_ptr<TextView> Begin()
    {
        EditingMode::ChangeMode(MODE::TEXT_MODE);
        Tap(PLACE);
        return Texts().empty() ? nullptr : Texts().back();
    }
    static void Type(const QString& text) { TextKeyboardController::Instance()->TextTyped(text); }
    const std::vector<std::shared_ptr<TextView>>& Texts() const { return board->m_TextObjects.textList; }
};

TEST_F(Typing, WritesOnTheBoardUntilThatIsPressed)
{
    const auto text = Begin();
    ASSERT_TRUE(text);
    EXPECT_TRUE(TextToolbarController::IsKeyboardOpen());
    OpenProject::SetEdited(false);
    Type("press");
    Type("Press");
    EXPECT_EQ(text->properties.text, "Press");
    EXPECT_TRUE(OpenProject::m_CurrentFileEdited);
    Tap(ELSEWHERE);
    EXPECT_FALSE(TextToolbarController::IsKeyboardOpen());
    EXPECT_EQ(Texts().size(), 1u);
    EXPECT_EQ(TextToolbarController::GetEditingObject(), text) << "its looks can be changed now";
    Tap(ELSEWHERE);
    EXPECT_FALSE(ToolbarController::HasToolbarOpened());

    ToolbarController::PressedOnObject(text, true, true); // twice
    EXPECT_TRUE(TextToolbarController::IsKeyboardOpen());
    const auto cone = AddItem(ObjectModel::OBJECT_TYPE::CONE);
    ToolbarController::PressedOnObject(cone, false, false);
    EXPECT_FALSE(TextToolbarController::IsKeyboardOpen());
    EXPECT_EQ(Selected(), (Objects{cone, text}));
}

TEST_F(Typing, LeavesNoEmptyTextBehind)
{
    const struct
    {
        const char* what;
        std::function<void()> leave;
        Toolbar toolbar;
    } ways[] = {
        {"the board is pressed", [] { Tap(ELSEWHERE); }, Toolbar::none},
        {"the person has finished", TextKeyboardController::Done, Toolbar::none},
        {"a dialog opens",
         [] {
             DialogController::OpenConfirmationDialog(ConfirmationDialog::ok, "Saved");
             DialogController::CloseConfirmationDialog();
         },
         Toolbar::none},
        {"a pop-up opens",
         [] {
             PopUpController::OpenItemsPopUp({});
             PopUpController::ClosePopUp();
         },
         Toolbar::none},
        {"another tool begins", ToolbarController::CloseToolbars, Toolbar::none},
        {"the text tool begins again", [] { ToolbarController::OpenTextToolbar(nullptr, true); }, Toolbar::text},
        {"the text is removed", [this] { board->m_TextObjects.RemoveText(std::shared_ptr(Texts().back())); },
         Toolbar::text},
    };
    for (const auto& [what, leave, toolbar] : ways) {
        Begin();
        leave();
        EXPECT_TRUE(Texts().empty()) << what;
        EXPECT_FALSE(TextToolbarController::IsKeyboardOpen()) << what;
        EXPECT_EQ(ToolbarController::GetOpenToolbarType(), toolbar) << what;
    }
}

TEST_F(Typing, WhatTheToolbarDoesIsAnEditAndTheTypingGoesOn)
{
    const auto text = Begin();
    Type("press");
    auto* toolbar = TextToolbarController::Instance();
    DualButton* const buttons[] = {toolbar->sizeUpButton,     toolbar->sizeDownButton,  toolbar->rotateButton,
                                   toolbar->backgroundToggle, toolbar->showsIn3DToggle, toolbar->lockToggle};
    for (DualButton* button : buttons) {
        OpenProject::SetEdited(false);
        button->OnPointerDown();
        button->OnPointerUp();
        button->OnPointerClick();
        EXPECT_TRUE(OpenProject::m_CurrentFileEdited);
        EXPECT_TRUE(TextToolbarController::IsKeyboardOpen());
    }
    EXPECT_TRUE(toolbar->backgroundColorButton->isDisabled()) << "there is no background";
    EXPECT_EQ(text->properties.angle2d, 1);
    EXPECT_FALSE(text->properties.showsIn3D);
    TextToolbarController::DeleteButtonClicked();
    EXPECT_EQ(Texts().size(), 1u) << "it is locked";
    while (!toolbar->sizeDownButton->isDisabled())
        toolbar->SizeDownButtonClicked();
    EXPECT_EQ(text->properties.fontSize, TextView::MIN_FONT_SIZE);
    toolbar->LockToggledChanged(false);
    TextToolbarController::DeleteButtonClicked();
    EXPECT_TRUE(Texts().empty());
    EXPECT_FALSE(ToolbarController::HasToolbarOpened());
}

TEST_F(Typing, GoesOnAfterWhatOpensOverIt)
{
    const auto text = Begin();
    Type("press");
    const struct
    {
        const char* what;
        std::function<void()> open;
        std::function<void()> close;
    } overlays[] = {
        {"a dialog", [] { DialogController::Say("Saved"); }, DialogController::CancelButtonClicked},
        {"a pop-up", [] { PopUpController::OpenItemsPopUp({}); }, PopUpController::ClosePopUp},
        {"the font's color", [] { TextToolbarController::Instance()->FontColorButtonClicked(); },
         PopUpController::ClosePopUp},
    };
    for (const auto& [what, open, close] : overlays) {
        TextKeyboardController::Instance()->setProperty("cursor", 2);
        open();
        Frames();
        EXPECT_FALSE(TextToolbarController::IsKeyboardOpen()) << what;
        close();
        Frames();
        EXPECT_TRUE(TextToolbarController::IsKeyboardOpen()) << what;
        EXPECT_EQ(TextKeyboardController::Instance()->property("cursor"), 2) << what;
    }
    DialogController::Say("Saved");
    ToolbarController::CloseToolbars();
    DialogController::CancelButtonClicked();
    Frames();
    EXPECT_FALSE(TextToolbarController::IsKeyboardOpen()) << "the text is no longer chosen";
}

TEST_F(Typing, NoKeyDeletesWhatAToolbarIsAbout)
{
    const auto text = Begin();
    Type("press");
    TextKeyboardController::Done();
    for (const Qt::Key key : {Qt::Key_Backspace, Qt::Key_Delete})
        for (const bool down : {true, false}) {
            Input::AddKey(key, down);
            Frames();
        }
    EXPECT_EQ(Texts().size(), 1u);
    EXPECT_TRUE(ToolbarController::HasToolbarOpened());
}

TEST_F(Typing, EscapeLeavesOneThingAfterAnotherAndAtLastTheProgram)
{
    const auto escape = [] {
        for (const bool down : {true, false}) {
            Input::AddKey(Qt::Key_Escape, down);
            Frames();
        }
    };
    Begin();
    Type("press");
    TextKeyboardController::Done();
    EXPECT_TRUE(ToolbarController::HasToolbarOpened());
    escape();
    EXPECT_FALSE(ToolbarController::HasToolbarOpened());

    EditTabController::Instance()->TextButtonClicked();
    PopUpController::OpenItemsPopUp({});
    escape();
    EXPECT_FALSE(PopUpController::Top());
    EXPECT_EQ(EditingMode::m_BoardManagerState, MODE::TEXT_MODE);
    escape();
    EXPECT_EQ(EditingMode::m_BoardManagerState, MODE::MOVE_MODE) << "no text is waited for any more";

    InkCollector::ChangeMode({.CollectorMode = InkCollector::CollectorModeEnum::Poly});
    EditingMode::ChangeMode(MODE::INK);
    Tap(PLACE);
    Tap(ELSEWHERE);
    escape();
    EXPECT_FALSE(InkCollector::Active());
    EXPECT_FALSE(DialogController::IsDialogOpen());
    escape();
    EXPECT_TRUE(DialogController::IsDialogOpen());
    DialogController::CloseConfirmationDialog();
}

} // namespace
