#include "board/PlayerKind.h"

#include "board/BoardView.h"
#include "board/OpenProject.h"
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

/// "Jonh" for "John", who has one letter more, less or wrong, or two the wrong way round. Short names may lack one, as
/// "Jon" does; with a wrong one, "Ben" would be "Ken".
bool IsMistyped(QStringView one, QStringView other)
{
    const int shortest = one.size() == other.size() ? 4 : 3;
    if (std::min(one.size(), other.size()) < shortest)
        return false;
    while (!one.isEmpty() && !other.isEmpty() && one.front() == other.front()) {
        one = one.mid(1);
        other = other.mid(1);
    }
    while (!one.isEmpty() && !other.isEmpty() && one.back() == other.back()) {
        one.chop(1);
        other.chop(1);
    }
    const bool areSwapped = one.size() == 2 && other.size() == 2 && one[0] == other[1] && one[1] == other[0];
    return areSwapped || std::max(one.size(), other.size()) < 2;
}

/// Such as Latin or Arabic.
QChar::Script AlphabetOf(const QString& name)
{
    const auto letter = std::ranges::find_if(name, [](QChar c) { return c.isLetter(); });
    return letter == name.end() ? QChar::Script_Common : letter->script();
}

/// "Ann" may be "A. Adeyemi" and "Bob Silva" "Robert Silva", but not "Ben", who was typed over them in a copy of the
/// team. Between alphabets, nobody can tell.
bool MayBeOne(const PlayerModel& a, const PlayerModel& b)
{
    const auto wordsOf = [](const PlayerModel& player) {
        QString name = player.m_Name().normalized(QString::NormalizationForm_KD); // accents are often left out
        name.removeIf([](QChar c) { return c == '.' || c.isMark(); });
        return Text::ToLower(name.simplified()).split(' ');
    };
    const auto areAlike = [](const QString& one, const QString& other) {
        return one.startsWith(other) || other.startsWith(one) || IsMistyped(one, other);
    };
    const QStringList one = wordsOf(a);
    const QStringList other = wordsOf(b);
    return HasGivenName(a) || HasGivenName(b) || AlphabetOf(a.m_Name()) != AlphabetOf(b.m_Name()) ||
           areAlike(one.first(), other.first()) || areAlike(one.first(), other.last()) ||
           areAlike(one.last(), other.first()) ||
           (std::min(one.size(), other.size()) > 1 && one.last().size() > 2 && one.last() == other.last());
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
    const bool isSamePlayer = a.m_InternalPlayerId == b.m_InternalPlayerId && MayBeOne(a, b);
    return !isSamePlayer && !HaveSameName(a, b) && !(isSameNumber && (HasGivenName(a) || HasGivenName(b)));
}

bool HasPlayed(const PlayerBadges& badges)
{
    PlayerBadges match = badges;
    match.isCaptain = match.isHurt = false;
    return match.HasBadges();
}

bool HasPlayedMatches(const PlayerModel& player, bool isHomeTeam)
{
    const auto hasPlayedOn = [&](const auto& board) {
        const auto view = board->TeamViewOf(isHomeTeam).GetPlayerViewFromPlayerModel(&player);
        return view && HasPlayed(view->badges);
    };
    return std::ranges::any_of(OpenProject::m_BoardViewList, hasPlayedOn) ||
           std::ranges::any_of(OpenProject::m_AnimationBoardViewList, hasPlayedOn);
}
