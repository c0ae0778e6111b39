#include "driver/RandomHands.h"

#include "engine/Interface.h"
#include "engine/Screen.h"
#include "engine/Script.h"

#include <QQuickItem>

#include <set>

namespace {

/// The names of all elements that a finger can reach, in an order that does not change.
void CollectNames(const QQuickItem& item, std::set<QString>& names)
{
    if (!item.isVisible())
        return;
    if (!item.objectName().isEmpty() && Interface::RectOf(item.objectName()))
        names.insert(item.objectName());
    for (const QQuickItem* child : item.childItems())
        CollectNames(*child, names);
}

} // namespace

RandomHands::RandomHands(ScriptedUser& user, QQuickItem& interface, unsigned seed, const QString& file)
    : m_User(user), m_Interface(interface), m_Random(seed), m_File(file)
{
    if (!m_File.open(QIODevice::WriteOnly))
        throw ScriptError(QStringLiteral("cannot write \"%1\"").arg(file));
}

void RandomHands::Do(int steps)
{
    for (int i = 0; i < steps; ++i)
        Run(Next());
}

void RandomHands::Rest()
{
    while (!m_Fingers.empty()) {
        const auto [finger, place] = *m_Fingers.begin();
        m_Fingers.erase(finger);
        Run(QStringLiteral("up %1 %2").arg(place).arg(finger));
    }
    while (!m_Keys.isEmpty())
        Run(QStringLiteral("keyup ") + m_Keys.takeLast());
    Run(QStringLiteral("wait 0.5")); // what is on its way arrives
    const auto isOpen = [] {
        const Json state = Script::State();
        return !state["dialogs"].empty() || !state["popup"].is_null() || !state["toolbar"].is_null() ||
               !state["view3D"].is_null();
    };
    for (int tries = 0; tries < 20 && isOpen(); ++tries) {
        Run(tries % 3 < 2 ? QStringLiteral("key Escape") : QStringLiteral("key Return")); // some want an OK
        Run(QStringLiteral("wait 0.5"));
    }
    if (isOpen())
        throw ScriptError(QStringLiteral("Escape does not close what is open"));
    if (Script::State()["boards"]["static"].empty())
        Run(QStringLiteral("call SelectBoard 0")); // a new one, for whatever comes next
}

void RandomHands::Run(const QString& line)
{
    m_File.write(line.toUtf8() + '\n');
    m_File.flush(); // the next moment may be the program's last
    m_User.Do(ScriptLine::Parse(line));
}

template <class T>
const T& RandomHands::Any(const std::vector<T>& things)
{
    return things[size_t(m_Random.Int(0, int(things.size())))];
}

QString RandomHands::Next()
{
    // Past a dialog there is little to do.
    if (m_Random.Int(0, 2) == 0 && !Script::State()["dialogs"].empty())
        return NameLine();
    switch (m_Random.Int(0, 10)) {
    case 0:
    case 1:
    case 4:
        return NameLine();
    case 2:
        return KeyLine();
    case 3:
        return QStringLiteral("frames %1").arg(m_Random.Int(1, 25));
    default:
        return FingerLine();
    }
}

/// Often on an object, sometimes at the very edge.
QString RandomHands::Place()
{
    const QRectF window(0, 0, m_Interface.width(), m_Interface.height());
    if (m_Random.Int(0, 3) == 0) {
        std::vector<QString> places;
        const Json state = Script::State();
        for (const Json& object : state["objects"])
            if (const auto& place = object["screen"];
                object["inField"].get<bool>() && window.contains(place[0].get<float>(), place[1].get<float>()))
                places.push_back(QStringLiteral("%1 %2")
                                     .arg(place[0].get<float>(), 0, 'f', 0)
                                     .arg(place[1].get<float>(), 0, 'f', 0));
        if (!places.empty())
            return Any(places);
    }
    return QStringLiteral("%1 %2").arg(m_Random.Int(0, int(window.width()))).arg(m_Random.Int(0, int(window.height())));
}

int RandomHands::FreeFinger() const
{
    int finger = 2;
    while (m_Fingers.contains(finger))
        ++finger;
    return finger;
}

QString RandomHands::FingerLine()
{
    const QString place = Place();
    if (!m_Fingers.empty() && m_Random.Int(0, 2) == 0) {
        const auto down = std::next(m_Fingers.begin(), m_Random.Int(0, int(m_Fingers.size())));
        const int finger = down->first;
        down->second = place;
        if (m_Random.Int(0, 3) > 0)
            return QStringLiteral("move %1 %2").arg(place).arg(finger);
        m_Fingers.erase(down);
        return QStringLiteral("up %1 %2").arg(place).arg(finger);
    }
    // The first finger does what needs one only. The others get the numbers of lifted ones again, as on touch screens.
    const bool isFirstFree = !m_Fingers.contains(1);
    if (m_Fingers.size() < 3 && (!isFirstFree || m_Random.Int(0, 3) == 0)) {
        const int finger = isFirstFree && m_Random.Int(0, 3) == 0 ? 1 : FreeFinger();
        m_Fingers[finger] = place;
        return QStringLiteral("down %1 %2").arg(place).arg(finger);
    }
    if (!isFirstFree)
        return QStringLiteral("frames 1");
    switch (m_Random.Int(0, 6)) {
    case 0:
        return QStringLiteral("doubletap ") + place;
    case 1:
        return QStringLiteral("rightclick ") + place;
    case 2:
        return QStringLiteral("wheel %1 %2").arg(place).arg(m_Random.Int(-3, 4));
    case 3:
        return QStringLiteral("tap ") + place;
    default:
        return QStringLiteral("drag %1 %2 0.2").arg(place, Place());
    }
}

QString RandomHands::KeyLine()
{
    static const std::vector<QString> KEYS{"Ctrl", "Shift", "Escape", "Return", "Delete",
                                           "Tab",  "Space", "R",      ".",      "9"};
    static const std::vector<QString> CHORDS{"Ctrl+.", "Ctrl+,", "Ctrl+R", "Ctrl+9", "Escape",    "Return",
                                             "Tab",    "Space",  "Down",   "Delete", "Backspace", "Ctrl+A"};
    if (!m_Keys.isEmpty())
        return QStringLiteral("keyup ") + m_Keys.takeLast();
    switch (m_Random.Int(0, 5)) {
    case 0:
        m_Keys.append(Any(KEYS));
        return QStringLiteral("keydown ") + m_Keys.last();
    case 1:
        return QStringLiteral("type ab 7%1").arg(m_Random.Int(0, 300));
    default:
        return QStringLiteral("key ") + Any(CHORDS);
    }
}

QString RandomHands::NameLine()
{
    std::set<QString> names;
    CollectNames(m_Interface, names);
    if (names.empty() || m_Fingers.size() > 3)
        return FingerLine();
    // Mostly what was used least so far, or most of the time would go by among tabs.
    std::vector<QString> wanted(names.begin(), names.end());
    if (m_Random.Int(0, 4) > 0) {
        const int least =
            m_Uses[*std::ranges::min_element(wanted, {}, [this](const auto& name) { return m_Uses[name]; })];
        std::erase_if(wanted, [&](const QString& name) { return m_Uses[name] > least; });
    }
    const QString name = Any(wanted);
    ++m_Uses[name];
    if (m_Fingers.contains(1)) { // the other hand presses it
        const Vector2 center = Interface::RectOf(name)->Center();
        const int finger = FreeFinger();
        m_Fingers[finger] =
            QStringLiteral("%1 %2").arg(center.x, 0, 'f', 0).arg(Screen::Height() - center.y, 0, 'f', 0);
        return QStringLiteral("down %1 %2").arg(m_Fingers[finger]).arg(finger);
    }
    if (m_Random.Int(0, 4) > 0)
        return QStringLiteral("click \"%1\"").arg(name);
    const Vector2 center = Interface::RectOf(name)->Center();
    return QStringLiteral("drag %1 %2 %3 0.3")
        .arg(center.x, 0, 'f', 0)
        .arg(Screen::Height() - center.y, 0, 'f', 0)
        .arg(Place());
}
