#pragma once

#include "engine/Event.h"

#include <QHash>
#include <QQmlPropertyMap>
#include <QtQml/qqmlregistration.h>

/// The texts for bindings in looks, under the names that C++ uses: `QuendaText.OK_LABEL`,
/// `QuendaText.Confirmation.SAVE_CHANGES_TEXT`, and `QuendaText.Own.eraseAll` for a text without a number. What is
/// bound to them follows the language, and so does `QuendaText.isRightToLeft`.
class QuendaTexts : public QQmlPropertyMap
{
    Q_OBJECT
    QML_NAMED_ELEMENT(QuendaText)
    QML_SINGLETON

public:
    QuendaTexts();

private:
    void Refresh();

    QHash<QString, QQmlPropertyMap*> m_Groups; ///< children of this
    Subscription m_LanguageSet;
};
