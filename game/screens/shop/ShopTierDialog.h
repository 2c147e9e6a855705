#pragma once

#include "game/platform/storvex/ProductList.h"
#include "game/ui/dialogs/AbsDialog.h"
#include "game/ui/layers/LoadingLayer.h"

struct json_t;

namespace korvan {

class ShopTierListLayer;

// Where gems are sold. It appears once the game server has said what is on offer; GemPurchase does the buying.
class ShopTierDialog : public AbsDialog {
public:
    using Product = storvex::Product;

    static engine::Ref<ShopTierDialog> create(const AssetToken& token) { return engine::create<ShopTierDialog>(token); }
    static void getRequiredAssets(AssetNames& files);

    // Fetches the files and shows it.
    static void open();

    bool init(const AssetToken& token);
    using AbsDialog::show;
    void show(int zOrder) override;
    void update(float seconds) override;

    // The products in the order of their cards.
    static std::vector<Product> selectDisplayProducts(std::vector<Product> products);

private:
    ~ShopTierDialog() override;

    engine::Ref<engine::Node> setupContent(LayoutLoader* loader) override;
    void connectPurchase();
    void queryProductList(std::function<void()> onListed);
    void reloadOnceRead();
    void rememberProducts();
    void showProducts(const json_t* answer);
    void onTierSelected(const Product& product);
    void confirm(const Product& product);
    void order(const Product& product);
    void setBusy(bool isBusy);
    void showErrorDialogWithMessage(const std::string& title, const std::string& message);

    LayoutLoaderNode* layout = nullptr;
    ShopTierListLayer* tiers = nullptr;
    engine::Ref<LoadingLayer> loadingLayer;
    engine::WeakRef<AbsDialog> lastMessage;
    bool isPreparedForShowing = false;
    bool isSelectionLocked = false;
    bool arrowsSwing = false;
};

}
