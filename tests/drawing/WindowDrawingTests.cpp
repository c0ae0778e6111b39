#include "drawing/DrawingFixture.h"
#include "engine/Window.h"

#include <QCoreApplication>
#include <QQmlComponent>
#include <QScreen>

/// The interface rests, and the board moves.
TEST_F(Drawing, AChangeOfTheSceneAloneComesToTheScreen)
{
    Window window;
    Camera::SetMain(m_Camera);
    MeshRenderer* quad = AddQuad({1, 0, 0});
    QQmlComponent component(window.engine());
    component.setData("import QtQuick\nimport Veldrin.Engine\nItem { SceneView { anchors.fill: parent } }", QUrl());
    window.setContent(QUrl(), nullptr, component.create());
    window.show();
    const auto run = [&window](int frames) {
        for (int i = 0; i < frames; ++i) {
            QCoreApplication::processEvents(QEventLoop::AllEvents, 10);
            window.StepFrame();
        }
    };
    const auto middle = [&window] { // as a person sees it
        const QImage screen = window.screen()->grabWindow(window.winId()).toImage();
        return screen.pixelColor(screen.width() / 2, screen.height() / 2);
    };
    while (!window.isExposed())
        run(1);
    run(20);
    ASSERT_EQ(middle(), QColor(Qt::red));
    quad->Object()->SetLocalPosition({500, 0, 0});
    run(1);
    EXPECT_EQ(middle(), QColor(Qt::white));
}
