#pragma once

#include "game/master/row/JsonRow.h"

namespace korvan {

// What lies behind one field of a scratch card. Of several things in a row, the first in the order of `Type` counts.
class ScratchItemMaster : public JsonRow<ScratchItemMaster, MasterTypes::TYPE_SCRATCH_ITEM> {
public:
    enum Type { NOTHING, SC1, SC2, HC, UNIT, GACHA_TICKET };

    using JsonRow::JsonRow;

    std::string getID() const { return text("id"); }
    Type getType() const;
    int getItemCount() const;
    std::string getGachaTicketMasterId() const { return firstTicket().text("gacha_ticket_master_id"); }
    std::string getUnitMasterId() const { return lastUnit().text("unit_master_id"); }
    int getUnitLevel() const { return lastUnit().integer("level"); }
    int getUnitSkillLevel() const { return lastUnit().integer("skill_level"); }

private:
    std::vector<JsonFields> entries(std::string_view key) const;
    JsonFields firstTicket() const;
    JsonFields lastUnit() const;
};

}
