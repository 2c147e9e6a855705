#pragma once

#include "server/game/Call.h"

namespace server {

constexpr int RAID_IS_OVER = 10650113;
constexpr int RAID_IS_BEATEN = 10650131;
constexpr int RAID_IS_FULL = 10650132;

// One battle against a raid's boss, shared by all who ride in it. It waits at its host's spot until the host first
// rides against it, and from then on its time runs. The record:
//
//   "raid_id", "host", "raid_event_master_id", "raid_spot_master_id", "attributes"
//   "full_hp", "enemy_hp", "expired_at"     once it has begun
//   "rescue_target", "struck_at"            once its host has called for rescue
//   "send_time"                             of the last snapshot
//   "members"                               by player: "user_id", "score", "rides", and
//       "ride_ends_at"                          when the current ride is over at the latest
//       "is_owed_ride"                          it is paid for, and its battle isn't known to have begun
//       "attributes_in_force"                   those that the member's decks have units for
//       "reward"                                what was collected, as it was answered
class Raid {
public:
    // At a spot of a raid, for a host who hasn't begun it. Its attributes are drawn.
    static Raid create(Call& call, const std::string& hostId, const Row& event, const Row& spot);

    // As it stands now: the sample riders who help in it have struck meanwhile. False for an unknown id.
    static Raid find(Call& call, const std::string& id);
    // The same, but it refuses an unknown id.
    static Raid get(Call& call, const std::string& id);

    explicit operator bool() const { return static_cast<bool>(record); }

    std::string getId() const { return record.text("raid_id"); }
    std::string getHost() const { return record.text("host"); }
    int getFullHp() const { return record.integer("full_hp"); }
    int getHp() const { return record.integer("enemy_hp"); }
    std::time_t getEnd() const { return record.time("expired_at"); }
    std::time_t getRewardEnd() const;

    bool hasBegun() const { return record.has("expired_at"); }
    bool isBeaten() const { return hasBegun() && getHp() <= 0; }
    bool isOver(std::time_t now) const { return isBeaten() || (hasBegun() && now >= getEnd()); }
    // Refuses one that is over.
    void requireRunning(std::time_t now) const;

    void begin(std::time_t now) const;

    std::vector<Row> getMembers() const;
    Row findMember(const std::string& playerId) const;
    Row join(const Player& player) const;
    bool isFull() const;

    // What a snapshot or the end of a ride says. HP only falls, scores only rise, and only members have one.
    void applyReport(const Row& report) const;
    void strike(const Row& member, int damage) const;

    // As the client enters its room with it. The room keeps the debuffs, and no snapshot tells of them.
    korvan::JsonPtr describeBattle(const Call& call) const;

    Row record;
    Row event; // these three are rows of the tables
    Row spot;
    Row boss;

private:
    Raid(Tables& tables, Row stored);

    int calculateFullHp() const;

    Tables* tables = nullptr;
};

}
