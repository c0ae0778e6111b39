#include "teamlibrary/PositionNames.h"

#include "board/PlayerModel.h"
#include "board/SportsPositions.h"
#include "engine/Text.h"
#include "shell/localisation/QuendaManager.h"

#include <algorithm>

PositionNames PositionNames::Long()
{
    return PositionNames(
        QuendaManager::InAllLanguages([] { return SportsPositions::SPORTS_POSITIONS(Sports::m_CurrentSport); }));
}

PositionNames PositionNames::LongAndShort()
{
    const auto shortForms = [] {
        QStringList texts;
        for (int i = 0; i < SportsPositions::SPORTS_POSITIONS(Sports::m_CurrentSport).size(); ++i)
            texts.append(PlayerModel::GetPositionAbbreviation(i));
        return texts;
    };
    std::vector<QStringList> all = Long().m_Lists;
    all.push_back(shortForms()); // the user's own first, as languages share some
    const std::vector<QStringList> others = QuendaManager::InAllLanguages(shortForms);
    all.insert(all.end(), others.begin(), others.end());
    return PositionNames(std::move(all));
}

int PositionNames::PlaceOf(const QString& name, int known) const
{
    if (name.isEmpty())
        return -1;
    const auto isIt = [&name](const QString& position) { return Text::CompareIgnoringCase(position, name) == 0; };
    if (std::ranges::any_of(m_Lists, [&](const QStringList& names) { return isIt(names.value(known)); }))
        return known;
    for (const QStringList& names : m_Lists)
        if (const auto found = std::ranges::find_if(names, isIt); found != names.end())
            return int(found - names.begin());
    return -1;
}
