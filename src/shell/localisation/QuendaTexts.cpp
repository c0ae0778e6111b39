/*
 * Offers the texts to QML as a tree of property maps: the keys of QuendaText on the object itself,
 * the others in one map for each class name. Each event from OnLanguageSet runs Refresh, which
 * overwrites the values in the same maps, so bindings to them stay valid.
 */
#include "shell/localisation/QuendaTexts.h"

#include "shell/localisation/QuendaManager.h"

QuendaTexts::QuendaTexts()
    : QQmlPropertyMap(this, nullptr), m_LanguageSet(QuendaManager::OnLanguageSet.Subscribe([this] { Refresh(); }))
{
    Refresh();
}

void QuendaTexts::Refresh()
{
    insert(QStringLiteral("isRightToLeft"), QuendaManager::IsArabic());
    int index = 0;
    for (const QuendaManager::Key& key : QuendaManager::GetKeys())
        GetGroup(key.className).insert(key.propertyName, QuendaManager::GetText(index++));
    for (const QString& key : QuendaManager::GetOwnKeys())
        GetGroup(QStringLiteral("Own")).insert(key, QuendaManager::GetOwnText(key));
}

QQmlPropertyMap& QuendaTexts::GetGroup(const QString& className)
{
    if (className == QLatin1String("QuendaText"))
        return *this;
    // A reference into m_Groups: assigning the new map below also stores it for the next call.
    QQmlPropertyMap*& group = m_Groups[className];
    if (!group) {
        group = new QQmlPropertyMap(this);
        insert(className, QVariant::fromValue<QObject*>(group));
    }
    return *group;
}
