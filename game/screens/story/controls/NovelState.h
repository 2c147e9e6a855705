#pragma once

#include <algorithm>
#include <utility>

namespace korvan {

// Whether a story's reader is awake. A while after the last touch the buttons fade, and the touch that brings them back
// does nothing else; also in a story that has no buttons.
class NovelState {
public:
    bool getVisibleButtons() const { return idleSeconds < FADE_DELAY; }
    float getButtonOpacity() const { return std::clamp(1 - (idleSeconds - FADE_DELAY) / FADE_SECONDS, 0.f, 1.f); }

    void pass(float seconds) { idleSeconds += seconds; }
    // False when the touch was needed to bring them back.
    bool noteTouch() { return std::exchange(idleSeconds, 0.f) < FADE_DELAY; }

private:
    static constexpr float FADE_DELAY = 4;
    static constexpr float FADE_SECONDS = 1.2f;

    float idleSeconds = 0;
};

}
