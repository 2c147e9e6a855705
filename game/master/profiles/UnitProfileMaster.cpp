/*
 * Decides which profile pages can be shown now, and gathers what belongs to a page: voices,
 * relations and stories. Both get and getAll rest on isAvailable unless the caller asks for
 * unavailable pages too; getVoicesOf goes through get, so it follows the same rule.
 */
#include "game/master/profiles/UnitProfileMaster.h"

#include "game/master/profiles/ProfileVoiceMaster.h"
#include "game/master/profiles/UnitNovelMaster.h"
#include "game/userdata/clock/Schedule.h"

namespace korvan {

std::shared_ptr<UnitProfileMaster> UnitProfileMaster::get(const std::string& unitMasterId, bool includeUnavailable)
{
    auto profile = PackedRow::get(unitMasterId);
    return profile && (includeUnavailable || profile->isAvailable()) ? profile : nullptr;
}

std::vector<std::shared_ptr<UnitProfileMaster>> UnitProfileMaster::getAll(bool includeUnavailable)
{
    auto profiles = PackedRow::getAll();
    if (!includeUnavailable)
        std::erase_if(profiles, [](const auto& profile) { return !profile->isAvailable(); });
    return profiles;
}

std::shared_ptr<ProfileVoiceMaster> UnitProfileMaster::getVoicesOf(const std::string& unitMasterId)
{
    const auto profile = get(unitMasterId, false);
    // hasProfileVoice is also false for a set without files, so a voice row that exists but is
    // empty gives null too.
    return profile && profile->hasProfileVoice() ? ProfileVoiceMaster::get(profile->getProfileVoiceId()) : nullptr;
}

bool UnitProfileMaster::isAvailable() const
{
    // The page's id is also the unit's, so a page whose unit has no row is unavailable even when
    // its schedule is open.
    return getUnitMaster() && Schedule::isOpenOrUnset(getScheduleId());
}

bool UnitProfileMaster::hasProfileVoice() const
{
    const auto voices = ProfileVoiceMaster::get(getProfileVoiceId());
    return voices && voices->getVoiceCount() > 0;
}

std::map<std::string, std::string> UnitProfileMaster::getRelationUnitMasterIdMap() const
{
    std::map<std::string, std::string> relations;
    // If an id comes twice, the later relation wins; the map is ordered by id, not as the row
    // lists them.
    for (auto related : row.relation_unit_master_id_map())
        relations[related.unit_master_id()] = related.relation();
    return relations;
}

std::vector<std::string> UnitProfileMaster::getUnitNovelMasterIds() const
{
    std::vector<std::string> ids;
    for (const auto& story : UnitNovelMaster::getByUnitNovelMasterIds(row.unit_novel_master_ids()))
        ids.push_back(story->getId());
    return ids;
}

}
