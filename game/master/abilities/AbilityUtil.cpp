/*
 * Turns the tables' spellings into enum values; unlisted text becomes `OTHER_FUNCTION` or `NONE`
 * instead of an error.
 */
#include "game/master/abilities/AbilityWords.h"

namespace korvan::AbilityUtil {

AbilityFunctionType converttoAbilityFunctionType(std::string_view text)
{
    return valueOf(FUNCTION_TYPES, text, AbilityFunctionType::OTHER_FUNCTION);
}

AbilityPeriodType convertToPeriodType(std::string_view text)
{
    return valueOf(PERIOD_TYPES, text, AbilityPeriodType::NONE);
}

}
