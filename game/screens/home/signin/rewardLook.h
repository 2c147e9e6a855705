#pragma once

#include "engine/base/Color.h"
#include "game/assets/AssetToken.h"

namespace engine {
class Node;
class Sprite;
}

// What the calendar's days and the month's rewards have in common.
namespace korvan {

class DailySignBonusMaster;

inline constexpr engine::Color TAKEN_REWARD_COLOR{ 100, 100, 100 };
inline constexpr float STAMP_SECONDS = 0.45f;

// Hides the sprite for a reward that has no picture.
void showRewardPicture(engine::Sprite& sprite, const AssetToken& token, const DailySignBonusMaster& reward);

// Shows the mark large, and after a pause lets it fall into place in STAMP_SECONDS.
void dropStamp(engine::Node& mark, float pause = 0);

}
