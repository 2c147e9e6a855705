/*
 * Checks the result, settles the charge and the counted play, pays or notes the loss, and tells
 * the areas, in that order.
 */
#include "server/game/quests/End.h"

#include "server/game/Area.h"
#include "server/game/answerAgain.h"
#include "server/game/quests/Payout.h"
#include "server/game/quests/QuestBooks.h"
#include "server/game/quests/Start.h"

namespace server {

void endRun(Call& call)
{
    Run run = Run::findNamed(call);
    if (const Row first = run.record.object("answer"))
        return answerAgain(call, first);

    const std::string result = call.params.text("result_type");
    require(result == "win" || result == "lose", BAD_REQUEST, "neither won nor lost");
    run.record.set("is_won", result == "win");
    call.send("user_info");
    call.send("hard_currency");
    chargeAgain(call, run);
    if (isGuestIn(run.record, call.player)) // who may have left before the start, so the play counts only now
        countPlay(call, run.place.quest, "start");
    if (run.isWon())
        payWin(call, run);
    else
        noteLoss(call, run);
    tellAreas(&Area::onQuestEnd, call, run);
    tellAreas(&Area::onQuestPaid, call);
    // Stored last, so that the copy holds what the payout and the areas added. A repeated request
    // finds it at the top and returns before anything is charged or paid.
    run.record.set("answer", json::deepCopy(call.answer));
}

}
