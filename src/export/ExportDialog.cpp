#include "export/ExportDialog.h"

#include "animation2d/AnimatedBoardManager.h"
#include "animation3d/AnimatedBoard3DManager.h"
#include "board/AnimatedBoardView.h"
#include "board/OpenProject.h"
#include "engine/Preferences.h"
#include "engine/Storage.h"
#include "export/BoardExportManager.h"
#include "export/ExportDocumentDialog.h"
#include "export/ExportPlace.h"
#include "export/ExportQualitySettings.h"
#include "export/MailProgram.h"
#include "project/ProjectTasks.h"
#include "repository/LumoSettings.h"
#include "repository/ui/LumoraExportDialog.h"
#include "repository/ui/RepositoriesDialogController.h"
#include "scene2d/cameras/BoardCameras.h"
#include "scene2d/cameras/PresetCameras.h"
#include "shell/FileManagerSettings.h"
#include "shell/GoogleAnalyticsHelper.h"
#include "shell/ProgramRun.h"
#include "shell/QualityDefines.h"
#include "shell/RemoteSettingsWrapper.h"
#include "shell/localisation/QuendaText.h"
#include "ui/dialogs/ConfirmationDialog.h"
#include "view3d/Board3DManager.h"

#include <QFileInfo>

namespace {

using ExportPresetEnum = ExportDialog::ExportPresetEnum;

constexpr QLatin1String CHOSEN_PRESET("EXPORT_PRESET");

std::vector<std::pair<ExportPresetEnum, QString>> PresetLabels()
{
    using Labels = QuendaText::DialogLabels;
    return {{ExportPresetEnum::DEFAULT, Labels::EXPORT_DEFAULT_PRESET()},
            {ExportPresetEnum::FIT, Labels::EXPORT_QUALITY_BESTFIT()},
            {ExportPresetEnum::AR43, QStringLiteral("4:3")},
            {ExportPresetEnum::AR1610, QStringLiteral("16:10")},
            {ExportPresetEnum::AR169, QStringLiteral("16:9")},
            {ExportPresetEnum::SCREEN, QuendaText::FULLSCREEN_LABEL()},
            {ExportPresetEnum::FACEBOOK, Labels::EXPORT_FACEBOOK()},
            {ExportPresetEnum::IG, Labels::EXPORT_INSTAGRAM()},
            {ExportPresetEnum::IG_SQUARE, Labels::EXPORT_IG_SQUARE()},
            {ExportPresetEnum::TWITTER, Labels::EXPORT_TWITTER()}};
}

QString ProjectName()
{
    const QString name = QFileInfo(OpenProject::m_CurrentBoardFile).completeBaseName();
    return name.isEmpty() ? QStringLiteral("Veldrin_Share") : name;
}

void ShowResult(bool isStored)
{
    BoardExportManager::ShowResult(isStored, QuendaManager::GetOwnText(QStringLiteral("projectCopied")));
}

} // namespace

void ExportDialog::OnCreated()
{
    Keep(AnimatedBoard3DManager::Changed.Subscribe([this] { Q_EMIT Changed(); }));
}

void ExportDialog::OnEnabled()
{
    Board3DManager::Set3dNavigationEnabled(false);
}

void ExportDialog::OnDisabled()
{
    Board3DManager::Set3dNavigationEnabled(true);
}

void ExportDialog::StartDialog()
{
    FileManagerSettings::ClearExportAndTempFolder();
    presetsCombo->textCallback = [this](const QVariant& value, const QString& text) {
        PresetComboboxItemSelected(value, text);
    };
    presetsCombo->ClearComboBox();
    currentSelectedPreset = ExportPresetEnum(Preferences::Int(CHOSEN_PRESET));
    const bool isPredefined = PresetCameras::UsePredefinedCameras(); // these know no whole screen
    if (isPredefined && currentSelectedPreset == ExportPresetEnum::SCREEN)
        currentSelectedPreset = ExportPresetEnum::DEFAULT;
    presetsCombo->SetText(QuendaText::DialogLabels::EXPORT_DEFAULT_PRESET());
    for (const auto& [preset, label] : PresetLabels()) {
        if (isPredefined && preset == ExportPresetEnum::SCREEN)
            continue;
        presetsCombo->AddObjectToComboBox(int(preset), label);
        if (preset == currentSelectedPreset)
            presetsCombo->SetText(label);
    }
    // What is out of sight has no say.
    if (!CanTurn())
        verticalImageToggle->SetState(true);
    if (!CanTurn() || !HasVideo())
        verticalVideoToggle->SetState(true);
    Q_EMIT Changed();
}

void ExportDialog::CloseDialog()
{
    DialogController::Close<ExportDialog>();
}

bool ExportDialog::Is3D()
{
    return Board3DManager::IsShown();
}

bool ExportDialog::HasPanorama()
{
    return Is3D() && !Board3DManager::inEightBitMode;
}

bool ExportDialog::IsStill()
{
    return !Is3D() || !AnimatedBoard3DManager::isPlaying || Animated3DObject::isPaused;
}

bool ExportDialog::HasVideo() const
{
    return OpenProject::IsCurrentBoardAnimated() && !(Is3D() && AnimatedBoard3DManager::isPlaying);
}

QString ExportDialog::VideoNote() const
{
    if (!OpenProject::IsCurrentBoardAnimated())
        return QuendaManager::GetOwnText(QStringLiteral("videoNeedsMoves"));
    if (!HasVideo())
        return QuendaManager::GetOwnText(QStringLiteral("videoNeedsStop"));
    return Is3D() ? QuendaText::VDMessenges::EXPORT_3D_TIP() : QString();
}

bool ExportDialog::CanTurn() const
{
    const VDCamera& camera = OpenProject::m_CurrentBoardView->m_Camera;
    return !Is3D() && !(PresetCameras::UsePredefinedCameras() && camera.perspective && camera.cameraIndex == 0);
}

bool ExportDialog::CanSendMail() const
{
    return MailProgram::IsThere();
}

QString ExportDialog::OnlineService()
{
    return LumoSettings::IsAvailable() ? LumoSettings::GetDefaultLumoProfile()->GetName() : QString();
}

bool ExportDialog::HasRepositories()
{
    return !Is3D() && RemoteSettingsWrapper::GetBool(QStringLiteral("SHOW_REPOSITORIES_SHARE_DIALOG"), true) &&
           !RepositoryManager::Instance().GetUploadPostProviders().empty();
}

const ExportDialog::Preset* ExportDialog::CurrentPreset() const
{
    return ExportPresetsCollection::GetQualityPresetById(currentSelectedPreset);
}

void ExportDialog::PresetComboboxItemSelected(const QVariant& value, const QString& text)
{
    currentSelectedPreset = ExportPresetEnum(value.toInt());
    Preferences::SetInt(CHOSEN_PRESET, value.toInt());
    GoogleAnalyticsHelper::LogEvent(QStringLiteral("ExportPresetSelected"), QStringLiteral("preset"), text);
}

void ExportDialog::ExportImageButtonClicked()
{
    ExportPlace::Ask(
        OpenProject::m_CurrentBoardView->m_BoardName, FileManagerSettings::JPG_PNG_FILES_WIN_FILTER(),
        [this](const QString& path) {
            CloseDialog();
            ProgramRun::Instance->StartTask(BoardExportManager::ExportSshotToPathStandaloneTask(
                {.isVertical = !verticalImageToggle->IsRight(), .preset = CurrentPreset()}, path, {}, false));
        });
}

void ExportDialog::ExportImage360ButtonClicked()
{
    ExportPlace::Ask(OpenProject::m_CurrentBoardView->m_BoardName + QStringLiteral("_360"),
                     FileManagerSettings::JPG_FILES_WIN_FILTER(), [this](const QString& path) {
                         CloseDialog();
                         BoardExportManager::ExportSshot360(path);
                     });
}

void ExportDialog::ExportVideoButtonClicked()
{
    const auto board = OpenProject::GetCurrentBoardAsAnimated();
    if (!board)
        return;
    if (board->m_NumberOfFrames < 2) {
        CloseDialog();
        DialogController::OpenConfirmationDialog(ConfirmationDialog::ok,
                                                 QuendaText::Confirmation::ANIMATION_MORE_FRAMES_TEXT());
        return;
    }
    ExportPlace::Ask(board->m_BoardName, FileManagerSettings::MP4_FILES_WIN_FILTER(), [this](const QString& path) {
        CloseDialog();
        if (Is3D())
            ProgramRun::Instance->StartTask(AnimatedBoard3DManager::RecordVideo(path));
        else
            AnimatedBoardManager::ExportAnimVideoToCamera(path, !verticalVideoToggle->IsRight(), CurrentPreset());
    });
}

void ExportDialog::ExportDocumentButtonClicked()
{
    if (!Is3D()) {
        CloseDialog();
        return DialogController::OpenDocumentDialog();
    }
    ExportPlace::Ask(OpenProject::m_CurrentBoardView->m_BoardName, FileManagerSettings::PDF_FILES_WIN_FILTER(),
                     [this](const QString& path) {
                         CloseDialog();
                         BoardExportManager::ExportDocument(path);
                     });
}

void ExportDialog::ExportProjectButtonClicked()
{
    ExportPlace::Ask(ProjectName(), FileManagerSettings::SAVE_FILE_FILTER, [this](const QString& path) {
        CloseDialog();
        GoogleAnalyticsHelper::LogEvent(QStringLiteral("ExportProject"));
        ProjectTasks::SaveAsBoardFile(path, false, ShowResult);
    });
}

void ExportDialog::ExportMailButtonClicked()
{
    CloseDialog();
    // Mail programs may read it only when they send: none takes the place of another.
    const QString path = Storage::FreePath(Storage::Join(FileManagerSettings::GetApplicationExportPath(),
                                                         ProjectName() + FileManagerSettings::SAVE_FILE_EXT));
    GoogleAnalyticsHelper::LogEvent(QStringLiteral("ExportToMail"));
    ProjectTasks::SaveAsBoardFile(path, false, [path](bool isStored) {
        if (isStored)
            MailProgram::Send(path);
        else
            ShowResult(false);
    });
}

void ExportDialog::ExportLumoClicked()
{
    CloseDialog();
    DialogController::OpenLumoExportDialog();
}

void ExportDialog::ExportToRepository()
{
    CloseDialog();
    DialogController::OpenRepositoriesDialog(RepositoriesDialogController::MODE::SHARE);
}

void ExportDialog::SettingsButtonClick()
{
    DialogController::OpenExportQualitySettingsDialog(this);
}

Task ExportDialog::ExportAllCameras(QString folderPath)
{
    const BoardExportManager::Running running;
    constexpr const char* PRESET_NAMES[] = {"DEFAULT", "IG",   "IG_SQUARE", "TWITTER", "FACEBOOK", "REPOSITORY",
                                            "SCREEN",  "AR43", "AR1610",    "AR169",   "FIT"};
    const BoardExportManager::ImageWish wish{.isVertical = !verticalImageToggle->IsRight(), .preset = CurrentPreset()};
    const VDCamera before = OpenProject::m_CurrentBoardView->m_Camera;
    for (const int index : {0, 1, 3}) {
        const QString path = QStringLiteral("%1/%2_%3")
                                 .arg(folderPath, QLatin1String(PRESET_NAMES[int(currentSelectedPreset)]))
                                 .arg(index);
        for (const auto& [isTilted, isReverse, ending] :
             {std::tuple(false, false, ".jpg"), std::tuple(true, false, "_p.jpg"), std::tuple(true, true, "_i.jpg")}) {
            BoardCameras::ChangeCamera(index, isTilted, isReverse);
            co_await Wait::NextFrame();
            BoardExportManager::StoreScreenshot(*BoardExportManager::GenerateBoardImage(wish),
                                                path + QLatin1String(ending));
        }
    }
    BoardCameras::ChangeCamera(before.cameraIndex, before.perspective, before.reverse);
}
