#pragma once

#include "game/base/Lock.h"
#include "game/ui/dialogs/AbsDialog.h"

namespace korvan {

// Asks once more before a product is bought whose master data wants that. It acts on one press only; reading the
// product's news first is free.
class ShopTierPurchaseConfirmDialog : public AbsDialog {
public:
    static engine::Ref<ShopTierPurchaseConfirmDialog> create(const AssetToken& token, const std::string& productId)
    {
        return engine::create<ShopTierPurchaseConfirmDialog>(token, productId);
    }
    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& token, const std::string& product);

private:
    engine::Ref<engine::Node> setupContent(LayoutLoader* loader) override;
    void playSoundOf(Choice) const override { playExecuteSound(); }
    void setupNewsButton(LayoutLoaderNode& layout, const std::string& id);
    void onOkButtonPressed();
    void onCancelButtonPressed();
    void onNewsButtonPressed();

    std::string productId;
    std::string newsId;
    Lock lock; // the news lie over it
};

}
