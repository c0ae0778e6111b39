#include "shell/Program.h"

#include "board/BoardManager.h"
#include "board/BoardScript.h"
#include "engine/Camera.h"
#include "engine/MainLoop.h"
#include "engine/Scene.h"
#include "engine/SceneRenderer.h"
#include "engine/SceneView.h"
#include "engine/TextDrawing.h"
#include "scene2d/Scene2d.h"
#include "shell/Deployment.h"
#include "shell/MacShortcuts.h"
#include "shell/Main.h"
#include "shell/RemoteSettingsWrapper.h"
#include "ui/HUDFPS.h"
#include "ui/InterfaceScript.h"
#include "ui/UIMaster.h"

#include <QGuiApplication>
#include <QUrl>

Program::Program() : m_Window(std::make_unique<Window>())
{
    MainLoop::HoldPicture(true); // until the start is complete (Main)
    SceneRenderer::WarmUp(SceneView::Samples);
    QGuiApplication::setFont(TextDrawing::Font(15));
    Deployment::Read(QCoreApplication::arguments());
    SceneObject* shell = SceneObject::Create(QStringLiteral("Main"));
    shell->Add<Main>();
    shell->Add<RemoteSettingsWrapper>();
    shell->Add<MacShortcuts>();
    BoardScript::Register();
    Scene2d::Build();
    InterfaceScript::Register();
    auto* hud = Camera::Main()->Object()->Add<HUDFPS>();
    hud->SetEnabled(false);
    m_Window->setInitialProperties({{QStringLiteral("hud"), QVariant::fromValue(hud)},
                                    {QStringLiteral("ui"), QVariant::fromValue(UIMaster::Instance())}});
    m_Window->setSource(QUrl(QStringLiteral("qrc:/Veldrin/Main.qml")));
}

Program::~Program()
{
    m_Window->setSource({}); // looks hold on to controllers that belong to the scene
    BoardManager::Release();
    Scene::Clear();
    m_Window.reset();
    SceneRenderer::Shutdown();
}
