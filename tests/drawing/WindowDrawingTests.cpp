#include "drawing/DrawingFixture.h"
#include "engine/Window.h"

#include <QCoreApplication>
#include <QQmlComponent>
#include <QScreen>
#include <QThread>

namespace {

/// The program's window with nothing but the board in it, shown and at rest.
class WindowDrawing : public Drawing
{
protected:
    void SetUp() override
    {
        Drawing::SetUp();
        if (IsSkipped() || HasFatalFailure())
            return;
        Camera::SetMain(m_Camera);
        m_Camera->SetTarget(nullptr);
        m_Camera->SetEnabled(true);
        m_Window = std::make_unique<Window>();
        QQmlComponent component(m_Window->engine());
        component.setData("import QtQuick\nimport Veldrin.Engine\nItem { SceneView { anchors.fill: parent } }", QUrl());
        m_Window->setContent(QUrl(), nullptr, component.create());
        m_Window->resize(320, 240);
        const QRect display = m_Window->screen()->geometry();
        m_Window->setPosition(display.right() - 500, display.bottom() - 400); // where no other test's window covers it
        m_Window->show();
        while (!m_Window->isExposed())
            Run(1);
        Run(20);
    }
    void TearDown() override
    {
        m_Window.reset();
        Drawing::TearDown();
    }

    void Run(int frames)
    {
        for (int i = 0; i < frames; ++i) {
            QThread::msleep(10); // the display answers when it likes
            QCoreApplication::processEvents();
            m_Window->StepFrame();
        }
    }
    /// As a person sees it; the place in shares of the window.
    QColor Seen(double x, double y) const
    {
        const QImage screen = m_Window->screen()->grabWindow(m_Window->winId()).toImage();
        return screen.pixelColor(int(screen.width() * x), int(screen.height() * y));
    }

    std::unique_ptr<Window> m_Window;
};

} // namespace

TEST_F(WindowDrawing, AChangeOfTheSceneAloneComesToTheScreen)
{
    MeshRenderer* quad = AddQuad({1, 0, 0});
    Run(1);
    ASSERT_EQ(Seen(0.5, 0.5), QColor(Qt::red));
    quad->Object()->SetLocalPosition({500, 0, 0});
    Run(1);
    EXPECT_EQ(Seen(0.5, 0.5), QColor(Qt::white));
    m_Camera->ClearColor = {0, 0, 1};
    Run(1);
    EXPECT_EQ(Seen(0.5, 0.5), QColor(Qt::blue));
}

TEST_F(WindowDrawing, ALargerWindowIsFilled)
{
    m_Window->resize(m_Window->size() * 1.25);
    for (int i = 0; i < 200 && Seen(0.99, 0.01) != QColor(Qt::white); ++i) { // the display takes its time
        QThread::msleep(10);
        Run(1);
    }
    EXPECT_EQ(Seen(0.99, 0.01), QColor(Qt::white));
}
