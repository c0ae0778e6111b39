#pragma once

#include "board/VDCamera.h"
#include "tools/field/FieldColorsDialog.h"
#include "ui/widgets/ImageToggle.h"

#include <QImage>
#include <QVariantList>

class Picture;

/// The ground of the board on show: which drawing or photo, with goals or without, in which colours and through which
/// camera. Nothing reaches the board before OK.
class FieldDialog : public DefaultDialogController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the dialog manager")
    Q_PROPERTY(QStringList drawings READ Drawings CONSTANT) ///< those of the sport, without photos
    Q_PROPERTY(QVariantList drawingPictures READ DrawingPictures NOTIFY DrawingPicturesChanged) ///< one for each
    Q_PROPERTY(QImage photoPicture READ PhotoPicture NOTIFY Changed)
    Q_PROPERTY(QString selectedDrawing READ SelectedDrawing NOTIFY Changed)
    Q_PROPERTY(QVariantList cameraPictures READ CameraPictures NOTIFY Changed)
    Q_PROPERTY(int selectedCameraButtonIndex MEMBER selectedCameraButtonIndex NOTIFY Changed)
    Q_PROPERTY(bool hasGoals READ HasGoals NOTIFY Changed)
    Q_PROPERTY(bool mayChangeColors READ MayChangeColors NOTIFY Changed)
    Q_PROPERTY(ImageToggle* perspectiveToggle MEMBER perspectiveToggle CONSTANT)
    Q_PROPERTY(CustomToggle* reverseToggle MEMBER reverseToggle CONSTANT)
    Q_PROPERTY(CustomToggle* includeGoalsToggle MEMBER includeGoalsToggle CONSTANT)

public:
    ImageToggle* const perspectiveToggle = new ImageToggle(this); ///< right: tilted
    CustomToggle* const reverseToggle = new CustomToggle(this);   ///< tilted, from the other side
    CustomToggle* const includeGoalsToggle = new CustomToggle(this);

    void StartDialog();
    void OkButtonClicked() override;
    void CancelButtonClicked() override { CloseDialog(); }
    bool HasOwnChanges() const override;

    Q_INVOKABLE void OnTextureButtonClicked(int index); ///< into the drawings
    Q_INVOKABLE void SelectCamera(int index);
    Q_INVOKABLE void OnFieldColorsButtonClicked();
    Q_INVOKABLE void OnPhotoButtonClicked();
    /// Without a colour below it, the field's ground shows through the photo.
    void SetPhotoTexture(const std::shared_ptr<Picture>& picture, std::optional<Color> background);

    static QStringList Drawings();
    QVariantList DrawingPictures();
    QImage PhotoPicture() const;
    QVariantList CameraPictures() const;
    QString SelectedDrawing() const { return FieldModel::NameOf(chosenField.currentTexture); }
    bool HasGoals() const { return chosenField.fieldHasGoal(); }
    bool MayChangeColors() const;

Q_SIGNALS:
    void DrawingPicturesChanged();

protected:
    void OnCreated() override;

private:
    using FieldTexture = FieldModel::FieldTexture;

    VDCamera ChosenCamera() const;
    /// Colours only suit the ground that they were chosen on.
    FieldColorsDialog::Choice FittingColors(const FieldModel& field) const;
    FieldModel ShownField() const; ///< as chosen, with its colours

    void RenewDrawingPictures();
    void CloseDialog();
    void Apply();
    void ApplyColorsToBoards(const FieldColorsDialog::Choice& colors);

    FieldModel chosenField; ///< drawing and photo
    bool isNewPhoto = false;
    FieldColorsDialog::Choice m_Colors;
    FieldTexture m_ColoredDrawing = FieldTexture::FULL_PITCH; ///< that they were chosen for
    int selectedCameraButtonIndex = 0;
    VDCamera m_CameraAtStart; ///< as the buttons showed it
    QVariantList m_DrawingPictures;
    bool m_ArePicturesColored = false; ///< in colours of this board alone
};

namespace DialogController {

inline void OpenFieldDialog()
{
    Open<FieldDialog>();
}

} // namespace DialogController
