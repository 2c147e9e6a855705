#pragma once

#include "game/master/row/JsonRow.h"

namespace korvan {

// A scratch card of the gacha area, whose fields hide winning and losing items.
class ScratchMaster : public JsonRow<ScratchMaster, MasterTypes::TYPE_SCRATCH> {
public:
    using JsonRow::JsonRow;

    std::string getID() const { return text("id"); }
    std::vector<std::string> getDisplayScheduleIds() const { return texts("display_schedule_ids", UP_TO_NULL); }
    int getChanceTime() const { return integer("chance_time"); } // minutes
    int getScratchCountDuringChanceTime() const { return integer("scratch_count_during_chance_time"); }
    std::string getScratchInformationMasterId() const { return text("scratch_information_master_id"); }
    std::string getTitleImagePath() const { return text("title_image_path"); }
    std::string getSmallBgImagePath() const { return text("small_bg_image_path"); }
    std::string getLargeBgImagePath() const { return text("large_bg_image_path"); }

    // The number of fields on the card.
    int getIndexCount() const
    {
        return static_cast<int>(texts("winning_scratch_item_master_ids", UP_TO_NULL).size()
            + texts("losing_scratch_item_master_ids", UP_TO_NULL).size());
    }
};

}
