#include "animation2d/AnimationVideo.h"
#include "board/FieldScale.h"
#include "engine/Camera.h"
#include "engine/Clock.h"
#include "export/BoardExportManager.h"
#include "project/ProjectFixture.h"

#include <QDir>
#include <QTemporaryDir>

namespace {

class ExportTests : public ProjectFixture
{
};

TEST_F(ExportTests, NamesSuitFiles)
{
    EXPECT_EQ(BoardExportManager::BestNameForFile(QStringLiteral("Saída  de\tbola/2\\3")), "Saida_de_bola-2-3");
}

TEST_F(ExportTests, VideosHaveTheShapeOfTheFieldUnlessAPresetHasOne)
{
    FieldScale::isFieldScaleForNot43 = true;
    EXPECT_FLOAT_EQ(*BoardExportManager::GetExportVideoAspectRatio(false, nullptr), 16.0f / 9.0f);
    EXPECT_FLOAT_EQ(*BoardExportManager::GetExportVideoAspectRatio(true, nullptr), 9.0f / 16.0f);
    BoardExportManager::Preset preset{};
    EXPECT_FALSE(BoardExportManager::GetExportVideoAspectRatio(false, &preset)) << "as the camera sees it";
    preset.landscapeVideoResolution.ratio = 1.0f;
    preset.portraitVideoResolution.ratio = -1.0f;
    EXPECT_EQ(BoardExportManager::GetExportVideoAspectRatio(false, &preset), 1.0f);
    EXPECT_FLOAT_EQ(*BoardExportManager::GetExportVideoAspectRatio(true, &preset),
                    1.0f / Current().m_Camera.GetCurrentCameraMinimumAspectRatio());
}

TEST_F(ExportTests, NothingIsLeftOfAVideoThatFails)
{
    Camera* camera = SceneObject::Create(QStringLiteral("Record camera"))->Add<Camera>();
    const QTemporaryDir home;
    const QString folder = home.filePath(QStringLiteral("video"));
    ASSERT_TRUE(BoardExportManager::ExportAnim_StartVideo({8, 4}, folder, {camera}));
    EXPECT_TRUE(BoardExportManager::ExportAnim_AddCurrentFrame(0));
    EXPECT_TRUE(QFile::exists(folder + "/0.png"));
    ASSERT_TRUE(QDir(folder).mkdir(QStringLiteral("1000.png"))); // in the way
    EXPECT_FALSE(BoardExportManager::ExportAnim_AddCurrentFrame(1000));
    EXPECT_FALSE(QFile::exists(folder + "/0.png"));
    EXPECT_TRUE(QFile::exists(folder + "/1000.png")) << "what others put there stays";
    EXPECT_FALSE(Clock::IsRecording());

    QFile file(home.filePath(QStringLiteral("file")));
    ASSERT_TRUE(file.open(QIODevice::WriteOnly));
    EXPECT_FALSE(BoardExportManager::ExportAnim_StartVideo({8, 4}, file.fileName(), {camera}));
}

TEST_F(ExportTests, NothingIsLeftOfAVideoThatIsStopped)
{
    const QTemporaryDir home;
    const QString folder = home.filePath(QStringLiteral("video"));
    {
        AnimationVideo video({.path = folder}, 24);
        video.Add(0, false);
        ASSERT_TRUE(QFile::exists(folder + "/0.png"));
        EXPECT_TRUE(Clock::IsRecording());
    }
    EXPECT_FALSE(QFile::exists(folder + "/0.png"));
    EXPECT_FALSE(Clock::IsRecording());
}

} // namespace
