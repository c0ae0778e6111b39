#pragma once

#include "engine/FileLock.h"
#include "shell/Sports.h"

#include <QLocalServer>
#include <QStringList>

/// One program for each home and sport: whoever comes first runs, and any other start passes on what it was given, and
/// ends. The first holds a lock in the home's folder, which goes with it however it ends, and listens beside it.
class SecondStart
{
public:
    SecondStart(); ///< once the sport is known

    /// Where what belongs to no sport goes: to the one that runs already. If several do, or none, to the one used last.
    static Sports::SPORTID RunningSport(Sports::SPORTID last);

    /// Before anything else of the program stands. False: another run has taken what this one was given. One that hangs
    /// takes nothing, and this one runs, too.
    bool IsFirst(const QStringList& handedOver);
    /// What others have passed on meanwhile and from now on. With each the window comes to the front.
    void Receive();

private:
    bool PassOn(const QStringList& handedOver, const QDeadlineTimer& patience) const; ///< true when it was taken

    FileLock m_Lock; ///< outlives the server
    const QString m_Socket;
    QLocalServer m_Server;
};
