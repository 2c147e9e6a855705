/*
 * Gives an age group its English label; UNSUBMITTED and numbers outside the enum both end in the
 * default.
 */
#include "game/platform/storvex/AgeVerification.h"

namespace storvex {

std::string AgeGroupToString(AgeGroup group)
{
    switch (group) {
    case AgeGroup::OVER_20: return "Over 20 years old";
    case AgeGroup::FROM_16_TO_19: return "16 ~ 19 years old";
    case AgeGroup::UNDER_15: return "Under 15 years old";
    default: return "Unsubmitted";
    }
}

}
