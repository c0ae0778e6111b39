/*
 * Packs a small resource file with Qt's rcc, registers it and looks its contents up through
 * Assets. The pack has to be registered before the first lookup, as the paths found lie under
 * ":/assets".
 */
#include "engine/Assets.h"

#include <QFile>
#include <QLibraryInfo>
#include <QProcess>
#include <QResource>
#include <QTemporaryDir>

#include <gtest/gtest.h>

namespace {

// Packs a few files as the build does.
TEST(Assets, AreFoundWithoutExtension)
{
    QTemporaryDir folder;
    const auto write = [&](const char* name, const char* text) {
        QFile file(folder.filePath(name));
        // A failed ASSERT leaves just this lambda, not the test; the file is closed on return, so
        // rcc finds it complete.
        ASSERT_TRUE(file.open(QIODevice::WriteOnly));
        file.write(text);
    };
    // The byte order mark must be gone from what Text returns.
    write("en.json", "\xEF\xBB\xBF{}");
    write("en.svg", "<svg/>");
    write("assets.qrc",
          "<RCC><qresource prefix=\"/assets\">"
          "<file alias=\"Quenda/own_en.json\">en.json</file><file alias=\"2D/v1.5/ball.svg\">en.svg</file>"
          "<file alias=\"2D/v1.5/ball.json\">en.json</file></qresource></RCC>");
    const QString packed = folder.filePath("assets.rcc");
    ASSERT_EQ(QProcess::execute(QLibraryInfo::path(QLibraryInfo::LibraryExecutablesPath) + "/rcc",
                                {"--binary", "-o", packed, folder.filePath("assets.qrc")}),
              0);
    ASSERT_TRUE(QResource::registerResource(packed));

    EXPECT_EQ(Assets::Text("Quenda/own_en"), "{}");
    EXPECT_EQ(Assets::Text("/Quenda/own_en.json"), "{}");
    EXPECT_EQ(Assets::Find("2D/v1.5/ball"), ":/assets/2D/v1.5/ball.json");
    // The extensions are tried in turn: there is no ball.png, so ball.svg is taken.
    EXPECT_EQ(Assets::Bytes("2D/v1.5/ball", {".png", ".svg"}), "<svg/>");
    EXPECT_EQ(Assets::List("2D/v1.5"), QStringList({"ball.json", "ball.svg"}));
    EXPECT_FALSE(Assets::Find("2D/v1.5/ball", {".png"}));
    // Part of a folder's name, here of "v1.5", matches nothing.
    EXPECT_FALSE(Assets::Find("2D/v1"));
    EXPECT_FALSE(Assets::Bytes("missing"));
    EXPECT_TRUE(Assets::List("missing").isEmpty());
}

} // namespace
