#pragma once

#include <QLatin1String>

/// The library of saved teams. Not there yet, but for what others know its files by.
class StoredTeamsManager
{
public:
    static constexpr QLatin1String m_FileExportExt{".teams"};
};
