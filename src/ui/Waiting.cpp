#include "ui/Waiting.h"

#include "shell/ProgramRun.h"
#include "shell/localisation/QuendaText.h"
#include "ui/Activity.h"

#include <QScopeGuard>

TaskOf<bool> WaitFor(Task request)
{
    bool isCancelled = false;
    TaskHandle running;
    const auto cancel = [&] {
        isCancelled = true;
        running.End();
    };
    const Activity activity(QuendaText::Activities::WAIT(), cancel, false);
    const auto ended = qScopeGuard([&running] { running.End(); });
    running = ProgramRun::Instance->StartTask(std::move(request));
    while (running.IsRunning())
        co_await Wait::NextFrame();
    co_return !isCancelled;
}
