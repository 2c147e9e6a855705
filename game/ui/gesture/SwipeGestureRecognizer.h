#pragma once

#include "game/ui/gesture/GestureRecognizer.h"

#include <optional>

namespace korvan {

struct SwipeGesture {
    enum Direction { RIGHT = 1, LEFT = 2, UP = 4, DOWN = 8 };

    Direction direction;
    engine::Point location; // where it began
};

// Recognises a touch that stays in the frame and covers 60 points within 300 ms.
class SwipeGestureRecognizer : public GestureRecognizer {
public:
    using Target = std::function<void(const SwipeGesture&)>;

    static engine::Ref<SwipeGestureRecognizer> create() { return engine::make<SwipeGestureRecognizer>(); }

    void setTarget(Target newTarget) { target = std::move(newTarget); }

    // The allowed directions, joined with |. None at first.
    int getDirection() const { return directions; }
    void setDirection(int allowed) { directions = allowed; }

    // Sideways goes before up and down, even when it isn't allowed.
    std::optional<SwipeGesture::Direction> checkSwipeDirection(engine::Point start, engine::Point end) const;

protected:
    bool onTouchBegan(const engine::Touch& touch) override;
    void onTouchEnded(const engine::Touch& touch) override;

private:
    Target target;
    int directions = 0;
};

}
