#include "driver/ScriptedUser.h"
#include "engine/Clock.h"
#include "engine/Input.h"
#include "engine/Scene.h"
#include "engine/Script.h"

#include <QQmlComponent>
#include <QQuickItem>

#include <algorithm>
#include <gtest/gtest.h>
#include <set>

namespace {

const char* const LOOKS = R"(
import QtQuick
Item {
    property int taps
    property alias text: field.text
    MouseArea { objectName: "Line Toggle"; x: 300; width: 50; height: 50; onClicked: parent.taps += 1 }
    TextInput { id: field; focus: true; y: 200; width: 300; height: 20 }
}
)";

/// Writes down what each frame's input held.
class Recorder : public Component
{
public:
    QStringList Seen;
    std::vector<Input::Touch> Touches;

protected:
    void OnFrame() override
    {
        Touches.insert(Touches.end(), Input::Touches().begin(), Input::Touches().end());
        for (const Input::Touch& touch : Input::Touches())
            Seen.append(QString("%1 %2,%3")
                            .arg(QString("BMREC")[int(touch.phase)])
                            .arg(double(touch.position.x))
                            .arg(double(touch.position.y)));
        for (int button = 0; button < 2; ++button)
            if (Input::IsButtonDown(button))
                Seen.append(QString("button %1").arg(button));
        if (Input::Wheel() != 0.0f)
            Seen.append(QString("wheel %1").arg(double(Input::Wheel())));
        if (Input::IsKeyUp(Qt::Key_S))
            Seen.append(Input::IsKeyHeld(Qt::Key_Control) ? "Ctrl+S" : "S");
    }
};

class ScriptedUserTest : public testing::Test
{
protected:
    void SetUp() override
    {
        Clock::SetFixedStep(true);
        QQmlComponent component(m_Window.engine());
        component.setData(LOOKS, QUrl());
        m_Root.reset(qobject_cast<QQuickItem*>(component.create()));
        ASSERT_TRUE(m_Root) << qPrintable(component.errorString());
        m_Root->setParentItem(m_Window.contentItem());
        m_Window.resize(400, 300);
        m_User.Start();
        m_Recorder = SceneObject::Create("recorder")->Add<Recorder>();
    }
    QStringList Do(const QString& line)
    {
        m_Recorder->Seen.clear();
        m_Recorder->Touches.clear();
        m_User.Do(ScriptLine::Parse(line));
        return m_Recorder->Seen;
    }

    Window m_Window;
    std::unique_ptr<QQuickItem> m_Root;
    ScriptedUser m_User{m_Window};
    Recorder* m_Recorder = nullptr;
};

} // namespace

TEST_F(ScriptedUserTest, ActsAsAPersonDoes)
{
    struct
    {
        const char* line;
        QStringList seen;
    } cases[] = {
        {"drag 10 10 40 40 0.1 # three frames, and a rest of any length",
         {"B 10,290", "M 20,280", "M 30,270", "M 40,260", "R 40,260", "E 40,260"}},
        {"rightclick 20 20", {"button 1"}},
        {"wheel 20 20 -2", {"wheel -2"}},
        {"key Ctrl+S", {"Ctrl+S"}},
    };
    for (const auto& [line, expected] : cases) {
        QStringList seen = Do(line);
        seen.erase(std::unique(seen.begin(), seen.end()), seen.end());
        EXPECT_EQ(seen, expected) << line << ": " << qPrintable(m_Recorder->Seen.join("; "));
    }
}

TEST_F(ScriptedUserTest, SlipsWhileItTapsEachTimeAnotherWay)
{
    const Vector2 middle(100, 250);
    std::set<std::pair<float, float>> ends;
    for (int i = 0; i < 20; ++i) {
        Do("tap 100 50 # again");
        const std::vector<Input::Touch>& touches = m_Recorder->Touches;
        const Vector2 from = touches.front().position, to = touches.back().position;
        EXPECT_LE(Vector2::Distance(from, middle), 3.01f);
        EXPECT_NEAR(Vector2::Distance(from, to), 9.0f, 0.01f);
        EXPECT_TRUE(touches.size() >= 3 && touches.size() <= 10) << touches.size() << " frames"; // the last one ends it
        ends.emplace(to.x, to.y);
    }
    EXPECT_EQ(ends.size(), 20u);

    Do("doubletap 100 50");
    std::vector<size_t> presses;
    for (size_t i = 0; i < m_Recorder->Touches.size(); ++i)
        if (m_Recorder->Touches[i].phase == Input::Phase::BEGAN)
            presses.push_back(i);
    ASSERT_EQ(presses.size(), 2u);
    EXPECT_LT(presses[1] - presses[0], 6u) << "slower than 0.2 seconds";
}

TEST_F(ScriptedUserTest, RestsBeforeADragEndsEachTimeForAnotherWhile)
{
    std::set<qsizetype> rests;
    for (int i = 0; i < 20; ++i)
        rests.insert(Do("drag 10 10 40 40 0.1").count("R 40,260"));
    EXPECT_GT(rests.size(), 5u);
    EXPECT_LE(*rests.rbegin(), 15) << "half a second";
}

TEST_F(ScriptedUserTest, UsesTheInterface)
{
    Do("click \"Line Toggle\"");
    Do("click Line Toggle");
    EXPECT_EQ(m_Root->property("taps"), 2);
    EXPECT_EQ(Do("type Press, sit 4 # 2"), QStringList()) << "keys that a text field takes are no shortcuts";
    EXPECT_EQ(m_Root->property("text"), "Press, sit 4 # 2");
}

TEST_F(ScriptedUserTest, CallsOperations)
{
    QStringList given;
    Script::Register("AddItem", [&](const QStringList& arguments) { given = arguments; });
    static int busy = 5; // the registration stays
    Script::RegisterBusy([] { return busy > 0 && busy-- > 0; });
    Do("call AddItem \"BIG CONE\" 0.3 0.4 #FF0000");
    EXPECT_EQ(given, QStringList({"BIG CONE", "0.3", "0.4", "#FF0000"}));
    EXPECT_EQ(busy, 0) << "waits for the program";
}

TEST_F(ScriptedUserTest, RefusesWhatItCannotDo)
{
    for (const char* line : {"jump 1 2", "tap 1", "tap a b", "click \"Missing\"", "call Missing", "size 10 10",
                             "up 10 10", "key Blah", "click \"Line", "open missing.file", "state /missing/x.json"})
        EXPECT_THROW(Do(line), std::exception) << line;
}
