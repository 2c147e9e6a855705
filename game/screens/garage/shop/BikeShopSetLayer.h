#pragma once

#include "engine/graphics/SpriteFrame.h"
#include "game/assets/AssetToken.h"
#include "game/ui/layout/LayoutLoaderNode.h"

namespace korvan {

class BikeShopItem;
class CyclicHorizontalScroll;

// The shop's tab of whole bikes: a carousel with a page for each, and around it what the set on view is and costs.
class BikeShopSetLayer : public engine::Node {
public:
    using Item = std::shared_ptr<BikeShopItem>;

    static engine::Ref<BikeShopSetLayer> create(const AssetToken& token)
    {
        return engine::create<BikeShopSetLayer>(token);
    }
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files);
    bool init(const AssetToken& granted);

    // Shows the set on view again, by what the player has bought by now.
    void refresh();
    void onResumed();

    void update(float seconds) override;

private:
    struct Ground {
        engine::Ref<engine::SpriteFrame> picture;
        engine::Size size;
    };

    void addPages();
    void showBackground(const Item& item);
    void showGround(int tag, const std::string& path);
    void showDetails(const Item& item);
    void write(int tag, const std::string& text, const std::string& color);
    void updateDueTimeStamp();
    void onPurchaseClicked();
    bool isTurning() const;

    AssetToken token;
    std::vector<Item> items;
    engine::Ref<LayoutLoaderNode> layout;
    engine::Node* details = nullptr; // fades while the page turns
    std::map<int, engine::Color> layoutColors;
    std::map<int, Ground> layoutGrounds;
    CyclicHorizontalScroll* carousel = nullptr;
    int shownIndex = -1;
    bool isFadedOut = false;
    int price = 0;
};

}
