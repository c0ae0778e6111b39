// Documents of boards: one with all its notes on a page, or several below each other.

#include "board/BoardView.h"
#include "board/TeamModel.h"
#include "engine/Camera.h"
#include "engine/Picture.h"
#include "engine/SceneRenderer.h"
#include "export/BoardExportManager.h"
#include "export/documents/Documents.h"
#include "project/BoardThumbnails.h"
#include "scene2d/cameras/BoardCameras.h"
#include "shell/localisation/QuendaText.h"
#include "view3d/Board3DManager.h"

namespace {

using Documents::GAP;

/// What the boards of a document are drawn on, one after the other. Goes with its last page.
class Canvas
{
public:
    static std::shared_ptr<Canvas> Shared()
    {
        static std::weak_ptr<Canvas> current;
        std::shared_ptr<Canvas> canvas = current.lock();
        if (!canvas)
            current = canvas = std::make_shared<Canvas>();
        return canvas;
    }

    QImage Draw(const std::shared_ptr<BoardView>& board, QSize wanted)
    {
        const QSize pixels = BoardExportManager::DrawableSize(wanted);
        if (!m_Target || QSize(m_Target->Width(), m_Target->Height()) != pixels)
            m_Target = std::make_shared<RenderTarget>(pixels.width(), pixels.height(), 2);
        const std::shared_ptr<Picture> picture = BoardThumbnails::DrawBoardImage(board, m_Target);
        if (!SceneRenderer::HasRoomFor(*m_Target)) // it is black
            throw std::bad_alloc();
        return picture->ToImage();
    }

private:
    std::shared_ptr<RenderTarget> m_Target;
};

Sheet::PictureOfSize PictureOf(const std::shared_ptr<BoardView>& board)
{
    if (Board3DManager::IsShown()) // it shows no other board than this
        return
            [](QSize pixels) { return BoardExportManager::GenerateBoardImage({.height = pixels.height()})->ToImage(); };
    return [board, canvas = Canvas::Shared()](QSize pixels) { return canvas->Draw(board, pixels); };
}

/// Height by width of board pictures.
double BoardShape(const BoardView& board)
{
    const QSizeF size = BoardExportManager::GetBestSshotSize(false, board);
    return size.height() / size.width();
}

/// With notes below it, a picture takes no more than this of a page.
constexpr double PICTURE_SHARE = 0.6;

/// How the exercise is run.
std::array<Documents::Field, 6> ExerciseOf(const BoardView& board)
{
    return {{{QuendaText::PLAYERS_LABEL(), board.m_NotesPlayers},
             {QuendaText::SPACE_LABEL(), board.m_NotesSpace},
             {QuendaText::INTENSITY_LABEL(), board.m_NotesIntensity},
             {QuendaText::ACT_TIME_LABEL(), board.m_NotesTime},
             {QuendaText::REST_LABEL(), board.m_NotesRest},
             {QuendaText::REPETITIONS_LABEL(), board.m_NotesRepetition}}};
}

/// In columns with a label over each text. Gives the height, 0 when nothing is said.
double AddExercise(Sheet* sheet, QPointF corner, double width, int columns, const BoardView& board)
{
    const auto fields = ExerciseOf(board);
    if (std::ranges::all_of(fields, [](const auto& field) { return field.text.isEmpty(); }))
        return 0;
    constexpr double COLUMN_GAP = 120;
    constexpr double LABEL_HEIGHT = 110;
    const double column = (width - (columns - 1) * COLUMN_GAP) / columns;
    double top = 0;
    double rowHeight = 0;
    for (int i = 0; i < int(std::size(fields)); ++i) {
        if (i > 0 && i % columns == 0)
            top += std::exchange(rowHeight, 0) + GAP / 2;
        const QPointF place = corner + QPointF(i % columns * (column + COLUMN_GAP), top);
        Sheet::Paragraphs text(column, Sheet::TEXT);
        text.Add(fields[i].text.isEmpty() ? QStringLiteral("–") : fields[i].text, {});
        if (sheet) {
            sheet->AddLine({place, QSizeF(column, LABEL_HEIGHT)}, fields[i].label,
                           {Sheet::LABEL, false, Sheet::PALE_INK});
            sheet->AddText(place + QPointF(0, LABEL_HEIGHT), text);
        }
        rowHeight = std::max(rowHeight, LABEL_HEIGHT + text.Height());
    }
    return top + rowHeight;
}

/// The columns of an exercise don't break over pages: where they are taller than one, it runs on with the notes.
Sheet::Paragraphs NotesOf(const BoardView& board, double width, bool withExercise)
{
    const auto fields = ExerciseOf(board);
    return Documents::Notes(
        width, Sheet::TEXT, board.m_BoardComments, {board.m_FC1, board.m_FC2, board.m_FC3, board.m_FC4},
        withExercise ? std::span<const Documents::Field>(fields) : std::span<const Documents::Field>());
}

/// A board with its name and notes. Those may go on for pages.
class Entry
{
public:
    enum Look
    {
        Beside, ///< the words stand beside the picture
        Wide    ///< the picture has the page's whole width, the words stand below: for screens
    };

    /// `room`: what an empty page has for it. Notes that need more run below the picture, as wide as the page.
    Entry(std::shared_ptr<BoardView> board, double width, double room, Look look)
        : m_Board(std::move(board)), m_Look(look), m_PictureSize(PictureSize(width * (look == Wide ? 1 : 0.46), room)),
          m_HeadWidth(look == Wide ? width : width - m_PictureSize.width() - GAP), m_Name(m_HeadWidth, Sheet::HEADING),
          m_Notes(NotesOf(*m_Board, m_HeadWidth, false))
    {
        m_Name.Add(m_Board->m_BoardName, {Sheet::HEADING, true});
        m_Head = m_Name.Height() + GAP / 2;
        if (const double exercise = AddExercise(nullptr, {}, m_HeadWidth, Columns(), *m_Board)) {
            const double above = m_Head + (look == Wide ? m_PictureSize.height() + GAP / 2 : 0);
            m_HasColumns = above + exercise <= room;
            m_Head += m_HasColumns ? exercise + GAP : 0;
            if (!m_HasColumns)
                m_Notes = NotesOf(*m_Board, m_HeadWidth, true);
        }
        if (look == Wide) {
            m_NotesPlace = {0, m_PictureSize.height() + GAP / 2 + m_Head};
        } else if (m_Head + m_Notes.Height() <= room) {
            m_NotesPlace = {m_PictureSize.width() + GAP, m_Head};
        } else {
            m_Notes = NotesOf(*m_Board, width, !m_HasColumns);
            m_NotesPlace = {0, std::max(m_PictureSize.height() + GAP / 2, m_Head)};
        }
    }

    double Height() const { return std::max(m_PictureSize.height(), m_NotesPlace.y() + m_Notes.Height()); }

    /// What has to stand together on one page.
    double Unbroken() const { return m_IsBegun ? 0 : std::max(m_PictureSize.height(), m_NotesPlace.y()); }

    /// As much as fits, from the top of the room. Gives the height that it took.
    double AddTo(Sheet& sheet, QPointF corner, double room)
    {
        const bool isNew = !std::exchange(m_IsBegun, true);
        double height = 0;
        if (isNew) {
            const bool isWide = m_Look == Wide;
            const double nameHeight = m_Name.Height() + GAP / 2;
            const QPointF name = corner + QPointF(isWide ? 0 : m_PictureSize.width() + GAP, 0);
            const QPointF picture = corner + QPointF(0, isWide ? nameHeight : 0);
            sheet.AddText(name, m_Name);
            sheet.AddPicture({picture, m_PictureSize}, PictureOf(m_Board));
            if (m_HasColumns)
                AddExercise(&sheet, name + QPointF(0, nameHeight + (isWide ? m_PictureSize.height() + GAP / 2 : 0)),
                            m_HeadWidth, Columns(), *m_Board);
            height = m_NotesPlace.y();
        }
        const double end = m_Notes.EndOfLines(m_Shown, room - height);
        sheet.AddText(corner + QPointF(m_NotesPlace.x(), height), m_Notes, m_Shown, end);
        height += end - std::exchange(m_Shown, end);
        return std::max(height, isNew ? m_PictureSize.height() : 0);
    }
    bool IsWhole() const { return m_IsBegun && m_Shown >= m_Notes.Height(); }

private:
    QSizeF PictureSize(double width, double room) const
    {
        const double shape = BoardShape(*m_Board);
        const double height = std::min(width * shape, PICTURE_SHARE * room);
        return {height / shape, height};
    }
    int Columns() const { return m_Look == Wide ? 6 : 3; } ///< of the exercise

    std::shared_ptr<BoardView> m_Board;
    Look m_Look;
    QSizeF m_PictureSize;
    double m_HeadWidth; ///< of name and exercise
    Sheet::Paragraphs m_Name;
    Sheet::Paragraphs m_Notes;
    bool m_HasColumns = true; ///< for the exercise
    double m_Head;            ///< height of name and exercise
    QPointF m_NotesPlace;     ///< on the page where the entry begins
    double m_Shown = 0;       ///< of the notes
    bool m_IsBegun = false;
};

} // namespace

std::vector<Sheet> Documents::RegularPages(const std::shared_ptr<BoardView>& board, const QString& pageNumber)
{
    const bool hasNotes = NotesOf(*board, 1000, true).Height() > 0;
    const QSizeF paper = hasNotes ? Sheet::UPRIGHT : Sheet::LYING;
    const double width = paper.width() - 2 * Sheet::MARGIN;
    const double bottom = paper.height() - Sheet::MARGIN;

    double exercise = AddExercise(nullptr, {}, width, 6, *board);
    const bool hasColumns = exercise <= bottom - Sheet::MARGIN;
    const Sheet::Paragraphs notes = NotesOf(*board, width, !hasColumns);
    exercise = hasColumns && exercise > 0 ? exercise + GAP * 1.5 : 0;

    Sheet::Paragraphs title(width, Sheet::TITLE);
    title.Add(board->m_BoardName, {Sheet::TITLE, true});
    const double fieldTop = Sheet::MARGIN + title.Height() + GAP;
    const double room = bottom - fieldTop;
    const double below = hasNotes ? GAP + exercise + notes.Height() : 0;
    const double fieldHeight = std::min(width * BoardShape(*board), std::max(room - below, room * PICTURE_SHARE));
    const bool isPhoto = BoardCameras::IsPhotoFromAbove(*board); // beside which there is nothing to see
    const double fieldWidth = isPhoto ? fieldHeight / BoardShape(*board) : width;
    const double fieldEnd = fieldTop + fieldHeight;
    const bool isTogether = !hasNotes || fieldEnd + GAP + exercise <= bottom; // else the words have pages of their own
    const double exerciseTop = isTogether ? fieldEnd + GAP : Sheet::MARGIN;
    const double notesTop = exerciseTop + exercise;
    double end = notes.EndOfLines(0, bottom - notesTop);

    std::vector<Sheet> pages;
    const double used = isTogether ? notesTop + end : fieldEnd;
    const double height = hasNotes ? std::min(used + Sheet::MARGIN, paper.height()) : paper.height();
    Sheet& first = pages.emplace_back(QSizeF(paper.width(), height));
    first.AddText(QPointF(Sheet::MARGIN, Sheet::MARGIN), title);
    first.AddPicture({Sheet::MARGIN, fieldTop, fieldWidth, fieldHeight}, PictureOf(board));
    Sheet& page = isTogether ? first : pages.emplace_back(paper);
    if (exercise > 0)
        AddExercise(&page, {Sheet::MARGIN, exerciseTop}, width, 6, *board);
    if (exercise > 0 && end > 0)
        page.AddHairline({Sheet::MARGIN, notesTop - GAP * 0.75}, {Sheet::MARGIN + width, notesTop - GAP * 0.75});
    page.AddText(QPointF(Sheet::MARGIN, notesTop), notes, 0, end);
    while (end < notes.Height()) {
        const double from = std::exchange(end, notes.EndOfLines(end, bottom - Sheet::MARGIN));
        pages.emplace_back(paper).AddText(QPointF(Sheet::MARGIN, Sheet::MARGIN), notes, from, end);
    }
    for (Sheet& sheet : pages)
        sheet.AddLine({Sheet::MARGIN, sheet.Size().height() - Sheet::MARGIN, width, Sheet::MARGIN * 0.7}, pageNumber,
                      {Sheet::LABEL, false, Sheet::PALE_INK, Qt::AlignRight});
    return pages;
}

std::vector<Sheet> Documents::BoardsPages(const QString& name, const std::vector<std::shared_ptr<BoardView>>& boards,
                                          TeamModel& team, bool isForScreens)
{
    const QSizeF paper(Sheet::UPRIGHT.width(), Sheet::UPRIGHT.width() * 4 / 3);
    const double width = paper.width() - 2 * Sheet::MARGIN;
    const double bottom = paper.height() - Sheet::MARGIN;
    std::vector<Sheet> pages{Sheet(paper)};
    double y = Sheet::MARGIN;
    y += pages.back().AddText({Sheet::MARGIN, y, width, 0}, name, {Sheet::TITLE, true}) + GAP / 2;
    const bool isSample = std::ranges::any_of(std::array{true, false}, [&team](bool first) {
        return TeamModel::GenerateDummyTeam(first)->m_TeamName.compare(team.m_TeamName, Qt::CaseInsensitive) == 0;
    });
    if (!isSample) {
        constexpr double LOGO = 260;
        const QImage logo = team.GetTeamLogoSprite().ToImage();
        const double indent = logo.isNull() ? 0 : LOGO + GAP / 2;
        if (!logo.isNull())
            pages.back().AddPicture({Sheet::MARGIN, y, LOGO, LOGO}, logo);
        Sheet::Paragraphs teamName(width - indent, Sheet::HEADING);
        teamName.Add(team.m_TeamName, {Sheet::HEADING});
        const double height = std::max(teamName.Height(), logo.isNull() ? 0 : LOGO);
        pages.back().AddText({Sheet::MARGIN + indent, y + (height - teamName.Height()) / 2}, teamName);
        y += height + GAP / 2;
    }
    bool isFirst = true; // on its page
    for (const auto& board : boards) {
        const double room = bottom - (isFirst ? y + GAP : Sheet::MARGIN);
        for (Entry entry(board, width, room, isForScreens ? Entry::Wide : Entry::Beside); !entry.IsWhole();
             isFirst = false) {
            if (!isFirst && (BeginsNextPage(entry.Height(), bottom - y - GAP, bottom - Sheet::MARGIN) ||
                             entry.Unbroken() > bottom - y - GAP)) {
                pages.emplace_back(paper);
                y = Sheet::MARGIN;
                isFirst = true;
            }
            if (!isFirst || pages.size() == 1) {
                pages.back().AddHairline({Sheet::MARGIN, y + GAP / 2}, {Sheet::MARGIN + width, y + GAP / 2});
                y += GAP;
            }
            y += entry.AddTo(pages.back(), {Sheet::MARGIN, y}, bottom - y) + GAP / 2;
        }
    }
    AddPageNumbers(pages);
    return pages;
}
