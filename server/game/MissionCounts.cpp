/*
 * Measures a player's progress on a mission condition by looking the condition up in a table that
 * pairs each one with a counting function. The counts are worked out from the player's rows and
 * notes on each request; only the number of rewards taken today is kept as a counter, which
 * noteMissionReward() raises.
 */
#include "server/game/MissionCounts.h"

#include "game/master/home/HomeOrderCondition.h"
#include "server/game/GameDay.h"

#include <algorithm>

namespace server {

namespace {

int numberOfPlayer(Call& call, const char* key)
{
    return call.player.info().integer(key);
}

int countClearedQuests(Call& call)
{
    int cleared = 0;
    for (const Row& quest : call.player.rows("quest_book"))
        cleared += quest.text("a") == "cleared";
    // A comparison adds 1 when it holds and 0 when it doesn't.
    return cleared;
}

int getHighestUnitLevel(Call& call)
{
    // Starting at 0 makes this the answer for an empty box.
    int highest = 0;
    for (const Row& unit : call.player.rows("unit_box"))
        highest = std::max(highest, unit.integer("b"));
    return highest;
}

// Of this month, which is all that is kept.
json_t* getSignedDays(Call& call)
{
    const Row notes = call.player.notes;
    // The stored days are bare numbers without a month, so they mean something only while the
    // stored date is in the current month.
    bool isCurrent = notes.text("sign_in.date").starts_with(GameDay::at(call.now).getMonthText());
    return isCurrent ? notes.value("sign_in.signed_days") : nullptr;
}

int countSignedDays(Call& call, std::time_t start)
{
    const GameDay first = GameDay::at(start);
    // A mission that began in another month counts from day 1. One that began on the 10th of this
    // month, with signs on days 3, 10 and 12, counts 2.
    const int firstDay = first.getMonthText() == GameDay::at(call.now).getMonthText() ? first.day : 1;
    int signs = 0;
    for (json_t* day : json::items(getSignedDays(call)))
        signs += json_integer_value(day) >= firstDay;
    return signs;
}

int countRewardsOfToday(Call& call)
{
    // The day is part of the key, so a count kept under an earlier day isn't found.
    return call.player.notes.integer("mission_rewards." + GameDay::at(call.now).getText());
}

using enum korvan::HomeOrderCondition;

constexpr struct {
    korvan::HomeOrderCondition condition;
    // A plain function pointer, so the lambdas below can't capture anything. SIGNED_TODAY passes
    // the current time as the start, which leaves out the days before today.
    int (*count)(Call&, std::time_t start);
} COUNTS[] = {
    { VISIT, [](Call&, std::time_t) { return 1; } },
    { PLAYER_LEVEL, [](Call& call, std::time_t) { return numberOfPlayer(call, "level"); } },
    { SC1_HELD, [](Call& call, std::time_t) { return numberOfPlayer(call, "sc1"); } },
    { UNITS_OWNED, [](Call& call, std::time_t) { return static_cast<int>(call.player.rows("unit_box").size()); } },
    { UNIT_LEVEL, [](Call& call, std::time_t) { return getHighestUnitLevel(call); } },
    { QUESTS_CLEARED, [](Call& call, std::time_t) { return countClearedQuests(call); } },
    { DAYS_SIGNED, countSignedDays },
    { SIGNED_TODAY, [](Call& call, std::time_t) { return countSignedDays(call, call.now); } },
    { REWARDS_TODAY, [](Call& call, std::time_t) { return countRewardsOfToday(call); } },
};

}

int countCondition(Call& call, std::string_view condition, std::time_t start)
{
    // UNKNOWN has no entry in COUNTS, so an unfamiliar word falls through to the 0 below.
    const auto wanted = korvan::valueOf(korvan::HOME_ORDER_CONDITIONS, condition, UNKNOWN);
    for (const auto& known : COUNTS) {
        if (known.condition == wanted)
            return known.count(call, start);
    }
    return 0;
}

void noteMissionReward(Call& call)
{
    // The old count is read before the object is replaced as a whole, which also drops the counts
    // of earlier days.
    auto today = json::object({ { GameDay::at(call.now).getText(), countRewardsOfToday(call) + 1 } });
    call.player.notes.set("mission_rewards", today);
}

}
