#include "board/TeamModelSort.h"
#include "engine/Screen.h"
#include "engine/Storage.h"
#include "export/documents/Documents.h"
#include "export/documents/PageWriter.h"
#include "mainscreen/MainButtons.h"
#include "project/ProjectFixture.h"
#include "shell/QualityDefines.h"

#include <QDir>
#include <QProcess>
#include <QRegularExpression>
#include <QTemporaryDir>

#include <csignal>
#include <sys/resource.h>

namespace {

using Lineup = PlayerModel::LineupEnum;

class DocumentTests : public ProjectFixture
{
protected:
    static std::vector<Sheet> PagesOf(const QString& notes)
    {
        Current().m_BoardComments = notes;
        return Documents::RegularPages(OpenProject::m_CurrentBoardView, QStringLiteral("1/2"));
    }
};

TEST_F(DocumentTests, GrowWithTheNotesAndThenGoOnOnTheNextPage)
{
    const std::vector<Sheet> plain = PagesOf(QStringLiteral("\n\n\n")); // says nothing
    ASSERT_EQ(plain.size(), 1u);
    EXPECT_EQ(plain[0].Size(), Sheet::LYING);

    const std::vector<Sheet> few = PagesOf(QStringLiteral("Press at once"));
    const std::vector<Sheet> more = PagesOf(QStringLiteral("Press at once\n").repeated(10));
    ASSERT_EQ(few.size(), 1u);
    ASSERT_EQ(more.size(), 1u);
    EXPECT_EQ(few[0].Size().width(), Sheet::UPRIGHT.width());
    EXPECT_LT(few[0].Size().height(), more[0].Size().height());

    const std::vector<Sheet> many = PagesOf(QStringLiteral("Press at once\n").repeated(200));
    EXPECT_GE(many.size(), 3u);
    for (const Sheet& page : many)
        EXPECT_LE(page.Size().height(), Sheet::UPRIGHT.height());
}

TEST_F(DocumentTests, NoLineIsCutBetweenPages)
{
    const Sheet::Paragraphs notes = Documents::Notes(3000, Sheet::TEXT, QStringLiteral("word ").repeated(500),
                                                     {QString(), QString(), QStringLiteral("Sprints"), QString()});
    EXPECT_EQ(notes.EndOfLines(0, 1), 0) << "none fits";
    const double line = notes.EndOfLines(0, 2 * Sheet::TEXT);
    EXPECT_GT(line, Sheet::TEXT);
    double end = 0;
    int pages = 0;
    for (double from = 0; from < notes.Height(); from = end, ++pages) {
        end = notes.EndOfLines(from, 10.5 * line);
        ASSERT_GT(end, from);
        EXPECT_LE(end - from, 10.5 * line);
    }
    EXPECT_DOUBLE_EQ(end, notes.Height());
    EXPECT_GE(pages, 3);
}

/// What can be read between the margins of the words "w0", "w1", …, each as often as it stands there.
std::map<QString, int> WordsOn(const std::vector<Sheet>& pages)
{
    const QTemporaryDir folder;
    PageWriter writer(folder.filePath("notes.pdf"), QString(), 842);
    for (const Sheet& page : pages)
        writer.Add(page);
    EXPECT_TRUE(writer.Finish());
    QProcess reader;
    reader.start("pdftotext", {"-bbox", folder.filePath("notes.pdf"), "-"});
    EXPECT_TRUE(reader.waitForFinished());
    std::map<QString, int> words;
    double height = 0, margin = 0;
    static const QRegularExpression page("<page width=\"([0-9.]+)\" height=\"([0-9.]+)\"");
    static const QRegularExpression word("yMin=\"([0-9.-]+)\" .*yMax=\"([0-9.-]+)\">(w[0-9]+)<");
    for (const QString& line : QString::fromUtf8(reader.readAllStandardOutput()).split('\n')) {
        if (const auto found = page.match(line); found.hasMatch()) {
            height = found.captured(2).toDouble();
            margin = Sheet::MARGIN * found.captured(1).toDouble() / Sheet::UPRIGHT.width() - 1;
        }
        if (const auto found = word.match(line); found.hasMatch())
            words[found.captured(3)] +=
                found.captured(1).toDouble() >= margin && found.captured(2).toDouble() <= height - margin;
    }
    return words;
}

TEST_F(DocumentTests, EveryLineIsPrinted)
{
    const struct
    {
        const char* what;
        int fieldWords, noteWords;
        QSize window{1024, 768};
        bool in3D = false;
    } cases[] = {{"short", 3, 30},
                 {"fields that fill the rest of the page", 48, 30},
                 {"fields that need a page of their own", 80, 300},
                 {"fields that are taller than a page", 700, 30},
                 {"an upright stadium", 3, 100, {768, 1366}, true},
                 {"an upright stadium, and long fields", 60, 100, {768, 1366}, true}};
    for (const auto& [what, fieldWords, noteWords, window, in3D] : cases) {
        SCOPED_TRACE(what);
        int written = 0;
        const auto words = [&written](int count) {
            QStringList list;
            while (count-- > 0)
                list += QStringLiteral("w%1").arg(written++);
            return list.join(' ');
        };
        Screen::SetSize(window.width(), window.height());
        BoardView& board = Current();
        board.m_NotesPlayers = words(fieldWords);
        board.m_NotesSpace = words(2);
        board.m_BoardComments = words(noteWords);
        if (in3D)
            MainButtons::Instance()->Open3D();
        const std::shared_ptr<BoardView>& shown = OpenProject::m_CurrentBoardView;
        TeamModel& team = *OpenProject::m_CurrentTeam1Model;
        for (const auto& pages :
             {Documents::RegularPages(shown, {}), Documents::BoardsPages("Week", {shown, shown}, team, false),
              Documents::BoardsPages("Week", {shown, shown}, team, true)}) {
            const std::map<QString, int> found = WordsOn(pages);
            EXPECT_EQ(found.size(), size_t(written));
            for (const auto& [word, times] : found)
                EXPECT_EQ(times, found.begin()->second) << word.toStdString();
        }
        if (in3D)
            MainButtons::Instance()->Close3D();
    }
}

TEST_F(DocumentTests, LongNotesBeginWhereThereIsRoom)
{
    TeamModel team;
    for (const int lines : {0, 60, 0}) {
        const auto player = std::make_shared<PlayerModel>();
        player->m_Notes = QStringLiteral("Presses well\n").repeated(lines);
        team.AddPlayerModel(player);
    }
    EXPECT_EQ(Documents::RecordPages(team).size(), 2u);
}

TEST_F(DocumentTests, ARosterHasThoseWhoPlayFirst)
{
    TeamView& team = Current().m_TeamView1;
    const auto player = [&](size_t index, Lineup lineup, bool isOnField, bool hasChanged) {
        PlayerView& view = *team.m_PlayerViewList[index];
        view.Player()->m_Lineup = lineup;
        view.m_InField = isOnField;
        view.badges.inField = hasChanged;
        return team.m_PlayerViewList[index];
    };
    for (const auto& view : team.m_PlayerViewList)
        view->Player()->m_Lineup = Lineup::NONE;
    const auto starter = player(0, Lineup::STARTER, false, false);
    const auto bench = player(1, Lineup::SUBS, false, false);
    const auto came = player(2, Lineup::SUBS, false, true);
    const auto plays = player(3, Lineup::SUBS, true, false);
    const auto guest = player(4, Lineup::NONE, true, false);
    const auto scorer = player(5, Lineup::NONE, false, false); // who has left again
    scorer->badges.goalCount = 1;
    player(6, Lineup::NONE, false, false)->badges.isHurt = true;
    std::vector<int> order(team.m_PlayerViewList.size());
    std::iota(order.begin(), order.end(), 0);
    TeamModelSort::SetOrder(*team.m_TeamModel, order);

    const auto roster = Documents::RosterOf(team);
    EXPECT_EQ(roster[0], std::vector{starter});
    EXPECT_EQ(roster[1], (std::vector{plays, came, bench}));
    EXPECT_EQ(roster[2], (std::vector{guest, scorer})) << "the others have nothing to do with the match";
}

TEST_F(DocumentTests, PagesAreStoredAllOrNone)
{
    const QTemporaryDir folder(QDir::temp().filePath("60%2 possession XXXXXX"));
    const auto write = [](const QString& path, int pages, bool replaces = false) {
        PageWriter writer(path, QStringLiteral("Week <12>"), 1080);
        if (replaces)
            writer.ReplaceEarlierPages();
        for (int i = 0; i < pages; ++i)
            writer.Add(Sheet(i ? Sheet::LYING : Sheet::UPRIGHT));
        return writer.Finish();
    };
    ASSERT_TRUE(write(folder.filePath("Drills.pdf"), 3));
    const QByteArray pdf = Storage::Read(folder.filePath("Drills.pdf")).value();
    EXPECT_TRUE(pdf.startsWith("%PDF-"));
    EXPECT_TRUE(pdf.contains("/Count 3"));
    EXPECT_TRUE(pdf.contains("Week &lt;12&gt;"));
    EXPECT_TRUE(pdf.contains("<rdf:li>Veldrin</rdf:li>"));

    // A place that the user has chosen is replaced; the further pages pass over what lies there.
    ASSERT_TRUE(Storage::Write(folder.filePath("Drills.jpg"), "old"));
    ASSERT_TRUE(Storage::Write(folder.filePath("Drills (1).jpg"), "not ours"));
    ASSERT_TRUE(write(folder.filePath("Drills.jpg"), 2));
    EXPECT_EQ(Storage::Read(folder.filePath("Drills (1).jpg")), QByteArray("not ours"));
    const QImage first(folder.filePath("Drills.jpg"));
    const QImage second(folder.filePath("Drills (2).jpg"));
    EXPECT_EQ(first.height(), 1080);
    EXPECT_EQ(second.width(), 1080);

    // Whoever numbers his sheets himself keeps them.
    for (const char* const sheet : {"Training.jpg", "Training (1).jpg", "Training (2).jpg"})
        ASSERT_TRUE(write(folder.filePath(sheet), 1));
    EXPECT_EQ(PageWriter::EarlierPages(folder.filePath("Training.jpg"), 2), QStringList());
    for (const char* const sheet : {"Training.jpg", "Training (1).jpg", "Training (2).jpg"})
        QFile::remove(folder.filePath(sheet));

    // Pages of an earlier export can go, with those of one that was longer. Photos may be numbered in the same way.
    ASSERT_TRUE(write(folder.filePath("Drills.jpg"), 3));
    ASSERT_TRUE(Storage::Write(folder.filePath("Drills (5).jpg"), "not ours"));
    EXPECT_EQ(PageWriter::EarlierPages(folder.filePath("Drills.jpg"), 2).size(), 3);
    ASSERT_TRUE(write(folder.filePath("Drills.jpg"), 3, true));
    EXPECT_EQ(QDir(folder.path()).entryList({"*.jpg"}),
              QStringList({"Drills (1).jpg", "Drills (2).jpg", "Drills (3).jpg", "Drills (5).jpg", "Drills.jpg"}));
    for (const char* const photo : {"Drills (1).jpg", "Drills (5).jpg"})
        EXPECT_EQ(Storage::Read(folder.filePath(photo)), QByteArray("not ours"));
    EXPECT_EQ(QImage(folder.filePath("Drills (2).jpg")).width(), 1080);
    EXPECT_EQ(QImage(folder.filePath("Drills (3).jpg")).width(), 1080);

    EXPECT_FALSE(write(folder.filePath("none/Drills.pdf"), 1));
    EXPECT_FALSE(write(folder.filePath("none/Drills.jpg"), 1));
}

TEST_F(DocumentTests, PdfsAreAsSmallAsTheUserWants)
{
    const QTemporaryDir folder;
    std::vector<QSize> asked;
    const auto size = [&](int quality, int resolution) {
        QualityDefines::ExportQualitySettingsStruct settings = QualityDefines::GetDefaultExportQuality();
        settings.jpegQuality = quality;
        QualityDefines::SaveExportQualitySettings(settings);
        PageWriter writer(folder.filePath("Week.pdf"), QString(), resolution);
        Sheet page(Sheet::UPRIGHT);
        page.AddText({500, 200, 3000, 300}, "Rondo");
        page.AddPicture({500, 500, 2400, 2400}, [&asked](QSize pixels) {
            asked.push_back(pixels);
            QImage grass(pixels, QImage::Format_RGB32);
            for (int y = 0; y < pixels.height(); ++y)
                for (int x = 0; x < pixels.width(); ++x)
                    grass.setPixel(x, y, qRgb(40, 120 + (x * 31 + y * 17) % 23 + 40 * ((x / 50 + y / 50) % 2), 40));
            return grass;
        });
        writer.Add(page);
        EXPECT_TRUE(writer.Finish());
        const QByteArray pdf = Storage::Read(folder.filePath("Week.pdf")).value();
        EXPECT_TRUE(pdf.contains("/FontFile2")) << "text stays text";
        return pdf.size();
    };
    const qint64 poor = size(20, 1080);
    const qint64 best = size(100, 1080);
    const qint64 coarse = size(100, 540);
    EXPECT_LT(poor * 2, best);
    EXPECT_LT(coarse * 2, best);
    EXPECT_EQ(asked, (std::vector{QSize(1000, 1000), QSize(1000, 1000), QSize(500, 500)})) << "300 dots an inch";
}

TEST_F(DocumentTests, EachPageOfAPdfIsFilledWhateverItsSize)
{
    const QTemporaryDir folder;
    const QString path = folder.filePath("Drills.pdf");
    PageWriter writer(path, QString(), 600);
    const QSizeF sizes[] = {Sheet::UPRIGHT, Sheet::LYING, {Sheet::UPRIGHT.width(), Sheet::UPRIGHT.width()}};
    for (const QSizeF size : sizes) {
        Sheet page(size);
        page.AddPicture(QRectF({}, size), [](QSize pixels) {
            QImage picture(pixels, QImage::Format_RGB32);
            picture.fill(Qt::green);
            return picture;
        });
        writer.Add(page);
    }
    ASSERT_TRUE(writer.Finish());
    ASSERT_EQ(QProcess::execute("pdftoppm", {"-r", "72", "-png", path, folder.filePath("page")}), 0);
    for (int i = 0; i < 3; ++i) {
        const QImage page(folder.filePath(QStringLiteral("page-%1.png").arg(i + 1)));
        EXPECT_NEAR(double(page.width()) / page.height(), sizes[i].width() / sizes[i].height(), 0.01) << i;
        for (const QPoint corner : {QPoint(2, 2), QPoint(page.width() - 3, page.height() - 3)})
            EXPECT_GT(page.pixelColor(corner).green() - page.pixelColor(corner).red(), 250) << i;
    }
}

TEST_F(DocumentTests, ADiskThatIsFullWithTheSecondPageLeavesTheOldFile)
{
    const QTemporaryDir folder;
    const QString path = folder.filePath("Drills.jpg");
    ASSERT_TRUE(Storage::Write(path, "old"));
    PageWriter writer(path, QString(), 1080);
    writer.Add(Sheet(Sheet::UPRIGHT));
    Sheet full(Sheet::UPRIGHT);
    full.AddText({0, 0, Sheet::UPRIGHT.width(), 0}, QStringLiteral("word ").repeated(3000));
    writer.Add(full);

    rlimit limit{};
    getrlimit(RLIMIT_FSIZE, &limit);
    const rlimit little{60'000, limit.rlim_max}; // enough for an empty page
    const auto before = signal(SIGXFSZ, SIG_IGN);
    setrlimit(RLIMIT_FSIZE, &little);
    const bool isStored = writer.Finish();
    setrlimit(RLIMIT_FSIZE, &limit);
    signal(SIGXFSZ, before);
    EXPECT_FALSE(isStored);
    EXPECT_EQ(Storage::Read(path), QByteArray("old"));
    EXPECT_EQ(QDir(folder.path()).entryList(QDir::Files), QStringList{"Drills.jpg"});
}

TEST_F(DocumentTests, APageThatMemoryHasNoRoomForIsAnErrorThatExportsTellOf)
{
    PageWriter writer(QStringLiteral("huge.jpg"), QString(), 1'000'000'000);
    EXPECT_THROW(writer.Add(PagesOf(QString()).front()), std::bad_alloc);
}

TEST_F(DocumentTests, EmojiAreSeenInPdfsToo)
{
    const QString fire = QString::fromUtf8("🔥");
    const struct
    {
        QString text;
        double letters;
    } cases[] = {{"Press at once " + fire + "\nand rest", 150},
                 {"Rest " + QString("and run ").repeated(260) + fire + "\nand rest", 30}}; // wider than pictures are
    for (const auto& [text, letters] : cases) {
        const QTemporaryDir folder;
        const QString path = folder.filePath("notes.pdf");
        Sheet sheet({2000, 1000});
        sheet.AddText({100, 100, 1800, 0}, text, {letters});
        PageWriter writer(path, QString(), 200);
        writer.Add(sheet);
        ASSERT_TRUE(writer.Finish());
        ASSERT_EQ(QProcess::execute("pdftoppm", {"-r", "288", "-png", path, folder.filePath("page")}), 0);
        const QImage page(folder.filePath("page-1.png"));
        int red = 0;
        for (int y = 0; y < page.height(); ++y)
            for (int x = 0; x < page.width(); ++x)
                red += qRed(page.pixel(x, y)) > qBlue(page.pixel(x, y)) + 80;
        EXPECT_GT(red, 30) << letters;
        ASSERT_EQ(QProcess::execute("pdftotext", {path, folder.filePath("notes.txt")}), 0);
        EXPECT_TRUE(Storage::Read(folder.filePath("notes.txt"))->contains("and rest")) << "the rest stays text";
    }
}

} // namespace
