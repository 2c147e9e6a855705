/*
 * Makes a button repeat with two timers on the button itself: a press steps once and starts the
 * hold timer, which in turn starts a repeat in every frame. Letting go or dragging out cancels
 * both, whichever is running.
 */
#include "game/ui/widgets/stepWhileHeld.h"

#include "engine/frame/Scheduler.h"

#include <algorithm>

namespace korvan {

using namespace engine;

namespace {
constexpr float SECONDS_BEFORE_REPEAT = 0.5f;
constexpr int MOST_STEPS = 3; // in one frame: a hitch doesn't run past what the player sees
constexpr std::string_view HOLD = "hold";
constexpr std::string_view REPEAT = "repeat";
}

void stepWhileHeld(Button& button, std::function<void()> step)
{
    using enum ControlEvent;
    const auto stop = [&button] {
        button.unschedule(HOLD);
        button.unschedule(REPEAT);
    };
    const auto repeat = [=, &button](float) {
        // A frame that covers two scheduler steps makes two steps here, and one that covers ten
        // makes three.
        for (int left = std::min(Scheduler::getInstance().getSteps(), MOST_STEPS); left > 0; --left) {
            // Looked at before each step, as the one before may just have hidden the button.
            if (!button.isVisibleInTree())
                return stop();
            step();
        }
    };
    button.enableDoubleTapPrevension(false);
    button.addHandler(TouchDown, [=, &button](Control&, ControlEvent) {
        button.scheduleOnce(HOLD, SECONDS_BEFORE_REPEAT, [=, &button] { button.scheduleEveryFrame(REPEAT, repeat); });
        step();
    });
    button.addHandler(
        DragExit | TouchUpInside | TouchUpOutside | TouchCancel, [stop](Control&, ControlEvent) { stop(); });
}

}
