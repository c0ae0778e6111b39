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
#include "shell/FileNames.h"
#include "teamlibrary/StoredTeamsManager.h"

#include <QBuffer>

#include <set>

namespace {

constexpr QLatin1String ROOT("StoredTeams");
constexpr QLatin1String DEFAULT("default");
constexpr QLatin1String DEFAULT_OPPONENT("defaultOpp");
constexpr QLatin1String SPORT("sport");

void GiveLogo(TeamModel& team)
{
    if (!team.m_TeamLogoImageBin.isEmpty() || team.m_TeamLogoImage)
        return;
    static const auto LOGO = PictureTexture::Load(QStringLiteral("UI/Textures/veldrin_team_logo"), 320);
    static const QByteArray PNG = LOGO ? LOGO->Source()->ToPng() : QByteArray();
    team.m_TeamLogoImageBin = PNG;
}

/// Older libraries have several of a name, and so have the files made from these. People know a team by it.
void GiveEachItsName(const TeamsFile::Teams& teams)
{
    std::set<QString> taken;
    TeamsFile::Teams namesakes;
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

bool WriteAll(const QString& path, const TeamsFile::Teams& teams, const std::optional<TeamsFile::Defaults>& defaults,
              bool isWhole)
{
    GiveEachItsName(teams);
    QBuffer buffer;
    buffer.open(QIODevice::WriteOnly);
    XmlOutput xml(&buffer);
    xml.Start(ROOT);
    xml.Attribute(SPORT, static_cast<int>(Sports::m_CurrentSport));
    if (defaults) {
        xml.Attribute(DEFAULT, defaults->home);
        xml.Attribute(DEFAULT_OPPONENT, defaults->opponent);
    }
    for (const auto& team : teams) {
        if (isWhole)
            GiveLogo(*team);
        FileSaveManager::WriteTeamModel(xml, *team, isWhole, isWhole, isWhole);
    }
    return xml.Finish() && FileManagerSettings::SaveXmlFile(path, buffer.data());
}

} // namespace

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
        if (const int sport = values.Int(SPORT).value_or(-1);
            sport >= 0 && sport < static_cast<int>(Sports::SPORTID::NUM_OF_SPORTS))
            content.sport = static_cast<Sports::SPORTID>(sport);
        while (xml.readNextStartElement())
            if (xml.name() == FileNames::TEAM_MODEL_TAG)
                content.teams.push_back(FileOpenManager::ReadTeamModelData(
                    reading, static_cast<int>(content.sport.value_or(Sports::m_CurrentSport)), true));
            else
                xml.skipCurrentElement();
        if (xml.hasError())
            throw RejectedContent(xml.errorString().toStdString());
        GiveEachItsName(content.teams);
        return content;
    } catch (const std::exception& error) {
        Log::Warning(QStringLiteral("Failed to load teams: ") + QString::fromUtf8(error.what()));
        return std::nullopt;
    }
}

bool TeamsFile::Write(const QString& path, const Teams& teams, const std::optional<Defaults>& defaults)
{
    return WriteAll(path, teams, defaults, true);
}

bool TeamsFile::WriteLight(const QString& path, const Teams& teams)
{
    return WriteAll(path, teams, {}, false);
}
