#include "pictures/ImageCropDialog.h"

#include "board/FieldModel.h"
#include "engine/Text.h"
#include "pictures/PictureCrop.h"
#include "scene2d/GameObjectManager.h"
#include "scene2d/tokens/NameTagRenderer.h"
#include "shell/localisation/QuendaText.h"
#include "tools/ColorPickerPopUp.h"
#include "ui/PopUpController.h"
#include "ui/UIUtils.h"

#include <algorithm>

namespace {

/// In pixels; the frame has its proportions.
QSize RegionOf(ImageCropDialog::Mode mode)
{
    switch (mode) {
    case ImageCropDialog::fieldPhoto:
        return FieldModel::FieldPhotoSizeFinalImage();
    case ImageCropDialog::teamLogo:
        return {UIUtils::DEFAULT_LOGO_WIDTH, UIUtils::DEFAULT_LOGO_HEIGHT};
    case ImageCropDialog::playerPhoto:
        return {UIUtils::DEFAULT_PLAYER_PHOTO_WIDTH, UIUtils::DEFAULT_PLAYER_PHOTO_HEIGHT};
    default:
        return {UIUtils::DEFAULT_CUSTOM_PLAYER_IMAGE_WIDTH, UIUtils::DEFAULT_CUSTOM_PLAYER_IMAGE_HEIGHT};
    }
}

/// For a player who has none yet.
QString NumberFor(TeamModel::APPEARANCE appearance)
{
    if (TeamModel::IsX(appearance))
        return QStringLiteral("X");
    if (TeamModel::IsO(appearance))
        return QStringLiteral("O");
    return TeamModel::IsPositionAppearance(appearance) ? QStringLiteral("C") : QStringLiteral("8");
}

} // namespace

void ImageCropDialog::StartDialog(std::shared_ptr<Picture> textureToCrop, Mode mode, CropCallback callback,
                                  TeamModel::APPEARANCE appearance, bool hideCustomImageToggles,
                                  const std::optional<TeamColors>& teamColors,
                                  std::optional<Vector2> customImageNumberOffset)
{
    currentMode = mode;
    cropCallback = std::move(callback);
    originalTexture = std::move(textureToCrop);
    blackBGField->SetToggleActive(mode == fieldPhoto || (mode == playerPhoto && !lastPlayerBGWasTransparent));
    bgColor = mode == fieldPhoto ? Color::Black() : Color::White();

    m_CanHideTexts = mode == customImageAppearance && !hideCustomImageToggles;
    customImageAppearanceNameToggle->SetToggleActive(TeamModel::IsAppearanceWithNameTag(appearance));
    customImageAppearanceNumberToggle->SetToggleActive(TeamModel::IsAppearanceWithNumberTexture(appearance));
    m_NumberOffset = customImageNumberOffset.value_or(Vector2());
    if (IsToken())
        MakeSamples(appearance, teamColors.value_or(TeamColors{Color::Black(), Color::White(), Color::Black()}));
    ResetImage();
    Q_EMIT PictureChanged();
    Q_EMIT Changed();
}

QSizeF ImageCropDialog::FrameSize() const
{
    static constexpr QSizeF ROOM(630, 420);
    static constexpr QSizeF ROOM_ABOVE_NAME(630, 336);
    return QSizeF(RegionOf(currentMode)).scaled(IsToken() ? ROOM_ABOVE_NAME : ROOM, Qt::KeepAspectRatio);
}

void ImageCropDialog::MakeSamples(TeamModel::APPEARANCE appearance, const TeamColors& colors)
{
    const auto& [border, letters, ground] = colors;
    m_NumberSample.appearance = TeamModel::APPEARANCE::Custom_Number;
    m_NumberSample.picture = std::make_shared<Picture>(1, 1); // of nothing
    m_NumberSample.color2 = letters;
    m_NumberSample.number = NumberFor(appearance);
    m_NameSample = NameTagRenderer::Draw({ground, border, letters, GameObjectManager::GetOutterColor(letters)},
                                         *GameObjectManager::DrawNameTag(Text::ToUpper(QuendaText::PLAYER_LABEL())))
                       ->ToImage();
}

// ---- Moving and zooming

QSizeF ImageCropDialog::FillingSize() const
{
    return QSizeF(originalTexture->Width(), originalTexture->Height())
        .scaled(FrameSize(), Qt::KeepAspectRatioByExpanding);
}

void ImageCropDialog::ResetImage()
{
    m_Place.setSize(FillingSize());
    m_Place.moveCenter(QRectF({}, FrameSize()).center());
    Q_EMIT PlaceChanged();
}

void ImageCropDialog::ResetButtonClicked()
{
    m_NumberOffset = {};
    ResetImage();
    Q_EMIT Changed();
}

void ImageCropDialog::OnFingerMove(QPointF delta)
{
    m_Place.translate(delta);
    Q_EMIT PlaceChanged();
}

void ImageCropDialog::OnPinch(qreal delta, QPointF middle)
{
    constexpr double ENOUGH = 4; // times what fills the frame: a crest is but a small part of a photo
    const QSizeF filling = FillingSize();
    const double minSize = currentMode == fieldPhoto ? 200 : 125;
    const double maxSize =
        std::max(currentMode == fieldPhoto ? 1500.0 : 800.0, ENOUGH * std::max(filling.width(), filling.height()));
    const double size = std::max(m_Place.width(), m_Place.height());
    const double factor = std::clamp(size * (1 + delta), minSize, maxSize) / size;
    m_Place = {middle + (m_Place.topLeft() - middle) * factor, m_Place.size() * factor};
    Q_EMIT PlaceChanged();
}

void ImageCropDialog::MoveNumber(QPointF delta)
{
    const float side = static_cast<float>(FrameSize().height());
    m_NumberOffset += Vector2{static_cast<float>(delta.x()), -static_cast<float>(delta.y())} / side;
    m_NumberOffset = {std::clamp(m_NumberOffset.x, -0.5f, 0.5f), std::clamp(m_NumberOffset.y, -0.5f, 0.5f)};
    Q_EMIT Changed();
}

void ImageCropDialog::BGButtonClicked()
{
    PopUpController::OpenColorPickerPopUp(
        {},
        [this](Color color) {
            bgColor = color;
            Q_EMIT Changed();
        },
        bgColor, QStringLiteral("Bg Color Button"));
}

// ---- The end

void ImageCropDialog::OkButtonClicked()
{
    const bool hasBackground = blackBGField->IsActive();
    if (currentMode == playerPhoto)
        lastPlayerBGWasTransparent = !hasBackground;
    PictureCrop crop{FrameSize(), m_Place, RegionOf(currentMode), RegionOf(currentMode), {}};
    if (currentMode == fieldPhoto)
        crop.size = FieldModel::FieldPhotoSizeWithBarSpace(); // its ground is the field's, and can still be changed
    else if (hasBackground)
        crop.background = bgColor;
    EndDialog(crop.Of(*originalTexture));
}

void ImageCropDialog::EndDialog(const std::shared_ptr<Picture>& result)
{
    if (!IsShown())
        return;
    originalTexture.reset();
    Q_EMIT PictureChanged();
    const CropCallback callback = std::exchange(cropCallback, {});
    DialogController::CloseImageCropDialog();
    if (!callback)
        return;
    const bool givesColor = (currentMode == fieldPhoto || IsToken()) && blackBGField->IsActive();
    const std::optional<Color> color = givesColor ? std::optional(bgColor) : std::nullopt;
    if (!IsToken())
        return callback(result, color, true, false, {});
    const bool showsNumber = customImageAppearanceNumberToggle->IsActive();
    callback(result, color, showsNumber, customImageAppearanceNameToggle->IsActive(),
             showsNumber ? m_NumberOffset : Vector2());
}
