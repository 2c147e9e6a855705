#pragma once

#include "engine/relay/Hashtable.h"
#include "game/battle/room/RoomPropertyData.h"

namespace korvan {

struct RaidDebuff;
enum class SkillPeriodType;

// One change of what a raid's room holds. Only the room master makes any, for itself and for its guests:
//
//     RaidRoomChange().takeEnemyHp().setScore(score).merge();
class RaidRoomChange {
public:
    // That of the battle's current enemy, if there is one.
    RaidRoomChange& takeEnemyHp();
    RaidRoomChange& setScore(const RaidScoreInfo& score);
    // Lists a debuff that lasts for a time or for ever, and forgets those that have run out.
    RaidRoomChange& addDebuff(const RaidDebuff& debuff, SkillPeriodType periodType);
    // Counts it on the current enemy too.
    RaidRoomChange& countDebuffHit(SkillComponentType type);

    void merge() const;

private:
    relay::Hashtable changes;
};

}
