#pragma once

#include "engine/scene/Layer.h"
#include "game/assets/AssetToken.h"

namespace korvan {

// The town behind the home's board, as the chosen music has it. It gains a building with each feature that opens, and
// zooms out a little whenever it enters.
class HomeBackgroundLayer : public engine::Layer {
public:
    enum BuildingTag { SPECIAL_QUEST_BUILDING = 2, UNIT_BUILDING = 3, GACHA_BUILDING = 4 };

    static engine::Ref<HomeBackgroundLayer> create(const AssetToken& token)
    {
        return engine::create<HomeBackgroundLayer>(token);
    }
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files);
    bool init(const AssetToken& token);

    engine::Node* getNode() const { return map; }

    void onEnter() override;

private:
    engine::Node* map = nullptr;
};

}
