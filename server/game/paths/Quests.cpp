/*
 * Runs a quest from its start through paid continues, and tells the device which quests it can't
 * resume. A start is checked, drawn, recorded and passed to the other areas before it is charged.
 * Continues are counted in the run's record, so a report that arrives twice is paid for once. A
 * starter file can mark quests as cleared in advance.
 */
#include "server/game/Area.h"
#include "server/game/quests/Draws.h"
#include "server/game/quests/End.h"
#include "server/game/quests/QuestBooks.h"
#include "server/game/quests/Start.h"

#include <map>

namespace server {

namespace {

constexpr int ALREADY_CONTINUED = 10400101;
constexpr int CONTINUE_PRICE = 1;

void startQuest(Call& call)
{
    Run run = Run::describe(call);
    // A repeated start announces the run that already exists, so no second one is drawn.
    if (auto repeated = findRepeated(call, run)) {
        chargeAgain(call, *repeated);
        return announce(call, *repeated);
    }

    giveBackPrice(call);
    admit(call, run);
    run.stamina = getStaminaCost(call, run);
    run.record.set("has_strong_supporter", call.params.integer("supporter_is_strong") != 0);
    begin(call, run, drawEnemies(call, run).get());
    // The hooks may still refuse, as the raids' does for a full battle, so the charge waits until
    // they have all agreed.
    tellAreas(&Area::onQuestStart, call, run);
    charge(call, run);
    announce(call, run);
}

// The count may skip numbers, since free continues are never reported.
void continueRun(Call& call)
{
    const Run run = Run::findNamed(call);
    const int count = call.params.integer("retry_count");
    require(!run.record.has("answer"), BAD_REQUEST, "the run is over");
    require(run.place.quest.flag("can_continue") && !run.record.has("raid_id"), BAD_REQUEST, "it can't be continued");
    // With 2 stored, a report of 4 passes and stores 4 for the price of one continue. The same
    // report again is refused before anything is taken.
    require(count > run.record.integer("retry_count"), ALREADY_CONTINUED, "that continue is counted");
    take(call, { Good::Hc, CONTINUE_PRICE });
    run.record.set("retry_count", count);
}

// It is asked when a continue's answer was lost, and with it the news of the gem.
void countContinues(Call& call)
{
    call.answer.set("retry_count", Run::findOpen(call.player).integer("retry_count"));
    call.send("hard_currency");
}

// A run of these that was interrupted can't be resumed.
void listProhibitedQuests(Call& call)
{
    std::map<std::string, bool> canOpen;
    // A quest may stand in several places. It starts as false here, and one place that isn't
    // closed for good is enough to keep it off the list.
    for (const QuestPlace& place : listQuests(call.tables))
        canOpen[place.quest.text("id")] |= !isClosedForGood(call, place);

    auto prohibited = json::array();
    for (const auto& [id, isPossible] : canOpen) {
        if (!isPossible)
            json::append(prohibited, id);
    }
    call.answer.set("prohibited_quest_id_list", prohibited);
}

void describeQuests(Call& call)
{
    giveBackPrice(call);
    openReachedQuests(call);
    listProhibitedQuests(call);
}

void clearStarterQuests(Call& call, const Row& file)
{
    if (!file.has("cleared"))
        return;
    for (const QuestPlace& place : listQuests(call.tables)) {
        const std::string id = place.quest.text("id");
        // The file may name a quest itself or the whole scenario around it.
        if (file.lists("cleared.quests", id) || file.lists("cleared.scenarios", place.scenario.text("id"))) {
            openQuest(call, id);
            markBook(call, place, book::CLEARED);
        }
    }
}

}

Area areaOfQuests()
{
    return {
        .paths = {
            { "quest/start", startQuest },
            { "quest/end", endRun },
            { "quest/retry", continueRun },
            { "quest/retry_count", countContinues },
        },
        .onUserData = describeQuests,
        .onStarterFile = clearStarterQuests,
    };
}

}
