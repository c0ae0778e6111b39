#pragma once

#include "engine/Event.h"
#include "ui/themes/ThemeManager.h"

#include <QColor>
#include <QObject>
#include <QQuickItem>
#include <QtQml/qqmlregistration.h>

class QJSEngine;
class QQmlEngine;

/// Colours of one kind of button, by its state (DualButton.buttonState).
struct ButtonColors
{
    Q_GADGET
    Q_PROPERTY(QList<QColor> background MEMBER background)
    Q_PROPERTY(QList<QColor> foreground MEMBER foreground) ///< icon and label

public:
    QList<QColor> background;
    QList<QColor> foreground;
};

/// The colours, letters and measures of all looks: `Theme.accent`. What is bound to them follows the theme;
/// `Theme.original` has the authored colours, for what must stay readable whatever someone tries out.
class Theme : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON
    Q_PROPERTY(Theme* original MEMBER m_Original CONSTANT)
    Q_PROPERTY(QColor surface READ Surface NOTIFY Changed) ///< of bars, dialogs and pop-ups
    Q_PROPERTY(QColor box READ Box NOTIFY Changed)         ///< on a surface: fields, tiles, quiet buttons
    Q_PROPERTY(QColor line READ Line NOTIFY Changed)       ///< between things, and around boxes
    Q_PROPERTY(QColor text READ Text NOTIFY Changed)
    Q_PROPERTY(QColor mute READ Mute NOTIFY Changed) ///< text that steps back
    Q_PROPERTY(QColor accent READ Accent NOTIFY Changed)
    Q_PROPERTY(QColor onAccent READ OnAccent NOTIFY Changed)
    Q_PROPERTY(QColor accentInk READ AccentInk NOTIFY Changed) ///< icons and words in the accent's colour
    Q_PROPERTY(QColor danger READ Danger NOTIFY Changed)       ///< what destroys
    Q_PROPERTY(bool showSeparator READ ShowSeparator NOTIFY Changed)
    Q_PROPERTY(bool showButtonText READ ShowButtonText NOTIFY Changed)
    // Roster tiles.
    Q_PROPERTY(QColor playerInField READ PlayerInField NOTIFY Changed)
    Q_PROPERTY(QColor playerOffField READ PlayerOffField NOTIFY Changed)
    Q_PROPERTY(QColor playerNameColorInField READ PlayerNameColorInField NOTIFY Changed)
    Q_PROPERTY(QColor playerNameColorOffField READ PlayerNameColorOffField NOTIFY Changed)
    // Buttons by where they stand. In the program's own themes all are like those on the bar, and tabs are quiet.
    Q_PROPERTY(ButtonColors barButtons READ BarButtons NOTIFY Changed)
    Q_PROPERTY(bool isOwn READ IsOwn NOTIFY Changed) ///< someone chose colours for the others, which then stand out
    Q_PROPERTY(ButtonColors mainButtons READ MainButtons NOTIFY Changed) ///< the tabs of the main screen
    Q_PROPERTY(ButtonColors tabButtons READ TabButtons NOTIFY Changed)   ///< those below them
    Q_PROPERTY(ButtonColors teamButtons READ TeamButtons NOTIFY Changed) ///< beside the teams

    Q_PROPERTY(int labelSize MEMBER m_LabelSize CONSTANT)
    Q_PROPERTY(int textSize MEMBER m_TextSize CONSTANT)
    Q_PROPERTY(int titleSize MEMBER m_TitleSize CONSTANT)
    Q_PROPERTY(int radius MEMBER m_Radius CONSTANT) ///< of controls
    Q_PROPERTY(int panelRadius MEMBER m_PanelRadius CONSTANT)
    Q_PROPERTY(int touchSize MEMBER m_TouchSize CONSTANT)           ///< the least that a finger hits
    Q_PROPERTY(int motion MEMBER m_Motion CONSTANT)                 ///< milliseconds
    Q_PROPERTY(qreal unitScale READ UnitScale NOTIFY ScreenChanged) ///< pixels that pictures need for each unit
    Q_PROPERTY(qreal iconScale READ IconScale NOTIFY ScreenChanged) ///< the same, also in dialogs of upright windows

public:
    /// Also lets the looks of this engine show icons.
    static Theme* create(QQmlEngine* engine, QJSEngine*);

    QColor Surface() const { return Now().bottomBarBackgroundColor.ToQt(); }
    QColor Box() const { return Now().bottomBarTextWithBackgroundBackgroundColor.ToQt(); }
    QColor Line() const { return Now().separatorColor.ToQt(); }
    QColor Text() const { return Now().bottomBarTextWithBackgroundForegroundColor.ToQt(); }
    QColor Mute() const;
    QColor Accent() const { return Now().barButtonsWithBacgkroundBackgroundColorSettings.activeColor.ToQt(); }
    QColor OnAccent() const;
    QColor AccentInk() const;
    QColor Danger() const;
    Q_INVOKABLE static QColor readableOn(const QColor& ground); ///< black or white
    bool ShowSeparator() const { return Now().showSeparator; }
    bool ShowButtonText() const { return Now().dualButtonShowText; }
    QColor PlayerInField() const { return Now().playerInField.ToQt(); }
    QColor PlayerOffField() const { return Now().playerOffField.ToQt(); }
    QColor PlayerNameColorInField() const;
    QColor PlayerNameColorOffField() const;
    ButtonColors BarButtons() const;
    bool IsOwn() const;
    ButtonColors MainButtons() const;
    ButtonColors TabButtons() const;
    ButtonColors TeamButtons() const;
    qreal UnitScale() const;
    qreal IconScale() const;
    /// What stands upright is small, as the bars need its whole width. Dialogs and pop-ups are as large as with the
    /// device turned, if they fit in.
    Q_INVOKABLE qreal Zoom(QSizeF room, qreal width) const;
    /// For lists that lie over the whole window, outside of the layer that scales the interface.
    Q_INVOKABLE qreal ScaleOf(QQuickItem* item) const;

Q_SIGNALS:
    void Changed();
    void ScreenChanged();

private:
    Theme() = default; ///< with the authored colours
    const ThemeManager::ThemeDefinition& Now() const
    {
        return m_Original ? ThemeManager::Shown() : ThemeManager::Authored();
    }

    bool IsBuiltIn() const; ///< whose colours no person chose, so that they may be mended
    Color Readable(Color color, Color ground) const;
    ButtonColors Colors(const ThemeTypes::ThemeButtonColorSettings& background,
                        const ThemeTypes::ThemeButtonColorSettings& foreground) const;
    /// What stands on a bar may have no backgrounds, and other colours then.
    ButtonColors OnBar(const ThemeTypes::ThemeButtonColorSettings& foreground) const;

    Theme* m_Original = nullptr; ///< none for the original itself
    int m_LabelSize = 13;
    int m_TextSize = 15;
    int m_TitleSize = 20;
    int m_Radius = 8;
    int m_PanelRadius = 12;
    int m_TouchSize = 44;
    int m_Motion = 150;
    Subscription m_Set;
    Subscription m_Restored;
    Subscription m_Resized;
};
