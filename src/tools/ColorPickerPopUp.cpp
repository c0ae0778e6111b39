/*
 * Holds one chosen colour and offers several ways to change it: presets, kept colours, channel
 * numbers, hex digits and a point on a spectrum. These all end in ColorSelected, which stores the
 * colour, dresses the preview token and then calls back; choosing no bib goes through
 * NullColorSelected instead. OpenPopUp clears the token, the team colour and the bib callback, so
 * the team and bib openings run it first and set their own state afterwards. What the interface
 * shows is read again whenever Changed is emitted.
 */
#include "tools/ColorPickerPopUp.h"

#include "shell/UserSettings.h"
#include "shell/localisation/QuendaText.h"
#include "ui/DialogController.h"
#include "ui/dialogs/ConfirmationDialog.h"

#include <algorithm>
#include <array>

namespace {

// PresetColors lists these in this order and PresetButtonClicked looks one up by its position, so
// an index means the same in both.
constexpr Color PRESET_COLORS[] = {{0, 1, 1},
                                   {0, 0, 0},
                                   {0, 0, 1},
                                   {1, 0, 1},
                                   {0.5f, 0.5f, 0.5f},
                                   {0, 0.5f, 0},
                                   {0, 1, 0},
                                   {0.5f, 0, 0},
                                   {0.011f, 0.102f, 0.294f},
                                   {0.5f, 0.5f, 0},
                                   {0.5f, 0, 0.5f},
                                   {1, 0, 0},
                                   {0.75f, 0.75f, 0.75f},
                                   {0, 0.5f, 0.5f},
                                   {1, 1, 1},
                                   {1, 1, 0},
                                   {0.75f, 0.5f, 0},
                                   {0, 0.75f, 0.5f}};

// White with no opacity. ToBytes ignores alpha, so with no bib the number fields read 255, 255,
// 255 and the hex field FFFFFF.
constexpr Color NO_COLOR{1, 1, 1, 0};

/// As the fields show a colour. Some callers' colours go to 255 already.
std::array<int, 3> ToBytes(Color color)
{
    // The largest channel decides the range for all three: {0.5, 0, 0} is scaled and shows 127, as
    // the fraction is cut off, while {128, 0, 0} stays as it is.
    const float scale = std::max({color.r, color.g, color.b}) <= 1.0f ? 255.0f : 1.0f;
    return {int(color.r * scale), int(color.g * scale), int(color.b * scale)};
}

} // namespace

void ColorPickerPopUp::OpenPopUp(ColorSelectCallback colorCallback, Color initialColor)
{
    callback = std::move(colorCallback);
    // HasBib() only looks at whether this callback is set, so a plain or team opening has to empty
    // it, or choices would go to the bib.
    nullColorCallback = {};
    m_Selected = initialColor;
    m_Token.reset();
    m_TeamColor = nullptr;
    SetHighlight(false);
}

void ColorPickerPopUp::OpenForTeam(ColorSelectCallback colorCallback, const TokenPreview& token, int teamColorIndex)
{
    // Pointers to members, so that ColorSelected can later write into the same field of the
    // preview. An index outside 0 to 2 makes at() throw.
    constexpr std::array TEAM_COLORS{&TokenPreview::color1, &TokenPreview::color2, &TokenPreview::color3};
    const auto color = TEAM_COLORS.at(teamColorIndex);
    OpenPopUp(std::move(colorCallback), token.*color);
    m_TeamColor = color;
    ShowToken(token);
}

void ColorPickerPopUp::OpenForBib(NullColorSelectedCallback colorCallback, std::optional<Color> initialColor,
                                  const TokenPreview& token)
{
    // Copied here and moved only on the next line, since both callbacks lead to the same receiver:
    // a picked colour arrives as a filled optional through callback, no bib as an empty one
    // through nullColorCallback.
    OpenPopUp(colorCallback, initialColor.value_or(NO_COLOR));
    nullColorCallback = std::move(colorCallback);
    ShowToken(token);
    // Has to follow ShowToken, which replaces the whole token and with it the bib.
    m_Token->bib = initialColor;
}

void ColorPickerPopUp::ShowToken(const TokenPreview& token)
{
    m_Token = token;
    if (TeamModel::IsCustomAppearance(token.appearance)) { // the team's own picture has its own colours
        // Changes only the picker's own copy; the token that was passed in keeps its picture.
        m_Token->appearance = TeamModel::APPEARANCE::Number;
        m_Token->picture.reset();
    }
    Q_EMIT Changed();
}

// Valid only after OpenForBib, which fills both the token and the callback used here. After
// another opening the callback is empty, and calling it would throw.
void ColorPickerPopUp::NullColorSelected()
{
    m_Selected = NO_COLOR;
    m_Token->bib.reset();
    SetHighlight(false);
    nullColorCallback(std::nullopt);
}

void ColorPickerPopUp::ColorSelected(Color color)
{
    m_Selected = color;
    // Both branches may use the token unchecked, because OpenForBib and OpenForTeam fill it. After
    // a plain opening neither applies. The token is changed before SetHighlight emits Changed, so
    // that colour and preview are read in step.
    if (HasBib())
        m_Token->bib = color;
    else if (m_TeamColor)
        (*m_Token).*m_TeamColor = color;
    SetHighlight(false);
    if (callback)
        callback(color);
}

void ColorPickerPopUp::SetHighlight(bool on)
{
    // Signals even when the value stays the same: OpenPopUp and ColorSelected rely on this to
    // announce the new colour.
    settingCustomColor = on;
    Q_EMIT Changed();
}

// ---- Ready and own colours

void ColorPickerPopUp::PresetButtonClicked(int index)
{
    ColorSelected(PRESET_COLORS[index]);
}

void ColorPickerPopUp::AddCustomColorButtonPressed()
{
    SetHighlight(!settingCustomColor);
}

void ColorPickerPopUp::CustomColorPressed(int index)
{
    // A reference into the settings, so the assignment below changes what is then saved. Outside
    // the saving mode an empty place does nothing.
    std::optional<Color>& place = UserSettings::customColors.at(index);
    if (settingCustomColor) {
        place = m_Selected.WithAlpha(1); // no bib is white, or the next line would be drawn with nothing
        UserSettings::SaveSettingsToFile();
        SetHighlight(false);
    } else if (place) {
        ColorSelected(*place);
    }
}

QList<QColor> ColorPickerPopUp::PresetColors()
{
    QList<QColor> colors;
    for (const Color color : PRESET_COLORS)
        colors.append(color.ToQt());
    return colors;
}

QList<QColor> ColorPickerPopUp::CustomColors()
{
    QList<QColor> colors;
    // Empty places stay in the list as clear colours; leaving them out would shift the indices
    // that CustomColorPressed receives.
    for (const std::optional<Color>& color : UserSettings::customColors)
        colors.append(color.value_or(Color::Clear()).ToQt());
    return colors;
}

// ---- Numbers. A field that is left as it was chooses nothing: what it shows is rounded.

QStringList ColorPickerPopUp::Channels() const
{
    QStringList fields;
    for (const int channel : ToBytes(m_Selected))
        fields.append(QString::number(channel));
    return fields;
}

void ColorPickerPopUp::ChannelInputEntered(QStringList fields)
{
    // A red of 0.5 shows as 127; taking that back as a choice would turn it into 127/255 and call
    // back without a real change.
    if (fields == Channels())
        return;
    // toInt() gives 0 for text that is no number, so such a field counts as 0, while 256 or -1 is
    // refused.
    const auto isChannel = [](const QString& field) { return field.toInt() >= 0 && field.toInt() <= 255; };
    if (std::ranges::all_of(fields, isChannel))
        return ColorSelected(Color::FromBytes(fields[0].toInt(), fields[1].toInt(), fields[2].toInt()));
    Q_EMIT Changed(); // the fields are back before they lose the keys to the message
    if (IsShown())    // or the person has turned to something else
        DialogController::OpenConfirmationDialog(ConfirmationDialog::ok,
                                                 QuendaText::Confirmation::RGB_VALUE_ERROR_TEXT());
}

QString ColorPickerPopUp::Hex() const
{
    QString digits;
    for (const int channel : ToBytes(m_Selected))
        digits += QStringLiteral("%1").arg(channel, 2, 16, QLatin1Char('0')).toUpper();
    return digits;
}

void ColorPickerPopUp::HexInputEntered(const QString& digits)
{
    bool isNumber = false;
    // Text that is not hexadecimal is ignored without a message. FF8000 gives 255, 128, 0; a
    // shorter FF fills only the lowest byte and gives 0, 0, 255.
    const uint value = digits.toUInt(&isNumber, 16);
    if (isNumber && digits != Hex())
        ColorSelected(Color::FromBytes(value >> 16 & 255, value >> 8 & 255, value & 255));
}

// ---- Spectrum

void ColorPickerPopUp::SpectrumPressed(qreal x, qreal y)
{
    if (x < 0 || x > 1 || y < 0 || y > 1)
        return;
    // Lightness runs against y, so x 0 with y 0.5 gives full red: 255, 0, 0.
    const QRgb pixel = QColor::fromHslF(float(x), 1.0f, float(1 - y)).rgb();
    ColorSelected(Color::FromBytes(qRed(pixel), qGreen(pixel), qBlue(pixel)));
}

// Opening sets the initial colour without calling colorCallback, so nothing is reported until a
// choice is made. The same holds for the two functions below.
void PopUpController::OpenColorPickerPopUp(PopUpCallback callback, ColorPickerPopUp::ColorSelectCallback colorCallback,
                                           Color initialColor, const QString& opener)
{
    auto* popUp = Get<ColorPickerPopUp>();
    popUp->PointAt(opener);
    PopUpWasEnabled(popUp, std::move(callback));
    popUp->OpenPopUp(std::move(colorCallback), initialColor);
}

void PopUpController::OpenTeamColorPickerPopUp(PopUpCallback callback,
                                               ColorPickerPopUp::ColorSelectCallback colorCallback,
                                               const TokenPreview& token, int teamColorIndex, const QString& opener)
{
    auto* popUp = Get<ColorPickerPopUp>();
    popUp->PointAt(opener);
    PopUpWasEnabled(popUp, std::move(callback));
    popUp->OpenForTeam(std::move(colorCallback), token, teamColorIndex);
}

void PopUpController::OpenBibColorPickerPopUp(PopUpCallback callback,
                                              ColorPickerPopUp::NullColorSelectedCallback colorCallback,
                                              std::optional<Color> initialColor, const TokenPreview& token,
                                              const QString& opener)
{
    auto* popUp = Get<ColorPickerPopUp>();
    popUp->PointAt(opener);
    PopUpWasEnabled(popUp, std::move(callback));
    popUp->OpenForBib(std::move(colorCallback), initialColor, token);
}
