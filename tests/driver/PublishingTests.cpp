#include "driver/ScriptRun.h"
#include "repository/OnlineSite.h"
#include "support/FtpListener.h"

#include <gtest/gtest.h>
#include <set>

namespace {

class OnlinePublishing : public testing::Test
{
protected:
    OnlinePublishing()
    {
        site.posting = {{"postServer", ftp.Address()},
                        {"signal", site.Address("/signal.php")},
                        {"ftpAccount", "club"},
                        {"ftpPassword", "secret1"}};
        site.sites[QString()];
        site.trouble = [this](const WebListener::Request& request) -> std::optional<QByteArray> {
            if (!request.target.startsWith("/signal.php?"))
                return std::nullopt;
            return WebListener::Answer(hasSignal ? "200 OK" : "500 Oops");
        };
    }

    /// A cone and a player on a board, and an animated one on which he runs.
    static constexpr const char* SESSION = R"(
click "Home Team Fast Mode Toggle"
tap 300 300
click "Home Team Fast Mode Toggle"
click "Tools Button"
call AddItem CONE 0.3 0.7
call RenameBoard 1 Corner
call DuplicateBoard 1
click "Animation Tab Toggle"
wait 0.5
click "Yes Button"
wait 1
click "Add Frame Button"
wait 0.3
drag 300 300 500 200
wait 0.3
click "Menu Button"
wait 0.3
)";
    static constexpr const char* SIGN_IN = R"(
click "Export Button"
wait 0.3
click "Online Service Button"
wait 0.3
click "Share Button"
wait 0.3
type ana@club.example
click "Password Login Input Field"
type secret1
click "Vd Terms Toggle"
click "Ok Button"
wait 0.5
click "Cancel Button"
wait 0.3
click "Close Button"
wait 0.3
)";
    static QString Publish(const char* title, const char* more = "")
    {
        return QStringLiteral(R"(
click "Export Button"
wait 0.3
click "Online Service Button"
wait 0.3
click "Share Button"
wait 0.3
type %1
%2
click "Ok Button"
wait 0.5
state %1.json
click "Ok Button"
wait 0.3
)")
            .arg(title, more);
    }
    /// The files of each publishing, in the order of their folders' making.
    std::vector<std::map<QString, QByteArray>> Published() const
    {
        std::vector<std::map<QString, QByteArray>> published;
        for (const QString& folder : ftp.folders.mid(2)) {
            published.emplace_back();
            for (auto file = ftp.files.begin(); file != ftp.files.end(); ++file)
                if (file.key().startsWith(folder + '/'))
                    published.back()[file.key().mid(folder.size() + 1)] = file.value();
        }
        return published;
    }
    static QStringList Names(const std::map<QString, QByteArray>& files)
    {
        QStringList names;
        for (const auto& [name, bytes] : files)
            names << name;
        return names;
    }

    FtpListener ftp;
    OnlineSite site;
    bool hasSignal = true;
};

} // namespace

TEST_F(OnlinePublishing, ASessionGoesThereByNamesAloneAndAgainOnceItHasChanged)
{
    const ScriptRun run(SESSION + QString(SIGN_IN) + Publish("First", R"(
click "Date Input Field"
type 12/24/2026
click "Type Session"
click "Attach")") + R"(
call SelectBoard 1
call RenameBoard 1 Free-kick
)" + Publish("Second"),
                        {"--deployment", site.Settings()});
    ASSERT_EQ(run.Errors(), "");
    const auto published = Published();
    ASSERT_EQ(published.size(), 2u);
    const QStringList boards{"A1.jpg", "A1.json", "A1.mp4", "A1.pdf", "S1.jpg", "S1.json", "S1.pdf", "fullEBook.pdf"};
    EXPECT_EQ(Names(published[0]), boards.mid(0, 4) + QStringList("Lumora_Project.pej2") + boards.mid(4));
    EXPECT_EQ(Names(published[1]), boards);
    for (const auto& files : published) {
        EXPECT_TRUE(files.at("fullEBook.pdf").startsWith("%PDF-"));
        EXPECT_FALSE(QImage::fromData(files.at("S1.jpg")).isNull());
        EXPECT_GT(files.at("A1.mp4").size(), 1000);
    }
    const Json first = *ReadJson(published[0].at("S1.json").mid(3));
    EXPECT_EQ(first["name"], "Corner");
    EXPECT_EQ(first["postTitle"], "First");
    EXPECT_EQ(first["postDate"], "12/24/2026");
    EXPECT_EQ(first["postType"], "session");
    EXPECT_EQ(first["authorEmail"], "ana@club.example");
    EXPECT_EQ(ReadJson(published[1].at("S1.json").mid(3))->at("name"), "Free-kick");

    std::vector<QByteArray> signals_;
    for (const WebListener::Request& request : site.requests)
        if (request.target.startsWith("/signal.php"))
            signals_.push_back(request.target);
    ASSERT_EQ(signals_.size(), 2u);
    const QByteArray folder = ftp.folders[2].section('/', -1).toLatin1();
    EXPECT_EQ(signals_[0], "/signal.php?dir=" + QByteArray(folder).replace(".", "%2E") +
                               "&domain=%22%22&full_url=localhost&sport=0");
    EXPECT_EQ(run.State("First.json")["board"]["kind"], "animated") << "the one from before is on show again";
    EXPECT_EQ(run.State("Second.json")["board"]["name"], "Free-kick");
}
