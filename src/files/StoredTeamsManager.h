#pragma once

#include <QLatin1String>

#include <memory>

class TeamModel;

/// The library of saved teams. Not there yet, but for what others know its files by.
class StoredTeamsManager
{
public:
    static constexpr QLatin1String m_FileExportExt{".teams"};

    // What the user wants new projects to start with; none: sample teams.
    static std::shared_ptr<TeamModel> GetCopyOfDefaultTeam() { return nullptr; }
    static std::shared_ptr<TeamModel> GetCopyOfOppDefaultTeam() { return nullptr; }
};
