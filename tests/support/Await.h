#pragma once

#include "engine/TaskResult.h"
#include "shell/ProgramRun.h"
#include "support/WebListener.h"

#include <gtest/gtest.h>

/// Steps frames until it has ended.
inline void Await(Task task)
{
    const TaskHandle handle = ProgramRun::Instance->StartTask(std::move(task));
    ASSERT_TRUE(WebListener::StepUntil([&handle] { return !handle.IsRunning(); }));
}

/// What it found out. One that failed ends the test.
template <class Result>
Result Await(TaskOf<Result> task)
{
    std::optional<Result> result;
    Await(Into(result, std::move(task)));
    return result.value();
}
