#pragma once

#include "engine/Task.h"

/// A started task with everything that it awaits. Only the engine deals with these; others use TaskHandle.
class RunningTask : public std::enable_shared_from_this<RunningTask>
{
public:
    explicit RunningTask(Task task) { Call(std::move(task)); }

    bool IsRunning() const { return !m_Calls.empty(); }
    /// Runs on until the task waits or ends.
    void Step();
    void End();

    // What the coroutine asks for.
    void Call(Task task);
    void WaitFor(Wait::Awaitable wait);
    void WaitFor(RunningTask& other);
    void Fail(std::exception_ptr error) { m_Error = std::move(error); }
    /// What was awaited last, with its result; throws the error that ended it instead.
    Task TakeFinished();

    /// Tasks that wait for the next frame, for time or for a condition.
    static void StepFrame() { StepWaiting(s_Waiting); }
    static void StepEndOfFrame() { StepWaiting(s_WaitingForEnd); }

private:
    using List = std::vector<std::shared_ptr<RunningTask>>;
    static void StepWaiting(List& waiting);
    bool IsWaitOver();
    void ThrowError();

    std::vector<Task> m_Calls; ///< the task and what it awaits, the innermost last; empty once it has ended
    Task m_Finished;           ///< its result has not been taken yet
    std::function<bool()> m_IsOver;
    int m_WaitingSince = 0; ///< frame
    bool m_Waiting = false;
    bool m_Stepping = false;
    bool m_Ended = false; ///< from outside
    std::exception_ptr m_Error;
    List m_Waiters;

    inline static List s_Waiting; ///< in the order in which they began to wait
    inline static List s_WaitingForEnd;
};
