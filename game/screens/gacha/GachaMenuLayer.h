#pragma once

#include "game/master/gacha/GachaUtil.h"
#include "game/ui/menu/AbsMenuLayer.h"

namespace korvan {

// The home's gacha menu: a picture for each gacha on offer and, while a ring shop is open, the way into that on the
// left. It looks anew whenever the player comes back to it.
class GachaMenuLayer : public AbsMenuLayer {
public:
    static engine::Ref<GachaMenuLayer> create(const AssetToken& token) { return engine::create<GachaMenuLayer>(token); }
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files);
    bool init(const AssetToken& granted);

    // The gachas to list now: in the lesson about gachas, only its own.
    static GachaUtil::List getGachaData();
    const GachaUtil::List& getGachaItems() const { return gachas; }

    // What else runs when the player goes on from here.
    void setOnPostTransition(Callback callback) { onPostTransition = std::move(callback); }

    int getItemCount() override { return static_cast<int>(gachas.size()); }
    engine::Rect getTouchableRect() override;
    void onEnter() override;

private:
    void initItems() override;
    void updateImageItemNode(int index, MenuItemImageNode* row) override;
    void onSelectedImageItem(int index, MenuItemImageNode* row) override;
    void onTimeOver() override { listOffers(); }

    void listOffers();
    void addRingShop();
    bool ringShopHasNewItem() const;
    void onRingShopEnterClicked();

    GachaUtil::List gachas;
    Callback onPostTransition;
    std::string ringShopId; // "" while none is open
    engine::Ref<LayoutLoaderNode> ringShop;
};

}
