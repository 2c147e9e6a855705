/*
 * Describes one passive skill of a bike part: its strength, its targets, its conditions and how
 * often it may run. All of it is read from the packed row except the rest count, which is a
 * changeable copy.
 */
#pragma once

#include "game/master/bikes/BikePartsSkillConditionMaster.h"
#include "game/master/skills/vocabulary/SkillUtil.h"

namespace korvan {

// Declaring the class is enough here, as the header only passes a shared pointer to it.
class BikeAssetFeature;

// A passive effect of a bike part, which the battle applies while the bike rides.
class BikePartsSkillMaster : public PackedRow<BikePartsSkillMaster, rows::BikePartsSkill> {
public:
    enum class LimitType { UNLIMITED, COUNTED };

    using PackedRow::PackedRow;

    std::string getId() const { return row.id(); }
    BikePartsSkillType getType() const { return SkillUtil::convertToBikePartsSkillType(row.type()); }
    float getValue() const { return row.value(); }
    float getPeriod() const { return static_cast<float>(row.period()); }
    // Asks the row, not the changeable count. With 3 in the row the skill stays `COUNTED` even
    // after `setRestCount(0)`; with 0 or less it is `UNLIMITED`, so check this before taking a
    // count of 0 as used up.
    LimitType getLimitType() const { return row.rest_count() > 0 ? LimitType::COUNTED : LimitType::UNLIMITED; }
    int getRestCount() const { return restCount; }
    void setRestCount(int count) { restCount = count; }
    auto getSkillElementList() const { return ElementUtil::getElementsFromFbsElements(row.skill_element_list()); }
    auto getTargetElementList() const { return ElementUtil::getElementsFromFbsElements(row.target_element_list()); }
    std::vector<std::string> getTargetRaceMasterIdList() const { return row.target_race_master_id_list(); }
    auto getTargetRaceMasterList() const { return getEach<RaceMaster>(getTargetRaceMasterIdList()); }

    // With a null for each id that names no row.
    auto getBikePartsSkillConditionMasterList() const
    {
        return getEach<BikePartsSkillConditionMaster>(row.bike_parts_skill_condition_master_id_list());
    }

    void updateAssetFeature(const std::shared_ptr<BikeAssetFeature>& features) const;

private:
    // Starts at the row's number; changes stay in this object and never reach the table.
    int restCount = row.rest_count();
};

}
