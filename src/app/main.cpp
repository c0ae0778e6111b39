#include "app/Program.h"
#include "app/SecondStart.h"
#include "shell/Deployment.h"
#include "shell/StartFailure.h"

#include <QGuiApplication>
#include <QScreen>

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
        Window& window = program.MainWindow();
        constexpr int TITLE_BAR = 40; // at most; it has to fit in as well when the window is no longer maximised
        window.resize(window.size().boundedTo(window.screen()->availableSize() - QSize(0, TITLE_BAR)));
        window.showMaximized();
        window.Run();
        return application.exec();
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        StartFailure::Show(QString::fromUtf8(error.what()));
        return 1;
    }
}
