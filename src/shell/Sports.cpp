/*
 * Turns the numbers of the sports into names and back through one table, where the place of a name
 * is the number of its sport.
 */
#include "shell/Sports.h"

// The sports by name, as the command line, preference keys and files have them.
namespace {

constexpr const char* SPORTS[] = {"SOCCER",     "SOCIETY_SOCCER", "HANDBALL", "BASKETBALL", "FUTSAL",
                                  "ICE_HOCKEY", "INLINE_HOCKEY",  "RUGBY",    "VOLLEY"};
// Checks the count only; the order has to follow SPORTID by hand.
static_assert(std::size(SPORTS) == static_cast<size_t>(Sports::SPORTID::NUM_OF_SPORTS));

} // namespace

bool Sports::HaveSameSquads(SPORTID one, SPORTID other)
{
    const auto isSoccer = [](SPORTID sport) {
        return sport == SPORTID::SOCCER || sport == SPORTID::SOCIETY_SOCCER || sport == SPORTID::FUTSAL;
    };
    return one == other || (isSoccer(one) && isSoccer(other));
}

QString Sports::NameOf(SPORTID sport)
{
    // ANY is 999 and has no place in the table, so it must not be passed.
    return QString::fromLatin1(SPORTS[static_cast<int>(sport)]);
}

std::optional<Sports::SPORTID> Sports::SportFromName(const QString& name)
{
    // Case does not matter: "ice_hockey" matches place 5 and gives ICE_HOCKEY.
    for (size_t i = 0; i < std::size(SPORTS); ++i)
        if (name.compare(QLatin1StringView(SPORTS[i]), Qt::CaseInsensitive) == 0)
            return static_cast<SPORTID>(i);
    return std::nullopt;
}

QStringList Sports::OptionNames()
{
    QStringList names;
    for (const char* const name : SPORTS)
        names.append(QString::fromLatin1(name).toLower());
    return names;
}
