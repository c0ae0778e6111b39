#include "notes/NotesDialog.h"

#include "board/BoardView.h"
#include "files/TaxonomyManager.h"
#include "project/BoardManager.h"
#include "ui/dialogs/ConfirmationDialog.h"
#include "ui/widgets/InputFieldFixer.h"
#include "videos/VideoDialog.h"

#include <algorithm>

namespace {

using SPORTID = BoardManager::SPORTID;

/// In the order of the dialog's texts.
constexpr QString BoardView::*TEXTS[] = {&BoardView::m_BoardComments,
                                         &BoardView::m_NotesPlayers,
                                         &BoardView::m_NotesSpace,
                                         &BoardView::m_NotesIntensity,
                                         &BoardView::m_NotesTime,
                                         &BoardView::m_NotesRest,
                                         &BoardView::m_NotesRepetition,
                                         &BoardView::m_FC1,
                                         &BoardView::m_FC2,
                                         &BoardView::m_FC3,
                                         &BoardView::m_FC4};

constexpr int FIRST_CORNER = 7;

bool HasTags(SPORTID sport)
{
    return sport == SPORTID::SOCCER || sport == SPORTID::BASKETBALL || sport == SPORTID::FUTSAL;
}

/// The board's tags out of the program's own tree, or none.
std::vector<int>* OwnTags(BoardView& board)
{
    if (!board.m_ActiveTaxonomyIndexesForProvider)
        return nullptr;
    Taxonomies& all = *board.m_ActiveTaxonomyIndexesForProvider;
    const auto own = std::ranges::find(all, Taxonomy().source, &Taxonomies::value_type::first);
    return own != all.end() ? &own->second : nullptr;
}

} // namespace

void NotesDialog::StartDialog(NotesDialogCallback dialogCallback)
{
    callback = std::move(dialogCallback);
    BoardView& board = *BoardManager::m_CurrentBoardView;
    m_BoardName = board.m_BoardName;
    m_Texts.clear();
    for (const auto text : TEXTS)
        m_Texts += board.*text;
    const bool hasCorners = std::any_of(m_Texts.cbegin() + FIRST_CORNER, m_Texts.cend(),
                                        [](const QString& text) { return !text.isEmpty(); });
    fourCornersToggle->SetToggleActive(hasCorners && m_Texts[0].isEmpty());
    m_RemovedTags.clear();
    m_Tags.clear();
    if (const std::vector<int>* tags = OwnTags(board); tags && HasTags(BoardManager::m_CurrentSport)) {
        BoardManager::m_TaxonomyManager->RefreshIfNecessary();
        m_Tags = BoardManager::m_TaxonomyManager->ConvertTaxonomyIndexesToTaxonomyList(*tags, nullptr);
    }
    Q_EMIT Changed();
}

void NotesDialog::OkButtonClicked()
{
    const bool hasOtherTags = SetTaxonomies();
    if (SetNotesText() || hasOtherTags)
        BoardManager::SetEdited(true);
    CloseDialog();
}

void NotesDialog::CancelButtonClicked()
{
    DialogController::Leave(*this, [this] { CloseDialog(); });
}

bool NotesDialog::HasOwnChanges() const
{
    bool isAnyRewritten = false;
    for (int i = 0; i < int(std::size(TEXTS)); ++i)
        isAnyRewritten |= IsRewritten(i);
    return isAnyRewritten || !m_RemovedTags.empty();
}

void NotesDialog::VideosButtonClicked()
{
    DialogController::OpenVideoDialog();
}

void NotesDialog::CloseDialog()
{
    DialogController::CloseNotesDialog();
    if (callback)
        callback();
}

bool NotesDialog::IsRewritten(int text) const
{
    const QString& before = *BoardManager::m_CurrentBoardView.*TEXTS[text];
    return m_Texts[text] != before && InputFieldFixer::TrimString(m_Texts[text]) != before;
}

bool NotesDialog::SetNotesText()
{
    bool hasChanged = false;
    for (int i = 0; i < int(std::size(TEXTS)); ++i) {
        if (!IsRewritten(i))
            continue;
        *BoardManager::m_CurrentBoardView.*TEXTS[i] = InputFieldFixer::TrimString(m_Texts[i]);
        hasChanged = true;
    }
    return hasChanged;
}

// ---- Tags

QStringList NotesDialog::Tags() const
{
    QStringList names;
    for (const auto& tag : m_Tags)
        names += tag->tag;
    return names;
}

void NotesDialog::RemoveTag(int index)
{
    const auto tag = m_Tags.begin() + index;
    m_RemovedTags.push_back((*tag)->id);
    m_Tags.erase(tag);
    Q_EMIT Changed();
}

bool NotesDialog::SetTaxonomies()
{
    BoardView& board = *BoardManager::m_CurrentBoardView;
    std::vector<int>* tags = OwnTags(board);
    if (m_RemovedTags.empty() || !tags)
        return false;
    std::erase_if(*tags, [this](int id) { return std::ranges::count(m_RemovedTags, id) > 0; });
    board.m_ActiveTaxonomyIndexes = *tags; // or they would be back when the project is opened
    if (tags->empty())
        std::erase_if(*board.m_ActiveTaxonomyIndexesForProvider,
                      [](const auto& source) { return source.first == Taxonomy().source; });
    return true;
}

Json NotesDialog::State()
{
    const std::shared_ptr<BoardView> board = BoardManager::m_CurrentBoardView;
    if (!board)
        return {};
    const char* const names[] = {"text", "players", "space", "intensity", "time", "rest", "repetitions"};
    Json notes;
    for (size_t i = 0; i < std::size(names); ++i)
        notes[names[i]] = ((*board).*TEXTS[i]).toStdString();
    notes["corners"] = Json::array();
    for (size_t i = std::size(names); i < std::size(TEXTS); ++i)
        notes["corners"].push_back(((*board).*TEXTS[i]).toStdString());
    notes["tags"] = Json::object();
    for (const auto& [source, ids] : board->m_ActiveTaxonomyIndexesForProvider.value_or(Taxonomies()))
        notes["tags"][source.toStdString()] = ids;
    return notes;
}
