#include "board/TeamModel.h"
#include "engine/Picture.h"
#include "engine/Storage.h"
#include "shell/FileManagerSettings.h"
#include "shell/localisation/QuendaManager.h"
#include "support/Fuzz.h"
#include "teamlibrary/StoredTeamsManager.h"

#include <QTemporaryDir>

// Coaches pass saved teams on to each other.

namespace {

QString File()
{
    static const QTemporaryDir folder;
    return folder.filePath("a.teams");
}

} // namespace

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size)
{
    Storage::Write(File(), QByteArray(reinterpret_cast<const char*>(data), qsizetype(size)));
    if (const auto content = TeamsFile::Read(File()))
        for (const auto& team : content->teams) {
            team->LoadPlayersPictures();
            team->GetTeamLogoSprite();
            team->GetSortedPlayerModelList();
        }
    return 0;
}

std::vector<std::string> FuzzSeeds()
{
    QuendaManager::Initialize(0);
    FileManagerSettings::m_Encrypt = false;
    StoredTeamsManager::SaveFileTeam(File(), {TeamModel::GenerateDummyTeam(true), TeamModel::GenerateDummyTeam(false)});
    return {Storage::Read(File()).value_or(QByteArray()).toStdString()};
}
