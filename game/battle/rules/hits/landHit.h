#pragma once

#include "game/battle/rules/BattleRecords.h"

namespace korvan {

class SoulGaugeController;

// One hit, on the enemy or on the party. Its luck is drawn on the way there, and `damage` is known once it has landed.
struct Hit {
    bool isMiss = false;
    bool isBlocked = false; // by a unit of the party
    bool isCritical = false;
    bool isShielded = false; // the enemy's shield wears down instead of its HP
    int damage = 0;

    bool reachesTarget() const { return !isMiss && !isBlocked; }
};

// What sets the hits of an action apart. A single one has it all.
struct HitKind {
    bool isRecorded = true; // as what heals go by, and perhaps as the run's highest
    bool isCountered = true; // the enemy may strike back
    bool isReported = true; // the room hears of it by itself
};

constexpr HitKind SINGLE_HIT;
constexpr HitKind FIRST_OF_THREE_HITS{ .isReported = false };
constexpr HitKind LATER_OF_THREE_HITS{ .isCountered = false, .isReported = false };
constexpr HitKind HIT_OF_A_BARRAGE{ .isRecorded = false, .isCountered = false, .isReported = false };

// How many hits an attack is: three under the buff that triples a normal one, and as many as a barrage names.
bool isTripled(const BikeBattleAction& action);
int countBarrage(const BikeBattleAction& action);

// The one place where an attack of the party reaches the enemy. It works the damage out, uses up the effects that take
// part, and applies all that follows: the enemy's HP or shield, the run's figures, the soul gauge, the counter attack
// and the room. Whoever shows the hit does so afterwards.
void landHit(const BikeBattleAction& action, Hit& hit, const HitKind& kind, const SoulGaugeController& soulGauge);

// For hits that weren't reported one by one.
void reportHits(const BikeBattleAction& action, int totalDamage);

// What the party's debuffs do to the enemy: no luck, no defence and no shield. Lightning is worn down by its shocks.
void landDebuffDamage(int damage);
void landLightning(const BikeBattleAction& shock);

}
