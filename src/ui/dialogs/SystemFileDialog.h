#pragma once

#include "shell/FileManagerSettings.h"
#include "ui/dialogs/DefaultDialogController.h"
#include "ui/dialogs/FolderList.h"

#include <QUrl>

#include <functional>
#include <optional>

/// The system's own dialog for choosing a file, with its places and sticks; on desktops without one, a list of folders
/// and files. While it is open the board behind it rests, as with any other dialog.
class SystemFileDialog : public DefaultDialogController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the dialog manager")
    Q_PROPERTY(bool isOpen READ IsOpen NOTIFY Changed)
    Q_PROPERTY(bool isSeen READ IsSeen CONSTANT)
    Q_PROPERTY(QString title READ Title NOTIFY Changed)
    Q_PROPERTY(QStringList filters READ Filters NOTIFY Changed)
    Q_PROPERTY(QUrl folder READ Folder NOTIFY Changed)
    Q_PROPERTY(QUrl file READ File NOTIFY Changed)
    Q_PROPERTY(bool isOfSystem READ IsOfSystem CONSTANT)
    // Where the system has none
    Q_PROPERTY(FolderList* files MEMBER files CONSTANT)
    Q_PROPERTY(QString fileName READ FileName WRITE SetFileName NOTIFY Changed)
    Q_PROPERTY(int kind MEMBER m_Kind WRITE SetKind NOTIFY Changed) ///< of the filters

public:
    struct Question
    {
        bool isOpen = true; ///< for a file that exists; otherwise for the place and name of one to write
        QString title;
        /// "Image | *.png;*.jpg", as FileManagerSettings has them, or "Teams | *.teams | Table | *.csv" to choose from.
        /// A new file without any of the endings gets the first one of the chosen kind.
        QString filter;
        QString folder; ///< to begin in
        QString name;   ///< proposed
    };
    /// The path is empty when nothing was chosen.
    using Callback = std::function<void(const QString& path)>;

    static void Ask(Question question, Callback callback);
    /// The same, in the folder where something of this kind was chosen last. The question's is for want of one.
    static void Ask(FileManagerSettings::PathType kind, Question question, Callback callback);
    /// In the user's place: for the dialog that is open, else for the next one, which does not open then.
    static void Answer(const QString& path);
    static bool HasAnswer() { return s_Answer.has_value(); } ///< for the next one
    /// Off: the dialog waits for `Answer` alone, and nobody sees it.
    inline static bool isSeen = true;

    FolderList* const files = new FolderList(this);

    void StartDialog(Question question, Callback callback);
    Q_INVOKABLE void Picked(const QUrl& file, int chosenFilter = 0);
    Q_INVOKABLE void Choose(int file);
    void OkButtonClicked() override; ///< opens a chosen folder first
    Q_INVOKABLE void CancelButtonClicked() override;

    bool IsOpen() const { return m_Question.isOpen; }
    QString Title() const { return m_Question.title; }
    QStringList Filters() const;
    QUrl Folder() const { return QUrl::fromLocalFile(m_Question.folder); }
    bool IsSeen() const { return isSeen; }
    QUrl File() const; ///< proposed for a new one
    QString FileName() const { return m_Question.name; }
    void SetFileName(const QString& name);
    void SetKind(int kind);
    static bool IsOfSystem();

Q_SIGNALS:
    void started(); ///< the system's dialog opens, also once more after a question

private:
    void EndDialog(const QString& path);

    void ShowFolder();

    Question m_Question;
    int m_Kind = 0;
    Callback m_Callback;
    inline static std::optional<QString> s_Answer;
};
