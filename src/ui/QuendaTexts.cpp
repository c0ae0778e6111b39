#include "ui/QuendaTexts.h"

#include "shell/localisation/QuendaManager.h"

QuendaTexts::QuendaTexts()
    : QQmlPropertyMap(this, nullptr), m_LanguageSet(QuendaManager::OnLanguageSet.Subscribe([this] { Refresh(); }))
{
    Refresh();
}

void QuendaTexts::Refresh()
{
    // All texts of a group at once: one by one takes longer than everything else that QML does at the start.
    std::map<QString, QVariantHash> groups;
    int index = 0;
    for (const QuendaManager::Key& key : QuendaManager::GetKeys())
        groups[key.className].insert(key.propertyName, QuendaManager::GetText(index++));
    for (const QString& key : QuendaManager::GetOwnKeys())
        groups[QStringLiteral("Own")].insert(key, QuendaManager::GetOwnText(key));
    QVariantHash own = std::move(groups[QStringLiteral("QuendaText")]);
    groups.erase(QStringLiteral("QuendaText"));
    own.insert(QStringLiteral("isRightToLeft"), QuendaManager::IsArabic());
    for (const auto& [className, texts] : groups) {
        QQmlPropertyMap*& group = m_Groups[className];
        if (!group)
            group = new QQmlPropertyMap(this);
        group->insert(texts);
        own.insert(className, QVariant::fromValue<QObject*>(group));
    }
    insert(own);
}
