#pragma once

#include "game/battle/rules/state/DamageType.h"

#include <string>

namespace korvan {

// Damage that a guest has applied and sent, kept until the room's master confirms it.
struct SentDamageInfo {
    DamageType damageType = DamageType::ATTACK;
    int damage = 0;
    bool isWeakPoint = false;
    int roomMasterNr = -1; // to whom it was last sent
    int baloonUnitIndex = -1;
    int baloonAfIndex = -1;
    int battleCount = 0;
    std::string skillId;
    int raidScore = 0;
    int phaseNum = 0;
};

// The same for HP that the enemy has regained.
struct SentHealInfo {
    int healValue = 0;
    int roomMasterNr = -1;
};

}
