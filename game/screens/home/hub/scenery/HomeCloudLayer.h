#pragma once

#include "engine/graphics/SpriteFrame.h"
#include "engine/scene/Layer.h"
#include "game/assets/AssetToken.h"

namespace korvan {

// The air over the home's town: sparks from the top right corner, and clouds that drift to the lower left.
// The chosen music names their files.
class HomeCloudLayer : public engine::Layer {
public:
    static engine::Ref<HomeCloudLayer> create(const AssetToken& token, bool useDefaults = false)
    {
        return engine::create<HomeCloudLayer>(token, useDefaults);
    }
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files);
    bool init(const AssetToken& token, bool useDefaults);

private:
    void addEmitter(const AssetToken& token, const std::string& name);
    void loadClouds(const AssetToken& token, const std::string& sheetName);
    void startCloud();

    engine::Node* cloudBatch = nullptr;
    std::vector<engine::Ref<engine::SpriteFrame>> cloudFrames;
};

}
