#include "teams/roster/RosterRecordDialog.h"

#include "export/BoardExportManager.h"
#include "export/ExportPlace.h"
#include "pictures/ImageCropDialog.h"
#include "pictures/ImagePicker.h"
#include "shell/FileManagerSettings.h"
#include "shell/localisation/QuendaText.h"

#include <QPointer>

void RosterRecordDialog::StartDialog(int page)
{
    Q_EMIT Changed();
    scrollSnap->startingPage = page;
    scrollSnap->Refresh(Roster()->playerList->Count());
}

void RosterRecordDialog::SwitchToRegularModeButtonClicked()
{
    DialogController::CloseRecordDialog();
}

void RosterRecordDialog::AddItem()
{
    if (const int page = Roster()->AddPlayerButtonClicked(); page != -1)
        scrollSnap->RefreshAndLerpTo(page + 1, page);
}

void RosterRecordDialog::DeleteCurrentItem()
{
    scrollSnap->startingPage = scrollSnap->CurrentPage();
    Roster()->RemovePlayerButtonClicked(scrollSnap->CurrentPage());
    scrollSnap->Refresh(Roster()->playerList->Count());
}

void RosterRecordDialog::OnPhotoButtonClicked()
{
    const QPointer player = Roster()->playerList->At(scrollSnap->CurrentPage());
    ImagePicker::PickImage([player](const std::shared_ptr<Picture>& picked) {
        if (!picked)
            return;
        DialogController::OpenImageCropDialog(picked, ImageCropDialog::playerPhoto,
                                              [player](const std::shared_ptr<Picture>& cropped, auto&&...) {
                                                  if (player && cropped)
                                                      player->SetPhoto(cropped);
                                              });
    });
}

void RosterRecordDialog::ExportRecordDocumentButtonClicked(bool all)
{
    const std::shared_ptr<TeamModel> team = Roster()->CreateModifiedTeamModel(all ? -1 : scrollSnap->CurrentPage());
    const QString name = all ? team->m_TeamName : team->m_PlayerModelList.front()->m_Name();
    ExportPlace::Ask(name, FileManagerSettings::PDF_FILES_WIN_FILTER(),
                     [team](const QString& path) { BoardExportManager::ExportRecordDocument(team, path); });
}

QStringList RosterRecordDialog::Models() const
{
    return QStringList(QuendaText::DialogLabels::SETTINGS_DEFAULT()) + PlayerModel::MODEL3D_STRINGS();
}
