/*
 * Exercises events whose handlers change or destroy them during a call, and the log, which passes
 * messages on through such an event. A handler stays subscribed as long as its Subscription object
 * lives, so the tests keep these in variables and assign an empty one to unsubscribe.
 */
#include "engine/Event.h"
#include "engine/Log.h"

#include <QCoreApplication>

#include <gtest/gtest.h>
#include <stdexcept>
#include <thread>

namespace {

TEST(Event, HandlersMayChangeTheListDuringACall)
{
    Event<int> event;
    std::string calls;
    Subscription late;
    Subscription second;
    Subscription first = event.Subscribe([&](int value) {
        calls += "1:" + std::to_string(value) + " ";
        second = {};
        first = {}; // itself
        late = event.Subscribe([&](int value) { calls += "late:" + std::to_string(value) + " "; });
    });
    second = event.Subscribe([&](int) { calls += "never "; });
    Subscription third = event.Subscribe([&](int value) {
        calls += "3:" + std::to_string(value) + " ";
        if (value == 1)
            event(2);
    });
    event(1);
    // The handler "second" is gone before its turn. "late" joins during the call with 1 and is
    // left out of it, but hears the nested call with 2.
    EXPECT_EQ(calls, "1:1 3:1 3:2 late:2 ");
}

TEST(Event, MayBeDestroyedByAHandler)
{
    auto event = std::make_unique<Event<>>();
    int calls = 0;
    const Subscription first = event->Subscribe([&] {
        ++calls;
        // The event dies during its own call: the second handler must not run, and both
        // subscriptions outlive their event.
        event.reset();
    });
    const Subscription second = event->Subscribe([&] { ++calls; });
    (*event)();
    EXPECT_EQ(calls, 1);
}

TEST(Event, AnErrorReachesTheLogAndNotTheOthers)
{
    std::vector<Log::Message> messages;
    const Subscription log = Log::Written.Subscribe([&](const Log::Message& message) {
        messages.push_back(message);
        Log::Error("from within the log"); // must not come back here
    });
    Event<> event;
    bool told = false;
    const Subscription failing = event.Subscribe([] { throw std::runtime_error("broken handler"); });
    const Subscription other = event.Subscribe([&] { told = true; });
    event();
    EXPECT_TRUE(told);
    // The handler's own Log::Error would make a second message, or an endless chain, if it came
    // back.
    ASSERT_EQ(messages.size(), 1u);
    EXPECT_EQ(messages[0].type, Log::Type::EXCEPTION);
    EXPECT_EQ(messages[0].text, "broken handler");
    EXPECT_FALSE(messages[0].stack.isEmpty());
}

TEST(Log, TellsTheMainThreadWhatOthersWrite)
{
    std::thread::id told;
    const Subscription log = Log::Written.Subscribe([&](const Log::Message&) { told = std::this_thread::get_id(); });
    std::thread([] { Log::Warning("from a worker"); }).join();
    // The worker has ended, yet nothing was told: a default id stands for no thread. The message
    // waits until the main thread processes its events.
    EXPECT_EQ(told, std::thread::id());
    QCoreApplication::processEvents();
    EXPECT_EQ(told, std::this_thread::get_id());
}

} // namespace
