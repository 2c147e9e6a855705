/*
 * Decides which gachas the player is offered now, and counts the draws. isOffered asks four
 * things: whether a menu lists the gacha, whether it is in time, whether draws are left, and
 * whether its loop has come round to it. The last two read what countDraw has written, so a draw
 * can hide one gacha and bring up the next. Maintenance is a question of its own, which isOffered
 * doesn't ask.
 */
#include "server/game/gacha/Offers.h"

#include "game/userdata/clock/Time.h"
#include "server/ReadFile.h"
#include "server/game/Schedules.h"
#include "server/game/quests/QuestBooks.h"

#include <algorithm>

namespace server {

namespace {

constexpr char COUNTS[] = "lottery_count"; // the section, and the list in its one row

// A welcome gacha asks about the day on which the player has registered.
bool isInTime(Call& call, const Row& gacha)
{
    // The period is in hours. With 72, the gacha runs from registration until just before 72 hours
    // have passed, provided that its schedule covers the moment of registration. With 0, only the
    // schedule counts, as of now.
    const std::time_t period = gacha.integer("period_after_registration") * korvan::Time::HOUR;
    const std::time_t registeredAt = call.player.info().time("created_at");
    return isOnSchedule(call.tables, gacha, period > 0 ? registeredAt : call.now)
        && (period <= 0 || (call.now >= registeredAt && call.now < registeredAt + period));
}

bool hasDrawsLeft(const Player& player, const Row& gacha)
{
    const int limit = gacha.integer("lottery_count");
    // A limit of 0 or less means no limit.
    return limit <= 0 || findDraws(player, gacha.text("id")).integer("count") < limit;
}

bool isTurnOfLoop(const Player& player, const Row& gacha)
{
    std::vector<std::string> steps = gacha.texts("loop_gacha_master_ids");
    if (steps.empty())
        return true;
    int draws = 0;
    // A gacha may fill several steps, and the set keeps its draws from being added more than once.
    // With the steps A, A, B, two multiple draws of A give 2 % 3 = 2, the turn of B; a draw of B
    // makes it 3 and leads back to A. Single draws don't move the loop.
    for (const std::string& id : std::set(steps.begin(), steps.end()))
        draws += findDraws(player, id).integer("multiple");
    return steps[static_cast<size_t>(draws) % steps.size()] == gacha.text("id");
}

// The ordinary menu lists a gacha without a type, a ring shop those that it names.
bool isListed(Call& call, const Row& gacha)
{
    return gacha.text("gacha_menu_type").empty()
        || std::ranges::any_of(call.tables.all("ring_shop"),
            [&](const Row& shop) { return shop.lists("gacha_ids", gacha.text("id")) && isRingShopOpen(call, shop); });
}

}

bool isOffered(Call& call, const Row& gacha)
{
    return isListed(call, gacha) && isInTime(call, gacha) && hasDrawsLeft(call.player, gacha)
        && isTurnOfLoop(call.player, gacha);
}

bool isUnderMaintenance(Call& call, const Row& gacha)
{
    // Read anew at each call, so a change to the file counts at once.
    const Row file = json::parse(readFile(call.world.maintenanceFile).value_or(""));
    return std::ranges::any_of(file.list("feature"), [&](const Row& closed) {
        return closed.text("type") == "gacha" && closed.text("master_id") == gacha.text("id");
    });
}

Row findDraws(const Player& player, const std::string& gachaId)
{
    for (const Row& counts : player.rows(COUNTS)) {
        for (const Row& draws : counts.list(COUNTS)) {
            if (draws.text("gacha_id") == gachaId)
                return draws;
        }
    }
    return {};
}

void countDraw(Call& call, const std::string& gachaId, bool isSingle)
{
    const Row counts = call.player.row(COUNTS);
    if (!findDraws(call.player, gachaId))
        counts.append(COUNTS, json::object({ { "gacha_id", gachaId } }));
    counts.set("user_id", call.player.id);

    // Looked up again, so that the numbers go into the entry in the list, whether old or just
    // appended. Of these, "count" is held against the limit and "multiple" moves the loop.
    const Row draws = findDraws(call.player, gachaId);
    draws.set("count", draws.integer("count") + 1);
    draws.set("single", draws.integer("single") + (isSingle ? 1 : 0));
    draws.set("multiple", draws.integer("multiple") + (isSingle ? 0 : 1));
    call.send(COUNTS);
}

bool isRingShopOpen(Call& call, const Row& shop)
{
    // A shop that names no quests is open whenever its schedule is; otherwise the player needs the
    // book of each.
    return isOnSchedule(call.tables, shop, call.now)
        && std::ranges::all_of(shop.texts("visible_quest_master_id_list"),
            [&](const std::string& questId) { return bool(findBook(call.player, questId)); });
}

}
