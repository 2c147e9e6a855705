/*
 * Turns a quest into a StageLook and that into asset names or layers. Listing and making both go
 * through findStage, which looks the stage up anew on every call. An override must therefore be
 * set before the files are listed, and stay until the layers are made, or the token won't fit
 * them.
 */
#include "game/battle/stages/StageCatalogue.h"

#include "engine/base/Log.h"
#include "game/battle/stages/BikeActionLayer.h"
#include "game/battle/stages/BikeBackgroundLayer.h"
#include "game/battle/stages/places/Stages.h"
#include "game/master/quests/QuestMaster.h"

namespace korvan {

using engine::Ref;

namespace {

std::optional<int> overridingStageId;

std::optional<StageLook> findStage(const QuestMaster& quest)
{
    // An override wins over the quest's own id. If it is the general stage, the quest's general
    // background type still picks the look.
    const int stageId = overridingStageId.value_or(quest.getFbsQuest().stage_type());
    if (stageId == StageCatalogue::GENERAL_STAGE_ID)
        return readGeneralStage(quest.getGeneralBackgroundType());
    return findPlace(stageId);
}

// A missing look is normal and gives null silently, as for a stage without a sub-layer. Only a
// layer that has a look and still can't be made is logged.
template <class Layer, class Look, class... Arguments>
Ref<Layer> createLayer(const AssetToken& token, const std::optional<Look>& look, const Arguments&... arguments)
{
    if (!look)
        return nullptr;
    auto layer = engine::create<Layer>(token, *look, arguments...);
    if (!layer)
        engine::logWarning("{} can't be made, since a file is missing", look->layerName);
    return layer;
}

}

std::vector<int> StageCatalogue::getStageIds()
{
    std::vector<int> ids = getPlaceIds();
    // The general stage isn't a place, so its id is added by hand and the list sorted afterwards.
    ids.push_back(GENERAL_STAGE_ID);
    std::ranges::sort(ids);
    return ids;
}

void StageCatalogue::getRequiredStageAssets(
    const QuestMaster& quest, AssetNames& names, const BikeAssetFeature& features)
{
    const auto stage = findStage(quest);
    if (!stage)
        return;

    // The action layer's files are listed for every known stage, whether or not it has a road of
    // its own.
    BikeActionLayer::getRequiredAssets(names);
    BikeActionLayer::getRequiredContentAssets(names, features, quest, getSphereSetId(quest));
    if (stage->road && !stage->road->atlas.empty())
        names.insert(stage->road->atlas);
    for (const auto& scenery : { stage->background, stage->subLayer }) {
        if (scenery)
            BikeBackgroundLayer::getRequiredAssets(names, *scenery);
    }
}

Ref<BikeActionLayer> StageCatalogue::createActionLayer(const QuestMaster& quest, const AssetToken& token)
{
    // For an unknown stage the empty StageLook stands in. This temporary lives until createLayer
    // returns, so the reference to its road holds.
    return createLayer<BikeActionLayer>(token, findStage(quest).value_or(StageLook()).road, quest);
}

Ref<BikeBackgroundLayer> StageCatalogue::createBackgroundLayer(const QuestMaster& quest, const AssetToken& token)
{
    return createLayer<BikeBackgroundLayer>(token, findStage(quest).value_or(StageLook()).background);
}

Ref<BikeBackgroundLayer> StageCatalogue::createBackgroundSubLayer(const QuestMaster& quest, const AssetToken& token)
{
    return createLayer<BikeBackgroundLayer>(token, findStage(quest).value_or(StageLook()).subLayer);
}

std::string StageCatalogue::getSphereSetId(const QuestMaster& quest)
{
    const std::string id = quest.getFbsQuest().sphere_set_master_id();
    return id.empty() ? "default" : id;
}

void StageCatalogue::overrideStageId(std::optional<int> stageId)
{
    // An empty optional gives each quest its own stage back.
    overridingStageId = stageId;
}

}
