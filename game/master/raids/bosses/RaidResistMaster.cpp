/*
 * Turns the resistance word of a row into the enum by which `RaidResistGroupMaster` searches.
 */
#include "game/master/raids/bosses/RaidResistMaster.h"

#include "game/master/Vocabulary.h"

namespace korvan {

namespace {

using enum ResistType;

constexpr Word<ResistType> TYPES[] = {
    { "perfect_resist", PERFECT_RESIST },
    { "pile_resist", PILE_RESIST },
    { "convert_skill", CONVERT_SKILL },
    { "debuff_limit", DEBUFF_LIMIT },
    { "penetrate_damage_cut", PENETRATE_DAMAGE_CUT },
    { "rate_damage_cut", RATE_DAMAGE_CUT },
};

}

ResistType RaidResistMaster::convertToResistType(std::string_view text)
{
    // An unknown word doesn't fail: its row stays in the group but fits none of the named types.
    return valueOf(TYPES, text, OTHER_RESIST);
}

}
