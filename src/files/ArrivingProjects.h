#pragma once

#include "engine/Task.h"
#include "shell/Sports.h"

#include <QStringList>

#include <memory>
#include <optional>

class TeamModel;

/// Projects that come from elsewhere, and take the place of those here. No work is lost by it: what was here lies in
/// the trash before, whole. If it was the open project, that opens anew once all have arrived; with unsaved changes it
/// goes on as a copy. One object for each run of transfers.
class ArrivingProjects
{
public:
    /// All of a project, and not half of one or the sign-in page of a hotel's network. Read before anything leaves this
    /// device, too: it may replace the only good copy.
    static bool IsWhole(const QString& path);

    /// Squads have no trash. So one that would replace another of the library, or is another sport's, comes only once
    /// this says whether it may; until then, these are the names that are taken.
    std::optional<bool> replacesTeams;
    QStringList takenTeamNames;
    std::optional<Sports::SPORTID> otherSport; ///< whose players would come, if not this one's

    /// Moves a finished file to its place. False when it could not: then what was there is as it was.
    bool PutInPlace(const QString& finished, const QString& path);
    /// Into the trash, as another device deleted it.
    bool Delete(const QString& path);

    /// That what was here lies in the trash, for the message after the run; empty when that is not so. Told once.
    QString TellReplaced();
    /// To be awaited when the dialogs of the run are closed. Says what has not been told yet.
    Task Finish();

private:
    void PartFromOpenProject(const QString& path, bool isGone);
    TaskOf<QString> GoOnWithOpenProject(); ///< tells what the user has to know of it

    /// The open project's file was replaced or is gone.
    struct OpenProject
    {
        QString path;
        std::weak_ptr<TeamModel> team; ///< what is open is still that project
    };
    OpenProject m_Open;
    int m_Replaced = 0;
};
