/*
 * Keeps a shared boss battle in one stored record, and reads its event, spot and boss from the
 * tables. A raid is created without HP or an end; begin sets both, and from then on reports and
 * strikes lower the HP and raise the members' scores. The methods are const and yet write, since a
 * Row is a handle to the stored data. Looking a raid up through find can change it too, as the
 * helpers strike first.
 */
#include "server/game/raids/Raid.h"

#include "game/userdata/raids/raidScoreOf.h"
#include "server/game/raids/Attributes.h"
#include "server/game/raids/Helpers.h"

#include <algorithm>
#include <climits>

namespace server {

namespace {

constexpr char RAID[] = "raid";
constexpr std::time_t COLLECTING_SECONDS = 24 * 3600;

}

Raid::Raid(Tables& tables, Row stored)
    : record(std::move(stored))
    , event(tables.find("raid_event_master", record.text("raid_event_master_id")))
    , spot(tables.find("raid_spot_master", record.text("raid_spot_master_id")))
    , boss(tables.find("raid_enemy_master", spot.text("raid_enemy_id")))
    , tables(&tables)
{
}

Raid Raid::create(Call& call, const std::string& hostId, const Row& event, const Row& spot)
{
    // The id is the number of raids so far, so it has to be counted before open adds this one. It
    // is unique as long as no raid is deleted.
    const std::string id = std::to_string(call.store.count(RAID));
    const Row record = call.store.open(RAID, id);
    record.set("raid_id", id);
    record.set("host", hostId);
    record.set("raid_event_master_id", event.text("id"));
    record.set("raid_spot_master_id", spot.text("id"));
    record.set("attributes", drawAttributes(call, spot));
    return { call.tables, record };
}

Raid Raid::find(Call& call, const std::string& id)
{
    Raid raid(call.tables, call.store.find(RAID, id));
    if (raid)
        letHelpersStrike(call, raid);
    return raid;
}

Raid Raid::get(Call& call, const std::string& id)
{
    Raid raid = find(call, id);
    require(static_cast<bool>(raid), BAD_REQUEST, "no such raid");
    return raid;
}

std::time_t Raid::getRewardEnd() const
{
    // This counts from the time limit set in begin, so a boss beaten early leaves its members more
    // than a day.
    return getEnd() + COLLECTING_SECONDS;
}

void Raid::requireRunning(std::time_t now) const
{
    // isOver holds for a beaten raid too, so this is asked first; else a victory would be answered
    // with RAID_IS_OVER.
    require(!isBeaten(), RAID_IS_BEATEN, "the raid is beaten");
    require(!isOver(now), RAID_IS_OVER, "the raid is over");
}

void Raid::begin(std::time_t now) const
{
    // full_hp goes first, as the next line reads it back. With expired_at set, hasBegun holds.
    record.set("full_hp", calculateFullHp());
    record.set("enemy_hp", getFullHp());
    record.setTime("expired_at", now + boss.integer("appear_time_limit"));
}

// By the rule that the client's battle list fills its bars by: a boss whose first battle has phases is all of its
// phases, and any other the first enemy that there is.
int Raid::calculateFullHp() const
{
    const std::vector<Row> battles = tables->find("quest", boss.text("quest_id")).list("quest_battles");
    const auto hpOf = [&](const std::string& enemyId) { return tables->find("enemy", enemyId).integer("max_hp"); };
    if (!battles.empty() && !battles.front().texts("enemy_hp_phase_ids").empty()) {
        // Three phases of 1,000,000,000 HP add up to more than an int holds, hence the wide sum,
        // which is cut to INT_MAX at the end.
        int64_t ofPhases = 0;
        for (const Row& battle : battles) {
            for (const std::string& phase : battle.texts("enemy_hp_phase_ids"))
                ofPhases += hpOf(tables->find("enemy_hp_phase", phase).text("enemy_id"));
        }
        return static_cast<int>(std::min<int64_t>(ofPhases, INT_MAX));
    }
    for (const Row& battle : battles) {
        const Row group = tables->find("enemy_group", battle.text("enemy_group_master_id"));
        for (auto [enemyId, chance] : json::members(group.value("enemy_map"))) {
            if (const int hp = hpOf(std::string(enemyId)))
                return hp;
        }
    }
    return 0;
}

std::vector<Row> Raid::getMembers() const
{
    std::vector<Row> members;
    for (auto [id, member] : json::members(record.object("members")))
        members.emplace_back(member);
    return members;
}

Row Raid::findMember(const std::string& playerId) const
{
    // An unknown player gives null, and so a false Row. A known one gives the stored member
    // itself, and setting its fields changes the raid.
    return json_object_get(record.object("members"), playerId.c_str());
}

Row Raid::join(const Player& player) const
{
    const Row member = record.open("members").open(player.id);
    member.set("user_id", player.id);
    // Whoever joins again keeps the score; for a new member this writes the field.
    member.set("score", member.integer("score"));
    return member;
}

bool Raid::isFull() const
{
    const int limit = boss.integer("battle_member_limit");
    // A limit below 1 means that there is none.
    return limit >= 1 && std::ssize(getMembers()) >= limit;
}

void Raid::applyReport(const Row& report) const
{
    if (report.has("enemy_hp"))
        record.set("enemy_hp", std::clamp(report.integer("enemy_hp"), 0, getHp()));
    for (const Row& entry : report.list("raid_score_list")) {
        const Row member = findMember(entry.text("user_id"));
        member.set("score", std::max(member.integer("score"), entry.integer("score")));
    }
}

void Raid::strike(const Row& member, int damage) const
{
    // With 300 HP left, a strike of 500 counts as 300: HP stops at 0, and the score grows by what
    // 300 is worth.
    damage = std::min(damage, getHp());
    record.set("enemy_hp", getHp() - damage);
    member.set("score", member.integer("score") + korvan::raidScoreOf(damage));
}

korvan::JsonPtr Raid::describeBattle(const Call& call) const
{
    auto scores = json::array();
    for (const Row& member : getMembers()) {
        const std::string id = member.text("user_id");
        json::append(scores,
            json::object({ { "user_id", id }, { "user_name", call.findPlayer(id).info().text("name") },
                { "score", member.integer("score") } }));
    }
    return json::object({ { "raid_id", getId() }, { "enemy_hp", getHp() }, { "enemy_debuff_list", json::array() },
        { "enemy_debuff_hit_count_list", json::object() }, { "raid_score_list", scores } });
}

}
