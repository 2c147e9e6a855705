#pragma once

#include "game/master/units/UnitMaster.h"

#include <map>

namespace korvan {

class ProfileVoiceMaster;

// A unit's page in the profile book, under the unit's id. It isn't offered outside its schedule, or without the unit.
class UnitProfileMaster : public PackedRow<UnitProfileMaster, rows::UnitProfile> {
public:
    using PackedRow::PackedRow;

    static std::shared_ptr<UnitProfileMaster> get(const std::string& unitMasterId, bool includeUnavailable);
    static std::vector<std::shared_ptr<UnitProfileMaster>> getAll(bool includeUnavailable);
    // What the unit says; null when it has no page now, or says nothing.
    static std::shared_ptr<ProfileVoiceMaster> getVoicesOf(const std::string& unitMasterId);

    std::string getId() const { return row.id(); }
    std::string getProfile() const { return row.profile(); }
    std::string getDescription() const { return row.description(); }
    std::string getFlipUnitMasterId() const { return row.flip_unit_master_id(); }
    std::string getProfileVoiceId() const { return row.profile_voice_id(); }
    std::string getScheduleId() const { return row.schedule_id(); }
    auto getUnitMaster() const { return UnitMaster::get(getId()); }
    bool isAvailable() const;
    bool hasProfileVoice() const;

    // From the id of each related unit to the text that labels the relation.
    std::map<std::string, std::string> getRelationUnitMasterIdMap() const;

    // The unit's stories that exist and are available now.
    std::vector<std::string> getUnitNovelMasterIds() const;
};

}
