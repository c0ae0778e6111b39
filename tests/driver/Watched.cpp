/*
 * Serves tests that use a real mouse and keys, in two separate roles. RunWatched() runs the
 * program with its real clock and answers questions from standard input: a notifier stores the
 * line it reads, and the next drawn frame takes it, has Answer() work it out and prints one line.
 * OfferFile() shows a small window as the source of a file drag. Both run in Qt's event loop, and
 * both flush each line, since the other process waits for it.
 */
#include "driver/Watched.h"

#include "app/Program.h"
#include "app/SecondStart.h"
#include "engine/Interface.h"
#include "engine/MainLoop.h"
#include "engine/Screen.h"
#include "engine/Script.h"

#include <QDrag>
#include <QFile>
#include <QGuiApplication>
#include <QMimeData>
#include <QRasterWindow>
#include <QScreen>
#include <QSocketNotifier>
#include <QTextStream>
#include <QUrl>

#include <optional>

#define emit // the next header uses it
#include <QtQml/private/qabstractanimationjob_p.h>
#undef emit

namespace {

/// What a mouse goes for stays where it is, and everything that was pressed has had its effect.
bool Rests()
{
    QQmlAnimationTimer& moves = *QQmlAnimationTimer::instance();
    // An animation that was started just now is not yet among the running ones, so pending starts
    // are asked for as well.
    return !Script::IsBusy() && moves.runningAnimationCount() == 0 && !moves.hasStartAnimationPending();
}

/// Its size, once the desktop shows what the window has drawn last.
QByteArray ShownSize(Window& window)
{
    // Both pictures are brought to the same format first, as a difference in format alone would
    // make them unequal. Until the desktop has caught up the answer is empty, and the question has
    // to be asked again.
    const QImage shown = window.screen()->grabWindow(window.winId()).toImage().convertToFormat(QImage::Format_RGB32);
    const QImage drawn = window.grabWindow().convertToFormat(QImage::Format_RGB32);
    return shown == drawn ? QByteArray::number(drawn.width()) + 'x' + QByteArray::number(drawn.height()) : QByteArray();
}

QByteArray Answer(const QString& question, Window& window)
{
    if (!Rests())
        return {};
    if (question == "state")
        return WriteJson(Script::State(), {});
    if (question == "shown")
        return ShownSize(window);
    // "state" and "shown" are taken by the questions above, so elements with these names cannot be
    // looked up.
    const std::optional<Rect> place = Interface::RectOf(question);
    if (!place)
        return {};
    const Vector2 center = place->Center();
    // Elements are measured from the bottom, windows from the top: in a height of 768 a center at
    // 700 lies 68 below the upper edge.
    const QPoint onScreen = window.mapToGlobal(QPoint(int(center.x), int(Screen::Height() - center.y)));
    return QByteArray::number(onScreen.x()) + ' ' + QByteArray::number(onScreen.y());
}

class FileWindow : public QRasterWindow
{
public:
    explicit FileWindow(const QString& path) : m_Path(path) {}

protected:
    void exposeEvent(QExposeEvent* event) override
    {
        QRasterWindow::exposeEvent(event);
        // A window can be exposed repeatedly. The exchange lets only the first real exposure
        // speak, and an event while hidden leaves the flag alone.
        if (isExposed() && !std::exchange(m_WasShown, true))
            QTextStream(stdout) << "shown" << Qt::endl;
    }
    void mousePressEvent(QMouseEvent*) override
    {
        auto* files = new QMimeData;
        files->setUrls({QUrl::fromLocalFile(m_Path)});
        auto* drag = new QDrag(this);
        // Connected before exec(), which does not return until the drag is over. Another action
        // than IgnoreAction means that the window below the mouse accepts the file.
        connect(drag, &QDrag::actionChanged, [](Qt::DropAction action) {
            if (action != Qt::IgnoreAction)
                QTextStream(stdout) << "taken" << Qt::endl;
        });
        drag->setMimeData(files);
        drag->exec(Qt::CopyAction | Qt::MoveAction);
    }

private:
    const QString m_Path;
    bool m_WasShown = false;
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
    // Unbuffered, because lines that were read ahead into a buffer would no longer wake the
    // notifier.
    if (!input.open(stdin, QIODevice::ReadOnly | QIODevice::Unbuffered))
        return 1;
    std::optional<QString> question;
    QSocketNotifier asked(input.handle(), QSocketNotifier::Read);
    QObject::connect(&asked, &QSocketNotifier::activated, &asked, [&] {
        const QByteArray line = input.readLine();
        // A blank line still has its line break, so an empty result means the end of input. A
        // closed input stays readable, and the notifier would fire without pause.
        asked.setEnabled(!line.isEmpty()); // whoever asked has gone
        question = QString::fromUtf8(line).trimmed();
    });
    const Subscription drawing = MainLoop::Drawing.Subscribe([&] { // where things are is settled by then
        // The exchange empties the slot, so a question is answered in one frame only.
        if (question)
            QTextStream(stdout) << "> " << Answer(*std::exchange(question, std::nullopt), window) << Qt::endl;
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
