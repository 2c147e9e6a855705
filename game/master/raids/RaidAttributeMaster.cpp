/*
 * Translates the word for a raid attribute's effect into its enum value.
 */
#include "game/master/raids/RaidAttributeMaster.h"

#include "game/master/Vocabulary.h"

namespace korvan {

namespace {

using enum RaidAttributeMaster::RaidAttributeType;

constexpr Word<RaidAttributeMaster::RaidAttributeType> TYPES[] = {
    { "chain_rate", CHAIN_RATE },
    { "skill_wait_down", SKILL_WAIT_DOWN },
    { "damage_limit", DAMAGE_LIMIT },
    { "raid_point_up", RAID_POINT_UP },
    { "item_drop_rate_up", ITEM_DROP_RATE_UP },
};

}

RaidAttributeMaster::RaidAttributeType RaidAttributeMaster::convertToRaidAttributeType(std::string_view text)
{
    // An unlisted word gives OTHER_ATTRIBUTE, so a row with a new effect still loads but isn't
    // told apart from other unlisted ones.
    return valueOf(TYPES, text, OTHER_ATTRIBUTE);
}

}
