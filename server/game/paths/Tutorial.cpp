#include "server/game/Area.h"
#include "server/game/Lessons.h"
#include "server/game/answerAgain.h"

namespace server {

namespace {

constexpr char LAST_ANSWER[] = "lesson_answer";

// The client names the step that it has finished. When it names the one before the current, it hasn't heard the answer.
void advanceTutorial(Call& call)
{
    const Row info = call.player.info();
    const int current = info.integer("tutorial_progress");
    const int finished = call.params.integer("current_tutorial_progress");
    if (finished == current - 1)
        return answerAgain(call, call.player.notes.object(LAST_ANSWER));

    const Row step = findLessonStep(call);
    require(step && finished == current, BAD_REQUEST, "not the player's lesson");
    require(isOpenStep(call, step), NOT_OPEN, "the lesson is yet to come");

    Row lesson = call.tables.find("tutorial_content", step.text("content_id"));
    tellAreas(&Area::onLessonEnd, call, lesson);
    info.set("tutorial_progress", current + 1);
    call.send("user_info");
    call.player.notes.set(LAST_ANSWER, json::deepCopy(call.answer));
}

}

Area areaOfTutorial()
{
    return { { { "tutorial/progress", advanceTutorial } } };
}

}
