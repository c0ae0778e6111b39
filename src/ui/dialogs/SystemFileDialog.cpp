/*
 * Asks for a path to open or to save to, with a folder list of its own where the system has no
 * file dialog. Ask starts it, or uses up an answer that Answer has left. For saving, Picked adds
 * the ending, checks name and folder, asks before overwriting and starts over if need be.
 * EndDialog gives the callback the path, or an empty one after a cancel.
 */
#include "ui/dialogs/SystemFileDialog.h"

#include "engine/Input.h"
#include "engine/Storage.h"
#include "shell/localisation/QuendaText.h"
#include "ui/dialogs/ConfirmationDialog.h"

#include <QDir>
#include <QFileInfo>
#include <qpa/qplatformtheme.h>

#include <algorithm>
#include <private/qguiapplication_p.h>

namespace {

struct Kind
{
    QString name;
    QStringList patterns; ///< "*.png", "*.jpg"
};

// Names and patterns take turns: "Pictures|*.png;*.jpg|Text|*.txt" gives Pictures with two
// patterns and Text with one. A last part without a partner is left out.
std::vector<Kind> KindsOf(const QString& filter)
{
    std::vector<Kind> kinds;
    const QStringList parts = filter.split(QLatin1Char('|'));
    for (qsizetype i = 0; i + 1 < parts.size(); i += 2)
        kinds.push_back({parts[i].trimmed(), parts[i + 1].trimmed().split(QLatin1Char(';'), Qt::SkipEmptyParts)});
    return kinds;
}

// With "*.png;*.jpg" chosen, "plan" becomes "plan.png", after the first pattern. "plan.JPG" stays,
// as an ending of any kind counts, in capitals too. An empty path stays empty, as it means
// cancelled. Otherwise the chosen number must belong to a kind, or at() throws.
QString WithEnding(const QString& path, const QString& filter, int chosen = 0)
{
    const std::vector<Kind> kinds = KindsOf(filter);
    const auto isItsEnding = [&path](const QString& pattern) {
        return path.endsWith(pattern.mid(1), Qt::CaseInsensitive);
    };
    const bool hasEnding =
        std::ranges::any_of(kinds, [&](const Kind& kind) { return std::ranges::any_of(kind.patterns, isItsEnding); });
    return hasEnding || path.isEmpty() ? path : path + kinds.at(chosen).patterns.value(0).mid(1);
}

} // namespace

void SystemFileDialog::Ask(Question question, Callback callback)
{
    if (!s_Answer)
        return DialogController::Open<SystemFileDialog>(std::move(question), std::move(callback));
    // Emptied before the callback runs, so the answer serves one question and a further one asked
    // in there opens the dialog.
    const QString answer = *std::exchange(s_Answer, std::nullopt);
    callback(question.isOpen ? answer : WithEnding(answer, question.filter));
}

void SystemFileDialog::Ask(FileManagerSettings::PathType kind, Question question, Callback callback)
{
    // A remembered folder that is gone by now leaves the question's own in place.
    if (const QString last = FileManagerSettings::GetLastUsedPath(kind); QFileInfo(last).isDir())
        question.folder = last;
    Ask(std::move(question), [kind, callback = std::move(callback)](const QString& path) {
        if (!path.isEmpty())
            FileManagerSettings::SaveLastUsedPath(path, kind);
        callback(path);
    });
}

void SystemFileDialog::Answer(const QString& path)
{
    auto* dialog = DialogController::Get<SystemFileDialog>();
    if (dialog->IsShown())
        dialog->EndDialog(dialog->IsOpen() ? path : WithEnding(path, dialog->m_Question.filter));
    else
        s_Answer = path;
}

void SystemFileDialog::StartDialog(Question question, Callback callback)
{
    m_Question = std::move(question);
    m_Callback = std::move(callback);
    m_Kind = 0;
    ShowFolder();
    Q_EMIT started();
}

/// Qt has one of its own for desktops without, in one language only.
bool SystemFileDialog::IsOfSystem()
{
    const QPlatformTheme* theme = QGuiApplicationPrivate::platformTheme();
    return theme && theme->usePlatformNativeDialog(QPlatformTheme::FileDialog);
}

void SystemFileDialog::ShowFolder()
{
    if (isSeen && !IsOfSystem()) {
        const std::vector<Kind> kinds = KindsOf(m_Question.filter);
        files->SetPatterns(m_Kind < std::ssize(kinds) ? kinds[m_Kind].patterns : QStringList());
        files->Show(m_Question.folder);
    }
    Q_EMIT Changed();
}

void SystemFileDialog::SetKind(int kind)
{
    m_Kind = kind;
    // ShowFolder goes to the question's folder. Without this line, a new kind would throw people
    // back to where they started.
    m_Question.folder = files->Folder();
    ShowFolder();
}

void SystemFileDialog::SetFileName(const QString& name)
{
    m_Question.name = name;
    // A row still chosen would win over the typed name: OK would enter a chosen folder instead of
    // saving.
    files->Choose(-1);
    Q_EMIT Changed();
}

void SystemFileDialog::Choose(int file)
{
    files->Choose(file);
    // Choosing a folder leaves the name alone, so one typed for saving outlasts the way through
    // the folders.
    if (const QFileInfo* chosen = files->Chosen(); chosen && !chosen->isDir())
        m_Question.name = chosen->fileName();
    Q_EMIT Changed();
}

void SystemFileDialog::OkButtonClicked()
{
    const QFileInfo* chosen = files->Chosen();
    if (chosen && chosen->isDir())
        files->Show(QString(chosen->filePath()));
    else if (chosen || !IsOpen())
        Picked(QUrl::fromLocalFile(QDir(files->Folder()).filePath(m_Question.name.trimmed())), m_Kind);
}

void SystemFileDialog::Picked(const QUrl& file, int chosenFilter)
{
    const QString picked = QDir::cleanPath(file.toLocalFile());
    const QString path = IsOpen() ? picked : WithEnding(picked, m_Question.filter, chosenFilter);
    if (IsOpen())
        return EndDialog(path);
    // Runs from another dialog's callback, when this one may have been closed already.
    const auto askAgain = [this] {
        if (!IsShown())
            return;
        ShowFolder();
        Q_EMIT started();
    };
    // Both come from the path without the added ending, so the person finds the name as it was
    // typed.
    m_Question.folder = QFileInfo(picked).path();
    m_Question.name = QFileInfo(picked).fileName(); // stays, to be changed
    QString fault;
    if (!FileManagerSettings::FitsOnDisk(QFileInfo(path).fileName()))
        fault = QuendaText::Confirmation::INVALID_FILENAME_TEXT();
    else if (!QFileInfo(path).dir().exists())
        fault = QuendaText::Confirmation::INVALID_FOLDER_TEXT();
    if (!fault.isEmpty())
        return DialogController::OpenConfirmationDialog(
            ConfirmationDialog::ok, fault, [askAgain](ConfirmationDialog::DialogResult::Value) { askAgain(); });
    // The system's dialog asks about overwriting itself, but for the name it knew. If "plan"
    // became "plan.png" here, that file still has to be asked about.
    if (!QFileInfo::exists(path) || (path == picked && IsOfSystem()))
        return EndDialog(path);
    DialogController::Ask(QuendaText::Confirmation::OVERWRITE_FILE_TEXT(), [this, path, askAgain](bool isYes) {
        if (isYes)
            EndDialog(path);
        else
            askAgain();
    });
}

void SystemFileDialog::CancelButtonClicked()
{
    Input::ClaimKey(Qt::Key_Escape); // its release asks whether to quit
    EndDialog(QString());
}

void SystemFileDialog::EndDialog(const QString& path)
{
    // A second end would find the callback taken out already, and calling an empty one throws.
    if (!IsShown())
        return;
    // Taken out first, as the callback may ask the next question, which stores its own in the
    // member.
    const Callback callback = std::exchange(m_Callback, {});
    DialogController::Close<SystemFileDialog>();
    callback(path);
}

// Turns "Pictures|*.png;*.jpg" into "Pictures (*.png *.jpg)", the form Qt's file dialogs use. The
// order is that of KindsOf, so an index fits both.
QStringList SystemFileDialog::Filters() const
{
    QStringList filters;
    for (const Kind& kind : KindsOf(m_Question.filter))
        filters.append(QStringLiteral("%1 (%2)").arg(kind.name, kind.patterns.join(QLatin1Char(' '))));
    return filters;
}

// The file to suggest when saving; empty for opening or without a name.
QUrl SystemFileDialog::File() const
{
    return IsOpen() || m_Question.name.isEmpty()
               ? QUrl()
               : QUrl::fromLocalFile(Storage::Join(m_Question.folder, m_Question.name));
}
