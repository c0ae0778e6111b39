#include "tools/field/FieldDialog.h"

#include "board/AnimatedBoardView.h"
#include "board/FieldArea.h"
#include "board/FieldDefinitions.h"
#include "board/OpenProject.h"
#include "board/SportsPositions.h"
#include "board/UserDefinedDefaultSurfaceAndLineColor.h"
#include "mainscreen/MainButtons.h"
#include "pictures/ImageCropDialog.h"
#include "pictures/ImagePicker.h"
#include "project/BoardManager.h"
#include "scene2d/FieldVisualGameObject.h"
#include "scene2d/cameras/BoardCameras.h"
#include "scene2d/ink/InkOverlay.h"
#include "shell/GoogleAnalyticsHelper.h"
#include "shell/UserSettings.h"
#include "tools/field/FieldPictures.h"
#include "ui/dialogs/ConfirmationDialog.h"

#include <algorithm>

using FieldTexture = FieldModel::FieldTexture;
using Choice = FieldColorsDialog::Choice;

namespace {

constexpr QSize TILE(208, 140); ///< in pixels: enough for the largest screens

/// What this dialog may change of a board, as files keep it.
struct Look
{
    explicit Look(const BoardView& board)
        : drawing(board.m_FieldModel.currentTexture), goals(board.m_FieldModel.includeGoals),
          photo(board.m_FieldModel.fieldPhotoTextureBytes), hasPhotoColor(board.m_FieldModel.fieldPhotoBGIsBlack),
          photoColor(board.m_FieldModel.photoBGColor), line(board.m_FieldModel.foregroundColor), camera(board.m_Camera)
    {
        for (const bool isPrimary : {true, false})
            if (const auto& colors = isPrimary ? board.m_FieldModel.primaryBackgroundCustomColors
                                               : board.m_FieldModel.secondaryBackgroundCustomColors)
                (isPrimary ? primary : secondary) = *colors;
    }
    bool operator==(const Look&) const = default;

    FieldTexture drawing;
    bool goals;
    QByteArray photo;
    bool hasPhotoColor;
    Color photoColor;
    std::optional<SURFACE_COLOR_SHADER> primary;
    std::optional<SURFACE_COLOR_SHADER> secondary;
    std::optional<Color> line;
    VDCamera camera;
};

std::vector<Look> LooksOf(const std::vector<std::shared_ptr<BoardView>>& boards)
{
    std::vector<Look> looks;
    for (const auto& board : boards)
        looks.emplace_back(*board);
    return looks;
}

/// Photos have another ink rectangle than drawings. What is drawn stays where it was.
void KeepInkInPlace(BoardView& board, const Bounds& before)
{
    const Bounds& now = FieldArea::m_InkBounds;
    if (InkSpace(before) == InkSpace(now))
        return;
    board.m_Ink->ChangeBounds(before, now);
    BoardView::InkRenewed(board);
    if (auto* animated = dynamic_cast<AnimatedBoardView*>(&board))
        animated->ShowInk();
    else
        board.m_InkOverlay->Refresh();
}

void SetColors(FieldModel& field, const Choice& colors)
{
    field.SetBackgroundSurfaceColors(true, colors.primary);
    field.SetBackgroundSurfaceColors(false, colors.secondary);
    field.SetLineColor(colors.line);
}

} // namespace

void FieldDialog::OnCreated()
{
    Keep(perspectiveToggle->OnStateChanged.Subscribe([this](bool) { Q_EMIT Changed(); }));
    reverseToggle->SetClickCallback([this](bool) { Q_EMIT Changed(); });
}

void FieldDialog::StartDialog()
{
    const BoardView& board = *OpenProject::m_CurrentBoardView;
    const int preset = SportsPositions::CameraMapOldIndexes[VDCamera::ValidateCameraIndex(board.m_Camera.cameraIndex)];
    const auto& offered = SportsPositions::CameraIndexes;
    selectedCameraButtonIndex = static_cast<int>(std::ranges::find(offered, preset) - offered.begin());
    perspectiveToggle->SetState(board.m_Camera.perspective);
    reverseToggle->SetToggleActive(board.m_Camera.perspective && board.m_Camera.reverse);
    m_CameraAtStart = ChosenCamera();

    chosenField = board.m_FieldModel;
    isNewPhoto = false;
    includeGoalsToggle->SetToggleActive(chosenField.includeGoals);
    m_Colors = {chosenField.primaryBackgroundCustomColors, chosenField.secondaryBackgroundCustomColors,
                chosenField.foregroundColor};
    m_ColoredDrawing = chosenField.currentTexture;
    RenewDrawingPictures();
    Q_EMIT Changed();
}

void FieldDialog::OkButtonClicked()
{
    Apply();
    CloseDialog();
}

bool FieldDialog::HasOwnChanges() const
{
    const FieldModel& field = OpenProject::m_CurrentBoardView->m_FieldModel;
    const Choice colors{field.primaryBackgroundCustomColors, field.secondaryBackgroundCustomColors,
                        field.foregroundColor};
    return isNewPhoto || chosenField.currentTexture != field.currentTexture ||
           includeGoalsToggle->IsActive() != field.includeGoals || ChosenCamera() != m_CameraAtStart ||
           !m_Colors.HasColorsOf(colors) || m_Colors.applyToAll || m_Colors.setAsDefault || m_Colors.resetDefault;
}

void FieldDialog::CloseDialog()
{
    chosenField = {}; // lets go of the photo
    DialogController::Close<FieldDialog>();
}

// ---- Drawings and photos

QStringList FieldDialog::Drawings()
{
    QStringList names;
    for (const FieldTexture drawing : FieldDefinitions::fieldTexturesForSport())
        names.append(FieldModel::NameOf(drawing));
    return names;
}

void FieldDialog::RenewDrawingPictures()
{
    const bool areColored = m_Colors.primary || m_Colors.secondary || m_Colors.line;
    if (std::exchange(m_ArePicturesColored, areColored) || areColored)
        m_DrawingPictures.clear();
    if (m_DrawingPictures.isEmpty())
        Q_EMIT DrawingPicturesChanged();
}

QVariantList FieldDialog::DrawingPictures()
{
    if (m_DrawingPictures.isEmpty())
        for (const FieldTexture drawing : FieldDefinitions::fieldTexturesForSport()) {
            FieldModel field;
            field.currentTexture = drawing;
            SetColors(field, FittingColors(field));
            m_DrawingPictures.append(FieldPictures::Tile(field, TILE));
        }
    return m_DrawingPictures;
}

QImage FieldDialog::PhotoPicture() const
{
    const bool isPhoto = chosenField.currentTexture == FieldTexture::PHOTO;
    return isPhoto ? FieldPictures::Tile(ShownField(), TILE) : QImage();
}

void FieldDialog::OnTextureButtonClicked(int index)
{
    chosenField.currentTexture = FieldDefinitions::fieldTexturesForSport().at(index);
    chosenField.unknownTexture.reset();
    Q_EMIT Changed();
}

void FieldDialog::OnPhotoButtonClicked()
{
    constexpr QSize LARGEST(2048, 2048); // the photo fills the window, and may be a part of what is picked
    ImagePicker::PickImage(
        [this](const std::shared_ptr<Picture>& picked) {
            if (picked && IsShown())
                DialogController::OpenImageCropDialog(picked, ImageCropDialog::fieldPhoto,
                                                      [this](const auto& photo, std::optional<Color> background, bool,
                                                             bool,
                                                             const auto&) { SetPhotoTexture(photo, background); });
        },
        LARGEST);
}

void FieldDialog::SetPhotoTexture(const std::shared_ptr<Picture>& picture, std::optional<Color> background)
{
    if (!picture)
        return;
    chosenField.currentTexture = FieldTexture::PHOTO;
    chosenField.unknownTexture.reset();
    chosenField.SetFieldPhotoTexture(picture, false);
    chosenField.fieldPhotoBGIsBlack = background.has_value();
    chosenField.photoBGColor = background.value_or(Color::Black());
    isNewPhoto = true;
    Q_EMIT Changed();
}

// ---- Colours

Choice FieldDialog::FittingColors(const FieldModel& field) const
{
    using FieldSurface = FieldModel::FieldSurface;
    const FieldTexture drawing = field.currentTexture;
    const bool isOpenPhoto = drawing == FieldTexture::PHOTO && !field.fieldPhotoBGIsBlack;
    const FieldSurface surface = FieldModel::GetSurfaceTypeFromFieldTexture(drawing, true);
    if (drawing == m_ColoredDrawing || (surface == FieldModel::GetSurfaceTypeFromFieldTexture(m_ColoredDrawing, true) &&
                                        surface != FieldSurface::SOLID && !isOpenPhoto))
        return m_Colors;
    Choice none;
    none.resetDefault = m_Colors.resetDefault;
    return none;
}

FieldModel FieldDialog::ShownField() const
{
    FieldModel field = chosenField;
    field.includeGoals = includeGoalsToggle->IsActive();
    SetColors(field, FittingColors(field));
    return field;
}

bool FieldDialog::MayChangeColors() const
{
    const bool isClosedPhoto = chosenField.currentTexture == FieldTexture::PHOTO && chosenField.fieldPhotoBGIsBlack;
    return !isClosedPhoto && FieldModel::FieldAllowChangeOfLineColors(chosenField.currentTexture);
}

void FieldDialog::OnFieldColorsButtonClicked()
{
    DialogController::OpenFieldColorsDialog(this, ShownField(), FittingColors(chosenField),
                                            [this](const Choice& colors) {
                                                m_Colors = colors;
                                                m_ColoredDrawing = chosenField.currentTexture;
                                                RenewDrawingPictures();
                                                Q_EMIT Changed();
                                            });
}

// ---- Cameras

void FieldDialog::SelectCamera(int index)
{
    selectedCameraButtonIndex = index;
    Q_EMIT Changed();
}

VDCamera FieldDialog::ChosenCamera() const
{
    const bool isTilted = perspectiveToggle->IsRight();
    return {SportsPositions::CameraIndexes.at(selectedCameraButtonIndex), isTilted,
            isTilted && reverseToggle->IsActive()};
}

QVariantList FieldDialog::CameraPictures() const
{
    const VDCamera chosen = ChosenCamera();
    std::vector<VDCamera> cameras;
    for (const int preset : SportsPositions::CameraIndexes)
        cameras.push_back({preset, chosen.perspective, chosen.reverse});
    QVariantList pictures;
    for (const QImage& picture : FieldPictures::ThroughCameras(ShownField(), cameras, TILE))
        pictures.append(picture);
    return pictures;
}

// ---- OK

void FieldDialog::Apply()
{
    BoardView& board = *OpenProject::m_CurrentBoardView;
    const std::vector<std::shared_ptr<BoardView>> boards = OpenProject::Boards(false);
    const std::vector<Look> before = LooksOf(boards);
    const Bounds inkBefore = FieldArea::m_InkBounds;

    FieldModel& field = board.m_FieldModel;
    const FieldTexture drawing = chosenField.currentTexture;
    isNewPhoto = isNewPhoto && drawing == FieldTexture::PHOTO;
    if (isNewPhoto || drawing != field.currentTexture || chosenField.unknownTexture != field.unknownTexture) {
        GoogleAnalyticsHelper::LogEvent(QStringLiteral("FieldDialogSetLines"), QStringLiteral("lineType"),
                                        SelectedDrawing());
        if (isNewPhoto) {
            field.fieldPhotoTextureBytes = chosenField.fieldPhotoTexture()->ToPng();
            field.fieldPhotoBGIsBlack = chosenField.fieldPhotoBGIsBlack;
            field.photoBGColor = chosenField.photoBGColor;
            field.isNewPhotoColider = true;
        }
        field.ChangeFieldTexture(drawing);
    }
    field.includeGoals = includeGoalsToggle->IsActive();
    ApplyColorsToBoards(FittingColors(chosenField));
    for (size_t i = 0; i < boards.size(); ++i)
        if (Look(*boards[i]) != before[i])
            boards[i]->m_FieldModel.TakeDefaultColors();
    BoardManager::m_FieldManagerGameObject->RefreshFieldVisual(board, false);

    VDCamera camera = board.m_Camera; // maybe an older preset, which none of the buttons has
    if (ChosenCamera() != m_CameraAtStart) {
        camera = ChosenCamera();
        GoogleAnalyticsHelper::LogEvent(QStringLiteral("FieldDialogSetCamera"), QStringLiteral("camera"),
                                        QString::number(selectedCameraButtonIndex) +
                                            QLatin1String(camera.perspective ? "P" : "") +
                                            QLatin1String(camera.reverse ? "R" : ""));
    }
    BoardCameras::ChangeCamera(camera.cameraIndex, camera.perspective, camera.reverse);
    KeepInkInPlace(board, inkBefore);

    if (LooksOf(boards) != before)
        OpenProject::SetEdited(true);
    if (isNewPhoto) { // it also lies where the bar was
        UserSettings::SetCollapsedWindow(true);
        MainButtons::Instance()->SetSideMenuState(true);
    }
}

void FieldDialog::ApplyColorsToBoards(const Choice& colors)
{
    using UserDefault = UserDefinedDefaultSurfaceAndLineColor;
    std::vector<FieldModel*> followers; // of the default, whatever it is
    if (colors.resetDefault || colors.setAsDefault)
        for (const auto& board : OpenProject::Boards(false))
            if (board->m_FieldModel.HasDefaultColors())
                followers.push_back(&board->m_FieldModel);
    if (colors.resetDefault)
        UserDefault::Reset();
    const FieldTexture drawing = chosenField.currentTexture;
    Choice forAll = colors;
    if (!FieldModel::HasCourt(drawing)) // then nobody has chosen a colour for the courts of others either
        forAll.secondary = forAll.primary;
    if (colors.setAsDefault)
        UserDefault::Modify(forAll.primary, forAll.secondary, forAll.line);
    for (FieldModel* field : followers) {
        field->SetBackgroundSurfacesColors({}, {}, {});
        field->TakeDefaultColors();
    }
    if (colors.resetDefault || colors.setAsDefault || colors.applyToAll) {
        m_DrawingPictures.clear();
        for (const auto& board : OpenProject::Boards(false))
            board->m_IsThumbnailOld = true;
    }
    if (!colors.applyToAll)
        return SetColors(OpenProject::m_CurrentBoardView->m_FieldModel, colors);

    for (const auto& board : OpenProject::Boards(false))
        if (colors.mode != FieldColorsDialog::THREE_COLORS ||
            FieldModel::FieldTexturesHaveSameSurfaces(board->m_FieldModel.currentTexture, drawing))
            SetColors(board->m_FieldModel, forAll);
}
