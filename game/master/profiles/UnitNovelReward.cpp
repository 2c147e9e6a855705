/*
 * Looks up the gacha ticket of a story's reward and works out which kinds of reward it contains.
 */
#include "game/master/profiles/UnitNovelReward.h"

#include "game/master/gacha/GachaTicketMaster.h"

namespace korvan {

std::shared_ptr<GachaTicketMaster> UnitNovelReward::getGachaTicketMaster() const
{
    return getNamed<GachaTicketMaster>(getGachaTicektMasterId());
}

std::string UnitNovelReward::getGachaTicektName() const
{
    // Doesn't go through getGachaTicketMaster, whose null for an unknown id would be dereferenced
    // here.
    return GachaTicketMaster::get(getGachaTicektMasterId())->getName();
}

std::vector<UnitNovelReward::RewardType> UnitNovelReward::getRewardTypeList() const
{
    // The order here is the order of the result: 5 hc and a known unit give HC, UNIT. A unit or
    // ticket is judged by its row, not by its count.
    const std::pair<RewardType, bool> kinds[] = {
        { RewardType::HC, getHc() > 0 },
        { RewardType::SC1, getSc1() > 0 },
        { RewardType::SC2, getSc2() > 0 },
        { RewardType::KIOKU, getKioku() > 0 },
        { RewardType::UNIT, getUnitMaster() != nullptr },
        { RewardType::GACHA_TICKET, getGachaTicketMaster() != nullptr },
    };
    std::vector<RewardType> given;
    for (const auto& [type, isGiven] : kinds) {
        if (isGiven)
            given.push_back(type);
    }
    return given;
}

}
