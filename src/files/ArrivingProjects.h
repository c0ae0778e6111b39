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
    std::optional<Sports::SPORTID> otherSport; ///< whose players would come, or be replaced there, if not this one's

    enum class Outcome
    {
        IN_PLACE,
        CHANGED_HERE, ///< another window has saved, made or deleted it meanwhile, so it was left alone
        NOT_SAVED     ///< the same, for want of room, say
    };
    /// Moves a finished file to its place. `seen`: the FileStamp of what lay there when people or the plan agreed to
    /// replace that, and nothing else.
    Outcome PutInPlace(const QString& finished, const QString& path, const QString& seen);
    /// Into the trash, as another device deleted it.
    bool Delete(const QString& path);

    /// That what was here lies in the trash, for the message after the run; empty when that is not so. Told once.
    QString TellReplaced();
    /// To be awaited when the dialogs of the run are closed. Says what has not been told yet.
    Task Finish();

    /// The file that the open project had until another version took its place, while that waits to be opened. If the
    /// program ends by then, the next start finds it there.
    static QString ReplacedOpenFile();

private:
    void PartFromOpenProject(const QString& path, bool isGone);
    TaskOf<QString> GoOnWithOpenProject(); ///< tells what the user has to know of it

    /// The open project's file was replaced or is gone.
    struct PartedProject
    {
        QString path;
        std::weak_ptr<TeamModel> team; ///< what is open is still that project
        bool isReplaced = false;       ///< else the board holds the last copy

        bool IsStillOpen() const;
    };
    std::shared_ptr<const PartedProject> m_Open;
    inline static std::weak_ptr<const PartedProject> s_LastOpen;
    int m_Replaced = 0;
};
