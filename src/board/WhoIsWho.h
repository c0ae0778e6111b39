#pragma once

#include "board/PlayerModel.h"

#include <map>
#include <memory>
#include <vector>

using Squad = std::vector<std::shared_ptr<PlayerModel>>;

/// Who of one squad is who of another, as it is in a project, in the library, in a table or on a board. Notes, photos,
/// goals and cards stay with the person. Copies of players share an id, but people type newcomers over those who left,
/// and whole squads anew, so names count, too.
class WhoIsWho
{
public:
    WhoIsWho(const Squad& before, const Squad& now);
    /// Someone has said whether they are one squad: only there, a name alone tells who someone is. The next one has a
    /// Tom of its own. Players that a table lists without ids have none here.
    WhoIsWho(const Squad& before, const Squad& now, bool areOneSquad);

    /// Half of those who have names are the same. Fewer would be chance, as boys of one age share their names.
    static bool AreOneSquad(const Squad& before, const Squad& now);

    /// Who someone is now; none: he has left.
    std::shared_ptr<PlayerModel> Now(const PlayerModel& was) const;

private:
    template <class People, class IsHe>
    void Pair(People& before, People& now, IsHe isHe);

    std::map<const PlayerModel*, std::shared_ptr<PlayerModel>> m_People; ///< by whom they were
};

/// One was copied from the other, or typed over him since. Older programs copied players without noting whom.
bool HaveSameId(const PlayerModel& was, const PlayerModel& is);
/// "Player 5", as the program calls him in whatever language.
bool HasGivenName(const PlayerModel& player);
/// "Ann" is still "Ann", or "Ann Adeyemi" now, or "Adeyemi, Ann".
bool HasWholeName(const PlayerModel& was, const PlayerModel& is);
