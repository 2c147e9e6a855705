#include "server/game/Area.h"

namespace server {

namespace {

Row findLesson(Call& call, int step)
{
    const auto steps =
        call.tables.find("tutorial_sequence", call.player.info().text("tutorial_sequence_id")).list("contents");
    return step >= 0 && step < std::ssize(steps) ? call.tables.find("tutorial_content", steps[step].text("content_id"))
                                                 : Row();
}

// Counts from the step that the client names, so that a call which is repeated after a lost answer skips none.
void advanceTutorial(Call& call)
{
    const Row info = call.player.info();
    const int step = call.params.integer("current_tutorial_progress");
    if (const Row lesson = findLesson(call, step); lesson && step == info.integer("tutorial_progress"))
        tellAreas(&Area::onLessonEnd, call, lesson);
    info.set("tutorial_progress", int64_t(step) + 1);
    call.send("user_info");
}

}

Area areaOfTutorial()
{
    return { { { "tutorial/progress", advanceTutorial } } };
}

}
