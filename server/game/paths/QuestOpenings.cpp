/*
 * Opens a quest outside its schedule for a key or for hard currency. Both paths run through one
 * function and differ only in the good, the price column and the shortage code. The quest's book
 * keeps the time and the count of openings, which together enforce the daily limit.
 */
#include "server/game/Area.h"
#include "server/game/GameDay.h"
#include "server/game/Schedules.h"
#include "server/game/quests/QuestBooks.h"

namespace server {

namespace {

constexpr int TOO_FEW_KEYS = 10610101;
constexpr int TOO_FEW_GEMS = 10610102;
constexpr int NOT_OFFERED = 10610103;
constexpr int NO_MORE_TODAY = 10610104;

// The count needs no reset at midnight: three openings made yesterday read as 0 today, and the
// next one stores 1.
int countToday(const Call& call, const Row& questBook)
{
    const bool isToday = GameDay::at(questBook.time(book::OPENED_AT)).getText() == GameDay::at(call.now).getText();
    return isToday ? questBook.integer(book::OPENED_COUNT) : 0;
}

// Lets a quest be ridden for an hour, outside its schedule. While it is open, nothing is taken again.
void openForAnHour(Call& call, Good good, const char* priceKey, int shortageCode)
{
    const std::string id = call.params.text("quest_id");
    const Row rule = call.tables.find("quest_open", id);
    require(rule && isOnSchedule(call.tables, rule, call.now), NOT_OFFERED, "no key fits now");
    // This must precede findBook, or a quest just reached could still count as locked.
    openReachedQuests(call);
    const Row questBook = findBook(call.player, id);
    require(questBook, NOT_OPEN, "the quest is locked");
    if (isOpenedByKey(call, id))
        return call.send("quest_book", questBook);
    require(!isInSeason(call, findQuest(call.tables, id, call.params.text("section_id"))), NOT_OFFERED,
        "the quest is open without one");

    const int count = countToday(call, questBook);
    // With a limit of 3, a count of 2 passes and becomes 3, and the next call is refused.
    require(count < rule.integer("daily_limit"), NO_MORE_TODAY, "not again today");
    take(call, { good, rule.integer(priceKey) }, shortageCode);
    questBook.setTime(book::OPENED_AT, call.now);
    questBook.set(book::OPENED_COUNT, count + 1);
    call.send("quest_book", questBook);
}

}

Area areaOfQuestOpenings()
{
    return {
        .paths = {
            { "quest/open/key", [](Call& call) { openForAnHour(call, Good::QuestKey, "key", TOO_FEW_KEYS); } },
            { "quest/open/hc", [](Call& call) { openForAnHour(call, Good::Hc, "hc", TOO_FEW_GEMS); } },
        },
    };
}

}
