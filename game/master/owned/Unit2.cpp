/*
 * Builds a player's unit from its stored row or from given values, and derives from it what the
 * game shows: usable abilities, stats, price and worth as material. Both constructors end in
 * calcParameters, which looks up the tables, sorts the ability slots and then computes the
 * numbers. The slots are kept twice: trueAbilities has all of them and is what gets saved, while
 * abilities has those that the unit's present kind can use. A transformed form is a second unit,
 * built from the first and sharing its id.
 */
#include "game/master/owned/Unit2.h"

#include "engine/base/Log.h"
#include "game/base/leadingNumber.h"
#include "game/master/units/UnitTransformationMaster.h"
#include "game/userdata/UserData.h"

#include <algorithm>

namespace korvan {

namespace {

// Wraps as the server's 32-bit product does.
int timesLevel(int perLevel, int level)
{
    // The 64-bit product can't overflow, and the cast keeps its low 32 bits: 50000 times 50000 is
    // 2500000000, which becomes -1794967296.
    return static_cast<int>(static_cast<int64_t>(perLevel) * level);
}

}

Unit2::Unit2(json_t* row)
{
    const JsonFields fields(row);
    id = fields.text(UserData::KEY_UNITBOX_ID);
    unitMasterId = fields.text(UserData::KEY_UNITBOX_UNIT_MASTER_ID);
    level = fields.integer(UserData::KEY_UNITBOX_LEVEL);
    skillLevel = fields.integer(UserData::KEY_UNITBOX_SKILL_LEVEL);
    currentExperience = fields.integer(UserData::KEY_UNITBOX_CURRENT_EXPERIENCE);
    currentSkillExperience = fields.integer(UserData::KEY_UNITBOX_CURRENT_SKILL_EXPERIENCE);
    limitBreakRank = fields.integer(UserData::KEY_UNITBOX_LIMIT_BREAK_RANK);
    createdAt = leadingNumber<int64_t>(fields.text(UserData::KEY_UNITBOX_CREATED_AT));
    favorite = fields.flag(UserData::KEY_UNITBOX_FAVORITE);
    for (json_t* slot : json::items(fields.value(UserData::KEY_UNITBOX_ABILITIES)))
        trueAbilities.push_back(UnitAbility::create(slot));
    // Must come last, since it reads the kind, the level and the slots set above.
    calcParameters();
}

Unit2::Unit2(std::string unitMasterId, int level, int skillLevel, int limitBreakRank, Abilities trueAbilities)
    : unitMasterId(std::move(unitMasterId))
    , level(level)
    , skillLevel(skillLevel)
    , limitBreakRank(limitBreakRank)
    , trueAbilities(std::move(trueAbilities))
{
    // The id and experience aren't set here; createAfterTransformationUnit fills them in
    // afterwards.
    calcParameters();
}

std::shared_ptr<Unit2> Unit2::create(json_t* row)
{
    if (!row)
        return nullptr;

    auto unit = std::make_shared<Unit2>(row);
    // The constructor accepts a kind that the tables don't know, so the check is made here. A unit
    // made directly has to be checked by its maker.
    if (unit->unitMaster)
        return unit;

    engine::logWarning("Unit \"{}\" is of the kind \"{}\", which the tables don't know", unit->id, unit->unitMasterId);
    return nullptr;
}

std::shared_ptr<Unit2> Unit2::get(const std::string& id)
{
    // The pointer from findByIdentifier is a temporary that lasts until create returns, so the row
    // can be read throughout.
    return create(UserData::getInstance()->findByIdentifier(UserData::TYPE_UNIT, id).get());
}

std::shared_ptr<Unit2> Unit2::createAfterTransformationUnit(const std::shared_ptr<Unit2>& before)
{
    // Null when there is no unit, when its kind doesn't transform, or when the tables lack the
    // kind it would turn into.
    if (!before || !before->transformation || !before->transformation->getAfterTransformationUnitMaster())
        return nullptr;

    // The constructor computes stats for the new kind from the same level and all the slots,
    // including those that the first form couldn't use.
    auto form = std::make_shared<Unit2>(before->transformation->getAfterTransformationUnitMasterId(), before->level,
        before->skillLevel, before->limitBreakRank, before->trueAbilities);
    form->id = before->id;
    form->currentExperience = before->currentExperience;
    form->currentSkillExperience = before->currentSkillExperience;
    // Replaces the total that the constructor has just counted for the new kind alone, so both
    // forms report the same one.
    form->abilityTotalLevel = before->abilityTotalLevel;
    form->beforeTransformationUnit = before;
    return form;
}

JsonPtr Unit2::toJson() const
{
    // Saves every slot and the total over all of them, not the filtered list, so that abilities
    // meant for the other form aren't lost.
    const JsonPtr slots = json::array();
    for (const auto& slot : trueAbilities)
        json::append(slots, slot->toJson());

    return json::object({
        { UserData::KEY_UNITBOX_ID, id },
        { UserData::KEY_UNITBOX_UNIT_MASTER_ID, unitMasterId },
        { UserData::KEY_UNITBOX_LEVEL, level },
        { UserData::KEY_UNITBOX_SKILL_LEVEL, skillLevel },
        { UserData::KEY_UNITBOX_CURRENT_EXPERIENCE, currentExperience },
        { UserData::KEY_UNITBOX_CURRENT_SKILL_EXPERIENCE, currentSkillExperience },
        { UserData::KEY_UNITBOX_FAVORITE, favorite },
        { UserData::KEY_UNITBOX_CREATED_AT, std::to_string(createdAt) },
        { UserData::KEY_UNITBOX_ABILITY_TOTAL_LEVEL, trueAbilityTotalLevel },
        { UserData::KEY_UNITBOX_ABILITIES, slots },
        { UserData::KEY_UNITBOX_LIMIT_BREAK_RANK, limitBreakRank },
    });
}

bool Unit2::save() const
{
    return UserData::getInstance()->insertOrUpdateAndResize(UserData::TYPE_UNIT, id, toJson());
}

void Unit2::calcParameters()
{
    // The order matters: sortAbilities needs the base kind and the transformation, and the stats
    // below need unitMaster, which master() reads.
    baseUnitMaster = UnitMaster::get(unitMasterId);
    transformation = UnitTransformationMaster::get(unitMasterId);
    sortAbilities();
    unitMaster = applySkillChanges();

    const auto statWith = [this](UnitMaster::StatType stat, AbilityFunctionType bonus) {
        // The sum is cut, not rounded: a bonus of 10.5 on a stat of 100 gives 110.
        return static_cast<int>(getAbilityValue(bonus) + static_cast<float>(master().getStatAtLevel(level, stat)));
    };
    maxHp = statWith(UnitMaster::HP, AbilityFunctionType::BUFF_MAX_HP);
    attack = statWith(UnitMaster::ATTACK, AbilityFunctionType::BUFF_ATTACK);
    heal = statWith(UnitMaster::HEAL, AbilityFunctionType::BUFF_HEAL);
    materialExperience = timesLevel(master().getRow().material_experience(), level);
    price = timesLevel(master().getRow().price(), level);
}

bool Unit2::checkAvailableAbility(const std::shared_ptr<UnitAbility>& slot) const
{
    // Asks the base kind, not the one that applySkillChanges returns, which isn't set yet when
    // sortAbilities calls this. An unknown kind has no available ability.
    return baseUnitMaster
        && std::ranges::count(baseUnitMaster->getAbilityMasterIdList(), slot->getAbilityMasterId()) > 0;
}

bool Unit2::hasFormFor(const std::shared_ptr<UnitAbility>& slot) const
{
    // Wider than checkAvailableAbility: a slot also passes if only the transformed form can use
    // it.
    return checkAvailableAbility(slot)
        || std::ranges::count(getAbilitiesOfTransformedForm(), slot->getAbilityMasterId(), &AbilityMaster::getID) > 0;
}

const UnitMaster& Unit2::master() const
{
    // Lets calcParameters run for an unknown kind without a null check at each use. It is static,
    // so the reference stays valid after the return.
    static const UnitMaster blank(nullptr);
    return unitMaster ? *unitMaster : blank;
}

void Unit2::sortAbilities()
{
    const auto form = transformation ? transformation->getAfterTransformationUnitMaster() : nullptr;
    // Cleared first, so that a repeated calcParameters doesn't add the slots twice.
    abilities.clear();
    abilityTotalLevel = 0;
    trueAbilityTotalLevel = 0;
    for (const auto& slot : trueAbilities) {
        trueAbilityTotalLevel += slot->getLevel();
        if (checkAvailableAbility(slot)) {
            abilities.push_back(slot);
            abilityTotalLevel += slot->getLevel();
        } else if (form) {
            // A slot of no use now still counts if the transformed form lists it. Take slots of
            // level 2 for this kind, 3 listed once by the form, and 4 listed by neither: abilities
            // gets the first alone, abilityTotalLevel is 5 and trueAbilityTotalLevel is 9.
            const auto listed = std::ranges::count(form->getAbilityMasterIdList(), slot->getAbilityMasterId());
            abilityTotalLevel += slot->getLevel() * static_cast<int>(listed);
        }
    }
}

std::vector<std::shared_ptr<AbilityMaster>> Unit2::getAbilitiesOfTransformedForm() const
{
    // Empty both for a kind that doesn't transform and for one whose target the tables lack, so
    // hasFormFor needs no check of its own.
    const auto form = transformation ? transformation->getAfterTransformationUnitMaster() : nullptr;
    return form ? form->getAbilityMasterList() : std::vector<std::shared_ptr<AbilityMaster>>();
}

}
