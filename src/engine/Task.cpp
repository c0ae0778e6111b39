#include "engine/Task.h"

#include "engine/Clock.h"
#include "engine/RunningTask.h"

#include <QThreadPool>

#include <atomic>

// ---- Handles and waits

bool TaskHandle::IsRunning() const
{
    return m_Task && m_Task->IsRunning();
}

void TaskHandle::End() const
{
    if (const std::shared_ptr<RunningTask> task = m_Task)
        task->End();
}

Wait::Awaitable Wait::Seconds(float seconds)
{
    // A rounding error must not cost a whole frame.
    return {[end = Clock::Time() + seconds - 1e-4] { return Clock::Time() >= end; }};
}

namespace {

/// Work on a pool thread. Going away first takes it back or, if it runs already, waits for its end.
class PoolWork
{
public:
    explicit PoolWork(std::function<void()> work) : m_Shared(std::make_shared<Shared>())
    {
        m_Shared->work = std::move(work);
        QThreadPool::globalInstance()->start([shared = m_Shared] {
            State expected = State::QUEUED;
            if (!shared->state.compare_exchange_strong(expected, State::RUNNING))
                return;
            try {
                shared->work();
            } catch (...) {
                shared->error = std::current_exception();
            }
            shared->state = State::DONE;
            shared->state.notify_all();
        });
    }
    PoolWork(const PoolWork&) = delete;
    PoolWork& operator=(const PoolWork&) = delete;
    ~PoolWork()
    {
        State expected = State::QUEUED;
        if (!m_Shared->state.compare_exchange_strong(expected, State::DONE))
            m_Shared->state.wait(State::RUNNING);
        m_Shared->work = nullptr; // here, not on the pool thread: it may hold what belongs to this one
    }

    bool IsOver() const
    {
        // Under the fixed clock work always takes one frame, so that runs are repeatable.
        for (State state; Clock::HasFixedStep() && (state = m_Shared->state) != State::DONE;)
            m_Shared->state.wait(state);
        if (m_Shared->state != State::DONE)
            return false;
        if (m_Shared->error)
            std::rethrow_exception(m_Shared->error);
        return true;
    }

private:
    enum class State
    {
        QUEUED,
        RUNNING,
        DONE
    };
    struct Shared
    {
        std::function<void()> work;
        std::atomic<State> state = State::QUEUED;
        std::exception_ptr error;
    };
    std::shared_ptr<Shared> m_Shared;
};

} // namespace

Wait::Awaitable Wait::OnPool(std::function<void()> work)
{
    return {[work = std::make_shared<PoolWork>(std::move(work))] { return work->IsOver(); }};
}

// ---- Coroutines

void Task::Promise::unhandled_exception()
{
    m_Running->Fail(std::current_exception());
}

Task Task::Promise::Awaiter::Finish() const
{
    return task->TakeFinished();
}

Task::Promise::Awaiter Task::Promise::await_transform(Task&& task)
{
    m_Running->Call(std::move(task));
    return {m_Running, false};
}

Task::Promise::Awaiter Task::Promise::await_transform(const TaskHandle& handle)
{
    if (!handle.IsRunning())
        return {m_Running, true};
    m_Running->WaitFor(*handle.m_Task);
    return {m_Running, false};
}

Task::Promise::Awaiter Task::Promise::await_transform(Wait::Awaitable&& wait)
{
    m_Running->WaitFor(std::move(wait));
    return {m_Running, false};
}
