#pragma once

#include "engine/Color.h"
#include "ui/Overlay.h"
#include "ui/widgets/CustomToggle.h"

#include <QColor>

/// The look of a ready theme, as its picture shows it.
struct ThemePreview
{
    Q_GADGET
    Q_PROPERTY(QColor surface MEMBER surface)
    Q_PROPERTY(QColor line MEMBER line)
    Q_PROPERTY(QColor foreground MEMBER foreground)
    Q_PROPERTY(QColor activeGround MEMBER activeGround)
    Q_PROPERTY(QColor activeForeground MEMBER activeForeground)
    Q_PROPERTY(bool hasText MEMBER hasText)

public:
    QColor surface;
    QColor line;
    QColor foreground;
    QColor activeGround; ///< of the button that is on; transparent where buttons have no ground
    QColor activeForeground;
    bool hasText;
};

/// The panel of themes: makes one of six colours, such as the club's, or takes a ready one. The colours are those of
/// ThemeManager::DefaultCreator and stay there until the program ends; the switches only count with the next theme.
class ThemeToolbar : public Overlay
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the toolbar controller")
    Q_PROPERTY(QList<QColor> themsColorSelection READ Colors NOTIFY Changed)
    Q_PROPERTY(CustomToggle* darkLightToggle MEMBER darkLightToggle CONSTANT)
    Q_PROPERTY(CustomToggle* showToolTipToggle MEMBER showToolTipToggle CONSTANT)
    Q_PROPERTY(QList<ThemePreview> presets READ Presets CONSTANT) ///< by ThemeManager::THEMES

public:
    static ThemeToolbar* Instance(); ///< made with the first call

    CustomToggle* const darkLightToggle = new CustomToggle(this);   ///< on: light
    CustomToggle* const showToolTipToggle = new CustomToggle(this); ///< on: buttons have words

    // ---- For the toolbar controller
    void OpenToolbar();
    void CloseToolbar() { currentColorPickerIndex = -1; }

    Q_INVOKABLE void OnColorSelectionClicked(int colorIndex);
    void OnColorSelected(Color color);
    Q_INVOKABLE void OnApplyThemePressed();
    Q_INVOKABLE static void OnPresetSelected(int theme);

private:
    static QList<QColor> Colors();
    static QList<ThemePreview> Presets();

    int currentColorPickerIndex = -1; ///< of the colour that the picker is open for; -1: none
};
