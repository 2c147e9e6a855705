#pragma once

#include "game/assets/AssetToken.h"
#include "game/platform/storvex/Product.h"
#include "game/ui/grid/HorizontalGridViewLayer.h"

namespace korvan {

// The row of the gem shop's cards. It scrolls when it has more than fit.
class ShopTierListLayer : public HorizontalListViewLayer<storvex::Product> {
public:
    using Product = storvex::Product;

    static engine::Ref<ShopTierListLayer> create(const AssetToken& token, FastHorizontalScrollView* view)
    {
        return engine::create<ShopTierListLayer>(token, view);
    }
    bool init(const AssetToken& token, FastHorizontalScrollView* view);

    // Sorted by the caller, the first one rightmost. Returns whether the row scrolls. It stays where it was,
    // since a purchase and the end of an offer list the products anew.
    bool showProducts(std::vector<Product> products);

    // Glides on by as many cards as fit. False at the row's end, and while another glide runs.
    bool turn(bool toRight);

    std::function<void(const Product&)> onTierSelected;
    std::function<void()> onEndedTierSelected;

    engine::Ref<engine::Node> getItem(engine::Node* reused, int index) override;
    float getItemWidth() override { return 0; }

private:
    AssetToken token;
};

}
