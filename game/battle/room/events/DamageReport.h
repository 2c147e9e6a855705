#pragma once

#include "engine/relay/Hashtable.h"
#include "game/battle/rules/state/DamageType.h"

namespace korvan {

// What a guest's request and the master's announcement both say of one hit on the shared enemy.
struct DamageReport {
    DamageType type = DamageType::ATTACK;
    int damage = 0;
    bool isWeakPoint = false;
    int unitIndex = -1;
    int afIndex = -1;
    int battleCount = 0;
    std::string skillId;
    int raidScore = 0;
    int phaseNum = 0;

    static DamageReport read(const relay::Hashtable& payload);
    relay::Hashtable write() const;
};

}
