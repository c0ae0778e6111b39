#include "ui/InterfaceFixture.h"
#include "ui/PopUpController.h"
#include "ui/dialogs/ConfirmationDialog.h"

namespace {

class PopUpTests : public InterfaceFixture
{
protected:
    void Open(const QString& name, bool letsThrough = false)
    {
        PopUpController::PopUpWasEnabled(
            popUp, [this, name] { closed += name; }, letsThrough);
    }

    PopUp* popUp = PopUpController::Get<PopUp>();
    QStringList closed;
};

TEST_F(PopUpTests, GiveTheModeBackOneByOne)
{
    Open("first");
    Open("again");
    DialogController::OpenConfirmationDialog(ConfirmationDialog::ok, "Over it");
    DialogController::OkButtonClicked();
    EXPECT_EQ(Mode(), STATE::MOVE_MODE);
    PopUpStack::OnClickClosePopuUpEvent();
    EXPECT_EQ(Mode(), STATE::MOVE_MODE);
    EXPECT_TRUE(PopUpController::IsPopUpEnabled());
    EXPECT_FALSE(popUp->IsShown());
    PopUpController::ClosePopUp();
    PopUpController::ClosePopUp(); // there is none
    EXPECT_EQ(Mode(), STATE::INK);
    EXPECT_FALSE(PopUpController::IsPopUpEnabled());
    EXPECT_EQ(closed, (QStringList{"again", "first"}));
}

TEST_F(PopUpTests, LeaveADragAndANewItemAlone)
{
    Open("drag");
    PopUpController::PointerOutOfPopUp();
    EXPECT_TRUE(popUp->IsShown()) << "nothing is being dragged";
    EditingMode::ChangeMode(STATE::DRAGGING);
    PopUpController::PointerOutOfPopUp();
    EXPECT_FALSE(popUp->IsShown());
    EXPECT_EQ(Mode(), STATE::DRAGGING);

    EditingMode::ChangeMode(STATE::INK);
    for (const STATE after : {STATE::MOVE_MODE, STATE::INK}) {
        EditingMode::ChangeMode(STATE::INK);
        Open("item");
        PopUpController::instantiatedItem = after == STATE::MOVE_MODE;
        PopUpController::ClosePopUp();
        EXPECT_EQ(Mode(), after);
    }
}

TEST_F(PopUpTests, MayLetTheBoardBeUsed)
{
    Open("through", true);
    EXPECT_FALSE(PopUpController::IsPopUpEnabled());
    EXPECT_EQ(PopUpController::Top(), popUp);
}

} // namespace
