#pragma once

#include "engine/Event.h"
#include "engine/Vectors.h"

#include <QAnimationDriver>
#include <QBasicTimer>
#include <QElapsedTimer>
#include <QHash>
#include <QQuickView>

/// The program's one window: holds the interface, reports input before any element of it sees the events, and steps
/// the main loop at the target frame rate. It draws only when the scene or the interface changed.
class Window : public QQuickView
{
    Q_OBJECT

public:
    /// Settings that have to stand before the application object is made.
    static void Prepare();

    Window();
    ~Window() override;

    /// From now on frames come by themselves. The scripted user steps them instead.
    void Run();
    /// What nobody sees, the next frame draws with its own.
    void StepFrame(bool isSeen = true);

protected:
    /// Sees all events before the overlay of open lists does, which keeps some to itself.
    bool eventFilter(QObject* receiver, QEvent* event) override;
    bool event(QEvent* event) override;
    void exposeEvent(QExposeEvent* event) override;
    void resizeEvent(QResizeEvent* event) override;
    void closeEvent(QCloseEvent* event) override;
    void timerEvent(QTimerEvent* event) override;

private:
    /// Lets Qt's animations and QML timers follow the game clock, one step a frame.
    class AnimationClock : public QAnimationDriver
    {
    public:
        qint64 elapsed() const override;

    protected:
        void start() override;

    private:
        double m_Start = 0.0;
    };

    struct Finger
    {
        const QPointingDevice* device;
        Vector2 position;
    };

    void ReportInput(QEvent* event);
    void ReportTouches(const QTouchEvent& event);
    Vector2 ToScreen(QPointF place) const;
    void UpdateScreen();
    void Draw();
    void ScheduleFrame();

    AnimationClock m_AnimationClock;
    std::unique_ptr<QAbstractAnimation> m_KeepsClockRunning;
    Subscription m_Drawing;
    /// The system settles a window's size until it shows it, and the first frames build on that size.
    bool m_WasExposed = false;
    bool m_SessionEnds = false; ///< the system closes the window next, and waits for no answer
    bool m_IsEnding = false;
    bool m_IsSeen = true;
    bool m_PictureChanged = true;
    /// The surface may have taken the old size already: it does so when something is first drawn there after a picture
    /// was shown. The next picture is then shown twice, and the second is right.
    bool m_IsResized = false;
    unsigned m_DrawnScene = 0;
    double m_DrawnTime = 0.0;          ///< when it last looked whether to draw
    QHash<quint32, int> m_PressedKeys; ///< held ones, by their places on the keyboard
    QHash<int, Finger> m_Fingers;      ///< that touch the window
    QBasicTimer m_FrameTimer;
    QElapsedTimer m_RunTime;
    double m_NextFrame = 0.0; ///< in milliseconds of the run time
};
