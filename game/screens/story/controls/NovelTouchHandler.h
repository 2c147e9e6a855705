#pragma once

#include <functional>
#include <utility>

namespace korvan {

// Whatever in a story waits for the reader's tap.
class NovelTouchHandler {
public:
    virtual void processTap(bool playSound) = 0;
    virtual ~NovelTouchHandler() = default;
};

// Waits for one tap, and shows nothing.
class NovelTouchDummyHandler final : public NovelTouchHandler {
public:
    explicit NovelTouchDummyHandler(std::function<void()> onTapped = {})
        : callback(std::move(onTapped))
    {
    }

    void processTap(bool) override
    {
        if (const auto onTapped = std::exchange(callback, nullptr))
            onTapped();
    }

private:
    std::function<void()> callback;
};

}
