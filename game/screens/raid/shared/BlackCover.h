#pragma once

#include "engine/actions/Actions.h"
#include "engine/graphics/nodes/ColorLayer.h"

namespace korvan {

// Lies clear over a raid's screen, and turns black before another scene takes its place.
class BlackCover : public engine::ColorLayer {
public:
    static engine::Ref<BlackCover> create() { return engine::make<BlackCover>(); }

    bool isClosing() const { return closing; }

    // Once: later calls do nothing.
    void close(std::function<void()> onClosed)
    {
        if (std::exchange(closing, true))
            return;
        using namespace engine::actions;
        runAction(sequence({ fadeIn(FADE_SECONDS), after(FADE_SECONDS, std::move(onClosed)) }));
    }

    // For a way that leads nowhere.
    void open()
    {
        closing = false;
        setOpacity(0);
    }

private:
    static constexpr float FADE_SECONDS = 0.1f;

    bool closing = false;
};

}
