/*
 * Asks for a title, a date and a kind, and passes the answers to the callback given to
 * StartDialog. Both buttons take the callback out of its field before they close the dialog, so
 * one opening is answered at most once. A date that cannot be read keeps the dialog open, while an
 * empty one is accepted.
 */
#include "repository/ui/RepositoryPostInputDialog.h"

#include "engine/Text.h"
#include "shell/localisation/QuendaText.h"

#include <QDate>

void RepositoryPostInputDialog::StartDialog(const QString& titleInitialValue, const QString& dateInitialValue,
                                            RepositoryPostInputDialogCallback callback, bool hideAttachProjectToggle,
                                            bool showAdditionalActions)
{
    dialogCallback = std::move(callback);
    m_DateFormat = QuendaText::Repositories::DATE_FORMAT();
    m_DateFormat_En = QuendaText::Repositories::DATE_FORMAT_EN();
    m_Title = titleInitialValue;
    m_HasAdditionalActions = showAdditionalActions;
    m_CanAttach = showAdditionalActions && !hideAttachProjectToggle;
    attach->DeactivateToggle(); // nobody gives a project away by habit
    // Comes last, as it emits Changed for all the fields set above.
    SetDate(dateInitialValue);
}

void RepositoryPostInputDialog::SetDate(const QString& date)
{
    m_Date = Text::PlainDigits(date); // servers read no others
    Q_EMIT Changed();
}

QString RepositoryPostInputDialog::WholeDate() const
{
    // In Qt formats "mm" means minutes and "MM" months. Single "M" and "d" also read one digit, so
    // with "yyyy-mm-dd" the text "2024-3-5" comes back as "2024-03-05". "2024-2-30" is no day and
    // gives an empty text, by which IsValidDate knows it.
    const QString format = QString(m_DateFormat_En).replace(QLatin1String("mm"), QLatin1String("MM"));
    const QString asWritten = QString(format).replace(QLatin1String("MM"), "M").replace(QLatin1String("dd"), "d");
    return QDate::fromString(m_Date.trimmed(), asWritten).toString(format);
}

void RepositoryPostInputDialog::OkButtonClicked()
{
    if (!IsValidDate())
        return Q_EMIT dateNeeded();
    const RepositoryPostInputDialogCallback callback = std::exchange(dialogCallback, {});
    const QString title = m_Title;
    const QString date = WholeDate();
    DialogController::CloseRepositoryPostInputDialog();
    // The date is empty if none was typed. A toggle that was not offered counts as off.
    if (callback)
        callback(TextInputDialog::ok, title, date, m_DateFormat_En, POST_TYPE(m_Type),
                 m_CanAttach && attach->IsActive());
}

void RepositoryPostInputDialog::CancelButtonClicked()
{
    const RepositoryPostInputDialogCallback callback = std::exchange(dialogCallback, {});
    DialogController::CloseRepositoryPostInputDialog();
    if (callback)
        callback(TextInputDialog::cancel, {}, {}, {}, POST_TYPE::POST, false);
}
