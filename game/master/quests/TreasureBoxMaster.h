#pragma once

#include "game/master/row/JsonRow.h"

namespace korvan {

// The chance of treasure boxes on a quest's road, and the chance and coins of each grade.
class TreasureBoxMaster : public JsonRow<TreasureBoxMaster, MasterTypes::TYPE_TREASURE_BOX> {
public:
    using JsonRow::JsonRow;

    std::string getID() const { return text("id"); }
    int getTreasureBoxRate() const { return integer("treasure_box_rate"); }
    int getMaxTreasureBoxCount() const { return integer("max_treasure_box_count"); }
    int getRainbowRate() const { return integer("rainbow_rate"); }
    int getGoldRate() const { return integer("gold_rate"); }
    int getGoldSC1() const { return integer("gold_sc1"); }
    int getGoldSC2() const { return integer("gold_sc2"); }
    int getSilverRate() const { return integer("silver_rate"); }
    int getSilverSC1() const { return integer("silver_sc1"); }
    int getSilverSC2() const { return integer("silver_sc2"); }
    int getBronzeRate() const { return integer("bronze_rate"); }
    int getBronzeSC1() const { return integer("bronze_sc1"); }
    int getBronzeSC2() const { return integer("bronze_sc2"); }

    // The table has no columns for these: only the server knows them.
    int getRainbowHC() const { return 0; }
    int getRainbowSC1() const { return 0; }
    int getRainbowSC2() const { return 0; }
    int getGoldHC() const { return 0; }
    int getSilverHC() const { return 0; }
    int getBronzeHC() const { return 0; }
};

}
