#include "viewer/ViewerScript.h"

#include "engine/Renderer.h"
#include "engine/Script.h"
#include "ui/dialogs/SystemFileDialog.h"
#include "viewer/SoccerScript.h"

#include <QFileInfo>
#include <QUdpSocket>

#include <stdexcept>

namespace {

Json ToJson(Vector3 place)
{
    return {place.x, place.y, place.z};
}

Json ToJson(int id, const ViewerObjects::Placed& placed, const QString& label)
{
    const SceneObject& object = *placed.object;
    return {{"id", id},
            {"tag", object.Tag.toStdString()},
            {"position", ToJson(object.LocalPosition())},
            {"angle", object.LocalEuler().y},
            {"scale", ToJson(object.LocalScale())},
            {"shown", object.FindBelow<Renderer>()->IsEnabled()},
            {"label", label.isEmpty() ? Json() : Json(label)}};
}

Json ToJson(const ViewerCameras& cameras)
{
    const ViewerCameras::View& view = cameras.Current();
    return {{"preset", cameras.Preset()},
            {"position", ToJson(view.place)},
            {"yaw", view.yaw},
            {"pitch", view.pitch},
            {"fieldOfView", view.fieldOfView}};
}

/// What the other program does: sends a line and waits for the answer.
void Send(const QStringList& arguments)
{
    constexpr quint16 COMMANDS = 10666, ANSWERS = 11666;
    static bool s_IsWaiting = false;
    static const bool s_IsRegistered = [] {
        Script::RegisterBusy([] { return s_IsWaiting; });
        return true;
    }();
    (void)s_IsRegistered;
    auto* const socket = new QUdpSocket();
    if (!socket->bind(QHostAddress::LocalHost, ANSWERS)) {
        socket->deleteLater();
        throw std::runtime_error("Another program waits for the viewer's answers");
    }
    s_IsWaiting = true;
    QObject::connect(socket, &QUdpSocket::readyRead, socket, [socket] {
        s_IsWaiting = false;
        socket->close();
        socket->deleteLater();
    });
    socket->writeDatagram(arguments.join(QLatin1Char(' ')).toUtf8(), QHostAddress::LocalHost, COMMANDS);
}

} // namespace

void ViewerScript::Register(SoccerScript& viewer)
{
    Script::Register(QStringLiteral("Send"), Send);
    Script::Register(QStringLiteral("PickFile"), [](const QStringList& arguments) {
        SystemFileDialog::Answer(arguments.isEmpty() ? QString() : QFileInfo(arguments[0]).absoluteFilePath());
    });
    Script::RegisterState(QStringLiteral("objects"), [handle = Handle<SoccerScript>(&viewer)] {
        Json objects = Json::array();
        if (handle)
            for (const auto& [id, placed] : handle->Objects().All())
                objects.push_back(ToJson(id, placed, handle->Names().TextOver(placed)));
        return objects;
    });
    Script::RegisterState(QStringLiteral("camera"), [handle = Handle<SoccerScript>(&viewer)] {
        return handle ? ToJson(handle->Cameras()) : Json();
    });
}
