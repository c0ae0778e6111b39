#include "shell/Program.h"

#include "board/BoardManager.h"
#include "board/BoardScript.h"
#include "board/FieldLines.h"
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
#include <QQmlComponent>
#include <QUrl>

Program::Program()
{
    Deployment::Read(QCoreApplication::arguments());

    // What takes longest goes on beside all the rest: the field's drawing, the card's first programs, reading the
    // looks.
    FieldLines::Prepare(FieldModel().currentTexture);
    SceneView::WarmUp();
    m_Window = std::make_unique<Window>();
    const QUrl look(QStringLiteral("qrc:/Veldrin/Main.qml"));
    const QQmlComponent reading(m_Window->engine(), look, QQmlComponent::Asynchronous);

    MainLoop::CloseWindow = MenuButtons::CloseWindow;
    MainLoop::HoldPicture(true); // until the start is complete (Main)
    QGuiApplication::setFont(TextDrawing::Font(15));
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
    m_Window->setSource(look);
}

Program::~Program()
{
    m_Window->setSource({}); // looks hold on to controllers that belong to the scene
    BoardManager::Release();
    Scene::Clear();
    m_Window.reset();
    SceneRenderer::Shutdown();
}
