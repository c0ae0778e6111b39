#include "viewer/ViewerSettings.h"

#include "engine/Log.h"
#include "engine/Storage.h"
#include "engine/Text.h"

#include <QFile>
#include <QFileInfo>
#include <QRegularExpression>
#include <QScopeGuard>

#include <array>
#include <stdexcept>

namespace {

class SettingsLines
{
public:
    explicit SettingsLines(const QByteArray& bytes)
        : m_Lines(Text::FromFile(bytes).split(QRegularExpression(QStringLiteral("\r\n|\n|\r"))))
    {
    }

    int Integer() { return Checked(Text::ToInt(Next())); }
    float Real() { return Checked(Text::ToFloat(Next())); }
    bool Flag()
    {
        const QString word = Next().trimmed().toLower();
        std::optional<bool> value;
        if (word == QLatin1String("true") || word == QLatin1String("false"))
            value = word == QLatin1String("true");
        return Checked(value);
    }

private:
    QString Next() { return m_Lines.value(m_Read++); }
    template <class Value>
    Value Checked(const std::optional<Value>& value) const
    {
        if (!value)
            throw std::runtime_error("Line " + std::to_string(m_Read) + " of the viewer's settings cannot be read");
        return *value;
    }

    const QStringList m_Lines;
    int m_Read = 0;
};

QString ToText(bool value)
{
    return value ? QStringLiteral("True") : QStringLiteral("False");
}

} // namespace

struct ViewerSettings::Values
{
    int preset;
    std::array<ViewerCameras::View, ViewerCameras::PRESETS> views;
    struct
    {
        bool showsNames, showsNumbers, isShown, isFlipped;
    } sides[2];
    int scale;
};

void ViewerSettings::Read(const QString& path, Values& values)
{
    constexpr qint64 MORE_THAN_EVER = 64 * 1024;
    QFile file(path);
    if (!file.exists())
        return;
    if (!QFileInfo(path).isFile() || !file.open(QIODevice::ReadOnly))
        throw std::runtime_error((path + QStringLiteral(" is no file that can be read")).toStdString());
    const QByteArray bytes = file.read(MORE_THAN_EVER);
    if (bytes.isEmpty())
        return;
    SettingsLines lines(bytes);
    values.preset = lines.Integer();
    for (ViewerCameras::View& stored : values.views) {
        ViewerCameras::View view;
        for (float* value : {&view.place.x, &view.place.y, &view.place.z, &view.yaw, &view.pitch, &view.fieldOfView})
            *value = lines.Real();
        stored = view;
    }
    for (const int team : {ViewerObjects::HOME, ViewerObjects::AWAY}) {
        auto& side = values.sides[team];
        for (bool* value : {&side.showsNames, &side.showsNumbers, &side.isShown, &side.isFlipped})
            *value = lines.Flag();
        if (team == ViewerObjects::HOME)
            values.scale = lines.Integer();
    }
}

ViewerSettings::Values ViewerSettings::Current()
{
    Values values;
    values.preset = m_Cameras.Preset();
    for (int preset = 0; preset < ViewerCameras::PRESETS; ++preset)
        values.views[size_t(preset)] = m_Cameras.Stored(preset);
    for (const int team : {ViewerObjects::HOME, ViewerObjects::AWAY}) {
        const ViewerObjects::Side& side = m_Objects.Of(team);
        values.sides[team] = {side.showsNames, side.showsNumbers, side.isShown, side.isFlipped};
    }
    values.scale = m_Objects.Scale();
    return values;
}

void ViewerSettings::Load(const QString& path)
{
    m_File = path;
    Values values = Current();
    const auto apply = qScopeGuard([&] {
        m_Cameras.MoveToCamera(values.preset);
        for (int preset = 0; preset < ViewerCameras::PRESETS; ++preset)
            m_Cameras.Restore(preset, values.views[size_t(preset)]);
        for (const int team : {ViewerObjects::HOME, ViewerObjects::AWAY}) {
            const auto& stored = values.sides[team];
            ViewerObjects::Side& side = *m_Objects.Edit(team);
            side.showsNames = stored.showsNames;
            side.showsNumbers = stored.showsNumbers;
            m_Objects.ShowTeam(team, stored.isShown);
            m_Objects.FlipTeam(team, stored.isFlipped);
        }
        m_Objects.ScaleObjects(values.scale);
    });
    Read(path, values);
}

void ViewerSettings::Save()
{
    if (m_File.isEmpty())
        return;
    const Values values = Current();
    bool canBeReplaced = !QFileInfo(m_File).isDir();
    try {
        Values before;
        Read(m_File, before);
    } catch (const std::exception&) {
        canBeReplaced = canBeReplaced && Storage::KeepUnreadable(m_File);
    }
    QStringList lines{QString::number(values.preset)};
    for (const ViewerCameras::View& view : values.views)
        for (const float value : {view.place.x, view.place.y, view.place.z, view.yaw, view.pitch, view.fieldOfView})
            lines += Text::FromFloat(value);
    for (const int team : {ViewerObjects::HOME, ViewerObjects::AWAY}) {
        const auto& side = values.sides[team];
        for (const bool value : {side.showsNames, side.showsNumbers, side.isShown, side.isFlipped})
            lines += ToText(value);
        if (team == ViewerObjects::HOME)
            lines += QString::number(values.scale);
    }
#ifdef Q_OS_WIN
    const QString end = QStringLiteral("\r\n");
#else
    const QString end = QStringLiteral("\n");
#endif
    if (!canBeReplaced || !Storage::Write(m_File, (lines.join(end) + end).toUtf8()))
        Log::Error(QStringLiteral("The viewer's settings could not be saved: ") + m_File);
}
