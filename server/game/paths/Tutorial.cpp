#include "server/game/Area.h"

namespace server {

namespace {

// Counts from the step that the client names, so that a call which is repeated after a lost answer skips none.
void advanceTutorial(Call& call)
{
    call.player.info().set("tutorial_progress", int64_t(call.params.integer("current_tutorial_progress")) + 1);
    call.send("user_info");
}

}

Area areaOfTutorial()
{
    return { { { "tutorial/progress", advanceTutorial } } };
}

}
