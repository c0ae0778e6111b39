#pragma once

#include "board/View3DStadium.h"

#include <QString>

#include <memory>
#include <optional>
#include <vector>

class AnimatedBoardView;
class BoardView;
class RegularBoardView;
class TeamModel;
class Taxonomies;
struct XmlReading;

/// A project as a file holds it, read beside the open one and shown by no one yet.
struct ReadProject
{
    int sport = 0;
    std::shared_ptr<TeamModel> team1;
    std::shared_ptr<TeamModel> team2;
    std::vector<std::shared_ptr<BoardView>> boards; ///< without the hidden templates
    std::vector<std::shared_ptr<BoardView>> animatedBoards;
    std::optional<View3DStadium::STADIUM_MODEL> stadium;
    int lumoId = -1;
    QString lumoBundleId;
    bool lastOpenedBoardIsAnimated = false;
    int lastOpenedBoardIndex = 1;
    bool recovered = false;         ///< the file breaks off or is damaged: this is what came before
    bool hasNewerVersion = false;   ///< written by a newer version of the program
    bool hasUnknownContent = false; ///< something was passed over
    bool hasForeignInk = false;     ///< drawn by another program, and left out
};

/// What a project's header tells without reading the rest.
struct ProjectHeaderData
{
    int sportId = 0;
    QString filePath;
    int oldLumoraProjectId = -1;
    QString oldLumoraBundleId;
    QString aggregatedTaxonomiesId;
};

/// Reads project files, and the teams in files of their own. Changes nothing of the open project.
class FileOpenManager
{
public:
    struct Result
    {
        std::optional<ReadProject> project; ///< none: there is nothing to open
        bool hasNewerVersion = false;
    };
    static Result OpenBoardFile(const QString& path);
    static std::optional<ProjectHeaderData> ReadBoardDataFromFilePath(const QString& path);

    /// On the start of a team's element; leaves the reader at its end. Throws when it is no team. `windowsColors`: the
    /// colours stand in reverse order.
    static std::shared_ptr<TeamModel> ReadTeamModelData(XmlReading& reading, int sport, bool firstTeam,
                                                        bool windowsColors = false);

    static Taxonomies ParseAggregatedTaxonomiesString(const QString& value);
    /// The same text, also with providers that have no tags. Throws when one comes twice.
    static Taxonomies GetTaxonomiesFromString(const QString& aggregatedTaxonomies);
};
