#include "shell/Program.h"

#include <QGuiApplication>

int main(int argc, char** argv)
{
    Window::Prepare();
    QGuiApplication application(argc, argv);
    Program program;
    program.MainWindow().show();
    program.MainWindow().Run();
    return application.exec();
}
