#include "game/ui/widgets/stepWhileHeld.h"

namespace korvan {

using namespace engine;

namespace {
constexpr float SECONDS_BEFORE_REPEAT = 0.5f;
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
    const auto repeat = [=, &button](float) { button.isVisibleInTree() ? step() : stop(); };
    button.enableDoubleTapPrevension(false);
    button.addHandler(TouchDown, [=, &button](Control&, ControlEvent) {
        button.scheduleOnce(HOLD, SECONDS_BEFORE_REPEAT, [=, &button] { button.scheduleEveryFrame(REPEAT, repeat); });
        step();
    });
    button.addHandler(
        DragExit | TouchUpInside | TouchUpOutside | TouchCancel, [stop](Control&, ControlEvent) { stop(); });
}

}
