#include "engine/Clock.h"
#include "engine/Input.h"
#include "engine/MainLoop.h"
#include "engine/Window.h"

#include <QCoreApplication>
#include <QDeadlineTimer>
#include <QElapsedTimer>
#include <QMouseEvent>
#include <QQmlComponent>
#include <QQuickItem>
#include <QtGui/private/qguiapplication_p.h>

#include <csignal>
#include <gtest/gtest.h>

namespace {

class WindowTest : public testing::Test
{
protected:
    QObject* Show(const char* looks)
    {
        QQmlComponent component(m_Window.engine());
        component.setData(looks, QUrl());
        QObject* root = component.create();
        m_Window.setContent(QUrl(), nullptr, root);
        m_Window.resize(400, 300);
        m_Window.show();
        QCoreApplication::processEvents();
        return root;
    }
    Window m_Window;
};

} // namespace

TEST_F(WindowTest, AnimationsAndTimersFollowTheGameClock)
{
    Clock::SetFixedStep(true);
    QObject* root = Show(R"(
import QtQuick
Item {
    property real moved
    property int ticks
    NumberAnimation on moved { from: 0; to: 30; duration: 1000 }
    Timer { interval: 500; running: true; onTriggered: parent.ticks = 1 }
})");
    const int start = Clock::FrameCount();
    const auto step = [this](int frames) {
        for (int i = 0; i < frames; ++i) {
            QCoreApplication::processEvents();
            m_Window.StepFrame();
        }
    };
    step(14);
    EXPECT_EQ(root->property("ticks"), 0);
    EXPECT_NEAR(root->property("moved").toReal(), Clock::FrameCount() - start, 1.5);
    step(4);
    EXPECT_EQ(root->property("ticks"), 1);
    step(20);
    EXPECT_EQ(root->property("moved"), 30.0);
}

TEST_F(WindowTest, TheInterfaceActsBeforeTheFrameThatHoldsTheSameEvent)
{
    QObject* root = Show(R"(
import QtQuick
Item { property bool pressed: area.pressed; MouseArea { id: area; anchors.fill: parent } })");
    const auto send = [this](QEvent::Type type, Qt::MouseButtons buttons) {
        QMouseEvent event(type, QPointF(100, 50), QPointF(100, 50), Qt::LeftButton, buttons, Qt::NoModifier);
        QCoreApplication::sendEvent(&m_Window, &event);
    };
    send(QEvent::MouseButtonPress, Qt::LeftButton);
    EXPECT_TRUE(root->property("pressed").toBool());
    EXPECT_FALSE(Input::IsButtonHeld(0));
    m_Window.StepFrame();
    EXPECT_TRUE(Input::IsButtonDown(0));
    EXPECT_EQ(Input::MousePosition(), Vector2(100, 250));
    send(QEvent::MouseButtonRelease, Qt::NoButton);
    m_Window.StepFrame();
    EXPECT_TRUE(Input::IsButtonUp(0));
}

TEST_F(WindowTest, AKeyComesUpThoughItsModifierWasLetGoFirst)
{
    Show("import QtQuick\nItem {}");
    const auto send = [this](QEvent::Type type, Qt::Key key) {
        QKeyEvent event(type, key, Qt::NoModifier, 59, 0, 0);
        QCoreApplication::sendEvent(&m_Window, &event);
        m_Window.StepFrame();
    };
    for (int time = 1; time <= 2; ++time) {
        send(QEvent::KeyPress, Qt::Key_Less);
        EXPECT_TRUE(Input::IsKeyDown(Qt::Key_Less)) << time;
        send(QEvent::KeyRelease, Qt::Key_Comma);
        EXPECT_TRUE(Input::IsKeyUp(Qt::Key_Less)) << time;
    }
}

TEST_F(WindowTest, ShortcutsWorkWithAKeyboardWithoutLatinLetters)
{
    const QObject* root = Show("import QtQuick\nTextInput { focus: true; text: 'press' }");
    constexpr auto CYRILLIC_S = static_cast<Qt::Key>(0x042b); // on the keys of S and A
    constexpr auto CYRILLIC_A = static_cast<Qt::Key>(0x0424);
    const auto press = [this](Qt::Key key, quint32 place) {
        QKeyEvent event(QEvent::KeyPress, key, Qt::ControlModifier, place, 0, 0);
        QCoreApplication::sendEvent(&m_Window, &event);
        m_Window.StepFrame();
    };
    press(CYRILLIC_S, 39);
    EXPECT_TRUE(Input::IsKeyDown(Qt::Key_S));
    press(CYRILLIC_A, 38);
    EXPECT_EQ(root->property("selectedText"), "press") << "all of it, as with Ctrl+A";
    EXPECT_FALSE(Input::IsKeyDown(Qt::Key_A)) << "the text field took it";
}

// ctest gives each of these a process of its own; a program quits only once.
class QuitTest : public WindowTest
{
protected:
    void SetUp() override
    {
        static bool s_HasQuit = false;
        if (std::exchange(s_HasQuit, true))
            GTEST_SKIP() << "this process has quit already";
        Show("import QtQuick\nItem {}");
    }
    int m_PauseCount = 0;
    int m_QuitCount = 0;
    Subscription m_Pause = MainLoop::Paused.Subscribe([this] { ++m_PauseCount; });
    Subscription m_Quit = MainLoop::Quitting.Subscribe([this] { ++m_QuitCount; });
};

TEST_F(QuitTest, ClosingTheWindowQuitsOnceWithoutAPause)
{
    m_Window.close();
    m_Window.close();
    EXPECT_EQ(m_QuitCount, 1);
    EXPECT_EQ(m_PauseCount, 0);
}

class SignalTest : public QuitTest, public testing::WithParamInterface<int>
{
};

TEST_P(SignalTest, EndsTheProgramInOrder)
{
    m_Window.Run();
    std::raise(GetParam());
    QElapsedTimer waited;
    for (waited.start(); m_QuitCount == 0 && waited.elapsed() < 60000;)
        QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents, 100);
    EXPECT_EQ(m_QuitCount, 1);
    EXPECT_EQ(m_PauseCount, 1) << "what is unsaved is kept";
}

INSTANTIATE_TEST_SUITE_P(, SignalTest, testing::Values(SIGTERM, SIGHUP)); // the latter: its terminal was closed

TEST_F(QuitTest, AtALogoutNobodyIsAsked)
{
    static bool s_IsAsked = false;
    MainLoop::CloseWindow = [] { s_IsAsked = true; };
    QGuiApplicationPrivate::instance()->commitData();
    m_Window.close();
    EXPECT_FALSE(s_IsAsked);
    EXPECT_EQ(m_PauseCount, 1);
    EXPECT_EQ(m_QuitCount, 1);
}

TEST_F(WindowTest, FramesBeginWhenTheWindowIsOnTheScreen)
{
    const auto framesWithin = [](int milliseconds) {
        const int start = Clock::FrameCount();
        const QDeadlineTimer end(milliseconds);
        while (Clock::FrameCount() == start && !end.hasExpired())
            QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents | QEventLoop::AllEvents, 10);
        return Clock::FrameCount() - start;
    };
    m_Window.Run();
    EXPECT_EQ(framesWithin(100), 0) << "its size is not settled yet";
    m_Window.show();
    EXPECT_GT(framesWithin(5000), 0);
}
