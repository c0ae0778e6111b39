#include "notes/NotesDialog.h"

#include "board/BoardView.h"
#include "board/OpenProject.h"
#include "project/BoardManager.h"
#include "repository/LumoSettings.h"
#include "repository/RepositoryManager.h"
#include "repository/TaxonomyManager.h"
#include "repository/ui/TaxonomiesDialog.h"
#include "shell/Sports.h"
#include "ui/dialogs/ConfirmationDialog.h"
#include "ui/widgets/InputFieldFixer.h"
#include "videos/VideoDialog.h"

#include <algorithm>
#include <tuple>

namespace {

using SPORTID = Sports::SPORTID;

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

/// Without providers of which there is no tag.
Taxonomies Tidy(Taxonomies tags)
{
    std::erase_if(tags, [](const auto& source) { return source.second.empty(); });
    return tags;
}

Taxonomies TagsOf(const BoardView& board)
{
    return Tidy(board.m_ActiveTaxonomyIndexesForProvider.value_or(Taxonomies()));
}

/// The maker's own tags come first; they are there without the online service, too.
RepositoryManager::Providers TagProviders()
{
    RepositoryManager::Providers providers = RepositoryManager::Instance().GetAllRepositoryProviders();
    std::erase_if(providers, [](const auto& provider) { return !dynamic_cast<ITaxonomyProvider*>(provider.get()); });
    if (!LumoSettings::GetDefaultLumoProfile()) {
        static const std::shared_ptr<LumoProfile> OWN = LumoProfile::Default();
        providers.insert(providers.begin(), OWN);
    }
    return providers;
}

} // namespace

void NotesDialog::StartDialog(NotesDialogCallback dialogCallback)
{
    callback = std::move(dialogCallback);
    const BoardView& board = *OpenProject::m_CurrentBoardView;
    m_BoardName = board.m_BoardName;
    m_Texts.clear();
    for (const auto text : TEXTS)
        m_Texts += board.*text;
    const bool hasCorners = std::any_of(m_Texts.cbegin() + FIRST_CORNER, m_Texts.cend(),
                                        [](const QString& text) { return !text.isEmpty(); });
    fourCornersToggle->SetToggleActive(hasCorners && m_Texts[0].isEmpty());
    m_BoardTags = TagsOf(board);
    m_Providers = TagProviders();
    if (std::ranges::find(m_Providers, currentProvider) == m_Providers.end())
        currentProvider = m_Providers.front();
    BuildTaxonomiesList();
    Q_EMIT Changed();
}

void NotesDialog::OkButtonClicked()
{
    const bool hasOtherTags = SetTaxonomies();
    if (SetNotesText() || hasOtherTags)
        OpenProject::SetEdited(true);
    CloseDialog();
}

bool NotesDialog::HasOwnChanges() const
{
    bool isAnyRewritten = false;
    for (int i = 0; i < int(std::size(TEXTS)); ++i)
        isAnyRewritten |= IsRewritten(i);
    return isAnyRewritten || Tidy(m_BoardTags) != TagsOf(*OpenProject::m_CurrentBoardView);
}

std::function<void()> NotesDialog::LendOwnChanges()
{
    const std::shared_ptr<BoardView> board = OpenProject::m_CurrentBoardView;
    QStringList texts;
    for (const auto text : TEXTS)
        texts += *board.*text;
    const auto tags = std::pair(board->m_ActiveTaxonomyIndexes, board->m_ActiveTaxonomyIndexesForProvider);
    SetNotesText();
    SetTaxonomies();
    return [board, texts, tags] {
        for (int i = 0; i < int(std::size(TEXTS)); ++i)
            *board.*TEXTS[i] = texts[i];
        std::tie(board->m_ActiveTaxonomyIndexes, board->m_ActiveTaxonomyIndexesForProvider) = tags;
    };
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
    const QString& before = *OpenProject::m_CurrentBoardView.*TEXTS[text];
    return m_Texts[text] != before && InputFieldFixer::TrimString(m_Texts[text]) != before;
}

bool NotesDialog::SetNotesText()
{
    bool hasChanged = false;
    for (int i = 0; i < int(std::size(TEXTS)); ++i) {
        if (!IsRewritten(i))
            continue;
        *OpenProject::m_CurrentBoardView.*TEXTS[i] = InputFieldFixer::TrimString(m_Texts[i]);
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

bool NotesDialog::CanHaveTags()
{
    return HasTags(Sports::m_CurrentSport);
}

QStringList NotesDialog::ProviderNames() const
{
    QStringList names;
    for (const auto& provider : m_Providers)
        names << (provider->IsDefaultProfile() ? QuendaText::Repositories::DEFAULT_LABEL() : provider->GetName());
    return names;
}

int NotesDialog::ProviderIndex() const
{
    return int(std::ranges::find(m_Providers, currentProvider) - m_Providers.begin());
}

void NotesDialog::ProviderSelected(int index)
{
    currentProvider = m_Providers.at(size_t(index));
    BuildTaxonomiesList();
}

/// Once the provider's tree is known.
void NotesDialog::BuildTaxonomiesList()
{
    m_Tags.clear();
    Q_EMIT Changed();
    if (CanHaveTags())
        BoardManager::m_TaxonomyManager->GetTaxonomiesForProfile(
            currentProvider,
            [this, asked = currentProvider](bool success, const TaxonomyManager::Tree&) {
                if (success && asked == currentProvider)
                    ShowTags();
            },
            false);
}

void NotesDialog::ShowTags()
{
    const QString source = TaxonomyManager::SourceOf(*currentProvider);
    const auto known = std::ranges::find(m_BoardTags, source, &Taxonomies::value_type::first);
    m_Tags = known == m_BoardTags.end() ? TaxonomyManager::Taxonomies()
                                        : BoardManager::m_TaxonomyManager->ConvertTaxonomyIndexesToTaxonomyList(
                                              *currentProvider, known->second, nullptr);
    Q_EMIT Changed();
}

void NotesDialog::AddTaxonomyButtonClicked()
{
    DialogController::OpenTaxonomiesDialog(
        m_Tags,
        [this](const TaxonomiesDialog::Tags& picked) {
            std::vector<int>& ids = m_BoardTags[TaxonomyManager::SourceOf(*currentProvider)];
            const auto isIn = [](const TaxonomiesDialog::Tags& tags, int id) {
                return std::ranges::count(tags, id, [](const auto& tag) { return tag->id; }) > 0;
            };
            std::erase_if(ids, [&](int id) { return isIn(m_Tags, id) && !isIn(picked, id); });
            for (const auto& tag : picked)
                if (std::ranges::count(ids, tag->id) == 0)
                    ids.push_back(tag->id);
            ShowTags();
        },
        currentProvider, false);
}

void NotesDialog::RemoveTag(int index)
{
    std::erase(m_BoardTags[TaxonomyManager::SourceOf(*currentProvider)], m_Tags.at(size_t(index))->id);
    ShowTags();
}

bool NotesDialog::SetTaxonomies()
{
    BoardView& board = *OpenProject::m_CurrentBoardView;
    if (Tidy(m_BoardTags) == TagsOf(board))
        return false;
    board.m_ActiveTaxonomyIndexesForProvider = Tidy(m_BoardTags);
    // Older programs know these alone, and they would be back when the project is opened.
    board.m_ActiveTaxonomyIndexes = m_BoardTags[Taxonomy().source];
    return true;
}

Json NotesDialog::State()
{
    const std::shared_ptr<BoardView> board = OpenProject::m_CurrentBoardView;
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
