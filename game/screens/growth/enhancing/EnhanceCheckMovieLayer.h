#pragma once

#include "engine/graphics/nodes/Sprite.h"
#include "engine/scene/Layer.h"
#include "engine/timeline/QAVNode.h"
#include "game/assets/AssetToken.h"
#include "game/base/Resources.h"

namespace korvan {

class Unit2;

// The show of an enhancement: the materials of EnhanceUnitSelection fly into its unit, one flash for each, and a word
// says how well it went. It keeps all touches from the screen below and leads to the result.
class EnhanceCheckMovieLayer : public engine::Layer {
public:
    static void getRequiredAssets(AssetNames& files);
    explicit EnhanceCheckMovieLayer(AssetToken token);

    void onEnter() override;

private:
    engine::Ref<engine::QAVNode> play(Resources::QAV file, int z);
    void playBackground();
    void playMagicCircle();
    void showUnit();
    void showMaterials();
    void onMaterialFinished();
    void flash();
    void showResult();
    void end();

    AssetToken token;
    std::shared_ptr<Unit2> unit;
    std::vector<std::shared_ptr<Unit2>> materials;
    engine::Ref<engine::QAVNode> enhanceMovie;
    engine::Ref<engine::QAVNode> enhanceBackMovie;
    engine::Ref<engine::Sprite> baseUnitSprite;
    std::vector<engine::Ref<engine::Node>> materialSprites;
    std::vector<engine::Ref<engine::QAVNode>> circles;
    size_t finishedMaterialCount = 0;
};

}
