/*
 * Gathers everything a grade reward consists of: plain amounts stored in the row, and lists of
 * tickets and units nested in it. The descriptions of the amounts are only ids in the row, and are
 * resolved through the shared description table on each call. Tickets and units resolve their own
 * descriptions the same way.
 */
#pragma once

#include "game/master/duels/grades/DeathPartyGradeRewardGachaTicket.h"
#include "game/master/duels/grades/DeathPartyGradeRewardUnit.h"
#include "game/master/row/PackedRow.h"
#include "game/master/schema/duels_rows.h"

namespace korvan {

// What reaching a grade earns.
class DeathPartyGradeRewardMaster : public PackedRow<DeathPartyGradeRewardMaster, rows::DeathPartyGradeReward> {
public:
    using PackedRow::PackedRow;

    std::string getId() const { return row.id(); }
    int getSc1() const { return row.sc1(); }
    int getSc2() const { return row.sc2(); }
    int getHc() const { return row.hc(); }
    int getQuestOpenKey() const { return row.quest_open_key(); }
    auto getGachaTickets() const { return children<DeathPartyGradeRewardGachaTicket>(row.gacha_tickets()); }
    auto getUnits() const { return children<DeathPartyGradeRewardUnit>(row.units()); }

    // Texts is the private alias declared at the end of the class; member bodies may use it before
    // its declaration.
    std::string getSc1Description() const { return Texts::describe(row.sc1_description_id()); }
    std::string getSc2Description() const { return Texts::describe(row.sc2_description_id()); }
    std::string getHcDescription() const { return Texts::describe(row.hc_description_id()); }
    std::string getQuestOpenDescription() const { return Texts::describe(row.quest_open_key_description_id()); }

private:
    using Texts = DeathPartyGradeRewardDescriptionMaster;
};

}
