#include "app/Program.h"
#include "shell/Deployment.h"
#include "shell/StartFailure.h"

#include <QGuiApplication>

#include <cstdio>

int main(int argc, char** argv)
{
    Window::Prepare();
    QGuiApplication application(argc, argv);
    const QStringList arguments = QCoreApplication::arguments();
    if (Deployment::Scene(arguments).isEmpty() && SecondStart::PassOn(Deployment::HandedOver(arguments)))
        return 0;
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
