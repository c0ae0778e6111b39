/*
 * Steps the main loop by hand and checks how far tasks get: coroutines that components start and
 * that wait for frames, time, conditions, other tasks or work on another thread. The tasks of
 * Worker append their progress to one string, which Taken hands over and empties, so a check sees
 * only what happened since the last one. Guards passed into the tasks count living parameters and
 * locals, and the count must be 0 again once the tasks are over, however they ended. The fixture
 * fixes the length of a frame, so waits for time can be checked to the frame.
 */
#include "engine/Clock.h"
#include "engine/Log.h"
#include "engine/MainLoop.h"
#include "engine/Scene.h"

#include <QScopeGuard>

#include <atomic>
#include <gtest/gtest.h>
#include <stdexcept>
#include <thread>

namespace {

/// Counts the living, so that a local which is released twice or never shows.
struct Guard
{
    explicit Guard(int& count) : count(&count) { ++count; }
    // Since a copy constructor is declared, there is no move constructor: moving a guard into a
    // coroutine's frame makes one more that must be released.
    Guard(const Guard& other) : count(other.count) { ++*count; }
    Guard& operator=(const Guard&) = delete;
    ~Guard() { --*count; }
    // Points to a counter owned by someone else, which must outlive each guard.
    int* count;
};

/// Starts tasks as features do: members, that write down how far they got.
class Worker : public Component
{
public:
    std::string entries;
    int guards = 0;

    // Runs to its first wait inside the start call, then one round per frame; with 0 frames it
    // ends without waiting. The parameters are taken by value, because the caller's arguments may
    // be gone when the task goes on.
    Task Write(std::string name, int frames, Guard guard)
    {
        // A second guard besides the parameter, so that both parameters and locals are watched.
        const Guard local(guard);
        for (int i = 0; i < frames; ++i) {
            entries += name + std::to_string(i) + " ";
            co_await Wait::NextFrame();
        }
        entries += name + ". ";
    }

    // Awaits two tasks in turn: the first has 0 frames and ends at once, the second waits for one.
    Task Nested(std::string name, Guard guard)
    {
        const Guard local(guard);
        entries += name + "( ";
        for (int i = 0; i < 2; ++i)
            co_await Write(name + std::to_string(i) + "-", i, Guard(guards));
        entries += ") ";
    }

    Task Failing(std::string text, Guard guard)
    {
        const Guard local(guard);
        // Waiting first makes the error come out of a later frame instead of the start call.
        co_await Wait::NextFrame();
        if (!text.empty())
            throw std::runtime_error(text);
    }

    Task Catching(Guard guard)
    {
        try {
            co_await Failing("inner", Guard(guards));
        } catch (const std::runtime_error& error) {
            entries += std::string("caught ") + error.what() + " ";
        }
        // Nothing catches this error, so it ends the whole task and the next line isn't reached.
        co_await Failing("outer", guard);
        entries += "never ";
    }

    // Gives a value to the task that awaits it. With 0 frames the answer is there without a wait,
    // so both an immediate and a delayed result can be tried.
    TaskOf<std::vector<std::string>> Ask(std::string question, int frames, Guard guard)
    {
        const Guard local(guard);
        for (int i = 0; i < frames; ++i)
            co_await Wait::NextFrame();
        if (question.empty())
            throw std::runtime_error("no question");
        co_return {question, "answer"};
    }

    Task Asking(Guard guard)
    {
        // Lets the start call return, so that the temporary guard made by the caller is gone
        // before guards are counted below.
        co_await Wait::NextFrame();
        for (int frames = 0; frames < 2; ++frames) {
            const std::vector<std::string> reply = co_await Ask("why", frames, guard);
            // The 1 that is written is the parameter of Asking itself; the parameter and the local
            // of Ask no longer count.
            entries += reply[0] + reply[1] + std::to_string(*guard.count) + " "; // what was asked has released all
        }
        entries += (co_await Ask("how", 1, guard))[1] + " ";
        try {
            // The empty question makes Ask throw after its one frame, and the error arrives here
            // at the co_await.
            const std::vector<std::string> reply = co_await Ask({}, 1, guard);
            entries += reply[0];
        } catch (const std::runtime_error& error) {
            entries += error.what();
        }
        // Takes far more frames than the test steps, so the task is still waiting inside an inner
        // one when it is ended.
        co_await Ask("never", 100, guard);
    }

    // Awaits a handle, so the other task runs on its own and several tasks can wait for it, unlike
    // one that is awaited straight from its call.
    Task WaitFor(TaskHandle task, std::string name, Guard guard)
    {
        const Guard local(guard);
        co_await task;
        entries += name + " ";
    }

    Task Frames(std::string name)
    {
        co_await Wait::EndOfFrame();
        entries += name + ".end ";
        co_await Wait::EndOfFrame();
        entries += name + ".end ";
        co_await Wait::NextFrame();
        entries += name + ".next ";
    }
};

class TaskTest : public testing::Test
{
protected:
    TaskTest() { Clock::SetFixedStep(true); }
    // The scene is shared by the tests, so its objects are cleared away after each one.
    ~TaskTest() override { Scene::Clear(); }
    std::string Taken() { return std::exchange(worker->entries, {}); }

    // The order of these members matters: the worker is added to the object, and guards refers
    // into the worker.
    SceneObject* object = SceneObject::Create("object");
    Worker* worker = object->Add<Worker>();
    int& guards = worker->guards;
};

TEST_F(TaskTest, GoOnInTheOrderInWhichTheyBeganToWait)
{
    worker->StartTask(worker->Write("a", 2, Guard(guards)));
    worker->StartTask(worker->Write("b", 1, Guard(guards)));
    EXPECT_EQ(Taken(), "a0 b0 "); // the first step runs inside the start call
    MainLoop::StepFrame();
    // Only a started two frames long, so it writes a1 while b already ends. Started later, c goes
    // on after a in the next frame.
    EXPECT_EQ(Taken(), "a1 b. ");
    worker->StartTask(worker->Write("c", 1, Guard(guards)));
    MainLoop::StepFrame();
    EXPECT_EQ(Taken(), "c0 a. c. ");
    EXPECT_EQ(guards, 0);
}

TEST_F(TaskTest, AwaitedTasksRunAsPartOfTheirCaller)
{
    const TaskHandle task = worker->StartTask(worker->Nested("n", Guard(guards)));
    EXPECT_EQ(Taken(), "n( n0-. n1-0 ");
    EXPECT_TRUE(task.IsRunning());
    MainLoop::StepFrame();
    // The end of the inner task lets the outer one go on within the same frame, not one later.
    EXPECT_EQ(Taken(), "n1-. ) ");
    EXPECT_FALSE(task.IsRunning());
    EXPECT_EQ(guards, 0);
}

TEST_F(TaskTest, TellWhatTheyFoundOut)
{
    const TaskHandle task = worker->StartTask(worker->Asking(Guard(guards)));
    // The first frame brings the answer that needs no wait, the next three end one wait each, and
    // after the fifth the last question is still open.
    for (int i = 0; i < 5; ++i)
        MainLoop::StepFrame();
    EXPECT_EQ(Taken(), "whyanswer1 whyanswer1 answer no question");
    EXPECT_GT(guards, 1);
    // Ending the outer task must also release the guards of the inner one it is waiting for.
    task.End();
    EXPECT_EQ(guards, 0);
}

TEST_F(TaskTest, AnErrorEndsOneTaskAndReleasesItsLocals)
{
    std::vector<QString> errors;
    const Subscription log =
        Log::Written.Subscribe([&](const Log::Message& message) { errors.push_back(message.text); });
    const TaskHandle failing = worker->StartTask(worker->Catching(Guard(guards)));
    worker->StartTask(worker->Write("other", 3, Guard(guards)));
    worker->StartTask(worker->WaitFor(failing, "after", Guard(guards)));
    for (int i = 0; i < 4; ++i)
        MainLoop::StepFrame();
    // In the second frame the uncaught error ends the failing task. The task waiting for it goes
    // on at once, before other takes its step, just as after a normal end.
    EXPECT_EQ(Taken(), "other0 caught inner other1 after other2 other. ");
    // The error that was caught isn't logged, only the one that ended its task.
    EXPECT_EQ(errors, std::vector<QString>{"outer"});
    EXPECT_EQ(guards, 0);
}

TEST_F(TaskTest, EndWithTheirOwnersObject)
{
    const auto start = [&] { return worker->StartTask(worker->Nested("n", Guard(guards))); };
    TaskHandle task = start();
    worker->SetEnabled(false); // says nothing about its tasks
    EXPECT_TRUE(task.IsRunning());
    object->SetActive(false);
    EXPECT_FALSE(task.IsRunning());
    EXPECT_EQ(guards, 0);
    EXPECT_FALSE(start().IsRunning()); // hidden objects start none
    object->SetActive(true);
    task = start();
    EXPECT_GT(guards, 0);
    Taken();
    object->Destroy();
    // Destroying ends the tasks at once, but the worker stays until the next frame. The counter
    // lies in the worker, so it can only be read before that step.
    EXPECT_EQ(guards, 0);
    MainLoop::StepFrame(); // frees the worker
    // A handle can still be asked after the component that started the task is gone.
    EXPECT_FALSE(task.IsRunning());
}

TEST_F(TaskTest, MayEndThemselvesFromWithin)
{
    struct Hiding : Component
    {
        Task Run(bool destroy, Guard guard, int& steps)
        {
            const Guard local(guard);
            co_await Wait::NextFrame();
            // The owner goes while this task is running. Its frame must last until the next wait,
            // because the lines below still use it.
            if (destroy)
                Object()->Destroy();
            else
                Object()->SetActive(false);
            ++steps; // runs on to its next wait
            co_await Wait::NextFrame();
            ++steps;
        }
    };
    // Kept in the test and not in the component, which may be destroyed before the counter is
    // read.
    int living = 0;
    for (const bool destroy : {false, true}) {
        int steps = 0;
        Hiding* hiding = SceneObject::Create("hiding")->Add<Hiding>();
        const TaskHandle task = hiding->StartTask(hiding->Run(destroy, Guard(living), steps));
        for (int i = 0; i < 3; ++i)
            MainLoop::StepFrame();
        EXPECT_EQ(steps, 1);
        EXPECT_FALSE(task.IsRunning());
        EXPECT_EQ(living, 0);
    }
}

TEST_F(TaskTest, WaitersGoOnAfterTheEndButNotWhenItCameFromOutside)
{
    const TaskHandle first = worker->StartTask(worker->Write("a", 1, Guard(guards)));
    worker->StartTask(worker->WaitFor(first, "1", Guard(guards)));
    worker->StartTask(worker->WaitFor(first, "2", Guard(guards)));
    MainLoop::StepFrame();
    // Both waiters go on in the very frame in which the first task ends, in the order in which
    // they began to wait.
    EXPECT_EQ(Taken(), "a0 a. 1 2 ");
    worker->StartTask(worker->WaitFor(first, "late", Guard(guards)));
    // Waiting for a task that is already over takes no time, so this is written within the start
    // call.
    EXPECT_EQ(Taken(), "late ");

    const TaskHandle second = worker->StartTask(worker->Write("b", 1, Guard(guards)));
    const TaskHandle waiter = worker->StartTask(worker->WaitFor(second, "never", Guard(guards)));
    // Ended from outside, the task never reached its own end, so the one that waits for it is
    // ended too instead of going on.
    second.End();
    MainLoop::StepFrame();
    EXPECT_EQ(Taken(), "b0 ");
    EXPECT_FALSE(waiter.IsRunning());
    EXPECT_EQ(guards, 0);
}

TEST_F(TaskTest, TheEndOfTheFrameComesAfterDrawing)
{
    const Subscription drawing = MainLoop::Drawing.Subscribe([&] { worker->entries += "draw "; });
    worker->StartTask(worker->Frames("a"));
    worker->StartTask(worker->Frames("b"));
    for (int i = 0; i < 3; ++i)
        MainLoop::StepFrame();
    // Each end of frame comes after that frame's draw. A wait for the next frame that begins after
    // drawing is over in the third frame, before it draws.
    EXPECT_EQ(Taken(), "draw a.end b.end draw a.end b.end a.next b.next draw ");
}

TEST_F(TaskTest, StartedInAFrameStepTheyGoOnInTheNextFrame)
{
    struct Starter : Component
    {
        void OnFrame() override
        {
            // Run raises steps before its first wait, so the task is started only once.
            if (steps == 0)
                StartTask(Run());
        }
        Task Run()
        {
            ++steps;
            co_await Wait::NextFrame();
            ++steps;
        }
        int steps = 0;
    };
    const Starter* starter = object->Add<Starter>();
    MainLoop::StepFrame();
    // The wait began while the frame was being stepped, and that same frame must not already
    // fulfil it.
    EXPECT_EQ(starter->steps, 1);
    MainLoop::StepFrame();
    EXPECT_EQ(starter->steps, 2);
}

TEST_F(TaskTest, WaitForTimeAndConditions)
{
    struct Waiting : Component
    {
        Task ForSeconds(float seconds, int& frame)
        {
            co_await Wait::Seconds(seconds);
            frame = Clock::FrameCount();
        }
        Task ForFlag(const bool& flag, int& frame)
        {
            const auto isSet = [&flag] { return flag; };
            co_await Wait::Until(isSet);
            frame = Clock::FrameCount();
        }
        Task ForError(std::string& caught)
        {
            // The error must come out at the co_await, where the task can catch it.
            const auto fails = []() -> bool { throw std::runtime_error("condition"); };
            try {
                co_await Wait::Until(fails);
            } catch (const std::exception& error) {
                caught = error.what();
            }
        }
    };
    Waiting* waiting = object->Add<Waiting>();
    const int start = Clock::FrameCount();
    int secondEnd = 0, flagEnd = 0;
    bool flag = true;
    std::string caught;
    waiting->StartTask(waiting->ForSeconds(1.0f, secondEnd));
    waiting->StartTask(waiting->ForFlag(flag, flagEnd));
    waiting->StartTask(waiting->ForError(caught));
    for (int i = 0; i < 40; ++i)
        MainLoop::StepFrame();
    // One second at 1/30 second a frame makes 30 frames.
    EXPECT_EQ(secondEnd - start, 30);
    // The flag is set from the start, and still the wait lasts until the next frame.
    EXPECT_EQ(flagEnd - start, 1);
    EXPECT_EQ(caught, "condition");
}

class Pool : public Component
{
public:
    std::string caught;
    std::thread::id workThread, nextThread;
    // Atomic, because the work raises them on its own thread while the test reads them.
    std::atomic<int> begun = 0, ended = 0;

    Task Work(std::string error, Guard guard)
    {
        const Guard held(guard);
        std::string local = "local";
        // Captures by reference, so the other thread uses locals in this task's frame, which has
        // to exist until the work returns.
        const auto work = [&] {
            ++begun;
            workThread = std::this_thread::get_id();
            std::this_thread::sleep_for(std::chrono::milliseconds(20));
            local += " used";
            // Raised before the throw, so that failed work counts as ended too.
            ++ended;
            if (!error.empty())
                throw std::runtime_error(error);
        };
        try {
            co_await Wait::Work(work);
            caught = local;
        } catch (const std::exception& error) {
            caught = error.what();
        }
        nextThread = std::this_thread::get_id();
    }
};

TEST_F(TaskTest, WorkRunsOnAnotherThreadAndComesBack)
{
    Pool* pool = object->Add<Pool>();
    for (const std::string error : {"", "broken work"}) {
        const TaskHandle task = pool->StartTask(pool->Work(error, Guard(guards)));
        // No fixed number of frames here: the work takes real time, whatever the frame clock says.
        while (task.IsRunning())
            MainLoop::StepFrame();
        EXPECT_EQ(pool->caught, error.empty() ? "local used" : error);
        EXPECT_NE(pool->workThread, std::this_thread::get_id());
        EXPECT_EQ(pool->nextThread, std::this_thread::get_id());
    }
    // Ended meanwhile: the work still uses the task's locals, so they must wait for its end.
    const TaskHandle task = pool->StartTask(pool->Work({}, Guard(guards)));
    // Two runs went before, so 3 means that the third has begun and is using the locals.
    while (pool->begun < 3)
        std::this_thread::yield();
    task.End();
    // Checked without another frame: End itself has to wait for the work.
    EXPECT_EQ(pool->ended, 3);
    EXPECT_EQ(guards, 0);
}

TEST_F(TaskTest, CapturedFramesMoveTheClockByTheirShare)
{
    MainLoop::StepFrame();
    const double time = Clock::Time();
    // At 25 captured frames a second each one moves the clock by 1 / 25 = 0.04 seconds. A rate of
    // 0 brings back the fixed step of 1/30.
    Clock::SetCaptureRate(25.0f);
    MainLoop::StepFrame();
    EXPECT_FLOAT_EQ(Clock::DeltaTime(), 0.04f);
    EXPECT_NEAR(Clock::Time() - time, 0.04, 1e-5);
    Clock::SetCaptureRate(0.0f);
    MainLoop::StepFrame();
    EXPECT_FLOAT_EQ(Clock::DeltaTime(), 1.0f / 30.0f);
}

} // namespace
