#pragma once

#include "engine/Task.h"

#include <QString>

#include <functional>
#include <memory>

class TeamModel;

/// The project as a whole: new, open, save. Each goes on over some frames, and says what has failed.
class ProjectTasks
{
public:
    using BoardManagerFileOpened = std::function<void(bool success)>;
    using ProjectSavedCallback = std::function<void(bool success)>;

    static void NewBoardFile();
    static void BeginAnew(); ///< the project is a new one
    /// As long as nobody has touched that, its players and boards have their names in the language that is spoken.
    static void NameAnew();
    /// An id of -1 and an empty bundle leave those that the file has.
    static void OpenBoardFile(const QString& path, bool deleteIfFailed, int lumoId, const QString& lumoBundleId,
                              BoardManagerFileOpened callback);
    /// Of a copy that was put aside: it counts as edited and has no path. The callback hears whether all of it was
    /// read.
    static void OpenBoardAndSelect(const QString& path, bool animation, int boardIndex, bool silent,
                                   BoardManagerFileOpened callback);
    static void SaveBoardFile(ProjectSavedCallback callback);
    static void SaveAsBoardFile(const QString& filename, bool setAsCurrentBoardFile,
                                ProjectSavedCallback callback = {});
    static void ShowFileInTitle();
    /// For what else needs the project to itself over some frames.
    static void StartProjectTask(Task task);
    static bool IsProjectBusy() { return m_ProjectTask.IsRunning(); } ///< with one of these
    static std::shared_ptr<TeamModel> MakeInitialTeam(bool first);    ///< what a new project starts with

private:
    static Task NewProject();
    static Task OpenProjectFile(QString path, bool deleteIfFailed, int lumoId, QString lumoBundleId,
                                BoardManagerFileOpened callback, bool mayBeOfOtherSport);
    static Task OpenProjectAndSelect(QString path, bool animation, int boardIndex, bool silent,
                                     BoardManagerFileOpened callback);
    static Task SaveProject(QString path, bool setAsCurrentBoardFile, ProjectSavedCallback callback);

    inline static TaskHandle m_ProjectTask;
    inline static int m_ChangesBefore = -1; ///< the project that is new
};
