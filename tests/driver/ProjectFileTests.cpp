#include "driver/ScriptRun.h"
#include "shell/FileManagerSettings.h"

#include <QRegularExpression>
#include <QTemporaryFile>

#include <gtest/gtest.h>

namespace {

const char* const FULL_PROJECT = R"(
call AddPlayer HOME 0.4 0.3
call AddPlayer HOME 0.6 0.3
call AddPlayer AWAY 0.5 0.7
call SetBadges HOME 1 2:1,6:1
call SetBib HOME 2 00FF00
call TurnPlayer HOME 1 40
call AddItem BALL 0.5 0.5
call AddItem CONE 0.2 0.5
call AddItem MINIGOAL_SMALL 0.1 0.2
call AddText "Press high & wide <1:2>" 0.3 0.8
call AddConnector #FFCC00 1 2
call InkTool Line dashed arrow big #FF0000
call DrawInk 0.3 0.5 0.4 0.5
call InkTool Free #0000FF
call DrawInk 0.6 0.5 0.65 0.55 0.7 0.5
call DuplicateBoard 1
call ChangeCamera 3 perspective
call SelectBoard 1
)";

/// The project's XML, without what is new in each file.
QString Text(const QByteArray& file)
{
    QTemporaryFile copy;
    copy.open();
    copy.write(file);
    copy.close();
    QByteArray plain;
    EXPECT_TRUE(FileManagerSettings::LoadXmlFile(copy.fileName(), plain));
    QString text = QString::fromUtf8(plain);
    static const QRegularExpression eachTime(QStringLiteral(" (random|filename)=\"[^\"]*\""));
    return text.remove(eachTime);
}

/// What a coach sees, without the names that each run gives its objects.
Json Seen(const Json& state)
{
    Json seen = state;
    for (const char* own : {"file", "edited", "frame", "time"})
        seen.erase(own);
    return seen;
}

TEST(ProjectFiles, ComeBackAsTheyWereLeft)
{
    const ScriptRun run(QString::fromLatin1(FULL_PROJECT) + QStringLiteral(R"(
save first.pej2
open first.pej2
state opened.json
shot opened.png
call SelectBoard 2
shot second.png
call SelectBoard 1
save second.pej2
call AddItem CONE 0.9 0.9
open second.pej2
state again.json
shot again.png
call SelectBoard 2
shot secondAgain.png
call SelectBoard 1
save third.pej2
)"));
    ASSERT_EQ(run.Errors(), "");
    const Json opened = run.State("opened.json");
    EXPECT_EQ(opened["objects"].size(), 7u);
    EXPECT_EQ(opened["edited"], false);
    EXPECT_EQ(Seen(opened), Seen(run.State("again.json")));
    EXPECT_EQ(run.Picture("opened.png"), run.Picture("again.png"));
    EXPECT_EQ(run.Picture("second.png"), run.Picture("secondAgain.png"));
    EXPECT_EQ(Text(run.Bytes("second.pej2")), Text(run.Bytes("third.pej2")));
}

} // namespace
