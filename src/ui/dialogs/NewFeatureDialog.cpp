/*
 * Takes a title, a description and a picture for the look to show, and closes on OK.
 */
#include "ui/dialogs/NewFeatureDialog.h"

void NewFeatureDialog::StartDialog(const QString& aTitle, const QString& textDescription, const QUrl& picture)
{
    m_Title = aTitle;
    m_Description = textDescription;
    m_Picture = picture;
    Q_EMIT Changed();
}

void NewFeatureDialog::OkButtonClicked()
{
    DialogController::CloseNewFeatureDialog();
}
