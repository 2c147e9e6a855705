#pragma once

#include "game/master/stages/RoadContents.h"

#include <memory>
#include <vector>

namespace korvan {

class BikeAssetFeature;
class BikeQuest;
class StageFeverMaster;
class StageMaster;

// The stages that a quest rides over, and all that they can show. Looking them up reads every part of every stage.
struct QuestRoad {
    QuestRoad() = default;
    explicit QuestRoad(const BikeQuest& quest);

    // Of what can show up on it.
    void enableFeatures(BikeAssetFeature& features) const;

    // One entry for each battle, null where it has none.
    std::vector<std::shared_ptr<StageMaster>> stages;
    std::vector<std::shared_ptr<StageMaster>> closeStages;
    std::vector<std::shared_ptr<StageFeverMaster>> feverStages;
    std::shared_ptr<StageFeverMaster> boostFeverStage;
    RoadContents contents;
};

}
