#include "driver/Watched.h"

#include "app/Program.h"
#include "app/SecondStart.h"
#include "engine/Interface.h"
#include "engine/Screen.h"
#include "engine/Script.h"

#include <QDrag>
#include <QFile>
#include <QGuiApplication>
#include <QMimeData>
#include <QRasterWindow>
#include <QSocketNotifier>
#include <QTextStream>
#include <QUrl>

namespace {

QByteArray Answer(const QString& question, const Window& window)
{
    if (question == "state")
        return WriteJson(Script::IsBusy() ? Json() : Script::State(), {});
    const std::optional<Rect> place = Interface::RectOf(question);
    if (!place)
        return {};
    const Vector2 center = place->Center();
    const QPoint onScreen = window.mapToGlobal(QPoint(int(center.x), int(Screen::Height() - center.y)));
    return QByteArray::number(onScreen.x()) + ' ' + QByteArray::number(onScreen.y());
}

class FileWindow : public QRasterWindow
{
public:
    explicit FileWindow(const QString& path) : m_Path(path) {}

protected:
    void mousePressEvent(QMouseEvent*) override
    {
        auto* files = new QMimeData;
        files->setUrls({QUrl::fromLocalFile(m_Path)});
        auto* drag = new QDrag(this);
        drag->setMimeData(files);
        drag->exec(Qt::CopyAction | Qt::MoveAction);
    }

private:
    const QString m_Path;
};

} // namespace

int RunWatched()
{
    Program::ReadArguments();
    SecondStart start;
    if (!start.IsFirst({}))
        return 1;
    Program program;
    start.Receive();
    Window& window = program.MainWindow();
    QFile input;
    if (!input.open(stdin, QIODevice::ReadOnly | QIODevice::Unbuffered))
        return 1;
    QSocketNotifier asked(input.handle(), QSocketNotifier::Read);
    QObject::connect(&asked, &QSocketNotifier::activated, &asked, [&] {
        const QByteArray line = input.readLine();
        asked.setEnabled(!line.isEmpty()); // whoever asked has gone
        QTextStream(stdout) << "> " << Answer(QString::fromUtf8(line).trimmed(), window) << Qt::endl;
    });
    window.showMaximized();
    window.Run();
    return QGuiApplication::exec();
}

int OfferFile(const QString& path)
{
    FileWindow window(path);
    window.setTitle(QStringLiteral("Files"));
    window.setGeometry(40, 40, 200, 120);
    window.show();
    return QGuiApplication::exec();
}
