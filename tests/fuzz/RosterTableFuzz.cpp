#include "board/TeamModel.h"
#include "engine/Storage.h"
#include "shell/localisation/QuendaManager.h"
#include "support/Fuzz.h"
#include "teamlibrary/StoredTeamsManager.h"

#include <QTemporaryDir>

// Tables of players come from any spreadsheet.

namespace {

QString File()
{
    static const QTemporaryDir folder;
    return folder.filePath("a.csv");
}

} // namespace

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size)
{
    Storage::Write(File(), QByteArray(reinterpret_cast<const char*>(data), qsizetype(size)));
    static const TeamModel SIDE;
    if (const auto team = StoredTeamsManager::LoadCSVFile(File(), SIDE))
        StoredTeamsManager::SaveFileTeamCSV(File(), *team);
    return 0;
}

std::vector<std::string> FuzzSeeds()
{
    QuendaManager::Initialize(0);
    StoredTeamsManager::SaveFileTeamCSV(File(), *TeamModel::GenerateDummyTeam(true));
    return {Storage::Read(File()).value_or(QByteArray()).toStdString(), "Silva, Rui;7\n\"Costa; \"\"Tó\"\"\";8;;1\n"};
}
