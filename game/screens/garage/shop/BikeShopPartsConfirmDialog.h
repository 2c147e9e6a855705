#pragma once

#include "game/screens/garage/shop/BikeShopConfirmDialog.h"

namespace korvan {

// Asks how many copies of a part the player wants. While the price is a special one, it is one copy.
class BikeShopPartsConfirmDialog : public BikeShopConfirmDialog {
public:
    using PurchaseCallback = std::function<void(int count, int total)>;

    static engine::Ref<BikeShopPartsConfirmDialog> create(const AssetToken& token, const Item& item, int unitPrice)
    {
        return engine::create<BikeShopPartsConfirmDialog>(token, item, unitPrice);
    }
    static void getRequiredAssets(AssetNames& files);
    using BikeShopConfirmDialog::init;

    void setSelectedPurchaseCallback(PurchaseCallback callback) { onSelected = std::move(callback); }

private:
    engine::Ref<engine::Node> setupContent(LayoutLoader* loader) override;
    void buy() override;
    void changeCount(int step);

    PurchaseCallback onSelected;
    int count = 1;
};

}
