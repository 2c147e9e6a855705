#pragma once

#include "game/master/row/JsonRow.h"

namespace korvan {

// What a player must have done to take part in a serial campaign.
class SerialCampaignConditionMaster
    : public JsonRow<SerialCampaignConditionMaster, MasterTypes::TYPE_SERIAL_CAMPAIGN_CONDITION> {
public:
    static constexpr char TYPE_QUEST_CLEAR[] = "quest_clear"; // the value is the quest's id

    using JsonRow::JsonRow;

    std::string getID() const { return text("id"); }
    std::string getType() const { return text("type"); }
    std::string getValue() const { return text("value"); }
};

}
