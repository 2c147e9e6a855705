#pragma once

#include "game/app/SceneBase.h"
#include "game/assets/AssetToken.h"

#include <optional>

namespace engine {
class Label;
}

namespace korvan {

class LayoutLoaderNode;
class PartsGridLayer;

// The player's spare parts: a tab for main parts and one for sub parts.
class BikeGaragePartsListScene : public SceneBase {
public:
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files);
    bool init(const AssetToken& token);

private:
    void listenToTabs();
    void switchTo(bool mainParts);
    void sort();
    void askForOrder();

    engine::Ref<LayoutLoaderNode> layout;
    PartsGridLayer* grid = nullptr;
    engine::Label* emptyLabel = nullptr;
    bool isMainTab = true;
    std::optional<engine::Point> otherTabPosition; // where the list of the hidden tab was left, if it was seen
};

}
