#include "engine/Clock.h"
#include "engine/MainLoop.h"
#include "ui/widgets/CustomToggle.h"
#include "ui/widgets/DualToggle.h"
#include "ui/widgets/ImageToggle.h"
#include "ui/widgets/NStateToggle.h"
#include "ui/widgets/ScrollSnap.h"

#include <gtest/gtest.h>

namespace {

template <class Button>
void Click(Button& button)
{
    button.OnPointerDown();
    button.OnPointerUp();
    button.OnPointerClick();
}

TEST(DualButtonTests, StaysLitWhereItShould)
{
    int clicks = 0;
    DualButton button;
    button.OnClick = [&] { ++clicks; };
    Click(button);
    EXPECT_EQ(button.State(), DualButton::normal);
    button.remainActive = true;
    Click(button);
    EXPECT_EQ(button.State(), DualButton::active);
    button.OnPointerDown(); // and away
    button.OnPointerUp();
    EXPECT_EQ(button.State(), DualButton::active);
    button.buttonType = DualButton::DualButtonTypes::dialog_ok;
    Click(button);
    EXPECT_EQ(clicks, 2) << "its type mutes it";
}

TEST(DualButtonTests, RemembersItsLookWhileDisabled)
{
    DualButton button;
    button.ActivateButton();
    button.DisableButton();
    button.DisableButton();
    Click(button);
    EXPECT_EQ(button.State(), DualButton::disabled);
    button.EnableButton();
    EXPECT_EQ(button.State(), DualButton::active);
    button.EnableButton();
    EXPECT_EQ(button.State(), DualButton::active);
}

TEST(DualButtonTests, TakesALongPressInPlaceOfTheClick)
{
    Clock::SetFixedStep(true);
    QString clicks;
    DualButton button;
    button.OnClick = [&] { clicks += 's'; };
    button.OnLongClick = [&] { clicks += 'l'; };
    const auto hold = [&](double seconds) {
        button.OnPointerDown();
        for (int i = 0; i < seconds * Clock::TargetFrameRate(); ++i)
            MainLoop::StepFrame();
        button.OnPointerUp();
        button.OnPointerClick();
    };
    hold(0.6);
    button.longClickTimeInMs = 500;
    hold(0.3);
    hold(0.6);
    Clock::SetFixedStep(false);
    EXPECT_EQ(clicks, "ssl");
    EXPECT_EQ(button.State(), DualButton::normal);
}

TEST(DualToggleTests, ReportsOnlyClicks)
{
    int clicks = 0;
    DualToggle toggle;
    toggle.OnClick = [&] { ++clicks; };
    toggle.ActivateToggle();
    EXPECT_EQ(clicks, 0);
    toggle.DisableToggle();
    Click(toggle);
    EXPECT_FALSE(toggle.IsOn());
    toggle.EnableToggle();
    EXPECT_TRUE(toggle.IsOn());
    Click(toggle);
    EXPECT_FALSE(toggle.IsOn());
    EXPECT_EQ(toggle.State(), DualButton::normal);
    toggle.DisableButton(); // only its look
    Click(toggle);
    EXPECT_TRUE(toggle.IsOn());
    EXPECT_EQ(clicks, 2);
}

TEST(DualToggleTests, ChangesSides)
{
    DoubleDualToggle sides;
    std::vector<bool> changes;
    const Subscription changed = sides.OnStateChanged.Subscribe([&](bool right) { changes.push_back(right); });
    sides.OnPointerDown();
    sides.OnPointerUp();
    EXPECT_TRUE(sides.rightDualToggle->IsButtonActive());
    Click(sides);
    EXPECT_TRUE(sides.leftDualToggle->IsOn());
    EXPECT_FALSE(sides.rightDualToggle->IsOn());
    sides.SetState(true);
    sides.locked = true;
    Click(sides);
    EXPECT_TRUE(sides.IsRight());
    EXPECT_EQ(changes, std::vector<bool>{false});
}

TEST(ToggleTests, TellOfAPersonsChangesOnly)
{
    std::vector<bool> changes;
    CustomToggle toggle;
    toggle.SetClickCallback([&](bool on) { changes.push_back(on); });
    toggle.ActivateToggle();
    toggle.OnPointerClick();
    toggle.DisableToggle();
    toggle.OnPointerClick();
    toggle.SetToggleActive(false);
    toggle.OnPointerClick();
    EXPECT_EQ(changes, (std::vector<bool>{false, true}));

    changes.clear();
    ImageToggle sides;
    const Subscription changed = sides.OnStateChanged.Subscribe([&](bool right) { changes.push_back(right); });
    sides.SetState(false);
    sides.SetLocked(true);
    sides.OnPointerClick();
    sides.SetLocked(false);
    sides.OnPointerClick();
    EXPECT_EQ(changes, std::vector<bool>{true});
}

TEST(ToggleTests, GoThroughAllStates)
{
    std::vector<int> states;
    NStateToggle toggle;
    toggle.SetCallback([&](int state) { states.push_back(state); });
    toggle.SetState(4);
    toggle.NextState();
    EXPECT_TRUE(toggle.IsEmpty());
    toggle.NextState();
    EXPECT_EQ(states, (std::vector<int>{1, 2, 0}));
}

TEST(PagerTests, TurnsPagesRoundAndTellsOnlyOfThose)
{
    std::vector<int> turned;
    ScrollSnap pages;
    pages.pageChangeCallback = [&](int page) { turned.push_back(page); };
    pages.OnRightArrowClicked(); // there are none yet
    pages.startingPage = 9;
    pages.Refresh(5);
    EXPECT_EQ(pages.Indicator(), "5/5");
    pages.OnRightArrowClicked();
    pages.OnLeftArrowClicked();
    pages.LerpToPage(5);
    pages.RefreshAndLerpTo(3, 1); // two were taken away
    EXPECT_EQ(turned, (std::vector<int>{0, 4, 1}));
    EXPECT_EQ(pages.Indicator(), "2/3");
    pages.Refresh(0);
    EXPECT_EQ(pages.CurrentPage(), -1);
}

} // namespace
