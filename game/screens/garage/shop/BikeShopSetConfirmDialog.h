/*
 * Declares the purchase question for a whole bike, which differs from its base class in its
 * content, in the sound of one choice and in what buying does.
 */
#pragma once

#include "game/screens/garage/shop/BikeShopConfirmDialog.h"

namespace korvan {

// Asks whether to buy a whole bike. The yes callback says yes.
class BikeShopSetConfirmDialog : public BikeShopConfirmDialog {
public:
    static engine::Ref<BikeShopSetConfirmDialog> create(const AssetToken& token, const Item& item, int price)
    {
        return engine::create<BikeShopSetConfirmDialog>(token, item, price);
    }
    static void getRequiredAssets(AssetNames& files);
    using BikeShopConfirmDialog::init;

private:
    engine::Ref<engine::Node> setupContent(LayoutLoader* loader) override;
    // The Yes callback is looked up at the moment of buying, so the caller has to set it before
    // the player can press the button.
    void buy() override { agree(Callback(getCallback(Choice::Yes))); }
    void playSoundOf(Choice choice) const override;
};

}
