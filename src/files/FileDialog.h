#pragma once

#include "engine/Json.h"
#include "files/CloudMenu.h"
#include "files/FileDialogListener.h"
#include "files/ProjectRows.h"
#include "files/ThrashManager.h"
#include "ui/DialogController.h"
#include "ui/dialogs/DefaultDialogController.h"
#include "ui/dialogs/SystemFileDialog.h"

#include <functional>

/// The file browser: opens and saves projects among the user's folders, and keeps those in order. What it listed last
/// and how is remembered until the program ends.
class FileDialog : public DefaultDialogController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the dialog manager")
    Q_PROPERTY(bool isOpen MEMBER isOpen NOTIFY Changed) ///< for opening; false: for saving
    Q_PROPERTY(QStringList folders READ FolderLabels NOTIFY Changed)
    Q_PROPERTY(int selectedFolder MEMBER selectedFolderIndex NOTIFY Changed)
    Q_PROPERTY(bool canEditFolder READ CanEditFolder NOTIFY Changed) ///< the projects folder itself stays
    Q_PROPERTY(QAbstractItemModel* projects READ ProjectModel CONSTANT)
    Q_PROPERTY(int selectedProject MEMBER selectedFileIndex NOTIFY Changed)
    Q_PROPERTY(QString pathLabel READ PathLabel NOTIFY Changed)
    Q_PROPERTY(QString emptyText READ EmptyText NOTIFY Changed) ///< why there are no projects
    Q_PROPERTY(QString searchText READ SearchText WRITE SetSearchText NOTIFY Changed)
    Q_PROPERTY(QString saveName READ SaveName WRITE SetSaveName NOTIFY Changed)
    Q_PROPERTY(int sort MEMBER m_Sort NOTIFY Changed)
    Q_PROPERTY(bool canSendMail READ CanSendMail CONSTANT)
    Q_PROPERTY(bool hasRepositories READ HasRepositories CONSTANT)
    Q_PROPERTY(CloudMenu* cloudMenu MEMBER cloudMenu CONSTANT)

public:
    using SORT_ENUM = ProjectFolders::SORT_ENUM;
    using SaveFileCallback = std::function<void(const QString& path)>;

    FileDialog();

    CloudMenu* const cloudMenu = new CloudMenu(this);

    void StartDialog(bool isOpenDialog, SaveFileCallback callback, bool overrideAction);
    void OkButtonClicked() override;
    void CancelButtonClicked() override;
    Q_INVOKABLE void OnLumoraButtonClicked();   ///< projects of repositories
    Q_INVOKABLE void OtherPlaceButtonClicked(); ///< the system's own dialog, for sticks and downloads

    // ---- The lists
    Q_INVOKABLE void SelectFolder(int index);
    Q_INVOKABLE void SelectFile(int index);
    Q_INVOKABLE void OnSelectSort(bool byName); ///< another tap turns the order round

    // ---- Folders and projects
    Q_INVOKABLE void AddFolderButtonClicked();
    Q_INVOKABLE void RenameFolderButtonClicked();
    Q_INVOKABLE void DeleteFolderButtonClicked();
    Q_INVOKABLE void RenameFileButtonClicked();
    Q_INVOKABLE void DeleteFileButtonClicked();
    Q_INVOKABLE void ExportFileButtonClicked(); ///< by mail
    Q_INVOKABLE void MoveFile(int folderIndex); ///< the selected project
    Q_INVOKABLE void OnRecoverFilesFolders();   ///< the trash

    bool IsOpening() const { return IsShown() && isOpen; }

    static Json State(); ///< for scripts; null while it is closed

Q_SIGNALS:
    void started();
    void selectionMoved(); ///< the row of the selected project is to be in sight

private:
    struct Folder
    {
        QString label;
        QString path;          ///< ends with "/"
        bool alsoBelow = true; ///< lists the projects of its folders, too
        bool isOfUser = false; ///< can be renamed and deleted
    };

    void Refresh(); ///< files came or went: the list stays in its place
    /// "Projects" lie where "All projects" do: `alsoBelow` tells which of them is wanted.
    void BuildFolderList(const QString& wantedFolder, bool alsoBelow = true);
    void BuildFileList(const QString& wantedFile = QString(), bool staysInPlace = false);
    void ShowFiles(const QString& wantedFile, bool staysInPlace = false);
    const Folder* SelectedFolder() const;
    QString& FolderToSelect() { return isOpen ? folderToSelectOnOpen : folderToSelectOnSave; }
    const ProjectFolders::Project* SelectedFile() const;
    void SaveUnder(const QString& path);
    void FinishDialog();
    bool MoveTo(const QString& from, const QString& to);
    void RestoreFiles(const std::vector<ThrashManager::Entry>& entries);

    QStringList FolderLabels() const;
    bool CanEditFolder() const { return SelectedFolder() && SelectedFolder()->isOfUser; }
    QAbstractItemModel* ProjectModel() { return &m_Rows; }
    QString PathLabel() const;
    QString EmptyText() const;
    bool CanSendMail() const;
    static bool HasRepositories();
    QString SearchText() const { return m_SearchText; }
    void SetSearchText(const QString& text);
    QString SaveName() const { return m_SaveName; }
    void SetSaveName(const QString& name);

    bool isOpen = true;
    bool overrideAction = false;
    bool m_TookOpenFile = false; ///< another project has the open one's by now
    SaveFileCallback saveCallback;
    std::vector<Folder> folderList;
    std::vector<ProjectFolders::Project> fileList; ///< of the folder, by name; the rows are what is shown of it
    ProjectRows m_Rows;
    int selectedFolderIndex = -1;
    int selectedFileIndex = -1; ///< among the rows
    int m_Sort = SORT_ENUM::BY_DATE_DESC;
    QString m_SearchText;
    QString m_SaveName;
    QString m_Filter; ///< letters in the names of all that are shown
    QString folderToSelectOnOpen;
    QString folderToSelectOnSave;
    QString fileToSelectOnOpen;
};

namespace DialogController {
/// Lets a person choose a project and opens it, or a name to save the open one under; then the callback hears of it
/// once that has worked. With `overrideAction` the chosen path only goes to the callback.
inline void OpenFileDialog(bool isOpen, FileDialog::SaveFileCallback callback, bool overrideAction)
{
    if (SystemFileDialog::HasAnswer())
        FileDialogListener::AskElsewhere(isOpen, std::move(callback), overrideAction);
    else
        Open<FileDialog>(isOpen, std::move(callback), overrideAction);
}
} // namespace DialogController
