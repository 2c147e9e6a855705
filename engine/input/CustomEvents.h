#pragma once

#include <functional>
#include <memory>
#include <string_view>

namespace engine {

// Sent when the GL context has been made anew, and programs must be built again.
inline constexpr std::string_view EVENT_COME_TO_FOREGROUND = "event_come_to_foreground";

// A listener hears its event for as long as somebody keeps this.
using Subscription = std::shared_ptr<void>;

// Named events on the engine thread. They arrive whatever has been done to the input.
[[nodiscard]] Subscription subscribe(std::string_view event, std::function<void()> listener);
void announce(std::string_view event);

}
