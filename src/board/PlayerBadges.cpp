/*
 * Turns a player's badges into compact text and back. Both directions go through one table, in
 * which a badge's row is its stored number, so that writer and reader cannot disagree.
 */
#include "board/PlayerBadges.h"

#include "engine/Text.h"

#include <QStringList>

#include <algorithm>

namespace {

// By the numbers of the stored form: one of the two is set.
struct Badge
{
    bool PlayerBadges::*flag = nullptr;
    int PlayerBadges::*count = nullptr;
};

// The order is part of the stored form: moving a row would change the meaning of saved projects.
// New badges go at the end, with a number in the enum.
constexpr Badge BADGES[] = {
    {&PlayerBadges::inField},
    {&PlayerBadges::outField},
    {nullptr, &PlayerBadges::goalCount},
    {nullptr, &PlayerBadges::ownGoalCount},
    {nullptr, &PlayerBadges::yellowCardCount},
    {nullptr, &PlayerBadges::redCardCount},
    {&PlayerBadges::isCaptain},
    {&PlayerBadges::isHurt},
};
static_assert(std::size(BADGES) == static_cast<size_t>(PlayerBadges::BadgesEnum::BADGES_COUNT));

} // namespace

QString PlayerBadges::SerializeBadges() const
{
    QStringList pieces;
    for (size_t i = 0; i < std::size(BADGES); ++i) {
        const int value = BADGES[i].flag ? this->*BADGES[i].flag : this->*BADGES[i].count;
        // Badges at zero are left out, so a player without any gives an empty text.
        if (value > 0)
            pieces += QStringLiteral("%1:%2").arg(i).arg(value);
    }
    return pieces.join(',');
}

bool PlayerBadges::ParseBadges(const QString& text)
{
    for (const QString& piece : text.split(',')) {
        const std::optional<int> index = Text::ToInt(piece.section(':', 0, 0));
        const std::optional<int> value = Text::ToInt(piece.section(':', 1, 1));
        if (!index || !value)
            return false;
        // An unknown number is skipped without failing the rest.
        if (*index < 0 || *index >= static_cast<int>(std::size(BADGES)))
            continue;
        const Badge& badge = BADGES[*index];
        if (badge.flag)
            this->*badge.flag = *value == 1;
        else
            this->*badge.count = std::max(*value, 0); // a damaged file's would end each export
    }
    return true;
}
