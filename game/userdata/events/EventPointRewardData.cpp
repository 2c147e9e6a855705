#include "game/userdata/events/EventPointRewardData.h"

#include "game/base/Resources.h"
#include "game/base/StringResource.h"
#include "game/master/bikes/BikeSkinMaster.h"
#include "game/master/events/points/EventPointRewardMaster.h"
#include "game/master/gacha/GachaTicketMaster.h"
#include "game/master/rewards/RewarUnit.h"
#include "game/master/rewards/RewardGachaTicket.h"
#include "game/master/units/UnitMaster.h"

namespace korvan {

std::vector<EventPointRewardData> EventPointRewardData::rowsOf(const EventPointRewardMaster& reward)
{
    std::vector<EventPointRewardData> rows;
    const auto add = [&](RewardType type, int count, std::string name, std::string path, std::string description) {
        rows.push_back({ type, reward.getPoint(), count, std::move(name), std::move(path), std::move(description) });
    };
    const auto addCoins = [&](RewardType type, int count, const char* nameKey, Resources::Image icon,
                              std::string description) {
        if (count >= 1)
            add(type, count, tableText(nameKey), Resources::getPath(icon), std::move(description));
    };

    addCoins(SC1, reward.getSC1(), "common_sc1", Resources::Image::Sizuku112, reward.getSC1DescriptionID());
    addCoins(SC2, reward.getSC2(), "common_sc2", Resources::Image::Chip112, reward.getSC2DescriptionID());
    addCoins(HC, reward.getHC(), "common_hc", Resources::Image::Brenholt112, reward.getHCDescriptionID());
    if (const auto skin = BikeSkinMaster::get(reward.getBikeSkinID()))
        add(BIKE_SKIN, 1, skin->getName(), skin->getThumbImagePath(), reward.getBikeSkinDescriptionID());
    for (const auto& tickets : reward.getRewardGachaTicketList())
        if (const auto kind = GachaTicketMaster::get(tickets->getGachaTicketMasterId()))
            add(GACHA_TICKET, tickets->getCount(), kind->getName(), kind->getImagePath(),
                reward.getGachaTicketDescriptionID());
    const auto units = reward.getRewardUnitList();
    if (const auto first = units.empty() ? nullptr : UnitMaster::get(units.front()->getUnitMasterId()))
        add(UNIT, static_cast<int>(units.size()), first->getName(), first->getFrameImagePath(),
            reward.getUnitDescriptionID());
    addCoins(QUEST_KEY, reward.getQuestKey(), "common_key", Resources::Image::Questkey112,
        reward.getQuestKeyDescriptionID());
    return rows;
}

}
