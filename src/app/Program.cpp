#include "app/Program.h"

#include "animation3d/PlayerAvailableActions.h"
#include "app/OtherScenes.h"
#include "app/SecondStart.h"
#include "app/Start.h"
#include "board/FieldDefinitions.h"
#include "board/files/FileOpenManager.h"
#include "clouds/CloudDrives.h"
#include "debug/HUDFPS.h"
#include "debug/MeasureScript.h"
#include "engine/Camera.h"
#include "engine/MainLoop.h"
#include "engine/Preferences.h"
#include "engine/Scene.h"
#include "engine/SceneRenderer.h"
#include "engine/SceneView.h"
#include "engine/TextDrawing.h"
#include "mainscreen/InterfaceScript.h"
#include "mainscreen/MacShortcuts.h"
#include "mainscreen/UIMaster.h"
#include "project/BoardManager.h"
#include "project/BoardScene.h"
#include "project/BoardScript.h"
#include "repository/CloudScript.h"
#include "scene2d/field/FieldGround.h"
#include "scene2d/field/FieldLines.h"
#include "shell/AccountRecord.h"
#include "shell/Deployment.h"
#include "shell/FileManagerSettings.h"
#include "shell/RemoteSettingsWrapper.h"
#include "shell/Sports.h"
#include "shell/StartFailure.h"
#include "tools/effects/EffectsScript.h"
#include "view3d/View3DScript.h"

#include <QGuiApplication>
#include <QQmlComponent>
#include <QUrl>

namespace {

constexpr QLatin1String LAST_SPORT("LAST_SPORT");

} // namespace

void Program::RememberSport()
{
    Preferences::ReadAgain(LAST_SPORT); // a second window may have changed it
    Preferences::SetString(LAST_SPORT, Sports::NameOf(Sports::m_CurrentSport));
}

void Program::ReadArguments()
{
    const QStringList arguments = QCoreApplication::arguments();
    if (Deployment::Read(arguments))
        return RememberSport(); // also for after a crash
    try {
        FileManagerSettings::LoadKeys();
    } catch (const std::exception&) {
        return; // the start tells
    }
    const QStringList handedOver = Deployment::HandedOver(arguments);
    for (const QString& path : handedOver) {
        const std::optional<ProjectHeaderData> project =
            path.endsWith(FileManagerSettings::SAVE_FILE_EXT, Qt::CaseInsensitive)
                ? FileOpenManager::ReadBoardDataFromFilePath(path)
                : std::nullopt;
        if (project && project->sportId >= 0 && project->sportId < static_cast<int>(Sports::SPORTID::NUM_OF_SPORTS)) {
            Sports::m_CurrentSport = static_cast<Sports::SPORTID>(project->sportId);
            return;
        }
    }
    const Sports::SPORTID last =
        Sports::SportFromName(Preferences::String(LAST_SPORT)).value_or(Sports::m_CurrentSport);
    Sports::m_CurrentSport = handedOver.isEmpty() ? last : SecondStart::RunningSport(last);
}

Program::Program()
{
    if (const QString scene = Deployment::Scene(QCoreApplication::arguments()); !scene.isEmpty()) {
        m_Window = std::make_unique<Window>();
        OtherScenes::Show(scene, *m_Window);
        return;
    }

    // What takes longest goes on beside all the rest: the field's drawing, the card's first programs, reading the
    // looks.
    FieldDefinitions::Initialize();
    const FieldModel field;
    FieldLines::Prepare(field.currentTexture);
    FieldGround::Prepare(field);
    if (!SceneRenderer::IsAvailable())
        throw std::runtime_error(StartFailure::NoGraphicsText().toStdString());
    qunsetenv("QT_QUICK_BACKEND"); // another one could not show the board
    SceneView::WarmUp();
    m_Window = std::make_unique<Window>();
    const QUrl look(QStringLiteral("qrc:/Veldrin/Main.qml"));
    const QQmlComponent reading(m_Window->engine(), look, QQmlComponent::Asynchronous);

    MainLoop::CloseWindow = MenuButtons::CloseWindow;
    MainLoop::HoldPicture(true); // until the start is complete (Start)
    QGuiApplication::setFont(TextDrawing::Font(15));
    SceneObject* shell = SceneObject::Create(QStringLiteral("Main"));
    shell->Add<Start>();
    shell->Add<RemoteSettingsWrapper>();
    shell->Add<AnimationActionDataUpdateManager>();
    shell->Add<MacShortcuts>();
    BoardScript::Register();
    BoardScene::Build();
    InterfaceScript::Register();
    CloudScript::Register();
    EffectsScript::Register();
    View3DScript::Register();
    MeasureScript::Register();
    auto* hud = Camera::Main()->Object()->Add<HUDFPS>();
    hud->SetEnabled(false);
    m_Window->setInitialProperties({{QStringLiteral("hud"), QVariant::fromValue(hud)},
                                    {QStringLiteral("ui"), QVariant::fromValue(UIMaster::Instance())}});
    m_Window->setSource(look);
    for (const QString& text : Deployment::HandedOver(QCoreApplication::arguments()))
        MainLoop::HandedOver(text);
}

Program::~Program()
{
    if (AccountRecord::IsAnyRenewing()) {
        m_Window->hide();
        MainLoop::AwaitLast([] { return !AccountRecord::IsAnyRenewing(); });
    }
    m_Window->setSource({}); // looks hold on to controllers that belong to the scene
    BoardManager::Release();
    Scene::Clear();
    CloudDrives::Release(); // after the tasks that use them
    m_Window.reset();
    SceneRenderer::Shutdown();
}
