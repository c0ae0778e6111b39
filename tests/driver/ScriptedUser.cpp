#include "driver/ScriptedUser.h"

#include "driver/RandomHands.h"
#include "driver/TabRound.h"
#include "engine/Clock.h"
#include "engine/Interface.h"
#include "engine/MainLoop.h"
#include "engine/Screen.h"
#include "engine/Script.h"
#include "engine/WallClock.h"
#include "engine/WebRequest.h"
#include "export/MailProgram.h"
#include "project/SportWindow.h"

#include <QCoreApplication>
#include <QDesktopServices>
#include <QElapsedTimer>
#include <QFile>
#include <QFileInfo>
#include <QGuiApplication>
#include <QImage>
#include <QKeySequence>
#include <QMimeData>
#include <QScopedValueRollback>
#include <QStyleHints>
#include <QThread>
#include <QThreadPool>

#include <cmath>
#include <functional>

namespace {

/// Taps closer together than this would count as a double tap, on the board or in the interface.
constexpr double TAP_PAUSE = 0.4;

ulong TimeStamp()
{
    return 1 + static_cast<ulong>(std::lround(Clock::Time() * 1000.0));
}

/// "down X Y 2": the second finger.
int FingerIn(const ScriptLine& line)
{
    return line.words.size() > 2 ? int(line.Number(2)) : 1;
}

/// "down X Y 2 90": and how large it is, in pixels.
double SizeIn(const ScriptLine& line)
{
    return line.words.size() > 3 ? line.Number(3) : 1.0;
}

int FramesIn(double seconds)
{
    return static_cast<int>(std::ceil(seconds * Clock::TargetFrameRate() - 1e-6));
}

Qt::KeyboardModifier ModifierOf(Qt::Key key)
{
    switch (key) {
    case Qt::Key_Control:
        return Qt::ControlModifier;
    case Qt::Key_Shift:
        return Qt::ShiftModifier;
    case Qt::Key_Alt:
        return Qt::AltModifier;
    case Qt::Key_Meta:
        return Qt::MetaModifier;
    default:
        return Qt::NoModifier;
    }
}

Qt::Key KeyByName(const QString& name)
{
    static const std::map<QString, Qt::Key> modifiers = {{"ctrl", Qt::Key_Control}, {"control", Qt::Key_Control},
                                                         {"shift", Qt::Key_Shift},  {"alt", Qt::Key_Alt},
                                                         {"meta", Qt::Key_Meta},    {"cmd", Qt::Key_Meta}};
    if (const auto modifier = modifiers.find(name.toLower()); modifier != modifiers.end())
        return modifier->second;
    const QKeySequence sequence = QKeySequence::fromString(name);
    if (sequence.count() != 1 || sequence[0].key() == Qt::Key_unknown)
        throw ScriptError(QStringLiteral("unknown key \"%1\"").arg(name));
    return sequence[0].key();
}

QString TextOf(Qt::Key key, Qt::KeyboardModifiers modifiers)
{
    if (modifiers & ~Qt::ShiftModifier)
        return {};
    if (key == Qt::Key_Return || key == Qt::Key_Enter)
        return QStringLiteral("\r");
    if (key >= Qt::Key_Space && key <= Qt::Key_AsciiTilde) {
        const QChar letter(static_cast<char16_t>(key));
        return modifiers & Qt::ShiftModifier ? QString(letter) : QString(letter.toLower());
    }
    return {};
}

} // namespace

// ---- Lines

ScriptLine ScriptLine::Parse(const QString& line)
{
    ScriptLine parsed;
    const QString text = line.trimmed();
    if (text.isEmpty() || text.startsWith('#'))
        return parsed;
    const qsizetype end = text.indexOf(' ');
    parsed.command = text.left(end);
    parsed.rest = end < 0 ? QString() : text.mid(end + 1);

    QString word;
    bool quoted = false;
    bool begun = false;
    const auto finish = [&] {
        if (begun)
            parsed.words.append(word);
        word.clear();
        begun = false;
    };
    for (qsizetype i = 0; i < parsed.rest.size(); ++i) {
        const QChar letter = parsed.rest[i];
        if (letter == '"') {
            quoted = !quoted;
            begun = true;
        } else if (!quoted && letter.isSpace()) {
            finish();
        } else if (!quoted && !begun && letter == '#' && (i + 1 == parsed.rest.size() || parsed.rest[i + 1] == ' ')) {
            break; // "#" alone begins a remark; "#FF0000" is a word
        } else {
            word.append(letter);
            begun = true;
        }
    }
    if (quoted)
        throw ScriptError(QStringLiteral("missing closing quote"));
    finish();
    return parsed;
}

double ScriptLine::Number(int index) const
{
    bool valid = false;
    const double number = words.value(index).toDouble(&valid);
    if (!valid || !std::isfinite(number))
        throw ScriptError(QStringLiteral("\"%1\" is no number").arg(words.value(index)));
    return number;
}

QPointF ScriptLine::Place(int index) const
{
    return {Number(index), Number(index + 1)};
}

QString ScriptLine::File() const
{
    return QFileInfo(words.join(' ')).absoluteFilePath();
}

void ScriptLine::Expect(int fewest, int most) const
{
    if (words.size() < fewest || words.size() > most)
        throw ScriptError(QStringLiteral("\"%1\" with %2 arguments").arg(command).arg(words.size()));
}

// ---- The user

ScriptedUser::ScriptedUser(Window& window)
    : m_Window(window), m_Finger(QStringLiteral("finger"), 1, QInputDevice::DeviceType::TouchScreen,
                                 QPointingDevice::PointerType::Finger, QInputDevice::Capability::Position, 10, 0),
      m_Pen(QStringLiteral("pen"), 2, QInputDevice::DeviceType::Stylus, QPointingDevice::PointerType::Pen,
            QInputDevice::Capability::Position | QInputDevice::Capability::Pressure, 1, 1)
{
    QWindowSystemInterface::registerInputDevice(&m_Finger);
    QWindowSystemInterface::registerInputDevice(&m_Pen);
    m_Window.installEventFilter(this);
    qGuiApp->installNativeEventFilter(this);
    for (const QString& kind : PAGES)
        QDesktopServices::setUrlHandler(kind, this, "OpenPage");
    m_Ending = MainLoop::Quitting.Subscribe([this] { m_HasEnded = true; });
    MailProgram::StandIn = [](const QString& file) { s_Attached = QUrl::fromLocalFile(file); };
    Script::RegisterState(QStringLiteral("opened"), [this] {
        if (!s_Attached.isEmpty())
            m_Opened = std::exchange(s_Attached, {});
        return m_Opened.isEmpty() ? Json() : Json(m_Opened.toEncoded().toStdString());
    });
    SportWindow::StandIn = [](const QStringList& arguments) { s_Started = arguments.join(QLatin1Char(' ')); };
    Script::RegisterState(QStringLiteral("started"), [] { return Json(s_Started.toStdString()); });
    Script::Register(QStringLiteral("Browse"), [this](const QStringList&) {
        m_Browser = std::make_unique<WebRequest>(QString::fromUtf8(m_Opened.toEncoded()));
        m_Browser->Send();
    });
    Script::RegisterBusy([this] { return m_Browser && !m_Browser->IsDone(); });
}

ScriptedUser::~ScriptedUser()
{
    for (const QString& kind : PAGES)
        QDesktopServices::unsetUrlHandler(kind);
}

void ScriptedUser::Start()
{
    m_Window.show();
    QElapsedTimer waited;
    waited.start();
    while (!m_Window.isExposed()) {
        if (waited.elapsed() > 20000)
            throw ScriptError(QStringLiteral("the window does not appear"));
        QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents | QEventLoop::AllEvents, 100);
    }
    QWindowSystemInterface::handleWindowActivated<QWindowSystemInterface::SynchronousDelivery>(&m_Window);
    Frames(1);
    WaitWhileBusy();
}

bool ScriptedUser::eventFilter(QObject* target, QEvent* event)
{
    switch (event->type()) {
    case QEvent::MouseButtonPress:
    case QEvent::MouseButtonRelease:
    case QEvent::MouseButtonDblClick:
    case QEvent::MouseMove:
    case QEvent::Wheel:
    case QEvent::KeyPress:
    case QEvent::KeyRelease:
    case QEvent::Enter:
    case QEvent::Leave:
    case QEvent::FocusOut:
        return !m_Acting;
    default:
        return QObject::eventFilter(target, event);
    }
}

bool ScriptedUser::nativeEventFilter(const QByteArray& type, void* event, qintptr*)
{
    constexpr int FOCUS_OUT = 10; // XCB_FOCUS_OUT
    constexpr int KIND = 0x7f;    // the other bit tells who sent it
    return type == "xcb_generic_event_t" && (*static_cast<const quint8*>(event) & KIND) == FOCUS_OUT;
}

void ScriptedUser::Do(const ScriptLine& given)
{
    if (m_HasEnded)
        throw ScriptError(QStringLiteral("the program has ended"));
    const ScriptLine line = WithPlaces(given);
    struct Command
    {
        int fewest;
        int most;
        std::function<void(const ScriptLine&)> run;
    };
    constexpr int ANY = 1000;
    const std::map<QString, Command> commands = {
        {"frames", {1, 1, [this](const ScriptLine& l) { Frames(static_cast<int>(l.Number(0))); }}},
        {"wait", {1, 1, [this](const ScriptLine& l) { Frames(FramesIn(l.Number(0))); }}},
        {"later", // the time of day, which stands still otherwise
         {1, 1,
          [](const ScriptLine& l) { WallClock::Fix(WallClock::Utc().addSecs(std::lround(60.0 * l.Number(0)))); }}},
        {"down",
         {2, 4, [this](const ScriptLine& l) { Touch(l.Place(0), Qt::TouchPointPressed, FingerIn(l), SizeIn(l)); }}},
        {"move", {2, 3, [this](const ScriptLine& l) { Touch(l.Place(0), Qt::TouchPointMoved, FingerIn(l)); }}},
        {"up", {2, 3, [this](const ScriptLine& l) { Touch(l.Place(0), Qt::TouchPointReleased, FingerIn(l)); }}},
        {"tap", {2, 2, [this](const ScriptLine& l) { Click(l.Place(0)); }}},
        {"doubletap",
         {2, 2,
          [this](const ScriptLine& l) {
              Tap(l.Place(0), 0.0);
              Tap(l.Place(0), 0.0);
              Frames(FramesIn(TAP_PAUSE));
          }}},
        {"rightclick", {2, 2, [this](const ScriptLine& l) { RightClick(l.Place(0)); }}},
        {"wheel", // the second number is sideways
         {3, 4,
          [this](const ScriptLine& l) { Wheel(l.Place(0), l.Number(2), l.words.size() > 3 ? l.Number(3) : 0.0); }}},
        {"pen", {2, 2, [this](const ScriptLine& l) { Pen(l.Place(0), true); }}}, // its tip touches there
        {"penup", {2, 2, [this](const ScriptLine& l) { Pen(l.Place(0), false); }}},
        {"drag",
         {4, 5, [this](const ScriptLine& l) { Drag(l.Place(0), l.Place(2), l.words.size() > 4 ? l.Number(4) : 0.5); }}},
        {"keydown", {1, 1, [this](const ScriptLine& l) { Key(KeyByName(l.words[0]), true); }}},
        {"keyup", {1, 1, [this](const ScriptLine& l) { Key(KeyByName(l.words[0]), false); }}},
        {"key", {1, 1, [this](const ScriptLine& l) { Chord(l.words[0]); }}},
        {"type", {0, ANY, [this](const ScriptLine& l) { Type(l.rest); }}},
        {"compose", {0, ANY, [this](const ScriptLine& l) { Compose(l.rest); }}},
        {"click",
         {1, ANY,
          [this](const ScriptLine& l) {
              Click(PlaceOf(l.words.join(' ')));
              WaitWhileBusy();
          }}},
        {"call", {1, ANY, [this](const ScriptLine& l) { Call(l.words[0], l.words.mid(1)); }}},
        {"random",
         {3, 3,
          [this](const ScriptLine& l) {
              RandomHands hands(*this, *m_Window.contentItem(), unsigned(l.Number(0)),
                                QFileInfo(l.words[2]).filePath());
              hands.Do(int(l.Number(1)));
              hands.Rest();
          }}},
        {"open", {1, ANY, [this](const ScriptLine& l) { Call("open", {l.File()}); }}},
        {"save", {1, ANY, [this](const ScriptLine& l) { Call("save", {l.File()}); }}},
        {"drop", {1, ANY, [this](const ScriptLine& l) { Drop(l.File()); }}},
        {"close", {0, 0, [this](const ScriptLine&) { Close(); }}},
        {"shot", {1, ANY, [this](const ScriptLine& l) { Shoot(l.File()); }}},
        {"state", {1, ANY, [this](const ScriptLine& l) { Write(l.File(), Script::State()); }}},
        {"tabs",
         {1, ANY,
          [this](const ScriptLine& l) {
              Write(l.File(), TabRound(m_Window, [this](const QString& key) { Chord(key); }).Result());
          }}},
    };
    if (line.command == "size")
        throw ScriptError(QStringLiteral("\"size\" comes before everything else"));
    const auto known = commands.find(line.command);
    if (known == commands.end())
        throw ScriptError(QStringLiteral("unknown command \"%1\"").arg(line.command));
    line.Expect(known->second.fewest, known->second.most);
    // Each tap slips another way, and a new line in a script changes no other one's.
    const QString words = given.command + ' ' + given.words.join(' ');
    m_Slips = Random(qChecksum(words.toUtf8()) + 65536 * m_Lines[words]++);
    known->second.run(line);
}

void ScriptedUser::Frames(int count)
{
    for (int i = 0; i < count; ++i) {
        QCoreApplication::processEvents();
        QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
        m_Window.StepFrame(i == count - 1);                   // most of the time would go into pictures
        constexpr int PATIENCE = 3000;                        // milliseconds, for work that may never end
        QThreadPool::globalInstance()->waitForDone(PATIENCE); // neither threads nor servers know a fixed clock
        if (WebRequest::IsAnyRunning())
            QThread::msleep(1000 / Clock::TargetFrameRate());
    }
}

void ScriptedUser::WaitWhileBusy()
{
    for (int left = FramesIn(120.0); Script::IsBusy(); --left) {
        if (left == 0)
            throw ScriptError(QStringLiteral("the program is still busy after two minutes"));
        Frames(1);
    }
}

// ---- Finger, mouse, keys

void ScriptedUser::Touch(QPointF place, Qt::TouchPointState state, int finger, double size)
{
    const bool isDown = m_Touches.contains(finger);
    if (state == Qt::TouchPointMoved && !isDown) { // nothing touches the screen: only a mouse moves like that
        Mouse(place, Qt::NoButton, Qt::NoButton, QEvent::MouseMove);
        Frames(1);
        return;
    }
    if (isDown == (state == Qt::TouchPointPressed))
        throw ScriptError(isDown ? QStringLiteral("the finger is down already")
                                 : QStringLiteral("the finger is not down"));
    QWindowSystemInterface::TouchPoint& point = m_Touches[finger];
    point.id = finger;
    point.state = static_cast<QEventPoint::State>(state);
    point.pressure = state == Qt::TouchPointReleased ? 0.0 : 1.0;
    if (state == Qt::TouchPointPressed)
        point.area = QRectF(0, 0, size, size);
    point.area.moveCenter(m_Window.mapToGlobal(place));
    QList<QWindowSystemInterface::TouchPoint> points;
    for (const auto& [id, touch] : m_Touches)
        points.append(touch);
    {
        const QScopedValueRollback acting(m_Acting, true);
        QWindowSystemInterface::handleTouchEvent<QWindowSystemInterface::SynchronousDelivery>(
            &m_Window, TimeStamp(), &m_Finger, points, m_Modifiers);
    }
    point.state = QEventPoint::Stationary;
    if (state == Qt::TouchPointReleased)
        m_Touches.erase(finger);
    Frames(1);
}

void ScriptedUser::Tap(QPointF place, double seconds)
{
    constexpr float BESIDE = 3.0f; // pixels
    constexpr float SLIP = 9.0f;
    const auto anyWay = [this](float length) {
        const float angle = m_Slips.Float(0.0f, 6.2832f);
        return QPointF(length * std::cos(angle), length * std::sin(angle));
    };
    place += anyWay(m_Slips.Float(0.0f, BESIDE));
    const QPointF slip = anyWay(SLIP);
    Touch(place, Qt::TouchPointPressed);
    const int steps = std::max(1, FramesIn(seconds) - 1);
    for (int i = 1; i <= steps; ++i)
        Touch(place + slip * i / steps, Qt::TouchPointMoved);
    Touch(place + slip, Qt::TouchPointReleased);
}

void ScriptedUser::Click(QPointF place)
{
    Tap(place, double(m_Slips.Float(0.05f, 0.3f)));
    Frames(FramesIn(TAP_PAUSE));
}

void ScriptedUser::Drag(QPointF from, QPointF to, double seconds)
{
    Touch(from, Qt::TouchPointPressed);
    const int steps = std::max(1, FramesIn(seconds));
    for (int i = 1; i <= steps; ++i)
        Touch(from + (to - from) * i / steps, Qt::TouchPointMoved);
    Frames(FramesIn(double(m_Slips.Float(0.05f, 0.5f)))); // whoever takes care looks before letting go
    Touch(to, Qt::TouchPointReleased);
}

void ScriptedUser::Mouse(QPointF place, Qt::MouseButtons buttons, Qt::MouseButton button, QEvent::Type type)
{
    const QScopedValueRollback acting(m_Acting, true);
    QWindowSystemInterface::handleMouseEvent<QWindowSystemInterface::SynchronousDelivery>(
        &m_Window, TimeStamp(), place, m_Window.mapToGlobal(place), buttons, button, type, m_Modifiers);
}

void ScriptedUser::RightClick(QPointF place)
{
    Mouse(place, Qt::NoButton, Qt::NoButton, QEvent::MouseMove);
    Mouse(place, Qt::RightButton, Qt::RightButton, QEvent::MouseButtonPress);
    Frames(1);
    Mouse(place, Qt::NoButton, Qt::RightButton, QEvent::MouseButtonRelease);
    Frames(1);
}

void ScriptedUser::Wheel(QPointF place, double steps, double sideways)
{
    Mouse(place, Qt::NoButton, Qt::NoButton, QEvent::MouseMove);
    {
        const QScopedValueRollback acting(m_Acting, true);
        QWindowSystemInterface::handleWheelEvent(&m_Window, TimeStamp(), place, m_Window.mapToGlobal(place), QPoint(),
                                                 QPoint(qRound(sideways * 120), qRound(steps * 120)), m_Modifiers);
        QWindowSystemInterface::sendWindowSystemEvents(QEventLoop::AllEvents);
    }
    Frames(1);
}

void ScriptedUser::Pen(QPointF place, bool touches)
{
    {
        const QScopedValueRollback acting(m_Acting, true);
        QWindowSystemInterface::handleTabletEvent(&m_Window, TimeStamp(), &m_Pen, place, m_Window.mapToGlobal(place),
                                                  touches ? Qt::LeftButton : Qt::NoButton, touches ? 1.0 : 0.0, 0, 0,
                                                  0.0, 0.0, 0, m_Modifiers);
        QWindowSystemInterface::sendWindowSystemEvents(QEventLoop::AllEvents);
    }
    Frames(1);
}

void ScriptedUser::Key(Qt::Key key, bool down, const QString& text)
{
    // As a keyboard does it: a modifier's own press comes without it, its release with it.
    const Qt::KeyboardModifiers modifiers = m_Modifiers;
    m_Modifiers.setFlag(ModifierOf(key), down);
    {
        const QScopedValueRollback acting(m_Acting, true);
        QWindowSystemInterface::handleKeyEvent<QWindowSystemInterface::SynchronousDelivery>(
            &m_Window, TimeStamp(), down ? QEvent::KeyPress : QEvent::KeyRelease, key, modifiers,
            text.isEmpty() ? TextOf(key, modifiers) : text);
    }
    Frames(1);
}

void ScriptedUser::Chord(const QString& keys)
{
    QStringList names = keys.split('+');
    if (keys.endsWith("++") || keys == "+") { // the plus key itself
        names.removeLast();
        names.last() = '+';
    }
    for (const QString& name : names)
        Key(KeyByName(name), true);
    for (auto name = names.rbegin(); name != names.rend(); ++name)
        Key(KeyByName(*name), false);
}

void ScriptedUser::Type(const QString& text)
{
    const bool quoted = text.size() > 1 && text.startsWith('"') && text.endsWith('"');
    for (const QChar letter : quoted ? text.mid(1, text.size() - 2) : text) {
        const auto key = letter.unicode() < 128 ? static_cast<Qt::Key>(letter.toUpper().unicode()) : Qt::Key_unknown;
        Key(key, true, letter);
        Key(key, false, letter);
    }
}

/// A keyboard on the screen shows a word as it grows, and hands it over once it is finished: "compose" alone.
void ScriptedUser::Compose(const QString& word)
{
    QInputMethodEvent event(word, {});
    if (word.isEmpty())
        event.setCommitString(m_Composed);
    m_Composed = word;
    QCoreApplication::sendEvent(QGuiApplication::focusObject(), &event);
}

// ---- Named things

QPointF ScriptedUser::PlaceOf(const QString& name) const
{
    const std::optional<Rect> place = Interface::RectOf(name);
    if (!place)
        throw ScriptError(QStringLiteral("no element \"%1\" in the window").arg(name));
    const Vector2 center = place->Center();
    return QPointF(center.x, Screen::Height() - center.y) / m_Window.effectiveDevicePixelRatio();
}

/// `down "Settings Button"`: the middle of an element, wherever pointers take a place.
ScriptLine ScriptedUser::WithPlaces(ScriptLine line) const
{
    static const QStringList POINTERS{"down",       "move",  "up",   "tap", "doubletap",
                                      "rightclick", "wheel", "drag", "pen", "penup"};
    if (!POINTERS.contains(line.command))
        return line;
    QStringList words;
    for (const QString& word : line.words) {
        bool isNumber = false;
        word.toDouble(&isNumber);
        if (isNumber) {
            words << word;
        } else {
            const QPointF place = PlaceOf(word);
            words << QString::number(place.x()) << QString::number(place.y());
        }
    }
    line.words = words;
    return line;
}

void ScriptedUser::Call(const QString& name, const QStringList& arguments)
{
    if (!Script::Call(name, arguments))
        throw ScriptError(QStringLiteral("unknown operation \"%1\"").arg(name));
    Frames(1);
    WaitWhileBusy();
}

void ScriptedUser::Drop(const QString& file)
{
    QMimeData files;
    files.setUrls({QUrl::fromLocalFile(file)});
    QDragEnterEvent enter(QPoint(100, 100), Qt::CopyAction | Qt::MoveAction, &files, Qt::LeftButton, Qt::NoModifier);
    QCoreApplication::sendEvent(&m_Window, &enter);
    if (!enter.isAccepted())
        throw ScriptError(QStringLiteral("the window does not take it"));
    QDropEvent drop(QPoint(100, 100), Qt::CopyAction | Qt::MoveAction, &files, Qt::LeftButton, Qt::NoModifier);
    QCoreApplication::sendEvent(&m_Window, &drop);
    Frames(1);
    WaitWhileBusy();
}

void ScriptedUser::Close()
{
    m_Window.close();
    Frames(1);
    if (!m_HasEnded)
        WaitWhileBusy();
}

void ScriptedUser::Shoot(const QString& file)
{
    if (!m_Window.grabWindow().save(file))
        throw ScriptError(QStringLiteral("cannot write \"%1\"").arg(file));
}

void ScriptedUser::Write(const QString& file, const Json& what)
{
    QFile output(file);
    const QByteArray text = WriteJson(what, {.indentation = 2}) + '\n';
    if (!output.open(QIODevice::WriteOnly) || output.write(text) != text.size())
        throw ScriptError(QStringLiteral("cannot write \"%1\"").arg(file));
}
