#pragma once

#include "game/screens/gacha/rates/GachaRateRow.h"
#include "game/ui/grid/GridBase.h"

namespace korvan {

class FastScrollView;

// The list of rates in a scroll view. Its lines differ in height, and only those in the window have nodes.
class GachaProvisionPercentageLayer : public GridBase {
public:
    static void getRequiredAssets(AssetNames& files) { GachaRateRow::getRequiredAssets(files); }

    // Puts itself into the view.
    bool init(const AssetToken& token, FastScrollView* view);

    // Lists these rates from the top.
    void show(std::shared_ptr<const GachaProvisions> provisions);

private:
    engine::Ref<engine::Node> getItem(engine::Node* reused, int index) override;
    float getItemWidth() override { return getContentSize().width; }
    float getItemHeight() override { return 0; } // each has its own
    int getColumnCount() override { return 1; }
    int getItemCount() const override { return static_cast<int>(lines.size()); }
    ScrollViewBase* getScrollView() const override;
    Lines getLinesNearWindow() override;
    engine::Point getCellPosition(int index, int line, int slot) override;
    void reportTap(engine::Node*, engine::Point, int) override {}

    AssetToken token;
    FastScrollView* view = nullptr;
    float viewHeight = 0;
    std::array<float, GachaRateLine::COUNT> heights = {}; // by kind
    std::shared_ptr<const GachaProvisions> provisions;
    std::vector<GachaRateLine> lines;
    std::vector<float> bottoms; // of the lines, from the top of the list
};

}
