#pragma once

#include "engine/Event.h"

#include <QObject>
#include <QQmlParserStatus>
#include <QString>
#include <QtQml/qqmlregistration.h>

/// What a label shows when its text is chosen in the look instead of in code: a text of the table with parts before and
/// after it, in the language spoken now. QuendaLabel.qml draws it.
class QuendaTextComponent : public QObject, public QQmlParserStatus
{
    Q_OBJECT
    Q_INTERFACES(QQmlParserStatus)
    QML_ELEMENT
    Q_PROPERTY(QString group MEMBER classToCall NOTIFY Configured)
    Q_PROPERTY(QString key MEMBER propertyToCall NOTIFY Configured)
    Q_PROPERTY(QString append MEMBER appendString NOTIFY Configured)
    Q_PROPERTY(QString prepend MEMBER prependString NOTIFY Configured)
    Q_PROPERTY(Qt::Alignment alignment MEMBER originalAnchor NOTIFY Configured)
    Q_PROPERTY(QString text READ GetText NOTIFY Changed)
    Q_PROPERTY(Qt::Alignment shownAlignment READ GetShownAlignment NOTIFY Changed)

public:
    QString classToCall = QStringLiteral("QuendaText"); ///< class within QuendaText
    QString propertyToCall;
    QString appendString;
    QString prependString;
    Qt::Alignment originalAnchor = Qt::AlignLeft;

    QuendaTextComponent();

    /// Takes the text anew: on its own when a property or the language changes.
    void SetString();

    QString GetText() const { return m_Text; }
    /// Arabic stands on the right, unless it is centred.
    Qt::Alignment GetShownAlignment() const { return m_ShownAlignment; }

    /// Turns each run of Arabic letters around, line by line.
    static QString Reverse(const QString& s);

    void classBegin() override { m_IsConfigured = false; }
    void componentComplete() override;

Q_SIGNALS:
    void Configured();
    void Changed();

private:
    QString m_Text;
    Qt::Alignment m_ShownAlignment = Qt::AlignLeft;
    bool m_IsConfigured = true; ///< false while a look is still being read
    Subscription m_LanguageSet;
};
