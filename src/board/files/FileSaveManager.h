#pragma once

#include <QString>

class Taxonomies;
class TeamModel;
class XmlOutput;

/// Writes project files, and the teams in files of their own.
class FileSaveManager
{
public:
    /// The open project. False when anything could not be written: then the file is as it was.
    static bool SaveBoards(const QString& path);

    static void WriteTeamModel(XmlOutput& xml, const TeamModel& team, bool includePlayers, bool includeLogo,
                               bool includeShirtImages);
    /// "repoA:3, 17;repoB:5"
    static QString GetTaxonomiesForProviderString(const Taxonomies& taxonomies);
};
