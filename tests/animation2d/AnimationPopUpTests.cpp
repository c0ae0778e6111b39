#include "animation2d/AerialPopUp.h"
#include "animation2d/SpeedPopUpController.h"
#include "board/AnimatedBoardView.h"
#include "board/EditingMode.h"
#include "project/BoardSceneFixture.h"
#include "ui/PopUpController.h"

namespace {

class AnimationPopUpTests : public BoardSceneFixture
{
protected:
    AnimationPopUpTests()
    {
        OpenProject::m_CurrentBoardView = animated;
        animated->SetNumberOfFramesFromFile(2);
        animated->OnSelected();
        animated->SetCurrentFrame(1);
    }

    std::shared_ptr<AnimatedBoardView> animated = std::make_shared<AnimatedBoardView>(team1, team2);
};

TEST_F(AnimationPopUpTests, AskHowABallGotWhereItWasDropped)
{
    const auto ball =
        animated->m_TrainningItems.AddNewItem(std::make_shared<ObjectModel>(ObjectModel::OBJECT_TYPE::BALL), *animated);
    for (const float x : {0.0f, 4.0f})
        ball->AddFrameFromFile({x, 0}, 0, true, nullptr, *animated);
    AnimatedPlayerFrameModel& move = *ball->m_FrameList[0];

    PopUpController::OpenAerialPopUp(ball, true, {}, true);
    DoubleDualToggle* toggle = PopUpController::Get<AerialPopUp>()->airGroundToggle;
    EXPECT_TRUE(toggle->IsRight()) << "on the ground";
    toggle->OnPointerClick();
    EXPECT_TRUE(move.m_IsFlying);
    PopUpController::OpenAerialPopUp(ball, true, {}, true);
    EXPECT_FALSE(toggle->IsRight());
    toggle->OnPointerClick();
    EXPECT_FALSE(move.m_IsFlying);
    EXPECT_FALSE(ball->m_FrameList[1]->m_IsFlying);

    animated->SelectFrame(0);
    EXPECT_EQ(PopUpController::Top(), nullptr) << "another key frame, another question; and it was never open twice";
    PopUpController::OpenAerialPopUp(ball, true, {}, true);
    toggle->OnPointerClick();
    EXPECT_TRUE(move.m_IsFlying) << "before the first key frame there is none";
    EditingMode::ChangeMode(EditingMode::BOARDMANAGER_STATE::DRAGGING);
    EXPECT_EQ(PopUpController::Top(), nullptr);
    EXPECT_TRUE(EditingMode::IsDragging());
}

TEST_F(AnimationPopUpTests, ChooseASpeed)
{
    for (const auto& [slider, factor] :
         {std::pair(0.0f, 0.25f), {0.25f, 0.5f}, {0.5f, 1.0f}, {0.75f, 2.0f}, {1.0f, 4.0f}}) {
        EXPECT_EQ(SpeedPopUpController::ConvertFromSpeedSliderToFraction(slider), factor);
        EXPECT_EQ(SpeedPopUpController::ConvertFromSpeedFractionToSlider(factor), slider);
    }
    animated->m_FloatPlaySpeed = 2;
    std::vector<float> told;
    const auto tell = [&told](float speed) { told.push_back(speed); };
    PopUpController::OpenSpeedPopUp({}, tell);
    auto* popUp = PopUpController::Get<SpeedPopUpController>();
    EXPECT_EQ(popUp->Step(), 3);
    popUp->SliderMoved(0.61f);
    EXPECT_EQ(popUp->Step(), -1);
    EXPECT_EQ(popUp->Speed(), "1.32x");
    EXPECT_TRUE(told.empty()) << "the finger is still on the slider";
    popUp->SliderReleased(0.52f);
    EXPECT_EQ(told, std::vector{1.0f});
    EXPECT_TRUE(popUp->IsShown());
    popUp->ScaleButtonClicked(0);
    EXPECT_EQ(told, (std::vector{1.0f, 0.25f}));
    EXPECT_FALSE(popUp->IsShown());
}

} // namespace
