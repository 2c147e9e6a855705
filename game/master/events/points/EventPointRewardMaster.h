/*
 * Reads what a points total gives: amounts and a skin id straight from the row, units and gacha
 * tickets as lists of objects. Each kind of reward has its own description id beside it.
 */
#pragma once

#include "game/master/rewards/RewarUnit.h"
#include "game/master/rewards/RewardGachaTicket.h"
#include "game/master/row/PackedRow.h"
#include "game/master/schema/events_rows.h"

namespace korvan {

// What a total of event points earns.
class EventPointRewardMaster : public PackedRow<EventPointRewardMaster, rows::EventPointReward> {
public:
    using PackedRow::PackedRow;

    std::string getID() const { return row.id(); }
    std::string getDescription() const { return row.description(); }
    int getPoint() const { return row.point(); }
    std::string getBikeSkinID() const { return row.bike_skin_id(); }
    int getHC() const { return row.hc(); }
    int getSC1() const { return row.sc1(); }
    int getSC2() const { return row.sc2(); }
    int getQuestKey() const { return row.quest_key(); }
    // Builds the whole list anew per call, so hold on to the result rather than calling this in a
    // loop.
    std::vector<std::shared_ptr<RewarUnit>> getRewardUnitList() const;
    std::vector<std::shared_ptr<RewardGachaTicket>> getRewardGachaTicketList() const;

    // These ids belong to a kind of reward, not to an entry: all units of the row share one
    // description, and so do all its gacha tickets.
    std::string getSC1DescriptionID() const { return row.sc1_description_id(); }
    std::string getSC2DescriptionID() const { return row.sc2_description_id(); }
    std::string getHCDescriptionID() const { return row.hc_description_id(); }
    std::string getGachaTicketDescriptionID() const { return row.gacha_ticket_description_id(); }
    std::string getUnitDescriptionID() const { return row.unit_description_id(); }
    std::string getQuestKeyDescriptionID() const { return row.quest_key_description_id(); }
    std::string getBikeSkinDescriptionID() const { return row.bike_skin_description_id(); }
};

}
