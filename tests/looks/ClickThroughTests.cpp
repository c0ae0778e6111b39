#include <QMouseEvent>
#include <QPointingDevice>
#include <QQmlComponent>
#include <QQmlEngine>
#include <QQuickItem>
#include <QQuickWindow>
#include <qpa/qwindowsysteminterface.h>

#include <gtest/gtest.h>

namespace {

TEST(UIElementClickThroughTests, TellsOfClicksBesideThePopUpBeforeTheyGoOn)
{
    QQmlEngine engine;
    engine.addImportPath("qrc:/");
    QQmlComponent look(&engine);
    look.setData(R"(
        import QtQuick
        import Veldrin
        Item {
            id: screen
            property string heard
            property alias through: layer.letEventsGoThrough
            width: 300; height: 300
            MouseArea { anchors.fill: parent; onClicked: screen.heard += "below " }
            UIElementClickThrough {
                id: layer
                anchors.fill: parent
                popUp: panel
                onClicked: screen.heard += "beside "
            }
            Panel { id: panel; x: 100; y: 100; width: 100; height: 100 }
        })",
                 QUrl());
    QQuickWindow window;
    window.resize(300, 300);
    const std::unique_ptr<QQuickItem> screen(qobject_cast<QQuickItem*>(look.create()));
    ASSERT_TRUE(screen) << look.errorString().toStdString();
    screen->setParentItem(window.contentItem());
    const auto send = [&](QEvent::Type type, QPointF place, Qt::MouseButtons held) {
        QMouseEvent event(type, place, place, Qt::LeftButton, held, Qt::NoModifier);
        QCoreApplication::sendEvent(&window, &event);
    };
    const auto heardAfter = [&](QPointF press, QPointF release) {
        screen->setProperty("heard", QString());
        send(QEvent::MouseButtonPress, press, Qt::LeftButton);
        send(QEvent::MouseButtonRelease, release, Qt::NoButton);
        return screen->property("heard").toString();
    };
    const QPointF beside(20, 20), on(150, 150), far(80, 20);
    EXPECT_EQ(heardAfter(beside, beside), "beside ");
    EXPECT_EQ(heardAfter(on, on), "");
    screen->setProperty("through", true);
    EXPECT_EQ(heardAfter(beside, beside), "beside below ");
    EXPECT_EQ(heardAfter(beside, far), "below ") << "a drag is no click beside";
    EXPECT_EQ(heardAfter(on, on), "");

    // A finger is reported by its place on the screen, and slips while it taps.
    window.setPosition(200, 100);
    const QPointingDevice device("finger", 1, QInputDevice::DeviceType::TouchScreen,
                                 QPointingDevice::PointerType::Finger, QInputDevice::Capability::Position, 1, 0);
    QWindowSystemInterface::registerInputDevice(&device);
    const auto touch = [&](QEventPoint::State state, QPointF place) {
        QWindowSystemInterface::TouchPoint finger;
        finger.id = 1;
        finger.state = state;
        finger.area.moveCenter(window.mapToGlobal(place));
        QWindowSystemInterface::handleTouchEvent<QWindowSystemInterface::SynchronousDelivery>(&window, 0, &device,
                                                                                              {finger});
    };
    for (const auto& [press, heard] : {std::pair(beside, "beside below "), {on, ""}}) {
        screen->setProperty("heard", QString());
        touch(QEventPoint::Pressed, press);
        touch(QEventPoint::Released, press + QPointF(7, 5));
        EXPECT_EQ(screen->property("heard").toString(), heard);
    }
}

} // namespace
