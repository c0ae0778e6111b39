#include "files/FileDialog.h"

#include "board/OpenProject.h"
#include "clouds/InStep.h"
#include "engine/Storage.h"
#include "engine/Text.h"
#include "export/MailProgram.h"
#include "files/AndroidImportManager.h"
#include "files/FileDialogListener.h"
#include "project/Takeover.h"
#include "repository/ui/RepositoriesDialogController.h"
#include "shell/FileManagerSettings.h"
#include "shell/GoogleAnalyticsHelper.h"
#include "shell/ProjectPaths.h"
#include "shell/localisation/QuendaExtensionMethods.h"
#include "shell/localisation/QuendaManager.h"
#include "shell/localisation/QuendaText.h"
#include "tools/ToolbarController.h"
#include "ui/dialogs/ConfirmationDialog.h"
#include "ui/dialogs/MultiSelectionDialog.h"
#include "ui/dialogs/SystemFileDialog.h"
#include "ui/dialogs/TextInputDialog.h"
#include "videos/VideoAnalysis.h"

#include <QDir>
#include <QFile>
#include <QFileInfo>

#include <algorithm>

namespace {

using Texts = QuendaText::FileDialog;

using DialogController::Say;

void Ask(const QString& question, std::function<void()> yes)
{
    DialogController::Ask(question, [yes = std::move(yes)](bool isYes) {
        if (isYes)
            yes();
    });
}

void AskName(const QString& message, const QString& text, bool isPlaceholder,
             std::function<bool(const QString&)> isGood, std::function<void(const QString&)> ok)
{
    DialogController::OpenTextInputDialog(
        message, text, isPlaceholder,
        [ok = std::move(ok)](TextInputDialog::DialogResult result, const QString& name) {
            if (result == TextInputDialog::ok)
                ok(name.trimmed());
        },
        [isGood = std::move(isGood)](const QString& name) { return isGood(name.trimmed()); });
}

QString Clean(const QString& path)
{
    return QDir::cleanPath(path);
}

} // namespace

// ---- Opening and closing

FileDialog::FileDialog()
{
    connect(cloudMenu, &CloudMenu::Synced, this, &FileDialog::Refresh);
}

void FileDialog::StartDialog(bool isOpenDialog, SaveFileCallback callback, bool aOverrideAction)
{
    isOpen = isOpenDialog;
    saveCallback = std::move(callback);
    overrideAction = aOverrideAction;
    m_TookOpenFile = false;
    m_SaveName = isOpen ? QString() : ProjectFolders::NameFor(OpenProject::m_CurrentBoardFile);
    cloudMenu->CloseDropBox();
    if (isOpen)
        ThrashManager::Setup();
    else if (folderToSelectOnSave.isEmpty()) // the first time since the start
        folderToSelectOnSave = FileManagerSettings::GetLastUsedPath(FileManagerSettings::PathType::Project);
    BuildFolderList(FolderToSelect());
    if (!isOpen) { // beside the project itself, if it is one of these
        const QString own = Clean(QFileInfo(OpenProject::m_CurrentBoardFile).path());
        const auto folder =
            std::ranges::find_if(folderList, [&own](const Folder& entry) { return Clean(entry.path) == own; });
        if (!OpenProject::m_CurrentBoardFile.isEmpty() && folder != folderList.end())
            selectedFolderIndex = static_cast<int>(folder - folderList.begin());
        if (!ProjectFolders::IsForProjects(SelectedFolder()->path))
            selectedFolderIndex = 0;
    }
    BuildFileList(isOpen ? fileToSelectOnOpen : QString());
    Q_EMIT started();
}

void FileDialog::OkButtonClicked()
{
    if (isOpen) {
        const ProjectFolders::Project* chosen = SelectedFile();
        if (!chosen)
            return Say(Texts::NO_FILE_SELECTED_TEXT());
        const QString path = chosen->path;
        fileToSelectOnOpen = path;
        ToolbarController::CloseToolbars();
        const SaveFileCallback callback = saveCallback;
        FinishDialog();
        if (overrideAction)
            callback(path);
        else if (m_TookOpenFile)
            AndroidImportManager::AndroidProjectImported(path); // asks
        else
            FileDialogListener::OpenBoardFile(path);
        return;
    }
    const QString name = m_SaveName.trimmed();
    const QString folder = SelectedFolder()->path;
    if (!ProjectFolders::IsGoodProjectName(folder, name))
        return Say(QuendaText::Confirmation::INVALID_FILENAME_TEXT());
    const QString path = ProjectPaths::AsWrittenHere(folder, name + FileManagerSettings::SAVE_FILE_EXT);
    if (!overrideAction && QFileInfo::exists(path))
        Ask(Texts::OVERWRITE_PROJECT_TEXT(), [this, path] { SaveUnder(path); });
    else
        SaveUnder(path);
}

void FileDialog::SaveUnder(const QString& path)
{
    const SaveFileCallback callback = saveCallback;
    FinishDialog();
    if (overrideAction)
        return callback(path);
    fileToSelectOnOpen = path;
    FileDialogListener::SaveBoardFile(path, [callback, path](bool success) {
        if (success && callback)
            callback(path);
    });
}

void FileDialog::CancelButtonClicked()
{
    fileToSelectOnOpen.clear();
    FinishDialog();
}

void FileDialog::FinishDialog()
{
    FolderToSelect() = SelectedFolder()->path;
    saveCallback = {};
    DialogController::Close<FileDialog>();
}

bool FileDialog::HasRepositories()
{
    return RepositoryManager::IsAvailable();
}

void FileDialog::OnLumoraButtonClicked()
{
    FinishDialog();
    DialogController::OpenRepositoriesDialog(RepositoriesDialogController::MODE::GET);
}

void FileDialog::OtherPlaceButtonClicked()
{
    const SaveFileCallback callback = saveCallback;
    FinishDialog();
    FileDialogListener::AskElsewhere(isOpen, callback, overrideAction);
}

void FileDialog::Refresh()
{
    if (!IsShown())
        return;
    const QString selected = SelectedFile() ? SelectedFile()->path : QString();
    const Folder folder = *SelectedFolder();
    BuildFolderList(folder.path, folder.alsoBelow);
    BuildFileList(selected, true);
}

// ---- Folders

void FileDialog::BuildFolderList(const QString& wantedFolder, bool alsoBelow)
{
    folderList.clear();
    if (isOpen)
        folderList.push_back({Texts::ALL_PROJECTS_LABEL(), ProjectFolders::Root(), true, false});
    folderList.push_back({Texts::PROJECTS_LABEL(), ProjectFolders::Root(), false, false});
    for (const QString& name : ProjectFolders::Folders())
        folderList.push_back({name, ProjectFolders::Root() + name + QLatin1Char('/'), true, true});
    const auto wanted = std::ranges::find_if(folderList, [&](const Folder& folder) {
        return Clean(folder.path) == Clean(wantedFolder) && folder.alsoBelow == alsoBelow;
    });
    selectedFolderIndex = wanted == folderList.end() ? 0 : static_cast<int>(wanted - folderList.begin());
}

const FileDialog::Folder* FileDialog::SelectedFolder() const
{
    return selectedFolderIndex >= 0 && selectedFolderIndex < int(folderList.size()) ? &folderList[selectedFolderIndex]
                                                                                    : nullptr;
}

QStringList FileDialog::FolderLabels() const
{
    QStringList labels;
    for (const Folder& folder : folderList)
        labels.append(folder.label);
    return labels;
}

void FileDialog::SelectFolder(int index)
{
    if (index == selectedFolderIndex)
        return;
    selectedFolderIndex = index;
    BuildFileList();
}

void FileDialog::AddFolderButtonClicked()
{
    AskName(Texts::ADD_FOLDER_LABEL(), Texts::NEW_FOLDER_LABEL(), true, ProjectFolders::IsGoodFolderName,
            [this](const QString& name) {
                if (!QDir().mkdir(ProjectFolders::Root() + name))
                    return Say(QuendaManager::GetOwnText(QStringLiteral("folderNotMade")));
                BuildFolderList(ProjectFolders::Root() + name);
                BuildFileList();
            });
}

void FileDialog::RenameFolderButtonClicked()
{
    if (!CanEditFolder())
        return Say(Texts::CANNOT_EDIT_FOLDER_TEXT());
    const Folder folder = *SelectedFolder();
    AskName(Texts::RENAME_FOLDER_LABEL(), folder.label, false, ProjectFolders::IsGoodFolderName,
            [this, folder](const QString& name) {
                const QString renamed = ProjectFolders::Root() + name;
                if (!QDir().rename(folder.path, renamed))
                    return Say(QuendaManager::GetOwnText(QStringLiteral("notMoved")));
                Takeover::Follow(folder.path, renamed);
                InStep::Follow(folder.path, renamed);
                BuildFolderList(renamed);
                BuildFileList();
            });
}

void FileDialog::DeleteFolderButtonClicked()
{
    if (!CanEditFolder())
        return Say(Texts::CANNOT_DELETE_FOLDER_TEXT());
    Ask(Texts::DELETE_FOLDER_TEXT(), [this, path = SelectedFolder()->path] {
        const bool deleted = ThrashManager::instance().DeleteFolder(Clean(path));
        if (deleted)
            Takeover::Part(path);
        BuildFolderList(deleted ? FolderToSelect() : path);
        BuildFileList();
        if (!deleted)
            Say(QuendaManager::GetOwnText(QStringLiteral("notDeleted")));
    });
}

// ---- Projects

void FileDialog::BuildFileList(const QString& wantedFile, bool staysInPlace)
{
    fileList = ProjectFolders::Projects(SelectedFolder()->path, SelectedFolder()->alsoBelow);
    m_Filter = isOpen ? m_SearchText : QString();
    ShowFiles(wantedFile, staysInPlace);
}

/// In the chosen order, those whose names hold what was typed.
void FileDialog::ShowFiles(const QString& wantedFile, bool staysInPlace)
{
    std::vector<ProjectFolders::Project> shown = fileList;
    if (!m_Filter.isEmpty())
        std::erase_if(shown, [this](const auto& project) { return !Text::Holds(project.name, m_Filter); });
    ProjectFolders::Sort(shown, SORT_ENUM(m_Sort));
    selectedFileIndex = -1;
    if (const QString wanted = Clean(wantedFile); !wanted.isEmpty())
        for (int i = 0; i < int(shown.size()) && selectedFileIndex < 0; ++i)
            if (Clean(shown[i].path) == wanted)
                selectedFileIndex = i;
    if (selectedFileIndex < 0 && isOpen && !m_Filter.isEmpty() && !shown.empty() && !staysInPlace)
        selectedFileIndex = 0; // what was looked for
    m_Rows.Set(std::move(shown));
    Q_EMIT Changed();
    if (!staysInPlace)
        Q_EMIT selectionMoved();
}

const ProjectFolders::Project* FileDialog::SelectedFile() const
{
    const auto& shown = m_Rows.Projects();
    return selectedFileIndex >= 0 && selectedFileIndex < int(shown.size()) ? &shown[selectedFileIndex] : nullptr;
}

void FileDialog::SelectFile(int index)
{
    selectedFileIndex = index;
    if (!isOpen && SelectedFile())
        m_SaveName = SelectedFile()->name;
    Q_EMIT Changed();
}

void FileDialog::OnSelectSort(bool byName)
{
    if (byName)
        m_Sort = m_Sort == SORT_ENUM::BY_NAME_ASC ? SORT_ENUM::BY_NAME_DESC : SORT_ENUM::BY_NAME_ASC;
    else
        m_Sort = m_Sort == SORT_ENUM::BY_DATE_DESC ? SORT_ENUM::BY_DATE_ASC : SORT_ENUM::BY_DATE_DESC;
    ShowFiles(QString());
}

void FileDialog::SetSearchText(const QString& text)
{
    m_SearchText = text;
    m_Filter = text;
    ShowFiles(QString());
}

void FileDialog::SetSaveName(const QString& name)
{
    m_SaveName = name;
    m_Filter = name.trimmed();
    ShowFiles(QString());
}

QString FileDialog::PathLabel() const
{
    const ProjectFolders::Project* file = SelectedFile();
    return file ? m_Rows.index(selectedFileIndex).data(m_Rows.roleNames().key("place")).toString() : QString();
}

QString FileDialog::EmptyText() const
{
    if (!m_Rows.Projects().empty())
        return {};
    return QuendaManager::GetOwnText(fileList.empty() ? QStringLiteral("noProjectsHere")
                                     : isOpen         ? QStringLiteral("noProjectFound")
                                                      : QStringLiteral("nameIsFree"));
}

void FileDialog::RenameFileButtonClicked()
{
    const ProjectFolders::Project* file = SelectedFile();
    if (!file)
        return Say(Texts::NO_FILE_SELECTED_TEXT());
    const QString path = file->path;
    const QString folder = QFileInfo(path).path();
    AskName(
        QuendaText::RENAME_FILE_LABEL(), file->name, false,
        [folder, path](const QString& name) {
            const QString renamed = ProjectFolders::ProjectIn(folder, name);
            const QString known = ProjectPaths::AsWrittenHere(folder, QFileInfo(renamed).fileName());
            const bool isOwn = Clean(known) == Clean(path); // in other capitals
            return ProjectFolders::IsGoodProjectName(folder, name) && !QFileInfo::exists(renamed) &&
                   (isOwn || !QFileInfo::exists(known));
        },
        [=, this](const QString& name) {
            const QString renamed = ProjectFolders::ProjectIn(folder, name);
            if (MoveTo(path, renamed))
                BuildFileList(renamed);
        });
}

void FileDialog::ExportFileButtonClicked()
{
    const ProjectFolders::Project* file = SelectedFile();
    if (!file)
        return Say(Texts::NO_FILE_SELECTED_TEXT());
    GoogleAnalyticsHelper::LogEvent(QStringLiteral("ExportToMail"));
    MailProgram::Send(file->path);
}

bool FileDialog::CanSendMail() const
{
    return MailProgram::IsThere();
}

void FileDialog::DeleteFileButtonClicked()
{
    const ProjectFolders::Project* file = SelectedFile();
    if (!file)
        return Say(Texts::NO_FILE_SELECTED_TEXT());
    Ask(QuendaText::Confirmation::DELETE_SELECTED_ITEM_TEXT(), [this, path = file->path] {
        const bool deleted = ThrashManager::instance().DeleteFile(path);
        if (deleted)
            Takeover::Part(path);
        Refresh();
        if (!deleted)
            Say(QuendaManager::GetOwnText(QStringLiteral("notDeleted")));
    });
}

void FileDialog::MoveFile(int folderIndex)
{
    const ProjectFolders::Project* file = SelectedFile();
    if (!file || folderIndex < 0 || folderIndex >= int(folderList.size()))
        return;
    const QString from = file->path;
    const Folder folder = folderList[folderIndex];
    const bool isRoot = Clean(folder.path) == Clean(ProjectFolders::Root());
    const QString name = isRoot ? ProjectFolders::ListedName(from) : QFileInfo(from).fileName();
    const QString to = ProjectPaths::AsWrittenHere(folder.path, name);
    const auto move = [=, this] {
        if (Clean(from) != Clean(to) && !MoveTo(from, to))
            return;
        BuildFolderList(folder.path, folder.alsoBelow); // goes there with it
        BuildFileList(to);
    };
    if (Clean(from) == Clean(to) || !QFileInfo::exists(to))
        move();
    else
        Ask(Texts::OVERWRITE_PROJECT_TEXT(), move);
}

bool FileDialog::MoveTo(const QString& from, const QString& to)
{
    // A plain rename, which also takes the place of a project there in one step. That one lies in the trash then.
    if ((QFileInfo::exists(to) && !ThrashManager::instance().KeepCopy(to)) || !Storage::Replace(from, to)) {
        BuildFileList(from);
        Say(QuendaManager::GetOwnText(QStringLiteral("notMoved")));
        return false;
    }
    if (Takeover::Part(to)) { // it was not asked about when the browser opened
        OpenProject::SetEdited(true);
        m_TookOpenFile = true;
    }
    VideoAnalysis::ProjectIsMoved(from, to);
    Takeover::Follow(from, to);
    InStep::Follow(from, to);
    return true;
}

// ---- The trash

void FileDialog::OnRecoverFilesFolders()
{
    const std::vector<ThrashManager::Entry> entries = ThrashManager::instance().GetEntries();
    MultiSelectionDialog::Question question;
    question.title = QuendaText::DialogLabels::TRASH_TITLE();
    question.itemsLabel = QuendaText::DialogLabels::TRASH_ITEMS();
    question.okLabel = QuendaText::DialogLabels::TRASH_RESTORE();
    for (const ThrashManager::Entry& entry : entries) {
        const bool isFolder = entry.entryType == ThrashManager::ENTRY_TYPE::FOLDER;
        const QDateTime deleted = QDateTime::fromSecsSinceEpoch(entry.deleteUnitTimeInSeconds);
        question.items.push_back({.text = isFolder ? entry.path : entry.path.section('.', 0, -2), // as in the browser
                                  .icon = isFolder ? QStringLiteral("folder") : QStringLiteral("project"),
                                  .detail = QuendaExtensionMethods::TimeText(deleted)});
    }
    // A folder brings along what was deleted with it; without one of those it is not whole.
    question.ticked = [entries](TickList& list, int row, bool on) {
        for (int other = 0; other < int(entries.size()); ++other)
            if (entries[other].parentDelete == entries[row].guid ||
                (!on && !entries[row].parentDelete.isNull() && entries[other].guid == entries[row].parentDelete))
                list.Tick(other, on);
    };
    DialogController::OpenMultiSelectionDialog(question, [this, entries](const std::vector<int>& chosen) {
        std::vector<ThrashManager::Entry> selected;
        for (const int row : chosen)
            selected.push_back(entries[row]);
        RestoreFiles(selected);
    });
}

void FileDialog::RestoreFiles(const std::vector<ThrashManager::Entry>& entries)
{
    int total = 0;
    int restored = 0;
    ThrashManager::instance().RestoreEntries(entries, total, restored);
    Say(QStringLiteral("%1 %2/%3").arg(QuendaText::DialogLabels::TRASH_RESTORED()).arg(restored).arg(total));
    if (restored == 0)
        return;
    BuildFolderList(FolderToSelect());
    BuildFileList();
}

// ---- For scripts

Json FileDialog::State()
{
    const auto* dialog = DialogController::Get<FileDialog>();
    if (!dialog->IsShown())
        return {};
    Json folders = Json::array();
    for (const Folder& folder : dialog->folderList)
        folders.push_back(folder.label);
    Json projects = Json::array();
    const int place = dialog->m_Rows.roleNames().key("place");
    for (int i = 0; i < int(dialog->m_Rows.Projects().size()); ++i)
        projects.push_back(dialog->m_Rows.index(i).data(place).toString());
    const bool hasFile = dialog->SelectedFile();
    return {{"mode", dialog->isOpen ? "open" : "save"},
            {"folders", folders},
            {"projects", projects},
            {"folder", dialog->SelectedFolder() ? Json(dialog->SelectedFolder()->label) : Json()},
            {"project", hasFile ? Json(dialog->PathLabel()) : Json()}};
}
