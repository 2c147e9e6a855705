/*
 * Reads the words of condition rows. Four of the functions look a word up in its table and hand
 * valueOf the UNKNOWN of their enum as the fallback, while the fifth compares with a single word.
 */
#include "game/master/skills/conditions/SkillConditionWords.h"

#include "game/master/skills/vocabulary/SkillWords.h"

namespace korvan {

SkillConditionType SkillConditionWords::convertToSkillConditionType(std::string_view text)
{
    return valueOf(SkillUtil::CONDITION_TYPES, text, SkillConditionType::UNKNOWN);
}

SkillConditionValueCompareType SkillConditionWords::convertToSkillConditionValueCompareType(std::string_view text)
{
    return valueOf(SkillUtil::COMPARISONS, text, SkillConditionValueCompareType::UNKNOWN);
}

SkillConditionValueType SkillConditionWords::convertToSkillConditionValueType(std::string_view text)
{
    return valueOf(SkillUtil::CONDITION_VALUE_TYPES, text, SkillConditionValueType::UNKNOWN);
}

SkillConditionTargetType SkillConditionWords::convertToSkillConditionTargetType(std::string_view text)
{
    return valueOf(SkillUtil::CONDITION_TARGETS, text, SkillConditionTargetType::UNKNOWN);
}

SkillConditionOffType SkillConditionWords::convertToSkillConditionOffType(std::string_view text)
{
    // The match is exact: an empty text or "OFF" gives ON, which leaves the test as it stands.
    return text == "off" ? SkillConditionOffType::OFF : SkillConditionOffType::ON;
}

}
