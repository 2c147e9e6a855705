/*
 * Saves, restores and uses up the lock of a single position, with the expiry's fields beside the
 * buff type in one flat object.
 */
#include "game/battle/rules/buffs/BikeUnitSkillLockBuff.h"

#include "game/battle/rules/run/savedFields.h"

namespace korvan {

void BikeUnitSkillLockBuff::visitSavedFields(auto& lock, auto visit)
{
    visit("buffType", lock.buffType);
    Expiry::visitSavedFields(lock.expiry, visit);
}

BikeUnitSkillLockBuff::BikeUnitSkillLockBuff(json_t* saved)
{
    visitSavedFields(*this, FieldReader{ JsonFields(saved) });
}

JsonPtr BikeUnitSkillLockBuff::toJson(int position) const
{
    // The constructor doesn't read this back: the owner takes it as its map key.
    const JsonPtr saved = json::object({ { "index", position } });
    visitSavedFields(*this, FieldWriter{ saved });
    return saved;
}

bool BikeUnitSkillLockBuff::use()
{
    if (isExpired())
        return false;

    // Changes nothing for a lock limited by time, which still answers true.
    expiry.countUse();
    return true;
}

}
