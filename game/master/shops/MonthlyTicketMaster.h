/*
 * Reads a monthly ticket's row and hands out its paths, texts, chapter lists and weights. Nothing
 * is stored beyond the row, so a getter reads its field anew on each call. The three enhance
 * weights go through one shared method that turns unusable numbers into 1, while the user, unit
 * and stamina weights come out as read.
 */
#pragma once

#include "game/master/growth/enhancing.h"
#include "game/master/row/JsonRow.h"

namespace korvan {

// What a monthly ticket brings while it is valid. Its id is its amenity label, and its weights are factors.
class MonthlyTicketMaster : public JsonRow<MonthlyTicketMaster, MasterTypes::TYPE_MONTHLY_TICKET> {
public:
    using JsonRow::JsonRow;

    std::string getAmenityLabel() const { return text("amenity_label"); }
    std::string getDetailPath() const { return text("detail_path"); }
    std::string getLoginBonusMasterId() const { return text("login_bonus_master_id"); }

    std::string getEnhanceIconPath() const { return text("enhance_icon_path"); }
    std::string getEnhanceMessage() const { return text("enhance_message"); }
    std::string getEnhanceButtonPath() const { return text("enhance_button_path"); }
    // Builds all three weights and picks one, so the fallback to 1 holds here as well.
    float getEnhanceExpWeight() const { return getEnhanceWeights().experience; }
    float getEnhanceSkillExpWeight() const { return getEnhanceWeights().skillExperience; }
    float getEnhanceSc1Weight() const { return getEnhanceWeights().sc1; }
    // 1 where the row has none: a ticket for something else takes nothing away here.
    enhancing::Weights getEnhanceWeights() const
    {
        // A weight of 1.5 stays 1.5, while 0 or a negative number becomes 1, so multiplying by it
        // changes nothing.
        const auto weight = [this](const char* key) { return real(key) > 0 ? static_cast<float>(real(key)) : 1; };
        // The weights are passed by position: sc1, then experience, then skill experience.
        return { weight("enhance_sc1_weight"), weight("enhance_exp_weight"), weight("enhance_skill_exp_weight") };
    }

    std::vector<std::string> getExpChapterMasterIds() const { return texts("exp_chapter_master_ids", UP_TO_NULL); }
    // Unlike the enhance weights, a 0 stays 0 here.
    float getUserExpWeight() const { return real("user_exp_weight"); }
    float getUnitExpWeight() const { return real("unit_exp_weight"); }
    std::string getUserExpMessage() const { return text("user_exp_message"); }
    std::string getUnitExpMessage() const { return text("unit_exp_message"); }

    std::vector<std::string> getStaminaChapterMasterIds() const
    {
        return texts("stamina_chapter_master_ids", UP_TO_NULL);
    }
    float getStaminaWeight() const { return real("stamina_weight"); }
    std::string getStaminaMessage() const { return text("stamina_message"); }
};

}
