#include "game/battle/rules/buffs/BikeUnitSkillLockBuff.h"

#include "game/master/row/JsonFields.h"

namespace korvan {

BikeUnitSkillLockBuff::BikeUnitSkillLockBuff(json_t* saved)
{
    const JsonFields fields(saved);
    expiry = { SkillPeriodType(fields.integer("expireType")), fields.real("expiration"), fields.integer("useCount") };
    buffType = BuffType(fields.integer("buffType"));
}

JsonPtr BikeUnitSkillLockBuff::toJson(int position) const
{
    return json::object({
        { "index", position },
        { "expireType", static_cast<int>(expiry.type) },
        { "buffType", static_cast<int>(buffType) },
        { "expiration", expiry.expiration },
        { "useCount", expiry.useCount },
    });
}

bool BikeUnitSkillLockBuff::use()
{
    if (isExpired())
        return false;

    expiry.countUse();
    return true;
}

}
