/*
 * Runs a quest that a host plays with up to two guests. The host's start request writes one
 * record, draws one set of enemies and begins a run for each member, whose answers are gathered
 * under their player ids in the host's answer. At the end of a shared run that was won, a player
 * is paid for the partners who stayed, and a guest may also earn a gem for helping the host. The
 * run's record carries the host, the members and whether the quest was new to the host from the
 * start to that payment.
 */
#include "server/game/Area.h"
#include "server/game/GameDay.h"
#include "server/game/quests/Draws.h"
#include "server/game/quests/End.h"
#include "server/game/quests/QuestBooks.h"
#include "server/game/quests/Start.h"
#include "server/game/state/Friendships.h"

#include <algorithm>

namespace server {

namespace {

constexpr size_t MOST_MEMBERS = 3;
constexpr int FIRST_MEETING_GEMS = 1;
constexpr int ASSIST_GEMS = 1;
constexpr int ASSISTS_A_DAY = 3;
constexpr double LUCKY_PERCENT = 20;

// How often the player was rewarded today for helping a host to a first clear.
Row sendAssists(Call& call)
{
    constexpr char SECTION[] = "multi_quest_assist_bonus";
    const Row assists = call.player.row(SECTION);
    // The count belongs to the stored date, so the first call on another game day starts again
    // from 0. Callers that compare the count with the daily limit must get the row from here, or
    // they could compare yesterday's.
    if (const std::string today = GameDay::at(call.now).getText(); assists.text("date") != today) {
        assists.set("date", today);
        assists.set("current_count", 0);
    }
    assists.set("max_count", ASSISTS_A_DAY);
    call.send(SECTION, assists);
    return assists;
}

// The host first.
std::vector<std::string> readMembers(const Call& call)
{
    std::vector<std::string> ids = call.params.texts("guest_user_ids");
    ids.insert(ids.begin(), call.player.id);
    // The host is already in the list, so a limit of 3 leaves room for two guests.
    require(ids.size() <= MOST_MEMBERS, BAD_REQUEST, "too many guests");
    for (const std::string& id : ids)
        require(call.findPlayer(id) && std::ranges::count(ids, id) == 1, BAD_REQUEST, "a guest is unknown or doubled");
    return ids;
}

// The host's device passes a guest's part on, so it holds no rows but the signature that the run's end must name.
void keepOnlySignature(Call& guest)
{
    const Row info = guest.player.info();
    const auto kept =
        json::object({ { "id", info.text("id") }, { "quest_reward_signature", info.text("quest_reward_signature") } });
    // This changes the guest's answer only; the rows that the guest's run has written for the
    // player stay as they are.
    guest.answer.erase("quest_book");
    guest.answer.set("user_info", json::array({ json::object({ { "operation", "update" }, { "data", kept } }) }));
}

void announceTo(Call& host, Call& member, const Run& run)
{
    announce(member, run);
    // The host's own part stays whole. A guest's must be cut down before it is put into the host's
    // answer below.
    if (member.player.id != host.player.id)
        keepOnlySignature(member);
    host.answer.set(member.player.id, member.answer.get());
}

// Answers a repeated start from the runs that are already open, without drawing enemies or
// beginning anything anew.
void announceAgain(Call& call, const Run& asked)
{
    for (const std::string& id : asked.record.texts("members")) {
        Call theirs = call.onBehalfOf(call.findPlayer(id));
        const Row open = Run::findOpen(theirs.player);
        // The open run must still be one that this host started; a guest who has since begun a run
        // with somebody else fails here.
        require(open.text("host") == call.player.id, BAD_REQUEST, "a guest has left that run");
        // The repeated request may bring another session id, so the stored record takes it over
        // before the run is built from it and announced.
        open.set("qsid", asked.record.text("qsid"));
        const Run run(call.tables, open);
        chargeAgain(theirs, run);
        announceTo(call, theirs, run);
    }
}

// Only the host pays. All fight the same enemies, each for rewards of their own.
void startTogether(Call& call)
{
    Run asked = Run::describe(call);
    require(!call.params.text("qsid").empty(), BAD_REQUEST, "no session id");
    asked.record.set("host", call.player.id);
    asked.record.set("members", readMembers(call));
    // Noted at the start, because the host may have cleared the quest by the time a guest's end is
    // handled; payAssist() reads this value and not the host's present state.
    asked.record.set("is_new_to_host", !isCleared(call.player, asked.place));
    // This must come before the price is given back, the run admitted and the enemies drawn, as a
    // repeated start is to find the first one's runs intact.
    if (findRepeated(call, asked))
        return announceAgain(call, asked);

    giveBackPrice(call);
    admit(call, asked);
    asked.stamina = getStaminaCost(call, asked);
    charge(call, asked);
    // Drawn once, outside the loop, so that each member's run begins with the same enemies.
    const korvan::JsonPtr enemies = drawEnemies(call, asked);
    for (const std::string& id : asked.record.texts("members")) {
        Call theirs = call.onBehalfOf(call.findPlayer(id));
        // A row is a handle on shared JSON. Without a copy for each member, what one run writes
        // into its record would show up in the others.
        const Run run(call.tables, json::deepCopy(asked.record));
        openReachedQuests(theirs);
        begin(theirs, run, enemies.get());
        announceTo(call, theirs, run);
    }
}

// A partner brings one more of what the last enemy drops, and with luck two.
void payCompanyDrops(Call& call, const Run& run)
{
    const std::vector<Row> enemies = run.record.list("drawn.enemy_list");
    // A run without enemies yields an empty row and so no kind, which ends the loop below before
    // anything is given.
    const Row last = enemies.empty() ? Row() : call.tables.find("enemy", enemies.back().text("enemy_master_id"));
    const std::string kind = last.text("drop_unit_master_id");
    // The first round is certain and the second needs luck. As this is called once for each
    // partner, two partners bring at least 2 and at most 4 units.
    for (bool isLuck : { false, true }) {
        if (kind.empty() || (isLuck && !call.chance(LUCKY_PERCENT)))
            return;
        const Given given = give(call, { Good::Unit, 1, kind });
        call.answer.append("quest_reward",
            json::object({ { "type", "unit" }, { "unit_master_id", kind }, { "level", 1 }, { "skill_level", 1 },
                { "first_gained", given.isFirst }, { "is_multi", true }, { "is_luck_reward", isLuck } }));
    }
}

void payPartner(Call& call, const std::string& partnerId)
{
    const int tip = getTip(call.player, partnerId);
    give(call, { Good::Sc2, tip });
    call.answer.open("gain_sc2_list").set(partnerId, tip);
    // The tip above is paid for every shared win, but the gem only for the first one with this
    // partner, whose id is kept in the player's notes from then on.
    if (call.player.notes.lists("ridden_with", partnerId))
        return;
    call.player.notes.append("ridden_with", partnerId);
    give(call, { Good::Hc, FIRST_MEETING_GEMS });
    call.answer.append("first_matching_user_ids", partnerId);
}

// The lobby promises it to every guest, also to those to whom the quest is new.
void payAssist(Call& call, const Run& run)
{
    // The host gets nothing here, and neither does a guest if the host had cleared the quest
    // before the start.
    if (run.record.text("host") == call.player.id || !run.record.flag("is_new_to_host"))
        return;
    const Row assists = sendAssists(call);
    // The count is raised only when a gem is paid: it goes from 0 to 3 over three assists, and the
    // fourth on the same day ends here.
    if (assists.integer("current_count") >= ASSISTS_A_DAY)
        return;
    assists.set("current_count", assists.integer("current_count") + 1);
    give(call, { Good::Hc, ASSIST_GEMS });
    call.answer.set("assist_bonus", json::object({ { "type", "hc" }, { "amount", ASSIST_GEMS } }));
}

// The request names those who stayed to the end; only members of the run count.
void payCompany(Call& call, Run& run)
{
    if (!run.isShared() || !run.isWon())
        return;
    // Both are set before the loop, so a win after which no partner stayed still answers with an
    // empty object and an empty list.
    call.answer.set("gain_sc2_list", json::object());
    call.answer.set("first_matching_user_ids", json::array());
    // Walking the record's members and not the request's ids also means that an id named twice in
    // the request is paid once.
    for (const std::string& id : run.record.texts("members")) {
        if (id == call.player.id || !call.params.lists("other_user_ids", id))
            continue;
        payPartner(call, id);
        payCompanyDrops(call, run);
    }
    payAssist(call, run);
}

}

Area areaOfSharedQuests()
{
    return {
        .paths = {
            { "multi/quest/refresh_data", [](Call& call) { sendAssists(call); } },
            { "multi/quest/start", startTogether },
            { "multi/quest/end", endRun },
            { "multi/quest/reward_result", [](Call&) { } }, // the result is over; the end has paid it all
        },
        .onQuestEnd = payCompany,
    };
}

}
