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
    watch.hasChanged();
    show();
    node.unschedule(TASK);
    node.scheduleEveryFrame(TASK, [watch, show = std::move(show)](float) mutable {
        if (watch.hasChanged())
            show();
    });
}

}
