#include "teamlibrary/TeamRows.h"

#include "board/TeamModel.h"
#include "engine/Picture.h"
#include "engine/Text.h"
#include "shell/localisation/QuendaManager.h"
#include "teams/PlayerPreview.h"

#include <algorithm>

namespace {

TokenPreview TokenOf(TeamModel& team)
{
    TokenPreview token = TokenPreview::Of(team);
    if (TeamModel::IsCustomAppearance(token.appearance)) { // too large a picture for a row
        token.appearance = TeamModel::APPEARANCE::Number;
        token.picture = nullptr;
        token.SetSampleTexts();
    }
    token.name.clear();
    return token;
}

} // namespace

void TeamRows::Set(Teams teams)
{
    std::ranges::stable_sort(teams, [](const auto& a, const auto& b) {
        return Text::CompareCollated(StoredTeamsManager::NameOf(*a), StoredTeamsManager::NameOf(*b)) < 0;
    });
    if (!teams.empty() && teams == m_Teams) {
        Q_EMIT dataChanged(index(0), index(int(teams.size()) - 1));
        return;
    }
    beginResetModel();
    m_Teams = std::move(teams);
    endResetModel();
}

int TeamRows::PlaceOf(const TeamModel* team) const
{
    const auto place = std::ranges::find(m_Teams, team, &std::shared_ptr<TeamModel>::get);
    return place == m_Teams.end() ? -1 : int(place - m_Teams.begin());
}

QHash<int, QByteArray> TeamRows::roleNames() const
{
    return {{Name, "name"}, {Players, "players"}, {Token, "token"},
            {Logo, "logo"}, {IsHome, "isHome"},   {IsOpponent, "isOpponent"}};
}

QVariant TeamRows::data(const QModelIndex& index, int role) const
{
    TeamModel& team = *m_Teams.at(index.row());
    switch (role) {
    case Name:
        return StoredTeamsManager::NameOf(team);
    case Players:
        return StoredTeamsManager::IsLoaded() // light copies do not know
                   ? QuendaManager::GetOwnText(QStringLiteral("savedPlayers")).arg(team.m_PlayerModelList.size())
                   : QString();
    case Token:
        return QVariant::fromValue(TokenOf(team));
    case Logo:
        return team.GetTeamLogoSprite().ToImage();
    case IsHome:
    case IsOpponent:
        return StoredTeamsManager::IsDefaultTeam(team, role == IsHome);
    default:
        return {};
    }
}
