#pragma once

#include "game/app/SceneBase.h"
#include "game/assets/AssetToken.h"
#include "game/screens/garage/parts/PartsGridLayer.h"

namespace korvan {

// Asks which sub part is to take a slot of the bike at hand. It leaves when the part is fitted.
class BikeGaragePartsSelectScene : public SceneBase {
public:
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files);
    bool init(const AssetToken& token);

private:
    void showParts();
    void choose(const PartsInfo& parts);
    void fit(const std::string& partsId);

    engine::Ref<LayoutLoaderNode> layout;
    PartsGridLayer* grid = nullptr;
};

}
