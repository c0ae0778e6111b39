#pragma once

#include "shell/FileManagerSettings.h"

#include <memory>

class TeamModel;

/// The library of saved teams. Not there yet, but for what others know its files by.
class StoredTeamsManager
{
public:
    static constexpr QLatin1String m_FileExportExt = FileManagerSettings::TEAMS_FILE_EXT;

    // What the user wants new projects to start with; none: sample teams.
    static std::shared_ptr<TeamModel> GetCopyOfDefaultTeam() { return nullptr; }
    static std::shared_ptr<TeamModel> GetCopyOfOppDefaultTeam() { return nullptr; }
};
