#pragma once

#include "engine/timeline/QAVNode.h"
#include "game/screens/raid/story/RaidStoryBaseLayer.h"

namespace korvan {

// The tower from its third level on, when it stands above a whole city.
class RaidStoryCityLayer : public RaidStoryBaseLayer {
public:
    static void getRequiredAssets(AssetNames& files);

    static engine::Ref<RaidStoryCityLayer> create(const AssetToken& token, bool isFromTown)
    {
        return engine::create<RaidStoryCityLayer>(token, isFromTown);
    }
    // It takes the town's place before the player's eyes, or is there from the start.
    bool init(const AssetToken& token, bool isFromTown);

private:
    void appearTower() override;
    void appearArrows(Callback then) override;
    void disappearArrows() override;

    engine::Ref<engine::QAVNode> towerAnimation;
    engine::Ref<engine::QAVNode> arrows;
};

}
