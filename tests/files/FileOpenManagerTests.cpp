#include "animation2d/AnimatedBoardManager.h"
#include "board/AnimatedBoardView.h"
#include "board/RegularBoardView.h"
#include "board/files/FileOpenManager.h"
#include "board/files/FileSaveManager.h"
#include "engine/Picture.h"
#include "engine/Storage.h"
#include "project/BoardThumbnails.h"
#include "project/ProjectFixture.h"
#include "shell/FileManagerSettings.h"
#include "shell/Sports.h"

#include <QDirIterator>
#include <QRegularExpression>
#include <QScopedValueRollback>
#include <QTemporaryDir>

namespace {

class FileOpenManagerTests : public ProjectFixture
{
protected:
    QTemporaryDir m_Folder;
    const QString m_File = m_Folder.filePath("a.pej2");

    /// The open project's file as text.
    QString Saved()
    {
        EXPECT_TRUE(FileSaveManager::SaveBoards(m_File));
        QByteArray plain;
        EXPECT_TRUE(FileManagerSettings::LoadXmlFile(m_File, plain));
        return QString::fromUtf8(plain);
    }
    FileOpenManager::Result Open(const QString& text)
    {
        Storage::Write(m_File, text.toUtf8());
        return FileOpenManager::OpenBoardFile(m_File);
    }
    /// As a later version would have written it.
    static QString Newer(QString text)
    {
        return text.replace(QRegularExpression("modernVersion=\"[^\"]*\""), "modernVersion=\"99.0.0\"");
    }
    static QString With(QString text, const char* old, const char* replacement)
    {
        const qsizetype place = text.indexOf(old);
        EXPECT_GE(place, 0) << old;
        return text.replace(place, qsizetype(strlen(old)), replacement);
    }
    /// Puts what was read in the place of the open project's boards.
    static void Take(const ReadProject& project)
    {
        OpenProject::m_BoardViewList.resize(1);
        std::ranges::copy(project.boards, std::back_inserter(OpenProject::m_BoardViewList));
        OpenProject::m_AnimationBoardViewList.resize(1);
        std::ranges::copy(project.animatedBoards, std::back_inserter(OpenProject::m_AnimationBoardViewList));
    }
};

TEST_F(FileOpenManagerTests, ABrokenFileGivesWhatCameBeforeTheBreak)
{
    AddItem(ObjectModel::OBJECT_TYPE::CONE);
    BoardManager::DuplicateBoardAndSelect(Board(1));
    const QString whole = Saved();
    const qsizetype secondBoard = whole.lastIndexOf("<BoardView");
    ASSERT_GT(secondBoard, whole.indexOf("<BoardView"));
    const auto opened = Open(whole.left(secondBoard + 200));
    ASSERT_TRUE(opened.project);
    EXPECT_TRUE(opened.project->recovered);
    ASSERT_EQ(opened.project->boards.size(), 1u);
    EXPECT_EQ(opened.project->boards[0]->m_TrainningItems.m_ObjectList.size(), 1u);

    EXPECT_FALSE(Open(whole.left(whole.indexOf("</Models>"))).project) << "without both teams there is no project";
    EXPECT_FALSE(Open("").project);
    EXPECT_FALSE(Open("<Settings a=\"1\"/>").project);
}

TEST_F(FileOpenManagerTests, ABrokenEncryptedFileGivesAsMuch)
{
    const QScopedValueRollback encrypt(FileManagerSettings::m_Encrypt, true);
    BoardManager::DuplicateBoardAndSelect(Board(1));
    const QString whole = Saved();
    const QByteArray file = Storage::Read(m_File).value();
    ASSERT_FALSE(file.contains("<Board"));
    const qsizetype inSecondBoard = whole.left(whole.lastIndexOf("<BoardView")).toUtf8().size() + 200;
    for (const qsizetype size : {inSecondBoard / 16 * 16, inSecondBoard / 16 * 16 + 7}) {
        Storage::Write(m_File, file.left(size));
        const auto opened = FileOpenManager::OpenBoardFile(m_File);
        ASSERT_TRUE(opened.project) << size;
        EXPECT_TRUE(opened.project->recovered);
        EXPECT_EQ(opened.project->boards.size(), 1u);
    }
    Storage::Write(m_File, file.left(file.size() - 16)); // all but the last few letters
    const auto opened = FileOpenManager::OpenBoardFile(m_File);
    ASSERT_TRUE(opened.project);
    EXPECT_TRUE(opened.project->recovered);
    EXPECT_EQ(opened.project->boards.size(), 2u);
}

TEST_F(FileOpenManagerTests, OthersWriteTheSameInOtherWays)
{
    const QString whole = Saved();
    const struct
    {
        const char* how;
        QString text;
        bool hasNewerVersion, hasUnknownContent;
    } cases[] = {
        {"indented", QString(whole).replace("><", ">\n  <"), false, false},
        {"something unknown", QString(whole).replace("<BoardList>", "<Future a=\"1\"><b/></Future><Other/><BoardList>"),
         false, true},
        {"newer", Newer(whole), true, false},
    };
    for (const auto& [how, text, hasNewerVersion, hasUnknownContent] : cases) {
        SCOPED_TRACE(how);
        ASSERT_NE(text, whole);
        const auto opened = Open(text);
        ASSERT_TRUE(opened.project);
        EXPECT_EQ(opened.project->boards.size(), 1u);
        EXPECT_FALSE(opened.project->recovered);
        EXPECT_EQ(opened.hasNewerVersion, hasNewerVersion);
        EXPECT_EQ(opened.project->hasUnknownContent, hasUnknownContent);
    }
}

TEST_F(FileOpenManagerTests, TeamsStayTheSameLetterByLetter)
{
    for (const char* name : {"OskarValden_Philosophy", "Tutorial_Features", "Training_SessionsCollection"}) {
        const QString sample = QStringLiteral(":/assets/SampleProjects/en/%1.pej2").arg(QLatin1String(name));
        const auto opened = FileOpenManager::OpenBoardFile(sample);
        ASSERT_TRUE(opened.project) << name;
        const ReadProject& project = *opened.project;
        OpenProject::m_BoardViewList[0] = std::make_shared<RegularBoardView>(project.team1, project.team2);
        Take(project);
        const auto teams = [](const QString& text) {
            return text.sliced(text.indexOf("<Models>"), text.indexOf("</Models>") - text.indexOf("<Models>"));
        };
        EXPECT_EQ(teams(Saved()), teams(QString::fromUtf8(Storage::Read(sample).value()))) << name;
    }
}

TEST_F(FileOpenManagerTests, APhotoIsTheSameHoweverItIsWritten)
{
    const auto photo = [](char first) { return first + QByteArray(3001, 'x'); };
    for (const char first : {'a', 'b'}) {
        BoardManager::DuplicateBoardAndSelect(Board(1));
        Current().m_FieldModel.fieldPhotoTextureBytes = photo(first);
        Current().m_FieldModel.ChangeFieldTexture(FieldModel::FieldTexture::PHOTO);
    }
    const QString whole = Saved();
    const QString base64 = QString::fromLatin1(photo('b').toBase64());
    ASSERT_TRUE(whole.contains("ImageField=\"" + base64 + '"'));
    const QString inLines = base64.left(76) + "&#10;" + base64.mid(76, 76) + '\n' + base64.mid(152);
    for (const QString& written : {base64, inLines, QString(base64).remove('=')}) {
        const auto opened = Open(QString(whole).replace(base64, written));
        ASSERT_TRUE(opened.project && opened.project->boards.size() == 3);
        EXPECT_FALSE(opened.project->hasUnknownContent);
        EXPECT_EQ(opened.project->boards[1]->m_FieldModel.GetPhotoTextureBytes(), photo('a'));
        EXPECT_EQ(opened.project->boards[2]->m_FieldModel.GetPhotoTextureBytes(), photo('b'));
    }
    const auto broken = Open(whole.left(whole.indexOf(base64) + 2000));
    ASSERT_TRUE(broken.project);
    EXPECT_TRUE(broken.project->recovered);
    EXPECT_EQ(broken.project->boards.size(), 2u);
}

TEST_F(FileOpenManagerTests, WhatThisVersionWritesIsKnownAndAllElseIsNoticed)
{
    BoardView& board = Current();
    using enum ObjectModel::OBJECT_TYPE;
    for (const auto type : {CONE, REACTION_BALL, BALL})
        AddItem(type)->SetCustomColor(Color::White());
    ItemView::CustomProperties own;
    own.itemName = "net";
    board.m_TrainningItems.AddNewItem(std::make_shared<ObjectModel>(CUSTOM_ITEM), board, own)->m_InField = true;
    TextView::TextProperties words;
    words.text = "press";
    const auto text = board.m_TextObjects.AddNewText(std::make_shared<ObjectModel>(TEXT), board, words, true);
    text->SetNormPosition({0.5f, 0.5f}, true);
    Player(board, 0)->SetNormPosition({0.2f, 0.5f}, true);
    Player(board, 0)->badges.isCaptain = true;
    Player(board, 0)->SetBibColor(Color::White());
    Player(board, 1)->SetBibColor({});
    board.m_Ink->CreateStroke({{0.3f, 0.5f}, {0.4f, 0.5f}});
    board.m_NotesInk = board.m_Ink;
    board.m_Board3DCameraInfo.emplace();
    board.m_Connectors.AddNewConnector()->AddPlayer(Guid::New());
    const auto photo = std::make_shared<Picture>(2, 2);
    BoardManager::DuplicateBoardAndSelect(OpenProject::m_CurrentBoardView);
    Current().m_FieldModel.SetFieldPhotoTexture(photo, true);
    Current().m_FieldModel.ChangeFieldTexture(FieldModel::FieldTexture::PHOTO);
    AnimatedBoardManager::CreateAnimatedBoardFromStaticBoard(OpenProject::m_CurrentBoardView);
    const auto animation = OpenProject::GetCurrentBoardAsAnimated();
    ASSERT_TRUE(animation);
    animation->AddNewFrame();
    Player(*animation, 0)->SetNormPosition({0.8f, 0.5f}, true);
    Player(*animation, 0)->DropPlayerOutOfField(true);
    const QString whole = Newer(Saved());
    ASSERT_TRUE(whole.contains("ImageField=") && whole.contains("<AnimFrame n=\"1\""));
    const auto opened = Open(whole);
    ASSERT_TRUE(opened.project);
    EXPECT_FALSE(opened.project->hasUnknownContent || opened.project->hasForeignInk);

    const struct
    {
        const char *known, *unknown;
    } cases[] = {
        {"<Board ", "<Board mood=\"1\" "},
        {"<Team ", "<Team anthem=\"1\" "},
        {"<Player ", "<Player boots=\"red\" "},
        {"</Players>", "<Boots/></Players>"},
        {"<TeamLogo>", "<TeamLogo shape=\"1\">"},
        {"<BoardView ", "<BoardView sky=\"blue\" "},
        {"<TeamView>", "<TeamView huddle=\"1\">"},
        {"<AnimObjectView ", "<AnimObjectView spin=\"1\" "},
        {"fieldTexture=\"0\"", "fieldTexture=\"77\""},
        {"camera=\"0\"", "camera=\"50\""},
        {"Badges=\"6:1\"", "Badges=\"6:1,40:1\""},
        {"type=\"45\"", "type=\"60\""},
    };
    for (const auto& [known, unknown] : cases) {
        const auto other = Open(With(whole, known, unknown));
        ASSERT_TRUE(other.project) << unknown;
        EXPECT_TRUE(other.project->hasUnknownContent) << unknown;
    }
}

TEST_F(FileOpenManagerTests, WhoHasTheBallStaysInTheFileWhileTheSettingIsOff)
{
    Player(Current(), 0)->SetNormPosition({0.2f, 0.5f}, true);
    const QUuid ball = AddItem(ObjectModel::OBJECT_TYPE::BALL)->m_ObjectModel->m_UniqueId;
    AnimatedBoardManager::CreateAnimatedBoardFromStaticBoard(OpenProject::m_CurrentBoardView);
    const auto animation = OpenProject::GetCurrentBoardAsAnimated();
    animation->AddNewFrame();
    for (const auto& frame : Player(*animation, 0)->m_FrameList)
        frame->m_PossessedBallId = ball;
    const QString held = "possessedBall=\"" + Guid::ToText(ball);
    BoardManager::SelectBoard(1);
    BoardThumbnails::GenerateThumbnail(animation);
    BoardManager::SelectAnimationBoard(animation, 1);
    EXPECT_EQ(Saved().count(held), 2);
    UserSettings::defineBallPossession = true;
    animation->SelectFrame(0);
    EXPECT_EQ(Saved().count(held), 2);
    UserSettings::defineBallPossession = false;
    OpenProject::SetEdited(false);
    GameObjectManager::UpdateBallPossessionToUserSetting(); // switched off by hand
    EXPECT_EQ(Saved().count(held), 2);
    EXPECT_FALSE(OpenProject::m_CurrentFileEdited);
}

TEST_F(FileOpenManagerTests, AnAnimationGoesOnAsItWasSaved)
{
    const Vector2 start{0.2001234f, 0.5f}, end{0.4507f, 0.30049f}; // which files round
    Player(Current(), 0)->SetNormPosition(start, true);
    const auto substitute = Player(Current(), 1);
    substitute->badges.yellowCardCount = 1;
    substitute->SetBibColor(Color{1, 0, 0, 1});
    AddItem(ObjectModel::OBJECT_TYPE::CONE);
    AnimatedBoardManager::CreateAnimatedBoardFromStaticBoard(OpenProject::m_CurrentBoardView);
    const auto saved = OpenProject::GetCurrentBoardAsAnimated();
    const auto draw = [](AnimatedBoardView& board, AnimatedObjectView& object, std::vector<Point> points) {
        board.StrokesAdded({board.m_Ink->CreateStroke(std::move(points))},
                           std::static_pointer_cast<AnimatedObjectView>(object.shared_from_this()));
    };
    draw(*saved, *Player(*saved, 0), {{start.x, start.y}, {end.x, end.y}});
    saved->AddNewFrame();

    const auto opened = Open(Saved());
    ASSERT_TRUE(opened.project);
    EXPECT_FALSE(opened.project->hasUnknownContent);
    Take(*opened.project);
    const auto board = std::static_pointer_cast<AnimatedBoardView>(OpenProject::m_AnimationBoardViewList.back());
    const auto carded = Player(*board, 1);
    EXPECT_EQ(carded->badges, substitute->badges);
    EXPECT_EQ(carded->WornBib(), substitute->WornBib());
    EXPECT_FALSE(carded->m_AddedToAnimation);
    EXPECT_TRUE(carded->m_FrameList.empty());
    EXPECT_TRUE(board->m_TrainningItems.m_ObjectList.at(0)->m_AddedToAnimation);

    BoardManager::SelectAnimationBoard(board, 0);
    const auto runner = Player(*board, 0);
    EXPECT_TRUE(runner->m_FrameList[0]->m_UserInkPath) << "it can be erased";
    board->AddNewFrame(1);
    runner->SetNormPosition({0.6f, 0.6f}, true);
    for (const int frame : {1, 2})
        EXPECT_FALSE(runner->m_FrameList[size_t(frame)]->Moves()) << "he doesn't run back by himself";
}

TEST_F(FileOpenManagerTests, WhoeverWasTurnedToZeroDegreesStaysSo)
{
    const auto turn = [](const BoardView& board) {
        Player(board, 0)->SetNormPosition({0.2f, 0.5f}, true);
        Player(board, 0)->TurnTo(0);
    };
    turn(Current());
    BoardManager::SelectAnimationBoard(0);
    turn(Current());
    const auto opened = Open(Saved());
    ASSERT_TRUE(opened.project);
    const auto angleOf = [](float angle) { return std::fmod(angle, 360.0f); };
    EXPECT_EQ(angleOf(Player(*opened.project->boards.back(), 0)->m_Angle), 0);
    EXPECT_EQ(angleOf(Player(*opened.project->animatedBoards.back(), 0)->m_FrameList.at(0)->m_Angle), 0);
}

TEST_F(FileOpenManagerTests, AnAnimationBeginsAsItsStaticBoard)
{
    const auto player = Player(Current(), 0);
    player->SetNormPosition({0.2f, 0.5f}, true);
    player->m_ShowPlayerBodyOrientation = true;
    player->TurnTo(200);
    Player(Current(), 1)->SetNormPosition({0.4f, 0.5f}, true);
    AddItem(ObjectModel::OBJECT_TYPE::CONE)->m_IsLocked = true;
    AnimatedBoardManager::CreateAnimatedBoardFromStaticBoard(OpenProject::m_CurrentBoardView);
    const auto opened = Open(Saved());
    ASSERT_TRUE(opened.project);
    const BoardView& animation = *opened.project->animatedBoards.back();
    EXPECT_TRUE(animation.m_TrainningItems.m_ObjectList.at(0)->m_IsLocked);
    const auto turned = Player(animation, 0);
    EXPECT_TRUE(turned->m_ShowPlayerBodyOrientation);
    EXPECT_FLOAT_EQ(turned->GetBodyRotationForFrame(0), player->GetBodyRotationForStaticBoard());
    EXPECT_EQ(Player(animation, 1)->m_FrameList.at(0)->m_BodyOrientation, BodyOrientation::Front);
}

TEST_F(FileOpenManagerTests, PathsAreMeasuredOnTheirOwnFieldWhicheverIsOnShow)
{
    Player(Current(), 0)->SetNormPosition({0.2f, 0.5f}, true);
    BoardManager::DuplicateBoardAndSelect(OpenProject::m_CurrentBoardView);
    Current().m_FieldModel.fieldPhotoTextureBytes = Picture(2, 2).ToPng();
    Current().m_FieldModel.ChangeFieldTexture(FieldModel::FieldTexture::PHOTO);
    AnimatedBoardManager::CreateAnimatedBoardFromStaticBoard(OpenProject::m_CurrentBoardView);
    const auto animation = OpenProject::GetCurrentBoardAsAnimated();
    animation->NextFrame(true);
    Player(*animation, 0)->DropPlayerInField(true, 3, 2, true);
    const auto lengthOf = [](const BoardView& board) {
        return Player(board, 0)->m_FrameList.at(0)->m_AssociatedStrokeLength;
    };
    ASSERT_GT(lengthOf(*animation), 1);
    const QString whole = Saved();
    BoardManager::SelectBoard(1);
    const auto opened = Open(whole);
    ASSERT_TRUE(opened.project);
    EXPECT_NEAR(lengthOf(*opened.project->animatedBoards.back()), lengthOf(*animation), 1e-3f);
}

TEST_F(FileOpenManagerTests, AFieldOfANewerVersionIsKept)
{
    const auto opened = Open(With(Saved(), "fieldTexture=\"0\"", "fieldTexture=\"77\""));
    ASSERT_TRUE(opened.project);
    FieldModel& field = opened.project->boards.at(0)->m_FieldModel;
    EXPECT_EQ(field.currentTexture, FieldModel::FieldTexture::FULL_PITCH);
    Take(*opened.project);
    EXPECT_TRUE(Saved().contains("fieldTexture=\"77\""));
    field.ChangeFieldTexture(FieldModel::FieldTexture::FULL_PITCH); // chosen now
    EXPECT_FALSE(Saved().contains("fieldTexture=\"77\""));
}

TEST_F(FileOpenManagerTests, InkOfOtherProgramsIsNoticed)
{
    Current().m_Ink->CreateStroke({{0.3f, 0.5f}, {0.4f, 0.5f}});
    Current().m_NotesInk = Current().m_Ink;
    const QString whole = Saved();
    EXPECT_FALSE(Open(whole).project->hasForeignInk);
    for (const char* element : {"<Ink ", "<BoardNotes "})
        for (const char* format : {"InkFormat=\"0\"", "InkFormat=\"2\""}) {
            const qsizetype place = whole.indexOf("InkFormat=\"1\"", whole.indexOf(element));
            const auto opened = Open(QString(whole).replace(place, 13, format));
            ASSERT_TRUE(opened.project) << element;
            EXPECT_TRUE(opened.project->hasForeignInk) << element << format;
        }
}

TEST_F(FileOpenManagerTests, WhatLiesFarAwayComesBackAndCanBeSaved)
{
    AddItem(ObjectModel::OBJECT_TYPE::CONE);
    Player(Current(), 0)->SetNormPosition({0.5f, 0.5f}, true);
    Player(Current(), 1)->SetNormPosition({0.9f, 0.5f}, true);
    QString whole = Saved();
    const auto opened = Open(whole.replace("X=\"0.5\"", "X=\"3e38\""));
    ASSERT_TRUE(opened.project);
    const BoardView& board = *opened.project->boards.at(0);
    EXPECT_FLOAT_EQ(board.m_TrainningItems.m_ObjectList.at(0)->NormPosition().x, 1);
    EXPECT_FLOAT_EQ(Player(board, 0)->NormPosition().x, 1);
    EXPECT_NEAR(Player(board, 1)->NormPosition().x, 0.9f, 1e-3f);
    Take(*opened.project);
    EXPECT_TRUE(Open(Saved()).project);
}

TEST_F(FileOpenManagerTests, OnlyCoachesOfAnotherSportAreCoaches)
{
    const QString whole = Saved();
    const auto inSport = [&](Sports::SPORTID sport, int position) {
        QString text = whole;
        text.replace(QRegularExpression(" sport=\"\\d+\""), QString(" sport=\"%1\"").arg(int(sport)));
        text.replace(QRegularExpression(" position=\"-?\\d+\""), QString(" position=\"%1\"").arg(position));
        const auto opened = Open(text);
        return opened.project ? opened.project->team1->m_PlayerModelList.at(0)->m_Position : -99;
    };
    using enum Sports::SPORTID;
    EXPECT_EQ(inSport(SOCCER, 10), 10);
    EXPECT_EQ(inSport(SOCCER, 5), 5);
    EXPECT_EQ(inSport(BASKETBALL, 5), 10) << "their coach";
    EXPECT_EQ(inSport(BASKETBALL, 4), 4);
    EXPECT_EQ(inSport(RUGBY, 10), -1) << "a rugby player with our coach's number";
    EXPECT_EQ(inSport(RUGBY, 12), -1);
    EXPECT_EQ(inSport(RUGBY, 13), 10);
}

TEST_F(FileOpenManagerTests, ReadingAFileLeavesTheOpenProjectAlone)
{
    OpenProject::m_CurrentProjectLumoId = 7;
    OpenProject::SetCurrentProjectStadium(View3DStadium::STADIUM_MODEL(2));
    const QString whole = Saved();
    OpenProject::m_CurrentProjectLumoId = 3;
    OpenProject::SetCurrentProjectStadium(View3DStadium::GetDefaultStadium());
    const auto stadium = OpenProject::m_CurrentProjectStadium();
    const auto board = OpenProject::m_CurrentBoardView;
    const auto opened = Open(whole);
    ASSERT_TRUE(opened.project);
    EXPECT_EQ(opened.project->lumoId, 7);
    EXPECT_EQ(OpenProject::m_CurrentProjectLumoId, 3);
    EXPECT_EQ(OpenProject::m_CurrentProjectStadium(), stadium);
    EXPECT_EQ(OpenProject::m_CurrentBoardView, board);
}

TEST_F(FileOpenManagerTests, WhatIsSavedCanBeOpened)
{
    Current().m_BoardName = QString::fromUtf8("a\x01 <b> & \"c\"\n\uFFFF");
    Current().m_BoardComments = QStringLiteral("Warm up\vRondo"); // pasted from a presentation
    ASSERT_TRUE(FileSaveManager::SaveBoards(m_File));
    const auto opened = FileOpenManager::OpenBoardFile(m_File);
    ASSERT_TRUE(opened.project && !opened.project->recovered);
    EXPECT_TRUE(opened.project->boards.at(0)->m_BoardName.startsWith("a"));
    EXPECT_TRUE(opened.project->boards[0]->m_BoardName.contains("<b> & \"c\""));
    EXPECT_EQ(opened.project->boards[0]->m_BoardComments, "Warm up\nRondo");

    EXPECT_FALSE(FileSaveManager::SaveBoards(m_Folder.filePath("none/a.pej2")));
}

/// One home player and an item of a kind to come; the second key frame leaves the player out.
const char* const ANIMATION =
    "<AnimBoardView name=\"A\"><BoardNotes/>"
    "<AnimFrame n=\"0\"><Ink InkFormat=\"1\"/><TeamView>"
    "<AnimPlayerView index=\"2\" infield=\"True\" X=\"0.5\" Y=\"0.5\" A=\"0\"/></TeamView><TeamView/><ItemsView>"
    "<AnimObjectView type=\"60\" index=\"0\" infield=\"True\" X=\"0.2\" Y=\"0.5\" A=\"0\"/></ItemsView></AnimFrame>"
    "<AnimFrame n=\"1\"><Ink InkFormat=\"1\"/><TeamView/><TeamView/><ItemsView>"
    "<AnimObjectView type=\"60\" index=\"0\" infield=\"True\" X=\"0.3\" Y=\"0.5\" A=\"0\" length=\"9\">AAAAAAAAAAAA"
    "</AnimObjectView></ItemsView></AnimFrame></AnimBoardView>";

TEST_F(FileOpenManagerTests, KeyFramesThatLeaveObjectsOutAreCompleted)
{
    const QString whole = Saved();
    const QString animation = QString(ANIMATION).remove(" length=\"9\"").remove("AAAAAAAAAAAA");
    const auto opened = Open(whole.left(whole.indexOf("<AnimBoardList")) + animation + "</Board>");
    ASSERT_TRUE(opened.project && !opened.project->recovered);
    ASSERT_EQ(opened.project->animatedBoards.size(), 1u);
    const auto& board = *opened.project->animatedBoards[0];
    const auto& player = *board.m_TeamView1.m_PlayerViewList.at(2);
    ASSERT_EQ(player.m_FrameList.size(), 2u);
    EXPECT_FALSE(player.m_FrameList[1]->m_InField);
    ASSERT_EQ(board.m_TrainningItems.m_ObjectList.size(), 1u);
    EXPECT_EQ(board.m_TrainningItems.m_ObjectList[0]->m_ObjectType(), ObjectModel::OBJECT_TYPE::BALL);
    EXPECT_EQ(board.m_TrainningItems.m_ObjectList[0]->m_FrameList.size(), 2u);
}

TEST_F(FileOpenManagerTests, AFileThatBreaksOffInAPathIsRecoveredOneWithABadPathIsNot)
{
    const QString whole = Saved();
    const QString start = whole.left(whole.indexOf("<AnimBoardList"));
    const auto broken = Open(start + QString(ANIMATION).section("AAAA</", 0, 0));
    ASSERT_TRUE(broken.project);
    EXPECT_TRUE(broken.project->recovered);
    EXPECT_EQ(broken.project->boards.size(), 1u);
    EXPECT_FALSE(Open(start + ANIMATION + "</Board>").project);
}

TEST_F(FileOpenManagerTests, BoardsThatWouldFillTheMemoryAreRefused)
{
    const QString whole = Saved();
    const qsizetype player = whole.indexOf("<Player ");
    const QString newcomers = whole.mid(player, whole.indexOf("<Player ", player + 1) - player).repeated(4000);
    const QString hugeSquad = QString(whole).insert(player, newcomers);
    const QString board = "<BoardView/>";
    const struct
    {
        const char* what;
        QString text;
        QString boards;
        bool opens;
    } cases[] = {
        {"many", whole, board.repeated(1000), true},
        {"too many", whole, board.repeated(20'001), false},
        {"too many for such a squad", hugeSquad, board.repeated(501), false},
        {"too many key frames", whole,
         "<AnimBoardView>" + QString("<AnimFrame/>").repeated(20'001) + "</AnimBoardView>", false},
    };
    for (const auto& [what, text, boards, opens] : cases) {
        const char* const list = boards.startsWith("<Anim") ? "</AnimBoardList>" : "</BoardList>";
        ASSERT_TRUE(text.contains(list));
        EXPECT_EQ(Open(QString(text).replace(list, boards + list)).project.has_value(), opens) << what;
    }
}

TEST_F(FileOpenManagerTests, TagsOfProvidersAreReadLenientlyOrInFull)
{
    const QString text = "a:1, x;;b:;c:2";
    EXPECT_EQ(FileOpenManager::ParseAggregatedTaxonomiesString(text), (Taxonomies{{"a", {1}}, {"c", {2}}}));
    EXPECT_EQ(FileOpenManager::GetTaxonomiesFromString(text), (Taxonomies{{"a", {1}}, {"b", {}}, {"c", {2}}}));
    EXPECT_ANY_THROW(FileOpenManager::GetTaxonomiesFromString("a:1;a:2"));
}

TEST_F(FileOpenManagerTests, TheSampleProjectsOpenWhole)
{
    int samples = 0;
    for (QDirIterator files(":/assets/SampleProjects", QDir::Files, QDirIterator::Subdirectories); files.hasNext();
         ++samples) {
        const QString file = files.next();
        SCOPED_TRACE(file.toStdString());
        const auto opened = FileOpenManager::OpenBoardFile(file);
        ASSERT_TRUE(opened.project);
        EXPECT_FALSE(opened.project->recovered || opened.project->hasUnknownContent);
        EXPECT_GE(opened.project->boards.size(), 3u);
    }
    EXPECT_EQ(samples, 22);
}

} // namespace
