#pragma once

#include "engine/Json.h"
#include "ui/DialogController.h"
#include "ui/widgets/CustomToggle.h"

#include <QStringList>

#include <functional>
#include <memory>

struct Taxonomy;

/// What belongs to the board on show in words: what the players should learn, how many take part, how long and how
/// hard, and the tags by which the drill is found. OK writes it to the board.
class NotesDialog : public DefaultDialogController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the dialog manager")
    /// The notes, the six exercise fields, the four corners.
    Q_PROPERTY(QString boardName MEMBER m_BoardName NOTIFY Changed)
    Q_PROPERTY(QStringList texts MEMBER m_Texts NOTIFY Changed)
    Q_PROPERTY(CustomToggle* fourCornersToggle MEMBER fourCornersToggle CONSTANT) ///< they stand in place of the notes
    Q_PROPERTY(QStringList tags READ Tags NOTIFY Changed)

public:
    using NotesDialogCallback = std::function<void()>;

    void StartDialog(NotesDialogCallback dialogCallback);
    void OkButtonClicked() override;
    void CancelButtonClicked() override;
    bool HasOwnChanges() const override;

    Q_INVOKABLE void Write(int text, const QString& written) { m_Texts[text] = written; }
    Q_INVOKABLE void RemoveTag(int index);
    Q_INVOKABLE static void VideosButtonClicked();

    CustomToggle* const fourCornersToggle = new CustomToggle(this);

    static Json State(); ///< for scripts: the notes of the board on show

private:
    void CloseDialog();
    bool IsRewritten(int text) const;
    bool SetNotesText(); ///< whether anything has changed
    bool SetTaxonomies();
    QStringList Tags() const;

    NotesDialogCallback callback;
    QString m_BoardName;
    QStringList m_Texts;
    std::vector<std::shared_ptr<Taxonomy>> m_Tags; ///< of the program's own tree. All others stay as they are
    std::vector<int> m_RemovedTags;
};

namespace DialogController {

inline void OpenNotesDialog(NotesDialog::NotesDialogCallback callback)
{
    Open<NotesDialog>(std::move(callback));
}
inline void CloseNotesDialog()
{
    Close<NotesDialog>();
}

} // namespace DialogController
