// The documents that BoardExportManager makes of boards and squads.

#include "board/BoardView.h"
#include "board/OpenProject.h"
#include "export/BoardExportManager.h"
#include "export/documents/Documents.h"
#include "export/documents/PageWriter.h"
#include "shell/GoogleAnalyticsHelper.h"
#include "shell/ProgramRun.h"
#include "shell/localisation/QuendaManager.h"
#include "shell/localisation/QuendaText.h"
#include "ui/Activity.h"
#include "ui/dialogs/ConfirmationDialog.h"

#include <QFileInfo>

namespace {

QString KindOf(const QString& path)
{
    return PageWriter::IsPdf(path) ? QStringLiteral("PDF") : QStringLiteral("Image");
}

constexpr QLatin1String MULTI_BOARDS("ExportDocumentMultiBoards");

std::function<std::vector<Sheet>()> BoardsDocument(const QString& name, std::vector<std::shared_ptr<BoardView>> boards,
                                                   const QString& path, bool onePerPage)
{
    return
        [boards = std::move(boards), name, onePerPage, isPicture = !PageWriter::IsPdf(path)]() -> std::vector<Sheet> {
            if (!onePerPage)
                return Documents::BoardsPages(name, boards, *OpenProject::m_CurrentTeam1Model, isPicture);
            std::vector<Sheet> pages;
            for (size_t i = 0; i < boards.size(); ++i)
                for (Sheet& page :
                     Documents::RegularPages(boards[i], QStringLiteral("%1/%2").arg(i + 1).arg(boards.size())))
                    pages.push_back(std::move(page));
            return pages;
        };
}

} // namespace

Task BoardExportManager::WriteDocument(std::function<std::vector<Sheet>()> make, QString path, QString title,
                                       int resolution, bool supressDialogs, std::function<void(bool)> callback)
{
    std::optional<std::vector<Sheet>> pages;
    bool replaces = false;
    if (!supressDialogs && !PageWriter::EarlierPages(path, 2).isEmpty()) {
        pages = make();
        if (pages->size() > 1 && !DialogController::OpenQuestion()) {
            std::optional<bool> answer;
            const QString name = QFileInfo(path).completeBaseName();
            DialogController::Ask(QuendaManager::GetOwnText(QStringLiteral("replacePages")).arg(name),
                                  [&answer](bool yes) { answer = yes; });
            const auto isAnswered = [&answer] { return answer.has_value(); };
            co_await Wait::Until(isAnswered);
            replaces = *answer;
        }
    }
    const Running running(supressDialogs);
    bool isStored = false;
    {
        std::optional<Activity> activity;
        if (!supressDialogs)
            activity.emplace(QuendaText::Activities::EXPORTING());
        co_await Wait::NextFrame();
        co_await Wait::EndOfFrame(); // by now it is to be seen
        if (!pages)
            pages = make();
        PageWriter document(path, title, resolution);
        if (replaces)
            document.ReplaceEarlierPages();
        for (size_t i = 0; i < pages->size(); ++i) {
            document.Add((*pages)[i]);
            if (activity)
                activity->ShowProgress(int(i + 1), int(pages->size()));
            co_await Wait::NextFrame();
        }
        isStored = document.Finish();
    }
    if (callback)
        callback(isStored);
    if (!supressDialogs)
        ShowResult(isStored, PageWriter::IsPdf(path) ? QuendaText::Export::DOCUMENT_SUCCESS_TEXT()
                                                     : QuendaText::Export::IMAGE_SUCCESS_TEXT());
}

TaskHandle BoardExportManager::StartDocument(const QString& event, const QString& path, const QString& title,
                                             std::function<std::vector<Sheet>()> make)
{
    GoogleAnalyticsHelper::LogEvent(event);
    return ProgramRun::Instance->StartTask(
        WriteDocument(std::move(make), path, title, QualityDefines::GetBestResForDocument(), false, {}));
}

TaskHandle BoardExportManager::StartMatchSheet(const QString& event, const QString& path, bool isVertical)
{
    const std::shared_ptr<BoardView> board = OpenProject::m_CurrentBoardView;
    return StartDocument(event, path, board->m_BoardName,
                         [board, isVertical] { return std::vector{Documents::MatchSheet(*board, isVertical)}; });
}

TaskHandle BoardExportManager::ExportDocument(const QString& path)
{
    const std::shared_ptr<BoardView> board = OpenProject::m_CurrentBoardView;
    return StartDocument(QStringLiteral("ExportDocumentStandard") + KindOf(path), path, board->m_BoardName,
                         [board] { return Documents::RegularPages(board, {}); });
}

Task BoardExportManager::ExportDocumentCoroutine(QString path, std::function<void(bool)> callback, const Preset* preset)
{
    const std::shared_ptr<BoardView> board = OpenProject::m_CurrentBoardView;
    GoogleAnalyticsHelper::LogEvent(QStringLiteral("ExportDocumentStandard") + KindOf(path));
    return WriteDocument([board] { return Documents::RegularPages(board, {}); }, path, board->m_BoardName,
                         QualityDefines::GetBestResForDocument(preset), true, std::move(callback));
}

TaskHandle BoardExportManager::ExportBoardsDocument(const QString& documentName,
                                                    std::vector<std::shared_ptr<BoardView>> boards, const QString& path,
                                                    bool onePerPage)
{
    return StartDocument(MULTI_BOARDS, path, documentName,
                         BoardsDocument(documentName, std::move(boards), path, onePerPage));
}

Task BoardExportManager::ExportBoardsDocumentCoroutine(QString documentName,
                                                       std::vector<std::shared_ptr<BoardView>> boards, QString path,
                                                       bool onePerPage, std::function<void(bool)> callback,
                                                       const Preset* preset)
{
    GoogleAnalyticsHelper::LogEvent(MULTI_BOARDS);
    return WriteDocument(BoardsDocument(documentName, std::move(boards), path, onePerPage), path, documentName,
                         QualityDefines::GetBestResForDocument(preset), true, std::move(callback));
}

TaskHandle BoardExportManager::ExportBoardVerticalDocument(const QString& path)
{
    return StartMatchSheet(QStringLiteral("ExportDocumentMatchVert"), path, true);
}

TaskHandle BoardExportManager::ExportBoardHorizontalDocument(const QString& path)
{
    return StartMatchSheet(QStringLiteral("ExportDocumentMatchHor") + KindOf(path), path, false);
}

TaskHandle BoardExportManager::ExportRecordDocument(std::shared_ptr<TeamModel> team, const QString& path)
{
    const QString name = team->m_TeamName;
    return StartDocument(QStringLiteral("ExportDocumentSquad") + KindOf(path), path, name,
                         [team = std::move(team)] { return Documents::RecordPages(*team); });
}
