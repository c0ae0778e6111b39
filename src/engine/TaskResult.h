#pragma once

#include "engine/Task.h"

/// For a task that is started, not awaited: what it finds out goes to `result`, which must be there until it ends.
template <class Result>
Task Into(std::optional<Result>& result, TaskOf<Result> task)
{
    result = co_await std::move(task);
}
