#pragma once

#include "engine/base/Ref.h"
#include "game/assets/AssetToken.h"

// What the pause menu tells of a run that is no raid.
namespace korvan {

class AbsDialog;
class BikeQuest;
class LayoutLoaderNode;

// The battle, the time, what has been gathered, and the chain at which the next fever comes.
void setupCounters(LayoutLoaderNode& top);
void setCountersVisible(LayoutLoaderNode& top, bool visible);

// The quest's missions, or the message that it has none.
engine::Ref<AbsDialog> createMissionDialog(const AssetToken& token, const BikeQuest& quest);

}
