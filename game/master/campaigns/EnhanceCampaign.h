#pragma once

#include "game/master/row/JsonRow.h"

namespace korvan {

// A bonus on enhancing units, for a time. Each weight is a factor, and 1 where the row has none.
class EnhanceCampaign : public JsonRow<EnhanceCampaign, MasterTypes::TYPE_ENHANCE_CAMPAIGN> {
public:
    using List = std::vector<std::shared_ptr<EnhanceCampaign>>;

    using JsonRow::JsonRow;

    // The highest id first.
    static List getAllCampaigns();
    // Those in force now. Experience weights multiply; of the others, one that would stack is left out whole.
    static List getValidCampaigns();
    static float getTotalSc1Weight();
    static float getTotalExpWeight();
    static float getTotalSkillExpWeight();

    std::string getID() const { return text("id"); }
    std::string getDescription() const { return text("description"); }
    std::vector<std::string> getScheduleIds() const { return texts("schedule_ids", ONLY_TEXTS); }

    float getSc1Weight() const { return weight("sc1_weight"); }
    float getBigSuccessWeight() const { return weight("big_success_weight"); }
    float getSuperBigSuccessWeight() const { return weight("super_big_success_weight"); }
    float getExpWeight() const { return weight("exp_weight"); }
    float getSkillExpWeight() const { return weight("skill_exp_weight"); }

private:
    float weight(std::string_view key) const { return real(key) > 0 ? real(key) : 1; }
};

}
