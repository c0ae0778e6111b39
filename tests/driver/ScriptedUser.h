#pragma once

#include "engine/Event.h"
#include "engine/Json.h"
#include "engine/Random.h"
#include "engine/Window.h"

#include <QAbstractNativeEventFilter>
#include <QPointingDevice>
#include <QStringList>
#include <QUrl>
#include <qpa/qwindowsysteminterface.h>

#include <map>
#include <memory>
#include <stdexcept>

class WebRequest;

/// Ends the script; says what is wrong with a line.
class ScriptError : public std::runtime_error
{
public:
    explicit ScriptError(const QString& text) : std::runtime_error(text.toStdString()) {}
};

/// One line of a script: a command and its words, quotes taken off.
struct ScriptLine
{
    QString command;
    QStringList words;
    QString rest; ///< everything behind the command, as it stands

    /// Without a command for an empty line or a remark.
    static ScriptLine Parse(const QString& line);
    double Number(int index) const;
    /// Two numbers from that index on.
    QPointF Place(int index) const;
    QString File() const;
    void Expect(int fewest, int most) const;
};

/// Uses the program as a person does: through the window's own events, frame by frame on the fixed clock. Each touch or
/// key takes a frame, so that a script sees its effect in the next line.
class ScriptedUser : public QObject, QAbstractNativeEventFilter
{
    Q_OBJECT

public:
    explicit ScriptedUser(Window& window);
    ~ScriptedUser() override;

    void Start(); ///< waits for the window and the program's start-up
    void Do(const ScriptLine& line);

    /// In place of the system's browser.
    Q_INVOKABLE void OpenPage(const QUrl& address) { m_Opened = address; }

protected:
    /// The machine's own pointer and keyboard must not disturb a run.
    bool eventFilter(QObject* target, QEvent* event) override;

private:
    /// Other programs on the same display take the keyboard when they start: a button that is being pressed would be
    /// let go.
    bool nativeEventFilter(const QByteArray& type, void* event, qintptr* result) override;
    void Frames(int count);
    void WaitWhileBusy();
    void Touch(QPointF place, Qt::TouchPointState state, int finger = 1, double size = 1.0);
    void Tap(QPointF place, double seconds); ///< as a finger does it: beside the middle, and it slips
    void Click(QPointF place);               ///< and nothing else for a while
    void Drag(QPointF from, QPointF to, double seconds);
    void Mouse(QPointF place, Qt::MouseButtons buttons, Qt::MouseButton button, QEvent::Type type);
    void RightClick(QPointF place);
    void Wheel(QPointF place, double steps, double sideways);
    void Pen(QPointF place, bool touches);
    void Key(Qt::Key key, bool down, const QString& text = {});
    void Chord(const QString& keys);
    void Type(const QString& text);
    void Compose(const QString& word);
    QPointF PlaceOf(const QString& name) const;
    ScriptLine WithPlaces(ScriptLine line) const;
    void Call(const QString& name, const QStringList& arguments);
    void Drop(const QString& file); ///< as a file manager does
    void Close();                   ///< the window, by its button
    void Shoot(const QString& file);
    void Write(const QString& file, const Json& what);

    const QStringList PAGES{"http", "https", "mailto"}; ///< what the system opens in other programs

    Window& m_Window;
    QPointingDevice m_Finger;
    QPointingDevice m_Pen;
    Subscription m_Ending;
    bool m_HasEnded = false;
    bool m_Acting = false;                                       ///< the events now sent are this user's
    std::map<int, QWindowSystemInterface::TouchPoint> m_Touches; ///< by finger
    Random m_Slips{0};                                           ///< of this line's taps and rests
    std::map<QString, unsigned> m_Lines;                         ///< how often each one came
    Qt::KeyboardModifiers m_Modifiers;
    QString m_Composed; ///< the word that is not handed over yet
    QUrl m_Opened;
    std::unique_ptr<WebRequest> m_Browser;
    inline static QUrl s_Attached;   ///< to a mail
    inline static QString s_Started; ///< the arguments of the last window for another sport
};
