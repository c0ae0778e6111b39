#include "shell/Program.h"

#include "engine/Scene.h"
#include "engine/SceneRenderer.h"
#include "scene2d/Scene2d.h"
#include "shell/Deployment.h"

#include <QCoreApplication>
#include <QUrl>

Program::Program() : m_Window(std::make_unique<Window>())
{
    Deployment::Read(QCoreApplication::arguments());
    Scene2d::Build();
    m_Window->setSource(QUrl(QStringLiteral("qrc:/Veldrin/Main.qml")));
}

Program::~Program()
{
    Scene::Clear();
    m_Window.reset();
    SceneRenderer::Shutdown();
}
