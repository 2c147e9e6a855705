/*
 * Finds what the raid, its boss and the bike's parts add to the formulas, reading the run afresh
 * on every call. The raid lookups follow a chain from the run to the quest to the master rows, and
 * a missing link ends in null or none.
 */
#include "game/battle/rules/formulas/runRules.h"

#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/party/BikePartsSkill.h"
#include "game/master/raids/bosses/RaidEnemyMaster.h"
#include "game/master/tutorial/TutorialType.h"
#include "game/userdata/UserData.h"
#include "game/userdata/player/isTeaching.h"
#include "game/userdata/raids/RaidAttribute.h"

namespace korvan::runRules {

bool isRidingLesson()
{
    return isTeaching(TutorialType::BIKE);
}

const RaidResistGroupMaster* findRaidResists()
{
    const BikeState* state = BikeState::getInstance();
    // isRaidQuest comes first, since the quest is dereferenced without a test of its own.
    const RaidEnemyMaster* boss = state->isRaidQuest() ? state->getQuest()->getRaidEnemyMaster().get() : nullptr;
    return boss ? boss->getRaidResistGroupMaster().get() : nullptr;
}

std::optional<float> findRaidDebuffLimit(SkillComponentType debuff)
{
    const RaidResistGroupMaster* resists = findRaidResists();
    // Asking haveResist first keeps a kind without a bound apart from a bound whose value is 0.
    if (!resists || !resists->haveResist(debuff, ResistType::DEBUFF_LIMIT))
        return std::nullopt;
    return resists->getDebuffLimitValue(debuff);
}

std::optional<float> findRaidAttribute(RaidAttributeMaster::RaidAttributeType type)
{
    const BikeState* state = BikeState::getInstance();
    if (!state->isRaidQuest())
        return std::nullopt;

    for (const auto& attribute : state->getQuest()->getRaidAttributeList()) {
        const auto master = RaidAttributeMaster::get(attribute->getRaidAttributeMasterId());
        // An attribute whose row is not found is passed over, and the search goes on with the
        // next.
        if (master && master->getAttributeType() == type)
            return master->getValue();
    }
    return std::nullopt;
}

BikePartsSkills getActivePartsSkills(BikePartsSkillType type)
{
    BikePartsSkills active;
    for (const auto& skill : BikeState::getInstance()->getBikePartsSkillList()) {
        if (skill->getBikePartsSkillMaster()->getType() == type && skill->canExecuteByBikePartsSkillConditions())
            active.push_back(skill);
    }
    return active;
}

}
