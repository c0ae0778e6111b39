#pragma once

#include "shell/Sports.h"

#include <QString>

#include <map>
#include <memory>
#include <optional>
#include <set>
#include <vector>

class TeamModel;

/// Whole teams in a file of their own, encrypted like projects: the library's files, and those that coaches pass on.
namespace TeamsFile {

using Teams = std::vector<std::shared_ptr<TeamModel>>;

/// What new projects begin with, by its place among the teams; -1: none of them.
struct Defaults
{
    int home = -1;
    int opponent = -1;
};
/// Each save of a team makes one.
struct Version
{
    int date = 0;   ///< seconds since 1970
    int number = 0; ///< tells those of one second apart; 0: an older program saved it
    auto operator<=>(const Version&) const = default;
};
/// What someone has replaced or deleted, by the name that it had. Where windows or devices share a library, a team that
/// is missing may only be one that another has not seen yet.
using Gone = std::map<QString, std::set<Version>>;
struct Content
{
    Teams teams;
    Defaults defaults;
    Gone gone;
    bool tellsReplaced = false;           ///< older programs note only what was deleted, or not even that
    std::optional<Sports::SPORTID> sport; ///< none: an older version wrote it
};

/// None unless all of it can be read.
std::optional<Content> Read(const QString& path);
/// Teams without a logo get the program's. False: the file is as it was.
bool Write(const QString& path, const Teams& teams, const std::optional<Defaults>& defaults = {},
           const Gone& gone = {});
/// Older libraries have several of a name, and so have the files made from these. By it, people know a team, and so do
/// other windows.
void GiveEachItsName(const Teams& teams);
/// Only what lists show: looks and order, without pictures, and of the players the first.
bool WriteLight(const QString& path, const Teams& teams);

} // namespace TeamsFile
