/*
 * Answers the battle's questions about a boss's resistances by scanning the group's list in its
 * order. Most answers come from the first row that fits by type and, if given, by debuff, with a
 * neutral value when there is none. Stacked resistances need a scan of their own, since there the
 * stack count also decides.
 */
#include "game/master/raids/bosses/RaidResistGroupMaster.h"

namespace korvan {

namespace {

// Without a debuff, the type alone decides.
bool fits(const std::shared_ptr<RaidResistMaster>& resist, ResistType type, std::optional<SkillComponentType> debuff)
{
    // The null test comes first because an id without a row leaves a null in the list.
    return resist && resist->getResistType() == type && (!debuff || resist->getDebuffSkillType() == debuff);
}

}

float RaidResistGroupMaster::getPileResistValue(SkillComponentType debuff, int stacks) const
{
    // With rows for 1, 2 and 3 stacks, 2 stacks return the second row's value at once, and 5
    // stacks find no match and get the value for 3. With rows for 1 and 3 only, 2 stacks give 0,
    // as gaps aren't filled from a neighbour.
    const RaidResistMaster* highest = nullptr;
    for (const auto& resist : resists) {
        if (!fits(resist, ResistType::PILE_RESIST, debuff))
            continue;
        if (resist->getCount() == stacks)
            return resist->getValue();
        // Starting from 0 means that a row with a count of 0 or less can match exactly but never
        // serves as the highest.
        if (resist->getCount() > (highest ? highest->getCount() : 0))
            highest = resist.get();
    }
    return highest && highest->getCount() < stacks ? highest->getValue() : 0;
}

float RaidResistGroupMaster::getDebuffLimitValue(SkillComponentType debuff) const
{
    const RaidResistMaster* limit = find(ResistType::DEBUFF_LIMIT, debuff);
    return limit ? limit->getValue() : 1;
}

float RaidResistGroupMaster::getRateDamageCutValue() const
{
    // No debuff is passed, so the first row of this type answers whatever debuff it names.
    const RaidResistMaster* cut = find(ResistType::RATE_DAMAGE_CUT);
    return cut ? cut->getValue() : 1;
}

EnemySkillType RaidResistGroupMaster::getConvertEnemySkillType(SkillComponentType debuff) const
{
    const RaidResistMaster* conversion = find(ResistType::CONVERT_SKILL, debuff);
    return conversion ? conversion->getConvertSkillType() : EnemySkillType::UNKNOWN;
}

std::string RaidResistGroupMaster::getConvertSkillQavPath(SkillComponentType debuff) const
{
    // The same search as in `getConvertEnemySkillType`, so the skill and its animation path come
    // from the same row.
    const RaidResistMaster* conversion = find(ResistType::CONVERT_SKILL, debuff);
    return conversion ? conversion->getConvertSkillQavPath() : "";
}

const RaidResistMaster* RaidResistGroupMaster::find(ResistType type, std::optional<SkillComponentType> debuff) const
{
    for (const auto& resist : resists) {
        if (fits(resist, type, debuff))
            return resist.get();
    }
    return nullptr;
}

}
