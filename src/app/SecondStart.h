#pragma once

#include <QLocalServer>
#include <QStringList>

/// One program for each home: a second start passes on what it was given, and ends. The two meet at a socket in the
/// home's folder.
class SecondStart
{
public:
    /// False when no other run is there to take it.
    static bool PassOn(const QStringList& handedOver);

    /// From now on others pass on to this run, which comes to the front. Without a place for the socket each start
    /// opens a program of its own.
    SecondStart();

private:
    void Receive();

    QLocalServer m_Server;
};
