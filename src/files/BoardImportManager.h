#pragma once

#include "engine/Task.h"

#include <QString>

#include <memory>

class BoardView;

/// Takes boards of other projects into the open one. Their players become its players: those who are the same, or else
/// play in the same position; whoever is left joins the team.
class BoardImportManager
{
public:
    /// What a person asks for: first to choose a project, then its boards.
    static void ChooseProject();

    // ---- The steps after that: each has the project to itself (ProjectTasks::StartProjectTask)
    static Task ImportProjectAndShowDialog(QString path);
    static Task ImportAllBoardsFromProject(QString path);

    /// Appends a board that was read and belongs to no one else.
    static void ImportBoard(const std::shared_ptr<BoardView>& board);
};
