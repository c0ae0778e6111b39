#pragma once

#include "driver/ScriptedUser.h"
#include "engine/Random.h"

#include <QFile>

#include <map>

class QQuickItem;

/// Uses the program as no one would: several fingers, keys and whatever has a name, at random. Each line that it does
/// is written to a file first, which then is a script that does the same again. The same seed gives the same lines.
class RandomHands
{
public:
    RandomHands(ScriptedUser& user, QQuickItem& interface, unsigned seed, const QString& file);

    void Do(int steps);
    /// Lets go of everything and leaves what is open, as someone who wants to go on with the board.
    void Rest();

private:
    void Run(const QString& line);
    QString Next();
    QString Place();
    QString FingerLine();
    int FreeFinger() const;
    QString KeyLine();
    QString NameLine();
    template <class T>
    const T& Any(const std::vector<T>& things);

    ScriptedUser& m_User;
    QQuickItem& m_Interface;
    Random m_Random;
    QFile m_File;
    std::map<int, QString> m_Fingers; ///< where each one is that is down
    QStringList m_Keys;               ///< that are held
    std::map<QString, int> m_Uses;    ///< of elements, by name
};
