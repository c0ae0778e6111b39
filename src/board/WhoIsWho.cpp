#include "board/WhoIsWho.h"

#include "engine/Text.h"
#include "shell/localisation/QuendaManager.h"
#include "shell/localisation/QuendaText.h"

#include <algorithm>

namespace {

QStringList WordsOf(const PlayerModel& player)
{
    QString name = Text::WithoutMarks(player.m_Name());
    return Text::ToLower(name.replace(',', ' ').remove('.').simplified()).split(' ');
}

/// Such as Latin or Arabic.
QChar::Script AlphabetOf(const QString& name)
{
    const auto letter = std::ranges::find_if(name, [](QChar c) { return c.isLetter(); });
    return letter == name.end() ? QChar::Script_Common : letter->script();
}

/// What tells who a player is, worked out once for all with whom he is compared.
struct Person
{
    explicit Person(const std::shared_ptr<PlayerModel>& player)
        : player(player), words(WordsOf(*player)), alphabet(AlphabetOf(player->m_Name())),
          isNamed(!HasGivenName(*player))
    {
    }

    std::shared_ptr<PlayerModel> player;
    QStringList words;
    QChar::Script alphabet;
    bool isNamed;
};

bool HaveSameId(const Person& was, const Person& is)
{
    return HaveSameId(*was.player, *is.player);
}

bool HaveSameNumber(const Person& a, const Person& b)
{
    return !a.player->m_Number.isEmpty() && a.player->m_Number == b.player->m_Number;
}

bool AreAmong(const QStringList& some, const QStringList& words)
{
    return std::ranges::all_of(some, [&words](const QString& word) { return words.contains(word); });
}

/// "Jonh" for "John", who has one letter more, less or wrong, or two the wrong way round. Short names may lack one, as
/// "Jon" does; with a wrong one, "Ben" would be "Ken". Old encodings lack letters: "Wa??sa".
bool IsMistyped(QStringView one, QStringView other)
{
    const auto areSame = [](QChar a, QChar b) { return a == b || a == '?' || b == '?'; };
    const int shortest = one.size() == other.size() ? 4 : 3;
    if (std::min(one.size(), other.size()) < shortest)
        return false;
    while (!one.isEmpty() && !other.isEmpty() && areSame(one.front(), other.front())) {
        one = one.mid(1);
        other = other.mid(1);
    }
    while (!one.isEmpty() && !other.isEmpty() && areSame(one.back(), other.back())) {
        one.chop(1);
        other.chop(1);
    }
    const bool areSwapped = one.size() == 2 && other.size() == 2 && one[0] == other[1] && one[1] == other[0];
    return areSwapped || std::max(one.size(), other.size()) < 2;
}

/// "Ann" may be "A. Adeyemi" and "Mike Silva" "Michael Silva", but neither "Ben", who was typed over them, nor "Ana
/// Silva": many share one of their names. Between alphabets, nobody can tell.
bool MayBeOne(const Person& a, const Person& b)
{
    const bool isLonger = a.words.size() > b.words.size();
    const QStringList& shorter = isLonger ? b.words : a.words;
    const QStringList& longer = isLonger ? a.words : b.words;
    const auto isInLonger = [&longer](const QString& word) {
        return std::ranges::any_of(longer, [&word](const QString& other) {
            return word.startsWith(other) || other.startsWith(word) || IsMistyped(word, other);
        });
    };
    return !a.isNamed || !b.isNamed || a.alphabet != b.alphabet || std::ranges::all_of(shorter, isInLonger) ||
           (shorter.size() > 1 && shorter.last() == longer.last() && shorter.first()[0] == longer.first()[0]);
}

} // namespace

WhoIsWho::WhoIsWho(const Squad& before, const Squad& now) : WhoIsWho(before, now, AreOneSquad(before, now)) {}

WhoIsWho::WhoIsWho(const Squad& squadBefore, const Squad& squadNow, bool areOneSquad)
{
    std::vector<Person> before(squadBefore.begin(), squadBefore.end());
    std::vector<Person> now(squadNow.begin(), squadNow.end());
    // Whoever is called as he was is he, whole names first: "Max" isn't "Max Klein" if that is his team-mate.
    if (areOneSquad) {
        Pair(before, now, [](const auto& was, const auto& is) {
            return was.isNamed && was.words.size() > 1 && AreAmong(was.words, is.words) &&
                   AreAmong(is.words, was.words);
        });
        Pair(before, now, [](const auto& was, const auto& is) { return was.isNamed && AreAmong(was.words, is.words); });
    }
    // So is whoever has his id, unless someone else was typed over him.
    Pair(before, now, [](const auto& was, const auto& is) { return HaveSameId(was, is) && MayBeOne(was, is); });
    // So is whoever has his number and what may be his name.
    if (areOneSquad)
        Pair(before, now, [](const auto& was, const auto& is) {
            return was.isNamed && is.isNamed && HaveSameNumber(was, is) && MayBeOne(was, is);
        });
    // Whoever had no name yet is the one with his number.
    Pair(before, now, [](const auto& was, const auto& is) { return !was.isNamed && HaveSameNumber(was, is); });
}

/// Nobody is either of two. Who is found is no candidate any more.
template <class People, class IsHe>
void WhoIsWho::Pair(People& before, People& now, IsHe isHe)
{
    for (auto was = before.begin(); was != before.end();) {
        const auto mayBeHe = [&](const auto& is) { return isHe(*was, is); };
        const auto is = std::ranges::find_if(now, mayBeHe);
        const auto mayHaveBeen = [&](const auto& other) { return isHe(other, *is); };
        if (std::ranges::count_if(now, mayBeHe) != 1 || std::ranges::count_if(before, mayHaveBeen) != 1) {
            ++was;
            continue;
        }
        m_People.emplace(was->player.get(), is->player);
        now.erase(is);
        was = before.erase(was);
    }
}

bool WhoIsWho::AreOneSquad(const Squad& before, const Squad& now)
{
    const WhoIsWho people(before, now, true);
    const auto isNamed = [](const auto& player) { return !HasGivenName(*player); };
    const auto isKnown = [&](const auto& player) {
        const auto found = people.Now(*player);
        if (!found)
            return false;
        const Person was(player);
        const Person is(found);
        return is.isNamed && (HaveSameId(was, is) || (was.isNamed && was.alphabet == is.alphabet));
    };
    const auto known = std::ranges::count_if(before, isKnown);
    return known > 0 &&
           2 * known >= std::min(std::ranges::count_if(before, isNamed), std::ranges::count_if(now, isNamed));
}

std::shared_ptr<PlayerModel> WhoIsWho::Now(const PlayerModel& was) const
{
    const auto person = m_People.find(&was);
    return person == m_People.end() ? nullptr : person->second;
}

bool HaveSameId(const PlayerModel& was, const PlayerModel& is)
{
    const QUuid& id = is.m_InternalPlayerId;
    return !id.isNull() && (id == was.m_InternalPlayerId || id == was.m_UniqueId);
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

bool HasWholeName(const PlayerModel& was, const PlayerModel& is)
{
    return !HasGivenName(was) && AreAmong(WordsOf(was), WordsOf(is));
}
