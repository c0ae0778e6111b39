#pragma once

#include "teamlibrary/TeamsFile.h"

/// Windows and devices that share a library may each save a team before they have seen what the others did. Clocks
/// can't tell then which version was made from which. So each version has a number of its own, and the library notes
/// those that someone has replaced or deleted: what is not among them, nobody has given up.
namespace TeamVersions {

using Teams = TeamsFile::Teams;
using Gone = TeamsFile::Gone;

TeamsFile::Version Of(const TeamModel& team);
/// Older programs don't number versions: then it is the same one under its name only.
bool Is(const TeamModel& team, const QString& name, const TeamsFile::Version& version);
/// For a team that is saved now.
void Number(TeamModel& team);

void NoteGone(const TeamModel& team, Gone& gone);
bool IsGone(const TeamModel& team, const Gone& gone);
void Add(const Gone& others, Gone& gone);

/// Wherever two lists meet, they become the same one. Where none of two versions was made from the other, both stay:
/// the later one keeps the name.
void Unite(const Teams& theirs, Teams& teams, Gone& gone);
std::map<QString, TeamsFile::Version> ByName(const Teams& teams);

} // namespace TeamVersions
