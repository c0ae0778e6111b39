#include "project/BoardSceneFixture.h"
#include "shell/UserSettings.h"
#include "tools/ColorPickerPopUp.h"
#include "ui/DialogController.h"
#include "ui/PopUpController.h"

namespace {

class ColorPickerTests : public BoardSceneFixture
{
protected:
    ColorPickerTests() { Open(Color::Black()); }

    void Open(Color initial)
    {
        PopUpController::OpenColorPickerPopUp([] {}, [this](Color color) { told += color.ToHex(); }, initial, {});
    }
    QStringList Told() { return std::exchange(told, {}); }

    ColorPickerPopUp* picker = PopUpController::Get<ColorPickerPopUp>();
    QStringList told;
};

TEST_F(ColorPickerTests, TellEveryChoiceAtOnce)
{
    EXPECT_EQ(Told(), QStringList()) << "opening is no choice";
    picker->PresetButtonClicked(11);
    picker->ChannelInputEntered({"", "128", "255"});
    picker->HexInputEntered("FF");
    picker->SpectrumPressed(1 / 3.0, 0.5);
    picker->SpectrumPressed(0.5, 1);
    picker->SpectrumPressed(0.5, 1.1);
    EXPECT_EQ(Told(), (QStringList{"FF0000", "0080FF", "0000FF", "00FF00", "000000"}));

    Open({0.5f, 1, 0});
    EXPECT_EQ(picker->Channels(), (QStringList{"127", "255", "0"}));
    EXPECT_EQ(picker->Hex(), "7FFF00");
    picker->ChannelInputEntered(picker->Channels());
    picker->HexInputEntered(picker->Hex());
    picker->HexInputEntered("");
    EXPECT_EQ(Told(), QStringList()) << "nothing was changed";
}

TEST_F(ColorPickerTests, RefuseNumbersThatAreNoColor)
{
    picker->ChannelInputEntered({"256", "0", "0"});
    EXPECT_TRUE(DialogController::IsDialogOpen());
    EXPECT_EQ(picker->Channels(), (QStringList{"0", "0", "0"}));
    EXPECT_EQ(Told(), QStringList());
}

TEST_F(ColorPickerTests, KeepAPersonsOwnColors)
{
    picker->CustomColorPressed(2);
    EXPECT_EQ(Told(), QStringList()) << "the place is empty";
    picker->PresetButtonClicked(15);
    picker->AddCustomColorButtonPressed();
    picker->CustomColorPressed(2);
    picker->PresetButtonClicked(1);
    picker->CustomColorPressed(2);
    EXPECT_EQ(Told(), (QStringList{"FFFF00", "000000", "FFFF00"}));
    picker->AddCustomColorButtonPressed();
    picker->PresetButtonClicked(1); // ends the keeping
    picker->CustomColorPressed(2);
    EXPECT_EQ(UserSettings::customColors[2], Color::FromBytes(255, 255, 0));
}

TEST_F(ColorPickerTests, DressAToken)
{
    TokenPreview token;
    token.appearance = TeamModel::APPEARANCE::Custom_Name; // which has colours of its own
    PopUpController::OpenTeamColorPickerPopUp({}, [this](Color color) { told += color.ToHex(); }, token, 2, {});
    picker->PresetButtonClicked(11);
    EXPECT_EQ(picker->Token().color3, Color::FromBytes(255, 0, 0));
    EXPECT_EQ(picker->Token().appearance, TeamModel::APPEARANCE::Number);
    EXPECT_EQ(Told(), QStringList("FF0000"));

    PopUpController::OpenBibColorPickerPopUp({}, [this](auto color) { told += color ? color->ToHex() : "none"; },
                                             Color::White(), token, {});
    EXPECT_EQ(picker->Token().bib, Color::White());
    EXPECT_EQ(Told(), QStringList()) << "a look is no choice";
    picker->NullColorSelected();
    EXPECT_EQ(picker->Token().bib, std::nullopt);
    EXPECT_EQ(Told(), QStringList("none"));
    picker->AddCustomColorButtonPressed();
    picker->CustomColorPressed(0);
    EXPECT_EQ(UserSettings::customColors[0], Color::White()) << "nothing that lines could not be drawn with";
}

} // namespace
