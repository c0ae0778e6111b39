// A saved team takes the place of one of the project's, while everything on the boards goes on.

#include "board/BoardView.h"
#include "board/OpenProject.h"
#include "board/PlayerKind.h"
#include "board/TeamModelSort.h"
#include "board/WhoIsWho.h"
#include "engine/Picture.h"
#include "engine/Text.h"
#include "project/BoardManager.h"
#include "scene2d/BoardLooks.h"
#include "scene2d/tokens/PlayerObjectBadges.h"
#include "shell/localisation/QuendaText.h"
#include "teamlibrary/StoredTeamsManager.h"

#include <QSet>

#include <algorithm>

namespace {

/// All but what the project decides of its 3D players: their kind, and whether the goalkeeper moves.
void TakeLooks(TeamModel& team, TeamModel& saved)
{
    const TeamModel::PLAYER_3D_MODEL model = team.m_3dModel();
    const bool animateGoalkeeper = team.animateGoalkeeper;
    team.CopyTeamSettingsFromOtherTeamModel(saved, false);
    team.Initialize3dSettings(saved.m_3dColor1, saved.m_3dColor2, saved.m_3dColor3, saved.m_3dJerseyStyle,
                              saved.use2dColorsIn3d, animateGoalkeeper, model);
    if (!team.HasCustomAppearance())
        team.SetTeamCustomAppearancePlayerTexture(nullptr); // nor do its 3D players wear one
    team.ComesFrom(saved);
    team.SetLogo(saved.GetTeamLogoSprite().picture);
}

/// On every board.
template <class Action>
void ForEachViewOf(const PlayerModel& player, bool isHomeTeam, Action action)
{
    for (const auto& board : OpenProject::Boards())
        if (const auto view = board->TeamViewOf(isHomeTeam).GetPlayerViewFromPlayerModel(&player))
            action(*board, *view);
}

/// Goals and cards belong to a person, not to whoever stands in his place now.
void ForgetMatches(const PlayerModel& player, bool isHomeTeam)
{
    ForEachViewOf(player, isHomeTeam, [](const BoardView& board, PlayerView& view) {
        view.badges = {};
        if (&board == OpenProject::m_CurrentBoardView.get())
            PlayerObjectBadges::SetBadges(view);
    });
}

/// What is noted of a player, and his photo, is there with the other one, too. Someone who takes his place leaves what
/// he has nothing for himself.
bool HasAllNotesOf(const PlayerModel& player, const PlayerModel& other, bool takesHisPlace)
{
    const auto isKept = [takesHisPlace](const auto& own, const auto& others) {
        return own.isEmpty() || own == others || (takesHisPlace && others.isEmpty());
    };
    for (const auto text : PLAYER_NOTES)
        if (!isKept(player.*text, other.*text))
            return false;
    return isKept(player.GetPhotoBytes(), other.GetPhotoBytes());
}

/// What is known of someone only here, as no saved team tells it.
void KeepRecord(PlayerModel& player, const PlayerModel& before)
{
    for (const auto text : PLAYER_NOTES)
        if ((player.*text).isEmpty())
            player.*text = before.*text;
    if (!player.m_Photo && player.m_PlayerImageBin.isEmpty()) {
        player.m_Photo = before.m_Photo;
        player.m_PlayerImageBin = before.m_PlayerImageBin;
    }
}

/// Goals, cards and notes would be lost with him.
bool HasRecord(const PlayerModel& player, bool isHomeTeam)
{
    return HasPlayedMatches(player, isHomeTeam) || !HasAllNotesOf(player, PlayerModel(), false);
}

/// All that is drawn on the boards knows the player by his id, so he keeps that.
void Become(PlayerModel& player, const PlayerModel& saved, const std::shared_ptr<TeamModel>& team, bool isHe)
{
    const PlayerModel before = player;
    player.Initialize(saved, team, false);
    player.m_UniqueId = before.m_UniqueId;
    player.m_Id = saved.m_Id;
    player.displayName.clear();
    if (isHe)
        KeepRecord(player, before);
    else
        ForgetMatches(player, team->IsHomeTeamModel());
}

void BecomeNameless(PlayerModel& player, int number, const std::shared_ptr<TeamModel>& team)
{
    ForgetMatches(player, team->IsHomeTeamModel());
    const QUuid id = player.m_UniqueId;
    const QString text = QString::number(number);
    player.Initialize(text, QuendaText::PLAYER_LABEL() + ' ' + text, team);
    player.m_UniqueId = id;
}

/// A goalkeeper doesn't take a forward's place for that.
bool HaveSameNumber(const PlayerModel& own, const PlayerModel& saved)
{
    const bool isKindKnown = own.m_Position >= 0 && saved.m_Position >= 0;
    return !own.m_Number.isEmpty() && own.m_Number == saved.m_Number && (!isKindKnown || AreOfSameKind(own, saved));
}

bool AreGoalkeepersOrCoaches(const PlayerModel& own, const PlayerModel& saved)
{
    return !IsFieldPlayer(own) && AreOfSameKind(own, saved);
}

bool IsSavedForTheField(const PlayerModel&, const PlayerModel& saved)
{
    return IsFieldPlayer(saved);
}

/// Starters take starters' places, and substitutes those of substitutes.
bool IsSavedForThisLineup(const PlayerModel& own, const PlayerModel& saved)
{
    return own.m_Lineup != PlayerModel::LineupEnum::NONE && own.m_Lineup == saved.m_Lineup && IsFieldPlayer(saved);
}

bool HaveSamePositionAndLineup(const PlayerModel& own, const PlayerModel& saved)
{
    return own.m_Position == saved.m_Position && IsSavedForThisLineup(own, saved);
}

bool HaveSameNumberAndLineup(const PlayerModel& own, const PlayerModel& saved)
{
    return own.m_Lineup == saved.m_Lineup && HaveSameNumber(own, saved);
}

/// Whoever was typed over him.
bool HasHisRow(const PlayerModel& own, const PlayerModel& saved)
{
    return own.m_InternalPlayerId == saved.m_InternalPlayerId;
}

} // namespace

QStringList StoredTeamsManager::KnownOnlyIn(const TeamModel& team, const TeamModel& saved)
{
    const Squad& players = team.m_PlayerModelList;
    QSet<QString> names;
    std::vector<WhoIsWho> others;
    for (const auto& other : TeamList()) {
        for (const auto& player : other->m_PlayerModelList)
            names.insert(Text::ToLower(player->m_Name().trimmed()));
        others.emplace_back(players, other->m_PlayerModelList);
    }
    const WhoIsWho people(players, saved.m_PlayerModelList);
    QStringList lost;
    for (const auto& player : players) {
        const QString name = player->m_Name().trimmed();
        const auto himself = people.Now(*player);
        const bool isNameKept = HasGivenName(*player) || names.contains(Text::ToLower(name)) ||
                                (himself && HasWholeName(*player, *himself));
        const auto isNotedIn = [&player](const WhoIsWho& squad) {
            const auto other = squad.Now(*player);
            return other && HasAllNotesOf(*player, *other, false);
        };
        const bool areNotesKept = HasAllNotesOf(*player, himself ? *himself : PlayerModel(), himself != nullptr) ||
                                  std::ranges::any_of(others, isNotedIn);
        const bool areGoalsKept = himself || !HasPlayedMatches(*player, team.IsHomeTeamModel());
        if (!isNameKept || !areNotesKept || !areGoalsKept)
            lost.append(name);
    }
    return lost;
}

void StoredTeamsManager::ApplyTeamModelToCurrentTeamModel(const std::shared_ptr<TeamModel>& currentTeam,
                                                          const std::shared_ptr<TeamModel>& savedTeam, bool isHomeTeam)
{
    TakeLooks(*currentTeam, *savedTeam);
    Squad players = currentTeam->m_PlayerModelList;
    Squad waiting = savedTeam->m_PlayerModelList;
    const WhoIsWho people(players, waiting);
    const auto isHe = [&people](const auto& own, const auto& saved) { return people.Now(own).get() == &saved; };
    const auto isHimself = [&](const auto& own, const auto& saved) {
        return isHe(own, saved) && (!HasGivenName(own) || HasRecord(own, isHomeTeam));
    };
    // Each of them becomes the first of those waiting who is right.
    const auto pair = [&](Squad& left, auto isRight) {
        std::erase_if(left, [&](const auto& player) {
            const auto saved =
                std::ranges::find_if(waiting, [&](const auto& other) { return isRight(*player, *other); });
            if (saved == waiting.end())
                return false;
            Become(*player, **saved, currentTeam, isHe(*player, **saved));
            waiting.erase(saved);
            return true;
        });
    };
    pair(players, isHimself);
    pair(players, HasHisRow);
    std::ranges::stable_sort(waiting, {}, &PlayerModel::m_Lineup); // starters first
    const auto isPlaced = [&](const auto& player) { return BoardManager::IsOnAnyField(*player, isHomeTeam); };
    const auto others = std::ranges::stable_partition(players, isPlaced);
    Squad left[] = {{players.begin(), others.begin()}, {others.begin(), others.end()}};
    for (Squad& strangers : left) {
        for (const auto isRight : {HaveSameNumberAndLineup, AreGoalkeepersOrCoaches, HaveSamePositionAndLineup,
                                   IsSavedForThisLineup, HaveSameNumber, IsSavedForTheField})
            pair(strangers, isRight);
        pair(strangers, [](auto&&...) { return true; });
    }

    for (const auto& saved : waiting) {
        const auto player = std::make_shared<PlayerModel>();
        player->Initialize(*saved, currentTeam, true);
        BoardManager::AddNewPlayerModelToProject(player, *currentTeam, isHomeTeam);
    }
    int number = int(savedTeam->m_PlayerModelList.size());
    for (const auto& player : left[0])
        BecomeNameless(*player, number = FreeNumber(*savedTeam, number), currentTeam);
    for (const auto& player : left[1])
        BoardManager::RemovePlayerFromAllBoards(player, isHomeTeam);

    currentTeam->LoadPlayersPictures();
    TeamModelSort::ResetOrder(*currentTeam);
    BoardLooks::ResetTeamObjects(isHomeTeam);
    OpenProject::SetEdited(true);
}
