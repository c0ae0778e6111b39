#include <QGuiApplication>
#include <QTemporaryDir>

#include <gtest/gtest.h>

// Every test program runs without a window and in an empty home of its own.
int main(int argc, char** argv)
{
    if (!qEnvironmentVariableIsSet("QT_QPA_PLATFORM"))
        qputenv("QT_QPA_PLATFORM", "offscreen");
    QTemporaryDir home;
    qputenv("VELDRIN_HOME", home.path().toUtf8());
    testing::InitGoogleTest(&argc, argv);
    QGuiApplication application(argc, argv);
    return RUN_ALL_TESTS();
}
