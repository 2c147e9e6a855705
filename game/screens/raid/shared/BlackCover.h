#pragma once

#include "engine/actions/Actions.h"
#include "engine/graphics/nodes/ColorLayer.h"
#include "game/base/callIfSet.h"

namespace korvan {

// Lies clear over a raid's screen. It turns black before another scene takes its place, and clears when one begins.
class BlackCover : public engine::ColorLayer {
public:
    using Callback = std::function<void()>;

    static constexpr float FADE_SECONDS = 0.1f;

    static engine::Ref<BlackCover> create() { return engine::make<BlackCover>(); }

    // Until it has cleared, the screen takes no touch.
    bool isUp() const { return up; }

    // Once: later calls do nothing until it is open again.
    void close(Callback onClosed, float seconds = FADE_SECONDS)
    {
        if (!std::exchange(up, true))
            fade(engine::actions::fadeIn(seconds), std::move(onClosed), seconds);
    }

    // From black, whatever it was before.
    void open(Callback onOpened = {}, float seconds = FADE_SECONDS)
    {
        turnBlack();
        const auto finish = [=, this] {
            up = false;
            callIfSet(onOpened);
        };
        fade(engine::actions::fadeOut(seconds), finish, seconds);
    }

    void turnBlack()
    {
        up = true;
        stopAllActions();
        setOpacity(255);
    }

private:
    void fade(engine::Ref<engine::Action> change, Callback then, float seconds)
    {
        using namespace engine::actions;
        runAction(sequence({ std::move(change), after(seconds, std::move(then)) }));
    }

    bool up = false;
};

}
