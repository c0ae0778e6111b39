#include "ui/widgets/KeyStops.h"

#include "engine/Interface.h"
#include "ui/ActivityIndicator.h"

#include <QKeyEvent>
#include <QQuickWindow>
#include <QtQuick/private/qquickaccessibleattached_p.h>

namespace {

QQuickItem* ScopeOf(QQuickItem* item)
{
    while (item && !item->property("hasKeyStops").toBool())
        item = item->parentItem();
    return item;
}

/// A list with keys of its own leads to its entries itself. Of what stands on them, only the chosen one's has stops.
void AddStops(QQuickItem& item, bool isInList = false, bool isChosen = true)
{
    QStringList actions;
    const auto* spoken = QQuickAccessibleAttached::attachedProperties(&item);
    if (spoken)
        spoken->availableActions(&actions);
    if (actions.isEmpty())
        isInList = isInList || item.activeFocusOnTab();
    else if (isInList && (spoken->role() == QAccessible::ListItem || spoken->role() == QAccessible::RadioButton))
        isChosen = spoken->state().selected;
    else
        item.setActiveFocusOnTab(isChosen);
    for (QQuickItem* child : item.childItems())
        AddStops(*child, isInList, isChosen);
}

/// Its Cancel is what the Escape key is for then, not the field below that someone has written in.
void LeaveToBusySign(QQuickItem* scope)
{
    const ActivityIndicator* sign = ActivityIndicator::Instance();
    if (scope && sign->CanCancel() && !sign->GivesWay())
        QMetaObject::invokeMethod(scope, "leaveField");
}

} // namespace

KeyStops::KeyStops() : m_Window(Interface::Window())
{
    if (!m_Window)
        return;
    m_Window->installEventFilter(this);
    connect(m_Window, &QQuickWindow::activeFocusItemChanged, this, &KeyStops::Changed);
}

bool KeyStops::Press(bool byReturnKey)
{
    const QQuickItem* item = m_Window ? m_Window->activeFocusItem() : nullptr;
    auto* spoken = QQuickAccessibleAttached::attachedProperties(item);
    if (!spoken ||
        (byReturnKey && (spoken->role() == QAccessible::CheckBox || spoken->role() == QAccessible::RadioButton)))
        return false;
    return spoken->doAction(QAccessibleActionInterface::pressAction()) ||
           spoken->doAction(QAccessibleActionInterface::toggleAction());
}

bool KeyStops::eventFilter(QObject*, QEvent* event)
{
    switch (event->type()) {
    case QEvent::KeyPress:
        if (static_cast<QKeyEvent*>(event)->key() == Qt::Key_Escape)
            LeaveToBusySign(ScopeOf(m_Window->activeFocusItem()));
        if (const int key = static_cast<QKeyEvent*>(event)->key(); key != Qt::Key_Tab && key != Qt::Key_Backtab)
            break;
        if (QQuickItem* scope = ScopeOf(m_Window->activeFocusItem()))
            AddStops(*scope);
        SetUsed(true);
        break;
    case QEvent::MouseButtonPress:
    case QEvent::TouchBegin:
    case QEvent::TabletPress:
        SetUsed(false);
        break;
    default:
        break;
    }
    return false;
}

void KeyStops::SetUsed(bool used)
{
    if (std::exchange(m_IsUsed, used) != used)
        Q_EMIT Changed();
}

QQuickItem* KeyStops::Marked() const
{
    QQuickItem* item = m_IsUsed && m_Window ? m_Window->activeFocusItem() : nullptr;
    const bool showsItself = !item || item->inherits("QQuickTextInput") || item->inherits("QQuickTextEdit");
    return showsItself || item->width() == 0.0 ? nullptr : item;
}
