#pragma once

#include "engine/Handle.h"

#include <coroutine>
#include <exception>
#include <functional>
#include <memory>

class SceneObject;
struct TaskState;

/// A long operation written as one function, stepped on the main thread between frames:
///
///     Task ExportBoard(Board board) {
///         co_await Wait::NextFrame();
///         co_await SaveFile(board);          // another task, with the same owner
///     }
///
/// A task does nothing until it is started (Component::StartTask) or awaited. An error that leaves it ends it alone,
/// reaches the log, and unwinds its locals: release locks and activity indicators by scope guards.
class [[nodiscard]] Task
{
public:
    struct promise_type;
    using Coroutine = std::coroutine_handle<promise_type>;

    explicit Task(Coroutine coroutine) : m_Coroutine(coroutine) {}
    Task(Task&& other) noexcept : m_Coroutine(std::exchange(other.m_Coroutine, {})) {}
    Task& operator=(Task&& other) noexcept;
    ~Task();

private:
    friend class Tasks;
    friend struct TaskState;
    Coroutine m_Coroutine;
};

/// Looks at a started task. Others may wait for it: `co_await handle;`. A waiter on a task that was ended from outside
/// does not run on.
class TaskHandle
{
public:
    TaskHandle() = default;
    bool IsRunning() const;
    /// Ends the task where it waits, releasing its locals.
    void End();

private:
    friend class Tasks;
    friend class Wait;
    explicit TaskHandle(std::shared_ptr<TaskState> state) : m_State(std::move(state)) {}
    std::shared_ptr<TaskState> m_State;
};

/// What a task can wait for. Waiting tasks go on in the order in which they began to wait.
class Wait
{
public:
    /// One wait, as `co_await` takes it.
    struct Awaitable;

    static Awaitable NextFrame();
    static Awaitable EndOfFrame();                           ///< after drawing
    static Awaitable Seconds(float seconds);                 ///< of the game clock
    static Awaitable Until(std::function<bool()> condition); ///< looked at once a frame, first in the next one
    static Awaitable For(TaskHandle task);
    /// Runs work on a pool thread; goes on in the frame after its end. An error in the work is thrown here.
    static Awaitable Work(std::function<void()> work);
};
