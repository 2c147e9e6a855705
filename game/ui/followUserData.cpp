/*
 * Runs a display function once, then again on the frames in which the watch notices a change.
 */
#include "game/ui/followUserData.h"

#include "engine/scene/Node.h"
#include "game/userdata/UserDataWatch.h"

namespace korvan {

namespace {
constexpr char TASK[] = "followUserData";
}

void followUserData(engine::Node& node, std::function<void()> show)
{
    UserDataWatch watch;
    // Takes in the changes up to now before `show` reads the data, so that the first frame doesn't
    // repeat it, while a change made during `show` is still noticed.
    watch.noticeChange();
    show();
    node.unschedule(TASK);
    const auto follow = [watch, show = std::move(show)](float) mutable {
        if (watch.noticeChange())
            show();
    };
    node.scheduleEveryFrame(TASK, follow, engine::Phase::Bindings);
}

}
