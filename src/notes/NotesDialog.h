#pragma once

#include "board/Taxonomies.h"
#include "engine/Json.h"
#include "ui/DialogController.h"
#include "ui/widgets/CustomToggle.h"

#include <QStringList>

#include <functional>
#include <memory>

class IRepositoryProvider;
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
    Q_PROPERTY(bool canHaveTags READ CanHaveTags NOTIFY Changed)
    Q_PROPERTY(QStringList providers READ ProviderNames NOTIFY Changed) ///< whose tags the board can carry
    Q_PROPERTY(int provider READ ProviderIndex NOTIFY Changed)
    Q_PROPERTY(QStringList tags READ Tags NOTIFY Changed) ///< the board's, out of the chosen provider's

public:
    using NotesDialogCallback = std::function<void()>;

    void StartDialog(NotesDialogCallback dialogCallback);
    void OkButtonClicked() override;
    void CancelButtonClicked() override { CloseDialog(); }
    void EscapePressed() override { DialogController::Leave(*this); }
    bool HasOwnChanges() const override;
    std::function<void()> LendOwnChanges() override;

    Q_INVOKABLE void Write(int text, const QString& written) { m_Texts[text] = written; }
    Q_INVOKABLE void ProviderSelected(int index);
    Q_INVOKABLE void AddTaxonomyButtonClicked();
    Q_INVOKABLE void RemoveTag(int index);
    Q_INVOKABLE static void VideosButtonClicked();

    CustomToggle* const fourCornersToggle = new CustomToggle(this);

    static Json State(); ///< for scripts: the notes of the board on show

private:
    void CloseDialog();
    bool IsRewritten(int text) const;
    bool SetNotesText(); ///< whether anything has changed
    bool SetTaxonomies();
    void BuildTaxonomiesList();
    void ShowTags();
    static bool CanHaveTags();
    QStringList ProviderNames() const;
    int ProviderIndex() const;
    QStringList Tags() const;

    NotesDialogCallback callback;
    QString m_BoardName;
    QStringList m_Texts;
    std::vector<std::shared_ptr<IRepositoryProvider>> m_Providers;
    std::shared_ptr<IRepositoryProvider> currentProvider;
    Taxonomies m_BoardTags; ///< as the board will have them, also those that nobody here knows
    std::vector<std::shared_ptr<Taxonomy>> m_Tags;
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
