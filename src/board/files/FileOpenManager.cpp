#include "board/files/FileOpenManager.h"

#include "board/AnimatedBoardView.h"
#include "board/OpenProject.h"
#include "board/RegularBoardView.h"
#include "board/files/BoardElements.h"
#include "engine/Log.h"
#include "engine/Machine.h"
#include "shell/FileManagerSettings.h"
#include "shell/FileNames.h"
#include "shell/Sports.h"
#include "shell/VersionUtils.h"

#include <QScopedValueRollback>

namespace {

using Names = FileNames;
using BoardElements::Reading;

/// The header's version ends in "p", but for files of older desktop programs.
struct Version
{
    bool invertsGoals = false;
    bool isFromWindows = false;

    explicit Version(const QString& text)
        : invertsGoals(text.compare(QLatin1String("1.0p"), Qt::CaseInsensitive) == 0),
          isFromWindows(!text.isEmpty() && !text.endsWith(QLatin1Char('p')))
    {
    }
};

Version ReadHeader(Reading& reading, ReadProject& project)
{
    using Stadium = View3DStadium::STADIUM_MODEL;
    const QLatin1String version("modernVersion");
    const XmlValues values(reading);
    values.Know({Names::BOARD_ATTR_FILENAME, Names::BOARD_AGGREGATED_TAXONOMIES, Names::BOARD_LUMO_BUNDLE,
                 QLatin1String("random"), QLatin1String("is43")});
    project.hasNewerVersion =
        values.Has(version) && VersionUtils::CompareVersionAToB(values.Text(version), Machine::Version()) > 0;
    project.sport = values.NeededInt(Names::BOARD_ATTR_SPORT);
    if (project.sport < 0 || project.sport >= static_cast<int>(Sports::SPORTID::NUM_OF_SPORTS))
        throw RejectedContent("The project is of an unknown sport");
    if (const auto number = values.Int(Names::BOARD_VIEW_3DSCENARIO)) {
        const auto stadium = Stadium(*number);
        project.stadium = View3DStadium::ValidateStadium(stadium);
        if (stadium != Stadium::DEFAULT_SOCCER &&
            View3DStadium::NameOf(stadium) == View3DStadium::NameOf(Stadium::DEFAULT_SOCCER))
            values.IsUnknown();
    }
    if (values.Has(Names::BOARD_LUMO_ID)) {
        project.lumoId = values.Int(Names::BOARD_LUMO_ID).value_or(-1);
        project.lumoBundleId = values.Text(Names::BOARD_LUMO_BUNDLE);
    }
    const auto isAnimated = values.Bool(Names::BOARD_LAST_OPENED_BOARD_TYPE);
    const auto index = values.Int(Names::BOARD_LAST_OPENED_BOARD_INDEX);
    if (isAnimated && index) {
        project.lastOpenedBoardIsAnimated = *isAnimated;
        project.lastOpenedBoardIndex = *index;
    }
    return Version(values.Text(QLatin1String("version")));
}

void ReadTeams(Reading& reading, ReadProject& project, const Version& version)
{
    reading.Enter();
    while (reading.xml.readNextStartElement()) {
        const bool isFirst = !reading.team1;
        if (reading.xml.name() != Names::TEAM_MODEL_TAG || reading.team2) {
            reading.Skip();
            continue;
        }
        (isFirst ? reading.team1 : reading.team2) =
            FileOpenManager::ReadTeamModelData(reading, project.sport, isFirst, version.isFromWindows);
    }
    reading.ExpectNoError();
    if (!reading.team2)
        throw RejectedContent("The project does not have two teams");
    project.team1 = reading.team1;
    project.team2 = reading.team2;
}

/// What follows the teams. Each board counts once it is whole.
void ReadBoards(Reading& reading, ReadProject& project)
{
    while (reading.xml.readNextStartElement()) {
        const auto name = reading.xml.name();
        if (name == Names::BOARDLIST_TAG) {
            reading.Enter();
            while (reading.xml.readNextStartElement())
                if (reading.xml.name() == Names::BOARD_VIEW_TAG)
                    project.boards.push_back(BoardElements::ReadBoard(reading));
                else
                    reading.Skip();
        } else if (name == Names::ANIMATED_BOARDLIST_TAG) {
            reading.Enter();
            while (reading.xml.readNextStartElement())
                if (reading.xml.name() == Names::ANIMATED_BOARDVIEW_TAG)
                    project.animatedBoards.push_back(BoardElements::ReadAnimatedBoard(reading));
                else
                    reading.Skip();
        } else if (name == Names::ANIMATED_BOARDVIEW_TAG) { // in older files they stand alone
            project.animatedBoards.push_back(BoardElements::ReadAnimatedBoard(reading));
        } else if (name == Names::CONNECTORSLIST_TAG || name == Names::CONNECTORS_TAG) {
            reading.xml.skipCurrentElement(); // lines of older files, which boards hold themselves now
        } else {
            reading.Skip();
        }
    }
    reading.ExpectNoError();
}

} // namespace

FileOpenManager::Result FileOpenManager::OpenBoardFile(const QString& path)
{
    QByteArray plain;
    const bool isWhole = FileManagerSettings::LoadXmlFile(path, plain); // else it may still hold most of the project
    std::vector<QByteArray> photos =
        XmlReading::TakePhotos(plain, {Names::BOARD_VIEW_FIELD_PHOTO_TEXTURE, Names::OBJECT_VIEW_CUSTOM_IMAGE});
    const QScopedValueRollback isReading(OpenProject::isReading, true);
    QXmlStreamReader xml(plain);
    ReadProject project;
    bool hasTeams = false;
    try {
        if (!xml.readNextStartElement() || xml.name() != Names::BOARD_TAG)
            throw RejectedContent("This is no project");
        Reading reading(xml);
        reading.photos = std::move(photos);
        const Version version = ReadHeader(reading, project);
        reading.invertGoals = version.invertsGoals;
        while (!hasTeams && xml.readNextStartElement())
            if (xml.name() == Names::MODELS_TAG) {
                ReadTeams(reading, project, version);
                hasTeams = true;
            } else {
                reading.Skip();
            }
        reading.ExpectNoError();
        if (!hasTeams)
            throw RejectedContent("The project has no teams");
        ReadBoards(reading, project);
        project.hasUnknownContent = reading.hasUnknownContent;
        project.hasForeignInk = reading.hasForeignInk;
        project.recovered = !isWhole;
    } catch (const std::exception& error) {
        Log::Warning(QStringLiteral("FileOpen: Error: ") + QString::fromUtf8(error.what()));
        // A file that breaks off still gives what came before. What is no project, or not ours to read, gives nothing.
        if (!hasTeams || dynamic_cast<const RejectedContent*>(&error))
            return {std::nullopt, project.hasNewerVersion};
        project.recovered = true;
    }
    const bool hasNewerVersion = project.hasNewerVersion;
    return {std::move(project), hasNewerVersion};
}

std::optional<ProjectHeaderData> FileOpenManager::ReadBoardDataFromFilePath(const QString& path)
{
    QByteArray plain;
    FileManagerSettings::LoadXmlFile(path, plain); // of a damaged file the beginning will do
    QXmlStreamReader xml(plain);
    if (!xml.readNextStartElement())
        return std::nullopt;
    const XmlValues values(xml);
    const std::optional<int> sport = values.Int(Names::BOARD_ATTR_SPORT);
    if (!sport)
        return std::nullopt;
    ProjectHeaderData header;
    header.sportId = *sport;
    header.filePath = values.Text(Names::BOARD_ATTR_FILENAME);
    if (values.Has(Names::BOARD_LUMO_ID)) {
        header.oldLumoraProjectId = values.Int(Names::BOARD_LUMO_ID).value_or(-1);
        header.oldLumoraBundleId = values.Text(Names::BOARD_LUMO_BUNDLE);
    }
    header.aggregatedTaxonomiesId = values.Text(Names::BOARD_AGGREGATED_TAXONOMIES);
    return header;
}

Taxonomies FileOpenManager::ParseAggregatedTaxonomiesString(const QString& value)
{
    Taxonomies taxonomies;
    for (const QString& entry : value.split(QLatin1Char(';'), Qt::SkipEmptyParts)) {
        const QStringList parts = entry.split(QLatin1Char(':'), Qt::SkipEmptyParts);
        const std::vector<int> tags = parts.size() == 2 ? XmlValues::Numbers(parts[1]) : std::vector<int>();
        if (!tags.empty())
            taxonomies[parts[0]] = tags;
    }
    return taxonomies;
}

Taxonomies FileOpenManager::GetTaxonomiesFromString(const QString& aggregatedTaxonomies)
{
    Taxonomies taxonomies;
    for (const QString& entry : aggregatedTaxonomies.split(QLatin1Char(';'))) {
        const QStringList parts = entry.split(QLatin1Char(':'));
        if (parts.size() != 2)
            continue;
        if (std::ranges::find(taxonomies, parts[0], &Taxonomies::value_type::first) != taxonomies.end())
            throw RejectedContent("A provider of tags comes twice");
        std::vector<int> tags = XmlValues::Numbers(parts[1]);
        std::erase(tags, -1);
        taxonomies[parts[0]] = std::move(tags);
    }
    return taxonomies;
}
