/*
 * Translates the condition words of bike part skills into enum values. Each vocabulary has its own
 * `UNKNOWN` for text it doesn't list, so a new word in the tables loads without an error but
 * matches no known condition.
 */
#include "game/master/bikes/BikePartsSkillConditionMaster.h"

#include "game/master/Vocabulary.h"

namespace korvan {

namespace {

using Type = BikePartsSkillConditionType;
using TargetType = BikePartsSkillConditionTargetType;
using BuffType = BikePartsSkillConditionBuffType;

// These values belong to the bike enum, whose numbers differ from those for unit skills, so the
// two must not be exchanged by casting.
constexpr Word<Type> TYPES[] = {
    { "current_hp", Type::CURRENT_HP },
    { "chain", Type::CHAIN },
    { "boss_battle", Type::BOSS_BATTLE },
    { "not_boss_battle", Type::NOT_BOSS_BATTLE },
    { "buff", Type::BUFF },
    { "num_of_units", Type::NUM_OF_UNITS },
    { "team_cost", Type::TEAM_COST },
    { "enemy_element", Type::ENEMY_ELEMENT },
    { "enemy_type", Type::ENEMY_TYPE },
    { "current_time", Type::CURRENT_TIME },
    { "team_element_num", Type::TEAM_ELEMENT_NUM },
    { "team_race_num", Type::TEAM_RACE_NUM },
    { "combo", Type::COMBO },
    { "rate", Type::RATE },
};

constexpr Word<TargetType> TARGETS[] = {
    { "self", TargetType::SELF },
    { "enemy", TargetType::ENEMY },
    { "other", TargetType::OTHER },
};

// "buff" is also a word of `TYPES`, with another meaning: there it names the kind of condition,
// here the kind of buff. Hence the separate arrays.
constexpr Word<BuffType> BUFF_TYPES[] = {
    { "buff", BuffType::BUFF },
    { "debuff", BuffType::DEBUFF },
};

}

Type BikePartsSkillConditionMaster::convertToSkillConditionType(std::string_view text)
{
    return valueOf(TYPES, text, Type::UNKNOWN);
}

TargetType BikePartsSkillConditionMaster::convertToSkillConditionTargetType(std::string_view text)
{
    return valueOf(TARGETS, text, TargetType::UNKNOWN);
}

BuffType BikePartsSkillConditionMaster::convertToBuffType(std::string_view text)
{
    return valueOf(BUFF_TYPES, text, BuffType::UNKNOWN);
}

}
