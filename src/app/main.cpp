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
    const QStringList arguments = QCoreApplication::arguments();
    const bool isBoard = Deployment::Scene(arguments).isEmpty();
    try {
        Program::ReadArguments();
        SecondStart start;
        if (isBoard && !start.IsFirst(Deployment::HandedOver(arguments)))
            return 0;
        Program program;
        if (isBoard)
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
