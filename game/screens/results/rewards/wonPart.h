#pragma once

#include "game/ui/thumbnails/BikePartsThumbnailNode.h"

#include <optional>

namespace korvan {

class QuestReward;

// The bike part that a reward holds. Empty for another kind, and for a part that the tables don't know.
std::optional<BikePartsThumbnailNode::Subject> findWonPart(const QuestReward& reward);

}
