/*
 * Gives the text and the picture for one kind of reward of a story, so that the reward dialog and
 * the messages after a reading treat the kinds alike. Both functions choose by the kind and give
 * an empty string for one that has no case.
 */
#include "game/screens/units/stories/storyRewards.h"

#include "game/base/Resources.h"
#include "game/base/StringResource.h"
#include "game/master/gacha/GachaTicketMaster.h"

namespace korvan::storyRewards {

using Type = UnitNovelReward::RewardType;

// The kind's ending is joined to `textKey`: "dialog_modal58_reward_" and SC1 look up
// "dialog_modal58_reward_sc1". A new prefix thus needs a text for each kind.
std::string describe(const UnitNovelReward& reward, Type type, const std::string& textKey)
{
    switch (type) {
    case Type::HC: return tableText(textKey + "hc", reward.getHc());
    case Type::SC1: return tableText(textKey + "sc1", reward.getSc1());
    case Type::SC2: return tableText(textKey + "sc2", reward.getSc2());
    case Type::KIOKU: return tableText(textKey + "kioku", reward.getKioku());
    case Type::UNIT:
        // The text must take its values in this order: name, level, count.
        return tableText(textKey + "unit", reward.getUnitName(), reward.getUnitLevel(), reward.getUnitCount());
    case Type::GACHA_TICKET:
        return tableText(textKey + "gacha_ticket", reward.getGachaTicektName(), reward.getGachaTicketCount());
    }
    return "";
}

// Units and tickets bring pictures from their own master data, so ask only for kinds in the
// reward's own list, as the dialog does.
std::string getIconPath(const UnitNovelReward& reward, Type type)
{
    using enum Resources::Image;
    switch (type) {
    case Type::HC: return Resources::getPath(Brenholt112);
    case Type::SC1: return Resources::getPath(Sizuku112);
    case Type::SC2: return Resources::getPath(Chip112);
    case Type::KIOKU: return Resources::getPath(WorldMemory112);
    case Type::UNIT: return reward.getUnitMaster()->getFrameImagePath();
    case Type::GACHA_TICKET: return reward.getGachaTicketMaster()->getImagePath();
    }
    return "";
}

}
