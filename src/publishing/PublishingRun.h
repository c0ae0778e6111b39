#pragma once

#include "engine/Task.h"
#include "engine/WebRequest.h"
#include "export/BoardExportManager.h"
#include "ui/Activity.h"

#include <QString>

#include <functional>
#include <memory>
#include <vector>

class BoardView;
class Picture;

/// What is the same wherever boards are published: it makes their files, in a folder of its own, and says how far it
/// is. However it ends, the folder goes with it, and the board from before is on show again.
class PublishingRun
{
public:
    using Preset = QualityDefines::Preset;
    using Boards = std::vector<std::shared_ptr<BoardView>>;
    using Route = std::function<Task(PublishingRun& run)>;

    /// Thrown where a file could not be made.
    class FileMissing : public std::exception
    {
    };

    /// Goes the whole way, unless the user cancels that; then tells so. Results are the route's own business.
    static void Start(const Preset* preset, Route route, std::function<void(bool isCancelled)> finished);

    PublishingRun(const Preset* preset, std::function<void()> cancel);
    ~PublishingRun();
    PublishingRun(const PublishingRun&) = delete;

    /// Those that have something on them.
    static Boards GetBoards(bool isAnimated);

    // ---- Files. Paths are those of the run's folder: "/tmp/x/A1.jpg". Each throws when it has failed.
    QString PathOf(const QString& name) const;
    Task Select(std::shared_ptr<BoardView> board); ///< which the next three are made of
    Task MakeImage(QString path);
    TaskOf<std::shared_ptr<Picture>> MakeThumbnail(QString path);
    Task MakeVideo(QString path);
    Task MakeDocument(Boards boards, QString path); ///< a page for each

    // ---- "Uploading video... 42%". Only this one knows how many boards there are: it shows that as well.
    void ShowBoard(int number, int all);
    void ShowThatBoardsAreDone();
    void ShowLabel(const QString& label, float progress = -1.0f);

private:
    static Task Run(const Preset* preset, Route route, std::function<void(bool)> finished);

    const Preset* m_Preset;
    const BoardExportManager::Running m_Running{true};
    const WebRequest::Patient m_Patient;
    const Activity m_Activity;
    const QString m_Folder;
    const std::shared_ptr<BoardView> m_BoardBefore;
    const int m_FrameBefore;
    QString m_Place; ///< "3/30"
};
