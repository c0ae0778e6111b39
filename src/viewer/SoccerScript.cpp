#include "viewer/SoccerScript.h"

#include "board/FieldDefinitions.h"
#include "engine/Input.h"
#include "engine/Log.h"
#include "engine/MainLoop.h"
#include "engine/PictureReading.h"
#include "engine/Scene.h"
#include "engine/SceneView.h"
#include "engine/Screen.h"
#include "view3d/stadium/FieldEquipment.h"
#include "view3d/stadium/StadiumDesign.h"
#include "viewer/ViewerMessage.h"
#include "viewer/ViewerScript.h"

#include <QFile>

#include <stdexcept>

void SoccerScript::OnCreated()
{
    // The field stands in metres, on the ground of the world, where shadows fall. Within this one, the other program's
    // units count.
    constexpr float METRES = 1.0f / ViewerFigures::UNITS_PER_METRE;
    SceneObject* const units = SceneObject::Create(QStringLiteral("Units"), Object());
    units->SetLocalScale({METRES, METRES, METRES});
    units->SetLocalPosition({0, -ViewerFigures::GROUND * METRES, 0});
    m_Objects = std::make_unique<ViewerObjects>(units);

    FieldDefinitions::Initialize();
    const FieldModel field;
    const StadiumDesign& design = StadiumDesign::Of(StadiumDesign::STADIUM_MODEL::DEFAULT_SOCCER);
    const View3DEnvironmentSettings& environment = design.EnvironmentFor(field.currentTexture);
    m_Ground = std::make_unique<Ground3D>(Object());
    m_Ground->SetReach(design.groundReach);
    m_Ground->ShowDrawing(field, design.grass);
    FieldEquipment(Object()).Show(field, false);

    auto* const camera = SceneObject::Create(QStringLiteral("Camera"), units)->Add<Camera>();
    camera->ClearColor = environment.sky.horizon;
    camera->FarPlane = design.camera.clipMax;
    camera->SetLight(std::make_shared<Daylight>(environment.light));
    Camera::SetMain(camera);
    m_Cameras = std::make_unique<ViewerCameras>(camera);
    m_Settings = std::make_unique<ViewerSettings>(*m_Cameras, *m_Objects);
    Keep(MainLoop::Quitting.Subscribe([this] { m_Settings->Save(); }));

    m_CurrentWidth = Screen::Width();
    m_CurrentHeight = Screen::Height();
    ViewerScript::Register(*this);
}

void SoccerScript::OnFrame()
{
    for (const QString& line : m_Reception.Take())
        ProcessMessage(line);
    if (Input::IsKeyDown(Qt::Key_Escape))
        MainLoop::Quit();
    if (Input::IsButtonUp(0))
        m_Cameras->Free = ViewerCameras::FreeMode::NONE;
}

// ---- Commands

void SoccerScript::ProcessMessage(const QString& line)
{
    const ViewerMessage message(line);
    try {
        CarryOut(message);
    } catch (const std::exception&) {
        Log::CurrentException();
        if (message.Command() == QLatin1String("resolution"))
            m_Reception.ConfirmResolution(); // or nothing else would be received
    }
}

void SoccerScript::CarryOut(const ViewerMessage& message)
{
    using Message = const ViewerMessage&;
    using Command = void (*)(SoccerScript&, Message);
    static const std::map<QString, Command> s_Commands = {
        {QStringLiteral("add"), [](SoccerScript& viewer, Message m) { viewer.m_Objects->Add(m); }},
        {QStringLiteral("move"),
         [](SoccerScript& viewer, Message m) {
             if (const int id = m.Integer(1); viewer.m_Objects->Has(id))
                 viewer.m_Objects->Move(id, m.Real(2), m.Real(4));
         }},
        {QStringLiteral("remove"), [](SoccerScript& viewer, Message m) { viewer.m_Objects->Remove(m.Integer(1)); }},
        {QStringLiteral("scale"),
         [](SoccerScript& viewer, Message m) { viewer.m_Objects->ScaleObjects(m.Integer(1)); }},
        {QStringLiteral("flip"),
         [](SoccerScript& viewer, Message m) {
             const int team = m.Integer(1);
             const int side = m.Integer(2); // 0 left, 1 right
             if (side == 0 || side == 1)
                 viewer.m_Objects->FlipTeam(team, side == team);
         }},
        {QStringLiteral("show_team"),
         [](SoccerScript& viewer, Message m) {
             if (const int team = m.Integer(1); viewer.m_Objects->Edit(team))
                 viewer.m_Objects->ShowTeam(team, m.Flag(2));
         }},
        {QStringLiteral("number"),
         [](SoccerScript& viewer, Message m) {
             if (auto* const side = viewer.m_Objects->Edit(m.Integer(1)))
                 side->showsNumbers = m.Flag(2);
         }},
        {QStringLiteral("name"),
         [](SoccerScript& viewer, Message m) {
             if (auto* const side = viewer.m_Objects->Edit(m.Integer(1)))
                 side->showsNames = m.Flag(2);
         }},
        {QStringLiteral("texture"), [](SoccerScript& viewer, Message m) { viewer.SetTexture(m); }},
        {QStringLiteral("camera"),
         [](SoccerScript& viewer, Message m) { viewer.m_Cameras->MoveToCamera(m.Integer(1)); }},
        {QStringLiteral("move_camera"),
         [](SoccerScript& viewer, Message m) { viewer.m_Cameras->RemoteMoving = m.Integer(1); }},
        {QStringLiteral("rotate_camera"),
         [](SoccerScript& viewer, Message m) { viewer.m_Cameras->RemoteRotating = m.Integer(1); }},
        {QStringLiteral("zoom"),
         [](SoccerScript& viewer, Message m) { viewer.m_Cameras->RemoteZooming = m.Integer(1); }},
        {QStringLiteral("zoom_value"),
         [](SoccerScript& viewer, Message m) { viewer.m_Cameras->ZoomCameraToValue(float(m.Integer(1))); }},
        {QStringLiteral("quality"),
         [](SoccerScript&, Message m) {
             SceneView::Samples = 1 << std::clamp(m.Integer(1), 0, 3);
             Scene::MarkChanged();
         }},
        {QStringLiteral("resolution"), [](SoccerScript& viewer, Message m) { viewer.SetResolution(m); }},
        {QStringLiteral("load"), [](SoccerScript& viewer, Message m) { viewer.m_Settings->Load(m.Text(1)); }},
        {QStringLiteral("stop"), [](SoccerScript& viewer, Message) { viewer.m_Reception.Stop(); }},
    };
    if (const auto command = s_Commands.find(message.Command()); command != s_Commands.end())
        command->second(*this, message);
}

void SoccerScript::SetTexture(const ViewerMessage& message)
{
    constexpr int LARGEST = 2048;
    const int slot = message.Integer(2);
    QFile file(message.Text(1));
    if (!file.exists())
        return;
    if (!file.open(QIODevice::ReadOnly))
        throw std::runtime_error((file.fileName() + QStringLiteral(": ") + file.errorString()).toStdString());
    std::shared_ptr<Picture> picture = PictureReading::FromFileBytes(file.readAll(), LARGEST);
    if (!picture)
        throw std::runtime_error((file.fileName() + QStringLiteral(" is no picture")).toStdString());
    m_Objects->SetKit(slot, std::move(picture));
}

void SoccerScript::SetResolution(const ViewerMessage& message)
{
    const int width = message.Integer(1);
    const int height = message.Integer(2);
    if (width == m_CurrentWidth && height == m_CurrentHeight)
        return m_Reception.ConfirmResolution();
    m_CurrentWidth = width;
    m_CurrentHeight = height;
    StartTask(ConfirmNextFrame());
}

Task SoccerScript::ConfirmNextFrame()
{
    co_await Wait::NextFrame();
    m_Reception.ConfirmResolution();
}
