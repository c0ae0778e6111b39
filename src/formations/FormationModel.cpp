#include "formations/FormationModel.h"

#include "board/BoardView.h"
#include "board/files/FileOpenManager.h"
#include "engine/Assets.h"
#include "shell/Sports.h"

namespace {

/// A project whose boards each hold one formation of the first team.
std::vector<FormationModel> ReadFormations()
{
    const auto file = Assets::Find(QStringLiteral("Formations/") + Sports::NameOf(Sports::m_CurrentSport));
    const auto project = file ? FileOpenManager::OpenBoardFile(*file).project : std::nullopt;
    std::vector<FormationModel> formations;
    if (!project)
        return formations;
    for (const std::shared_ptr<BoardView>& board : project->boards) {
        FormationModel& formation = formations.emplace_back(FormationModel{board->m_BoardName, {}});
        for (const auto& player : board->m_TeamView1.m_PlayerViewList)
            if (player->m_InField)
                formation.spots.push_back({player->NormPosition(), player->Player()->m_Position});
    }
    return formations;
}

} // namespace

const std::vector<FormationModel>& FormationModel::formationList()
{
    static const std::vector<FormationModel> formations = ReadFormations();
    return formations;
}

Vector2 FormationModel::PlaceOf(const Spot& spot, bool playsToTheRight)
{
    return playsToTheRight ? spot.place : Vector2{1, 1} - spot.place;
}
