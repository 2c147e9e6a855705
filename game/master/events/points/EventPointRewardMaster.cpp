/*
 * Builds reward objects from the nested entries of a reward row, in the order of the row; an empty
 * list gives an empty vector.
 */
#include "game/master/events/points/EventPointRewardMaster.h"

namespace korvan {

std::vector<std::shared_ptr<RewarUnit>> EventPointRewardMaster::getRewardUnitList() const
{
    std::vector<std::shared_ptr<RewarUnit>> units;
    for (const auto given : row.units()) {
        // Each call makes new objects, so changing one doesn't affect the row or a later call. The
        // reference is used only before the next emplace_back.
        const auto& unit = units.emplace_back(std::make_shared<RewarUnit>());
        unit->setUnitMasterId(given.unit_master_id());
        unit->setLevel(given.level());
        unit->setSkillLevel(given.skill_level());
    }
    return units;
}

std::vector<std::shared_ptr<RewardGachaTicket>> EventPointRewardMaster::getRewardGachaTicketList() const
{
    std::vector<std::shared_ptr<RewardGachaTicket>> tickets;
    for (const auto given : row.gacha_tickets()) {
        const auto& ticket = tickets.emplace_back(std::make_shared<RewardGachaTicket>());
        ticket->setGachaTicketMasterId(given.gacha_ticket_master_id());
        ticket->setCount(given.count());
    }
    return tickets;
}

}
