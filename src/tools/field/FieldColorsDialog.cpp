#include "tools/field/FieldColorsDialog.h"

#include "board/BoardView.h"
#include "board/FieldViewObjectTextures.h"
#include "board/OpenProject.h"
#include "board/UserDefinedDefaultSurfaceAndLineColor.h"
#include "project/BoardManager.h"
#include "scene2d/BoardLooks.h"
#include "scene2d/FieldVisualGameObject.h"
#include "tools/ColorPickerPopUp.h"
#include "ui/PopUpController.h"
#include "ui/dialogs/ConfirmationDialog.h"

#include <algorithm>

using SurfaceColors = FieldModel::SurfaceColors;

void FieldColorsDialog::OnCreated()
{
    flatToggle->SetClickCallback([this](bool) { OnFlatSelected(); });
}

void FieldColorsDialog::StartDialog(const FieldModel& field, const Choice& choice,
                                    DefaultDialogController* aFieldDialog, FieldColorsDialogCallBackOk aCallback)
{
    previewFieldModel = field;
    m_Choice = choice;
    for (SurfaceColors* colors : {&m_Choice.primary, &m_Choice.secondary})
        if (*colors) // boards may share them
            *colors = (*colors)->Clone();
    m_Choice.mode = DetectMode();
    m_Before = choice;
    okCallback = std::move(aCallback);
    fieldDialog = aFieldDialog;
    allBoardsToggle->SetToggleActive(choice.applyToAll);
    setAsDefaultToggle->SetToggleActive(choice.setAsDefault);
    Refresh();
}

void FieldColorsDialog::OkButtonClicked()
{
    m_Choice.applyToAll = allBoardsToggle->IsActive() && MayBeAppliedToAll();
    m_Choice.setAsDefault = setAsDefaultToggle->IsActive() && MayBeSetAsDefault();
    if (okCallback)
        okCallback(m_Choice);
    EndDialog();
}

bool FieldColorsDialog::Choice::HasColorsOf(const Choice& other) const
{
    const auto isSame = [](const SurfaceColors& a, const SurfaceColors& b) { return a && b ? *a == *b : a == b; };
    return isSame(primary, other.primary) && isSame(secondary, other.secondary) && line == other.line;
}

bool FieldColorsDialog::HasOwnChanges() const
{
    return !m_Choice.HasColorsOf(m_Before) || m_Choice.resetDefault != m_Before.resetDefault ||
           allBoardsToggle->IsActive() != m_Before.applyToAll ||
           setAsDefaultToggle->IsActive() != m_Before.setAsDefault;
}

void FieldColorsDialog::EndDialog()
{
    BoardView& board = *OpenProject::m_CurrentBoardView;
    BoardManager::m_FieldManagerGameObject->RefreshFieldVisual(board, false);
    BoardLooks::RefreshPespectiveGoals(board.m_FieldModel, false);
    DialogController::CloseNested<FieldColorsDialog>(fieldDialog);
}

void FieldColorsDialog::Refresh()
{
    const SurfaceColors primary = Shown(true);
    flatToggle->SetToggleActive(primary && primary->flatShader);
    previewFieldModel.primaryBackgroundCustomColors = m_Choice.primary;
    previewFieldModel.secondaryBackgroundCustomColors = m_Choice.secondary;
    previewFieldModel.foregroundColor = m_Choice.line;
    BoardManager::m_FieldManagerGameObject->PreviewFieldTextureAndColors(previewFieldModel, m_Choice.resetDefault);
    Q_EMIT Changed();
}

// ---- Surfaces

bool FieldColorsDialog::HasSurface(bool primary) const
{
    return FieldViewObjectTextures::SurfaceOf(previewFieldModel.currentTexture, primary);
}

bool FieldColorsDialog::IsTwoColored(bool primary) const
{
    const auto* surface = FieldViewObjectTextures::SurfaceOf(previewFieldModel.currentTexture, primary);
    return surface && surface->shaderType == FieldViewObjectTextures::SHADER_TYPE::UNLIT_RGAA;
}

SurfaceColors FieldColorsDialog::Chosen(bool primary) const
{
    return !HasSurface(primary) ? nullptr : primary ? m_Choice.primary : m_Choice.secondary;
}

SurfaceColors FieldColorsDialog::Shown(bool primary) const
{
    SurfaceColors colors = Chosen(primary);
    if (!colors && HasSurface(primary))
        colors = m_Choice.primary; // which the court goes by
    if (!colors)
        colors = FieldModel::GetDefaultShaderColorSettings(previewFieldModel.currentTexture, primary,
                                                           !m_Choice.resetDefault);
    return colors ? colors->Clone() : nullptr;
}

bool FieldColorsDialog::ShowsOneColor(bool primary) const
{
    const SurfaceColors colors = Shown(primary);
    return !IsTwoColored(primary) || m_Choice.mode == BW || m_Choice.mode == TWO_COLORS ||
           (m_Choice.mode == DEFAULT && colors && colors->IsSingleColor());
}

std::vector<Color> FieldColorsDialog::ColorsOf(bool primary) const
{
    const SurfaceColors colors = Shown(primary);
    if (!colors)
        return {};
    if (ShowsOneColor(primary))
        return {colors->GetMainColor()};
    const std::vector<Color> blend = colors->BlendColors();
    return {blend.front(), blend[blend.size() > 1 ? 1 : 0]};
}

void FieldColorsDialog::SetColorOf(bool primary, size_t place, Color color)
{
    std::vector<Color> colors = ColorsOf(primary);
    if (place >= colors.size() || colors[place] == color)
        return;
    if (primary && HasSurface(false) && !m_Choice.secondary)
        m_Choice.secondary = Shown(false); // or the court would change with it
    colors[place] = color;
    const SurfaceColors changed = Shown(primary);
    changed->textureColorBlend = colors.front();
    if (colors.size() == 1) {
        changed->multipleTextureColorBlend.clear();
    } else {
        std::vector<Color>& blend = changed->multipleTextureColorBlend;
        blend.resize(std::max(blend.size(), colors.size()));
        std::ranges::copy(colors, blend.begin());
        changed->isSolidColor = false;
    }
    Chosen(primary) = changed;
}

Color FieldColorsDialog::LineColor() const
{
    return m_Choice.line.value_or(
        FieldModel::GetDefaultLineColor(previewFieldModel.currentTexture, !m_Choice.resetDefault));
}

QStringList FieldColorsDialog::Colors() const
{
    QStringList all;
    for (const bool primary : {true, false}) {
        const std::vector<Color> colors = ColorsOf(primary);
        for (size_t i = 0; i < 2; ++i)
            all.append(i < colors.size() ? '#' + colors[i].ToHex() : QString());
    }
    const bool isPhoto = previewFieldModel.currentTexture == FieldModel::FieldTexture::PHOTO; // which has no lines
    all.append(isPhoto ? QString() : '#' + LineColor().ToHex());
    return all;
}

// ---- Modes

FieldColorsDialog::RADIO_BUTTON_COLORMODE FieldColorsDialog::DetectMode() const
{
    const SurfaceColors primary = Chosen(true);
    const SurfaceColors secondary = Chosen(false);
    if (!primary && !secondary && !m_Choice.line)
        return DEFAULT;
    const auto hasStripes = [this](const SurfaceColors& colors, bool isPrimary) {
        return colors ? !colors->IsSingleColor() : IsTwoColored(isPrimary);
    };
    if (HasThreeColors() && (hasStripes(primary, true) || hasStripes(secondary, false)))
        return THREE_COLORS;
    const auto isWhite = [](const SurfaceColors& colors) { return colors->GetMainColor() == Color::White(); };
    if (primary && isWhite(primary) && (!secondary || isWhite(secondary)) && m_Choice.line == Color::Black())
        return BW;
    return TWO_COLORS;
}

void FieldColorsDialog::OnModeToggleClicked(int value)
{
    const auto mode = static_cast<RADIO_BUTTON_COLORMODE>(value);
    const RADIO_BUTTON_COLORMODE previous = std::exchange(m_Choice.mode, mode);
    if (mode == previous)
        return;
    if (mode == DEFAULT) {
        m_Choice.resetDefault = false;
        m_Choice.line.reset();
    } else if (mode == BW) {
        m_Choice.line = Color::Black();
    } else if (mode == THREE_COLORS && previous != TWO_COLORS) {
        m_Choice.line.reset();
    }
    for (const bool primary : {true, false}) {
        if (!HasSurface(primary))
            continue;
        SurfaceColors& colors = Chosen(primary);
        if (mode == DEFAULT)
            colors.reset();
        else if (mode == BW)
            colors = SURFACE_COLOR_SHADER::ConvertFromSolidColor(Color::White());
        else if (mode == TWO_COLORS)
            colors = Shown(primary)->CloneAndCovertToSingleColor();
        else if (colors && previous == TWO_COLORS && IsTwoColored(primary))
            colors = colors->CloneAndConvertToMultipleColors();
        else
            colors.reset();
    }
    Refresh();
}

void FieldColorsDialog::OnResetDefaultColorsPressed()
{
    m_Choice = {};
    m_Choice.resetDefault = true;
    Refresh();
}

bool FieldColorsDialog::MayBeReset() const
{
    return m_Choice.mode == DEFAULT && !m_Choice.resetDefault &&
           UserDefinedDefaultSurfaceAndLineColor::HasUserDefinedDefaultSurfaceAndLineColor();
}

bool FieldColorsDialog::MayBeSetAsDefault() const
{
    return m_Choice.mode == BW || m_Choice.mode == TWO_COLORS ||
           (m_Choice.mode == THREE_COLORS && // two colours for one surface only suit the same surface
            FieldModel::IsFieldTextureDefaultSurface(previewFieldModel.currentTexture));
}

bool FieldColorsDialog::MayBeAppliedToAll() const
{
    return m_Choice.mode != THREE_COLORS || MayBeSetAsDefault();
}

// ---- Colours

void FieldColorsDialog::OnColorClicked(int colorType, const QString& button)
{
    const auto type = static_cast<COLOR_TYPE>(colorType);
    const std::vector<Color> colors = ColorsOf(type < SECONDARY_COLOR_1);
    const Color initial = type == LINE_COLOR ? LineColor() : colors.at(type % 2);
    PopUpController::OpenColorPickerPopUp(
        {}, [this, type](Color color) { OnColorSelected(type, color); }, initial, button);
}

void FieldColorsDialog::OnColorSelected(COLOR_TYPE colorType, Color color)
{
    if (colorType == LINE_COLOR)
        m_Choice.line = Color::FromHex(color.ToHex()); // as files and the preferences keep it
    else
        SetColorOf(colorType < SECONDARY_COLOR_1, colorType % 2, color);
    m_Choice.mode = DetectMode();
    Refresh();
}

void FieldColorsDialog::OnFlatSelected()
{
    for (const bool primary : {true, false})
        if (const SurfaceColors colors = Shown(primary)) {
            colors->flatShader = flatToggle->IsActive();
            Chosen(primary) = colors;
        }
    m_Choice.mode = DetectMode();
    Refresh();
}
