/*
 * Keeps one team's player views beside its shared TeamModel: it creates them, finds and removes
 * them by address, and copies their state to another board. New looks are compared with the model,
 * written into it and then announced through Dressed with flags for what changed. The model holds
 * the looks, so a later call with the same values finds nothing to do unless a flag forces it.
 */
#include "board/TeamView.h"

#include <algorithm>

TeamView::TeamView(std::shared_ptr<TeamModel> team, bool animatedBoard, bool firstTeam) : m_TeamModel(std::move(team))
{
    // Views are made in the order of the player list. CopyTeamViewTo relies on this, as it pairs
    // views by index.
    for (const auto& player : m_TeamModel->m_PlayerModelList) {
        m_PlayerViewList.push_back(std::make_shared<PlayerView>(player, animatedBoard, firstTeam));
        ObjectView::Made(*m_PlayerViewList.back());
    }
}

void TeamView::AddPlayerViewFromPlayerModel(bool animatedBoard, std::shared_ptr<PlayerModel> player, int index)
{
    auto view = std::make_shared<PlayerView>(player, animatedBoard, m_TeamModel->IsHomeTeamModel());
    // The view is inserted before the one now at index, which must lie between 0 and the list's
    // size. Joined follows the insertion, so its listeners find the view in the list.
    m_PlayerViewList.insert(index == -1 ? m_PlayerViewList.end() : m_PlayerViewList.begin() + index, view);
    PlayerView::Joined(*view);
}

std::shared_ptr<PlayerView> TeamView::GetPlayerViewFromPlayerModel(const ObjectModel* player) const
{
    // Compares addresses, so an equal but separate model does not match; without a match the
    // result is null.
    const auto found = std::find_if(m_PlayerViewList.begin(), m_PlayerViewList.end(),
                                    [player](const auto& view) { return view->m_ObjectModel.get() == player; });
    return found == m_PlayerViewList.end() ? nullptr : *found;
}

void TeamView::RemoverPlayerViewFromPlayerModel(const ObjectModel* player)
{
    // For a player without a view this passes null, which matches no view, and the list stays as
    // it is.
    RemoverPlayerViewFromObjectView(GetPlayerViewFromPlayerModel(player).get());
}

void TeamView::RemoverPlayerViewFromObjectView(const PlayerView* view)
{
    // The pointer is only compared, never dereferenced. The list gives up its share of the view;
    // other holders keep theirs.
    std::erase_if(m_PlayerViewList, [view](const auto& other) { return other.get() == view; });
}

void TeamView::CopyTeamViewTo(TeamView& destination) const
{
    // Pairs views by index and stops at the shorter list; surplus views on either side stay
    // untouched.
    for (size_t i = 0; i < std::min(m_PlayerViewList.size(), destination.m_PlayerViewList.size()); ++i) {
        const PlayerView& source = *m_PlayerViewList[i];
        PlayerView& copy = *destination.m_PlayerViewList[i];
        // Comes first so that the assignments below have the last word on their fields.
        source.CopyObjectViewTo(copy);
        copy.m_Angle = source.m_Angle;
        copy.m_IsLocked = source.m_IsLocked;
        copy.poseIndex = source.poseIndex;
        copy.isPoseMirrored = source.isPoseMirrored;
        copy.m_ShowPlayerBodyOrientation = source.m_ShowPlayerBodyOrientation;
        copy.badges = source.badges;
        copy.overrideBibColor = source.overrideBibColor;
        copy.bib = source.bib;
    }
}

void TeamView::MirrorHorizontally(BoardView& board)
{
    for (const auto& view : m_PlayerViewList)
        view->MirrorHorizontally(board);
}

void TeamView::MirrorVertically(BoardView& board)
{
    for (const auto& view : m_PlayerViewList)
        view->MirrorVertically(board);
}

bool TeamView::UpdateTeamVisuals(Color color1, Color color2, Color color3, TeamModel::JERSEY_STYLE style,
                                 TeamModel::APPEARANCE appearance, bool hideNameTagBG, bool changedGKApp,
                                 bool changedCustomImage)
{
    TeamModel& team = *m_TeamModel;
    // The comparisons have to come before the model is written, or each would compare a value with
    // itself. The colours count as changed when any one of the three differs.
    const bool colors = IsColorDifferent(color1, team.m_Color1) || IsColorDifferent(color2, team.m_Color2) ||
                        IsColorDifferent(color3, team.m_Color3);
    // Between plain and picture tokens the colours are drawn differently.
    const bool roundSwitch =
        TeamModel::IsRoundAppearance(appearance) &&
        TeamModel::IsRoundPictureAppearance(appearance) != TeamModel::IsRoundPictureAppearance(team.m_Appearance);
    const bool jersey = style != team.m_JerseyStyle;
    const bool looks = changedCustomImage || appearance != team.m_Appearance || roundSwitch;
    const bool nameTag = hideNameTagBG != team.appearanceHideNameTagBG;
    // Here nothing has been written and no event raised. The two changed flags get past this even
    // when the values are equal.
    if (!changedGKApp && !colors && !jersey && !looks && !nameTag)
        return false;

    // The model is updated before Dressed is raised, so listeners that read the team see the new
    // looks.
    team.m_Color1 = color1;
    team.m_Color2 = color2;
    team.m_Color3 = color3;
    team.m_JerseyStyle = style;
    team.m_Appearance = appearance;
    team.appearanceHideNameTagBG = hideNameTagBG;
    // The flags are matched by position with the fields of Changes. A round switch also sets
    // colors, even if the three colours are the same.
    Dressed(*this, {jersey, colors || roundSwitch, looks, nameTag, changedGKApp, changedCustomImage});
    return true;
}

void TeamView::DressAnew()
{
    const TeamModel& team = *m_TeamModel;
    // Passing the team's own values makes the comparisons find no difference; changedGKApp alone
    // gets the call through, so Dressed reports only goalkeeper.
    UpdateTeamVisuals(team.m_Color1, team.m_Color2, team.m_Color3, team.m_JerseyStyle, team.m_Appearance,
                      team.appearanceHideNameTagBG, true, false);
}

bool TeamView::IsColorDifferent(Color a, Color b)
{
    // Compares exactly, without tolerance, and includes alpha: a change of opacity alone is a
    // difference.
    return a.r != b.r || a.g != b.g || a.b != b.b || a.a != b.a;
}
