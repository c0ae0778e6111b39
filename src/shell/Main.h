#pragma once

#include "engine/Component.h"

#include <QDateTime>

class ConnectorViewer;

/// The shell: the one component that lives from the program's start to its end. Brings everything else up in the order
/// in which it needs each other, long tasks run on it, and it holds what the whole program shares.
class Main : public Component
{
public:
    inline static Handle<Main> Instance;
    inline static bool initFinished = false; ///< the board takes no input before
    /// The first window was wider than 4:3. All positions hang on the field area, so this holds for the whole run.
    inline static bool isFieldScaleForNot43 = false;
    /// Window pixels that one pixel of ink's width takes, so that lines are as wide on the field in every window.
    inline static float scaleRatio = 1.0f;

    /// Draws the connectors of the 2D board. Made at the first call.
    static ConnectorViewer* connectorViewer2D();

    // Moments as files have them: whole seconds since 1970.
    static int GetEpochTime();
    static QDateTime GetDateTimeFromEpochSeconds(int epoch) { return QDateTime::fromSecsSinceEpoch(epoch, Qt::UTC); }

    /// Whoever keeps values of the remote configuration reads them anew.
    static void HandleRemoteUpdate();

protected:
    void OnCreated() override;
    void OnStarted() override { m_Start = StartTask(Start()); }

private:
    Task Start();
    Task BringUp();

    TaskHandle m_Start;
};
