/*
 * Subscribers are held only weakly, so letting go of the returned handle ends a subscription.
 */
#include "engine/input/CustomEvents.h"

#include <string>
#include <vector>

namespace engine {

namespace {

struct Subscriber {
    std::string event;
    std::function<void()> listener;
};

constinit std::vector<std::weak_ptr<Subscriber>> subscribers;

}

Subscription subscribe(std::string_view event, std::function<void()> listener)
{
    std::erase_if(subscribers, [](const auto& subscriber) { return subscriber.expired(); });
    auto subscriber = std::make_shared<Subscriber>(std::string(event), std::move(listener));
    subscribers.push_back(subscriber);
    return subscriber;
}

void announce(std::string_view event)
{
    // Goes through a copy, since a listener may subscribe and change the list; the lock keeps the
    // one being called alive.
    for (auto& entry : std::vector(subscribers)) {
        if (auto subscriber = entry.lock(); subscriber && subscriber->event == event)
            subscriber->listener();
    }
}

}
