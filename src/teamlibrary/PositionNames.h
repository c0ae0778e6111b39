#pragma once

#include <QStringList>

#include <vector>

/// What people may call the positions of the current sport, in any language.
class PositionNames
{
public:
    static PositionNames Long();
    static PositionNames LongAndShort(); ///< "GK", too

    /// -1: none. Two may share a name: then it is the known one.
    int PlaceOf(const QString& name, int known = -1) const;

private:
    explicit PositionNames(std::vector<QStringList> lists) : m_Lists(std::move(lists)) {}

    std::vector<QStringList> m_Lists;
};
