#pragma once

#include "game/master/row/JsonRow.h"

namespace korvan {

// A bonus on the quests of some sections, for a time. Each weight is a factor, and 1 where the row has none.
class QuestCampaign : public JsonRow<QuestCampaign, MasterTypes::TYPE_QUEST_CAMPAIGN> {
public:
    using List = std::vector<std::shared_ptr<QuestCampaign>>;

    using JsonRow::JsonRow;

    // The highest id first.
    static List getAllCampaigns();
    // Those that apply to a section now. One that would stack a kind of bonus on an earlier one's is left out whole.
    static List getValidCampaigns(const std::string& sectionId, const List& campaigns = getAllCampaigns());
    static int calcStamina(const std::string& sectionId, int baseStamina);

    // The two steps of that rule that need no table and no clock, so that the server can take them too.
    static List highestIdFirst(List campaigns);
    static List withoutStacking(const List& campaigns);

    std::string getID() const { return text("id"); }
    std::string getDescription() const { return text("description"); }
    std::vector<std::string> getScheduleIds() const { return texts("schedule_ids"); }
    std::vector<std::string> getSectionMasterIds() const { return texts("section_master_ids", ONLY_TEXTS); }
    std::string getImagePath() const { return text("image_path"); }
    std::string getInvasionTextImagePath() const { return text("invasion_text_image_path"); }

    float getStaminaWeight() const { return weight("stamina_weight"); }
    float getUnitDropWeight() const { return weight("unit_drop_weight"); }
    float getEnemySc1Weight() const { return weight("enemy_sc1_weight"); }
    float getUserExpWeight() const { return weight("user_exp_weight"); }
    float getUnitExpWeight() const { return weight("unit_exp_weight"); }
    float getRainbowWeight() const { return weight("rainbow_weight"); }
    float getRainbowHcWeight() const { return weight("rainbow_hc_weight"); }
    float getRainbowSc1Weight() const { return weight("rainbow_sc1_weight"); }
    float getRainbowSc2Weight() const { return weight("rainbow_sc2_weight"); }
    float getGoldWeight() const { return weight("gold_weight"); }
    float getGoldHcWeight() const { return weight("gold_hc_weight"); }
    float getGoldSc1Weight() const { return weight("gold_sc1_weight"); }
    float getGoldSc2Weight() const { return weight("gold_sc2_weight"); }
    float getSilverWeight() const { return weight("silver_weight"); }
    float getSilverHcWeight() const { return weight("sliver_hc_weight"); } // the tables spell it so
    float getSilverSc1Weight() const { return weight("silver_sc1_weight"); }
    float getSilverSc2Weight() const { return weight("silver_sc2_weight"); }
    float getBronzeWeight() const { return weight("bronze_weight"); }
    float getBronzeHcWeight() const { return weight("bronze_hc_weight"); }
    float getBronzeSc1Weight() const { return weight("bronze_sc1_weight"); }
    float getBronzeSc2Weight() const { return weight("bronze_sc2_weight"); }

    float weight(std::string_view key) const { return real(key) > 0 ? real(key) : 1; }
};

}
