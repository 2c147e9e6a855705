#pragma once

#include "game/screens/garage/flow/GarageList.h"

namespace korvan {

class BikeSkinMaster;

// The skins that the player can choose from. The one that the bike wears now is darkened.
class BikeSkinGridViewLayer : public GarageList<std::shared_ptr<BikeSkinMaster>> {
public:
    static engine::Ref<BikeSkinGridViewLayer> create(const AssetToken& token, const std::string& currentSkinId);
    static void getRequiredAssets(AssetNames& files);

    engine::Ref<engine::Node> getItem(engine::Node* reused, int index) override;
    float getItemWidth() override { return 154; }
    float getItemHeight() override { return 124; }
    int getColumnCount() override { return 4; }

private:
    std::string currentSkinId;
};

}
