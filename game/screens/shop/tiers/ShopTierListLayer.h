#pragma once

#include "game/assets/AssetToken.h"
#include "game/platform/storvex/Product.h"
#include "game/ui/grid/HorizontalGridViewLayer.h"

namespace korvan {

// The row of the gem shop's cards, in a scroll view as large as the node that holds it. It scrolls when it has more
// than fit.
class ShopTierListLayer : public HorizontalListViewLayer<storvex::Product> {
public:
    using Product = storvex::Product;

    // Returns the layer, which is on the stage as long as the holder.
    static ShopTierListLayer* addTo(engine::Node& holder, const AssetToken& token);

    bool init(const AssetToken& token);

    // Sorted by the caller, the first one rightmost. Returns whether the row scrolls.
    bool showProducts(std::vector<Product> products);

    std::function<void(const Product&)> onTierSelected;
    std::function<void()> onEndedTierSelected;

    engine::Ref<engine::Node> getItem(engine::Node* reused, int index) override;
    float getItemWidth() override { return 0; }

private:
    AssetToken token;
};

}
