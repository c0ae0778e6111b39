#pragma once

#include "shell/ProgramRun.h"

#include <memory>
#include <optional>

/// A task that serves all who want its result at the same time, such as the renewal of a token: whoever comes while it
/// is under way waits for that one. It does not end with those who wait, but with this object.
template <class Result>
class SharedTask
{
public:
    SharedTask() = default;
    SharedTask(const SharedTask&) = delete;
    ~SharedTask() { m_Running.End(); }

    /// `make` gives the task, if there is none under way.
    template <class Make>
    TaskOf<Result> Run(Make make)
    {
        if (!m_Running.IsRunning()) {
            m_Result = std::make_shared<std::optional<Result>>();
            m_Running = ProgramRun::Instance->StartTask(Into(*m_Result, make()));
        }
        const std::shared_ptr<std::optional<Result>> result = m_Result; // the next task gets one of its own
        const TaskHandle running = m_Running;
        co_await running;
        co_return result->value();
    }

private:
    TaskHandle m_Running;
    std::shared_ptr<std::optional<Result>> m_Result;
};
