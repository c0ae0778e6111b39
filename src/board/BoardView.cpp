#include "board/BoardView.h"

#include "board/OpenProject.h"
#include "board/YoutubeVideoList.h"
#include "engine/Numbers.h"
#include "engine/Text.h"
#include "shell/localisation/QuendaText.h"

#include <algorithm>

BoardView3DCameraInfo BoardView3DCameraInfo::GetCopyInCombatibilityScale() const
{
    return {yaw, pitch, distance * 2.0f, panOffset * 2.0f};
}

void BoardView3DCameraInfo::ApplyCombatibilityScale()
{
    distance *= 0.5f;
    panOffset *= 0.5f;
}

BoardView::BoardView(BOARD_TYPE type, std::shared_ptr<TeamModel> team1, std::shared_ptr<TeamModel> team2)
    : m_TeamView1(std::move(team1), type == BOARD_TYPE::ANIMATION, true),
      m_TeamView2(std::move(team2), type == BOARD_TYPE::ANIMATION, false),
      m_BoardName(DefaultName(QuendaText::FORMATION_LABEL(), OpenProject::m_BoardViewList.size())),
      m_NotesInk(std::make_shared<Ink>()), m_VideoList(std::make_shared<YoutubeVideoList>()), m_BoardType(type)
{
    Made(*this);
}

BoardView::~BoardView() = default;

QString BoardView::DefaultName(const QString& label, size_t number)
{
    return Text::ToUpper(label).trimmed() + ' ' + QString::number(number);
}

void BoardView::SwitchPlayers(const std::vector<std::pair<QUuid, QUuid>>& players)
{
    const auto give = [this](const QUuid& from, const QUuid& to) {
        m_Connectors.SwitchPlayerInAllConnectors(from, to);
        m_VoronoiHightlights.SwitchPlayerInAllConnectors(from, to);
        m_Godfingers.SwitchPlayerInAllGodfingers(from, to);
        m_Trails.SwitchPlayerInAllGodfingers(from, to);
    };
    std::vector<std::pair<QUuid, QUuid>> onTheirWay;
    for (const auto& [from, to] : players) {
        onTheirWay.emplace_back(Guid::New(), to);
        give(from, onTheirWay.back().first);
    }
    for (const auto& [from, to] : onTheirWay) {
        give(to, Guid::New());
        give(from, to);
    }
}

void BoardView::DeletePlayer(const std::shared_ptr<PlayerView>& player, bool firstTeam)
{
    TeamViewOf(firstTeam).RemoverPlayerViewFromObjectView(player.get());
}

std::shared_ptr<PlayerView> BoardView::GetFirstAvailablePlayer(const TeamView& team) const
{
    for (const size_t place : team.m_TeamModel->m_TeamSort)
        if (place < team.m_PlayerViewList.size() && !team.m_PlayerViewList[place]->m_InField)
            return team.m_PlayerViewList[place];
    return nullptr;
}

bool BoardView::IsEmptyBoard() const
{
    const auto nobodyPlays = [](const TeamView& team) {
        return std::none_of(team.m_PlayerViewList.begin(), team.m_PlayerViewList.end(),
                            [](const auto& player) { return player->IsPlaced(); });
    };
    return m_TrainningItems.m_ObjectList.empty() && m_Ink->Strokes.empty() && nobodyPlays(m_TeamView1) &&
           nobodyPlays(m_TeamView2);
}

void BoardView::CopyDescriptionTo(BoardView& destination) const
{
    destination.m_BoardComments = m_BoardComments;
    destination.m_NotesPlayers = m_NotesPlayers;
    destination.m_NotesSpace = m_NotesSpace;
    destination.m_NotesIntensity = m_NotesIntensity;
    destination.m_NotesTime = m_NotesTime;
    destination.m_NotesRest = m_NotesRest;
    destination.m_NotesRepetition = m_NotesRepetition;
    destination.m_FC1 = m_FC1;
    destination.m_FC2 = m_FC2;
    destination.m_FC3 = m_FC3;
    destination.m_FC4 = m_FC4;
    destination.m_NotesInk = m_NotesInk; // whoever edits these gives the board new ones
    destination.m_VideoList = m_VideoList;
    destination.m_ActiveTaxonomyIndexes = m_ActiveTaxonomyIndexes;
    destination.m_ActiveTaxonomyIndexesForProvider = m_ActiveTaxonomyIndexesForProvider;
    destination.m_FieldModel = m_FieldModel;
    destination.m_Camera = m_Camera;
    destination.m_Board3DCameraInfo = m_Board3DCameraInfo;
}

void BoardView::CopyItems(BoardView& destination) const
{
    for (const auto& item : m_TrainningItems.m_ObjectList)
        if (item->m_InField)
            destination.m_TrainningItems.CopyItem(*item, destination);
}

void BoardView::CopyText(BoardView& destination) const
{
    for (const auto& text : m_TextObjects.textList)
        if (text->m_InField)
            destination.m_TextObjects.CopyText(*text, destination);
}

void BoardView::CopyConnectors(BoardView& destination) const
{
    for (const auto& connector : m_Connectors.connectors)
        destination.m_Connectors.CopyConnector(*connector);
}

void BoardView::CopyTrails(BoardView& destination) const
{
    for (const auto& trail : m_Trails.trailList)
        destination.m_Trails.CopyTrail(*trail);
}

void BoardView::CopyGodfingers(BoardView& destination) const
{
    for (const auto& light : m_Godfingers.godfingerList)
        destination.m_Godfingers.CopyGodfinger(*light);
}

void BoardView::CopyVoronoi(BoardView& destination) const
{
    destination.m_VoronoiColor = m_VoronoiColor;
    destination.m_VoronoiEnabled = m_VoronoiEnabled;
    for (const auto& group : m_VoronoiHightlights.connectors)
        destination.m_VoronoiHightlights.CopyConnector(*group);
}

void BoardView::ConvertOldTaxonomiesToNewMode()
{
    if (!m_ActiveTaxonomyIndexesForProvider)
        m_ActiveTaxonomyIndexesForProvider.emplace();
    std::vector<int>& tags = (*m_ActiveTaxonomyIndexesForProvider)[QStringLiteral("lumo")];
    for (const int tag : m_ActiveTaxonomyIndexes.value_or(std::vector<int>()))
        if (std::find(tags.begin(), tags.end(), tag) == tags.end())
            tags.push_back(tag);
}

void BoardView::MirrorItemsHorizontally()
{
    for (const auto& item : m_TrainningItems.m_ObjectList)
        item->MirrorHorizontally(*this);
}

void BoardView::MirrorItemsVertically()
{
    for (const auto& item : m_TrainningItems.m_ObjectList)
        item->MirrorVertically(*this);
}

void BoardView::MirrorTextsHorizontally()
{
    for (const auto& text : m_TextObjects.textList)
        text->MirrorHorizontally(*this);
}

void BoardView::MirrorTextsVertically()
{
    for (const auto& text : m_TextObjects.textList)
        text->MirrorVertically(*this);
}

void BoardView::MirrorCameras(bool alsoVertically)
{
    m_Camera = m_Camera.OfOtherHalf();
    if (m_Board3DCameraInfo) {
        auto& [yaw, pitch, distance, pan] = *m_Board3DCameraInfo;
        yaw = Numbers::Repeat(alsoVertically ? yaw + 180.0f : -yaw, 360.0f);
        pan = {-pan.x, pan.y, alsoVertically ? -pan.z : pan.z};
    }
    m_IsThumbnailOld = true;
}

void BoardView::ChangeItemsColors(const FieldModel& field)
{
    for (const auto& item : m_TrainningItems.m_ObjectList)
        item->SuitToField(field);
}

void BoardView::Clear()
{
    m_TrainningItems.Clear();
    m_TextObjects.Clear();
    m_Connectors.Clear();
    m_Trails.Clear();
    m_Godfingers.Clear();
    m_ThumbnailImage.reset();
}
