/*
 * Pairs a gacha ticket with a count and a text, as one entry in the ticket list of a
 * DeathPartyGradeRewardMaster.
 */
#pragma once

#include "game/master/duels/grades/DeathPartyGradeRewardDescriptionMaster.h"
#include "game/master/gacha/GachaTicketMaster.h"
#include "game/master/row/PackedRow.h"
#include "game/master/schema/duels_rows.h"

namespace korvan {

// Gacha tickets in the reward of a grade.
class DeathPartyGradeRewardGachaTicket : public PackedRow<DeathPartyGradeRewardGachaTicket, rows::RewardGachaTicket> {
public:
    using PackedRow::PackedRow;

    auto getGachaTicketMaster() const { return getNamed<GachaTicketMaster>(row.gacha_ticket_master_id()); }
    int getCount() const { return row.count(); }
    std::string getDescriptionId() const { return row.description_id(); }
    // The text comes from a table of its own, so an id without a row gives an empty string, not an
    // error.
    std::string getDescription() const { return DeathPartyGradeRewardDescriptionMaster::describe(getDescriptionId()); }
};

}
