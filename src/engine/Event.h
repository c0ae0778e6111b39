#pragma once

#include <algorithm>
#include <functional>
#include <memory>
#include <utility>
#include <vector>

/// Keeps a handler subscribed to an event for as long as it lives. It may outlive the event.
class [[nodiscard]] Subscription
{
public:
    Subscription() = default;
    Subscription(Subscription&&) = default;
    Subscription& operator=(Subscription&&) = default;

private:
    template <class... Args>
    friend class Event;
    explicit Subscription(std::shared_ptr<void> handler) : m_Handler(std::move(handler)) {}
    std::shared_ptr<void> m_Handler;
};

namespace Log {
void CurrentException(); // declared here too, as the log itself is an event
}

/// Tells everyone who subscribed, in the order in which they did. During the call handlers may subscribe others (told
/// from the next call on), unsubscribe any (not told any more) and destroy the event itself (ends the call). An error
/// in one handler reaches the log and does not keep the others from being told. For the main thread only.
template <class... Args>
class Event
{
public:
    using Handler = std::function<void(Args...)>;

    constexpr Event() = default; // no work at program start
    Event(const Event&) = delete;
    Event& operator=(const Event&) = delete;
    ~Event()
    {
        if (m_List)
            m_List->handlers.clear();
    }

    Subscription Subscribe(Handler handler)
    {
        if (!m_List)
            m_List = std::make_shared<List>();
        if (m_List->calls == 0)
            std::erase_if(m_List->handlers, [](const auto& handler) { return handler.expired(); });
        auto kept = std::make_shared<Handler>(std::move(handler));
        m_List->handlers.push_back(kept);
        return Subscription(std::move(kept));
    }

    void operator()(Args... args)
    {
        const std::shared_ptr<List> list = m_List; // outlives the event
        if (!list)
            return;
        ++list->calls;
        const size_t count = list->handlers.size();
        for (size_t i = 0; i < count && i < list->handlers.size(); ++i)
            if (const std::shared_ptr<Handler> handler = list->handlers[i].lock()) {
                try {
                    (*handler)(args...);
                } catch (...) {
                    Log::CurrentException();
                }
            }
        --list->calls;
    }

private:
    struct List
    {
        std::vector<std::weak_ptr<Handler>> handlers;
        int calls = 0; ///< running now; places in the list stay the same meanwhile
    };
    std::shared_ptr<List> m_List;
};
