/*
 * Drives a viewer's control panel as a user would and reads the outcome back from the model's rows
 * and from the viewer's cameras, objects and labels. Controls are found by name, then clicked,
 * held or pointed at, while text lines given to ProcessMessage stand for the other program. What
 * the panel does shows after a stepped frame, so most checks follow a StepFrame. The placement
 * tests need no frame: they ask for rectangles at given window widths.
 */
#include "engine/Clock.h"
#include "engine/MainLoop.h"
#include "engine/Scene.h"
#include "viewer/SoccerScript.h"

#include <gtest/gtest.h>

namespace {

// The viewer lives in the scene, and the two references below point into it until Scene::Clear()
// in the destructor. The panel is taken from the viewer, so the order of those members matters.
// With the fixed step on, equal numbers of frames give equal movement.
struct ViewerPanelTests : testing::Test
{
    ViewerPanelTests() { Clock::SetFixedStep(true); }
    ~ViewerPanelTests() override
    {
        Scene::Clear();
        Clock::SetFixedStep(false);
    }

    // Looks the role's number up by its text in the model's own table. A misspelt role gives 0,
    // which Qt takes for the display role, and not an error.
    QVariant Data(int control, const char* role)
    {
        return panel.data(panel.index(control), panel.roleNames().key(role));
    }
    int Find(const QString& name)
    {
        for (int i = 0; i < panel.rowCount(); ++i)
            if (Data(i, "name") == name)
                return i;
        // A miss fails the test but lets it run on with row 0, so the failures after it may
        // concern the wrong control.
        ADD_FAILURE() << "no control " << name.toStdString();
        return 0;
    }
    bool IsLit(const QString& name) { return Data(Find(name), "isOn").toBool(); }
    void Click(const QString& name)
    {
        panel.Click(Find(name));
        MainLoop::StepFrame();
    }

    SoccerScript& viewer = *SceneObject::Create("Viewer")->Add<SoccerScript>();
    ViewerPanel& panel = *viewer.Panel();
};

TEST_F(ViewerPanelTests, ControlsNeverOverlapNorLeaveTheWindow)
{
    // Tries every whole width, since controls come, go and jump at single pixels, as between 700
    // and 701 in the next test.
    for (int width = 560; width <= 3840; ++width) {
        const QRectF window(0, 0, width, 80);
        std::vector<QRectF> places;
        for (int i = 0; i < panel.rowCount(); ++i) {
            const QRectF place = ViewerPanel::PlaceOf(i, float(width));
            const int kind = Data(i, "kind").toInt();
            // An empty rectangle means that the control is absent at this width.
            if (place.isEmpty() || kind == ViewerPanel::PICTURE || kind == ViewerPanel::FRAME) // others stand on these
                continue;
            ASSERT_TRUE(window.contains(place)) << width << ' ' << Data(i, "name").toString().toStdString();
            // Comparing with those accepted so far covers each pair once. Rectangles that merely
            // touch do not intersect for QRectF.
            for (const QRectF& other : places)
                ASSERT_FALSE(other.intersects(place)) << width << ' ' << Data(i, "name").toString().toStdString();
            places.push_back(place);
        }
    }
}

TEST_F(ViewerPanelTests, ControlsStandWhereTheWindowHasRoom)
{
    // Mostly pairs on both sides of a limit: the slider is still absent at 999 and stands at 768.4
    // from 1000.
    const struct
    {
        int width;
        const char* name;
        double left; ///< -1: there is none
    } CASES[] = {
        {700, "Home Players", -1},     {701, "Home Players", 407.8}, {900, "Zoom In", -1},
        {901, "Zoom Slider", -1},      {999, "Zoom Slider", -1},     {1000, "Zoom Slider", 768.4},
        {1279, "Camera Frame", 45.0},  {1280, "Camera Frame", 8},    {1921, "Camera Frame", 320},
        {600, "Camera Button 2", 1.0}, {600, "Rotate Right", 260.7}, {1200, "Rotate Right", 361.4},
    };
    for (const auto& [width, name, left] : CASES) {
        const QRectF place = ViewerPanel::PlaceOf(Find(name), float(width));
        EXPECT_NEAR(place.isEmpty() ? -1 : place.x(), left, 0.1) << width << ' ' << name;
    }
}

TEST_F(ViewerPanelTests, ALitSwitchStaysAndADarkOneTakesOver)
{
    viewer.ProcessMessage("add|1|1|0|0|0|90|0");
    const auto yaw = [this] { return viewer.Objects().All().at(1).object->LocalEuler().y; };
    // Home's right arrow is lit already, so this click must not turn the player: his yaw stays 90.
    // The left arrow then adds half a turn, 90 + 180 = 270.
    Click("Home Flip-Right Arrow");
    EXPECT_TRUE(IsLit("Home Flip-Right Arrow") && !IsLit("Home Flip-Left Arrow"));
    EXPECT_NEAR(yaw(), 90, 0.01f);
    Click("Home Flip-Left Arrow");
    EXPECT_TRUE(!IsLit("Home Flip-Right Arrow") && IsLit("Home Flip-Left Arrow"));
    EXPECT_NEAR(yaw(), 270, 0.01f);
    EXPECT_TRUE(IsLit("Away Flip-Left Arrow") && !IsLit("Away Flip-Right Arrow"));

    Click("Small Scale");
    EXPECT_TRUE(IsLit("Small Scale"));
    Click("Large Scale");
    EXPECT_TRUE(IsLit("Large Scale") && !IsLit("Small Scale") && !IsLit("Medium Scale"));

    viewer.ProcessMessage("camera|4"); // the other program does it, too
    MainLoop::StepFrame();
    EXPECT_TRUE(IsLit("Camera Button 4") && !IsLit("Camera Button 0"));
    // A lit camera button stays lit but still acts: choosing the camera in use again resets its
    // view, here to a pitch of -40.
    Click("Camera Button 4");
    EXPECT_TRUE(IsLit("Camera Button 4"));
    EXPECT_EQ(viewer.Cameras().Current().pitch, -40) << "back to where it was at first";
}

TEST_F(ViewerPanelTests, AHeldButtonActsUntilThePanelGoes)
{
    const auto yaw = [this] { return viewer.Cameras().Current().yaw; };
    MainLoop::StepFrame();
    panel.Hold(Find("Rotate Right"), true);
    MainLoop::StepFrame();
    const float first = yaw();
    EXPECT_GT(first, 0);
    // The button is still held, so a second frame of the same length doubles the yaw.
    MainLoop::StepFrame();
    EXPECT_NEAR(yaw(), 2 * first, 1e-4f);
    // Nobody lets go of the button: hiding the panel has to end the hold by itself, or the next
    // three frames would turn the camera further.
    viewer.ProcessMessage("ui|false");
    for (int i = 0; i < 3; ++i)
        MainLoop::StepFrame();
    EXPECT_NEAR(yaw(), 2 * first, 1e-4f);
    EXPECT_FALSE(panel.IsShown());
}

TEST_F(ViewerPanelTests, OnlyZoomButtonsZoom)
{
    for (int i = 0; i < panel.rowCount(); ++i) {
        // Read anew for each control, so that what earlier ones did to the camera does not count.
        const float before = viewer.Cameras().Current().fieldOfView;
        panel.Hold(i, true);
        MainLoop::StepFrame();
        panel.Hold(i, false);
        const QString name = Data(i, "name").toString();
        EXPECT_EQ(viewer.Cameras().Current().fieldOfView != before, name == "Zoom In" || name == "Zoom Out")
            << name.toStdString();
    }
}

TEST_F(ViewerPanelTests, TipsSpeakTheLanguageThatTheOtherProgramNames)
{
    QSet<QString> said;
    for (const char* language : {"lang|0", "lang|1", "lang|2"}) {
        viewer.ProcessMessage(language);
        for (int i = 0; i < panel.rowCount(); ++i) {
            // A tip has to be empty for exactly these kinds, in each language tried.
            const QSet<int> silent{ViewerPanel::FRAME, ViewerPanel::LOGO, ViewerPanel::SLIDER};
            EXPECT_EQ(Data(i, "tip").toString().isEmpty(), silent.contains(Data(i, "kind").toInt()))
                << Data(i, "name").toString().toStdString();
        }
        panel.PointAt(Find("Zoom In"));
        MainLoop::StepFrame();
        said += panel.Tip();
    }
    // The pointer stays on Zoom In, so only the language can change the tip, at the next frame.
    viewer.ProcessMessage("lang|3");
    MainLoop::StepFrame();
    EXPECT_EQ(panel.Tip(), QString::fromUtf8("Clique e segure o botão do rato para aumentar o zoom"));
    EXPECT_EQ(said.size(), 3);
    // A held control's tip goes before that of the control pointed at.
    panel.Hold(Find("Free Rotate"), true);
    MainLoop::StepFrame();
    EXPECT_EQ(panel.Tip(), QString::fromUtf8("Movimente o rato para girar a câmera"));
}

TEST_F(ViewerPanelTests, LabelsShowWhatIsWantedOfTheirTeam)
{
    // The first hyphen parts number from name, so "9-Ann-Lee" is 9 and "Ann-Lee". A label without
    // a number shows whole when either switch is on.
    const struct
    {
        const char* label;
        bool numbers;
        bool names;
        const char* seen;
    } CASES[] = {
        {"9-Ann-Lee", true, true, "9-Ann-Lee"}, {"9-Ann-Lee", true, false, "9"}, {"9-Ann-Lee", false, true, "Ann-Lee"},
        {"9-Ann-Lee", false, false, ""},        {"Ann", true, false, "Ann"},     {"Ann", false, true, "Ann"},
    };
    for (const auto& [label, numbers, names, seen] : CASES) {
        viewer.ProcessMessage(QString("add|1|1|0|0|0|0|1|%1").arg(label));
        viewer.ProcessMessage(QString("number|1|%1").arg(numbers ? "true" : "false"));
        viewer.ProcessMessage(QString("name|1|%1").arg(names ? "TRUE" : "False"));
        // Looks the object up at each call, because every round removes it and adds a new one
        // under the same id.
        const auto text = [this] { return viewer.Names().TextOver(viewer.Objects().All().at(1)); };
        EXPECT_EQ(text(), seen) << label;
        viewer.ProcessMessage("show_team|1|false");
        EXPECT_EQ(text(), "");
        viewer.ProcessMessage("show_team|1|true");
        viewer.ProcessMessage("move|1|0|0|-400");
        EXPECT_EQ(text(), "") << "behind the camera";
        viewer.ProcessMessage("remove|1");
    }
    viewer.ProcessMessage("add|1|1|0|0|0|0|7|5-Guest");
    EXPECT_EQ(viewer.Names().TextOver(viewer.Objects().All().at(1)), "5-Guest") << "of no team: nobody hides him";
}

} // namespace
