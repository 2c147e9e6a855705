#pragma once

#include "engine/base/Ref.h"
#include "game/assets/AssetToken.h"

#include <optional>

namespace korvan {

class BikeActionLayer;
class BikeAssetFeature;
class BikeBackgroundLayer;
class QuestMaster;

// From a quest's stage id to its scenery: first the files, then the layers from a token for those files.
// For an id that isn't in the catalogue nothing is listed and nothing made.
class StageCatalogue {
public:
    static constexpr int GENERAL_STAGE_ID = 92; // its look comes from master rows

    // In ascending order.
    static std::vector<int> getStageIds();

    static void getRequiredStageAssets(const QuestMaster& quest, AssetNames& names, const BikeAssetFeature& features);

    // Null when a picture is missing.
    static engine::Ref<BikeActionLayer> createActionLayer(const QuestMaster& quest, const AssetToken& token);
    static engine::Ref<BikeBackgroundLayer> createBackgroundLayer(const QuestMaster& quest, const AssetToken& token);
    // What stands in front of the enemy: the sea of the beaches. Null on all other stages.
    static engine::Ref<BikeBackgroundLayer> createBackgroundSubLayer(const QuestMaster& quest, const AssetToken& token);

    // For BikeActionLayer::setUpSphereNode.
    static std::string getSphereSetId(const QuestMaster& quest);

    // Lets every quest ride on that stage, so that a developer can look at it.
    static void overrideStageId(std::optional<int> stageId);
};

}
