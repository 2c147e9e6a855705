#pragma once

#include "game/master/growth/enhancing.h"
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
    static float getTotalSc1Weight() { return getWeights(getValidCampaigns()).sc1; }
    static float getTotalExpWeight() { return getWeights(getValidCampaigns()).experience; }
    static float getTotalSkillExpWeight() { return getWeights(getValidCampaigns()).skillExperience; }

    // The two steps of that rule that need no table and no clock, so that the server can take them too.
    static List withoutStacking(const List& open);
    static enhancing::Weights getWeights(const List& inForce);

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
