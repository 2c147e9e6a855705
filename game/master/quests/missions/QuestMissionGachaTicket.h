/*
 * Names a kind of gacha ticket and how many of it a mission gives; QuestMissionMaster reads these
 * from its "gacha_ticket_list".
 */
#pragma once

#include "game/master/row/JsonRow.h"

namespace korvan {

// Gacha tickets that a mission gives.
class QuestMissionGachaTicket : public NestedJsonRow<QuestMissionGachaTicket> {
public:
    using NestedJsonRow::NestedJsonRow;

    std::string getGachaTicketMasterId() const { return text("gacha_ticket_master_id"); }
    int getCount() const { return integer("count"); }
};

}
