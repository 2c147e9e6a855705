#include "server/game/Area.h"
#include "server/game/quests/Run.h"

#include <algorithm>

// A raid is one record for all who ride in it: "host", "enemy_hp", "expired_at", "send_time", "rescue_target", and
// under "members" each rider's "user_name" and "score".
namespace server {

namespace {

constexpr char RAID[] = "raid";
constexpr int RAID_IS_OVER = 10650113;
constexpr int RAID_IS_BEATEN = 10650131;
constexpr std::time_t RAID_SECONDS = 3600;
constexpr std::string_view RESCUE_TARGETS[] = { "both", "friend", "not_friend" };

Row findRaid(const Call& call, const std::string& id)
{
    const Row raid = call.store.find(RAID, id);
    require(raid, BAD_REQUEST, "no such raid");
    return raid;
}

Row findMember(const Row& raid, const std::string& playerId)
{
    return json_object_get(raid.object("members"), playerId.c_str());
}

void checkRunning(const Call& call, const Row& raid)
{
    require(raid.integer("enemy_hp") > 0, RAID_IS_BEATEN, "the raid is beaten");
    require(call.now < raid.time("expired_at"), RAID_IS_OVER, "the raid is over");
}

// The room keeps the debuffs, and no snapshot tells of them.
korvan::JsonPtr describe(const Row& raid)
{
    auto scores = json::array();
    for (auto [id, member] : json::members(raid.object("members")))
        json::append(scores, member);
    return json::object({ { "raid_id", raid.text("raid_id") }, { "enemy_hp", raid.integer("enemy_hp") },
        { "enemy_debuff_list", json::array() }, { "enemy_debuff_hit_count_list", json::object() },
        { "raid_score_list", json::deepCopy(scores.get()) } });
}

int getFullHp(const Call& call, const Run& run)
{
    auto hpOf = [&](const std::string& enemyId) { return call.tables.find("enemy", enemyId).integer("max_hp"); };
    const Row battle = json_array_get(run.place.quest.value("quest_battles"), 0);
    const Row boss = json_array_get(run.record.value("drawn.enemy_list"), 0);
    int ofPhases = 0;
    for (const std::string& id : battle.texts("enemy_hp_phase_ids"))
        ofPhases += hpOf(call.tables.find("enemy_hp_phase", id).text("enemy_id"));
    return ofPhases > 0 ? ofPhases : hpOf(boss.text("enemy_master_id"));
}

// The first to start under a raid's id is its host.
void joinRaid(Call& call, Run& run)
{
    const std::string id = call.params.text("raid_id");
    if (id.empty())
        return;
    const Row raid = call.store.open(RAID, id);
    if (!raid.has("host")) {
        raid.set("raid_id", id);
        raid.set("host", call.player.id);
        raid.set("quest_id", run.getQuestId());
        raid.set("enemy_hp", getFullHp(call, run));
        raid.setTime("expired_at", call.now + RAID_SECONDS);
    }
    require(raid.text("quest_id") == run.getQuestId(), BAD_REQUEST, "the raid has another quest");
    checkRunning(call, raid);

    const Row member = raid.open("members").open(call.player.id);
    member.set("user_id", call.player.id);
    member.set("user_name", call.player.info().text("name"));
    member.set("score", member.integer("score"));
    if (raid.text("host") == call.player.id && std::ranges::count(RESCUE_TARGETS, call.params.text("rescue_target")))
        raid.set("rescue_target", call.params.text("rescue_target"));
    run.record.set("raid_id", id);
    run.record.object("drawn").set("raid", describe(raid));
}

// HP only falls and scores only rise.
void applyReport(const Row& raid, const Row& report)
{
    if (report.has("enemy_hp"))
        raid.set("enemy_hp", std::clamp(report.integer("enemy_hp"), 0, raid.integer("enemy_hp")));
    for (const Row& entry : report.list("raid_score_list")) {
        const Row member = findMember(raid, entry.text("user_id"));
        member.set("score", std::max(member.integer("score"), entry.integer("score")));
    }
}

void storeSnapshot(Call& call)
{
    const Row raid = findRaid(call, call.params.text("raid_id"));
    require(findMember(raid, call.player.id), BAD_REQUEST, "not a member of the raid");
    if (call.params.integer64("send_time") < raid.integer64("send_time"))
        return;
    // A clock that runs ahead would shut out every later snapshot.
    raid.set("send_time", std::min<int64_t>(call.params.integer64("send_time"), call.now));
    applyReport(raid, call.params);
}

void storeLastReport(Call& call, Run& run)
{
    if (const Row raid = call.store.find(RAID, run.record.text("raid_id")))
        applyReport(raid, call.params.object("raid"));
}

void sendStatus(Call& call)
{
    call.answer.set("raid", describe(findRaid(call, call.params.text("raid_id"))));
}

void callForRescue(Call& call)
{
    const Row raid = findRaid(call, call.params.text("raid_id"));
    const std::string target = call.params.text("rescue_target");
    require(std::ranges::count(RESCUE_TARGETS, target) > 0, BAD_REQUEST, "no such target");
    require(raid.text("host") == call.player.id, BAD_REQUEST, "only the host calls for rescue");
    checkRunning(call, raid);
    raid.set("rescue_target", target);
}

}

Area areaOfRaidBattles()
{
    return {
        .paths = {
            { "quest/raid_snapshot", storeSnapshot },
            { "raid/battle/status", sendStatus },
            { "raid/rescue", callForRescue },
        },
        .onQuestStart = joinRaid,
        .onQuestEnd = storeLastReport,
    };
}

}
