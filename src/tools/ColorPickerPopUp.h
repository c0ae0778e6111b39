#pragma once

#include "engine/Color.h"
#include "teams/PlayerPreview.h"
#include "ui/PopUpController.h"

#include <QColor>
#include <QStringList>

#include <functional>

/// The one colour picker of the interface: ready colours, four places for a person's own, a spectrum, and fields for
/// numbers. Every choice is told at once; there is nothing to confirm.
class ColorPickerPopUp : public PopUp
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the pop-up manager")
    Q_PROPERTY(QColor selectedColor READ SelectedColor NOTIFY Changed)
    Q_PROPERTY(QStringList channels READ Channels NOTIFY Changed) ///< red, green and blue, 0 to 255
    Q_PROPERTY(QString hex READ Hex NOTIFY Changed)
    Q_PROPERTY(QList<QColor> presetColors READ PresetColors CONSTANT)
    Q_PROPERTY(QList<QColor> customColors READ CustomColors NOTIFY Changed) ///< empty places are transparent
    Q_PROPERTY(bool settingCustomColor MEMBER settingCustomColor NOTIFY Changed)
    Q_PROPERTY(bool hasBib READ HasBib NOTIFY Changed)     ///< there may be none
    Q_PROPERTY(bool hasToken READ HasToken NOTIFY Changed) ///< that wears what is chosen
    Q_PROPERTY(TokenPreview token READ Token NOTIFY Changed)

public:
    using ColorSelectCallback = std::function<void(Color)>;

    void OpenPopUp(ColorSelectCallback colorCallback, Color initialColor);
    /// For one of the team's three colours, counted from 0.
    void OpenForTeam(ColorSelectCallback colorCallback, const TokenPreview& token, int teamColorIndex);
    /// For bibs: also tells of none.
    using NullColorSelectedCallback = std::function<void(std::optional<Color>)>;
    void OpenForBib(NullColorSelectedCallback colorCallback, std::optional<Color> initialColor,
                    const TokenPreview& token);
    Q_INVOKABLE void NullColorSelected();

    Q_INVOKABLE void PresetButtonClicked(int index);
    /// The next tap on one of the own places keeps the colour there, until something else is chosen.
    Q_INVOKABLE void AddCustomColorButtonPressed();
    Q_INVOKABLE void CustomColorPressed(int index);
    Q_INVOKABLE void ChannelInputEntered(QStringList fields); ///< red, green and blue; an empty one is 0
    Q_INVOKABLE void HexInputEntered(const QString& digits);
    /// From left to right the hues, from top to bottom white, the hue, black; each from 0 to 1. Beside it nothing
    /// happens.
    Q_INVOKABLE void SpectrumPressed(qreal x, qreal y);

    QColor SelectedColor() const { return m_Selected.ToQt(); }
    QStringList Channels() const;
    QString Hex() const;
    static QList<QColor> PresetColors();
    static QList<QColor> CustomColors();
    bool HasBib() const { return bool(nullColorCallback); }
    bool HasToken() const { return m_Token.has_value(); }
    TokenPreview Token() const { return m_Token.value_or(TokenPreview()); }

private:
    void ShowToken(const TokenPreview& token);
    void ColorSelected(Color color);
    void SetHighlight(bool on);

    ColorSelectCallback callback;
    NullColorSelectedCallback nullColorCallback; ///< of bibs alone
    Color m_Selected;
    std::optional<TokenPreview> m_Token;
    Color TokenPreview::*m_TeamColor = nullptr; ///< the one that is being chosen
    bool settingCustomColor = false;
};

namespace PopUpController {

// The callback turns off the button that opened it.
/// Points at an element of the interface; each colour that is chosen there is told at once.
void OpenColorPickerPopUp(PopUpCallback callback, ColorPickerPopUp::ColorSelectCallback colorCallback,
                          Color initialColor, const QString& opener);
/// The same for one of a team's three colours, counted from 0. The token is shown with what is chosen.
void OpenTeamColorPickerPopUp(PopUpCallback callback, ColorPickerPopUp::ColorSelectCallback colorCallback,
                              const TokenPreview& token, int teamColorIndex, const QString& opener);
/// The same for the bibs of players, who may have none.
void OpenBibColorPickerPopUp(PopUpCallback callback, ColorPickerPopUp::NullColorSelectedCallback colorCallback,
                             std::optional<Color> initialColor, const TokenPreview& token, const QString& opener);

} // namespace PopUpController
