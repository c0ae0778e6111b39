#include "app/Program.h"
#include "shell/StartFailure.h"

#include <QGuiApplication>

#include <cstdio>

int main(int argc, char** argv)
{
    Window::Prepare();
    QGuiApplication application(argc, argv);
    try {
        Program program;
        program.MainWindow().showMaximized();
        program.MainWindow().Run();
        return application.exec();
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        StartFailure::Show(QString::fromUtf8(error.what()));
        return 1;
    }
}
