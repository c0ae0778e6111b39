#include "driver/TabRound.h"

#include "driver/ScriptedUser.h"

#include <QQuickWindow>
#include <QtQuick/private/qquickaccessibleattached_p.h>
#include <QtQuick/private/qquickmousearea_p.h>

#include <private/qmetaobject_p.h>
#include <private/qobject_p.h>

namespace {

/// Of the element, or of what it belongs to and its own kind.
std::string NameOf(const QQuickItem& item)
{
    const QQuickItem* named = &item;
    while (named->objectName().isEmpty() && named->parentItem())
        named = named->parentItem();
    QString name = named->objectName();
    if (named != &item) {
        const auto* spoken = QQuickAccessibleAttached::attachedProperties(&item);
        name += QStringLiteral(" > %1 \"%2\"").arg(item.metaObject()->className(), spoken ? spoken->name() : QString());
    }
    return name.toStdString();
}

const QQuickAccessibleAttached* PressableBy(const QQuickItem& item)
{
    QStringList actions;
    const auto* spoken = QQuickAccessibleAttached::attachedProperties(&item);
    if (spoken)
        spoken->availableActions(&actions);
    return actions.isEmpty() ? nullptr : spoken;
}

bool IsWrittenIn(const QQuickItem& item)
{
    return (item.inherits("QQuickTextInput") || item.inherits("QQuickTextEdit")) && !item.property("readOnly").toBool();
}

/// It does something when it is pressed, instead of only keeping presses from what lies behind.
bool TakesPresses(const QQuickItem& item)
{
    if (!item.inherits("QQuickMouseArea") || item.objectName().startsWith("Hidden"))
        return false;
    for (const char* signal : {"clicked(QQuickMouseEvent*)", "pressed(QQuickMouseEvent*)"}) {
        const int index =
            QMetaObjectPrivate::signalIndex(item.metaObject()->method(item.metaObject()->indexOfSignal(signal)));
        if (QObjectPrivate::get(&const_cast<QQuickItem&>(item))->isSignalConnected(uint(index)))
            return true;
    }
    return false;
}

QRectF PlaceOf(const QQuickItem& item)
{
    return item.mapRectToScene(QRectF(0, 0, item.width(), item.height()));
}

} // namespace

TabRound::TabRound(const QQuickWindow& window, const Press& press)
{
    GoRound(window, press, true);
    GoRound(window, press, false);
    m_Scope = window.activeFocusItem();
    while (m_Scope && !m_Scope->property("hasKeyStops").toBool())
        m_Scope = m_Scope->parentItem();
    if (!m_Scope)
        throw ScriptError(QStringLiteral("the Tab key leads out of what is open"));
}

void TabRound::GoRound(const QQuickWindow& window, const Press& press, bool forward)
{
    Items passed; // other items may take the places of those that went
    const QQuickItem* before = window.activeFocusItem();
    while (std::ranges::find(passed, before) == passed.end()) {
        passed.emplace_back(window.activeFocusItem());
        if (before && before->inherits("QQuickTextInput")) {
            press(forward ? QStringLiteral("End") : QStringLiteral("Home"));
            press(forward ? QStringLiteral("Right") : QStringLiteral("Left"));
        }
        if (window.activeFocusItem() == before)
            press(forward ? QStringLiteral("Tab") : QStringLiteral("Shift+Backtab"));
        before = window.activeFocusItem();
        if (!IsReached(before))
            m_Reached.emplace_back(window.activeFocusItem());
    }
}

/// By a control that lies in it, or whose words it makes larger.
bool TabRound::IsServed(const QQuickItem& area) const
{
    const QRectF place = PlaceOf(area);
    const QString words = area.parentItem()->property("text").toString();
    return std::ranges::any_of(m_Reached, [&](const auto& item) {
        if (!item || item->width() == 0)
            return false;
        const auto* spoken = QQuickAccessibleAttached::attachedProperties(item);
        return place.contains(PlaceOf(*item).center()) || (spoken && !words.isEmpty() && spoken->name() == words);
    });
}

void TabRound::Collect(QQuickItem& item, const QQuickItem* list, bool isChosen, Json& leftOut) const
{
    if (!item.isVisible() || !item.isEnabled())
        return;
    const QQuickAccessibleAttached* pressable = PressableBy(item);
    const bool isEntry = pressable && list &&
                         (pressable->role() == QAccessible::ListItem || pressable->role() == QAccessible::RadioButton);
    if (isEntry) // its list's arrow keys lead there
        isChosen = pressable->state().selected || pressable->state().checked;
    else if (pressable || IsWrittenIn(item) || item.inherits("QQuickSlider") || item.inherits("QQuickComboBox")) {
        if (isChosen && !IsReached(&item))
            leftOut.push_back(NameOf(item));
    } else if (!list && TakesPresses(item) && !IsServed(item)) {
        leftOut.push_back("press " + NameOf(item));
    } else if (item.activeFocusOnTab() && IsReached(&item)) {
        list = &item;
    }
    for (QQuickItem* child : item.childItems())
        Collect(*child, list, isChosen, leftOut);
}

Json TabRound::Result() const
{
    Json reached = Json::array();
    for (const auto& item : m_Reached)
        if (item && item->width() > 0)
            reached.push_back(NameOf(*item));
    Json leftOut = Json::array();
    Collect(*m_Scope, nullptr, true, leftOut);
    return {{"reached", reached}, {"leftOut", leftOut}};
}
