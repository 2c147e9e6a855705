/*
 * Works out which raid a choice leads to and what it costs, looking both up afresh on each call.
 */
#include "game/battle/rules/RaidChoice.h"

#include "game/master/raids/RaidCampaignMaster.h"
#include "game/master/raids/RaidEventMaster.h"
#include "game/master/raids/RaidSpotMaster.h"
#include "game/master/raids/bosses/RaidEnemyMaster.h"
#include "game/userdata/raids/RaidEvent.h"

#include <algorithm>

namespace korvan {

std::string RaidChoice::findId() const
{
    if (type != RaidQuestType::SPOT)
        return id;
    const auto running = event ? RaidEvent::get(event->getID()) : nullptr;
    // Without an event, a spot or a raid there, the id is empty.
    const auto place = running && spot ? running->getSpot(spot->getId()) : nullptr;
    return place ? place->getRaidId() : "";
}

int RaidChoice::getPrice() const
{
    // Needs `enemy`; campaigns are asked only with an event.
    const int cost = type == RaidQuestType::SPOT ? enemy->getRaidCost() : enemy->getRaidRescueCost();
    return event ? RaidCampaignMaster::getPrice(event->getID(), cost) : cost;
}

}
