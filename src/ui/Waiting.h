#pragma once

#include "engine/TaskResult.h"

/// Waits for a server under the busy sign, whose Cancel ends the request. Nothing that a coach has made hangs on it, so
/// closing the window does not ask. False: cancelled.
TaskOf<bool> WaitFor(Task request);

/// The same for what the server is asked for: none when that was cancelled.
template <class Result>
TaskOf<std::optional<Result>> WaitFor(TaskOf<Result> request)
{
    std::optional<Result> result;
    co_await WaitFor(Into(result, std::move(request)));
    co_return result;
}
