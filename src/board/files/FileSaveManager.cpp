#include "board/files/FileSaveManager.h"

#include "board/AnimatedBoardView.h"
#include "board/FieldScale.h"
#include "board/OpenProject.h"
#include "board/files/BoardElements.h"
#include "engine/Log.h"
#include "engine/Machine.h"
#include "engine/XmlOutput.h"
#include "shell/EpochTime.h"
#include "shell/FileManagerSettings.h"
#include "shell/FileNames.h"
#include "shell/GoogleAnalyticsHelper.h"
#include "shell/Sports.h"

#include <QBuffer>
#include <QFileInfo>

namespace {

using Names = FileNames;

void WriteBoardHeader(XmlOutput& xml, const QString& path)
{
    xml.Attribute(Names::BOARD_ATTR_FILENAME, path);
    xml.Attribute(QStringLiteral("random"), Guid::ToText(Guid::New()));
    xml.Attribute(Names::BOARD_ATTR_SPORT, static_cast<int>(Sports::m_CurrentSport));
    xml.Attribute(Names::BOARD_AGGREGATED_TAXONOMIES,
                  FileSaveManager::GetTaxonomiesForProviderString(OpenProject::GetProjectAggregatedTaxonomiesList()));
    xml.Attribute(QStringLiteral("is43"), !FieldScale::isFieldScaleForNot43);
    if (OpenProject::m_CurrentProjectLumoId != -1)
        xml.Attribute(Names::BOARD_LUMO_ID, OpenProject::m_CurrentProjectLumoId);
    if (!OpenProject::m_CurrentProjectLumoBundleId.isEmpty())
        xml.Attribute(Names::BOARD_LUMO_BUNDLE, OpenProject::m_CurrentProjectLumoBundleId);
    if (const auto stadium = OpenProject::m_CurrentProjectStadium(); !View3DStadium::IsDefault(stadium))
        xml.Attribute(Names::BOARD_VIEW_3DSCENARIO, static_cast<int>(stadium));
    xml.Attribute(QStringLiteral("version"), QStringLiteral("1.1p"));
    xml.Attribute(QStringLiteral("modernVersion"), Machine::Version());
    const bool isAnimated = OpenProject::IsCurrentBoardAnimated();
    xml.Attribute(Names::BOARD_LAST_OPENED_BOARD_TYPE, isAnimated);
    xml.Attribute(Names::BOARD_LAST_OPENED_BOARD_INDEX,
                  isAnimated ? OpenProject::m_CurrentAnimationBoardIndex : OpenProject::m_CurrentBoardIndex);
}

} // namespace

bool FileSaveManager::SaveBoards(const QString& path)
{
    QBuffer buffer;
    buffer.open(QIODevice::WriteOnly);
    try {
        XmlOutput xml(&buffer);
        xml.Start(Names::BOARD_TAG);
        WriteBoardHeader(xml, path);
        xml.Start(Names::MODELS_TAG);
        const BoardView& shared = *OpenProject::m_BoardViewList.at(0);
        for (const TeamView* team : {&shared.m_TeamView1, &shared.m_TeamView2})
            WriteTeamModel(xml, *team->m_TeamModel, true, true, true);
        xml.End();
        xml.Start(Names::BOARDLIST_TAG);
        for (size_t i = 1; i < OpenProject::m_BoardViewList.size(); ++i) // not the hidden template
            BoardElements::Write(xml, *OpenProject::m_BoardViewList[i]);
        xml.End();
        xml.Start(Names::ANIMATED_BOARDLIST_TAG);
        for (size_t i = 1; i < OpenProject::m_AnimationBoardViewList.size(); ++i)
            BoardElements::Write(xml, static_cast<AnimatedBoardView&>(*OpenProject::m_AnimationBoardViewList[i]));
        xml.End();
        if (!xml.Finish())
            throw std::runtime_error("the text cannot be written");
    } catch (const std::exception& error) {
        const QString report = QStringLiteral("Failed to write whole document - Error: ") + error.what();
        Log::Warning(report);
        GoogleAnalyticsHelper::LogException(report);
        return false;
    }
    const QDateTime before = QFileInfo(path).lastModified();
    if (!FileManagerSettings::SaveXmlFile(path, buffer.data()))
        return false;
    // When the clock has gone back: only what was restored is older than what was there, and syncs go by that.
    if (QFileInfo(path).lastModified() < before)
        Storage::SetLastChange(path, before.addSecs(EpochTime::StepAhead(60)));
    return true;
}

QString FileSaveManager::GetTaxonomiesForProviderString(const Taxonomies& taxonomies)
{
    QStringList entries;
    for (const auto& [provider, tags] : taxonomies)
        if (!tags.empty())
            entries.append(provider + QLatin1Char(':') + XmlValues::FromNumbers(tags));
    return entries.join(QLatin1Char(';'));
}
