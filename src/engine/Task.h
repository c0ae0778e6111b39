#pragma once

#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <optional>
#include <utility>
#include <vector>

class Component;
class TaskHandle;
class Wait;
class RunningTask;

/// A long operation written as one function, stepped on the main thread between frames:
///
///     Task ExportBoard(Board board) {
///         co_await Wait::NextFrame();
///         co_await SaveFile(board);          // another task, with the same owner
///     }
///
/// A task does nothing until it is started (Component::StartTask) or awaited. An error that leaves it ends it alone,
/// reaches the log, and unwinds its locals: release locks and activity indicators by scope guards. An error in an
/// awaited task is thrown where it was awaited.
///
/// GCC 12 destroys a lambda twice that stands within a `co_await` expression and has captures: give it a name before.
/// Until() and Work() take named ones only; for arguments of awaited tasks there is no such check. Braced lists within
/// a `co_await` it refuses: name them, too. What is awaited within a braced list it destroys twice: name that first.
class [[nodiscard]] Task
{
public:
    class Promise;
    struct promise_type;

    Task() = default; ///< none
    Task(std::coroutine_handle<> coroutine, Promise& promise) : m_Coroutine(coroutine), m_Promise(&promise) {}
    Task(Task&& other) noexcept : m_Coroutine(std::exchange(other.m_Coroutine, {})), m_Promise(other.m_Promise) {}
    Task& operator=(Task&& other) noexcept
    {
        std::swap(m_Coroutine, other.m_Coroutine);
        std::swap(m_Promise, other.m_Promise);
        return *this;
    }
    ~Task()
    {
        if (m_Coroutine)
            m_Coroutine.destroy();
    }

private:
    friend class RunningTask;
    std::coroutine_handle<> m_Coroutine;
    Promise* m_Promise = nullptr; ///< a part of the coroutine
};

/// A task that finds something out, for the one that awaits it:
///
///     TaskOf<Reply> Ask(Question question) { …; co_return reply; }
///
///     const Reply reply = co_await Ask(question);
template <class Result>
class [[nodiscard]] TaskOf
{
public:
    struct promise_type;

    explicit TaskOf(promise_type& promise);

private:
    friend class Task::Promise;
    Task m_Task;
    promise_type* m_Promise;
};

/// Looks at a started task. Others may wait for it: `co_await handle;`. They go on when it has finished, also by an
/// error. A waiter on a task that was ended from outside does not run on: it ends too.
class TaskHandle
{
public:
    TaskHandle() = default;
    bool IsRunning() const;
    /// Ends the task where it waits, releasing its locals; from within the task itself, at its next wait.
    void End() const;

private:
    friend class Component;
    friend class Task::Promise;
    explicit TaskHandle(std::shared_ptr<RunningTask> task) : m_Task(std::move(task)) {}
    std::shared_ptr<RunningTask> m_Task;
};

/// What a task can wait for. Waiting tasks go on in the order in which they began to wait, in the next frame at the
/// earliest.
class Wait
{
public:
    /// One wait, as `co_await` takes it.
    struct [[nodiscard]] Awaitable
    {
        std::function<bool()> isOver; ///< none: in the next frame
        bool endOfFrame = false;
    };

    static Awaitable NextFrame() { return {}; }
    static Awaitable EndOfFrame() { return {{}, true}; } ///< after drawing
    static Awaitable Seconds(float seconds);             ///< of the game clock
    /// Until the condition is true; looked at once a frame, first in the next one. An error in it is thrown here.
    template <class Condition>
    static Awaitable Until(Condition& condition)
    {
        return {condition};
    }
    /// Runs work on a pool thread; goes on in the frame after its end. An error in the work is thrown here. Ending the
    /// task waits for work that runs already, so work may use what the task and its owner hold.
    template <class Function>
    static Awaitable Work(Function& work)
    {
        return OnPool(work);
    }

private:
    static Awaitable OnPool(std::function<void()> work);
};

// ---- What the compiler needs to know of a task

class Task::Promise
{
public:
    /// Stays within the waiting task and has nothing to release: all that a wait needs is moved out of it at once.
    struct Awaiter
    {
        RunningTask* task;
        bool ready;
        bool await_ready() const noexcept { return ready; }
        void await_suspend(std::coroutine_handle<>) const noexcept {}
        void await_resume() const { const Task finished = Finish(); }
        /// What was awaited, if that was a task of one's own: it ends here. Throws the error that ended it.
        Task Finish() const;
    };
    template <class Result>
    struct ResultAwaiter : Awaiter
    {
        std::optional<Result>* result; ///< within the awaited task
        Result await_resume() const
        {
            const Task finished = Awaiter::Finish();
            return std::move(result->value());
        }
    };

    std::suspend_always initial_suspend() noexcept { return {}; }
    std::suspend_always final_suspend() noexcept { return {}; }
    void unhandled_exception();
    Awaiter await_transform(Task&& task);
    Awaiter await_transform(const TaskHandle& handle);
    Awaiter await_transform(Wait::Awaitable&& wait);
    template <class Result>
    ResultAwaiter<Result> await_transform(TaskOf<Result>&& task)
    {
        return {await_transform(std::move(task.m_Task)), &task.m_Promise->result};
    }

private:
    friend class RunningTask;
    RunningTask* m_Running = nullptr;
};

struct Task::promise_type : Promise
{
    Task get_return_object() { return {std::coroutine_handle<promise_type>::from_promise(*this), *this}; }
    void return_void() {}
};

template <class Result>
struct TaskOf<Result>::promise_type : Task::Promise
{
    TaskOf get_return_object() { return TaskOf(*this); }
    void return_value(Result value) { result.emplace(std::move(value)); }

    std::optional<Result> result;
};

template <class Result>
TaskOf<Result>::TaskOf(promise_type& promise)
    : m_Task(std::coroutine_handle<promise_type>::from_promise(promise), promise), m_Promise(&promise)
{
}
