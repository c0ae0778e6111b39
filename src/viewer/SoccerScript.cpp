/*
 * Runs the viewer as a scene that is driven by text commands. OnCreated() builds the field, the
 * camera and the helpers for objects, views, names, panel and settings, and OnStarted() opens the
 * port. OnFrame() takes the lines that have come and hands each to ProcessMessage(), which finds
 * its command in a table of small functions; OnLateFrame() steps the panel and then the camera.
 * Two jobs outlast a frame and run as tasks: the answer to a new resolution, and the saving of a
 * picture.
 */
#include "viewer/SoccerScript.h"

#include "board/FieldDefinitions.h"
#include "engine/Input.h"
#include "engine/Interface.h"
#include "engine/Log.h"
#include "engine/MainLoop.h"
#include "engine/PictureReading.h"
#include "engine/Scene.h"
#include "engine/SceneView.h"
#include "engine/Screen.h"
#include "engine/Storage.h"
#include "shell/localisation/QuendaManager.h"
#include "ui/dialogs/ConfirmationDialog.h"
#include "ui/dialogs/SystemFileDialog.h"
#include "view3d/stadium/FieldEquipment.h"
#include "view3d/stadium/StadiumDesign.h"
#include "view3d/stadium/StadiumParts.h"
#include "viewer/ViewerMessage.h"
#include "viewer/ViewerScript.h"

#include <QBuffer>
#include <QFileInfo>
#include <QQmlEngine>
#include <QQuickWindow>

#include <algorithm>
#include <stdexcept>

namespace {

constexpr int BEST_QUALITY = 8; ///< samples a pixel

/// None when there is no such file.
std::shared_ptr<Picture> ReadPicture(const QString& path)
{
    constexpr int LARGEST = 2048;
    if (!QFileInfo::exists(path))
        return nullptr;
    const std::optional<QByteArray> bytes = Storage::Read(path);
    std::shared_ptr<Picture> picture = bytes ? PictureReading::FromFileBytes(*bytes, LARGEST) : nullptr;
    // A file that exists but can't be read or decoded ends here too. During a command,
    // ProcessMessage() catches and logs it, and nothing has been changed by then.
    if (!picture)
        throw std::runtime_error((path + QStringLiteral(" is no picture")).toStdString());
    return picture;
}

} // namespace

void SoccerScript::OnCreated()
{
    // The field stands in metres, on the ground of the world, where shadows fall. Within this one, the other program's
    // units count.
    constexpr float METRES = 1.0f / ViewerFigures::UNITS_PER_METRE;
    // What the commands place hangs below this node, and so does the camera. Its scale turns units
    // into metres, and its offset lowers it by GROUND units, so that a thing at height GROUND in
    // here comes out at height 0 of the scene's own object.
    SceneObject* const units = SceneObject::Create(QStringLiteral("Units"), Object());
    units->SetLocalScale({METRES, METRES, METRES});
    units->SetLocalPosition({0, -ViewerFigures::GROUND * METRES, 0});
    m_Objects = std::make_unique<ViewerObjects>(units);
    auto* const camera = SceneObject::Create(QStringLiteral("Camera"), units)->Add<Camera>();
    Camera::SetMain(camera);
    m_Cameras = std::make_unique<ViewerCameras>(camera);
    BuildField(*camera);

    // The order counts from here on: names, panel and settings are handed the objects, and the
    // last two the cameras as well, so both must exist by now.
    m_Names = SceneObject::Create(QStringLiteral("Names"), Object())->Add<ViewerNames>(*m_Objects);
    m_Panel = std::make_unique<ViewerPanel>(*m_Cameras, *m_Objects);
    // The unique_ptr deletes the panel. This keeps the garbage collector of QML from doing so as
    // well.
    QQmlEngine::setObjectOwnership(m_Panel.get(), QQmlEngine::CppOwnership);
    m_Settings = std::make_unique<ViewerSettings>(*m_Cameras, *m_Objects);
    Keep(MainLoop::Quitting.Subscribe([this] { m_Settings->Save(); }));

    // The size at the start counts as the one in effect, so a first "resolution" with the same
    // numbers is confirmed at once.
    m_CurrentWidth = Screen::Width();
    m_CurrentHeight = Screen::Height();
    ViewerScript::Register(*this);
}

void SoccerScript::BuildField(Camera& camera)
{
    FieldDefinitions::Initialize();
    const FieldModel field;
    // The design lends its sky, grass, light, reach of the ground and far plane. No stands are
    // built from it; round the field there are only the trees below.
    const StadiumDesign& design = StadiumDesign::Of(StadiumDesign::STADIUM_MODEL::DEFAULT_SOCCER);
    const View3DEnvironmentSettings& environment = design.EnvironmentFor(field.currentTexture);
    StadiumParts::Paint(*StadiumParts::AddSky(Object()), environment);
    m_Ground = std::make_unique<Ground3D>(Object());
    m_Ground->SetReach(design.groundReach);
    m_Ground->ShowDrawing(field, design.grass);
    FieldEquipment(Object()).Show(field, false);
    // Trees stand flat, and cameras up to 90 metres high: far enough away not to be seen from above.
    StadiumBuilder surroundings({});
    surroundings.Band(StadiumBuilder::Surface::TREES, {120, 0}, {120, 26});
    surroundings.Band(StadiumBuilder::Surface::TREES, {100, 0}, {100, 18});
    StadiumParts::Add(Object(), surroundings);

    camera.ClearColor = environment.sky.horizon;
    camera.FarPlane = design.camera.clipMax;
    // The camera gets a copy of the light, not a pointer into the design.
    camera.SetLight(std::make_shared<Daylight>(environment.light));
}

void SoccerScript::OnStarted()
{
    // Without the port the viewer stays open and only says so. Take() then has nothing to give in
    // any frame.
    if (!m_Reception.Start())
        DialogController::Say(QuendaManager::GetOwnText(QStringLiteral("viewerIsOpen")));
}

void SoccerScript::OnFrame()
{
    // Lines are carried out in the order in which they came. A standard exception is caught for
    // each line by itself, so those after a bad one still run.
    for (const QString& line : m_Reception.Take())
        ProcessMessage(line);
    // Escape acts as the Cancel button of an open dialog, and ends the program only when there is
    // none.
    if (Input::IsKeyDown(Qt::Key_Escape))
        DialogController::IsDialogOpen() ? DialogController::CancelButtonClicked() : MainLoop::Quit();
    const auto isLifted = [](const Input::Touch& touch) {
        return touch.phase == Input::Phase::ENDED || touch.phase == Input::Phase::CANCELLED;
    };
    // With several fingers on the screen, lifting one is enough to end the free steering. A
    // cancelled touch counts as lifted.
    if (Input::IsButtonUp(0) || std::ranges::any_of(Input::Touches(), isLifted))
        m_Cameras->Free = ViewerCameras::FreeMode::NONE;
}

void SoccerScript::OnLateFrame()
{
    // The user may take many frames to answer the file dialog. IsRunning() keeps a second export
    // from starting meanwhile.
    if (m_Panel->IsPictureWanted() && !m_Export.IsRunning())
        m_Export = StartTask(ExportImage());
    m_Panel->StepFrame();
    // Hold() comes before TakeMovement(), as it notes the place from which movement is measured;
    // in the frame in which holding begins, the movement is therefore about zero. StepFrame() runs
    // even without a pointer that steers, because it also serves the panel's buttons and the other
    // program.
    m_Pointer.Hold(m_Panel->IsSteered() && Input::Touches().empty());
    m_Cameras->StepFrame(m_Pointer.TakeMovement());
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
    // Built at the first call and then shared. The functions capture nothing and get the viewer as
    // an argument, so the table isn't tied to one instance. Arguments are numbered from 1.
    static const std::map<QString, Command> s_Commands = {
        {QStringLiteral("add"), [](SoccerScript& viewer, Message m) { viewer.m_Objects->Add(m); }},
        {QStringLiteral("move"),
         [](SoccerScript& viewer, Message m) {
             // A move takes fields 2 and 4 and passes over field 3. An id that isn't on the field
             // is ignored.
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
             // The flag is true when side and team have the same number: team 0 on the left and
             // team 1 on the right give true, team 1 on the left gives false. A side other than
             // these two does nothing.
             if (side == 0 || side == 1)
                 viewer.m_Objects->FlipTeam(team, side == team);
         }},
        {QStringLiteral("show_team"),
         [](SoccerScript& viewer, Message m) {
             // Edit() serves as the test for a team here; when it gives null, the command does
             // nothing.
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
        {QStringLiteral("logo"),
         [](SoccerScript& viewer, Message m) {
             const int team = m.Integer(2);
             if (const std::shared_ptr<Picture> logo = ReadPicture(m.Text(1)))
                 viewer.m_Panel->SetLogo(team, logo->ToImage());
         }},
        {QStringLiteral("tcolor"),
         [](SoccerScript& viewer, Message m) {
             const int team = m.Integer(1);
             // Channels come as 0 to 255 and are kept as 0 to 1: 51 becomes 0.2.
             const Color color{float(m.Integer(2)) / 255, float(m.Integer(3)) / 255, float(m.Integer(4)) / 255};
             if (ViewerObjects::IsTeam(team))
                 viewer.m_Names->SetColor(team, color);
         }},
        {QStringLiteral("ui"), [](SoccerScript& viewer, Message m) { viewer.m_Panel->Switch(m.Flag(1)); }},
        {QStringLiteral("lang"), [](SoccerScript& viewer, Message m) { viewer.m_Panel->SetLanguage(m.Integer(1)); }},
        {QStringLiteral("appdir"), [](SoccerScript& viewer, Message m) { viewer.m_DataDirectory = m.Text(1); }},
        {QStringLiteral("camera"),
         [](SoccerScript& viewer, Message m) { viewer.m_Cameras->MoveToCamera(m.Integer(1)); }},
        {QStringLiteral("move_camera"),
         [](SoccerScript& viewer, Message m) { viewer.m_Cameras->Remote.moving = m.Integer(1); }},
        {QStringLiteral("rotate_camera"),
         [](SoccerScript& viewer, Message m) { viewer.m_Cameras->Remote.turning = m.Integer(1); }},
        {QStringLiteral("zoom"),
         [](SoccerScript& viewer, Message m) { viewer.m_Cameras->Remote.zooming = m.Integer(1); }},
        {QStringLiteral("zoom_value"),
         [](SoccerScript& viewer, Message m) { viewer.m_Cameras->ZoomCameraToValue(float(m.Integer(1))); }},
        {QStringLiteral("quality"),
         [](SoccerScript&, Message m) {
             // Levels 0 to 3 give 1, 2, 4 and 8 samples; a level of 7 is held at 3 and gives 8. As
             // nothing in the scene has moved, it has to be marked as changed to be drawn anew.
             SceneView::Samples = 1 << std::clamp(m.Integer(1), 0, 3);
             Scene::MarkChanged();
         }},
        {QStringLiteral("resolution"), [](SoccerScript& viewer, Message m) { viewer.SetResolution(m); }},
        {QStringLiteral("load"), [](SoccerScript& viewer, Message m) { viewer.m_Settings->Load(m.Text(1)); }},
        {QStringLiteral("stop"), [](SoccerScript& viewer, Message) { viewer.m_Reception.Stop(); }},
    };
    // An unknown command is passed over without a log entry. Its "ack" went out when it arrived,
    // so the other program doesn't learn of it.
    if (const auto command = s_Commands.find(message.Command()); command != s_Commands.end())
        command->second(*this, message);
}

void SoccerScript::SetTexture(const ViewerMessage& message)
{
    const int slot = message.Integer(2);
    const std::shared_ptr<Picture> picture = ReadPicture(message.Text(1));
    if (!picture)
        return;
    // Slots 4 and 5 belong to the names and become index 0 and 1 there: slot 5 calls SetGround(1,
    // …). The other slots are kits.
    if (slot == 4 || slot == 5)
        m_Names->SetGround(slot - 4, picture->ToImage());
    else
        m_Objects->SetKit(slot, picture);
}

void SoccerScript::SetResolution(const ViewerMessage& message)
{
    const int width = message.Integer(1);
    const int height = message.Integer(2);
    // The same size again changes nothing, so there is no frame to wait for. Each path through
    // here must lead to ConfirmResolution(), or the reception would stand still.
    if (width == m_CurrentWidth && height == m_CurrentHeight)
        return m_Reception.ConfirmResolution();
    m_CurrentWidth = width;
    m_CurrentHeight = height;
    StartTask(ConfirmNextFrame());
}

Task SoccerScript::ConfirmNextFrame()
{
    // In the meantime CommandReception leaves further datagrams in the socket; ConfirmResolution()
    // then fetches them itself, without waiting for a new one to arrive.
    co_await Wait::NextFrame();
    m_Reception.ConfirmResolution();
}

// ---- Pictures for people

Task SoccerScript::ExportImage()
{
    // Tells the panel that the export is over on each way out, also after a cancelled dialog or an
    // exception. As the first guard it runs last, when the samples have been put back.
    const auto isOver = qScopeGuard([this] { m_Panel->PictureIsMade(); });
    // Shared with the callback, so that an answer still has a place to go should this task have
    // ended before it. No value means that the dialog is open, an empty string that no file was
    // chosen.
    const auto path = std::make_shared<std::optional<QString>>();
    SystemFileDialog::Ask({.isOpen = false,
                           .title = m_Panel->Text(QStringLiteral("savePicture")),
                           .filter = m_Panel->Text(QStringLiteral("pictureFile")) + QStringLiteral("|*.png"),
                           .folder = m_DataDirectory.isEmpty() ? Storage::DocumentsFolder() : m_DataDirectory,
                           .name = {}},
                          [path](const QString& chosen) { *path = chosen; });
    const auto isAnswered = [path] { return path->has_value(); };
    co_await Wait::Until(isAnswered);
    if ((*path)->isEmpty())
        co_return;

    // The exchange in the capture raises the samples at once and remembers the old number, which
    // the guard puts back. At quality 1 that means from 2 to 8 and back to 2.
    const auto quality = qScopeGuard([samples = std::exchange(SceneView::Samples, BEST_QUALITY)] {
        SceneView::Samples = samples;
        Scene::MarkChanged();
    });
    // A scene at rest isn't drawn again by itself, so the raised samples would have no effect
    // without this.
    Scene::MarkChanged();
    co_await Wait::EndOfFrame(); // it is drawn
    // RGB888 has no alpha channel, so nothing in the saved picture can be transparent.
    const QImage picture = Interface::Window()->grabWindow().convertToFormat(QImage::Format_RGB888);
    QByteArray png;
    QBuffer buffer(&png);
    // The PNG is made in memory first, so a failed encoding doesn't touch the disk. Either failure
    // leads to the same message below.
    if (picture.save(&buffer, "PNG") && Storage::Write(**path, png))
        co_return;
    Log::Error(QStringLiteral("The picture could not be saved: ") + **path);
    DialogController::Say(QuendaManager::GetOwnText(QStringLiteral("notSavedHere")));
}
