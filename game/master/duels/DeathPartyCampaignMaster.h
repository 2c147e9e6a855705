/*
 * Reads a duel campaign from a packed row: its id, schedules, text and a long run of factors. The
 * getters pass the stored values through and neither combine nor apply them. Choosing the
 * campaigns that count and multiplying by their factors is left to the caller.
 */
#pragma once

#include "game/master/row/PackedRow.h"
#include "game/master/schema/duels_rows.h"

namespace korvan {

// The factors that a campaign puts on what one side of a duel pays and wins.
class DeathPartyCampaignMaster : public PackedRow<DeathPartyCampaignMaster, rows::DeathPartyCampaign> {
public:
    using PackedRow::PackedRow;

    std::string getId() const { return row.id(); }
    // The factors below are returned whether or not these schedules are open, so code that wants
    // only running campaigns has to test them first.
    std::vector<std::string> getScheduleIds() const { return row.schedule_ids(); }
    std::string getDescription() const { return row.description(); }
    // As a factor, 1 leaves an amount as it is, 0.5 halves it and 2 doubles it.
    float getStaminaWeight() const { return row.stamina_weight(); }
    float getUnitDropWeight() const { return row.unit_drop_weight(); }
    float getEnemySc1Weight() const { return row.enemy_sc1_weight(); }
    float getUserExpWeight() const { return row.user_exp_weight(); }
    float getUnitExpWeight() const { return row.unit_exp_weight(); }
    // The same four getters repeat for rainbow, gold, silver and bronze. All return float, so
    // reading a neighbour's column by mistake would still compile.
    float getRainbowWeight() const { return row.rainbow_weight(); }
    float getRainbowHcWeight() const { return row.rainbow_hc_weight(); }
    float getRainbowSc1Weight() const { return row.rainbow_sc1_weight(); }
    float getRainbowSc2Weight() const { return row.rainbow_sc2_weight(); }
    float getGoldWeight() const { return row.gold_weight(); }
    float getGoldHcWeight() const { return row.gold_hc_weight(); }
    float getGoldSc1Weight() const { return row.gold_sc1_weight(); }
    float getGoldSc2Weight() const { return row.gold_sc2_weight(); }
    float getSilverWeight() const { return row.silver_weight(); }
    float getSilverHcWeight() const { return row.silver_hc_weight(); }
    float getSilverSc1Weight() const { return row.silver_sc1_weight(); }
    float getSilverSc2Weight() const { return row.silver_sc2_weight(); }
    float getBronzeWeight() const { return row.bronze_weight(); }
    float getBronzeHcWeight() const { return row.bronze_hc_weight(); }
    float getBronzeSc1Weight() const { return row.bronze_sc1_weight(); }
    float getBronzeSc2Weight() const { return row.bronze_sc2_weight(); }
};

}
