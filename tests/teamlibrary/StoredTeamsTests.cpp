#include "board/OpenProject.h"
#include "board/SportsPositions.h"
#include "board/TeamModelSort.h"
#include "engine/Picture.h"
#include "engine/WallClock.h"
#include "shell/OneRun.h"
#include "shell/localisation/QuendaManager.h"
#include "support/KillDuring.h"
#include "teamlibrary/StoredTeamsManager.h"

#include <QFile>
#include <QFileInfo>

namespace {

using Library = StoredTeamsManager;
using Team = std::shared_ptr<TeamModel>;

class StoredTeams : public testing::Test
{
protected:
    StoredTeams() { QuendaManager::Initialize(0); }

    static Team NewTeam(const QString& name, int players = 3)
    {
        const auto team = std::make_shared<TeamModel>();
        team->Initialize(name, Color::White(), Color::Black(), Color::White(), TeamModel::JERSEY_STYLE::PLAIN,
                         TeamModel::APPEARANCE::Name_Number);
        for (int i = 0; i < players; ++i) {
            const auto player = std::make_shared<PlayerModel>();
            player->Initialize(QString::number(i + 1), name + ' ' + QString::number(i + 1), team);
            team->AddPlayerModel(player);
        }
        TeamModelSort::ResetOrder(*team);
        return team;
    }
    static Team Save(const QString& name, const QString& storageName = QString())
    {
        const Team saved = Library::AddCopyOfTeamModel(*NewTeam(name), storageName);
        EXPECT_TRUE(Library::SaveFile());
        return saved;
    }
    static QStringList Names()
    {
        QStringList names;
        for (const auto& team : Library::TeamList())
            names.append(Library::NameOf(*team));
        return names;
    }
    static QString File(const QString& name) { return FileManagerSettings::GetApplicationSettingsPath() + name; }
    static QString FirstPlayer(const Team& team) { return team ? team->m_PlayerModelList.at(0)->m_Name() : "none"; }
};

TEST_F(StoredTeams, EachRunAddsToWhatTheOthersSaved)
{
    for (const char* name : {"A", "B", "C"})
        InOneRun([name] {
            Library::LoadAtStart();
            Save(name);
        });
    InOneRun([] {
        EXPECT_EQ(Names(), (QStringList{"A", "B", "C"}));
        EXPECT_EQ(Library::GetTeamModel("B")->m_PlayerModelList.at(2)->m_Name(), "B 3");
        EXPECT_FALSE(Library::GetTeamModel("B")->m_TeamLogoImageBin.isEmpty()) << "the program's own";
    });
    const QByteArray file = Storage::Read(File("Teams_Sport0.dat")).value();
    EXPECT_FALSE(file.contains("Team")) << "it is not encrypted";
}

/// A second window is opened while the first one hangs.
TEST_F(StoredTeams, OfTwoWindowsNoneTakesAwayWhatTheOtherSaved)
{
    Library::LoadAtStart();
    for (const char* name : {"A", "B", "C"})
        Save(name);
    Library::SetDefaultTeam(Library::GetTeamModel("B"), true);
    EXPECT_TRUE(Library::SaveFile());
    const Team listed = Library::GetTeamModel("A");
    InOneRun([] {
        Library::RemoveTeamByStoredName("B");
        Library::CopyNewTeamModelAndOverwriteOld(*NewTeam("A", 5), Library::GetTeamModel("A"), false);
        Save("D");
    });
    Library::SetDefaultTeam(listed, false);
    EXPECT_TRUE(Library::SaveFile());
    EXPECT_EQ(Names(), (QStringList{"A", "C", "D"}));
    EXPECT_EQ(Library::GetCopyOfDefaultTeam(true), nullptr);
    EXPECT_EQ(Library::GetCopyOfDefaultTeam(false)->m_PlayerModelList.size(), 5u);
    EXPECT_TRUE(Library::RemoveTeamModel(listed));
    Save("E");
    InOneRun([] { EXPECT_EQ(Names(), (QStringList{"C", "D", "E"})); });
}

/// As older libraries have them, and the files made from these.
TEST_F(StoredTeams, NamesakesOfOneFileAllStay)
{
    Save("A");
    InOneRun([] {
        const Library::Teams namesakes{NewTeam("B", 5), NewTeam("B", 7), NewTeam("b", 9)};
        for (const auto& team : namesakes)
            Library::CountAsSaved(*team);
        Library::AddTeamsToStoredTeamsFile(namesakes, true);
        EXPECT_TRUE(Library::SaveFile());
    });
    Save("C");
    InOneRun([] {
        std::vector<size_t> players;
        for (const auto& team : Library::TeamList())
            players.push_back(team->m_PlayerModelList.size());
        EXPECT_EQ(players, (std::vector<size_t>{3, 5, 7, 9, 3}));
        EXPECT_EQ(Names(), (QStringList{"A", "B", "B(1)", "b", "C"}));
    });
}

/// Syncs take an older one for a version that someone has restored.
TEST_F(StoredTeams, WhatTakesAnothersPlaceIsNeverOlder)
{
    const QDateTime now = QDateTime::currentDateTimeUtc();
    WallClock::Fix(now.addDays(1));
    const Team first = Save("A");
    WallClock::Fix(now); // someone has set the clock right
    const Team second = Library::CopyNewTeamModelAndOverwriteOld(*NewTeam("A"), first, false);
    EXPECT_GT(second->savedDate, first->savedDate);
    std::set<std::optional<int>> dates;
    for (int device = 0; device < 20; ++device)
        dates.insert(Library::CopyNewTeamModelAndOverwriteOld(*NewTeam("A"), first, false)->savedDate);
    EXPECT_GT(dates.size(), 1u) << "versions of two devices would pass for the same";
    const Team imported = NewTeam("A");
    Library::CountAsSaved(*imported);
    EXPECT_GT(imported->savedDate, second->savedDate);
    WallClock::Fix({});
}

TEST_F(StoredTeams, NewProjectsBeginWithTheChosenOnes)
{
    InOneRun([] {
        Library::LoadAtStart();
        const Team home = Save("Home");
        Library::SetDefaultTeam(home, true);
        Library::SetDefaultTeam(Save("Away"), false);
        Library::SaveFile();
    });
    InOneRun([] {
        Library::LoadAtStart();
        EXPECT_FALSE(Library::IsLoaded()) << "the start has no time for it";
        const Team home = Library::GetCopyOfDefaultTeam(true);
        const Team again = Library::GetCopyOfDefaultTeam(true);
        EXPECT_EQ(FirstPlayer(home), "Home 1");
        EXPECT_EQ(FirstPlayer(Library::GetCopyOfDefaultTeam(false)), "Away 1");
        EXPECT_NE(home->m_PlayerModelList[0]->m_UniqueId, again->m_PlayerModelList[0]->m_UniqueId);
        EXPECT_EQ(home->m_PlayerModelList[0]->m_InternalPlayerId, again->m_PlayerModelList[0]->m_InternalPlayerId);

        Library::CopyNewTeamModelAndOverwriteOld(*NewTeam("New"), Library::GetTeamModel("Home"), false);
        Library::RemoveTeamModel(Library::GetTeamModel("Away"));
        Library::SaveFile();
    });
    InOneRun([] {
        Library::LoadAtStart();
        EXPECT_EQ(FirstPlayer(Library::GetCopyOfDefaultTeam(true)), "New 1") << "it took the other's place";
        EXPECT_EQ(Library::GetCopyOfDefaultTeam(false), nullptr);
        EXPECT_EQ(Names(), QStringList{"Home"});
        EXPECT_TRUE(Library::IsDefaultTeam(*Library::TeamList()[0], true));
    });
}

TEST_F(StoredTeams, ADamagedLibraryIsPutAside)
{
    const QString path = File("Teams_Sport0.dat");
    const QString aside = path + ".unreadable";
    const auto expectStarred = [] { EXPECT_EQ(FirstPlayer(Library::GetCopyOfDefaultTeam(true)), "A 1"); };
    InOneRun([] {
        Library::SetDefaultTeam(Save("A"), true);
        Save("B");
    });
    const QByteArray whole = Storage::Read(path).value();
    for (const QByteArray& damaged : {whole.left(whole.size() / 2), QByteArray("<?xml"), QByteArray()}) {
        Storage::Write(path, damaged);
        InOneRun([&] {
            Library::LoadAtStart();
            EXPECT_FALSE(Library::LoadStoredTeamsFile());
            EXPECT_EQ(Names(), QStringList());
            EXPECT_FALSE(QFile::exists(aside)) << "nobody has saved anything yet";
            Save("C");
            expectStarred();
        });
        EXPECT_EQ(Storage::Read(aside), damaged);
        QFile::remove(aside);
        InOneRun([&] {
            Library::LoadAtStart();
            EXPECT_EQ(Names(), QStringList{"C"});
            Save("D");
            expectStarred();
        });
    }
}

TEST_F(StoredTeams, ALibraryThatIsUnreadableForAMomentLosesNothing)
{
    const QString path = File("Teams_Sport0.dat");
    InOneRun([] {
        Save("B");
        Library::SetDefaultTeam(Save("A"), true);
        Library::SaveFile();
    });
    const QByteArray whole = Storage::Read(path).value();
    const QDateTime time = QFileInfo(path).lastModified();
    const auto bring = [&](const QByteArray& file) {
        Storage::Write(path, file);
        Storage::SetLastChange(path, time);
    };
    bring(QByteArray(whole.size(), '?'));
    Library::LoadAtStart();
    EXPECT_FALSE(Library::LoadStoredTeamsFile());
    bring(whole);
    Save("C");
    EXPECT_EQ(Names(), (QStringList{"B", "A", "C"}));
    EXPECT_TRUE(Library::IsDefaultTeam(*Library::GetTeamModel("A"), true));
    EXPECT_FALSE(QFile::exists(path + ".unreadable"));
}

class KilledSaves : public StoredTeams, public testing::WithParamInterface<int>
{
};
INSTANTIATE_TEST_SUITE_P(AThousand, KilledSaves, testing::Range(0, 4)); // side by side

TEST_P(KilledSaves, LoseNoTeam)
{
    InOneRun([] {
        for (const char* name : {"A", "B", "C"})
            Library::SetDefaultTeam(Save(name), true);
        for (const auto& team : Library::TeamList())
            team->m_TeamLogoImageBin = "a small one, for speed";
        Library::SaveFile();
        Random random(GetParam());
        for (int round = 0; round < 250; ++round) {
            KillDuring(random, [] {
                Library::TeamList().front()->m_LastModified++;
                Library::SaveFile();
            });
            const auto library = TeamsFile::Read(File("Teams_Sport0.dat"));
            ASSERT_TRUE(library) << round;
            ASSERT_EQ(library->teams.size(), 3);
            ASSERT_EQ(library->defaults.home, 2);
            ASSERT_EQ(FirstPlayer(library->teams[1]), "B 1");
            ASSERT_TRUE(TeamsFile::Read(File("DefaultTeam_Sport0.dat")));
        }
    });
}

TEST_F(StoredTeams, AreKnownByTheNameThatListsShow)
{
    InOneRun([] {
        Save("One");
        Save("Two");
        const Team cup = Save("Team", "Cup");
        EXPECT_EQ(Library::GetTeamModel("Team"), nullptr);
        EXPECT_EQ(Library::GetTeamModel("cup"), cup);
        const Team lower = Save("cup");
        EXPECT_EQ(Library::GetTeamModel("cup"), lower) << "the one that is written so";
        EXPECT_EQ(Library::GetTeamModel("Cup"), cup);

        const Team other = NewTeam("Two"); // without a stored name, like the first
        const Team twin = NewTeam("New");
        Library::AddTeamsToStoredTeamsFile({other, NewTeam("New"), twin}, true);
        EXPECT_EQ(Names(), (QStringList{"One", "Two", "Cup", "cup", "New", "New"}));
        EXPECT_EQ(Library::GetTeamModel("Two"), other);
        EXPECT_EQ(other->m_TeamStoredName, "Two");
        Library::AddTeamsToStoredTeamsFile({NewTeam("Two"), NewTeam("Last")}, false);
        EXPECT_EQ(Library::GetTeamModel("Two"), other);
        EXPECT_EQ(Names().last(), "Last");
        EXPECT_TRUE(Library::RemoveTeamByStoredName("One"));
        EXPECT_FALSE(Library::RemoveTeamByStoredName("One"));
    });
}

TEST_F(StoredTeams, PhotosComeBackAsTheyWere)
{
    Picture photo(8, 8);
    photo.SetPixel(3, 3, Color::White());
    const QByteArray png = photo.ToPng();
    InOneRun([&png] {
        const Team team = NewTeam("A");
        team->m_PlayerModelList[1]->m_PlayerImageBin = png; // not seen yet
        team->m_PlayerModelList[2]->m_Photo = Picture::FromFileBytes(png);
        Library::AddCopyOfTeamModel(*team, QString());
        Library::SaveFile();
    });
    InOneRun([&png] {
        const auto& players = Library::GetTeamModel("A")->m_PlayerModelList;
        EXPECT_EQ(players[0]->GetPhotoBytes(), QByteArray());
        EXPECT_EQ(players[1]->GetPhotoBytes(), png);
        EXPECT_EQ(players[2]->GetPhotoBytes(), png);
        EXPECT_EQ(players[2]->m_Photo, nullptr) << "nobody has seen it";
    });
}

// ---- Tables of players

class PlayersTables : public StoredTeams
{
protected:
    static Team Read(const QByteArray& table)
    {
        const QString path = Storage::Join(Storage::TemporaryFolder(), "lions.csv");
        Storage::Write(path, table);
        return Library::LoadCSVFile(path, *NewTeam("Side"));
    }
    static QByteArray Written(const TeamModel& team)
    {
        const QString path = Storage::Join(Storage::TemporaryFolder(), "written.csv");
        EXPECT_TRUE(Library::SaveFileTeamCSV(path, team));
        return Storage::Read(path).value_or(QByteArray());
    }
    /// "name number position lineup|..."
    static QString PlayersOf(const Team& team)
    {
        QStringList players;
        if (team)
            for (const auto& player : team->m_PlayerModelList)
                players.append(QStringLiteral("%1 %2 %3 %4")
                                   .arg(player->m_Name(), player->m_Number)
                                   .arg(player->m_Position)
                                   .arg(int(player->m_Lineup)));
        return players.join('|');
    }
};

TEST_F(PlayersTables, HoldAllThatCanBeWrittenOfAPlayer)
{
    const Team team = NewTeam("Lions", 2);
    team->m_PlayerModelList[1]->SetName("**Ann**");
    PlayerModel& player = *team->m_PlayerModelList[0];
    player.SetName("Silva, \"Rui\"");
    player.m_Number = "104";
    player.m_Position = 4;
    player.m_Lineup = PlayerModel::LineupEnum::SUBS;
    player.m_Age = "19";
    player.m_Weight = "70 kg";
    player.m_Height = "1,80";
    player.m_Notes = "left foot;\nfast";
    player.m_FC1 = "#go!";
    player.m_FC2 = "b";
    player.m_FC3 = "c";
    player.m_FC4 = "d";
    const Team read = Read(Written(*team));
    ASSERT_TRUE(read);
    EXPECT_EQ(read->m_TeamName, "Lions");
    ASSERT_EQ(read->m_PlayerModelList.size(), 2);
    EXPECT_EQ(PlayersOf(read), "Silva, \"Rui\" 104 4 1|**Ann** 2 -1 2");
    const PlayerModel& back = *read->m_PlayerModelList[0];
    EXPECT_EQ((QStringList{back.m_Age, back.m_Weight, back.m_Height, back.m_Notes}),
              (QStringList{"19", "70 kg", "1,80", "left foot;\nfast"}));
    EXPECT_EQ(back.m_FC1 + back.m_FC2 + back.m_FC3 + back.m_FC4, "#go!bcd");
    EXPECT_EQ(back.m_InternalPlayerId, player.m_InternalPlayerId);
    EXPECT_NE(back.m_UniqueId, player.m_UniqueId);
}

/// What a spreadsheet of another country takes for the end of a cell stands in notes, too.
TEST_F(PlayersTables, HoldListsInNotes)
{
    for (const QString notes :
         {"left foot; fast\nheader; brave\ntired; late", "run:\t8\njump:\t7\nhead:\t5", "left foot; fast", "run:\t8"}) {
        const Team team = NewTeam("Lions", 2);
        for (const auto& player : team->m_PlayerModelList)
            player->m_Notes = notes;
        const QByteArray table = Written(*team);
        EXPECT_TRUE(table.contains(",\"" + notes.toUtf8() + "\","))
            << "else many spreadsheets begin another cell there";
        const Team read = Read(table);
        EXPECT_EQ(PlayersOf(read), PlayersOf(team));
        EXPECT_EQ(read ? read->m_PlayerModelList[1]->m_Notes : QString(), notes);
    }
}

/// Where commas stand in numbers, spreadsheets show each row in one cell.
TEST_F(PlayersTables, AreReadAfterWorkInASpreadsheetThatExpectsSemicolons)
{
    const QByteArray heading = "**Name,**No.,**Notes,**Technical";
    const std::pair<QByteArray, const char*> tables[] = {
        {heading + ";\r\nAnn,7,,;\r\nBen,8,left foot; fast,\r\nCy;9\r\n", "left foot; fast"},
        {heading + ";\r\nAnn,7,,;\r\n\"Ben,8,\"\"left, fast\";\" calm\"\",\"\r\nCy,9,late,;\r\n", "left, fast; calm"},
        {heading + "\r\nAnn,7,,\r\n\"Ben,8,\"\"left\"\r\nlate; tired\r\n\"fast\"\",\"\r\nCy,9,late,\r\n",
         "left\nlate; tired\nfast"}};
    for (const auto& [table, notes] : tables) {
        const Team read = Read(table);
        ASSERT_EQ(PlayersOf(read), "Ann 7 -1 2|Ben 8 -1 2|Cy 9 -1 2") << table.constData();
        EXPECT_EQ(read->m_PlayerModelList[1]->m_Notes, notes);
    }

    const Team team = NewTeam("Lions", 2); // not saved, so that all is read
    PlayerModel& eva = *team->m_PlayerModelList[0];
    eva.SetName("Klein, Eva");
    eva.m_Position = 5;
    eva.m_Notes = "fast, late;\n";
    const QByteArray written = Written(*team);
    EXPECT_TRUE(written.contains("\"fast, late; \"")) << "a quote behind the semicolon would begin a cell";
    QByteArray table = written;
    table.replace("\"Klein, Eva\"", "Klein, Eva").replace("\"fast, late; \"", "fast, brave");
    const Team read = Read(table);
    EXPECT_EQ(PlayersOf(read), PlayersOf(team));
    EXPECT_EQ(read->m_PlayerModelList[0]->m_InternalPlayerId, eva.m_InternalPlayerId);
    table.replace("Klein, Eva", "Eva");
    EXPECT_EQ(Read(table)->m_PlayerModelList[0]->m_Notes, "fast, brave") << "typed there";
    EXPECT_EQ(PlayersOf(Read(table + "Li, Ben;12;;\n")), "Eva 1 5 2|Lions 2 2 -1 2|Li, Ben 12 -1 2");
}

/// Some begin a cell at semicolons, too, and write texts without quotes if they hold no more than those.
TEST_F(PlayersTables, AreReadAfterASpreadsheetHasOpenedItsOwnFile)
{
    const Team team = NewTeam("Lions", 2);
    PlayerModel& player = *team->m_PlayerModelList[0];
    player.m_Notes = "left foot; fast;late;";
    player.m_FC1 = "good; brave";
    player.m_FC4 = "calm";
    const Team read = Read(Written(*team).replace('"', "").replace(';', ',').replace("EDIT)", "EDIT),,,,,"));
    ASSERT_EQ(PlayersOf(read), PlayersOf(team));
    const PlayerModel& back = *read->m_PlayerModelList[0];
    EXPECT_EQ((QStringList{back.m_Notes, back.m_FC1, back.m_FC4}),
              (QStringList{player.m_Notes, player.m_FC1, player.m_FC4}));
    EXPECT_EQ(back.m_InternalPlayerId, player.m_InternalPlayerId);
}

TEST_F(PlayersTables, OfOthersAreRead)
{
    struct Case
    {
        const char* text;
        const char* players; ///< none: it is refused
    };
    const Case cases[] = {
        {"Silva, Rui;7;GOALKEEPER;1\nJo\xE3o;8;nowhere;2\n", "Silva, Rui 7 0 0|João 8 -1 1"},
        {"A,1\n**remark,x\nB,2\n,,\n\n", "A 1 -1 2|B 2 -1 2"},
        {"Silva, 10, Forward\n\"Costa\" , 9 , \"\"\n", "Silva 10 5 2|Costa 9 -1 2"},
        {"Silva\t10\tForward\n", "Silva 10 5 2"},
        // Headings, in whatever order and language
        {"Name;Number\nA;1\n", "A 1 -1 2"},
        {"Nombre;Nº\nA;1\n", "A 1 -1 2"},
        {"Jogador;Camisa\nA;1\nName;2\n", "A 1 -1 2|Name 2 -1 2"},
        {"No;Pos.;Player\n1;Goleiro;A\n2;Portero;B\n", "A 1 0 2|B 2 0 2"},
        {"Trikot;Spieler\n1;A\n12;B\n", "A 1 -1 2|B 12 -1 2"},
        {"Edad;Nombre;E-mail;N.º\n31;A;a@b.c;7\n", "A 7 -1 2"},
        {"Nome;Sobrenome;Nº\nAna;Souza;7\nPelé;;10\n", "Ana Souza 7 -1 2|Pelé 10 -1 2"},
        {"No.;Surname;First name\n7;Adeyemi;Ann\n", "Ann Adeyemi 7 -1 2"},
        {"Name;Vorname;Nr\nKlein;Eva;7\n", "Eva Klein 7 -1 2"},
        {"Surname;Number\nKlein;7\n", "Klein 7 -1 2"},
        {"Name;Surname;No.\nAnn Adeyemi;Adeyemi;7\nPelé;Pelé;10\n", "Ann Adeyemi 7 -1 2|Pelé 10 -1 2"}, // to sort by
        {"First name;Last name;Born;Goals;Jersey No.\nAnn;Adeyemi;2011;3;7\n", "Ann Adeyemi 7 -1 2"},
        {"Nome;Telefone;Gols;Nº da camisa\nAna;11 5555;3;7\n", "Ana 7 -1 2"},
        {"Team;E-mail;Player name;Jersey #\nLions;a@b.c;Ann;7\nLions;b@b.c;Ben;9\n", "Ann 7 -1 2|Ben 9 -1 2"},
        {"ID;Full name;Shirt number;Playing position\n1001;Ann;7;Forward\n", "Ann 7 5 2"},
        {"A,31,7\n**Name,**Age,**No.\nB,30,8\n", "A 7 -1 2|B 8 -1 2"}, // it was sorted with the rest
        {"Jersey,Name,Starter\n7,Ann,Yes\n8,Ben,No\n9,Cy,x\n", "Ann 7 -1 0|Ben 8 -1 2|Cy 9 -1 0"},
        // Worked on in one column
        {"**Name,**Notes,**No.\n\"Ann,\"\"fast, brave\"\",7\"\n\"Ben,\"\"late\"\n\"tired\"\",8\"\nCy,,9\n",
         "Ann 7 -1 2|Ben 8 -1 2|Cy 9 -1 2"},
        // None
        {"1;Smith\n2;Jones;Forward\n", "Smith 1 -1 2|Jones 2 5 2"},
        {";Smith\n2;Jones\nC;Brown\n", "Smith  -1 2|Jones 2 -1 2|Brown C -1 2"},
        {"Silva;Forward;10\nCosta;Goalkeeper;\n", "Silva 10 5 2|Costa  0 2"},
        {"P1;7\nP2;8\n", "P1 7 -1 2|P2 8 -1 2"},
        {"A,XY\nB,\n", "A XY -1 2|B  -1 2"},
        {"Ann Smith,GK\nBen Li,CB\n", "Ann Smith  0 2|Ben Li  1 2"},
        {"Ann;Adeyemi;7\nBen;Okafor;8\n", "Ann Adeyemi 7 -1 2|Ben Okafor 8 -1 2"},
        {"7;Ann;Adeyemi;Forward\n", "Ann Adeyemi 7 5 2"},
        {"Ann;Adeyemi;GK;1\nBen;Okafor;CB;4\n", "Ann Adeyemi 1 0 2|Ben Okafor 4 1 2"},
        {"Ann;Libero;7\nBen;Libero;8\nCy;Libero;9\n", "Ann 7 -1 2|Ben 8 -1 2|Cy 9 -1 2"},
        {"Ann;Forward\nBen;Goalkeeper\n", "Ann  5 2|Ben  0 2"},
        {"Ann;;Forward\nBen;;Goalkeeper\n", "Ann  5 2|Ben  0 2"}, // nobody has a number yet
        {"1;GK;Ann\n2;CB;Ben\n9;ST;Cy\n", "Ann 1 0 2|Ben 2 1 2|Cy 9 -1 2"},
        {"Ann;7\nBen;8\nCy;TBC\n", "Ann 7 -1 2|Ben 8 -1 2|Cy TBC -1 2"},
        {"7;Ann\n8;Ben\nCoach;Smith\n", "Ann 7 -1 2|Ben 8 -1 2|Smith Coach -1 2"},
        {"Wei;Li;7\nJun;Xu;8\n", "Wei Li 7 -1 2|Jun Xu 8 -1 2"},
        // Other numbers than those on shirts
        {"First name,Last name,Phone\nAnn,Adeyemi,07700900123\n", "Ann Adeyemi  -1 2"},
        {"Name;Born\nAnn;2011\nBen;2012\n", "Ann  -1 2|Ben  -1 2"},
        {"Kid;Phone\nAnn;555 01 23\nBen;555 01 24\n", "Ann  -1 2|Ben  -1 2"},
        {"Ann;Adeyemi;07700900123\nBen;Okafor;07700900124\n", "Ann Adeyemi  -1 2|Ben Okafor  -1 2"},
        {"Ann;07700900123;Forward\nBen;07700900124;\n", "Ann  5 2|Ben  -1 2"},
        {"Ann;7 (C)\nBen;8\n", "Ann 7 (C) -1 2|Ben 8 -1 2"},
        // Titles and notes
        {"Starters,,\n1,Ann,GK\n2,Ben,CB\nSubstitutes,,\n12,Cy,GK\n", "Ann 1 0 2|Ben 2 1 2|Cy 12 0 2"},
        {"Name,Training 3 May,Training 5 May\nAnn,x,\nBen,x,x\n", "Ann  -1 2|Ben  -1 2"},
        {"Lions U14;;\nName;Number;Position\nAnn;7;Forward\n", "Ann 7 5 2"},
        {"Lions\n\nJogador;Camisa\nAna;7\n", "Ana 7 -1 2"},
        {"Lions U14; girls\nName,Number\nAnn,7\nBen,8\n", "Ann 7 -1 2|Ben 8 -1 2"},
        {"Lions\n**Name,**Number,**Position\nAnn,7,\nPlayer 20,,\n", "Ann 7 -1 2|Player 20  -1 2"},
        {"Team;Lions\nSeason;2026\nNo;Name\n7;Ann\n", "Ann 7 -1 2"},
        {"Our squad;\n\nAnn;7\nBen;8\n", "Ann 7 -1 2|Ben 8 -1 2"},
        {"Ann;7\nName;Number\nBen;8\n", "Ann 7 -1 2|Ben 8 -1 2"},
        {"Name;Number\nAnn;7\nUpdated 3 May\n", "Ann 7 -1 2"},
        {"Name;Number\nAnn;7\n;\nThanks to all parents;\n", "Ann 7 -1 2"},
        {"**Name,**No.\nAnn,7\nTrialist 1,\n\nUpdated 3 May,\n", "Ann 7 -1 2|Trialist 1  -1 2"},
        {"Ann,7\nBen\nCy,9\nDee\n", "Ann 7 -1 2|Ben  -1 2|Cy 9 -1 2|Dee  -1 2"}, // not known yet
        {"Ann,7\nBen,8\n\nCy\nAna de Souza\n", "Ann 7 -1 2|Ben 8 -1 2|Cy  -1 2|Ana de Souza  -1 2"},
        // No players
        {"Ann\nBen\n", nullptr},
        {"A,1\n\"B,2\n", nullptr},
        {"**Name,**Number\n", nullptr},
        {"", nullptr},
    };
    for (const Case& test : cases)
        EXPECT_EQ(PlayersOf(Read(test.text)), QString::fromUtf8(test.players)) << test.text;
    EXPECT_FALSE(Library::LoadCSVFile("missing.csv", *NewTeam("Side")));
    EXPECT_FALSE(Read(QByteArray("PK\x03\x04\0\0\n;a;7\n", 12))) << "a workbook that was renamed";
}

TEST_F(PlayersTables, LeaveWhatTheyDoNotTellAsItIsKnown)
{
    const Team team = NewTeam("Lions", 1);
    PlayerModel& known = *team->m_PlayerModelList[0];
    known.m_PlayerImageBin = "photo";
    known.bib = Color::White();
    known.m_SkinTone = 1;
    known.m_Model3D = 3;
    known.m_Position = 5;
    known.m_Notes = "fast";
    Library::AddCopyOfTeamModel(*team, QString());
    const QByteArray heading = "Name;Number;Internal Id (DO NOT EDIT)\n";
    const QByteArray id = ';' + Guid::ToText(known.m_InternalPlayerId).toUtf8() + '\n';
    struct Case
    {
        const char* what;
        QByteArray row;
        bool isHe;
    };
    for (const Case& test :
         {Case{"another number", "lions 1;9", true}, Case{"a name spelled anew", "L. 1;1", true},
          Case{"a name mistyped before", "Loins 1;1", true}, Case{"someone else in his row", "Silva;9", false},
          Case{"who has his number, too", "Silva;1", false}}) {
        const Team read = Read(heading + test.row + id + "New;3" + id);
        ASSERT_TRUE(read) << test.what;
        const PlayerModel& player = *read->m_PlayerModelList[0];
        EXPECT_EQ(player.m_InternalPlayerId == known.m_InternalPlayerId, test.isHe) << test.what;
        EXPECT_EQ(player.m_PlayerImageBin, test.isHe ? "photo" : "") << test.what;
        EXPECT_EQ(player.m_SkinTone, test.isHe ? 1 : 0) << test.what;
        EXPECT_EQ(player.m_Model3D, test.isHe ? 3 : -1) << test.what;
        EXPECT_EQ(player.m_Notes, test.isHe ? "fast" : "") << test.what;
        EXPECT_EQ(player.bib, Color::White()) << test.what;
        EXPECT_EQ(player.m_Position, 5) << test.what;
        const PlayerModel& copied = *read->m_PlayerModelList[1];
        EXPECT_NE(copied.m_InternalPlayerId, known.m_InternalPlayerId) << "two would be one person";
        EXPECT_EQ(copied.m_PlayerImageBin, "");
    }
    EXPECT_EQ(PlayersOf(Read("Name;Number\n????? 1;1\n")), "Lions 1 1 5 2") << "in letters that were lost on the way";
    EXPECT_EQ(PlayersOf(Read("Name;Number;Position\nLions 1;1;\nNew;2;GK\n")), "Lions 1 1 5 2|New 2 0 2");
    for (const QByteArray notes : {"", "#NAME?", "#\xC2\xBFNOMBRE?", "#VALOR!", "tall"}) // "- fast" was no formula
        EXPECT_EQ(Read("Name;Number;Notes\nLions 1;1;" + notes + "\nNew;2;late\n")->m_PlayerModelList[0]->m_Notes,
                  notes == "tall" ? "tall" : "fast")
            << notes.constData();
}

/// In a table of ours. What others leave empty, they may not know.
TEST_F(PlayersTables, EmptyWhatPeopleHaveEmptied)
{
    const Team team = NewTeam("Lions", 2);
    PlayerModel& player = *team->m_PlayerModelList[0];
    player.m_Notes = "fast";
    player.m_FC1 = "brave";
    player.m_Position = 5;
    player.m_PlayerImageBin = "photo";
    Library::AddCopyOfTeamModel(*team, QString());
    const QByteArray table = Written(*team);
    const auto back = [&table](const QByteArray& emptied) {
        return *Read(QByteArray(table).replace(',' + emptied + ',', ",,"))->m_PlayerModelList[0];
    };
    EXPECT_EQ(back("fast").m_Notes, "");
    EXPECT_EQ(back("fast").m_FC1, "brave");
    EXPECT_EQ(back("fast").m_PlayerImageBin, "photo") << "no table tells it";
    EXPECT_EQ(back("Forward").m_Position, -1);
    EXPECT_EQ(back("Forward").m_Notes, "fast");
    OpenProject::m_CurrentTeam1Model = NewTeam("Lions", 2); // a colleague's, whose ids are others
    const PlayerModel known = *Read(Written(*OpenProject::m_CurrentTeam1Model))->m_PlayerModelList[0];
    EXPECT_EQ(known.m_Notes + known.m_FC1, "fastbrave");
    EXPECT_EQ(known.m_Position, 5);
    const QByteArray id = Guid::ToText(player.m_InternalPlayerId).toUtf8();
    const qsizetype row = table.indexOf('\n') + 1;
    const QByteArray cleared = QByteArray(table).replace(row, table.indexOf(id) - row, QByteArray(12, ','));
    EXPECT_EQ(Read(cleared)->m_PlayerModelList.size(), 1u) << "no one is left there";
}

TEST_F(PlayersTables, AreReadWhateverColumnsPeopleRemove)
{
    const Team team = NewTeam("Lions", 2);
    for (const auto& player : team->m_PlayerModelList) {
        player->m_Position = 5;
        player->m_Lineup = PlayerModel::LineupEnum::STARTER;
        player->m_Height = "1,80";
    }
    Library::AddCopyOfTeamModel(*team, QString());
    for (const char* const table :
         {"**Name,**Position,**Starter,**Notes\nLions 1,Goalkeeper,2,late\nLions 2,Forward,1,fast\n",
          "**Notes,**Name\nlate,Lions 1\nfast,Lions 2\n", "**Name,Goals,**Notes\nLions 1,3,late\nLions 2,4,fast\n"}) {
        const Team read = Read(table);
        const bool tellsPositions = QByteArray(table).contains("Goalkeeper");
        EXPECT_EQ(PlayersOf(read), tellsPositions ? "Lions 1 1 0 1|Lions 2 2 5 0" : "Lions 1 1 5 0|Lions 2 2 5 0");
        for (const auto& player : read->m_PlayerModelList)
            EXPECT_EQ(player->m_Height + player->m_Notes, player->m_Number == "1" ? "1,80late" : "1,80fast") << table;
    }
    for (const QByteArray heading : {"Player number", "Trikotnummer", "Número do jogador"}) // unlike "Goals"
        EXPECT_EQ(PlayersOf(Read("Name;" + heading + "\nLions 1;17\nLions 2;18\n")), "Lions 1 17 5 0|Lions 2 18 5 0");
}

/// In tables that nobody has touched there, too.
TEST_F(PlayersTables, KeepWhatSpreadsheetsTakeForNumbersAndDays)
{
    const Team team = NewTeam("Lions", 1);
    Library::AddCopyOfTeamModel(*team, QString());
    PlayerModel& known = *Library::GetTeamModel("Lions")->m_PlayerModelList[0];
    const struct
    {
        const char* known;
        const char* cell;
        bool isChanged;
    } cases[] = {{"07", "7", false},
                 {"1.80", "1.8", false},
                 {"1,80", "1,8", false},
                 {"1.80", "1٫8", false}, // in Arabic
                 {"07700900123", "7700900123", false},
                 {"+4915112345678", "4.91511E+12", false},
                 {"8/10", "10-Aug", false},
                 {"8/10", "08. Okt", false},
                 {"8/10", "08/out", false},
                 {"07", "8", true},
                 {"8/10", "9/10", true},
                 {"8/10", "10 of 10", true},
                 {"8/10", "09. Okt", true},
                 {"fast", "10-Aug", true}};
    for (const auto& test : cases) {
        known.m_Number = known.m_FC1 = test.known;
        const PlayerModel read =
            *Read(QByteArray("**Name;**No.;**Technical\nLions 1;") + test.cell + ';' + test.cell + "\nNew;2;\n")
                 ->m_PlayerModelList[0];
        EXPECT_EQ(read.m_FC1, test.isChanged ? test.cell : test.known);
        EXPECT_EQ(read.m_Number, read.m_FC1);
    }
}

/// Such tables don't say which it is.
TEST_F(PlayersTables, AreReadInTheEncodingThatSpellsTheNamesOfTheSquad)
{
    const struct
    {
        const char* name;
        QByteArray written;
    } cases[] = {{"Łukasz Wałęsa", "\xA3ukasz Wa\xB3\xEAsa"},
                 {"Łukasz Wałęsa", "?ukasz Wa??sa"}, // in one that lacks these letters
                 {"Иван Петров", "\xC8\xE2\xE0\xED \xCF\xE5\xF2\xF0\xEE\xE2"},
                 {"João Conceição", "Jo\x8Bo Concei\x8D\x8Bo"}};
    for (const auto& [name, written] : cases) {
        const Team team = NewTeam("Lions", 1);
        PlayerModel& player = *team->m_PlayerModelList[0];
        player.SetName(QString::fromUtf8(name));
        player.m_PlayerImageBin = "photo";
        if (const Team before = Library::GetTeamModel("Lions"))
            Library::RemoveTeamModel(before);
        Library::AddCopyOfTeamModel(*team, QString());
        const Team read = Read("**Name;**No.;**Internal Id (DO NOT EDIT)\n" + written + ";1;" +
                               Guid::ToText(player.m_InternalPlayerId).toUtf8() + "\nNew;2;\n");
        EXPECT_EQ(read->m_PlayerModelList[0]->m_Name(), player.m_Name());
        EXPECT_EQ(read->m_PlayerModelList[0]->m_PlayerImageBin, "photo") << name;
    }
}

TEST_F(PlayersTables, KnowPeopleByTheirNamesWhereThereAreNoIds)
{
    const Team team = NewTeam("Lions", 4);
    const char* const names[] = {"Ann", "Ben", "Cy", "Cy"};
    for (int i = 0; i < 4; ++i) {
        team->m_PlayerModelList[i]->SetName(names[i]);
        team->m_PlayerModelList[i]->m_PlayerImageBin = "photo";
        team->m_PlayerModelList[i]->m_Notes = "fast";
    }
    Library::AddCopyOfTeamModel(*team, QString());
    const Team read = Read("Name;Number\nben;7\nAnn;8\nCy;9\nDee;1\n");
    ASSERT_TRUE(read);
    const auto& players = read->m_PlayerModelList;
    EXPECT_EQ(PlayersOf(read), "ben 7 -1 2|Ann 8 -1 2|Cy 9 -1 2|Dee 1 -1 2");
    EXPECT_EQ(players[0]->m_InternalPlayerId, team->m_PlayerModelList[1]->m_InternalPlayerId);
    EXPECT_EQ(players[1]->m_InternalPlayerId, team->m_PlayerModelList[0]->m_InternalPlayerId);
    EXPECT_EQ(players[0]->m_Notes + players[1]->m_PlayerImageBin, "fastphoto");
    EXPECT_EQ(players[2]->m_Notes + players[3]->m_Notes, "") << "either of two, and someone new";

    const Team side = NewTeam("Side"); // where someone has typed her anew
    side->m_PlayerModelList[0]->SetName("Ann");
    const QString path = Storage::Join(Storage::TemporaryFolder(), "lions.csv");
    EXPECT_EQ(Library::LoadCSVFile(path, *side)->m_PlayerModelList[1]->m_PlayerImageBin, "photo");
}

TEST_F(PlayersTables, KnowPeopleInWhateverRowTheyAreTyped)
{
    const Team team = NewTeam("Lions", 5);
    const char* const names[] = {"Ann", "Ben", "Cy", "Eva Klein", "Ina Klein"};
    for (int i = 0; i < 5; ++i) {
        team->m_PlayerModelList[i]->SetName(names[i]);
        team->m_PlayerModelList[i]->m_PlayerImageBin = names[i];
    }
    Library::AddCopyOfTeamModel(*team, QString());
    QByteArray table = "Name;Internal Id (DO NOT EDIT)\n";
    const char* const typed[] = {"Cy", "Ann", "Dee", "Ina Klein", "Lea Klein"};
    for (int i = 0; i < 5; ++i)
        table += typed[i] + (';' + Guid::ToText(team->m_PlayerModelList[i]->m_InternalPlayerId).toUtf8()) + '\n';
    const Team read = Read(table + "Ben;\nEva Klein;\n");
    ASSERT_TRUE(read);
    const auto& players = read->m_PlayerModelList;
    const int places[] = {2, 0, -1, 4, -1, 1, 3};
    for (int i = 0; i < 7; ++i) {
        const auto known = places[i] < 0 ? std::make_shared<PlayerModel>() : team->m_PlayerModelList[places[i]];
        EXPECT_EQ(players[i]->m_PlayerImageBin, known->m_PlayerImageBin) << i;
        EXPECT_EQ(players[i]->m_InternalPlayerId == known->m_InternalPlayerId, places[i] >= 0) << i;
    }
}

/// Each photo tells whose it is.
TEST_F(PlayersTables, KeepPeopleApartWhoShareAName)
{
    const Team lions = NewTeam("Lions", 1);
    const Team copy = NewTeam("Bears", 1); // where someone was typed over her
    const Team side = NewTeam("Side", 4);
    const auto set = [](PlayerModel& player, const char* name, const char* photo) {
        player.SetName(name);
        player.m_PlayerImageBin = photo;
    };
    set(*lions->m_PlayerModelList[0], "Ann", "her");
    set(*copy->m_PlayerModelList[0], "Dee", "Dee");
    set(*side->m_PlayerModelList[0], "Tom", "our Tom");
    set(*side->m_PlayerModelList[1], "Ann Lee", "our Ann");
    const QUuid id = copy->m_PlayerModelList[0]->m_InternalPlayerId = lions->m_PlayerModelList[0]->m_InternalPlayerId;
    Library::AddCopyOfTeamModel(*lions, QString());
    Library::AddCopyOfTeamModel(*copy, QString());
    const QByteArray her = ';' + Guid::ToText(id).toUtf8() + '\n';
    const QByteArray unknown = ';' + Guid::ToText(Guid::New()).toUtf8() + '\n';
    const struct
    {
        const char* what;
        QByteArray rows;
        const char* photos;
    } cases[] = {
        {"another club's Tom", "Tom" + unknown + "Jan;\nPia;\nOle;\n", "|||"},
        {"another saved squad's Dee", "Dee;\nJan;\n", "|"},
        {"her whole name, which someone in the other team has", "Ann Lee" + her, "her"},
        {"a second Ann above her", "Ann;\nAnn" + her, "|her"},
        {"a second Ann, so that she has her whole name now", "Ann Adeyemi" + her + "Ann;\n", "her|"},
        {"who was typed over her in another squad", "Dee" + her, "Dee"},
    };
    const QString path = Storage::Join(Storage::TemporaryFolder(), "lions.csv");
    for (const auto& test : cases) {
        Storage::Write(path, "Name;Internal Id (DO NOT EDIT)\n" + test.rows);
        const Team read = Library::LoadCSVFile(path, *side);
        ASSERT_TRUE(read) << test.what;
        QStringList photos;
        for (const auto& player : read->m_PlayerModelList)
            photos.append(QString::fromUtf8(player->m_PlayerImageBin));
        EXPECT_EQ(photos.join('|'), test.photos) << test.what;
    }
}

TEST_F(PlayersTables, NamePositionsInAnyLanguage)
{
    Sports::m_CurrentSport = Sports::SPORTID::FUTSAL;
    const int positions = SportsPositions::COACH_POSITION_FOR_SPORT(Sports::m_CurrentSport) + 1;
    const Team team = NewTeam("Lions", positions);
    for (int i = 0; i < positions; ++i)
        team->m_PlayerModelList[i]->m_Position = i;
    Library::AddCopyOfTeamModel(*team, QString());
    for (const QString& language : QuendaManager::availableLanguages()) {
        QuendaManager::SetLanguage(language);
        const QByteArray table = Written(*team);
        QuendaManager::SetLanguage(QStringLiteral("English"));
        EXPECT_EQ(PlayersOf(Read(table)), PlayersOf(team))
            << "two are called Pivot, from a table in " << language.toStdString();
        EXPECT_EQ(QuendaManager::GetCurrentLanguage(), "English");
    }
    Sports::m_CurrentSport = Sports::SPORTID::SOCCER;
}

TEST_F(PlayersTables, DressLikeTheTeamForWhichTheyAreRead)
{
    const Team side = NewTeam("Side");
    side->m_Color1 = side->m_3dColor2 = Color{1, 0, 0};
    side->use2dColorsIn3d = false;
    const QString path = Storage::Join(Storage::TemporaryFolder(), "lions.csv");
    Storage::Write(path, "A;1\n");
    const Team read = Library::LoadCSVFile(path, *side);
    EXPECT_EQ(read->m_TeamName, "Lions");
    EXPECT_NE(read->m_TeamGuid, side->m_TeamGuid);
    EXPECT_EQ(read->m_Color1, side->m_Color1);
    EXPECT_EQ(read->m_3dColor2, side->m_3dColor2);
    EXPECT_FALSE(read->use2dColorsIn3d);
}

} // namespace
