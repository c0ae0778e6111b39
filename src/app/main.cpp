#include "app/Program.h"
#include "app/SecondStart.h"
#include "shell/Deployment.h"
#include "shell/StartFailure.h"

#include <QGuiApplication>

#include <cstdio>

int main(int argc, char** argv)
{
    Window::Prepare();
    QGuiApplication application(argc, argv);
    SecondStart start;
    if (!start.IsFirst(Deployment::HandedOver(QCoreApplication::arguments())))
        return 0;
    try {
        Program program;
        start.Receive();
        program.MainWindow().showMaximized();
        program.MainWindow().Run();
        return application.exec();
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        StartFailure::Show(QString::fromUtf8(error.what()));
        return 1;
    }
}
