#pragma once

#include "board/TeamModel.h"
#include "engine/Picture.h"
#include "teams/PlayerPreview.h"
#include "ui/DialogController.h"
#include "ui/widgets/CustomToggle.h"

#include <QImage>
#include <QRectF>

#include <array>

/// Makes a picked picture into one that the program can use: the person moves and zooms it behind a frame that has the
/// proportions of the result. On pictures for tokens they also place the number.
class ImageCropDialog : public DefaultDialogController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the dialog manager")
    Q_PROPERTY(QSizeF frameSize READ FrameSize NOTIFY Changed)
    Q_PROPERTY(QImage picture READ PictureToCrop NOTIFY PictureChanged)
    Q_PROPERTY(QRectF place MEMBER m_Place NOTIFY PlaceChanged) ///< of the picture, from the frame's upper left corner
    Q_PROPERTY(CustomToggle* background MEMBER blackBGField CONSTANT) ///< a colour behind the picture, or nothing
    Q_PROPERTY(QColor backgroundColor READ BackgroundColor NOTIFY Changed)
    Q_PROPERTY(bool isToken READ IsToken NOTIFY Changed)
    Q_PROPERTY(bool canHideTexts MEMBER m_CanHideTexts NOTIFY Changed)
    Q_PROPERTY(CustomToggle* nameShown MEMBER customImageAppearanceNameToggle CONSTANT)
    Q_PROPERTY(CustomToggle* numberShown MEMBER customImageAppearanceNumberToggle CONSTANT)
    Q_PROPERTY(TokenPreview numberSample MEMBER m_NumberSample NOTIFY Changed) ///< the number, and no token
    Q_PROPERTY(QPointF numberPlace READ NumberPlace NOTIFY Changed) ///< from the middle, as parts of the frame's height
    Q_PROPERTY(QImage nameSample MEMBER m_NameSample NOTIFY Changed)

public:
    enum Mode
    {
        fieldPhoto = 0,
        teamLogo = 1,
        playerPhoto = 2,
        customImageAppearance = 3
    };
    /// The texture is none after Cancel. The rest counts for some modes only: the colour for field photos and tokens,
    /// the others for tokens. An offset is a part of the token's width and height, upwards.
    using CropCallback = std::function<void(const std::shared_ptr<Picture>& texture,
                                            std::optional<Color> bgColorSelected, bool customImageShowNumber,
                                            bool customImageShowName, std::optional<Vector2> numberPositionOffset)>;
    using TeamColors = std::array<Color, 3>;

    void StartDialog(std::shared_ptr<Picture> textureToCrop, Mode mode, CropCallback callback,
                     TeamModel::APPEARANCE appearance, bool hideCustomImageToggles,
                     const std::optional<TeamColors>& teamColors, std::optional<Vector2> customImageNumberOffset);
    void OkButtonClicked() override;
    void CancelButtonClicked() override { EndDialog(nullptr); }
    bool HasOwnChanges() const override { return true; } ///< the picture
    Q_INVOKABLE void ResetButtonClicked();
    Q_INVOKABLE void BGButtonClicked(); ///< another colour

    // ---- Moves are in units of the frame, from its upper left corner.
    Q_INVOKABLE void OnFingerMove(QPointF delta);
    Q_INVOKABLE void OnPinch(qreal delta, QPointF middle); ///< zooms by this part; what lies there stays there
    Q_INVOKABLE void MoveNumber(QPointF delta);

Q_SIGNALS:
    void PictureChanged();
    void PlaceChanged();

private:
    void MakeSamples(TeamModel::APPEARANCE appearance, const TeamColors& colors);
    void ResetImage();
    void EndDialog(const std::shared_ptr<Picture>& result);
    QSizeF FrameSize() const;
    QSizeF FillingSize() const; ///< of the picture, when it just covers the frame
    QImage PictureToCrop() const { return originalTexture ? originalTexture->ToImage() : QImage(); }
    QColor BackgroundColor() const { return bgColor.ToQt(); }
    bool IsToken() const { return currentMode == customImageAppearance; }
    QPointF NumberPlace() const { return {m_NumberOffset.x, -m_NumberOffset.y}; }

    Mode currentMode = fieldPhoto;
    CropCallback cropCallback;
    std::shared_ptr<Picture> originalTexture;
    QRectF m_Place;
    CustomToggle* const blackBGField = new CustomToggle(this);
    Color bgColor;
    bool lastPlayerBGWasTransparent = false; ///< the next photo of a player begins like the last
    bool m_CanHideTexts = false;
    CustomToggle* const customImageAppearanceNameToggle = new CustomToggle(this);
    CustomToggle* const customImageAppearanceNumberToggle = new CustomToggle(this);
    TokenPreview m_NumberSample;
    QImage m_NameSample;
    Vector2 m_NumberOffset;
};

namespace DialogController {

/// For field photos, team logos and photos of players.
inline void OpenImageCropDialog(std::shared_ptr<Picture> textureToCrop, ImageCropDialog::Mode mode,
                                ImageCropDialog::CropCallback callback)
{
    Open<ImageCropDialog>(std::move(textureToCrop), mode, std::move(callback), TeamModel::APPEARANCE::Name_Number, true,
                          std::nullopt, std::nullopt);
}
/// For the tokens of a team.
inline void OpenImageCropDialog(std::shared_ptr<Picture> textureToCrop, ImageCropDialog::Mode mode,
                                ImageCropDialog::CropCallback callback, TeamModel::APPEARANCE appearance,
                                bool lockCustomImageToggles,
                                const std::optional<ImageCropDialog::TeamColors>& teamColors,
                                std::optional<Vector2> customImageNumberOffset)
{
    Open<ImageCropDialog>(std::move(textureToCrop), mode, std::move(callback), appearance, lockCustomImageToggles,
                          teamColors, customImageNumberOffset);
}
inline void CloseImageCropDialog()
{
    Close<ImageCropDialog>();
}

} // namespace DialogController
