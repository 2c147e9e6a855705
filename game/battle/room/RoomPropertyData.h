#pragma once

#include "game/userdata/raids/RaidScoreInfo.h"

#include <map>
#include <memory>
#include <vector>

namespace korvan {

class BikeBuff;
enum class SkillComponentType;

struct RaidDebuffHitCountInfo {
    SkillComponentType type{};
    int count = 0;
};

// A raid's boss as all its fighters share it.
struct RoomPropertyEnemyData {
    int hp = 0; // of all its phases together
    std::vector<std::shared_ptr<BikeBuff>> debuffs; // oldest first
    std::map<SkillComponentType, RaidDebuffHitCountInfo> debuffHitCounts;
};

using RoomPropertyPlayerData = RaidScoreMap;

}
