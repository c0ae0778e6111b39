#pragma once

#include "engine/Event.h"

#include <QObject>
#include <QStringList>
#include <QtQml/qqmlregistration.h>

/// Behind the small help buttons: each opens the video about what it stands on. A dialog names its topic as `helpTopic`
/// (DialogFrame), anything else has a HelpButton of its own. Without an address for its topic, a button is hidden.
class QuickHelpController : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON
    Q_PROPERTY(QStringList links READ Links NOTIFY Changed) ///< by topic, for the language on show

public:
    enum QuickHelpType
    {
        EFFECTS = 0,
        _3D_SETTINGS = 1,
        SETTINGS_3D = _3D_SETTINGS, ///< as QML can write it
        EXPORT_DOC = 2,
        TEAM_SETTINGS = 3,
        LUMO = 4,
        EDIT = 5, ///< in Portuguese only
        PITCH = 6,
        BADGES = 7,
        REPS = 8,
        ADV_SETTINGS = 9,
        HELP_3D_NAV = 10,
        TEAM_SETTINGS_APP = 11,
        TEAM_LOAD_SAVE = 12,
        FINAL = 13
    };
    Q_ENUM(QuickHelpType)

    QuickHelpController();

    static QStringList Links();
    Q_INVOKABLE static void QuickHelpPressed(int helpType);

Q_SIGNALS:
    void Changed();

private:
    Subscription m_LanguageSet;
};
