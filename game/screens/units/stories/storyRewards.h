#pragma once

#include "game/assets/AssetToken.h"
#include "game/master/profiles/UnitNovelReward.h"

// What the first reading of a unit's story gives, kind by kind.
namespace korvan::storyRewards {

// `textKey` is the part of the text's key that comes before the kind, such as "dialog_modal58_reward_".
std::string describe(const UnitNovelReward& reward, UnitNovelReward::RewardType type, const std::string& textKey);

std::string getIconPath(const UnitNovelReward& reward, UnitNovelReward::RewardType type);

}
