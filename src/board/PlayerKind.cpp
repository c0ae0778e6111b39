#include "board/PlayerKind.h"

#include "board/TeamModel.h"
#include "engine/Text.h"
#include "shell/localisation/QuendaManager.h"
#include "shell/localisation/QuendaText.h"

#include <algorithm>

namespace {

bool IsCalled(const PlayerModel& player, const QString& name)
{
    return Text::CompareIgnoringCase(player.m_Name().trimmed(), name) == 0;
}

bool IsOnlyOneCalled(const QString& name, const PlayerModel& player)
{
    const auto team = player.m_TeamModel.lock();
    return !team || std::ranges::count_if(team->m_PlayerModelList,
                                          [&name](const auto& other) { return IsCalled(*other, name); }) < 2;
}

} // namespace

bool HaveSameName(const PlayerModel& a, const PlayerModel& b)
{
    const QString name = a.m_Name().trimmed();
    return IsCalled(b, name) && !HasGivenName(a) && AreOfSameKind(a, b) && IsOnlyOneCalled(name, a) &&
           IsOnlyOneCalled(name, b);
}

bool HasGivenName(const PlayerModel& player)
{
    static const auto GIVEN = QuendaManager::InAllLanguages([] {
        return QStringList{QuendaText::PLAYER_LABEL(), QuendaText::SportsPositions::POSITIONS_COACH()};
    });
    const QString name = player.m_Name().trimmed();
    const bool isNumbered = Text::ToInt(name.section(' ', -1)).has_value();
    return name.isEmpty() || std::ranges::any_of(GIVEN, [&](const QStringList& words) {
               return name == words[1] || (isNumbered && name.section(' ', 0, -2) == words[0]);
           });
}

bool AreStrangers(const PlayerModel& a, const PlayerModel& b)
{
    const bool isSameNumber = !a.m_Number.isEmpty() && a.m_Number == b.m_Number;
    return a.m_InternalPlayerId != b.m_InternalPlayerId && !HaveSameName(a, b) &&
           !(isSameNumber && (HasGivenName(a) || HasGivenName(b)));
}
