#pragma once

#include "game/base/Lock.h"
#include "game/ui/dialogs/AbsDialog.h"

namespace korvan {

class BikeShopItem;

// What the shop's two questions before a purchase have in common: the price beside the player's gems, and the page
// that the law wants there. It closes itself before it says yes.
class BikeShopConfirmDialog : public AbsDialog {
public:
    using Item = std::shared_ptr<BikeShopItem>;

    static void getRequiredAssets(AssetNames& files);

protected:
    struct Tags {
        int buy;
        int cancel;
        int law;
        int price;
        int gems;
    };

    bool init(const AssetToken& token, const Item& offered, int price);
    void setUp(const Tags& tags);
    void showPrice(int tag, int total);
    void agree(const Callback& onYes);

    Item item;
    int price = 0;
    engine::Ref<LayoutLoaderNode> layout;

private:
    virtual void buy() = 0;
    void showLaw();

    Lock lock; // the page lies over it
};

}
