#pragma once

#include "game/screens/gacha/loop/GachaEventHandler.h"
#include "game/screens/gacha/top/GachaDrawPanel.h"

namespace korvan {

class GachaPlanListDialog;
class GachaProvisionPercentageDialog;

// A gacha's page: its picture, its draws, and the way to its rates.
class GachaContentNode : public engine::Node, public GachaRenderableNode {
public:
    using Selected = std::function<void(const DrawOrder&)>;

    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const Gacha2& gacha);

    GachaContentNode(AssetToken token, GachaEvents events, std::shared_ptr<Gacha2> gacha, Selected onSelected);

    void render(const GachaStatePtr& state) override;
    void onEnter() override;

    // With the page in its middle.
    void setWidth(float width);

    // Shows what the draws cost the player now.
    void updateContent();

    void setScratchSingleVisibility(bool visible) { single->setScratchVisibility(visible); }
    void setScratchMultipleVisibility(bool visible) { multiple->setScratchVisibility(visible); }

    // For the lesson about gachas.
    engine::Rect getSingularButtonRect() const;
    void selectSingleButton();

    // While the page about the gacha is open, nothing is drawn.
    void setDetailViewOpen(bool isOpen) { isDetailViewOpen = isOpen; }

private:
    void showBanner();
    bool isCurrent() const;
    void onStartPressed(const GachaDrawPanel& panel);
    bool isUnderMaintenance() const;
    void showGachaPlanListDialog(const GachaStatePtr& state);
    void showGachaProvisionPercentageDialog(const GachaStatePtr& state);

    AssetToken token;
    GachaEvents events;
    std::shared_ptr<Gacha2> gacha;
    Selected onSelected;
    engine::Ref<LayoutLoaderNode> layout;
    engine::Ref<GachaDrawPanel> single;
    engine::Ref<GachaDrawPanel> multiple;
    engine::Ref<engine::Node> closedSign; // only while the gacha is under maintenance
    engine::Ref<GachaPlanListDialog> planList; // while it is open, as the next
    engine::Ref<GachaProvisionPercentageDialog> rates;
    bool isDetailViewOpen = false;
};

}
