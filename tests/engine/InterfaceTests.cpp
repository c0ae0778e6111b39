/*
 * Loads small QML scenes into a Window and checks how Interface maps screen places to named
 * elements and back. Screen places count from the lower left with y going up, QML from the upper
 * left with y going down, so expected heights are flipped. The layout depends on the size given to
 * Screen::SetSize(), which therefore comes before the lookups.
 */
#include "engine/Interface.h"
#include "engine/Screen.h"
#include "engine/Window.h"

#include <QQmlComponent>
#include <QQuickItem>

#include <gtest/gtest.h>

namespace {

// Each item is a case of its own: a container that fills everything but takes no pointer, a
// rectangle that counts through its solid property, an invisible area, and a clipping list with
// one child below its edge.
const char* const LOOKS = R"(
import QtQuick
Item {
    Item { objectName: "Empty Container"; anchors.fill: parent }
    MouseArea { objectName: "Below"; width: 100; height: 100 }
    Rectangle { objectName: "Panel"; property bool solid: true; width: 60; height: 60
        Item { objectName: "Button"; width: 20; height: 20; TapHandler {} }
    }
    MouseArea { objectName: "Hidden"; visible: false; width: 100; height: 100 }
    Item { objectName: "List"; clip: true; x: 200; width: 100; height: 100
        MouseArea { objectName: "Scrolled out"; y: 120; width: 100; height: 50 }
        MouseArea { objectName: "Seen"; y: 50; width: 100; height: 40 }
    }
}
)";

class InterfaceTest : public testing::Test
{
protected:
    void SetUp() override
    {
        QQmlComponent component(m_Window.engine());
        component.setData(LOOKS, QUrl());
        QObject* root = component.create();
        ASSERT_NE(root, nullptr) << qPrintable(component.errorString());
        m_Window.setContent(QUrl(), nullptr, root);
        m_Window.resize(1000, 500);
        Screen::SetSize(1000, 500);
    }
    Window m_Window;
};

} // namespace

TEST_F(InterfaceTest, FindsWhatTakesThePointer)
{
    // Names run from the topmost element down. With a height of 500, (40, 460) lies 40 below the
    // top: outside the Button's 20, inside the Panel's 60. (250, 350) lies 150 down, within
    // "Scrolled out" but past the list's 100.
    struct
    {
        Vector2 screen;
        QStringList names;
    } cases[] = {{{10, 490}, {"Button", "Panel", "Below"}}, // lower left origin
                 {{40, 460}, {"Panel", "Below"}},
                 {{90, 410}, {"Below"}},
                 {{250, 430}, {"Seen"}},
                 {{250, 350}, {}}, // cut off by the list
                 {{500, 250}, {}}};
    for (const auto& [screen, names] : cases)
        EXPECT_EQ(Interface::ElementsAt(screen), names) << screen.x << ", " << screen.y;
}

TEST_F(InterfaceTest, TellsWhereAnElementStands)
{
    // The element ends 50 + 40 = 90 below the top, so its lower edge is at 500 - 90 = 410.
    EXPECT_EQ(Interface::RectOf("Seen"), (Rect{200, 410, 100, 40}));
    for (const char* name : {"Scrolled out", "Hidden", "Missing"})
        EXPECT_EQ(Interface::RectOf(name), std::nullopt) << name;
}

TEST(Interface, HasTheReferenceLayoutBeforeItIsShown)
{
    Screen::SetSize(1024, 768);
    Window window;
    QQmlComponent component(window.engine());
    component.setData(R"(
import QtQuick
Item {
    Column { anchors { bottom: parent.bottom; right: parent.right }
        Item { width: 10; height: 30 }
        Item { objectName: "Bar"; width: 200; height: 100 }
    }
})",
                      QUrl());
    window.setContent(QUrl(), nullptr, component.create());
    // The column is as wide as its widest item and sits in the lower right corner: 1024 - 200 =
    // 824.
    EXPECT_EQ(Interface::RectOf("Bar"), (Rect{824, 0, 200, 100}));
}

TEST(Interface, ConvertsPlacesWithoutAWindow)
{
    Screen::SetSize(2048, 1536);
    EXPECT_EQ(Interface::ElementsAt({5, 5}), QStringList());
    // The scale is 2 here: 200 pixels are 100 units, and the top edge at 1536 is unit height 0.
    EXPECT_EQ(Interface::ToUnits({200, 1536}), QPointF(100, 0));
    EXPECT_EQ(Interface::ToScreen({100, 0}), Vector2(200, 1536));
    Screen::SetSize(1920, 768);
    EXPECT_EQ(Interface::UnitScale(), 1.0f) << "wide screens gain room";
}
