/*
 * Runs coroutines as a stack of calls: Step() resumes the innermost until it waits or the stack is
 * empty. Waits for frames or conditions stand in two static lists that StepWaiting() goes through,
 * while waits for another task stand with that task. A task that finishes steps its waiters; one
 * ended from outside ends them too.
 */
#include "engine/RunningTask.h"

#include "engine/Clock.h"
#include "engine/Log.h"

void RunningTask::Call(Task task)
{
    task.m_Promise->m_Running = this;
    m_Calls.push_back(std::move(task));
}

void RunningTask::WaitFor(Wait::Awaitable wait)
{
    m_Waiting = true;
    m_WaitingSince = wait.endOfFrame ? -1 : Clock::FrameCount(); // the end of this very frame will do
    m_IsOver = std::move(wait.isOver);
    (wait.endOfFrame ? s_WaitingForEnd : s_Waiting).push_back(shared_from_this());
}

void RunningTask::WaitFor(RunningTask& other)
{
    m_Waiting = true;
    other.m_Waiters.push_back(shared_from_this());
}

void RunningTask::ThrowError()
{
    if (m_Error)
        std::rethrow_exception(std::exchange(m_Error, nullptr));
}

Task RunningTask::TakeFinished()
{
    Task finished = std::move(m_Finished);
    ThrowError();
    return finished;
}

void RunningTask::Step()
{
    const std::shared_ptr<RunningTask> self = shared_from_this();
    m_Waiting = false;
    m_IsOver = nullptr;
    m_Stepping = true;
    while (!m_Waiting && !m_Ended && !m_Calls.empty()) {
        // A copy, because a nested Call() during resume() may move the entries of m_Calls.
        const std::coroutine_handle<> innermost = m_Calls.back().m_Coroutine;
        innermost.resume();
        if (innermost.done()) {
            // Kept until the caller, resumed next, fetches the result with TakeFinished().
            m_Finished = std::move(m_Calls.back());
            m_Calls.pop_back();
        }
    }
    m_Stepping = false;
    if (m_Waiting && !m_Ended)
        return;
    m_Finished = {};
    try {
        ThrowError();
    } catch (...) {
        Log::CurrentException();
    }
    if (m_Ended) {
        End();
        return;
    }
    for (const std::shared_ptr<RunningTask>& waiter : std::exchange(m_Waiters, {}))
        if (waiter->IsRunning())
            waiter->Step();
}

void RunningTask::End()
{
    m_Ended = true;
    if (m_Stepping)
        return;         // Step() comes back here at the next wait
    m_IsOver = nullptr; // before the locals, which running work may use
    m_Finished = {};
    // Taken out first, so that IsRunning() is already false while locals are destroyed, the
    // innermost call's first.
    std::vector<Task> calls = std::exchange(m_Calls, {});
    while (!calls.empty())
        calls.pop_back();
    for (const std::shared_ptr<RunningTask>& waiter : std::exchange(m_Waiters, {}))
        waiter->End();
}

bool RunningTask::IsWaitOver()
{
    // A wait begun in frame 7 is first looked at in frame 8.
    if (m_WaitingSince >= Clock::FrameCount())
        return false;
    if (!m_IsOver)
        return true;
    m_Stepping = true; // the condition may end this task: not under its own feet
    bool over = true;
    try {
        over = m_IsOver();
    } catch (...) {
        Fail(std::current_exception()); // thrown where the task waits
    }
    m_Stepping = false;
    // An ended task counts as over, so that StepWaiting() steps it and Step() completes the
    // postponed End().
    return over || m_Ended;
}

void RunningTask::StepWaiting(List& waiting)
{
    // Who begins to wait meanwhile stands behind these.
    const size_t count = waiting.size();
    for (size_t i = 0; i < count; ++i) {
        const std::shared_ptr<RunningTask> task = waiting[i];
        if (task->IsRunning() && !task->IsWaitOver())
            continue;
        // Emptied, not erased, so that the indices hold; Step() may put the task into the list
        // anew.
        waiting[i] = nullptr;
        if (task->IsRunning())
            task->Step();
    }
    std::erase(waiting, nullptr);
}
