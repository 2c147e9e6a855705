/*
 * Ties an expiry to a buff type for one locked position, and leaves the position itself to the
 * owner's map. Elapsed time comes in through update and uses through use, and isExpired reflects
 * both.
 */
#pragma once

#include "game/base/Json.h"
#include "game/battle/rules/buffs/BuffType.h"
#include "game/battle/rules/buffs/Expiry.h"

namespace korvan {

// The lock on the skill of one deck position.
class BikeUnitSkillLockBuff {
public:
    // The expiry is copied, so locks made from the same one run down independently.
    BikeUnitSkillLockBuff(Expiry expiry, BuffType buffType)
        : expiry(expiry)
        , buffType(buffType)
    {
    }

    explicit BikeUnitSkillLockBuff(json_t* saved);
    JsonPtr toJson(int position) const;

    SkillPeriodType getExpireType() const { return expiry.type; }
    float getExpiration() const { return expiry.expiration; }
    int getUseCount() const { return expiry.useCount; }
    BuffType getBuffType() const { return buffType; }

    void update(float seconds) { expiry.update(seconds); }
    bool isExpired() const { return expiry.isOver(); }

    // False when it has expired.
    bool use();

private:
    static void visitSavedFields(auto& lock, auto visit);

    Expiry expiry;
    BuffType buffType;
};

}
