#include "board/WhoIsWho.h"
#include "engine/Guid.h"
#include "shell/localisation/QuendaManager.h"

#include <gtest/gtest.h>

namespace {

/// "1 Ann 7, Ben 9": an id or none, the name, and the number if he has one.
Squad SquadOf(const QString& text)
{
    static std::map<QString, QUuid> ids;
    Squad squad;
    for (const QString& each : text.split(", ")) {
        QStringList words = each.split(' ');
        const auto player = std::make_shared<PlayerModel>();
        player->m_InternalPlayerId = QUuid();
        if (words.first().at(0).isDigit())
            player->m_InternalPlayerId = ids.emplace(words.takeFirst(), Guid::New()).first->second;
        if (words.last().at(0).isDigit() && words.first() != "Player")
            player->m_Number = words.takeLast();
        if (words.first() == "Player")
            player->m_Number = words.last();
        player->SetName(words.join(' '));
        squad.push_back(player);
    }
    return squad;
}

TEST(WhoIsWho, KnowsPeopleAsTheyComeBack)
{
    QuendaManager::Initialize(0);
    const struct
    {
        const char* what;
        const char *before, *now;
        const char* places; ///< of each in the squad as it is now; -: he has left
    } cases[] = {
        // The same squad, with ids
        {"swapped numbers", "1 Ann 7, 2 Ben 9", "2 Ben 7, 1 Ann 9", "10"},
        {"names spelled right, and a whole one", "1 Jonh 7, 2 Ann 9", "1 John 7, 2 Ann Lee 9", "01"},
        {"a newcomer over someone who left", "1 Ann 7, 2 Ben 9", "1 Dee 7, 2 Ben 9", "-1"},
        {"newcomers who share a name with those who left", "1 Ali Omar 7, 2 Ana Silva 9, 3 Ali Musa 4, 4 Ben 1",
         "1 Omar Zaki 7, 2 Maria Silva 9, 3 Ali Nasser 4, 4 Ben 1", "---3"},
        {"a second Ann", "1 Ann 7, 2 Ben 9", "8 Ann 4, 1 Ann Lee 7, 2 Ben 9", "12"},
        {"typed in each other's rows", "1 Ann 7, 2 Ben 9", "1 Ben 7, 2 Ann 9", "10"},
        {"brothers in each other's rows", "1 Al Klein 7, 2 Ben Klein 9", "1 Ben Klein 7, 8 Al Klein 5", "10"},
        {"nobody had a name", "1 Player 7, 2 Player 9", "2 Ann 4, 1 Ben 5", "10"},
        {"typed a row further down", "1 Ann 7, 2 Ben 9, 3 Player 4", "1 Player 7, 2 Ann 9, 3 Ben 4", "12-"},
        // Typed anew
        {"in another order", "1 Ann 7, 2 Ben 9", "8 ben 3, 9 ann 4", "10"},
        {"with whole names, and another number", "1 Ann 7, 2 Ben 9, 3 Eva 4", "7 Ann Lee 7, 8 Ben Li 9, 9 Eva Klein 5",
         "012"},
        {"with initials", "1 Ann Lee 7, 2 Ben Li 9", "8 B. Li 9, 9 A. Lee 7", "10"},
        {"without accents", "1 José 7, 2 Ann 9", "8 Ann 4, 9 Jose 3", "10"},
        {"by a colleague, who knows them by their first names", "1 Ann Lee 7, 2 Ben Li 9", "8 Ben 9, 9 Ann 7", "10"},
        {"two called Ann", "1 Ann 7, 2 Ann 9, 3 Ben 1", "7 Ann 9, 8 Ann 7, 9 Ben 1", "102"},
        {"with her whole name, beside a second Ann", "1 Ann 7, 2 Ben 9", "8 Ann 4, 9 Ann Lee 7, 2 Ben 9", "12"},
        {"either of two", "1 Ann 7, 2 Ann 9, 3 Ben 1", "7 Ann 5, 9 Ben 1", "--1"},
        {"with each other's numbers, where one is called as the other begins", "1 Max 7, 2 Max Klein 9",
         "8 Max 9, 9 Max Klein 7", "01"},
        {"another squad, with a Tom of its own", "1 Tom 7, 2 Ben 9, 3 Max 1, 4 Leo 2",
         "6 Tom 7, 7 Jan 9, 8 Pia 1, 9 Ole 2", "----"},
        {"another squad, with the names that most boys have", "1 Ali 7, 2 Ali 9, 3 Omar 1, 4 Max 2",
         "6 Ali 1, 7 Omar 7, 8 Ali 2, 9 Leo 9", "----"},
        // Lists without ids
        {"of whole names", "1 Ann 7, 2 Ben 9, 3 Eva Klein 1", "Eva Klein 1, Lee Ann, Ben Li 9", "120"},
        {"of whole names, with next season's numbers", "1 Ann 7, 2 Ben 9", "Ann Lee 9, Ben Li 7", "01"},
        {"of names alone, where one is called as another begins", "1 João 7, 2 João Pedro 9, 3 João Pedro Silva 4",
         "João Pedro Silva, João Pedro, João", "210"},
        {"of family names first", "1 Max 7, 2 Max Klein 9", "Klein,Max, Max", "10"},
        {"of family names first, without a comma", "1 Max 7, 2 Max Klein 9", "Klein Max, Max", "10"},
        {"of names and numbers for those without", "1 Player 7, 2 Ann 9", "Dee 7, Ann 9", "01"},
        {"of numbers alone", "1 Ann 7, 2 Ben 9", "Player 7, Player 9", "--"},
        {"next season's seven", "1 Ann 7, 2 Ben 9", "Dee 7, Ben 9", "-1"},
    };
    for (const auto& test : cases) {
        const Squad before = SquadOf(test.before);
        const Squad now = SquadOf(test.now);
        const bool hasIds = !now.front()->m_InternalPlayerId.isNull();
        const WhoIsWho people = hasIds ? WhoIsWho(before, now) : WhoIsWho(before, now, true);
        QString places;
        for (const auto& was : before) {
            const auto place = std::ranges::find(now, people.Now(*was)) - now.begin();
            places += place == std::ssize(now) ? QString('-') : QString::number(place);
        }
        EXPECT_EQ(places, test.places) << test.what;
    }
    EXPECT_FALSE(WhoIsWho::AreOneSquad(SquadOf("1 Ann 7, 2 Ben 9"), SquadOf("علي 7, عمر 9"))) << "numbers alone";
}

} // namespace
