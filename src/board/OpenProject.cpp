/*
 * Answers questions about the project's shared state: which player a guid belongs to, which boards
 * there are and which tags they carry. Player lookups dereference the current team models, so
 * these must be set first. The tags are gathered by walking what Boards() returns, hidden
 * templates included.
 */
#include "board/OpenProject.h"

#include "board/AnimatedBoardView.h"
#include "board/TeamModel.h"

std::shared_ptr<PlayerModel> OpenProject::GetPlayerModelByGuid(const QUuid& guid)
{
    // The second team is asked only when the first has no such player; its answer, possibly none,
    // is passed on.
    const std::shared_ptr<PlayerModel> player = m_CurrentTeam1Model->GetPlayerByGuid(guid);
    return player ? player : m_CurrentTeam2Model->GetPlayerByGuid(guid);
}

std::vector<std::shared_ptr<PlayerModel>> OpenProject::GetPlayerModelsByGuid(const std::vector<QUuid>& guids)
{
    std::vector<std::shared_ptr<PlayerModel>> players;
    // Unknown guids are left out, so indexes in the result need not match those in the list.
    for (const QUuid& guid : guids)
        if (const auto player = GetPlayerModelByGuid(guid))
            players.push_back(player);
    return players;
}

std::vector<std::shared_ptr<PlayerModel>> OpenProject::GetPlayerModelsByGuidByTeam(const std::vector<QUuid>& guids,
                                                                                   bool team1)
{
    std::vector<std::shared_ptr<PlayerModel>> players;
    for (const QUuid& guid : guids)
        if (const auto player = (team1 ? m_CurrentTeam1Model : m_CurrentTeam2Model)->GetPlayerByGuid(guid))
            players.push_back(player);
    return players;
}

std::vector<std::shared_ptr<BoardView>> OpenProject::Boards(bool withTemplates)
{
    std::vector<std::shared_ptr<BoardView>> boards;
    // Without templates, !withTemplates adds 1 and steps over index 0. An empty list has nothing
    // to step over, hence the test.
    for (const auto* list : {&m_BoardViewList, &m_AnimationBoardViewList})
        if (!list->empty())
            boards.insert(boards.end(), list->begin() + !withTemplates, list->end());
    return boards;
}

bool OpenProject::IsCurrentBoardAnimated()
{
    return GetCurrentBoardAsAnimated() != nullptr;
}

std::shared_ptr<AnimatedBoardView> OpenProject::GetCurrentBoardAsAnimated()
{
    // The cast also gives none while no board is current.
    return std::dynamic_pointer_cast<AnimatedBoardView>(m_CurrentBoardView);
}

Taxonomies OpenProject::GetProjectAggregatedTaxonomiesList()
{
    Taxonomies all;
    for (const auto& board : Boards()) {
        if (!board->m_ActiveTaxonomyIndexesForProvider)
            continue;
        for (const auto& [provider, tags] : *board->m_ActiveTaxonomyIndexesForProvider) {
            // Tags keep the order in which they are first met: {3, 5} and then {5, 1} give {3, 5,
            // 1}.
            std::vector<int>& known = all[provider];
            for (const int tag : tags)
                if (std::ranges::find(known, tag) == known.end())
                    known.push_back(tag);
        }
    }
    return all;
}
