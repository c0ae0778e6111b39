#include "driver/ScriptRun.h"

#include <QTransform>

#include <gtest/gtest.h>

namespace {

const char* const OPEN = R"(
click "Export Button"
wait 0.3
)";

TEST(ExportsInTheProgram, ABoardGoesWhereTheCoachWantsIt)
{
    const ScriptRun run(R"(
call AddPlayer HOME 0.3 0.5
wait 0.3
state before.json
click "Menu Button"
wait 0.3
click "Export Button"
wait 0.3
call PickFile board.png
click "Export Image Button"
state image.json
click "Ok Button"
wait 0.3
click "Export Button"
wait 0.3
click "Vertical Image Toggle Vertical"
click "Presets Combobox"
wait 0.3
click "Presets Combobox 4:3"
wait 0.3
call PickFile upright.jpg
click "Export Image Button"
click "Ok Button"
wait 0.3
click "Export Button"
wait 0.3
call PickFile none/board.png
click "Export Image Button"
state failed.json
click "Ok Button"
wait 0.3
click "Export Button"
wait 0.3
click "Export Document Button"
wait 0.3
call PickFile sheet.pdf
click "Vertical Sheet Button"
click "Ok Button"
wait 0.3
click "Export Button"
wait 0.3
call PickFile copy.pej2
click "Export Project Button"
click "Ok Button"
wait 0.3
click "Export Button"
wait 0.3
click "Export Mail Button"
wait 0.3
state after.json
open copy.pej2
state copy.json
)");
    ASSERT_EQ(run.Errors(), "");
    EXPECT_EQ(run.Picture("board.png").height(), 1080);
    EXPECT_GT(run.Picture("board.png").width(), 1080);
    const QImage upright = run.Picture("upright.jpg");
    EXPECT_NEAR(double(upright.height()) / upright.width(), 4.0 / 3.0, 0.01);
    EXPECT_NE(run.State("failed.json")["message"], run.State("image.json")["message"]);
    EXPECT_TRUE(run.Bytes("sheet.pdf").startsWith("%PDF-"));

    const Json before = run.State("before.json");
    const Json after = run.State("after.json");
    EXPECT_EQ(after["title"], before["title"]) << "the project keeps its own file";
    EXPECT_EQ(after["edited"], before["edited"]);
    EXPECT_EQ(after["objects"], before["objects"]) << "an upright picture turns them, and back";
    const std::string opened = after["opened"];
    EXPECT_TRUE(opened.starts_with("file://") && opened.ends_with(".pej2")) << opened;
    EXPECT_EQ(run.State("copy.json")["objects"].size(), before["objects"].size());
}

TEST(ExportsInTheProgram, MakePicturesLyingAndUprightInEachShape)
{
    QString script = QStringLiteral("call AddPlayer HOME 0.3 0.4\n");
    for (const char* size : {"size 1024 768\n", "size 1600 900\n"}) {
        const ScriptRun run(size + script + OPEN + R"(
call PickFile lying.png
click "Export Image Button"
wait 0.3
state stored.json
click "Ok Button"
wait 0.3
)" + OPEN + R"(
click "Vertical Image Toggle Vertical"
call PickFile upright
click "Export Image Button"
wait 0.3
click "Ok Button"
)");
        ASSERT_EQ(run.Errors(), "") << size;
        const QImage lying = run.Picture("lying.png");
        const QImage upright = run.Picture("upright.jpg");
        EXPECT_EQ(lying.height(), 1080) << size;
        EXPECT_GT(lying.width(), lying.height()) << size;
        EXPECT_EQ(upright.height(), 1080) << size;
        EXPECT_LT(upright.width(), upright.height()) << size;
        EXPECT_EQ(run.State("stored.json")["dialogs"].size(), 1u) << "one message";
    }
}

TEST(ExportsInTheProgram, TheWindowsShapeIsUprightInUprightOnes)
{
    const char* const cameras[] = {"0", "1", "3", "0 perspective", "1 perspective", "3 perspective reverse"};
    for (const char* size : {"size 1024 768\n", "size 768 1366\n"}) {
        QString script = size + QStringLiteral("click \"Menu Button\"\nwait 0.3\n") + OPEN + R"(
click "Vertical Image Toggle Vertical"
click "Presets Combobox"
wait 0.3
click "Presets Combobox Full screen"
wait 0.3
key Escape
wait 0.3
)";
        for (const char* const camera : cameras)
            script += QStringLiteral("call ChangeCamera %1\n").arg(camera) + OPEN +
                      QStringLiteral("call PickFile %1.png\n").arg(QString(camera).remove(' ')) +
                      "click \"Export Image Button\"\nclick \"Ok Button\"\nwait 0.3\n";
        const ScriptRun run(script);
        ASSERT_EQ(run.Errors(), "") << size;
        for (const char* const camera : cameras) {
            const QImage picture = run.Picture(QString(camera).remove(' ') + ".png");
            EXPECT_LT(picture.width(), picture.height()) << size << camera;
            EXPECT_GT(picture.width(), picture.height() / 2) << size << camera;
        }
    }
}

/// By the keys, which are there while an animation rests, too.
QString ReadyToExportAllBoards(const QString& file)
{
    return QStringLiteral(R"(key Ctrl+E
wait 0.3
click "Export Document Button"
wait 0.3
click "Boards Document Button"
wait 0.3
click "Ok Button"
wait 0.3
click "All Static Boards"
call PickFile %1
)")
        .arg(file);
}

QString ExportOfAllBoards(const QString& file)
{
    return ReadyToExportAllBoards(file) + "click \"Ok Button\"\nwait 0.3\n";
}

TEST(ExportsInTheProgram, PagesOfAnEarlierExportGoOrStayAsTheCoachSays)
{
    const ScriptRun run(QString("call SelectBoard 0\n").repeated(4) + R"(
click "Menu Button"
wait 0.3
)" + OPEN + R"(click "Export Document Button"
wait 0.3
click "Pdf Img Toggle JPEG"
key Escape
wait 0.3
)" + ExportOfAllBoards("week.jpg") +
                        R"(
state first.json
click "Ok Button"
wait 0.3
call SelectBoard 2
)" + ExportOfAllBoards("week.jpg") +
                        R"(
state asked.json
click "No Button"
wait 0.3
state kept.json
click "Ok Button"
wait 0.3

)" + ExportOfAllBoards("week.jpg") +
                        R"(
click "Yes Button"
wait 0.3
click "Ok Button"
)");
    ASSERT_EQ(run.Errors(), "");
    EXPECT_EQ(run.State("asked.json")["dialogs"], Json({"ConfirmationDialog"}));
    EXPECT_NE(run.State("asked.json")["message"], run.State("first.json")["message"]);
    EXPECT_EQ(run.State("kept.json")["message"], run.State("first.json")["message"]);
    EXPECT_FALSE(run.Bytes("week.jpg").isEmpty());
    EXPECT_FALSE(run.Bytes("week (4).jpg").isEmpty());
    EXPECT_TRUE(run.Bytes("week (5).jpg").isEmpty()) << "the second export's went, too";
}

TEST(ExportsInTheProgram, ClosingTheWindowAsksBeforeItEndsOne)
{
    const ScriptRun run(R"(
call SelectBoard 0
call SelectBoard 0
save week.pej2
)" + ReadyToExportAllBoards("week.pdf") +
                        R"(
click "Additional Toggle"   # a page for each
down "Ok Button"
up "Ok Button"
close
state document.json         # when it is complete
wait 0.3
click "Ok Button"
click "No Button"
click "Tools Button"
click "Animation Tab Toggle"
wait 0.5
click "Yes Button"
wait 1
click "Add Frame Button"
click "Add Frame Button"
click "Add Frame Button"
click "Add Frame Button"
wait 0.3
save film.pej2
key Ctrl+E
wait 0.3
call PickFile film.mp4
tap "Export Video Button"
close
state asked.json            # when the film is complete
wait 0.3
click "Ok Button"
click "No Button"
state stayed.json
)");
    ASSERT_EQ(run.Errors(), "");
    EXPECT_EQ(run.State("document.json")["dialogs"], Json({"QuitDialog", "ConfirmationDialog"}));
    EXPECT_TRUE(run.Bytes("week.pdf").startsWith("%PDF-"));
    EXPECT_EQ(run.State("asked.json")["dialogs"], Json({"QuitDialog", "ConfirmationDialog"}));
    EXPECT_EQ(run.State("asked.json")["message"], "The video has been saved.");
    EXPECT_EQ(run.State("stayed.json")["dialogs"], Json::array());
    EXPECT_GT(run.Bytes("film.mp4").size(), 1000);
}

TEST(ExportsInTheProgram, ADocumentLeavesAPausedAnimationWhereItIs)
{
    const ScriptRun run(R"(
call SelectAnimationBoard 1
call AddPlayer HOME 0.3 0.5 9
call AddPlayer AWAY 0.3 0.2 4
call AddText PRESS 0.2 0.8
call ChangeMode INK
drag 334 319 690 319 0.2
wait 0.5
call ChangeMode MOVE_MODE
click "Menu Button"
wait 0.3
key Ctrl+Space
wait 0.4
key Ctrl+Space
wait 0.3
state before.json
shot before.png
)" + ExportOfAllBoards("week.pdf") +
                        R"(
click "Ok Button"
wait 0.5
state after.json
shot after.png
)");
    ASSERT_EQ(run.Errors(), "");
    const Json before = run.State("before.json"), after = run.State("after.json");
    EXPECT_EQ(before["board"]["playback"], "paused");
    EXPECT_EQ(after["board"], before["board"]);
    EXPECT_EQ(after["objects"], before["objects"]);
    EXPECT_EQ(run.Picture("after.png"), run.Picture("before.png"));
    EXPECT_TRUE(run.Bytes("week.pdf").startsWith("%PDF-"));
}

/// Mean difference of what is green in both, seen from afar.
double Unlikeness(const QImage& a, const QImage& b)
{
    constexpr int SIDE = 80;
    const auto seen = [](const QImage& picture) {
        return picture.scaled(SIDE, SIDE, Qt::IgnoreAspectRatio, Qt::SmoothTransformation);
    };
    const QImage first = seen(a), second = seen(b);
    double sum = 0;
    for (int y = 0; y < SIDE; ++y)
        for (int x = 0; x < SIDE; ++x)
            sum += std::abs(qGreen(first.pixel(x, y)) - qGreen(second.pixel(x, y)));
    return sum / (SIDE * SIDE);
}

/// How wide and high the text box around a place is: everything else there is green.
QSize BoxAround(const QImage& picture, QPoint place)
{
    const auto reach = [&](QPoint step) {
        int count = 0;
        const auto isGray = [&](QPoint at) {
            const QColor color = picture.pixelColor(at);
            return std::abs(color.green() - color.red()) < 20;
        };
        while (picture.rect().contains(place + step * count) && isGray(place + step * count))
            ++count;
        return count;
    };
    return {reach({1, 0}) + reach({-1, 0}), reach({0, 1}) + reach({0, -1})};
}

/// The rows in which lines of the field begin and end, as shares of the height.
std::pair<double, double> Filled(const QImage& picture)
{
    std::vector<int> rows;
    for (int y = 0; y < picture.height(); ++y)
        for (int x = 0; x < picture.width(); ++x)
            if (qRed(picture.pixel(x, y)) > 200) {
                rows.push_back(y);
                break;
            }
    return rows.empty() ? std::pair{1.0, 0.0}
                        : std::pair{double(rows.front()) / picture.height(), double(rows.back()) / picture.height()};
}

TEST(ExportsInTheProgram, FieldsAndTextsStandInUprightPictures)
{
    QString script = "click \"Menu Button\"\nwait 0.3\n";
    const char* const cameras[] = {
        "0", "1", "3", "0 perspective", "0 perspective reverse", "1 perspective", "3 perspective"};
    const auto isHalf = [](const QString& camera) { return camera == "1" || camera == "3"; }; // its goal is at a side
    for (const char* const camera : cameras)
        script += QStringLiteral("call ChangeCamera %1\nstate before.json\n").arg(camera) + OPEN + R"(
click "Vertical Image Toggle Vertical"
)" + QStringLiteral("call PickFile %1.png\n").arg(QString(camera).remove(' ')) +
                  R"(click "Export Image Button"
click "Ok Button"
wait 0.3
)";
    const ScriptRun run(script + R"(
call ChangeCamera 0
call AddText Press 0.46 0.55
wait 0.2
shot before.png
)" + OPEN + R"(
call PickFile text.png
click "Export Image Button"
click "Ok Button"
wait 0.3
shot after.png
)");
    ASSERT_EQ(run.Errors(), "");
    for (const char* const camera : cameras) {
        const QImage picture = run.Picture(QString(camera).remove(' ') + ".png");
        EXPECT_LT(picture.width(), picture.height()) << camera;
        EXPECT_LT(Unlikeness(picture, picture.mirrored(!isHalf(camera), isHalf(camera))), 5.0) << camera;
        if (isHalf(camera)) {
            EXPECT_GT(Unlikeness(picture, picture.mirrored(true, false)), 1.0)
                << camera << ": the other one is not seen";
        }
        const auto [top, bottom] = Filled(picture);
        EXPECT_LT(top, 0.25) << camera;
        EXPECT_GT(bottom, 0.75) << camera;
    }
    const QImage text = run.Picture("text.png");
    std::optional<QSize> box; // the only white place as large as that
    for (int y = 0; y < text.height() && !box; y += 4)
        for (int x = 0; x < text.width() && !box; x += 4)
            if (const QSize found = BoxAround(text, {x, y}); std::min(found.width(), found.height()) > 15)
                box = found;
    ASSERT_TRUE(box);
    EXPECT_GT(box->width(), 1.3 * box->height()) << "it is read from left to right";
    EXPECT_LT(Unlikeness(run.Picture("before.png"), run.Picture("after.png")), 0.01) << "the window is as before";
}

/// How much of a picture's width changes with a text.
double WidthOfText(const QImage& without, const QImage& with)
{
    int left = with.width(), right = left;
    for (int y = 0; y < with.height(); ++y)
        for (int x = 0; x < with.width(); ++x)
            if (with.pixel(x, y) != without.pixel(x, y)) {
                left = std::min(left, x);
                right = right == with.width() ? x : std::max(right, x);
            }
    return double(right - left) / with.width();
}

TEST(ExportsInTheProgram, TextsAreSeenAsAWholeInUprightPictures)
{
    const auto exports = [](const char* name) {
        return OPEN + QStringLiteral("click \"Vertical Image Toggle Vertical\"\ncall PickFile %1.png\n").arg(name) +
               "click \"Export Image Button\"\nclick \"Ok Button\"\nwait 0.3\n";
    };
    QString script = "click \"Menu Button\"\nwait 0.3\ncall AddPlayer HOME 0.5 0.3\n" + exports("empty");
    const std::pair<const char*, const char*> places[] = {
        {"middle", "0.2 0.45"}, {"left", "0.2 0.02"}, {"right", "0.2 0.97"}};
    for (const auto& [name, place] : places)
        script += "call SelectBoard 0\ncall AddPlayer HOME 0.5 0.3\n" +
                  QStringLiteral("call AddText \"Press as soon as he turns\" %1\nstate before.json\n").arg(place) +
                  exports(name) + "state after.json\n";
    const ScriptRun run(script + R"(
call SelectAnimationBoard 1
click "Tools Button"
click "Animation Tab Toggle"
wait 0.3
click "Add Frame Button"
wait 0.3
call ExportAnimation empty vertical
wait 0.3
click "Ok Button"
wait 0.3
click "Frame 1"
wait 0.5
call AddText "Press as soon as he turns" 0.2 0.02
call ExportAnimation film vertical
)");
    ASSERT_EQ(run.Errors(), "");
    const double whole = WidthOfText(run.Picture("empty.png"), run.Picture("middle.png"));
    EXPECT_GT(whole, 0.2);
    for (const auto& [name, place] : places)
        EXPECT_NEAR(WidthOfText(run.Picture("empty.png"), run.Picture(QString(name) + ".png")), whole, 0.01) << name;
    EXPECT_EQ(run.State("after.json")["objects"], run.State("before.json")["objects"]);
    for (const char* const picture : {"0.png", "1041.png"})
        EXPECT_NEAR(WidthOfText(run.Picture(QString("empty/") + picture), run.Picture(QString("film/") + picture)),
                    whole, 0.01)
            << picture;
}

TEST(ExportsInTheProgram, FieldsFillPicturesFromWindowsOfAnyShape)
{
    const char* const cameras[] = {"0", "1", "0 perspective", "3 perspective reverse"};
    QString script = "click \"Menu Button\"\nwait 0.3\n";
    for (const char* const shape : {"lying", "upright"}) {
        for (const char* const camera : cameras)
            script += QStringLiteral("call ChangeCamera %1\n").arg(camera) + OPEN +
                      QStringLiteral("call PickFile %1%2.png\n").arg(shape, QString(camera).remove(' ')) +
                      "click \"Export Image Button\"\nclick \"Ok Button\"\nwait 0.3\n";
        script += QString(OPEN) + "click \"Vertical Image Toggle Vertical\"\nkey Escape\nwait 0.3\n";
    }
    for (const char* size : {"size 1024 768\n", "size 768 1024\n", "size 600 1300\n"}) {
        const ScriptRun run(size + script);
        ASSERT_EQ(run.Errors(), "") << size;
        for (const char* const shape : {"lying", "upright"})
            for (const char* const camera : cameras) {
                const QImage picture = run.Picture(shape + QString(camera).remove(' ') + ".png");
                const auto [top, bottom] = Filled(picture);
                const auto [left, right] = Filled(picture.transformed(QTransform().rotate(90)));
                EXPECT_GT(std::max(bottom - top, right - left), 0.75) << size << shape << camera;
            }
    }
}

/// How much of the ground is seen beside a bright photo: left, right, above and below.
std::array<int, 4> Borders(const QImage& picture)
{
    const auto isPhoto = [&picture](int x, int y) { return qRed(picture.pixel(x, y)) > 128; };
    QRect photo;
    for (int y = 0; y < picture.height(); ++y) {
        int left = 0, right = picture.width() - 1;
        while (left < right && !isPhoto(left, y))
            ++left;
        while (right > left && !isPhoto(right, y))
            --right;
        if (left < right)
            photo |= QRect(QPoint(left, y), QPoint(right, y));
    }
    return {photo.left(), picture.width() - 1 - photo.right(), photo.top(), picture.height() - 1 - photo.bottom()};
}

TEST(ExportsInTheProgram, PhotosReachTheEdgesOrStandInTheMiddle)
{
    const QTemporaryDir folder;
    const QString photo = folder.filePath("hall.png");
    QImage image(1500, 1000, QImage::Format_RGB32);
    image.fill(Qt::yellow);
    ASSERT_TRUE(image.save(photo));
    const char* const cameras[] = {"0", "1", "0 perspective", "1 perspective reverse"};
    QString script = QStringLiteral(R"(click "Menu Button"
click "Field Button"
wait 0.3
call PickFile "%1"
click "Drawing PHOTO"
wait 0.3
click "Ok Button"
wait 0.3
click "Ok Button"
wait 0.3
)")
                         .arg(photo);
    for (const char* const shape : {"lying", "upright"}) {
        for (const char* const camera : cameras)
            script += QStringLiteral("call ChangeCamera %1\n").arg(camera) + OPEN +
                      QStringLiteral("call PickFile %1%2.png\n").arg(shape, QString(camera).remove(' ')) +
                      "click \"Export Image Button\"\nclick \"Ok Button\"\nwait 0.3\n";
        script += QString(OPEN) + "click \"Vertical Image Toggle Vertical\"\nkey Escape\nwait 0.3\n";
    }
    for (const char* size : {"size 1024 768\n", "size 1600 900\n"}) {
        const ScriptRun run(size + script);
        ASSERT_EQ(run.Errors(), "") << size;
        EXPECT_EQ(Borders(run.Picture("lying0.png")), (std::array<int, 4>{})) << size;
        for (const char* const shape : {"lying", "upright"})
            for (const char* const camera : cameras) {
                const auto [left, right, above, below] =
                    Borders(run.Picture(shape + QString(camera).remove(' ') + ".png"));
                EXPECT_NEAR(left, right, 2) << size << shape << camera;
                EXPECT_NEAR(above, below, 2) << size << shape << camera;
                EXPECT_LT(std::min(left, above), 3) << size << shape << camera << ": as large as there is room for";
            }
    }
}

TEST(ExportsInTheProgram, LeaveOutWhatShowsThatSomethingIsSelected)
{
    const auto exports = [](const char* name) {
        return OPEN +
               QStringLiteral("call PickFile %1.png\nclick \"Export Image Button\"\nclick \"Ok Button\"\n").arg(name) +
               OPEN +
               QStringLiteral("click \"Export Document Button\"\nwait 0.3\ncall PickFile %1.jpg\n"
                              "click \"Regular Document Button\"\nwait 0.3\nclick \"Ok Button\"\nwait 0.3\n")
                   .arg(name);
    };
    const ScriptRun run(R"(
call AddItem HURDLE 0.6 0.3
call AddText PRESS 0.3 0.7
call InkTool Line arrow
call ChangeMode INK
drag 300 300 500 250
call ChangeMode MOVE_MODE
wait 0.5
click "Menu Button"
wait 0.3
shot nothing_selected.png
)" + QString(OPEN) + R"(click "Export Document Button"
wait 0.3
click "Pdf Img Toggle JPEG"
key Escape
wait 0.3
)" + exports("plain") + R"(
down 400 275
wait 0.7
up 400 275
wait 0.3
down 358 460
wait 0.7
up 358 460
wait 0.3
state selected.json
shot some_selected.png
)" + exports("selected"));
    ASSERT_EQ(run.Errors(), "");
    EXPECT_GE(run.State("selected.json")["selected"].size(), 2u);
    EXPECT_NE(run.Bytes("some_selected.png"), run.Bytes("nothing_selected.png"));
    EXPECT_EQ(run.Picture("selected.png"), run.Picture("plain.png"));
    EXPECT_EQ(run.Picture("selected.jpg"), run.Picture("plain.jpg"));
}

TEST(ExportsInTheProgram, MakeEachDocumentInBothFormats)
{
    QString script;
    const std::pair<const char*, const char*> documents[] = {{"Regular Document Button", "regular"},
                                                             {"Vertical Sheet Button", "upright"},
                                                             {"Horizontal Sheet Button", "lying"},
                                                             {"Player Records Button", "squad"}};
    for (const char* ending : {"pdf", "jpg"}) {
        for (const auto& [button, name] : documents)
            script += OPEN + QStringLiteral(R"(click "Export Document Button"
wait 0.3
call PickFile %2.%3
click "%1"
wait 0.3
click "Ok Button"
wait 0.3
)")
                                 .arg(button, name, ending);
        if (*ending == 'p')
            script += OPEN + QStringLiteral("click \"Export Document Button\"\nwait 0.3\n"
                                            "click \"Pdf Img Toggle JPEG\"\nkey Escape\nwait 0.3\n");
    }
    const ScriptRun run(script);
    ASSERT_EQ(run.Errors(), "");
    for (const auto& [button, name] : documents) {
        EXPECT_TRUE(run.Bytes(QStringLiteral("%1.pdf").arg(name)).startsWith("%PDF-")) << name;
        EXPECT_FALSE(run.Picture(QStringLiteral("%1.jpg").arg(name)).isNull()) << name;
    }
    EXPECT_EQ(run.Picture("upright.jpg").size(), QSize(2048, 1536));
}

TEST(ExportsInTheProgram, MatchSheetsTellEachGoal)
{
    QString script = OPEN + QStringLiteral("click \"Export Document Button\"\nwait 0.3\n"
                                           "click \"Pdf Img Toggle JPEG\"\nkey Escape\nwait 0.3\n");
    for (int goals = 1; goals <= 4; ++goals) // of someone whose token isn't on the board
        script += QStringLiteral("call SetBadges HOME 3 2:%1,3:%1\n").arg(goals) + OPEN +
                  QStringLiteral(R"(click "Export Document Button"
wait 0.3
call PickFile %1.jpg
click "Vertical Sheet Button"
wait 0.3
click "Ok Button"
wait 0.3
)")
                      .arg(goals);
    const ScriptRun run(script);
    ASSERT_EQ(run.Errors(), "");
    for (int goals = 2; goals <= 4; ++goals)
        EXPECT_NE(run.Picture(QStringLiteral("%1.jpg").arg(goals)),
                  run.Picture(QStringLiteral("%1.jpg").arg(goals - 1)))
            << goals;
}

TEST(ExportsInTheProgram, LyingMatchSheetsHaveEachSquadBesideItsHalf)
{
    for (const char* const language : {"English", "العربية"}) {
        const ScriptRun run(QStringLiteral("call SetLanguage %1\n").arg(language) + OPEN +
                            "click \"Export Document Button\"\nwait 0.3\n"
                            "click \"Pdf Img Toggle JPEG\"\nkey Escape\nwait 0.3\n" +
                            OPEN + R"(click "Export Document Button"
wait 0.3
call PickFile sheet.jpg
click "Horizontal Sheet Button"
wait 0.3
click "Ok Button"
)");
        ASSERT_EQ(run.Errors(), "") << language;
        const QImage sheet = run.Picture("sheet.jpg");
        int blue = 0; // the home team's crest; the other one is red
        for (int y = 0; y < sheet.height(); ++y)
            for (int x = 0; x < sheet.width() / 4; ++x)
                if (const QRgb pixel = sheet.pixel(x, y); std::abs(qRed(pixel) - qBlue(pixel)) > 60)
                    blue += qBlue(pixel) > qRed(pixel) ? 1 : -1;
        EXPECT_GT(blue, 100) << language;
    }
}

TEST(ExportsInTheProgram, TheStadiumBecomesAPictureAPageAndAPanorama)
{
    const ScriptRun run(R"(
size 800 600
call AddPlayer HOME 0.52 0.5 9
call AddPlayer AWAY 0.60 0.45 4
click "View 3D Button"
frames 5
click "Camera Button"
frames 10
click "Camera Right"
frames 5
tap 400 204
frames 10
click "Eye Camera"
frames 10
click "Home Name Toggle"
state before.json
)" + QString(OPEN) + R"(
call PickFile seen.png
click "Export Image Button"
click "Ok Button"
frames 5
)" + OPEN + R"(
call PickFile page.pdf
click "Export Document Button"
click "Ok Button"
frames 5
)" + OPEN + R"(
call PickFile none/round.jpg
click "Export Image360 Button"
state failed.json
click "Ok Button"
frames 5
)" + OPEN + R"(
call PickFile round.jpg
click "Export Image360 Button"
state stored.json
click "Ok Button"
frames 5
drag 400 200 500 200 0.2
frames 5
state after.json
click "Eye Camera"
)");
    ASSERT_EQ(run.Errors(), "");
    EXPECT_EQ(run.Picture("seen.png").size(), QSize(800, 600)) << "the window's size";
    EXPECT_TRUE(run.Bytes("page.pdf").startsWith("%PDF-"));
    EXPECT_NE(run.State("failed.json")["message"], run.State("stored.json")["message"]);

    const QImage round = run.Picture("round.jpg");
    ASSERT_EQ(round.size(), QSize(2048, 1024));
    EXPECT_EQ(run.Bytes("round.jpg").first(4), "\xff\xd8\xff\xe1");
    EXPECT_TRUE(run.Bytes("round.jpg").first(500).contains("equirectangular"));
    const QColor sky = round.pixelColor(1024, 100);
    const QColor grass = round.pixelColor(1024, 900);
    EXPECT_GT(sky.blue(), sky.green());
    EXPECT_GT(grass.green(), grass.blue());

    const Json before = run.State("before.json")["view3D"], after = run.State("after.json")["view3D"];
    EXPECT_EQ(after["selected"], before["selected"]);
    EXPECT_NE(after["camera"]["yaw"], before["camera"]["yaw"]) << "it can be turned again";
}

} // namespace
