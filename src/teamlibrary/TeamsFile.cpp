#include "teamlibrary/TeamsFile.h"

#include "board/TeamModel.h"
#include "board/files/FileOpenManager.h"
#include "board/files/FileSaveManager.h"
#include "board/files/XmlValues.h"
#include "engine/Log.h"
#include "engine/Picture.h"
#include "engine/Texture.h"
#include "engine/XmlOutput.h"
#include "shell/FileManagerSettings.h"
#include "teamlibrary/StoredTeamsManager.h"

#include <QBuffer>

#include <set>

namespace {

constexpr QLatin1String ROOT("StoredTeams");
constexpr QLatin1String DEFAULT("default");
constexpr QLatin1String DEFAULT_OPPONENT("defaultOpp");
constexpr QLatin1String SPORT("sport");
constexpr QLatin1String TELLS_REPLACED("tellsReplaced");
constexpr QLatin1String GONE("DeletedTeam");
constexpr QLatin1String GONE_NAME("name");
constexpr QLatin1String GONE_VERSIONS("versions"); ///< the date and number of each
constexpr QLatin1String GONE_DATE("savedDate");    ///< for older programs, which delete what they have of this date

void GiveLogo(TeamModel& team)
{
    if (!team.m_TeamLogoImageBin.isEmpty() || team.m_TeamLogoImage)
        return;
    static const auto LOGO = PictureTexture::Load(QStringLiteral("UI/Textures/veldrin_team_logo"), 320);
    static const QByteArray PNG = LOGO ? LOGO->Source()->ToPng() : QByteArray();
    team.m_TeamLogoImageBin = PNG;
}

void WriteGone(XmlOutput& xml, const TeamsFile::Gone& gone, const TeamsFile::Teams& teams)
{
    std::set<QString> names;
    for (const auto& team : teams)
        names.insert(StoredTeamsManager::NameOf(*team));
    for (const auto& [name, versions] : gone) {
        std::vector<int> numbers;
        for (const auto& [date, number] : versions)
            numbers.insert(numbers.end(), {date, number});
        xml.Start(GONE);
        xml.Attribute(GONE_NAME, name);
        if (!names.contains(name) && !versions.empty())
            xml.Attribute(GONE_DATE, versions.rbegin()->date);
        xml.Attribute(GONE_VERSIONS, XmlValues::FromNumbers(numbers));
        xml.End();
    }
}

std::set<TeamsFile::Version> ReadGone(const XmlValues& values)
{
    if (!values.Has(GONE_VERSIONS))
        return {{values.Int(GONE_DATE).value_or(0), 0}};
    std::set<TeamsFile::Version> versions;
    const std::vector<int> numbers = XmlValues::Numbers(values.Text(GONE_VERSIONS));
    for (size_t i = 0; i + 1 < numbers.size(); i += 2)
        versions.insert({numbers[i], numbers[i + 1]});
    return versions;
}

bool WriteAll(const QString& path, const TeamsFile::Teams& teams, const std::optional<TeamsFile::Defaults>& defaults,
              const TeamsFile::Gone& gone, bool isWhole)
{
    TeamsFile::GiveEachItsName(teams);
    QBuffer buffer;
    buffer.open(QIODevice::WriteOnly);
    XmlOutput xml(&buffer);
    xml.Start(ROOT);
    xml.Attribute(SPORT, static_cast<int>(Sports::m_CurrentSport));
    if (defaults) {
        xml.Attribute(DEFAULT, defaults->home);
        xml.Attribute(DEFAULT_OPPONENT, defaults->opponent);
        xml.Attribute(TELLS_REPLACED, 1);
    }
    for (const auto& team : teams) {
        if (isWhole)
            GiveLogo(*team);
        FileSaveManager::WriteTeamModel(xml, *team, isWhole, isWhole, isWhole);
    }
    WriteGone(xml, gone, teams);
    return xml.Finish() && FileManagerSettings::SaveXmlFile(path, buffer.data());
}

} // namespace

void TeamsFile::GiveEachItsName(const Teams& teams)
{
    std::set<QString> taken;
    Teams namesakes;
    for (const auto& team : teams)
        if (!taken.insert(StoredTeamsManager::NameOf(*team)).second)
            namesakes.push_back(team);
    for (const auto& team : namesakes) {
        const QString name = StoredTeamsManager::NameOf(*team);
        int n = 0;
        do
            team->m_TeamStoredName = name + QStringLiteral("(%1)").arg(++n);
        while (!taken.insert(team->m_TeamStoredName).second);
    }
}

std::optional<TeamsFile::Content> TeamsFile::Read(const QString& path)
{
    try {
        QByteArray plain;
        if (!FileManagerSettings::LoadXmlFile(path, plain))
            throw RejectedContent("the file is damaged, or encrypted with another key");
        QXmlStreamReader xml(plain);
        if (!xml.readNextStartElement() || xml.name() != ROOT)
            throw RejectedContent("this is no file of teams");
        XmlReading reading(xml);
        const XmlValues values(xml);
        Content content;
        content.defaults = {values.Int(DEFAULT).value_or(-1), values.Int(DEFAULT_OPPONENT).value_or(-1)};
        content.tellsReplaced = values.Has(TELLS_REPLACED);
        if (const int sport = values.Int(SPORT).value_or(-1);
            sport >= 0 && sport < static_cast<int>(Sports::SPORTID::NUM_OF_SPORTS))
            content.sport = static_cast<Sports::SPORTID>(sport);
        while (xml.readNextStartElement())
            if (xml.name() == FileManagerSettings::TEAM_MODEL_TAG) {
                content.teams.push_back(FileOpenManager::ReadTeamModelData(
                    reading, static_cast<int>(content.sport.value_or(Sports::m_CurrentSport)), true));
            } else {
                if (const XmlValues values(xml); xml.name() == GONE)
                    content.gone[values.Text(GONE_NAME)].merge(ReadGone(values));
                xml.skipCurrentElement();
            }
        if (xml.hasError())
            throw RejectedContent(xml.errorString().toStdString());
        GiveEachItsName(content.teams);
        return content;
    } catch (const std::exception& error) {
        Log::Warning(QStringLiteral("Failed to load teams: ") + QString::fromUtf8(error.what()));
        return std::nullopt;
    }
}

bool TeamsFile::Write(const QString& path, const Teams& teams, const std::optional<Defaults>& defaults,
                      const Gone& gone)
{
    return WriteAll(path, teams, defaults, gone, true);
}

bool TeamsFile::WriteLight(const QString& path, const Teams& teams)
{
    return WriteAll(path, teams, {}, {}, false);
}
