#pragma once

#include "engine/Event.h"

#include <QString>

#include <functional>
#include <memory>

class TeamModel;

/// Brings teams into the library, and asks before one takes the place of another. Each step goes on over some frames
/// and says how it ended.
namespace StoringTeams {

enum class Source
{
    PROJECT,
    TEAM_FILE,
    TABLE ///< of players only: where it replaces a team, that one's looks stay
};

/// Under a name that a person chooses. `before` gets the team ready once all is answered; a table's, once it is named.
void AskName(std::shared_ptr<TeamModel> team, Source source, const QString& proposedName,
             std::function<void()> before = {});
/// Under this name; if it is taken and stays so, under another.
void Store(std::shared_ptr<TeamModel> team, Source source, const QString& name, std::function<void()> before = {});
/// A file of teams, or a table of players, who dress like that team of the project: none is the first.
void Import(const QString& path, std::shared_ptr<TeamModel> side = {});

/// After the library was written: also that its file could not be read before. Success without a text is not worth a
/// word.
void SayHowSaved(bool isSaved, const QString& success = QString());

/// The team is in the library now, the first one of several.
inline Event<const std::shared_ptr<TeamModel>&> Stored;

} // namespace StoringTeams
