// Whatever a press can do in dialogs and pop-ups, the keyboard can do, too.

#include "clouds/DropboxService.h"
#include "clouds/OneDriveService.h"
#include "driver/ScriptRun.h"
#include "repository/OnlineSite.h"
#include "repository/RepositoryServer.h"

#include <QDir>

#include <gtest/gtest.h>
#include <set>

namespace {

struct Tour
{
    const char* name;
    std::set<std::string> opens;
    const char* script; ///< "round" goes round what is open
};

const std::vector<Tour>& Tours()
{
    static const std::vector<Tour> tours{
        {"Program",
         {"ConfirmationDialog", "HelpDialog", "NewFeatureDialog", "PositionSettingsDialogController",
          "QualitySettingsDialog", "QuitDialog", "TextInputDialog", "VDSettingsDialog"},
         R"(
click "Settings Button"
round
click "Positions Button"
round
key Escape
key Escape      # the first one left the field
wait 0.3
click "Advanced Button"
round
key Escape
key Escape
wait 0.3
click "Help Button"
round
key Escape
wait 0.3
key Escape
round
key Escape
wait 0.3
call OpenNewFeatureDialog "New" "Here"
round
key Return
wait 0.3
call OpenConfirmationDialog yesNo "Sure?" "Always"
round
key Escape
wait 0.3
call OpenTextInputDialog "Name" "Corner"
round
)"},
        {"Board",
         {"BoardsPopUpController", "ColorPickerPopUp", "FieldColorsDialog", "FieldDialog", "ItemsPopUp", "NotesDialog",
          "VideoDialog"},
         R"(
click "Tools Button"
click "Notes Button"
round
click "Four Corners Button"
round
click "Videos Button"
round
key Escape
wait 0.3
click "Cancel Button"
wait 0.3
click "Items Toggle"
round
key Escape
wait 0.3
click "Line Toggle"
click "Color Toggle"
round
key Escape
wait 0.3
click "Menu Button"
click "Boards Button"
round
key Escape
wait 0.3
click "Field Button"
round
click "Field Colors Button"
round
)"},
        {"Items", {"AlignPanel"}, R"(
click "Tools Button"
click "Items Toggle"
click "Item CONE"
tap 100 400
drag 512 318 200 300
call AddItem CONE 0.5 0.5
down 200 300
wait 0.7
up 200 300
click "Select Button"
tap 512 318
wait 0.3
click "Align Button"
round
)"},
        {"Effects",
         {"ConnectorPlayerSelectionDialog", "ConnectorsDialog", "EffectsDialog", "GodfingerDialog", "OnePlayerDialog",
          "PlayersSelectionDialog", "TrailDialog", "VoronoiDialog"},
         R"(
call SelectAnimationBoard 1
call AddPlayer HOME 0.4 0.4
call AddPlayer HOME 0.6 0.4
call AddPlayer AWAY 0.6 0.6
click "Tools Button"
click "Effects Button"
round
click "Voronoi Button"
wait 0.3
click "Add Highlight Button"
round
click "Team1 All Toggle"
click "Ok Button"
round
click "Ok Button"
wait 0.3
click "Connectors Button"
wait 0.3
click "Add Connector Button"
wait 0.3
click "Pick HOME 1"
click "Pick HOME 4"
round
click "Ok Button"
round
click "Ok Button"
wait 0.3
click "Godfinger Button"
wait 0.3
click "Add Godfinger Button"
round
click "Pick HOME 1"
round
click "Ok Button"
wait 0.3
click "Trails Button"
wait 0.3
click "Add Trail Button"
wait 0.3
click "Pick HOME 1"
round
)"},
        {"Squad",
         {"NotesInputDialog", "PlayerDetailsPopUp", "QuickFormationController", "RosterConfigDialog",
          "RosterRecordDialog", "SubstitutionDialog"},
         R"(
call AddPlayer HOME 0.5 0.5
doubletap 512 318
wait 0.3
click "Rotate Button"
click "Goal Counter Add Button"
round
click "Edit Notes Button"
round
click "Cancel Button"
wait 0.3
key Escape
wait 0.3
click "Home Team Quick Formation Toggle"
round
key Escape
wait 0.3
click "Home Team Button"
click "Roster Button"
round
click "Substitute Button"
round
key Escape
wait 0.3
click "Advanced Mode Button"
round
)"},
        {"Teams",
         {"ImageCropDialog", "LoadTeamsDialogController", "MultiSelectionDialog", "TeamSettingsDialogController"},
         R"(
click "Home Team Button"
click "Team Settings Button"
round
click "Home Appearance Combo Box Button"
round
key Escape
wait 0.3
click "Home Save Team Button"
wait 0.3
key Return
wait 0.3
click "Away Save Team Button"
wait 0.3
key Return
wait 0.3
click "Home Load Team Button"
wait 0.3
key Down
round
click "Export All Button"
round
key Escape
key Escape
wait 0.3
call PickFile picture.png
click "Home Logo Button"
round
)"},
        {"Files",
         {"BoardSelectionDialog", "ExportDialog", "ExportDocumentDialog", "ExportQualitySettings", "FileDialog"},
         R"(
save PROJECTS/A.pej2
save PROJECTS/B.pej2
click "Menu Button"
click "Open Button"
wait 0.3
key Down
round
key Escape
wait 0.3
click "Save As Button"
round
key Escape
wait 0.3
click "Export Button"
round
click "Quality Button"
round
key Escape
wait 0.3
click "Export Document Button"
round
click "Boards Document Button"
click "Ok Button"
round
)"},
        {"Moves", {"AerialPopUp", "SpeedPopUpController"}, R"(
call SelectAnimationBoard 1
call AddItem BALL 0.5 0.5
call AddPlayer HOME 0.4 0.4
click "Tools Button"
click "Animation Tab Toggle"
wait 0.3
click "Speed Button"
round
key Escape
wait 0.3
click "Add Frame Button"
wait 0.3
drag 512 318 700 200
round
)"},
        {"Stadium",
         {"CameraPopUpController", "PlayerSettings3DDialog", "PosesDialog", "ScalePopUpController", "Settings3DDialog",
          "Tutorial3D"},
         R"(
call AddPlayer HOME 0.5 0.5
click "View 3D Button"
round
key Escape
wait 0.3
click "Settings Button"
round
key Escape
wait 0.3
click "Home Settings Button"
round
key Escape
wait 0.3
click "Camera Button"
round
key Escape
wait 0.3
click "Scale Button"
round
key Escape
wait 0.3
tap 512 366
wait 1
round
)"},
        {"BallInStadium", {"ObjectManipulationDialog"}, R"(
call AddItem BALL 0.5 0.5
click "View 3D Button"
wait 0.3
key Escape
wait 0.3
tap 512 334
wait 1
round
)"},
        {"RunInStadium", {"BodyOrientationDialog"}, R"(
call SelectAnimationBoard 1
call AddPlayer HOME 0.5 0.5
click "Tools Button"
click "Animation Tab Toggle"
wait 0.3
click "Add Frame Button"
wait 0.3
drag 512 318 560 318
wait 0.3
click "Frame 1"
wait 0.3
click "Menu Button"
click "View 3D Button"
wait 0.3
key Escape
wait 0.5
tap 308 325
wait 1
round
)"},
        {"Online",
         {"DropboxDialog", "LumoLoginDialog", "LumoraExportDialog", "LumoraExportSettingsDialog",
          "LumoraProjectsDialog", "OneDriveLoginDialog", "RepositoriesDialogController", "RepositoryDialog",
          "RepositoryItemAdvancedInfo", "RepositoryPostInputDialog", "RepositoryShareDialog", "TaxonomiesDialog"},
         R"(
save PROJECTS/Corner.pej2
wait 0.3
click "Menu Button"
click "Repositories Button"
round
click "Add Button"
click "Add From URL Button"
wait 0.3
type PROFILE
click "Ok Button"
wait 0.5
round
click "Email Login Input Field"
type ana@club.example
click "Password Login Input Field"
type secret1
key Tab
key Space                   # the terms, in the browser
key Tab
key Space                   # agreed
key Tab
key Space
key Tab
key Space
key Return
wait 1
round
click "Action Corner.pej2"
wait 1
click "Project Corner.pej2"
round
click "Publish Button"
round
key Escape
wait 0.3
click "Share Button"
wait 0.3
type rui@club.example
click "Ok Button"
round
click "Cancel Button"
wait 0.3
key Escape
wait 0.3
click "Sync All Button"
round
key Escape
wait 0.3
click "Filter Button"
wait 0.3
round
key Escape
key Escape
wait 0.3
click "Repositories Button"
wait 0.3
click "Repository Club"
round
key Escape
wait 0.3
click "Export Button"
wait 0.3
click "Online Service Button"
round
click "Server Settings Button"
wait 0.3
type ana@club.example
click "Password Login Input Field"
type secret1
click "Vd Terms Toggle"
click "Ok Button"
wait 0.5
round
key Escape
key Escape
wait 0.3
call Cloud ONEDRIVE Login
wait 1
round
)"},
    };
    return tours;
}

class TabKey : public testing::TestWithParam<Tour>
{
protected:
    TabKey()
    {
        site.sites[QString()];
        server.filters = {{{"id", 1}, {"name", "Attack"}, {"parent_id", -1}, {"scope", {{"type", 1}}}}};
        Json settings = ReadJson(*Storage::Read(server.Settings())).value();
        settings["online"]["site"] = site.Address(QString(), QStringLiteral("localhost"));
        settings["online"].update({{"name", "lumora.example"},
                                   {"postServer", "ftp://localhost"},
                                   {"signal", "http://localhost"},
                                   {"ftpAccount", "club"}});
        settings["clouds"]["dropbox"] = dropbox.Settings();
        settings["clouds"]["onedrive"] = oneDrive.Settings();
        Storage::Write(m_Home.filePath("deployment.json"), WriteJson(settings));
        QDir(m_Home.path()).mkpath("data/Documents/Projects");
    }

    /// The names of all that was open.
    std::set<std::string> GoRound(QString script)
    {
        const QString picture = m_Home.filePath("picture.png");
        QImage(64, 64, QImage::Format_RGB32).save(picture);
        script.replace("PROJECTS", m_Home.filePath("data/Documents/Projects"));
        script.replace("PROFILE", server.Address("/profile.vdrep"));
        script.replace("picture.png", picture);
        int rounds = 0;
        for (qsizetype at = 0; (at = script.indexOf("\nround\n", at)) >= 0; ++rounds)
            script.replace(at, 6, QStringLiteral("\nwait 0.3\ntabs tabs%1.json\nstate state%1.json").arg(rounds));
        const ScriptRun run(script, {"--deployment", m_Home.filePath("deployment.json")}, m_Home.path());
        EXPECT_EQ(run.Errors(), "");
        std::set<std::string> open;
        for (int i = 0; i < rounds; ++i) {
            const Json state = run.State(QStringLiteral("state%1.json").arg(i));
            open.insert(state["dialogs"].begin(), state["dialogs"].end());
            if (state["popup"].is_string())
                open.insert(state["popup"]);
            EXPECT_EQ(run.State(QStringLiteral("tabs%1.json").arg(i))["leftOut"], Json::array()) << i;
        }
        return open;
    }

    RepositoryServer server;
    OnlineSite site;
    MemoryAccount account;
    DropboxService dropbox{account};
    OneDriveService oneDrive;
    QTemporaryDir m_Home;
};

} // namespace

TEST_P(TabKey, LeadsToWhateverAPressCanDo)
{
    EXPECT_EQ(GoRound(QString::fromLatin1(GetParam().script)), GetParam().opens);
}

INSTANTIATE_TEST_SUITE_P(, TabKey, testing::ValuesIn(Tours()), [](const auto& info) { return info.param.name; });

TEST(TabKeyTours, LeaveOutNoDialogAndNoPopUp)
{
    std::set<std::string> open;
    for (const Tour& tour : Tours())
        open.insert(tour.opens.begin(), tour.opens.end());
    int looks = 0;
    for (const QFileInfo& look : QDir(":/Veldrin").entryInfoList({"*.qml"})) {
        const QByteArray text = Storage::Read(look.filePath()).value_or("");
        const bool isOpened = text.contains("controller: dialog\n") || text.contains("controller: popUp\n");
        // Scripts answer dialogs for files themselves; RealWindowTests see ours.
        if (!isOpened || look.baseName().endsWith("Frame") || look.baseName() == "FolderView")
            continue;
        ++looks;
        EXPECT_TRUE(open.contains(look.baseName().toStdString())) << look.baseName().toStdString();
    }
    EXPECT_GT(looks, 40);
}
