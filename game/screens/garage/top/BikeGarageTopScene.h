#pragma once

#include "game/app/SceneBase.h"
#include "game/assets/AssetToken.h"
#include "game/screens/garage/top/BikePartsInfoAggregationNode.h"

namespace engine {
class Label;
}

namespace korvan {

class BikeBox;
class BikeCarousel;
class LayoutLoaderNode;

// The garage itself: the player's bikes in a row, and what the one in the middle is made of and can be made into.
class BikeGarageTopScene : public SceneBase {
public:
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files);
    bool init(const AssetToken& token);

    void onEnter() override;

private:
    void addButton(int tag, void (BikeGarageTopScene::*onTapped)());
    void reload();
    void showBike();
    void showParts(const BikeBox& bike);
    void addPanel(int holder, BikePartsInfoAggregationNode::Made panel);
    void selectParts(int slot);

    void rename();
    void dismantle();
    void changeSkin();
    void sort();

    void say(const char* textKey);
    void playTutorial();

    engine::Ref<LayoutLoaderNode> layout;
    BikeCarousel* carousel = nullptr;
    engine::Label* sortLabel = nullptr;
    bool isFresh = true;
};

}
