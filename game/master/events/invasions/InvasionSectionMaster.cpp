/*
 * Both functions start from the section's extension: its type marks an invasion, its master id
 * leads to the row, and without one the answer is false or null.
 */
#include "game/master/events/invasions/InvasionSectionMaster.h"

#include "game/master/story/SectionMaster.h"

namespace korvan {

bool InvasionSectionMaster::isInvasion(const SectionMaster& section)
{
    const auto extension = section.getExtendSectionType();
    return extension && extension->getType() == TYPE_INVASION;
}

InvasionSectionMaster::Answer InvasionSectionMaster::of(const SectionMaster& section)
{
    const auto extension = section.getExtendSectionType();
    return extension ? get(extension->getMasterId()) : nullptr;
}

}
