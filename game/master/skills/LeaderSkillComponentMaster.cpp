/*
 * Turns leader-skill rows into effects. The constructor parses a component's row once into typed
 * members; `fromSingleEffectRow` runs a row of the older form through the same constructor, clears
 * what that form didn't have, and returns the effect whole or split in two. The type decides
 * which, by its place in the enum or its entry in the table of pairs.
 */
#include "game/master/skills/LeaderSkillComponentMaster.h"

#include "game/base/Json.h"

namespace korvan {

namespace {

using enum LeaderSkillType;

struct Pair {
    LeaderSkillType type;
    LeaderSkillType halves[2]; // each takes the sub-value at its place as its value
};

constexpr Pair PAIRS[] = {
    { BUFF_ATTACK_AND_HEAL, { BUFF_ATTACK, BUFF_HEAL } },
    { BUFF_ATTACK_AND_MAX_HP, { BUFF_ATTACK, BUFF_MAX_HP } },
    { BUFF_HEAL_AND_MAX_HP, { BUFF_HEAL, BUFF_MAX_HP } },
    { BUFF_ATTACK_AND_BUFF_DAMAGE_CUT, { BUFF_ATTACK, BUFF_DAMAGE_CUT } },
};

}

LeaderSkillComponentMaster::LeaderSkillComponentMaster(Source source)
    : JsonRow(std::move(source))
    , type(SkillUtil::convertToLeaderSkillType(text("type")))
    , value(real("value"))
    , subValues(numbers("sub_value_list"))
    , subValueStrings(texts("sub_value_string_list"))
    , elements(ElementUtil::getElementsFromStrings(texts("target_element_list")))
    , raceIds(texts("target_race_id_list"))
    , triggerType(valueOf(LEADER_SKILL_TRIGGERS, text("trigger_type"), LeaderSkillTriggerType::NONE))
    , conditions(getExisting<LeaderSkillConditionMaster>(texts("leader_skill_condition_master_id_list")))
    , conditionOffType(SkillConditionWords::convertToSkillConditionOffType(text("leader_skill_condition_off_flag")))
{
    // Relies on `get` answering an unknown id with a row whose own id is empty.
    std::erase_if(raceIds, [](const auto& id) { return RaceMaster::get(id)->getID().empty(); });
    // `JsonFields::` is needed because the member `value` hides the function of that name. Testing
    // for a number, not for a positive one, lets a row set a minimum of 0; without a number the
    // member's default stays.
    if (json_is_number(JsonFields::value("trigger_min")))
        triggerMin = static_cast<float>(number("trigger_min"));
    if (json_is_number(JsonFields::value("trigger_max")))
        triggerMax = static_cast<float>(number("trigger_max"));
}

std::vector<std::shared_ptr<LeaderSkillComponentMaster>> LeaderSkillComponentMaster::fromSingleEffectRow(
    const Source& row)
{
    // The older form shares its keys with a component's row, but knows fewer of them.
    const auto whole = std::make_shared<LeaderSkillComponentMaster>(row);
    whole->subValueStrings.clear();
    whole->conditions.clear();
    if (whole->triggerType == LeaderSkillTriggerType::NO_CHAIN)
        whole->triggerType = LeaderSkillTriggerType::NONE;
    if (standsAlone(whole->type))
        return { whole };

    const auto* pair = std::ranges::find(PAIRS, whole->type, &Pair::type);
    // A type that is neither alone nor a pair yields no effects.
    if (pair == std::end(PAIRS))
        return {};

    // Taken out before the copies are made, so that neither half carries sub-values. For
    // BUFF_ATTACK_AND_HEAL with 1.5 and 1.2, the attack buff gets 1.5 and the heal buff 1.2; with
    // 1.5 alone, the heal buff gets 0.
    const auto values = std::exchange(whole->subValues, {});
    std::vector<std::shared_ptr<LeaderSkillComponentMaster>> halves;
    for (size_t place = 0; place < std::size(pair->halves); ++place) {
        // A full copy, so both halves keep the elements, races and trigger of the row, yet can be
        // changed separately.
        halves.push_back(std::make_shared<LeaderSkillComponentMaster>(*whole));
        halves.back()->type = pair->halves[place];
        halves.back()->value = place < values.size() ? values[place] : 0;
    }
    return halves;
}

// What came later has only ever been a component's.
bool LeaderSkillComponentMaster::standsAlone(LeaderSkillType type)
{
    // Depends on the order of the enum. A pair's type must come after INVINCIBLE, or it would be
    // returned whole and never split.
    return type <= INVINCIBLE;
}

bool LeaderSkillComponentMaster::isPair(LeaderSkillType type)
{
    return std::ranges::count(PAIRS, type, &Pair::type) > 0;
}

}
