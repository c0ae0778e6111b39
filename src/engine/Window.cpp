#include "engine/Window.h"

#include "engine/Clock.h"
#include "engine/HeldKeys.h"
#include "engine/Input.h"
#include "engine/Interface.h"
#include "engine/MainLoop.h"
#include "engine/Scene.h"
#include "engine/SceneView.h"
#include "engine/Screen.h"

#include <QAbstractAnimation>
#include <QFileInfo>
#include <QGuiApplication>
#include <QMimeData>
#include <QQuickStyle>
#include <QScreen>
#include <QStyleHints>
#include <QThread>
#include <QtQuick/private/qquickdeliveryagent_p_p.h>
#include <QtQuick/private/qquickwindow_p.h>

#include <algorithm>
#include <cmath>
#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <string_view>

namespace {

volatile std::sig_atomic_t askedToEnd = 0;
bool isRunning = false;

/// The key by which shortcuts know it. Where the only keyboard layout has no Latin letters, its place says which one it
/// would be; Qt finds that out by itself as long as there is another layout.
Qt::Key ShortcutKey(const QKeyEvent& event)
{
    constexpr int LATIN_END = 0x100;
    constexpr int LETTERS_END = 0x01000000; // what is no letter, such as the arrows, follows
#ifdef Q_OS_WIN
    constexpr int FIRST_PLACE = 0;
#else
    constexpr int FIRST_PLACE = 8;
#endif
    static constexpr std::string_view PLACES = "..1234567890....QWERTYUIOP....ASDFGHJKL.....ZXCVBNM";
    const auto place = size_t(event.nativeScanCode()) - FIRST_PLACE;
    const bool isForeign = event.key() >= LATIN_END && event.key() < LETTERS_END;
    return static_cast<Qt::Key>(isForeign && place < PLACES.size() && PLACES[place] != '.' ? PLACES[place]
                                                                                           : event.key());
}

/// Takes nothing down, as it may still be in use. Choices are on the disk as soon as they are made.
[[noreturn]] void EndAtOnce(int code)
{
    std::fflush(nullptr);
    std::_Exit(code);
}

/// When the display goes away, Qt and the X libraries call exit() from wherever they are. That destroys what belongs to
/// the thread first, while all else is whole: what is unsaved is kept, as far as that needs no display.
struct EndOfDisplay
{
    ~EndOfDisplay()
    {
        if (!isRunning)
            return;
        std::atexit([] { EndAtOnce(1); }); // if it does need one, and exit() is called again
        MainLoop::SetPaused(true);
        MainLoop::Quit();
        EndAtOnce(1);
    }
};

/// By the machine, by Ctrl+C, or with the terminal that the program was started in. Whoever began it with "nohup" wants
/// it to outlive that.
void ListenForTheEnd()
{
    const auto end = [](int) { askedToEnd = 1; };
    for (const int signal : {SIGTERM, SIGINT})
        std::signal(signal, end);
#ifdef Q_OS_UNIX
    if (std::signal(SIGHUP, end) == SIG_IGN)
        std::signal(SIGHUP, SIG_IGN);
    std::signal(SIGPIPE, SIG_IGN); // nobody reads the log any more
#endif
}

QStringList FilesIn(const QMimeData* dropped)
{
    QStringList files;
    for (const QUrl& url : dropped->urls())
        if (url.isLocalFile())
            files.append(url.toLocalFile());
    return files;
}

/// Without a running animation Qt hands the timers of QML to the machine's clock.
class EndlessAnimation : public QAbstractAnimation
{
public:
    int duration() const override { return -1; }

protected:
    void updateCurrentTime(int) override {}
};

} // namespace

void Window::Prepare()
{
    // One thread and contexts that share: a picture drawn for an export is the picture on the screen.
    qputenv("QSG_RENDER_LOOP", "basic");
    qputenv("QT_OPENGL_NO_SANITY_CHECK", "1"); // whether there could be several threads: it takes a context to find out
    // Of two quick taps Qt makes a double click and drops the second, which a button then misses. The board knows
    // double taps by itself.
    qputenv("QT_DBL_TAP_DIST", "-1");
    QCoreApplication::setAttribute(Qt::AA_ShareOpenGLContexts);
    QQuickWindow::setGraphicsApi(QSGRendererInterface::OpenGL);
    QQuickStyle::setStyle(QStringLiteral("Basic"));
    // Where there is no session bus, the accessibility bridge has one started: by a fork beside running threads, which
    // now and then never comes back.
    if (!qEnvironmentVariableIsSet("DBUS_SESSION_BUS_ADDRESS") &&
        !QFileInfo::exists(qEnvironmentVariable("XDG_RUNTIME_DIR") + QStringLiteral("/bus")))
        qputenv("DBUS_SESSION_BUS_ADDRESS", "disabled:");
}

Window::Window() : m_KeepsClockRunning(std::make_unique<EndlessAnimation>())
{
    setTitle(QStringLiteral("Veldrin"));
    setColor(Qt::black);
    setResizeMode(SizeRootObjectToView);
    resize(1024, 768);
    SceneView::RegisterType();
    Interface::SetWindow(this);
    qGuiApp->installEventFilter(this);
    KeepHeldKeysDown();
    m_AnimationClock.install();
    m_KeepsClockRunning->start();
    m_Drawing = MainLoop::Drawing.Subscribe([this] { Draw(); });
    connect(this, &QWindow::screenChanged, this, &Window::UpdateScreen);
    connect(qGuiApp, &QGuiApplication::commitDataRequest, this, [this] {
        m_SessionEnds = true;
        MainLoop::SetPaused(true);
    });
    connect(qGuiApp, &QGuiApplication::applicationStateChanged, this, [this](Qt::ApplicationState state) {
        if (state == Qt::ApplicationSuspended) {
            MainLoop::SetPaused(true);
        } else if (state == Qt::ApplicationActive) {
            m_SessionEnds = false; // someone called it off
            MainLoop::SetPaused(false);
        }
    });
}

Window::~Window()
{
    isRunning = false;
    m_KeepsClockRunning->stop();
    Interface::SetWindow(nullptr);
}

void Window::Run()
{
    ListenForTheEnd();
    isRunning = true;
    thread_local const EndOfDisplay end;
    m_RunTime.start();
    ScheduleFrame();
}

void Window::ScheduleFrame()
{
    const double now = static_cast<double>(m_RunTime.nsecsElapsed()) / 1e6;
    const bool isAwaited = (isExposed() && m_DrawnScene == 0) || Clock::IsRecording(); // the first picture, or a video
    m_NextFrame = isAwaited ? now : std::max(m_NextFrame + 1000.0 / Clock::TargetFrameRate(), now);
    m_FrameTimer.start(static_cast<int>(m_NextFrame - now), Qt::PreciseTimer, this);
}

void Window::timerEvent(QTimerEvent* event)
{
    if (event->timerId() != m_FrameTimer.timerId()) {
        QQuickView::timerEvent(event);
        return;
    }
    if (askedToEnd) {
        if (std::exchange(m_IsEnding, true))
            EndAtOnce(0);
        m_FrameTimer.stop();
        MainLoop::SetPaused(true); // nobody can be asked about unsaved changes
        MainLoop::Quit();
        constexpr int PATIENCE = 1000; // milliseconds: a question of the system's own dialog holds the program for ever
        m_FrameTimer.start(PATIENCE, this);
        return;
    }
    m_WasExposed |= isExposed();
    // A dialog of the system runs an event loop of its own, perhaps from within a frame: none is stepped meanwhile.
    if (m_WasExposed && QThread::currentThread()->loopLevel() <= 1)
        StepFrame();
    ScheduleFrame();
}

void Window::StepFrame(bool isSeen)
{
    m_IsSeen = isSeen;
    // Whatever the interface makes of touches and timers comes before the frame whose input holds them.
    QQuickWindowPrivate::get(this)->deliveryAgentPrivate()->flushFrameSynchronousEvents(this);
    m_AnimationClock.advance();
    MainLoop::StepFrame();
}

void Window::Draw()
{
    QQuickWindowPrivate::get(this)->polishItems(); // layout is settled in each frame, also when nothing is drawn
    if (!isExposed() || !m_IsSeen)
        return;
    constexpr double SHOW_EVERY = 0.25; // seconds: a video that is made is ready the sooner
    if (Clock::IsRecording() && Clock::RealTime() - m_DrawnTime < SHOW_EVERY)
        return;
    m_DrawnTime = Clock::RealTime();
    if (m_DrawnScene == 0)
        grabWindow(); // so that the interface's programs are compiled beside the scene's (SceneRenderer::WarmUp)
    const unsigned scene = Scene::ChangeCount();
    if (scene != std::exchange(m_DrawnScene, scene))
        m_PictureChanged |= SceneView::DrawAll();
    m_PictureChanged |= QQuickWindowPrivate::get(this)->dirtyItemList != nullptr;
    if (!std::exchange(m_PictureChanged, std::exchange(m_IsResized, false)))
        return;
    update(); // Qt Quick brings nothing to the screen unless the interface asks for it
    QEvent request(QEvent::UpdateRequest);
    QQuickView::event(&request);
}

qint64 Window::AnimationClock::elapsed() const
{
    return static_cast<qint64>((Clock::Time() - m_Start) * 1000.0);
}

void Window::AnimationClock::start()
{
    m_Start = Clock::Time();
    QAnimationDriver::start();
}

bool Window::eventFilter(QObject* receiver, QEvent* event)
{
    if (receiver == this)
        ReportInput(event);
    return false;
}

bool Window::event(QEvent* event)
{
    switch (event->type()) {
    case QEvent::UpdateRequest: // comes by the machine's clock, when the frame that saw the change has drawn it
        return true;
    case QEvent::Show:
        MainLoop::SetPaused(false);
        break;
    case QEvent::Hide:
        MainLoop::SetPaused(true);
        break;
    case QEvent::WindowStateChange:
        MainLoop::SetPaused(windowStates().testFlag(Qt::WindowMinimized));
        break;
    case QEvent::DragEnter:
    case QEvent::DragMove:
    case QEvent::Drop: {
        auto* drop = static_cast<QDropEvent*>(event);
        const QStringList files = FilesIn(drop->mimeData());
        if (files.isEmpty())
            break;
        drop->setDropAction(Qt::CopyAction); // whoever was told of a move would delete the file
        drop->accept();
        if (event->type() == QEvent::Drop)
            for (const QString& file : files)
                MainLoop::HandedOver(file);
        return true;
    }
    case QEvent::KeyPress: {
        const auto& pressed = *static_cast<QKeyEvent*>(event);
        const bool isShortcut = pressed.modifiers().testFlag(Qt::ControlModifier);
        QKeyEvent key(QEvent::KeyPress, isShortcut ? ShortcutKey(pressed) : pressed.key(), pressed.modifiers(),
                      pressed.nativeScanCode(), pressed.nativeVirtualKey(), pressed.nativeModifiers(), pressed.text(),
                      pressed.isAutoRepeat(), quint16(pressed.count()), pressed.device());
        key.ignore();
        const bool handled = QQuickView::event(&key);
        event->setAccepted(key.isAccepted());
        if (key.isAccepted()) // a text field took it: no shortcut of the board
            Input::ClaimKey(ShortcutKey(pressed));
        return handled;
    }
    case QEvent::TouchEnd: { // or Qt leaves a mouse there, and names whatever scrolls below it
        const bool handled = QQuickView::event(event);
        QEvent leave(QEvent::Leave);
        QQuickView::event(&leave);
        return handled;
    }
    default:
        break;
    }
    return QQuickView::event(event);
}

void Window::ReportInput(QEvent* event)
{
    switch (event->type()) {
    case QEvent::MouseButtonPress:
    case QEvent::MouseButtonRelease:
    case QEvent::MouseButtonDblClick:
    case QEvent::MouseMove: {
        const auto* mouse = static_cast<QMouseEvent*>(event);
        if (mouse->source() != Qt::MouseEventNotSynthesized) // made from a touch or a pen, which were reported already
            return;
        Input::AddMouseMove(ToScreen(mouse->position()));
        if (mouse->button() == Qt::LeftButton || mouse->button() == Qt::RightButton)
            Input::AddButton(mouse->button() == Qt::LeftButton ? 0 : 1, event->type() != QEvent::MouseButtonRelease);
        return;
    }
    case QEvent::Wheel:
        Input::AddWheel(static_cast<float>(static_cast<QWheelEvent*>(event)->angleDelta().y()) / 120.0f);
        return;
    case QEvent::TouchBegin:
    case QEvent::TouchUpdate:
    case QEvent::TouchEnd:
        ReportTouches(*static_cast<QTouchEvent*>(event));
        return;
    case QEvent::TouchCancel:
        m_Fingers.clear();
        Input::CancelTouches();
        return;
    case QEvent::TabletPress:
    case QEvent::TabletMove:
    case QEvent::TabletRelease: {
        const auto* pen = static_cast<QTabletEvent*>(event);
        Input::AddPen(pen->buttons().testFlag(Qt::LeftButton), ToScreen(pen->position()));
        return;
    }
    case QEvent::KeyPress:
    case QEvent::KeyRelease: {
        const auto* key = static_cast<QKeyEvent*>(event);
        const bool down = event->type() == QEvent::KeyPress;
        const quint32 place = key->nativeScanCode();
        if (key->isAutoRepeat() || (down && m_PressedKeys.contains(place)))
            return;
        // Under the name it went down with: without its modifier "<" comes up as a comma, and on an Arabic keyboard the
        // S of Ctrl+S as a letter of that language.
        if (down && place != 0)
            m_PressedKeys[place] = ShortcutKey(*key);
        Input::AddKey(static_cast<Qt::Key>(m_PressedKeys.value(place, key->key())), down);
        if (!down)
            m_PressedKeys.remove(place);
        return;
    }
    case QEvent::FocusOut:
        m_PressedKeys.clear();
        Input::ReleaseAll();
        return;
    default:
        return;
    }
}

void Window::ReportTouches(const QTouchEvent& event)
{
    for (const QEventPoint& point : event.points()) {
        if (point.state() == QEventPoint::Stationary)
            continue;
        const Vector2 position = ToScreen(point.position());
        if (point.state() == QEventPoint::Released)
            m_Fingers.remove(point.id());
        else
            m_Fingers[point.id()] = {event.pointingDevice(), position};
        const Input::Phase phase = point.state() == QEventPoint::Pressed    ? Input::Phase::BEGAN
                                   : point.state() == QEventPoint::Released ? Input::Phase::ENDED
                                                                            : Input::Phase::MOVED;
        const QSizeF size = point.ellipseDiameters() * effectiveDevicePixelRatio();
        Input::AddTouch(point.id(), phase, position, static_cast<float>(std::max(size.width(), size.height())));
    }
    // A device tells of all its fingers each time: one that is missing was lifted where no one saw it.
    for (auto finger = m_Fingers.begin(); finger != m_Fingers.end();) {
        const bool reports =
            finger->device != event.pointingDevice() ||
            std::ranges::any_of(event.points(), [&](const QEventPoint& point) { return point.id() == finger.key(); });
        if (!reports)
            Input::AddTouch(finger.key(), Input::Phase::ENDED, finger->position);
        finger = reports ? std::next(finger) : m_Fingers.erase(finger);
    }
}

Vector2 Window::ToScreen(QPointF place) const
{
    const QPointF pixels = place * effectiveDevicePixelRatio();
    return {static_cast<float>(pixels.x()), Screen::Height() - static_cast<float>(pixels.y())};
}

void Window::exposeEvent(QExposeEvent*)
{
    m_PictureChanged = true; // drawn with the next frame: Qt Quick would do so at once, in the middle of one
    if (m_FrameTimer.isActive() && isExposed() && !std::exchange(m_WasExposed, true))
        m_FrameTimer.start(0, this);
}

void Window::resizeEvent(QResizeEvent* event)
{
    m_IsResized = true;
    UpdateScreen();
    QQuickView::resizeEvent(event);
}

void Window::UpdateScreen()
{
    const qreal ratio = effectiveDevicePixelRatio();
    const qreal dpi = screen() ? screen()->logicalDotsPerInch() * ratio : 96.0;
    // Whoever sets the variable says how long an inch is, as tests do.
    const qreal realDpi = screen() && !qEnvironmentVariableIsSet("QT_FONT_DPI") ? screen()->physicalDotsPerInch() : 0.0;
    Screen::SetSize(qRound(width() * ratio), qRound(height() * ratio), float(dpi), float(realDpi * ratio));
    constexpr int SHORTEST_DRAG = 10; // in units of the interface, as are all measures there
    QGuiApplication::styleHints()->setStartDragDistance(
        std::max(SHORTEST_DRAG, int(std::ceil(Screen::FingerSlip() / Interface::UnitScale()))));
}

void Window::closeEvent(QCloseEvent* event)
{
    event->ignore(); // stands until the program has ended, so that nobody takes this for a pause
    if (m_SessionEnds)
        MainLoop::Quit();
    else
        MainLoop::CloseWindow();
}
