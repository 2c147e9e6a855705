#include "server/game/Paths.h"

namespace server {

// Counts from the step that the client names, so that a call which is repeated after a lost answer skips none.
void advanceTutorial(Call& call)
{
    korvan::json::set(
        call.player->row("user_info"), "tutorial_progress", call.integer("current_tutorial_progress") + 1);
    call.send("user_info");
}

}
