#pragma once

#include "game/master/row/PackedRow.h"
#include "game/master/schema/quests_rows.h"

namespace korvan {

// What some outcome of a quest sets off, under the id of that quest: "lose_quest" may "open_quest".
class SpecificQuestTriggerMaster : public PackedRow<SpecificQuestTriggerMaster, rows::SpecificQuestTrigger> {
public:
    using PackedRow::PackedRow;

    std::string getId() const { return row.id(); }
    std::string getTriggerType() const { return row.trigger_type(); }
    std::vector<std::string> getTriggerValue() const { return row.trigger_value(); }
    std::string getActionType() const { return row.action_type(); }
    std::vector<std::string> getActionValue() const { return row.action_value(); }
};

}
