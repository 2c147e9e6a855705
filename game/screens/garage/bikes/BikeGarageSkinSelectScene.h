#pragma once

#include "game/app/SceneBase.h"
#include "game/assets/AssetToken.h"

namespace korvan {

class BikeSkinMaster;
class LayoutLoaderNode;

// Asks which of the player's skins the bike at hand is to wear. It leaves when the bike wears it.
class BikeGarageSkinSelectScene : public SceneBase {
public:
    using Skin = std::shared_ptr<BikeSkinMaster>;

    static engine::Ref<BikeGarageSkinSelectScene> create(
        const AssetToken& token, const std::string& currentSkinId, bool hidesHome)
    {
        return engine::create<BikeGarageSkinSelectScene>(token, currentSkinId, hidesHome);
    }
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files);
    bool init(const AssetToken& granted, const std::string& skinId, bool hidesHome);

private:
    void show(const Skin& skin);
    void decide();

    std::string currentSkinId;
    Skin selectedSkin;
    engine::Ref<LayoutLoaderNode> layout;
};

}
