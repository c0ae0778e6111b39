#pragma once

#include "shell/Sports.h"

#include <QString>

#include <memory>
#include <optional>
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
struct Content
{
    Teams teams;
    Defaults defaults;
    std::optional<Sports::SPORTID> sport; ///< none: an older version wrote it
};

/// None unless all of it can be read.
std::optional<Content> Read(const QString& path);
/// Teams without a logo get the program's. False: the file is as it was.
bool Write(const QString& path, const Teams& teams, const std::optional<Defaults>& defaults = {});
/// Only what lists show: looks and order, without pictures, and of the players the first.
bool WriteLight(const QString& path, const Teams& teams);

} // namespace TeamsFile
