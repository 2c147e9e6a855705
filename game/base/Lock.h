#pragma once

#include "game/base/callIfSet.h"

#include <memory>
#include <utility>

namespace korvan {

// Somebody waits for the end of whatever has a copy of this among its captures. `onEnd` is called once: as soon as a
// copy is called, or else when the last one has died, however that came. So nobody can forget to free who waits.
class Hold {
public:
    explicit Hold(std::function<void()> onEnd = {})
        : end(new Callback(std::move(onEnd)), [](Callback* left) {
            callIfSet(*left);
            delete left;
        })
    {
    }

    void operator()() const { callIfSet(std::exchange(*end, nullptr)); }
    // Nobody waits any more.
    void forget() const { *end = nullptr; }

private:
    friend class Lock;
    using Callback = std::function<void()>;
    std::shared_ptr<Callback> end;
};

// Bars the taps of a screen while something that one of them has begun is under way.
//
//     if (!lock.isHeld())
//         openScreen({ this, lock.hold() }, filesOf<GiftScene>(), make);
class Lock {
public:
    bool isHeld() const
    {
        const auto end = latest.lock();
        return end && *end;
    }

    // For what begins now, or goes on with what has begun.
    Hold hold()
    {
        Hold hold([] {});
        if (isHeld())
            hold.end = latest.lock();
        latest = hold.end;
        return hold;
    }

private:
    std::weak_ptr<Hold::Callback> latest;
};

}
